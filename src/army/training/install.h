#pragma once
namespace training {
void install();
}  // namespace training
