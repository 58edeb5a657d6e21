#include "engine/Stage.h"

#include <SDL.h>
#include <png.h>

#include <algorithm>
#include <cassert>
#include <clocale>
#include <cmath>
#include <csignal>
#include <optional>
#include <span>

#include "engine/Attempt.h"
#include "engine/Fonts.h"
#include "engine/Graveyard.h"
#include "engine/PictureFile.h"
#include "engine/ScrollView.h"
#include "engine/Sound.h"

namespace {
constexpr Size kDesign{1080, 720};
constexpr float kNarrow = kDesign.width / kDesign.height;  // up to this shape the design is stretched over the window
constexpr double kFrame = 1 / 60.0;
constexpr double kUsualStep = 0.1;  // seconds; motions follow longer frames in full only where frames are often long
constexpr double kMemory = 2;       // seconds in which a long frame is forgotten, however many quick ones follow it
Stage* theStage = nullptr;

using Pressed = std::pair<SDL_Keycode, Key>;
constexpr Pressed kKeys[] = {{SDLK_ESCAPE, Key::Escape},  {SDLK_AC_BACK, Key::Back}, {SDLK_RETURN, Key::Enter},
                             {SDLK_KP_ENTER, Key::Enter}, {SDLK_TAB, Key::Tab},      {SDLK_BACKSPACE, Key::Erase},
                             {SDLK_DELETE, Key::Delete},  {SDLK_LEFT, Key::Left},    {SDLK_RIGHT, Key::Right},
                             {SDLK_UP, Key::Up},          {SDLK_DOWN, Key::Down},    {SDLK_HOME, Key::Home},
                             {SDLK_END, Key::End}};
constexpr Pressed kWithControl[] = {
    {SDLK_a, Key::All}, {SDLK_c, Key::Copy}, {SDLK_INSERT, Key::Copy}, {SDLK_x, Key::Cut}, {SDLK_v, Key::Paste}};

// Layouts for other scripts, such as Russian, have the shortcuts where an English keyboard has them.
SDL_Keycode latinKey(const SDL_Keysym& pressed) {
  constexpr SDL_Keycode kGreek = 0x370;  // all Latin letters come before it
  const int place = pressed.scancode - SDL_SCANCODE_A;
  return pressed.sym >= kGreek && place >= 0 && place < 26 ? SDLK_a + place : pressed.sym;
}

bool isShortcut(const SDL_Event& event) {
  const auto hasLetter = [](SDL_Keycode key) { return !(key & SDLK_SCANCODE_MASK); };  // unlike Ctrl itself
  return event.type == SDL_KEYDOWN && event.key.keysym.mod & KMOD_CTRL && hasLetter(event.key.keysym.sym);
}

std::optional<Key> keyOf(const SDL_Keysym& pressed) {
  const auto find = [key = latinKey(pressed)](std::span<const Pressed> keys) {
    const auto found = std::ranges::find(keys, key, &Pressed::first);
    return found == keys.end() ? std::nullopt : std::optional(found->second);
  };
  if ((pressed.mod & KMOD_SHIFT) && pressed.sym == SDLK_INSERT) return Key::Paste;
  const auto shortcut = pressed.mod & (KMOD_CTRL | KMOD_GUI) ? find(kWithControl) : std::nullopt;
  return shortcut ? shortcut : find(kKeys);
}

bool leadsOut(Key key) { return key == Key::Back || key == Key::Escape; }

// SDL ends the game in good order on SIGTERM and SIGINT, but not when its terminal is closed.
void heedHangup() {
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}
}  // namespace

Scene::Scene() {
  setSize(Stage::current().size());
  makeSheet();
}

Stage& Stage::current() {
  assert(theStage);
  return *theStage;
}

