#pragma once
namespace monthcard {
void install();
}  // namespace monthcard
