// Events that give something away: for coming back day by day, for racing through the campaign, for visiting a general
// or for waiting for a parcel.
#pragma once

namespace gifts {
void install();
}
