/*
 * Keeps one gate for the whole program, built at the first call.
 */
#include "core/CityGate.h"

CityGate& cityGate() {
  static CityGate gate;
  return gate;
}
