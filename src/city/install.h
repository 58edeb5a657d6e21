/*
 * Declares the function that installs the city's screen and login step.
 */
#pragma once
namespace city {
void install();
}
