#include "Family.h"
#include "places/Halls.h"

FamilyGroup hallFamilies() {
  return {{"plan", [](const Recipe& r) { return plan(r.w, r.h, r.seed()); }},
          {"drawingoffice", [](const Recipe& r) { return drawingOffice(r.w, r.h, r.seed(), r.whole("evening") > 0); }},
          {"assemblyline", [](const Recipe& r) { return assemblyLine(r.w, r.h, r.seed()); }},
          {"depot", [](const Recipe& r) { return depot(r.w, r.h, r.seed()); }}};
}
