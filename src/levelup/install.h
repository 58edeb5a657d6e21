/*
 * Declares the function through which the levelup module is installed.
 */
#pragma once
namespace levelup {
void install();
}
