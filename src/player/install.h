/*
 * Declares the function that connects the player's record to replies, login and clock.
 */
#pragma once
namespace player {
void install();
}
