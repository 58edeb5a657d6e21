/*
 * Declares install() of the reddot module, which takes and returns nothing.
 */
#pragma once
namespace reddot {
void install();
}
