/*
 * Draws a landscape seen from the ground, or from higher up, as one finished picture or as
 * separate planes with the places of their fires. A View reads the recipe into constant fields,
 * from which its functions derive height, wetness, colour and grass for a point of the ground.
 * `furnished` passes these to a Landscape and adds woods, props, hedges and firelight; `picture`
 * and `inPlanes` then render it under the same weather and light. Height, wetness and colour share
 * the same noise and distances, so puddles, ruts and craters agree in shape and colour only while
 * they keep doing so.
 */
#include "places/ViewFamilies.h"

#include "Family.h"
#include "drawing/Develop.h"
#include "places/Countryside.h"
#include "places/Landscape.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
struct Sky {
  const char* name;
  uint32_t top, horizon, clouds;
  Rgb sun;
  float exposure;
  float high = .42f;  // how high the sun stands
  float clear = 300;  // how far one sees, in metres
};

constexpr Sky kSkies[] = {{"day", 0x4c84bc, 0xd0dce0, 0xfcf8f0, {2.9f, 2.6f, 2.1f}, .4f},
                          {"dawn", 0x546890, 0xfcc888, 0xf8d8b8, {3.4f, 2.3f, 1.3f}, .38f},
                          {"grey", 0x68747c, 0xc4c8c4, 0x909498, {2, 2, 2}, .4f},
                          {"night", 0x0c1830, 0x40587c, 0x506080, {1.1f, 1.5f, 2.6f}, .2f},
                          {"fire", 0x301c1c, 0xe07830, 0x483030, {3.4f, 1.7f, .8f}, .38f},
                          {"morning", 0x5484a8, 0xc8d8e0, 0xe4ecf0, {2.5f, 2.3f, 2}, .38f, .3f, 75},
                          {"evening", 0x1c3864, 0xd88c40, 0xa06448, {3.8f, 2, .8f}, .34f, .22f},
                          {"storm", 0x28343c, 0x7c8c88, 0x3c484c, {3, 2.7f, 1.8f}, .38f, .5f, 200}};

// x runs to the right and y away; the eye stands 17 metres before the origin.
class View {
 public:
  explicit View(const Recipe& r) : r_(r) {}

  DrawOptions light() const {
    DrawOptions o = countryLight();
    o.key = sky_.sun * 1.25f, o.sky = o.sky * .85f, o.exposure = sky_.exposure, o.keyFrom = {-.75f, -.4f, sky_.high};
    return o;
  }

  Canvas picture() const {
    Rng rng(seed_);
    // Returns a painter for the fires in one range of distances. The range is copied, as it ends
    // with this call, while the random numbers are shared by both painters.
    const auto burning = [&](float from, float to) {
      return [&, from, to](Canvas& c) {
        for (const MovingView::Fire& fire : fires(from, to)) burn(c, fire.at, fire.size, rng);
      };
    };
    // kVeil counts from the eye, while props and fires are placed from the origin. Fires beyond it
    // are painted while the land is drawn, and the nearer ones over the finished land.
    const float veil = kVeil + eye_.y;
    Weather hazy = weather();
    if (r_.has("fires")) hazy.veil = burning(veil, kFarthestFire);
    Canvas c = furnished().picture(r_.w, r_.h, hazy, light());
    burning(-kFarthestFire, veil)(c);
    develop(c);
    return c;
  }

  MovingView inPlanes(int count) const {
    // Fires aren't painted into the planes; their places are handed over beside them, with the
    // foot of each to compare with that of a plane.
    MovingView seen{{}, fires()};
    for (Landscape::Plane& plane : furnished().planes(r_.w, r_.h, weather(), light(), count)) {
      develop(plane.picture);
      seen.planes.push_back({std::move(plane.picture), footAt(eye_.y + plane.away)});
    }
    return seen;
  }

