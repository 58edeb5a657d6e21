/*
 * Declares the function that registers gear, fragments and alloys with the game.
 */
#pragma once
namespace equip {
void install();
}
