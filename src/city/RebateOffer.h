// Once a day the city itself opens the event that gives back a part of what was recharged.
#pragma once
namespace city {
void offerRebate();
}
