/*
 * Declares the function that registers souls as awards and holdings.
 */
#pragma once
namespace soul {
void install();
}
