/*
 * Declares the function through which the login module is installed.
 */
#pragma once
namespace entrance {
void install();
}
