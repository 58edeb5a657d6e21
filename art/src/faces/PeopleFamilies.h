// Makes a person of what a recipe says. Families beside those of the people need this, too.
#pragma once
#include "Recipe.h"
#include "faces/Person.h"

Person personOf(const Recipe& r);
