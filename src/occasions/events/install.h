#pragma once
namespace events {
void install();
}  // namespace events
