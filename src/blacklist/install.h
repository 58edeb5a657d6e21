/*
 * Declares the function through which the blacklist module is installed.
 */
#pragma once
namespace blacklist {
void install();
}