Stage::Stage(const StageSettings& settings) : isOffscreen_(settings.offscreen) {
  assert(!theStage);
  if (settings.offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2,opengl");
  SDL_SetHint(SDL_HINT_APP_NAME, settings.title.c_str());          // for volume controls and screen savers
  SDL_setenv("SDL_VIDEO_X11_WMCLASS", settings.title.c_str(), 0);  // for task bars; else they say "client"
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // a click that also brings the window forward counts
  std::setlocale(LC_CTYPE, "C.UTF-8");                  // or a title with other than English letters is refused
  if (SDL_InitSubSystem(SDL_INIT_VIDEO)) throw NoDisplay(SDL_GetError());
  heedHangup();
  // On a machine without a display, SDL chooses the offscreen driver by itself, which shows nothing.
  if (!settings.offscreen && SDL_GetCurrentVideoDriver() == std::string("offscreen")) throw NoDisplay("no display");
  window_ = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, settings.width,
                             settings.height, SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_RESIZABLE);
  if (window_) {
    SDL_SetWindowMinimumSize(window_, settings.width / 4, settings.height / 4);
    renderer_ = SDL_CreateRenderer(
        window_, -1,
        SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | (settings.offscreen ? 0 : SDL_RENDERER_PRESENTVSYNC));
  }
  if (!renderer_) throw NoDisplay(SDL_GetError());
  // The graphics driver is never unloaded. Otherwise memory that it keeps for itself would be reported as a leak.
  [[maybe_unused]] static const int kept = SDL_InitSubSystem(SDL_INIT_VIDEO) | SDL_GL_LoadLibrary(nullptr);
  SDL_GetRendererOutputSize(renderer_, &width_, &height_);
  float dots;
  if (!settings.offscreen && !SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window_), &dots, nullptr, nullptr))
    dotsPerInch_ = dots;

  shape_ = {float(width_), float(height_)};
  float shape = shape_.width / shape_.height;
  size_ = shape <= kNarrow ? kDesign : Size{kDesign.height * shape, kDesign.height};
  scale_ = {width_ / size_.width, height_ / size_.height};
  painter_ = std::make_unique<Painter>(renderer_);
  pictures = std::make_unique<Pictures>(renderer_, workers);
  fonts = std::make_unique<Fonts>(*pictures, scale_);
  sound = std::make_unique<Sound>(realClock, settings.offscreen);
  SDL_StopTextInput();
  theStage = this;
}

Stage::~Stage() {
  endScenes();
  fonts.reset();
  pictures.reset();
  painter_.reset();
  SDL_DestroyRenderer(renderer_);
  SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  theStage = nullptr;
}

void Stage::setTitle(const std::string& title) { SDL_SetWindowTitle(window_, title.c_str()); }
void Stage::setIcon(const std::string& picture) {
  if (SDL_Surface* icon = readPicture(picture)) SDL_SetWindowIcon(window_, icon), SDL_FreeSurface(icon);
}

// --- Scenes

void Stage::replaceScene(Own<Scene> scene) { switches_.push_back({1, std::move(scene)}); }
void Stage::pushScene(Own<Scene> scene) { switches_.push_back({0, std::move(scene)}); }
void Stage::popScene() { switches_.push_back({1, nullptr}); }
void Stage::replaceAllScenes(Own<Scene> scene) { switches_.push_back({SIZE_MAX, std::move(scene)}); }

void Stage::endScenes() {
  switches_.clear();
  while (!scenes_.empty()) {
    scenes_.back()->startLeaving();
    scenes_.back()->leave();
    scenes_.pop_back();
  }
  clearGraveyard();
}

void Stage::switchScenes() {
  auto switches = std::move(switches_);
  switches_.clear();
  for (Switch& change : switches) {
    if (!scenes_.empty()) {
      scenes_.back()->startLeaving();
      scenes_.back()->leave();
      for (size_t i = std::min(change.removes, scenes_.size()); i > 0; --i) scenes_.pop_back();
    }
    if (change.next) scenes_.push_back(std::move(change.next));
    if (scenes_.empty()) continue;
    scenes_.back()->enter();
    scenes_.back()->arrive();
    drawAgain();
  }
}

// --- Input

void Stage::listenToKeys(const Life& owner, std::function<void(Key)> listener) {
  keyListeners_.push_back({owner.watch(), std::make_shared<decltype(listener)>(std::move(listener))});
}

void Stage::startTyping(Typist& typist, Node& box) {
  if (typist_ == &typist) return;
  stopTyping();
  typist_ = &typist;
  typingIn_ = box;
  // The box's place in the window: the system shows its choice of characters there, and moves a phone's keyboard away.
  Point corner = box.toStage({0, box.size().height});
  SDL_Rect place{0, 0, int(box.size().width * scale_.x), int(box.size().height * scale_.y)};
  SDL_RenderLogicalToWindow(renderer_, corner.x * scale_.x, height_ - corner.y * scale_.y, &place.x, &place.y);
  SDL_SetTextInputRect(&place);
  SDL_StartTextInput();
}

void Stage::stopTyping() {
  Typist* typist = typingIn_ ? typist_ : nullptr;
  typist_ = nullptr;
  typingIn_ = nullptr;
  SDL_StopTextInput();
  if (typist) attempt([&] { typist->stopTyping(); });
}

void Stage::touch(Touch::Phase phase, Point at, int finger, std::optional<double> moment) {
  if (phase == Touch::Began && typist_ && !(typingIn_ && typingIn_->contains(at))) stopTyping();
  if (scene())
    attempt([&] { touches_.touch(*scene(), phase, at, finger, tapSlack(), seenAt_, moment.value_or(seenAt_)); });
}