 private:
  Weather weather() const {
    // Shrunken things stand for greater distances, so the haze moves out with them: a size of .5
    // turns 300 metres into 600.
    return {rgb(sky_.top), rgb(sky_.horizon), rgb(sky_.clouds), sky_.sun * .3f, {0, .2f}, 0, sky_.clear / size_};
  }
  // How far down the picture the ground at `y` lies, on the average.
  float footAt(float y) const {
    constexpr int kLooks = 9;
    float sum = 0;
    for (int i = 0; i < kLooks; ++i) {
      // Nine looks side by side, from -.6 to .6 of the distance: 20 metres from the eye that is x
      // from -12 to 12. One look alone might hit a hill or a crater.
      const V2 at{(i - kLooks / 2) * .15f * (y - eye_.y), y};
      sum += camera_.project({at.x, at.y, height(at)}).y;
    }
    return sum / kLooks;
  }
  static constexpr float kFarthestFire = 1000;  // metres
  std::vector<MovingView::Fire> fires(float from = -kFarthestFire, float to = kFarthestFire) const {
    std::vector<MovingView::Fire> all;
    for (const Placed& fire : placedIn(r_, "fires")) {
      // The near end belongs to the range and the far end doesn't, so a fire exactly at the veil
      // is painted once and not twice.
      if (fire.at.y < from || fire.at.y >= to) continue;
      const V2 at = camera_.project({fire.at.x, fire.at.y, height(fire.at) + (fire.name == "high" ? 5 : 2) * size_});
      all.push_back({at, footAt(fire.at.y), 2.55f * size_ * camera_.scale / (fire.at.y + 24)});
    }
    return all;
  }

  Landscape furnished() const {
    Landscape land(
        camera_,
        {[this](V2 p) { return height(p); }, [this](V3 p) { return soil(p); }, [this](V2 p) { return grass(p); }},
        seed_);
    land.plantWoods([this](float detail, uint32_t seed) { return tree(detail, seed); }, trees_ / 160);
    Rng rng(seed_);
    // One random number per prop, in the order of the list. The hedges take theirs afterwards, so
    // they don't alter the props.
    for (const Placed& thing : placedIn(r_, "props"))
      land.put(propOf(r_, season_, thing.name, rng.next()), thing.at, thing.yaw,
               thing.size * size_ * lifeSize(thing.name), thing.lift);
    if (soil_ == Fields) growHedges(land, rng);

    for (const Placed& fire : placedIn(r_, "fires"))
      land.light({fire.at.x, fire.at.y, height(fire.at) + 1.5f * size_}, {2.6f, 1.1f, .4f}, 4 * size_);
    return land;
  }

  // In the order of the words given to `choice` for soil_, which are matched by number.
  enum Soil { Meadow, Corn, Mud, Paved, Marsh, Fields };

