// Decorations that move for ever, such as a flag or a flame, have the whole stage drawn with each of their steps.
#pragma once
class Node;

// While a dialog lies over the node, its motions wait.
void restBeneathDialogs(Node& node);