bool Stage::takesPress(Point at) const { return scene() && !touches_.comesTooSoon(*scene(), at, tapSlack(), seenAt_); }

void Stage::turnWheel(Point at, Point notches) {
  if (!scene()) return;
  for (Node* node : Touches::reached(*scene(), at))
    for (Node* around = node; around; around = around->parent())
      if (auto* view = dynamic_cast<ScrollView*>(around); view && view->wantsDrags() && view->takesWheel(notches))
        return;
}

void Stage::type(std::string_view text) {
  if (isTyping()) attempt([&] { typist_->type(text); });
}

void Stage::press(Key key, bool isShift) {
  if (!scene()) return;
  if (isTyping() && key == Key::Escape) return stopTyping();
  if (isTyping() && key != Key::Back) return void(attempt([&] { typist_->press(key, isShift); }));
  std::erase_if(keyListeners_, [](const KeyListener& listener) { return listener.owner.ended(); });
  auto listeners = keyListeners_;
  for (const KeyListener& listener : listeners)
    if (!listener.owner.ended()) attempt([&] { (*listener.hear)(key); });
}

Point Stage::fromPixels(float x, float y) const { return {(x - left_) / scale_.x, (top_ + height_ - y) / scale_.y}; }

void Stage::fitIntoWindow() {
  int across, down;
  SDL_GetRendererOutputSize(renderer_, &across, &down);
  const float growth = std::min(across / shape_.width, down / shape_.height);
  width_ = std::max(1, int(std::lround(shape_.width * growth)));
  height_ = std::max(1, int(std::lround(shape_.height * growth)));
  left_ = (across - width_) / 2, top_ = (down - height_) / 2;
  scale_ = {width_ / size_.width, height_ / size_.height};
  fonts->setScale(scale_);
}

void Stage::setAway(bool isAway) {
  if (std::exchange(isAway_, isAway) == isAway) return;
  sound->mute(isAway);
  // SDL keeps the screen on while the game runs. A minimised game mustn't, or a laptop never sleeps.
  isAway ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
  if (isAway) {  // SDL won't tell how touches end while the app is away
    touches_.cancelAll();
    pictures->giveBack();
  }
  if (onAway) attempt([&] { onAway(isAway); });
}

void Stage::drawAllAnew() {
  painter_ = std::make_unique<Painter>(renderer_);
  pictures->loadAnew();
  fonts->drawAnew();
  drawAgain();
}

void Stage::readEvents() {
  int across, down, points;
  SDL_GetRendererOutputSize(renderer_, &across, &down);
  SDL_GetWindowSize(window_, &points, nullptr);
  const float dense = float(across) / points;  // pixels for each unit in which the mouse's place is told
  // Whether the player can have seen what lies there. A touch that arrives before a new screen's second frame was meant
  // for what he saw before, however long that frame took.
  const auto isSeen = [this](Point at) {
    const auto reached = scene() ? Touches::reached(*scene(), at) : std::vector<Node*>{};
    return reached.empty() || reached.back()->sheet().seenSince().value_or(seenAt_) < seenAt_;
  };
  SDL_Event event;
  const auto touchAtPixel = [&](Touch::Phase phase, float x, float y, int finger = 0) {
    const bool isOnBar = x < left_ || x > left_ + width_ || y < top_ || y > top_ + height_;
    const Point at = fromPixels(x, y);
    if (phase != Touch::Began || (!isOnBar && isSeen(at))) touch(phase, at, finger, event.common.timestamp / 1000.0);
  };
  bool followsShortcut = false;  // some keyboards' letters also come as typed text when they are pressed with Ctrl
  while (SDL_PollEvent(&event)) {
    const bool isTyped = !std::exchange(followsShortcut, isShortcut(event));
    switch (event.type) {
      case SDL_QUIT:
        quit();
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) fitIntoWindow();
        if (!isOffscreen_) setAway(SDL_GetWindowFlags(window_) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
        drawAgain();
        break;
      case SDL_APP_DIDENTERBACKGROUND:
      case SDL_APP_DIDENTERFOREGROUND:
        setAway(event.type == SDL_APP_DIDENTERBACKGROUND);
        drawAgain();
        break;
      case SDL_APP_LOWMEMORY:
        pictures->giveBack();
        break;
      case SDL_RENDER_DEVICE_RESET:
        drawAllAnew();
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
          touchAtPixel(event.type == SDL_MOUSEBUTTONDOWN ? Touch::Began : Touch::Ended, event.button.x * dense,
                       event.button.y * dense);
        break;
      case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID && event.motion.state & SDL_BUTTON_LMASK)
          touchAtPixel(Touch::Moved, event.motion.x * dense, event.motion.y * dense);
        break;
      case SDL_MOUSEWHEEL:
        turnWheel(fromPixels(event.wheel.mouseX * dense, event.wheel.mouseY * dense),
                  {event.wheel.preciseX, -event.wheel.preciseY});
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP:
        touchAtPixel(event.type == SDL_FINGERDOWN ? Touch::Began
                     : event.type == SDL_FINGERUP ? Touch::Ended
                                                  : Touch::Moved,
                     event.tfinger.x * across, event.tfinger.y * down, 1 + int(event.tfinger.fingerId));
        break;
      case SDL_TEXTINPUT:
        if (isTyped) type(event.text.text);
        break;
      case SDL_TEXTEDITING:
        if (isTyping()) typist_->compose(event.edit.text);
        break;
      case SDL_KEYDOWN:  // typing repeats while a key is held; all other keys count when released
        if (auto key = keyOf(event.key.keysym); key && isTyping() && !leadsOut(*key))
          press(*key, event.key.keysym.mod & KMOD_SHIFT);
        break;
      case SDL_KEYUP:
        if (auto key = keyOf(event.key.keysym); key && (!isTyping() || leadsOut(*key))) press(*key);
        break;
    }
  }
}

