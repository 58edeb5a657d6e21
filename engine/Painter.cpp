/*
 * Turns pictures and plain areas into textured quads and hands them to SDL in batches. startFrame
 * sets up the brush and the lowest clip, which quad relies on; quad gathers corners, flush sends
 * them off, and endFrame sends the rest. useClip and the sheet methods flush before they change
 * the renderer, or quads gathered earlier would be drawn under the new clip or onto the wrong
 * target. Sheets are textures of the window's size, stacked while in use and kept for reuse.
 */
#include "engine/Painter.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/Blend.h"
#include "engine/Fading.h"

namespace {
uint8_t byte(float value) { return uint8_t(value * 255 + 0.5f); }
}  // namespace

void Painter::Brush::dye(Color tint, int opacity255) {
  r *= tint.r / 255.f, g *= tint.g / 255.f, b *= tint.b / 255.f;
  opacity *= opacity255 / 255.f;
}

Painter::Painter(SDL_Renderer* renderer) : renderer_(renderer) {}

Painter::~Painter() {
  for (SDL_Texture* sheet : spare_) SDL_DestroyTexture(sheet);
}

void Painter::draw(const Picture& picture, Rect to) {
  if (picture) quad(*picture.texture, picture.part, to);
}

void Painter::draw(const Picture& picture, Rect part, Rect to) {
  if (picture) quad(*picture.texture, {picture.part.x + part.x, picture.part.y + part.y, part.width, part.height}, to);
}

void Painter::fill(Rect area, Color color) {
  // One white pixel, made at the first fill, serves as the picture: dyed by the brush it gives any
  // colour, and fills get the clipping and fading of quad.
  if (!white_) {
    SDL_Texture* sdl = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 1, 1);
    const uint32_t pixel = 0xffffffff;
    SDL_UpdateTexture(sdl, nullptr, &pixel, 4);
    white_ = std::make_shared<Texture>(sdl, 1, 1);
  }
  Brush before = brush;
  brush.dye(color, color.a);
  quad(*white_, {0, 0, 1, 1}, area);
  brush = before;
}

void Painter::quad(const Texture& texture, Rect part, Rect to) {
  const Transform& t = brush.transform;
  Point corner = t({to.x, to.y});
  float ax = t.a * to.width, ay = t.b * to.width, ux = t.c * to.height, uy = t.d * to.height;
  SDL_FPoint points[4] = {{corner.x, corner.y},
                          {corner.x + ax, corner.y + ay},
                          {corner.x + ax + ux, corner.y + ay + uy},
                          {corner.x + ux, corner.y + uy}};
  const Clip& clip = clips_.back();
  auto [left, right] = std::minmax({points[0].x, points[1].x, points[2].x, points[3].x});
  auto [top, bottom] = std::minmax({points[0].y, points[1].y, points[2].y, points[3].y});
  if (right <= clip.left || left >= clip.right || bottom <= clip.top || top >= clip.bottom) return;

  const Fading* fading = Fading::current();
  if (fading && !t.b && !t.c) {  // cut the quad at the lines where the fading starts or ends
    // Colours are interpolated between corners, so a fade has to begin and end at an edge. With
    // the left edge at 100, a width of 200 and a line at 150, share is 0.25; both parts go through
    // quad again, which cuts them at further lines. The margin of 0.01 keeps a part whose edge
    // lies on the line from being cut there again.
    for (float line : fading->across())
      if (float share = (line - corner.x) / ax; left < line - 0.01f && right > line + 0.01f) {
        quad(texture, {part.x, part.y, part.width * share, part.height}, {to.x, to.y, to.width * share, to.height});
        return quad(texture, {part.x + part.width * share, part.y, part.width * (1 - share), part.height},
                    {to.x + to.width * share, to.y, to.width * (1 - share), to.height});
      }
    for (float line : fading->down())
      if (float share = (line - corner.y) / uy; top < line - 0.01f && bottom > line + 0.01f) {
        // share counts from the lower edge of the area, but texture rows count from the top, so
        // the lower part takes the last rows.
        quad(texture, {part.x, part.y + part.height * (1 - share), part.width, part.height * share},
             {to.x, to.y, to.width, to.height * share});
        return quad(texture, {part.x, part.y, part.width, part.height * (1 - share)},
                    {to.x, to.y + to.height * share, to.width, to.height * (1 - share)});
      }
  }

  // A batch has one texture and one blend mode, so it must go out before either changes.
  if (texture_ != &texture || lights_ != brush.lights) {
    flush();
    texture_ = &texture;
    lights_ = brush.lights;
  }
  float k = brush.opacity;
  SDL_Color color{byte(brush.r * k), byte(brush.g * k), byte(brush.b * k), byte(k * (1 - brush.glows))};
  // SDL leaves out a whole batch if one corner lies beyond its texture, be it only by rounding.
  const auto shareOf = [](float at, float whole) { return std::clamp(at / whole, 0.f, 1.f); };
  float u0 = shareOf(part.x, texture.width), u1 = shareOf(part.x + part.width, texture.width);
  float v0 = shareOf(part.y, texture.height), v1 = shareOf(part.y + part.height, texture.height);
  int first = int(vertices_.size());
  const auto colorAt = [&](SDL_FPoint at) {
    if (!fading) return color;
    const float part = fading->opacityAt(at.x, at.y);
    const auto fade = [part](uint8_t channel) { return uint8_t(float(channel) * part + 0.5f); };
    return SDL_Color{fade(color.r), fade(color.g), fade(color.b), fade(color.a)};
  };
  vertices_.push_back({points[0], colorAt(points[0]), {u0, v1}});
  vertices_.push_back({points[1], colorAt(points[1]), {u1, v1}});
  vertices_.push_back({points[2], colorAt(points[2]), {u1, v0}});
  vertices_.push_back({points[3], colorAt(points[3]), {u0, v0}});
  // Two triangles share the diagonal from corner 0 to corner 2. For the second quad of a batch,
  // first is 4, which gives 4, 5, 6, 4, 6, 7.
  for (int corner : {0, 1, 2, 0, 2, 3}) corners_.push_back(first + corner);
}

