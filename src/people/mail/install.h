#pragma once
namespace mail {
void install();
}  // namespace mail
