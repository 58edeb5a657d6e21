// The clan war: qualifiers and semi-finals of single commanders, a final of eight clans, and a shop for its tokens.
#pragma once

namespace legionwar {
void install();
}  // namespace legionwar
