#pragma once
namespace rebate {
void install();
}  // namespace rebate
