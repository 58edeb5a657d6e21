#pragma once

namespace mobilize {
void install();
}  // namespace mobilize
