#pragma once
namespace technology {
void install();
}  // namespace technology
