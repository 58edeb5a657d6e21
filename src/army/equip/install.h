#pragma once
namespace equip {
void install();
}  // namespace equip
