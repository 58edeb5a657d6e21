// People are cast by recipes of other families, too.
#pragma once
#include "Recipe.h"
#include "faces/Person.h"

Person personOf(const Recipe& r);
