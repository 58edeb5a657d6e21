/*
 * Declares the function that registers what happens when diamonds run short.
 */
#pragma once
namespace recharge {
void install();
}
