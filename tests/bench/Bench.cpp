// Measures what the engine costs. The engine draws a screen, frame by frame, and after each frame the same vertices are
// drawn by hand through SDL. The engine's own share is all the time that a frame takes it outside of SDL: moving,
// laying out, walking the nodes, batching.
#include <SDL.h>
#include <malloc.h>
#include <sys/resource.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <vector>

#include "app/features.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "battle/playBattle.h"
#include "city/MainView.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/LoginSteps.h"
#include "engine/Assets.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "engine/TableView.h"
#include "tests/TestStorage.h"
#include "ui/BaseScene.h"

namespace {
struct DrawCall {
  SDL_Texture* texture;
  std::vector<SDL_Vertex> vertices;
  std::vector<int> corners;
  bool clips;
  SDL_Rect clip;
};
std::vector<DrawCall> calls;  // what the engine drew in its latest frame
SDL_Renderer* renderer;
double inSdl;
thread_local int filesLoaded;  // pictures and sounds that this thread has read; on the main thread they hold up frames

// This thread's computing time in milliseconds, whatever else the machine is busy with.
double ownTime() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}
}  // namespace

// The linker redirects the engine's calls of these functions to the versions named __wrap, which measure them.
extern "C" {
int __real_SDL_RenderGeometry(SDL_Renderer*, SDL_Texture*, const SDL_Vertex*, int, const int*, int);
int __wrap_SDL_RenderGeometry(SDL_Renderer* on, SDL_Texture* texture, const SDL_Vertex* vertices, int count,
                              const int* corners, int cornerCount) {
  double start = ownTime();
  renderer = on;
  DrawCall& call =
      calls.emplace_back(DrawCall{texture, {vertices, vertices + count}, {corners, corners + cornerCount}});
  call.clips = SDL_RenderIsClipEnabled(on);
  SDL_RenderGetClipRect(on, &call.clip);
  int fault = __real_SDL_RenderGeometry(on, texture, vertices, count, corners, cornerCount);
  inSdl += ownTime() - start;
  return fault;
}
int __real_SDL_SetRenderTarget(SDL_Renderer*, SDL_Texture*);
int __wrap_SDL_SetRenderTarget(SDL_Renderer* on, SDL_Texture* target) {  // SDL first draws all that is waiting
  double start = ownTime();
  int fault = __real_SDL_SetRenderTarget(on, target);
  inSdl += ownTime() - start;
  return fault;
}
void* __real_IMG_LoadTyped_RW(SDL_RWops*, int, const char*);
void* __wrap_IMG_LoadTyped_RW(SDL_RWops* file, int closes, const char* format) {
  return ++filesLoaded, __real_IMG_LoadTyped_RW(file, closes, format);
}
void* __real_Mix_LoadWAV(const char*);
void* __wrap_Mix_LoadWAV(const char* file) { return ++filesLoaded, __real_Mix_LoadWAV(file); }
void __real_SDL_RenderPresent(SDL_Renderer*);
void __wrap_SDL_RenderPresent(SDL_Renderer* on) {
  double start = ownTime();
  __real_SDL_RenderPresent(on);
  inSdl += ownTime() - start;
}
}

