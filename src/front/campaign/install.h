#pragma once
namespace campaign {
void install();
}  // namespace campaign
