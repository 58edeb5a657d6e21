/*
 * Declares the function that installs the account feature, without arguments or result.
 */
#pragma once
namespace account {
void install();
}