// --- Frames

void Stage::keepMoving(Node& node) {
  if (std::find(moving_.begin(), moving_.end(), Ref<>(node)) == moving_.end()) moving_.push_back(node);
}

void Stage::moveNodes(float seconds) {
  auto moving = moving_;
  for (const Ref<>& node : moving)
    if (node && node->isOnStage()) node->stepMotions(seconds);
  std::erase_if(moving_, [](const Ref<>& node) { return !node || !node->isOnStage() || !node->isMoving(); });
}

bool Stage::frame(double seconds) {
  const bool goesOn = advance(seconds);
  draw();
  return goesOn;
}

bool Stage::advance(double seconds) {
  switchScenes();
  // The time by which motions go on in this frame. Where frames are often long, motions follow the real time, also in
  // the quick frames between. Of a single long pause only a part counts.
  double step = std::min(seconds, std::max(kUsualStep, 2 * longStep_));
  longStep_ = std::max(step, longStep_ * std::exp(-seconds / kMemory));
  step *= speed;
  // Time passes first, so that pauses which a touch or an answer begins last their full time. What is due comes after
  // them: a touch that has waited for a long frame to end meant what the player saw before.
  realClock.pass(seconds);
  clock.pass(step);
  readEvents();
  attempt([&] { mailroom.deliver(); });
  pictures->advance();
  realClock.callDue();
  clock.callDue();
  moveNodes(float(step));
  attempt([&] { touches_.cancelLost(); });
  clearGraveyard();
  seenAt_ = realClock.now();
  drew_ = false;
  return !quitting_;
}

void Stage::draw() {
  drew_ = changed_ && !isAway_;
  if (!drew_) return;
  paint();
  SDL_RenderPresent(renderer_);
}

void Stage::paint() {
  changed_ = false;
  const SDL_Rect place{left_, top_, width_, height_};
  SDL_RenderSetViewport(renderer_, &place);
  painter_->startFrame({scale_.x, 0, 0, -scale_.y, 0, float(height_)}, width_, height_);
  if (scene()) scene()->paint(*painter_);
  painter_->endFrame();
}

void Stage::play() {
  uint64_t last = SDL_GetPerformanceCounter(), ticks = SDL_GetPerformanceFrequency();
  for (double seconds = kFrame; frame(seconds);) {
    auto passed = [&] { return double(SDL_GetPerformanceCounter() - last) / ticks; };
    if (!drewLastFrame() && passed() < kFrame) SDL_Delay(uint32_t((kFrame - passed()) * 1000));
    seconds = passed();
    last = SDL_GetPerformanceCounter();
  }
}

bool Stage::saveShot(const std::string& pngFile) {
  paint();
  std::vector<uint8_t> pixels(size_t(width_) * height_ * 3);
  // The shot is hardly compressed: doing that well would take longer than all else when the game is played by a file
  // (docs/playing.md).
  png_image shot{.version = PNG_IMAGE_VERSION,
                 .width = uint32_t(width_),
                 .height = uint32_t(height_),
                 .format = PNG_FORMAT_RGB,
                 .flags = PNG_IMAGE_FLAG_FAST};
  return !SDL_RenderReadPixels(renderer_, nullptr, SDL_PIXELFORMAT_RGB24, pixels.data(), width_ * 3) &&
         png_image_write_to_file(&shot, pngFile.c_str(), false, pixels.data(), 0, nullptr);
}
