/*
 * Declares the function that registers how currency awards are described.
 */
#pragma once
namespace award {
void install();
}
