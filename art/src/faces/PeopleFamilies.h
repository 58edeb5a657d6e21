// Makes a person of what a recipe says. The opening film needs this, too.
#pragma once
#include "Recipe.h"
#include "faces/Person.h"

Person personOf(const Recipe& r);
