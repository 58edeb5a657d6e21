#pragma once
namespace recharge {
void install();
}  // namespace recharge
