/*
 * Declares the function that registers the shop's screens and dialog.
 */
#pragma once
namespace shop {
void install();
}
