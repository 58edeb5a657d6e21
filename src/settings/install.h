/*
 * Declares install() of the settings module, which takes and returns nothing.
 */
#pragma once
namespace settings {
void install();
}
