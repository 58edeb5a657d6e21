// A stage without a display, and a finger on it, for tests.
#pragma once
#include <SDL_image.h>
#include <unistd.h>

#include <cstring>
#include <filesystem>

#include "engine/Assets.h"
#include "engine/Stage.h"

struct TestStage {
  Stage stage{{.width = 640, .height = 360, .offscreen = true}};  // a pixel is two design units wide and high

  TestStage() {
    assets().addFolder(PROJECT_FOLDER "/res");
    assets().addFolder(DRAWN_FOLDER);  // for the fonts
  }

  Scene& show() {
    auto scene = make<Scene>();
    Scene& it = *scene;
    stage.replaceScene(std::move(scene));
    frames(1);
    return it;
  }
  void frames(int count) {
    for (int i = 0; i < count; ++i) stage.frame(1 / 60.0);
  }
  void seconds(double time) { frames(int(time * 60 + 0.5)); }
  // The colour that is seen at this place of the stage.
  Color pixel(Point at) {
    std::string file = std::filesystem::temp_directory_path() / ("pixel" + std::to_string(getpid()) + ".png");
    stage.saveShot(file);
    SDL_Surface* shot = IMG_Load(file.c_str());
    std::filesystem::remove(file);
    Color color;
    auto* line = static_cast<uint8_t*>(shot->pixels) + (shot->h - 1 - int(at.y / 2)) * shot->pitch;
    uint32_t value = 0;
    memcpy(&value, line + int(at.x / 2) * shot->format->BytesPerPixel, shot->format->BytesPerPixel);
    SDL_GetRGB(value, shot->format, &color.r, &color.g, &color.b);
    SDL_FreeSurface(shot);
    return color;
  }
  void tap(Point at) {
    stage.touch(Touch::Began, at);
    frames(1);
    stage.touch(Touch::Ended, at);
    frames(1);
  }
  void drag(Point from, Point to, int steps = 10) {
    stage.touch(Touch::Began, from);
    for (int i = 1; i <= steps; ++i) {
      stage.touch(Touch::Moved, from + (to - from) * (float(i) / steps));
      frames(1);
    }
    stage.touch(Touch::Ended, to);
    frames(1);
  }
};
