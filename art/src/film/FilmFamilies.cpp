/*
 * Lets a recipe of the family "film" pick its shot by "scene" from a table, whose function then
 * fills the output.
 */
#include "Family.h"
#include "film/Shots.h"

namespace {
struct Scene {
  const char* name;
  void (*film)(const Recipe&, Output&);
};
constexpr Scene kScenes[] = {
    {"morning", shots::morning}, {"border", shots::border}, {"town", shots::town}, {"stand", shots::stand}};

void film(const Recipe& r, Output& out) { chosen(r, "scene", kScenes).film(r, out); }
}  // namespace

FamilyGroup filmFamilies() { return {{"film", nullptr, film}}; }
