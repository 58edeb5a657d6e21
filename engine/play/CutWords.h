// Finds words that don't fit: they run over the box they were given, stick out of their button, or are cut by the
// window or by something that hides what lies outside of it.
//
// What scrolls or slides past an edge is meant to, and so is what waits wholly beyond one.
#pragma once
#include <string>
#include <vector>

class Node;

// A sentence for each: ShopView/buyBtn "Buy ten more" sticks out of its button by 12
std::vector<std::string> cutWords(Node& scene);

// Finds words that lie on others which can still be seen: ShopView/price "1200" lies on ShopView/title "Supplies"
// What moves, such as a toast, passes by.
std::vector<std::string> wordsOnWords(const Node& scene);
