#include "engine/Pictures.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <filesystem>
#include <utility>

#include "base/Files.h"
#include "base/Log.h"
#include "base/Value.h"
#include "engine/Assets.h"
#include "engine/Attempt.h"
#include "engine/Blend.h"
#include "engine/Workers.h"

namespace {
// Only the main thread can hand pixels to the graphics card. A frame takes this many, or one picture that is larger.
constexpr size_t kFrameBytes = 4u << 20;
constexpr size_t kLeastBytes = 64u << 10;  // what the smallest picture counts as: making a texture has its own price
// Decoding runs this far ahead, in bytes of files. Further would only fill memory with pixels that wait.
constexpr size_t kAheadBytes = 1u << 20;

size_t bytes(const Texture& texture) { return size_t(texture.width) * texture.height * 4; }

void multiplyByAlpha(SDL_Surface& surface) {
  for (int y = 0; y < surface.h; ++y) {
    auto* pixel = static_cast<uint8_t*>(surface.pixels) + y * surface.pitch;
    for (int x = 0; x < surface.w; ++x, pixel += 4)
      if (const unsigned alpha = pixel[3]; alpha < 255)
        for (int channel : {0, 1, 2}) pixel[channel] = uint8_t(pixel[channel] * alpha / 255);
  }
}
}  // namespace

struct Pictures::Order {
  ~Order() { SDL_FreeSurface(surface); }

  std::string file;
  size_t fileBytes;
  std::function<void()> ready;
  enum { Waiting, Decoding, Decoded } state = Waiting;
  SDL_Surface* surface = nullptr;  // the worker's until it is Decoded
};

Texture::~Texture() { SDL_DestroyTexture(sdl); }

Pictures::Pictures(SDL_Renderer* renderer, Workers& workers) : renderer_(renderer), workers_(workers) {}
Pictures::~Pictures() = default;

// Reads a picture's file; its colours come out multiplied by alpha, so that edges stay clean when it is scaled.
SDL_Surface* Pictures::decode(const std::string& file) {
  std::string path = assets().find(file);
  if (path.empty()) return nullptr;
  SDL_Surface* read = IMG_Load(path.c_str());
  if (!read) return nullptr;
  SDL_Surface* surface = read;
  if (read->format->format != SDL_PIXELFORMAT_RGBA32) {  // most are, and need no second copy
    surface = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(read);
  }
  if (surface) multiplyByAlpha(*surface);
  return surface;
}

std::shared_ptr<Texture> Pictures::upload(SDL_Surface* surface) {
  SDL_Texture* sdl = surface ? SDL_CreateTextureFromSurface(renderer_, surface) : nullptr;
  std::shared_ptr<Texture> texture;
  if (sdl) {
    SDL_SetTextureBlendMode(sdl, covering());
    SDL_SetTextureScaleMode(sdl, SDL_ScaleModeLinear);
    texture = std::make_shared<Texture>(sdl, surface->w, surface->h);
  }
  SDL_FreeSurface(surface);
  return texture;
}

std::shared_ptr<Texture> Pictures::texture(const std::string& file) {
  const auto shelved = fromShelf(file);
  return shelved ? shelved : shelve(file, decode(file));
}

std::shared_ptr<Texture> Pictures::fromShelf(const std::string& file) {
  const auto shelved = shelf_.find(file);
  if (shelved == shelf_.end()) return nullptr;
  ages_.splice(ages_.end(), ages_, shelved->second.age);
  return shelved->second.texture;
}

std::shared_ptr<Texture> Pictures::shelve(const std::string& file, SDL_Surface* decoded) {
  auto texture = upload(decoded);
  if (!texture) reportFault((assets().find(file).empty() ? "no such picture: " : "picture cannot be read: ") + file);
  if (!texture) return nullptr;
  frameBytes_ += std::max(bytes(*texture), kLeastBytes);
  bytes_ += bytes(*texture);
  shelf_[file] = {texture, ages_.insert(ages_.end(), file)};
  makeRoom();
  return texture;
}

void Pictures::makeRoom() {
  std::erase_if(kept_, [](const auto& kept) { return kept.second.ended(); });
  for (auto oldest = ages_.begin(); bytes_ > shelfBytes && oldest != ages_.end();) {
    std::string name = *oldest++;
    const bool isKept = kept_.contains(name) || kept_.contains(name.substr(0, name.rfind('/') + 1));
    if (!isKept && shelf_[name].texture.use_count() == 1) forget(name);
  }
}

void Pictures::keep(const std::string& name, const Life& owner) {
  for (const std::string& file : addSheet(name) ? sheets_[name] : std::set{name}) {
    kept_.emplace(file, owner.watch());
    load(file, owner, {});
  }
}

