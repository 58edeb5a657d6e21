// What stirs for ever only to please the eye, such as a flag or a flame, draws the whole stage each time.
#pragma once
class Node;

// While a dialog lies over the node, its motions wait.
void restBeneathDialogs(Node& node);
