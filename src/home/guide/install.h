/*
 * Declares the function that connects the guide with login, clock and GuideGate.
 */
#pragma once

namespace guide {
void install();
}
