// Decorations that move for ever, such as a flag or a flame, cause the whole stage to be drawn at each of their steps.
#pragma once
class Node;

// Stops the node's motions while a dialog lies over it, and lets them go on afterwards.
void restBeneathDialogs(Node& node);
