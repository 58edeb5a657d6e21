#include "engine/Pictures.h"

#include <SDL.h>

#include <algorithm>
#include <filesystem>
#include <utility>

#include "base/Clock.h"
#include "base/Files.h"
#include "base/Log.h"
#include "base/Value.h"
#include "engine/Assets.h"
#include "engine/Attempt.h"
#include "engine/PictureFile.h"
#include "engine/Workers.h"

namespace {
// Only the main thread can hand pixels to the graphics card. Of the pictures loaded in the background it hands over at
// most so many bytes in a frame, or a single larger one.
constexpr size_t kFrameBytes = 4u << 20;
constexpr size_t kLeastBytes = 64u << 10;  // even a smaller picture counts as so many, as each texture takes time
// How many bytes of files are decoded ahead. More would only fill memory with pixels that wait.
constexpr size_t kAheadBytes = 1u << 20;
constexpr double kTryAgain = 30;  // seconds after which a file that couldn't be read may be asked for once more

size_t bytes(const Texture& texture) { return size_t(texture.width) * texture.height * 4; }

// Each channel becomes 0.4 x (red + green + blue).
SDL_Surface* greyed(SDL_Surface* surface) {
  for (int y = 0; surface && y < surface->h; ++y) {
    auto* pixel = static_cast<uint8_t*>(surface->pixels) + y * surface->pitch;
    for (int x = 0; x < surface->w; ++x, pixel += 4) {
      const int light = (pixel[0] + pixel[1] + pixel[2]) * 2 / 5;
      pixel[0] = pixel[1] = pixel[2] = uint8_t(std::min<int>(light, pixel[3]));
    }
  }
  return surface;
}
}  // namespace

struct Pictures::Order {
  ~Order() { SDL_FreeSurface(surface); }

  std::string file, path;
  size_t fileBytes;
  std::function<void()> ready;
  bool isAwaited;
  enum { Waiting, Decoding, Decoded } state = Waiting;
  SDL_Surface* surface = nullptr;  // belongs to the worker's thread until `state` is Decoded
};

Texture::~Texture() { SDL_DestroyTexture(sdl); }

Pictures::Pictures(SDL_Renderer* renderer, Workers& workers) : renderer_(renderer), workers_(workers) {}
Pictures::~Pictures() = default;

std::shared_ptr<Texture> Pictures::upload(SDL_Surface* surface) {
  SDL_Texture* sdl = surface ? SDL_CreateTextureFromSurface(renderer_, surface) : nullptr;
  std::shared_ptr<Texture> texture;
  if (sdl) {
    SDL_SetTextureScaleMode(sdl, SDL_ScaleModeLinear);
    texture = std::make_shared<Texture>(sdl, surface->w, surface->h);
  }
  SDL_FreeSurface(surface);
  return texture;
}

std::shared_ptr<Texture> Pictures::texture(const std::string& file) {
  const auto shelved = fromShelf(file);
  return shelved ? shelved : shelve(file, nullptr);
}

std::shared_ptr<Texture> Pictures::fromShelf(const std::string& file) {
  const auto shelved = shelf_.find(file);
  if (shelved == shelf_.end()) return nullptr;
  ages_.splice(ages_.end(), ages_, shelved->second.age);
  return shelved->second.texture;
}

// Puts a file's picture on the shelf, which holds all loaded pictures. The file is read here unless a worker has
// decoded it already.
std::shared_ptr<Texture> Pictures::shelve(const std::string& file, SDL_Surface* decoded) {
  const auto failed = failed_.find(file);
  if (!decoded && failed != failed_.end() && steadyTime() < failed->second) return nullptr;
  const std::string path = assets().find(file);
  auto texture = upload(decoded ? decoded : readPicture(path));
  if (!texture && !path.empty()) {  // maybe memory was lacking: free some and try again
    giveBack();
    texture = upload(readPicture(path));
  }
  if (!texture) {
    if (!path.empty()) failed_[file] = steadyTime() + kTryAgain;
    reportFault((path.empty() ? "no such picture: " : "picture cannot be read: ") + file);
    return nullptr;
  }
  frameBytes_ += std::max(bytes(*texture), kLeastBytes);
  bytes_ += bytes(*texture);
  shelf_[file] = {texture, ages_.insert(ages_.end(), file)};
  makeRoom(shelfBytes);
  return texture;
}

void Pictures::makeRoom(size_t mostBytes) {
  std::erase_if(kept_, [](const auto& kept) { return kept.second.ended(); });
  for (auto oldest = ages_.begin(); bytes_ > mostBytes && oldest != ages_.end();) {
    std::string name = *oldest++;
    const bool isKept = kept_.contains(name) || kept_.contains(name.substr(0, name.rfind('/') + 1));
    if (!isKept && shelf_[name].texture.use_count() == 1) forget(name);
  }
}

void Pictures::giveBack() { makeRoom(0); }

void Pictures::loadAnew() {
  giveBack();
  const auto renew = [this](Texture& lost, SDL_Surface* read) {
    if (const auto fresh = upload(read)) std::swap(lost.sdl, fresh->sdl);
  };
  for (const auto& [file, shelved] : shelf_) {
    const std::string path = assets().find(file);
    renew(*shelved.texture, readPicture(path));
    if (shelved.texture->grey) renew(*shelved.texture->grey, greyed(readPicture(path)));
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

void Pictures::forgetAll() {
  while (!ages_.empty()) forget(std::string(ages_.front()));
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
    // A large sheet may have several pictures. A frame that isn't on the first one names its picture as a fifth value.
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
  const bool isAwaited = bool(ready);
  ready = guarded(owner, [ready = std::move(ready)] {
    if (ready) ready();
  });
  // A missing file is reported by whoever shows it, not here.
  const std::string path = fromShelf(name) ? "" : assets().find(name);
  if (path.empty()) return workers_.run([] {}, std::move(ready));
  std::error_code unknown;
  const size_t fileBytes = std::min<size_t>(std::filesystem::file_size(path, unknown), kAheadBytes);
  // Orders for which somebody waits go before those without a callback.
  const auto later = std::ranges::find_if(
      orders_, [=](const auto& order) { return isAwaited && !order->isAwaited && order->state == Order::Waiting; });
  orders_.emplace(later, new Order{name, path, fileBytes, std::move(ready), isAwaited});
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
          if (isNeeded) order->surface = readPicture(order->path);
        },
        [order] { order->state = Order::Decoded; });
  }
}

void Pictures::advance() {
  while (!orders_.empty() && orders_.front()->state == Order::Decoded) {
    const auto order = orders_.front();
    if (order->surface && !shelf_.contains(order->file)) {  // else it is unreadable, or find() has loaded it meanwhile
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
  if (!addSheet(name) || sheets_[name].empty()) return load(name, owner, std::move(ready));
  const std::set<std::string>& pages = sheets_[name];
  const auto missing = std::make_shared<size_t>(pages.size());
  for (const std::string& page : pages)
    load(page, owner, [missing, ready] {
      if (--*missing == 0 && ready) ready();
    });
}

Picture Pictures::grey(const Picture& picture) {
  if (!picture) return {};
  if (!picture.texture->grey) picture.texture->grey = upload(greyed(readPicture(assets().find(picture.file))));
  if (!picture.texture->grey) return picture;
  return {picture.texture->grey, picture.part, picture.file};
}
