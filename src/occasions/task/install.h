#pragma once
namespace task {
void install();
}  // namespace task
