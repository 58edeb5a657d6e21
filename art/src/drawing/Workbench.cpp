/*
 * Offers materials and parts for small objects, which pile up as triangles in one solid. The
 * material methods only register a paint and return its number; the other methods take such a
 * number, so a material has to be made before the part that wears it. ball(), hoop() and leaf() go
 * through skin(), which samples a function of two parameters. at() moves whatever was just built,
 * so cog(), medallion() and brilliant() are laid out at a radius of about 1 and scaled.
 */
#include "drawing/Workbench.h"

#include "drawing/Emblem.h"

std::vector<V2> polygon(int corners, float radius, float turnDegrees) {
  std::vector<V2> outline;
  for (int i = 0; i < corners; ++i) outline.push_back(towards(turnDegrees + 360.f * i / corners, radius));
  return outline;
}

// ---------------------------------------------------------------- materials

int Workbench::metal(uint32_t colour) {
  return solid.addPaint([c = rgb(colour)](V3, V3, float) { return Finish{.colour = c, .gloss = .8f, .metal = 1}; });
}

int Workbench::enamel(uint32_t colour) {
  return solid.addPaint([c = rgb(colour)](V3 p, V3, float edge) {
    // A full edge lifts the factor from .42 to 1.22 before the noise and adds a little grey, so
    // that chamfers look rubbed.
    const Rgb worn = c * (.42f + .2f * noise(p * 3.f, 5) + .8f * edge) + Rgb{.05f, .05f, .05f} * edge;
    return Finish{.colour = worn, .gloss = .75f, .metal = .04f};
  });
}

int Workbench::cloth(uint32_t colour) {
  return solid.addPaint([c = rgb(colour)](V3 p, V3, float edge) {
    return Finish{.colour = c * (.55f + .35f * noise(p * 6.f, 9) + .3f * edge), .gloss = 0};
  });
}

int Workbench::timber(uint32_t colour) {
  return solid.addPaint([c = rgb(colour)](V3 p, V3, float edge) {
    // The noise changes slowest along x, so the grain runs that way. at() turns triangles but not
    // paints, so a turned plank still has its grain along the x axis of the whole solid.
    return Finish{.colour = c * (.36f + .5f * noise({p.x * 2, p.y * 9, p.z * 16}, 4) + .4f * edge), .gloss = .03f};
  });
}

int Workbench::jewel(uint32_t colour) {
  return solid.addPaint([c = rgb(colour)](V3 p, V3 n, float edge) {
    const V3 inside = p * 1.5f + n * 1.3f;  // each facet shows other shards of the far side
    const float shard =
        lattice(int(std::floor(inside.x * 1.3f + inside.z)), int(std::floor(inside.z * 1.4f - inside.x)),
                int(std::floor(inside.y + inside.x * .6f)), 3);
    const float fire = .55f * shard + .45f * (.5f + .5f * std::sin(n.x * 9 + n.y * 7 + n.z * 5));
    const Rgb body = mix(c * c * .3f, c * 1.2f, ramp(.15f, .75f, fire));
    const Rgb stone = body + Rgb{1, 1, 1} * (.5f * ramp(.68f, .95f, fire) + .45f * edge);
    // The metal stays just below the kBare of the studio, .7, so that polish() returns this finish
    // as it is instead of replacing it with mirrored lamps.
    return Finish{.colour = stone, .gloss = .5f, .metal = .69f, .glow = .4f};
  });
}

int Workbench::light(uint32_t colour) {
  return solid.addPaint(
      [c = rgb(colour)](V3, V3, float) { return Finish{.colour = c, .gloss = 0, .metal = .6f, .glow = 2.6f}; });
}

// ---------------------------------------------------------------- bodies

void Workbench::at(Pose pose, const std::function<void()>& build) {
  const size_t first = solid.tris.size();
  build();
  for (size_t t = first; t < solid.tris.size(); ++t) {
    for (V3& p : solid.tris[t].p) p = pose(p);
    for (V3& n : solid.tris[t].n) n = pose.turn(n);
  }
}

void Workbench::box(int paint, V3 lo, V3 hi, float bevel) { solid.use(paint).box(lo, hi, bevel); }

void Workbench::slab(int paint, const std::vector<V2>& outline, float from, float to, float slope) {
  // The bevel is held to .3 of the thickness, so that the two ends of a thin slab never meet: .05
  // thick gives .015.
  solid.use(paint).prism(outline, 'z', from, to, std::min(.03f, (to - from) * .3f), slope);
}

void Workbench::lathe(int paint, V3 from, V3 axis, const std::vector<V2>& profile, int sides) {
  solid.use(paint).lathe(from, axis, profile, sides, .018f);
}