void Pictures::forget(const std::string& file) {
  auto shelved = shelf_.find(file);
  if (shelved == shelf_.end()) return;
  bytes_ -= bytes(*shelved->second.texture);
  ages_.erase(shelved->second.age);
  shelf_.erase(shelved);
}

Picture Pictures::find(std::string_view name) {
  if (name.empty()) return {};
  Picture picture;
  auto frame = frames_.find(std::string(name));
  picture.file = frame != frames_.end() ? frame->second.file : std::string(name);
  picture.texture = texture(picture.file);
  if (!picture.texture) return {};
  picture.part = frame != frames_.end() ? frame->second.part
                                        : Rect{0, 0, float(picture.texture->width), float(picture.texture->height)};
  return picture;
}

bool Pictures::has(std::string_view name) const {
  return hasFrame(name) || shelf_.contains(std::string(name)) || !assets().find(name).empty();
}

bool Pictures::addSheet(const std::string& name) {
  if (sheets_.count(name)) return true;
  std::string path = assets().find(name + ".sheet");
  auto text = path.empty() ? std::nullopt : readFile(path);
  auto sheet = text ? Value::parse(*text) : std::nullopt;
  if (!sheet) {
    if (text) reportFault("sheet cannot be read: " + name);
    return false;
  }
  std::string folder = name.substr(0, name.rfind('/') + 1);
  std::set<std::string>& pages = sheets_[name];
  for (const auto& [frame, part] : (*sheet)["frames"].fields()) {
    Rect rect{float(part[0].number()), float(part[1].number()), float(part[2].number()), float(part[3].number())};
    // A frame on a further page of a large sheet names that picture behind its place.
    const std::string page = folder + part[4].text((*sheet)["picture"].text());
    frames_[std::string(frame)] = {page, name, rect};
    pages.insert(page);
  }
  return true;
}

void Pictures::removeSheet(const std::string& name) {
  sheets_.erase(name);
  std::erase_if(frames_, [&](const auto& frame) { return frame.second.sheet == name; });
}

void Pictures::load(const std::string& name, const Life& owner, std::function<void()> ready) {
  ready = guarded(owner, [ready = std::move(ready)] {
    if (ready) ready();
  });
  // A missing one is a fault for whoever shows it.
  const std::string path = fromShelf(name) ? "" : assets().find(name);
  if (path.empty()) return workers_.run([] {}, std::move(ready));
  std::error_code unknown;
  const size_t fileBytes = std::min<size_t>(std::filesystem::file_size(path, unknown), kAheadBytes);
  orders_.emplace_back(new Order{name, fileBytes, std::move(ready)});
  decodeAhead();
}

void Pictures::decodeAhead() {
  size_t ahead = 0;
  for (const auto& order : orders_) {
    if (ahead >= kAheadBytes) return;
    ahead += order->fileBytes;
    if (order->state != Order::Waiting) continue;
    order->state = Order::Decoding;
    workers_.run(
        [order, isNeeded = !shelf_.contains(order->file)] {
          if (isNeeded) order->surface = decode(order->file);
        },
        [order] { order->state = Order::Decoded; });
  }
}

void Pictures::advance() {
  while (!orders_.empty() && orders_.front()->state == Order::Decoded) {
    const auto order = orders_.front();
    if (order->surface && !shelf_.contains(order->file)) {  // else it was shown or ordered before its turn
      if (frameBytes_ > 0 && frameBytes_ + size_t(order->surface->pitch) * order->surface->h > kFrameBytes) break;
      shelve(order->file, std::exchange(order->surface, nullptr));
    }
    orders_.pop_front();
    attempt(order->ready);
  }
  frameBytes_ = 0;
  decodeAhead();
}

void Pictures::loadSheet(const std::string& name, const Life& owner, std::function<void()> ready) {
  if (!addSheet(name) || sheets_[name].empty()) return load("", owner, std::move(ready));
  const std::set<std::string>& pages = sheets_[name];
  const auto missing = std::make_shared<size_t>(pages.size());
  for (const std::string& page : pages)
    load(page, owner, [missing, ready] {
      if (--*missing == 0 && ready) ready();
    });
}

Picture Pictures::grey(const Picture& picture) {
  if (!picture) return {};
  if (!picture.texture->grey) {
    SDL_Surface* surface = decode(picture.file);
    if (!surface) return picture;
    for (int y = 0; y < surface->h; ++y) {
      auto* pixel = static_cast<uint8_t*>(surface->pixels) + y * surface->pitch;
      for (int x = 0; x < surface->w; ++x, pixel += 4) {
        int light = (pixel[0] + pixel[1] + pixel[2]) * 2 / 5;
        pixel[0] = pixel[1] = pixel[2] = uint8_t(std::min<int>(light, pixel[3]));
      }
    }
    picture.texture->grey = upload(surface);
  }
  return {picture.texture->grey, picture.part, picture.file};
}
