/*
 * Declares the call that makes passengers and their fragments known as awards.
 */
#pragma once
namespace passenger {
void install();
}
