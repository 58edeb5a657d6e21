/*
 * Turns a recipe into pictures of a person. personOf takes what the recipe names and lets a
 * generator started from its seed settle the proportions and some of the features, while sittingOf
 * reads the size, the ground and the side he faces. Each family builds both from the recipe and
 * hands them to its painter, so one recipe and seed give the same face in all four kinds of
 * picture.
 */
#include "faces/PeopleFamilies.h"

#include "Family.h"
#include "drawing/Brush.h"
#include "faces/People.h"

namespace {
// The word's place in the list becomes the enum value as it stands, so each list must keep the
// order of its enum: "lean" comes second, which is 1, Head::Lean.
template <class Part>
Part part(const Recipe& r, const std::string& name, const std::vector<std::string>& words, int other = 0) {
  return Part(r.choice(name, words, other));
}

Sitting sittingOf(const Recipe& r) {
  return {r.w, r.h, r.colour("back", "b8452e"), r.choice("faces", {"right", "left"}) == 1};
}
}  // namespace

// The recipe names what tells a person apart at a glance; the seed settles the rest, and the proportions.
Person personOf(const Recipe& r) {
  // Skins and hair stand in the order of the recipe's words. The tests on `skin` below also count
  // on the skins running from pale to dark.
  static constexpr uint32_t kSkins[] = {0xebbc98, 0xe4ac80, 0xd29a68, 0xac744c, 0x80543a},
                            kHair[] = {0x28242c, 0x5e3c26, 0xd8ac58, 0xb0502a, 0x8e8c8c, 0xdcd8d0},
                            kIrises[] = {0x6a4424, 0x4a7c9c, 0x5c7c4c};
  // Adding, dropping or swapping a draw changes the values after it for the same seed. The picks
  // for eyes and nose are made even if the recipe names them, so naming one leaves the later draws
  // alone.
  Rng random(r.seed());
  Person p{};
  p.head = part<Person::Head>(r, "head", {"square", "lean", "heavy", "young", "oval", "round"});
  // woman() reads the head, which must therefore be set first. By chance a woman gets 0 or 2,
  // Steady or Wide, and a man one of the first four; Almond has to be named.
  p.eyes = part<Person::Eyes>(r, "eyes", {"steady", "narrow", "wide", "heavy", "almond"},
                              p.woman() ? random.pick(2) * 2 : random.pick(4));
  p.nose = part<Person::Nose>(r, "nose", {"straight", "hooked", "broad", "snub", "fine"},
                              p.woman() ? 3 + random.pick(2) : random.pick(4));
  p.mood = part<Person::Mood>(r, "mood", {"firm", "smile", "grin", "stern", "wry", "shout"});
  p.hair = part<Person::Hair>(
      r, "hair", {"parted", "swept", "crop", "tousled", "curly", "bald", "rolls", "bob", "bun", "braid", "waves"});
  p.beard = part<Person::Beard>(r, "beard", {"none", "stubble", "pencil", "moustache", "handlebar", "goatee", "full"});
  p.hat = part<Person::Hat>(r, "hat",
                            {"none", "peaked", "side", "beret", "helmet", "tanker", "fur", "field", "kerchief", "nurse",
                             "goggles", "headset"});
  p.coat = part<Person::Coat>(r, "coat", {"tunic", "dress", "jacket", "overalls", "scarf", "sweater", "apron"});
  p.mark = part<Person::Mark>(
      r, "mark", {"none", "glasses", "shades", "monocle", "patch", "scar", "freckles", "soot", "pipe", "cigar"});
  p.arms = part<Person::Arms>(r, "arms", {"upright", "folded", "salute"});
  p.age = r.whole("age", 28), p.rank = std::clamp(r.whole("rank"), 0, 3);
  const int skin = r.choice("skin", {"pale", "fair", "tan", "brown", "dark"}, 1);
  p.skin = Tones::ofSkin(kSkins[skin]);
  p.iris = kIrises[random.pick(skin < 2 && p.eyes != Person::Eyes::Almond ? 3 : 1)];
  p.dye = Tones::of(kHair[r.choice("dye", {"black", "brown", "blond", "red", "grey", "white"})]);
  // A recipe that names only the cloth gets a hat of the same colour.
  p.cloth = Tones::of(r.colour("cloth", "66703f")), p.felt = Tones::of(r.colour("felt", r.text("cloth", "66703f")));
  p.trim = Tones::of(r.colour("trim", "a83228"));
  p.width = random(.95f, 1.06f), p.length = random(.93f, p.woman() ? .98f : 1.05f), p.jaw = random(.95f, 1.05f);
  p.brows = random(.8f, 1.35f), p.tilt = random(-7, 3);
  p.eyeSize = random(.95f, 1.1f), p.noseLength = random(.9f, p.woman() ? 1 : 1.08f), p.mouthWidth = random(.9f, 1.14f);
  p.lips = random(.85f, 1.1f) + (skin >= 3 ? .15f : 0) + (p.woman() ? .12f : 0);
  p.lipstick = blend(0xc4302e, 0xc05850, random());
  return p;
}

FamilyGroup peopleFamilies() {
  return {
      {"portrait", [](auto& r) { return portrait(personOf(r), sittingOf(r)); }},
      {"likeness", [](auto& r) { return likeness(personOf(r), sittingOf(r)); }},
      {"parade", [](auto& r) { return parade(personOf(r), sittingOf(r)); }},
      {"figure", [](auto& r) { return figure(personOf(r), sittingOf(r), r.number("fade"), r.number("aside")); }},
  };
}
