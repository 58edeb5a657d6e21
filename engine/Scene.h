// What the whole stage shows at one time. Its size is the stage's.
#pragma once
#include "engine/Node.h"

class Scene : public Node {
 public:
  Scene();
};
