#pragma once

namespace legion {
void install();
}  // namespace legion
