#pragma once
namespace passenger {
void install();
}  // namespace passenger
