// Layouts: what stands where on a screen, told in one XML file each, one line a node, nested as the eye sees them.
// docs/layouts.md lists the kinds of nodes and their attributes.
//
//   <node name="Layer">
//     <sprite name="tankImg" at="513 305" picture="Resources/garage/tank.png"/>
//     <button name="exitBtn" at="993 684.5" pin="right" normal="Resources/common/button/guanbi.png"/>
//     <text name="title" at="540 600" font="24" en="Settings" cn="设置"/>
//   </node>
//
// If a layout's root has no size, it takes the stage's, and its children move as their pins say.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

struct LayoutSettings {
  std::string language = "en";
  bool readsAnew = false;  // reads each file every time, so that an edited one shows when its screen is next opened
};
LayoutSettings& layoutSettings();

// Builds new nodes from the file `name`.xml. Faulty parts are left out and reported with file and line; a missing file
// gives an empty node.
Own<Node> buildLayout(std::string_view name);

// The pictures that a layout and those that it includes will need, so that they can be loaded before it is built.
std::vector<std::string> picturesOf(std::string_view layout);
