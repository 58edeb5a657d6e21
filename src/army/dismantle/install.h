#pragma once
namespace dismantle {
void install();
}  // namespace dismantle
