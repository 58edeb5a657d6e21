// The pages of the demo. Each function makes the layout of its page work. The layouts lie in res/csd/demo.
#pragma once
#include <string_view>

#include "engine/Node.h"

void showButtons(Node& page);
void showTyping(Node& page);
void showPictures(Node& page);
void showLists(Node& page);
void showMotion(Node& page);
void showEffects(Node& page);
void showSound(Node& page);

template <class T>
T& part(Node& page, std::string_view name) {
  return dynamic_cast<T&>(*page.find(name));
}
