// Mines and plunder: the commander's silver mine, raids on those of others, and the rare mines that all compete for.
#pragma once

namespace mine {
void install();
}