void Workbench::rod(int paint, V3 from, V3 to, float radius) {
  const float l = length(to - from);
  // The radius counts as it is here, before any scaling by at(), so a part built at radius 1 gets
  // 32 sides however small it ends up.
  lathe(paint, from, to - from, {{0, 0}, {0, radius}, {l, radius}, {l, 0}}, radius > .2f ? 32 : 14);
}

void Workbench::pipe(int paint, V3 from, V3 bend, V3 to, float radius) {
  std::vector<V3> path;
  // Mixing the two mixes gives a curve that starts towards `bend` and arrives from it without
  // touching it: half way it is a quarter `from`, half `bend` and a quarter `to`.
  for (int i = 0; i <= 10; ++i) path.push_back(mix(mix(from, bend, i * .1f), mix(bend, to, i * .1f), i * .1f));
  solid.use(paint).tube(path, radius, 10);
}

void Workbench::ball(int paint, V3 middle, float radius) {
  const int fine = radius > .15f ? 14 : 5;
  skin(paint, fine * 2, fine,
       [=](float u, float v) { return middle + onCircle(u * 360, std::sin(v * kPi), -std::cos(v * kPi)) * radius; });
}

void Workbench::hoop(int paint, V3 middle, V3 axis, float radius, float thickness) {
  // The odd direction is parallel to none of the three main axes, so the cross product has a
  // length for each of them.
  const V3 z = unit(axis), x = unit(cross({.1f, .2f, .3f}, z)), y = cross(z, x);
  skin(paint, radius > .5f ? 64 : 24, 10, [=](float u, float v) {
    const V3 tube = onCircle(v * 360, thickness), p = onCircle(u * 360, radius + tube.x, tube.y);
    return middle + x * p.x + y * p.y + z * p.z;
  });
}

void Workbench::skin(int paint, int across, int up, const std::function<V3(float, float)>& point) {
  struct Corner {
    V3 p, n;
  };
  const auto corner = [&](int i, int j) {
    // Normals come from points .004 to either side. At v = 0 or 1 all points of a ball or leaf
    // fall together and give no direction, so the normal is taken between .008 and .992. u isn't
    // clamped, so `point` has to work from -.004 to 1.004.
    const float d = .004f, u = float(i) / across, v = float(j) / up, inner = std::clamp(v, 2 * d, 1 - 2 * d);
    return Corner{point(u, v), unit(cross(unit(point(u + d, inner) - point(u - d, inner)),
                                          unit(point(u, inner + d) - point(u, inner - d))))};
  };
  solid.use(paint);
  for (int j = 0; j < up; ++j)
    for (int i = 0; i < across; ++i) {
      const Corner a = corner(i, j), b = corner(i + 1, j), c = corner(i + 1, j + 1), d = corner(i, j + 1);
      solid.triSmooth(a.p, b.p, c.p, a.n, b.n, c.n), solid.triSmooth(a.p, c.p, d.p, a.n, c.n, d.n);
    }
}

// ---------------------------------------------------------------- ornaments

void Workbench::relief(int paint, const std::string& emblem, V3 middle, float size) {
  constexpr int n = 88;
  Canvas shape = emblemShape(n, emblem, 0);
  shape.blur(1);
  std::vector<float> cover(n * n);
  // Rows are flipped, as y runs down in a picture but up on the solid.
  shape.eachPixel([&](int x, int y, Canvas::Px& p) { cover[size_t((n - 1 - y) * n + x)] = p.a; });
  const auto height = [&](int x, int y) {  // what the emblem doesn't cover sinks into the ground
    // Places outside the picture count as uncovered, which lets the loops start at -1 and the
    // normals ask for neighbours past the border.
    return std::min({x, y, n - 1 - x, n - 1 - y}) < 0 ? -.4f : cover[size_t(y * n + x)] - .4f;
  };
  const auto point = [&](int x, int y) {
    return middle + V3{(x + .5f) / n - .5f, (y + .5f) / n - .5f, height(x, y) * .06f} * size;
  };
  const auto normal = [&](int x, int y) {
    return unit({height(x - 1, y) - height(x + 1, y), height(x, y - 1) - height(x, y + 1), 1.1f});
  };
  solid.use(paint);
  for (int y = -1; y < n; ++y)
    for (int x = -1; x < n; ++x)
      for (int side : {0, 1}) {
        const int bx = x + side, by = y + 1 - side;
        // A triangle with no corner above the ground would be hidden in it. Those that cross it
        // dip below, so the relief needs no side walls.
        if (std::max({height(x, y), height(bx, by), height(x + 1, y + 1)}) > 0)
          solid.triSmooth(point(x, y), point(bx, by), point(x + 1, y + 1), normal(x, y), normal(bx, by),
                          normal(x + 1, y + 1), 1.5f);
      }
}

