// Motions of nodes that run where they are, beside core/NodeUtil.h's `shake`.
#pragma once
#include "engine/Node.h"

void horizontalShake(Node& node, float amplitude, float seconds);  // `seconds` is the length of each of its three moves
void verticalShake(Node& node, float amplitude, float seconds);
void scaleShake(Node& node, float seconds);  // a tenth larger, and back

void equipSuitParticleAnim(Node& particle);  // round the icon of a suit, for ever
