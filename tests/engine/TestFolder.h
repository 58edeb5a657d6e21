#pragma once
#include <SDL_image.h>
#include <unistd.h>

#include <filesystem>
#include <string>
#include <vector>

#include "base/Files.h"
#include "base/Log.h"
#include "engine/Assets.h"
#include "engine/Geometry.h"

// A folder of assets for a test, which is deleted at its end, and the faults that were reported meanwhile.
struct TestFolder {
  std::filesystem::path path = std::filesystem::temp_directory_path() / ("assets" + std::to_string(getpid()));
  std::vector<std::string> faults;
  TestFolder() {
    assets().addFolder(path);
    setFaultListener([this](const std::string& fault) { faults.push_back(fault); });
  }
  ~TestFolder() {
    setFaultListener(nullptr);
    assets().removeFolder(path);
    removeAll(path);
  }
  void write(const char* name, std::string_view text) { writeFile(path / name, text); }
  // Writes a picture of 20 x 20 pixels in one colour.
  void writePicture(const char* name, Color color) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 20, 20, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_FillRect(surface, nullptr, SDL_MapRGBA(surface->format, color.r, color.g, color.b, color.a));
    makeFolder(path);
    IMG_SavePNG(surface, (path / name).c_str());
    SDL_FreeSurface(surface);
  }
};
