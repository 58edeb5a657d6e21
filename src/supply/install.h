/*
 * Declares install() of the supply module, which takes and returns nothing.
 */
#pragma once
namespace supply {
void install();
}
