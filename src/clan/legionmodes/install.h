// A clan's escort, boss and skills. Their screens are no part of this client.
#pragma once

namespace legionmodes {
void install();
}  // namespace legionmodes