  // How wet the ground is: 1 in a puddle, a river or a marsh, less on the earth around.
  float wet(V2 p) const {
    if (soil_ == Paved || toCrater(p) < 2) return 0;
    // A puddle fills wherever the lumps lie below its level, and damp earth reaches .02 above
    // that. A river wets the ground from one metre outside its shore.
    return std::max(ramp(puddles() + .02f, puddles() - .002f, lumps(p)), ramp(1, -.5f, toRiver(p)));
  }
  float puddles() const { return soil_ == Marsh ? -.02f : soil_ == Mud ? -.08f : -.12f; }  // how high their water is
  // Below 0 in the river, whose middle runs along x = 3 - .25 y; river_ is half its width. With 4,
  // the water at y = 0 reaches from x = -1 to 7. Without a river, 99 is far from everything.
  float toRiver(V2 p) const { return river_ > 0 ? std::fabs(p.x + .25f * p.y - 3) - river_ : 99; }
  // Metres from the middle of a track, which has two ruts.
  float aside(V2 p) const { return std::fabs(p.y - lane_ - slope_ * p.x) * .67f + patches(p, 5, seed_ + 1, 2) - .5f; }
  float lumps(V2 p) const {
    if (soil_ == Paved) return 0;
    // Two ruts, 1.5 metres to either side of the track's middle. A river takes the track's place,
    // so they are left out there.
    const float rough = soil_ == Mud ? .4f : .25f, rut = river_ > 0 ? 0 : ramp(.5f, .1f, std::fabs(aside(p) - 1.5f));
    return rough * (patches(p, 3.2f, seed_ + 2, 4) - .5f) - .1f * rut;
  }
  float height(V2 p) const {
    // The larger of the two makes the puddles' surface level, as the lumps beneath it don't show.
    return std::max(lumps(p), puddles()) + hills_ * ramp(25, 150, p.y) * 2.4f * patches(p, 70, seed_, 3) -
           .5f * ramp(1.5f, 0, toRiver(p)) + dug(p) +
           (eye_.z - 3) * ramp(60, 230, p.y);  // far land rises with the eye, or a gap would show beneath the sky
  }
  float toCrater(V2 p) const {  // 1 on the rim of the nearest crater
    // Distances are in radii of the crater, 2.4 metres times its size. 9 means none is near, and
    // skips the noise that makes the rim uneven.
    float least = 9;
    for (const Placed& one : craters_) least = std::min(least, length(p - one.at) / (2.4f * one.size));
    return least < 9 ? least + .5f * (patches(p, 1.6f, seed_ + 9) - .5f) : 9;
  }
  float dug(V2 p) const {
    // A bank .36 high around 1.1 radii, and a pit 1.3 deep from .2 inwards. At 9 both vanish, so
    // land without craters needs no special case.
    const float out = toCrater(p), bank = (out - 1.1f) / .3f;
    return .36f * std::exp(-bank * bank) - 1.3f * ramp(1, .2f, out);
  }

  float grass(V2 p) const {
    if (soil_ == Paved || soil_ == Fields || season_.snow || wet(p) > .1f || toCrater(p) < 1.6f ||
        (river_ == 0 && aside(p) < 2.4f))
      return 0;
    if (soil_ == Corn && p.y < 26) return .65f;
    const float thick = patches(p, 6, seed_ + 1, 3);
    return (soil_ == Mud ? .5f * ramp(.5f, .65f, thick) : .12f + .5f * ramp(.4f, .75f, thick));
  }

  Finish soil(V3 at) const {
    const V2 p{at.x, at.y};
    const float water = wet(p), isUnder = ramp(.7f, .9f, water);
    // Wetness first darkens the earth, and from .7 to .9 the reflection takes over, with a glow of
    // its own. Roughness fades with distance: 18 metres away a third is left.
    return {.colour = mix(dry(p) * (1 - .6f * water), mirror(p), isUnder),
            .gloss = .06f + .4f * water,
            .glow = .6f * isUnder,
            .rough = .9f * std::exp((eye_.y - p.y) / 18) * (1 - water)};
  }
  Rgb dry(V2 p) const {
    const float blotch = patches(p, 6, seed_ + 1);
    const float grain = .7f + .35f * patches(p, .5f, seed_) + .25f * patches(p, .09f, seed_, 1);
    if (soil_ == Paved) return mix(rgb(0x78746c), rgb(0x908674), blotch) * grain;
    // From here each layer covers the ones before: grass, crops, mud, craters, and last the track,
    // which gives way again near a crater.
    Rgb c = mix(rgb(season_.grass[0]), rgb(season_.grass[1]), ramp(.3f, .7f, patches(p, 14, seed_ + 4)));
    c = mix(c, Rgb{1, .95f, .8f} * luma(c), .3f) * .72f;
    if (soil_ == Corn && p.y < 26) c = rgb(season_.crops[0]) * .8f;
    if (soil_ == Fields) c = farmed(season_, p, c, seed_);
    if (soil_ == Mud) c = mix(rgb(0x5c4c38), c, ramp(.48f, .62f, blotch));
    if (const float out = toCrater(p); out < 9)
      c = mix(c, mix(rgb(0x281e16), rgb(0x5c4c3a), ramp(.3f, 1.1f, out)), ramp(2.1f, 1.5f, out));
    if (river_ > 0) return c * grain;
    const float off = aside(p),
                tread = ramp(.45f, .3f, std::fabs(off - 1.5f)) * ramp(-.3f, .3f, std::sin(26 * p.x + 24 * p.y));
    c = mix(c, rgb(season_.earth) * (.5f - .14f * tread), .9f * ramp(2.9f, 2.1f, off) * ramp(1.5f, 2, toCrater(p)));
    return c * grain;
  }
  // Water shows the sky near the eye, and farther away what stands behind it.
  Rgb mirror(V2 p) const {
    const float waves = ramp(.3f, .7f, patches({p.x * .25f, p.y}, .8f, seed_, 2));
    const Rgb seen = mix(rgb(sky_.horizon), rgb(sky_.top), .5f) * mix(.25f, 1, ramp(47, 25, p.y - eye_.y));
    const Rgb deep = river_ > 0 ? rgb(season_.water) * .5f : rgb(sky_.horizon) * .12f;
    return mix(deep, seen, .2f + .5f * waves);
  }

