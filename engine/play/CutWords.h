// Finds words that don't fit: they run over their box, stick out of their button, or are cut off by the window or by a
// node that hides what lies outside of it.
//
// Words that scroll or slide past an edge are left out, and so are words that wait wholly beyond one.
#pragma once
#include <string>
#include <vector>

class Node;

// One sentence for each fault: ShopView/buyBtn "Buy ten more" sticks out of its button by 12
std::vector<std::string> cutWords(Node& scene);

// Finds words that lie on other visible words: ShopView/price "1200" lies on ShopView/title "Supplies"
// Moving nodes, such as a toast, are left out.
std::vector<std::string> wordsOnWords(const Node& scene);
