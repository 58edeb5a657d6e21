/*
 * Sets up the layers of a scene and gives the rest of the program its way to them. The constructor
 * stacks screens, dialogs, alerts, the guide and the overlays by depth. On entering, the scene
 * follows the spinner's events and hands its hint line and debugger to dru; on leaving, it takes
 * them back. The free functions work on whichever scene is running.
 */
#include "ui/BaseScene.h"

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/Spinner.h"
#include "engine/Stage.h"
#include "ui/Alert.h"
#include "ui/Debugger.h"
#include "ui/FrameRate.h"
#include "ui/Hint.h"
#include "ui/SceneTransition.h"
#include "ui/ServiceLoading.h"

namespace {
// The layers of a scene, from back to front.
enum Depth {
  // A greater number lies further in front. The gaps leave room for a layer between two others.
  First = 0,
  Controllers = 5,
  Dialogs = 10,
  Alerts = 20,
  GuideLayer = 25,
  Curtain = 27,
  Hints = 30,
  Requests = 40,
  Debug = 60
};

template <class V>
V& addLayer(Node& scene, int depth) {
  return viewOf<V>(scene.add(create<V>(), depth));
}

// A node that enters the stage before the screens. So these can already show hints in their onEnter.
struct Herald : Node {
  explicit Herald(BaseScene& scene) : scene(scene) {}
  void entered() override {
    dru.hint = &scene.hintLine;
    dru.debugger = &scene.debugger;
  }
  BaseScene& scene;
};
}  // namespace

BaseScene::BaseScene()
    : controllerStack(add(make<ViewStack>(), Controllers)),
      dialogStack(add(make<ViewStack>(true), Dialogs)),
      alertSingle(addLayer<Alert>(*this, Alerts)),
      guide(add(make<Node>(), GuideLayer)),
      curtain(addLayer<SceneTransition>(*this, Curtain)),
      hintLine(addLayer<Hint>(*this, Hints)),
      loading(addLayer<ServiceLoading>(*this, Requests)),
      debugger(addLayer<Debugger>(*this, Debug)) {
  // Needs the lowest depth, below the Controllers, to enter before the screens do.
  add(make<Herald>(*this), First);
  if (dru.DEBUG) add(make<FrameRate>(), Debug);
  guide.setSize(size());
  guideGate().registerContainer(guide);
}

void BaseScene::entered() {
  // A request may have begun before this scene entered, and its show event has passed by then. So
  // the state is read once before the events are followed.
  loading.setShown(Spinner::isSeen());
  EventUtil::add(EventUtil::SERVICE_LOADING_SHOW, visit(), [this](const Value&) { loading.setShown(true); });
  EventUtil::add(EventUtil::SERVICE_LOADING_HIDE, visit(), [this](const Value&) { loading.setShown(false); });
}

void BaseScene::left() {
  // Both point to parts of this scene, so they mustn't outlast it.
  dru.hint = nullptr;
  dru.debugger = nullptr;
}

// Requires that a BaseScene is running: with any other kind of scene the cast throws
// std::bad_cast.
BaseScene& runningScene() { return dynamic_cast<BaseScene&>(*Stage::current().scene()); }

// Looks from front to back: the alert added last, then the current dialog, then the current
// screen. With a question open over a dialog, the question is returned.
Node* frontmost() {
  const BaseScene& scene = runningScene();
  const auto& questions = scene.alertSingle.node().children();
  if (!questions.empty()) return questions.back().get();
  Node* dialog = scene.dialogStack.currentView();
  return dialog ? dialog : scene.controllerStack.currentView();
}

void dismissAllScreens() { runningScene().controllerStack.popToRoot(); }