  Solid tree(float detail, uint32_t seed) const {
    const bool isFir = seed % 8 < 8 * firs_;
    const Solid grown = season_.snow && !isFir ? scenery::snowedOn(scenery::deadTree(10, seed))
                                               : treeOf(season_, isFir, isFir ? 13 : 12, detail, seed);
    return grown.posed({.size = size_});
  }

  void growHedges(Landscape& land, Rng& rng) const {
    std::vector<Solid> bushes;
    // Nine bushes are grown once and set again and again with other turns and sizes, which spares
    // growing one for each place.
    for (int i = 0; i < 9; ++i) bushes.push_back(treeOf(season_, false, 1, .15f, rng.next()));
    for (int i = 0; i < 60000; ++i) {
      const V2 at{rng(-190, 190), rng(20, 210)};
      const float high = rng(4, 8) * size_;
      // Tries land evenly on the area, and only those within .6 of a field's edge and off the
      // track stay. A bush 8 high is sunk by 1.6.
      if (fieldAt(at, seed_).hedge < .6f && aside(at) > 4)
        land.put(bushes[rng.pick(9)], at, rng(0, 360), high, -.2f * high);  // without their stems
    }
  }

  const Recipe& r_;
  const Sky& sky_ = chosen(r_, "sky", kSkies);
  const Season season_ = seasonOf(r_);
  const uint32_t seed_ = r_.seed();
  const Soil soil_ = Soil(r_.choice("soil", {"meadow", "corn", "mud", "paved", "marsh", "fields"}));
  // In `aside`, .67 turns the distance along y into the one across the track. It belongs to the
  // default slope: 1 / sqrt(1 + 1.1 * 1.1) = .67.
  const float river_ = r_.number("river"), hills_ = r_.number("hills", 7), firs_ = r_.number("firs", .3f),
              trees_ = r_.number("trees", 70), slope_ = r_.number("slope", 1.1f), lane_ = r_.number("lane"),
              size_ = r_.number("size", 1);  // shrinks things for a look from the air
  const V3 eye_{0, -17, r_.number("eye", 3)};
  // The eye looks down by .1 in 17 metres, so the true horizon lies slightly above the height that
  // `horizon` gives.
  const Camera camera_ = Camera::lens(eye_, {0, 0, eye_.z - .1f}, r_.w* r_.number("lens", 1.02f),
                                      {r_.w / 2.f, r_.h* r_.number("horizon", .5f)});
  const std::vector<Placed> craters_ = placedIn(r_, "craters");
};
}  // namespace

Canvas viewFromGround(const Recipe& r) { return View(r).picture(); }
MovingView movingView(const Recipe& r, int planes) { return View(r).inPlanes(planes); }
// Reads the recipe but draws nothing, so others can light their things like the view at little
// cost.
DrawOptions lightOfView(const Recipe& r) { return View(r).light(); }

FamilyGroup viewFamilies() { return {{"view", viewFromGround}}; }
