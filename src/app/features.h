#pragma once
#include <initializer_list>
#include <string_view>

void installFeatures();                                               // all of them, once
void installFeatures(std::initializer_list<std::string_view> names);  // some, for a test
