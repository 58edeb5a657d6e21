#pragma once
namespace functions {
void install();
}  // namespace functions
