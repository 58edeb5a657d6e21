/*
 * Declares the tank namespace's install function, which takes and returns nothing.
 */
#pragma once
namespace tank {
void install();
}