void Painter::flush() {
  if (!corners_.empty()) {
    SDL_SetTextureBlendMode(texture_->sdl, lights_ ? lighting() : covering());
    SDL_RenderGeometry(renderer_, texture_->sdl, vertices_.data(), int(vertices_.size()), corners_.data(),
                       int(corners_.size()));
  }
  vertices_.clear();
  corners_.clear();
}

void Painter::startClip(Rect area) {
  const Transform& t = brush.transform;
  Point p[4] = {t({area.x, area.y}), t({area.x + area.width, area.y}), t({area.x, area.y + area.height}),
                t({area.x + area.width, area.y + area.height})};
  auto [left, right] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
  auto [top, bottom] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
  Clip outer = clips_.back();
  // The clip is the upright box around the area, even if that is turned, cut to the outer clip. If
  // the two don't meet, right falls below left, and useClip makes the width 0.
  clips_.push_back({std::max(outer.left, std::round(left)), std::max(outer.top, std::round(top)),
                    std::min(outer.right, std::round(right)), std::min(outer.bottom, std::round(bottom))});
  useClip();
}

void Painter::endClip() {
  clips_.pop_back();
  useClip();
}

void Painter::useClip() {
  flush();
  const Clip& c = clips_.back();
  SDL_Rect rect{int(c.left), int(c.top), std::max(0, int(c.right - c.left)), std::max(0, int(c.bottom - c.top))};
  SDL_RenderSetClipRect(renderer_, clips_.size() > 1 ? &rect : nullptr);
}

// Starts drawing on an empty sheet of the window's size.
void Painter::startSheet() {
  flush();
  SDL_Texture* sheet;
  if (spare_.empty()) {
    sheet = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width_, height_);
  } else {
    sheet = spare_.back();
    spare_.pop_back();
  }
  sheets_.push_back(sheet);
  SDL_SetRenderTarget(renderer_, sheet);
  SDL_RenderSetClipRect(renderer_, nullptr);
  // A spare sheet still holds its last picture, so it is cleared to full transparency.
  SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 0);
  SDL_RenderClear(renderer_);
}

// Puts the finished sheet onto the one below it.
void Painter::endSheet(int blendMode) {
  flush();
  SDL_Texture* sheet = sheets_.back();
  sheets_.pop_back();
  SDL_SetRenderTarget(renderer_, sheets_.empty() ? nullptr : sheets_.back());
  SDL_SetTextureBlendMode(sheet, SDL_BlendMode(blendMode));
  SDL_RenderCopy(renderer_, sheet, nullptr, nullptr);
  spare_.push_back(sheet);
}

void Painter::startStencil() {
  startSheet();
  useClip();
}

void Painter::endStencil(const Picture& stencil, Rect to) {
  startSheet();  // the stencil fills a whole sheet, so that what lies beyond its box is erased, too
  draw(stencil, to);
  // Two sheets are stacked here: the first endSheet applies the stencil to what was drawn since
  // startStencil, the second puts the result onto what lies below. useClip then restores the clip
  // that startSheet dropped.
  endSheet(stencilling());
  endSheet(covering());
  useClip();
}

void Painter::startFrame(Transform toPixels, int width, int height) {
  // startSheet reuses spare sheets without looking at their size, so they must go when the
  // window's size changes.
  if (width != width_ || height != height_)
    for (SDL_Texture* sheet : std::exchange(spare_, {})) SDL_DestroyTexture(sheet);
  width_ = width, height_ = height;
  brush = {};
  brush.transform = toPixels;
  clips_ = {{0, 0, float(width), float(height)}};
  SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
  SDL_RenderClear(renderer_);
}

void Painter::endFrame() {
  flush();
  // A texture may be freed between frames and another may get its address; forgetting the pointer
  // keeps quad from taking the two for one.
  texture_ = nullptr;
}
