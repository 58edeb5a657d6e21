// Motions for nodes: shakes, and particles that run round an icon. core/NodeUtil.h has another shake.
#pragma once
#include "engine/Node.h"

// Shakes a node sideways in three moves, each of which takes `seconds`. verticalShake does the same up and down.
void horizontalShake(Node& node, float amplitude, float seconds);
void verticalShake(Node& node, float amplitude, float seconds);
void scaleShake(Node& node, float seconds);  // makes the node a tenth larger, and then as large as before

void equipSuitParticleAnim(Node& particle);  // leads the particles round the icon of gear from a set, for ever
