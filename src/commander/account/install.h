#pragma once
namespace account {
void install();
}  // namespace account
