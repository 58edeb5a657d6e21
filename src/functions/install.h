/*
 * Declares `install()` of `functions`, which takes no arguments and returns nothing.
 */
#pragma once
namespace functions {
void install();
}
