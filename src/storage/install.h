/*
 * Declares install() of the storage module, which takes and returns nothing.
 */
#pragma once
namespace storage {
void install();
}
