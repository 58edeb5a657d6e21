#pragma once
namespace reminder {
void install();
}  // namespace reminder