namespace {
constexpr int kFrames = 300;

// Makes SDL finish its drawing. Off screen it draws only when somebody reads a pixel.
void finishDrawing() {
  uint32_t pixel;
  SDL_Rect corner{0, 0, 1, 1};
  SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
}

void drawByHand() {
  SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
  SDL_RenderSetClipRect(renderer, nullptr);
  SDL_RenderClear(renderer);
  for (const DrawCall& call : calls) {
    SDL_RenderSetClipRect(renderer, call.clips ? &call.clip : nullptr);
    __real_SDL_RenderGeometry(renderer, call.texture, call.vertices.data(), int(call.vertices.size()),
                              call.corners.data(), int(call.corners.size()));
  }
  __real_SDL_RenderPresent(renderer);
  finishDrawing();
}

// Measures a screen. `build` fills it, and may return a function that is called before each frame.
void measure(Stage& stage, const char* name, const std::function<std::function<void()>(Scene&)>& build) {
  auto made = make<Scene>();
  Scene& scene = *made;
  stage.replaceScene(std::move(made));
  stage.frame(1 / 60.);
  auto act = build(scene);
  double engine = 0, drawing = 1e9;
  for (int frame = -30; frame < kFrames; ++frame) {
    if (frame == 0) engine = 0;  // the frames before this one were only to warm up
    auto lastCalls = std::move(calls);
    calls.clear();
    inSdl = 0;
    double start = ownTime();
    if (act) act();
    stage.frame(1 / 60.);
    engine += ownTime() - start - inSdl;
    finishDrawing();
    if (!stage.drewLastFrame()) calls = std::move(lastCalls);
    start = steadyTime();
    drawByHand();
    drawing = std::min(drawing, (steadyTime() - start) * 1000);  // the fastest counts: other programs only slow a frame
  }
  engine /= kFrames;
  std::printf("%-40s %8.3f ms %8.3f ms %6.1f %%\n", name, engine, drawing, 100 * engine / drawing);
}

// Pictures of 64 x 64 pixels on one sheet, round and soft, each in another colour.
std::vector<Picture> makePictures(Stage& stage) {
  constexpr int count = 8, side = 64;
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, count * side, side, 32, SDL_PIXELFORMAT_ARGB8888);
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < count * side; ++x) {
      float far = std::hypot(x % side - side / 2.f, y - side / 2.f) / (side / 2.f);
      uint32_t alpha = uint32_t(255 * std::clamp(2 - 2 * far, 0.f, 1.f)), red = alpha * (x / side) / count;
      static_cast<uint32_t*>(surface->pixels)[y * surface->pitch / 4 + x] = alpha << 24 | red << 16 | alpha;
    }
  }
  auto texture = stage.pictures->upload(surface);
  std::vector<Picture> pictures;
  for (int i = 0; i < count; ++i) pictures.push_back({texture, {float(i * side), 0, side, side}, ""});
  return pictures;
}

// Logs in a commander for whom the city has much to show.
void logIn() {
  installFeatures({"player", "events"});
  startLogin("bench", "bench");
  passLogin(*Value::parse(R"({"main": {
      "baseinfo": {"level": 9, "nickname": "Commander", "fight_power": 12345, "headicon": "head_1"},
      "resource": {"silver": 1000, "energy": 100},
      "activity_list": {"3": {"first_pay": {}, "heroic_racing": {}, "quiz": {}, "month_card": {}, "up_fund": {}}}}})"));
}

// Shows a fight of twelve tanks, in which four combined skills are fired, up to the first of them. Each `number` has
// other tanks and another ground.
void beginFight(Stage& stage, int number) {
  Value combat = *Value::parse(*readFile(assets().find("battles/saturation.json")));
  combat["ext"]["bg_id"] = 1 + number % 8;
  for (int tank = 0; tank < 12; ++tank)
    combat["start"][tank < 6 ? "left" : "right"]["tank"][std::to_string(1 + tank % 6)]["icon"] =
        1 + (number * 12 + tank) % 128;
  battle::watchBattle(combat, {.replacesScene = true});
  for (int frame = 0; frame < 32; ++frame) stage.advance(0.1);
}

void measureManyFights(Stage& stage) {
  int loadedWhileRunning = 0;
  for (int number = 1; number <= 100; ++number) {
    stage.replaceScene(make<BaseScene>());
    stage.advance(0);
    beginFight(stage, number % 90);  // fights 10 and 100, whose memory is compared, are the same
    filesLoaded = 0;
    for (int frame = 0; frame < 170; ++frame) stage.advance(0.1);  // up to the fight's last hit
    loadedWhileRunning += filesLoaded;
    const auto memory = mallinfo2();
    if (number == 10 || number == 100)
      std::printf("memory in use in fight %d: %.0f MB\n", number, (memory.uordblks + memory.hblkhd) / 1048576.);
  }
  std::printf("files read on the spot while they ran: %d\n", loadedWhileRunning);
}

// A table that is a little larger than the game's largest, that of the monsters.
std::string largeTable() {
  Value table = Value::record();
  for (int id = 1; id <= 3000; ++id) {
    Value row = Value::record({{"id", id}, {"name", "Monster " + std::to_string(id)}});
    for (int column = 0; column < 30; ++column) row["column_" + std::to_string(column)] = id * column;
    table[std::to_string(id)] = row;
  }
  return table.json();
}
}  // namespace