void Workbench::star(int paint, V3 middle, float radius, int points, float waist) {
  const auto rim = [&](int i) { return middle + onCircle(90 + 180.f * i / points, i % 2 ? radius * waist : radius); };
  solid.use(paint);
  // The two halves of each ray get edges of 0 and .4, so that they differ in brightness.
  for (int i = 0; i < points * 2; ++i) solid.tri(middle + V3{0, 0, radius * .2f}, rim(i), rim(i + 1), i % 2 * .4f);
}

void Workbench::brilliant(int paint, V3 middle, float radius, int sides) {
  std::vector<Solid::Plane> cut;
  const auto facet = [&](V3 normal, V3 through) { cut.push_back({unit(normal), dot(unit(normal), through)}); };
  // Each turn adds a facet below and one above the girdle, both through radius 1 at z = 0, and a
  // flatter one between. The lower ones meet in a point at z = -1 / .9, about -1.11.
  for (int i = 0; i < sides; ++i) {
    const float a = 360.f * i / sides, between = a + 180.f / sides;
    facet(onCircle(a, 1, -.9f), onCircle(a)), facet(onCircle(a, 1, .85f), onCircle(a));
    facet(onCircle(between, 1, 1.5f), onCircle(between, .6f, .43f));
  }
  facet(kUp, {0, 0, .45f});
  at({middle, 0, 0, 0, radius}, [&] { solid.use(paint).convex(cut, .025f); });
}

void Workbench::cog(int paint, V3 middle, float radius, int teeth) {
  at({middle, 0, 0, 0, radius}, [&] {
    // The profile ends where it began and never reaches the axis, so it makes a ring with a hole
    // of radius .2. The teeth start at .74, inside its rim of .8, and so leave no gap.
    lathe(
        paint, {}, kUp,
        {{0, .2f}, {0, .8f}, {.22f, .8f}, {.26f, .64f}, {.12f, .56f}, {.12f, .42f}, {.3f, .34f}, {.3f, .2f}, {0, .2f}});
    for (int i = 0; i < teeth; ++i)
      at({{}, 360.f * i / teeth}, [&] {
        slab(paint, {{.74f, -.17f}, {1.03f, -.1f}, {1.03f, .1f}, {.74f, .17f}}, 0, .21f, .1f);
      });
  });
}

void Workbench::medallion(int rim, int face, const std::string& emblem, V3 middle, float radius) {
  at({middle, 0, 0, 0, radius}, [&] {
    rod(rim, {0, 0, -.1f}, {0, 0, .06f}, 1), rod(face, {}, {0, 0, .08f}, .9f);
    hoop(rim, {0, 0, .07f}, kUp, .91f, .1f);
    if (emblem == "star")
      star(rim, {0, 0, .085f}, .72f);
    else if (!emblem.empty())
      relief(rim, emblem, {0, 0, .08f}, 1.3f);
  });
}

void Workbench::leaf(int paint, V3 from, float degrees, float length, float width) {
  at({from, degrees, 4}, [&] {
    skin(paint, 4, 8, [=](float u, float v) {
      // The width is 0 at both ends and greatest at v = .55, a little past the middle. The z below
      // makes a ridge along the middle, half as high as the leaf is wide to one side.
      const float wide = width * std::sin(std::pow(v, 1.15f) * kPi), side = 1 - 2 * u;
      return V3{v * length, side * wide, (1 - std::fabs(side)) * wide * .5f};
    });
  });
}

void Workbench::wings(int paint, V3 middle, float apart, float span, int feathers) {
  for (float side : {-1.f, 1.f})
    for (int row = 0; row < 2; ++row)  // short feathers cover the roots of the long ones
      for (int i = 0; i < feathers; ++i) {
        // Feathers fan from 48 degrees downwards. For the left wing the angle passed on becomes
        // 180 - angle, its mirror image.
        const float down = float(i) / feathers, angle = 48 - 85 * down;
        leaf(paint, middle + V3{side * apart, -.3f * span * down, span * (.07f * row - .08f * down)},
             90 - side * (90 - angle), span * (1 - .45f * down) * (row ? .6f : 1), span * .6f / feathers);
      }
}

void Workbench::laurel(int paint, V3 middle, float radius, int leaves) {
  for (float side : {-1.f, 1.f})
    for (int i = 0; i < leaves; ++i) {
      // Both branches start 8 degrees from the bottom and stop short of 148, which leaves the top
      // open. With 10 leaves a step is 14 degrees, or .24 of the radius, and a leaf is .35 long,
      // so they overlap.
      const float angle = 270 + side * (8 + 140.f * i / leaves), length = radius * 3.5f / leaves;
      for (float out : {-22.f, 30.f})
        leaf(paint, middle + onCircle(angle, radius, -.004f * i), angle + side * (90 - out), length, length * .21f);
    }
}
