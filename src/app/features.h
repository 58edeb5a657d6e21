#pragma once
#include <initializer_list>
#include <string_view>

void installFeatures();                                               // installs all features; to be called once
void installFeatures(std::initializer_list<std::string_view> names);  // installs only these features, for a test