int main() {
  assets().addFolder(PROJECT_FOLDER "/res");
  assets().addFolder(DRAWN_FOLDER);
  assets().addFolder(DRAWN_FOLDER "/en");
  Stage stage({.offscreen = true});
  std::vector<Picture> pictures = makePictures(stage);
  Size size = stage.size();
  auto greeting = make<Scene>();
  greeting->add(make<Label>("Ready"));
  stage.replaceScene(std::move(greeting));
  stage.frame(0);
  double start = steadyTime();
  std::printf("%-40s %11s %11s %8s\n", "", "engine", "SDL", "share");

  measure(stage, "500 moving pictures, 60 labels", [&](Scene& scene) {
    for (int i = 0; i < 500; ++i) {
      Sprite& sprite = scene.add(make<Sprite>());
      sprite.setPicture(pictures[i % pictures.size()]);
      sprite.setPosition({std::fmod(i * 97.f, size.width), std::fmod(i * 61.f, size.height)});
      sprite.run(Forever(Sequence(MoveBy(1, {50, 30}), MoveBy(1, {-50, -30}))));
      sprite.run(Forever(TurnBy(2, 360)));
    }
    for (int i = 0; i < 60; ++i) {
      Label& label = scene.add(make<Label>("Tank " + std::to_string(i) + ": attack +250"));
      label.setPosition({100 + i % 5 * 250.f, 30 + i / 5 * 55.f});
    }
    return nullptr;
  });

  measure(stage, "a list of 10,000 rows, scrolled", [&](Scene& scene) {
    TableView& list = scene.add(make<TableView>(Size{800, 600}));
    list.setPosition(stage.centre());
    list.show({.count = [] { return 10'000; },
               .size = {800, 100},
               .make =
                   [&pictures] {
                     auto row = make<Node>();
                     row->setSize({800, 100});
                     for (int i = 0; i < 5; ++i) {
                       Sprite& sprite = row->add(make<Sprite>());
                       sprite.setPicture(pictures[i]);
                       sprite.setPosition({50 + i * 70.f, 50});
                     }
                     for (const char* name : {"title", "words"}) {
                       Label& label = row->add(make<Label>());
                       label.name = name;
                       label.setPosition({600, name[0] == 't' ? 70.f : 30.f});
                     }
                     return row;
                   },
               .fill =
                   [](Node& row, int index) {
                     static_cast<Label*>(row.child("title"))->setText("Mail " + std::to_string(index));
                     static_cast<Label*>(row.child("words"))->setText("from commander " + std::to_string(index * 7));
                   }});
    return [&list] { list.scrollTo(list.offset() + Point{0, 15}); };
  });

  measure(stage, "300 still nodes", [&](Scene& scene) {
    for (int i = 0; i < 300; ++i) {
      Sprite& sprite = scene.add(make<Sprite>());
      sprite.setPicture(pictures[i % pictures.size()]);
      sprite.setPosition({std::fmod(i * 97.f, size.width), std::fmod(i * 61.f, size.height)});
    }
    return nullptr;
  });

  TestStorage storage;
  dru.storage = &storage;
  measure(stage, "the main city", [&](Scene& scene) {
    logIn();
    scene.add(create<city::MainView>());
    return nullptr;
  });

  installFeatures({"battle"});
  stage.mailroom.keepStep();
  measure(stage, "twelve tanks, a combined skill", [&](Scene&) {
    beginFight(stage, 0);
    return nullptr;
  });
  measureManyFights(stage);

  const std::string table = largeTable();
  Value::parse(table);  // isn't measured: here the parser takes the memory that it keeps for later tables
  const double before = steadyTime();
  Value::parse(table);
  std::printf("a table of %.1f MB is read in %.1f ms\n", table.size() / 1e6, (steadyTime() - before) * 1000);

  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  std::printf("first frame after %.0f ms\n", start * 1000);
  std::printf("peak memory %.0f MB\n", usage.ru_maxrss / 1024.);
}
