#include "engine/PictureFile.h"

#include <SDL.h>
#include <SDL_image.h>

#include <memory>
#include <optional>

namespace {
constexpr uint64_t kMostPixels = 4 << 20;  // 16 MB; a file of a few KB can claim to hold thousands of times as much

struct Claim {
  const char* format;
  uint64_t pixels;
};

// The kind and size that a file claims in its first bytes. They are checked before there is memory for its pixels.
std::optional<Claim> claimOf(SDL_RWops* file) {
  constexpr uint64_t kPng = 0x89504E470D0A1A0A;
  constexpr int kLengthAndName = 8;
  if (SDL_ReadBE64(file) == kPng) {
    SDL_RWseek(file, kLengthAndName, RW_SEEK_CUR);
    const uint64_t width = SDL_ReadBE32(file);
    return Claim{"PNG", width * SDL_ReadBE32(file)};
  }
  SDL_RWseek(file, 0, RW_SEEK_SET);
  if (SDL_ReadBE16(file) != 0xFFD8) return std::nullopt;
  // A JPEG file consists of segments, each with its kind, its length and its content. One of them tells the picture's
  // size.
  for (uint16_t kind; (kind = SDL_ReadBE16(file)) >= 0xFFC0 && kind != 0xFFDA;) {
    const int length = SDL_ReadBE16(file);
    const bool tellsSize = kind <= 0xFFCF && kind != 0xFFC4 && kind != 0xFFC8 && kind != 0xFFCC;
    if (!tellsSize && (length < 2 || SDL_RWseek(file, length - 2, RW_SEEK_CUR) < 0)) return std::nullopt;
    if (!tellsSize) continue;
    SDL_ReadU8(file);  // bits of a colour
    const uint64_t height = SDL_ReadBE16(file);
    return Claim{"JPG", height * SDL_ReadBE16(file)};
  }
  return std::nullopt;
}

void multiplyByAlpha(SDL_Surface& surface) {
  for (int y = 0; y < surface.h; ++y) {
    auto* pixel = static_cast<uint8_t*>(surface.pixels) + y * surface.pitch;
    for (int x = 0; x < surface.w; ++x, pixel += 4)
      if (const unsigned alpha = pixel[3]; alpha < 255)
        for (int channel : {0, 1, 2}) pixel[channel] = uint8_t(pixel[channel] * alpha / 255);
  }
}
}  // namespace

SDL_Surface* readPicture(const std::string& path) {
  const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> file(SDL_RWFromFile(path.c_str(), "rb"), SDL_RWclose);
  const auto claim = file ? claimOf(file.get()) : std::nullopt;
  if (!claim || claim->pixels > kMostPixels || SDL_RWseek(file.get(), 0, RW_SEEK_SET) < 0) return nullptr;
  SDL_Surface* surface = IMG_LoadTyped_RW(file.get(), false, claim->format);
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {  // most pictures have this format already
    SDL_Surface* read = surface;
    surface = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(read);
  }
  if (surface) multiplyByAlpha(*surface);
  return surface;
}
