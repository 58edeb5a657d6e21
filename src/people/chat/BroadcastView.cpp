/*
 * Runs the waiting broadcasts across a banner as a chain: each text on its way asks the model for
 * the next one. A new chat message starts the chain only while the banner is hidden. The count of
 * texts in flight tells when the last one has left and the banner may fade.
 */
#include "chat/BroadcastView.h"

#include "chat/ChatModel.h"
#include "core/ColorMarkup.h"
#include "engine/Motion.h"

namespace chat {
namespace {
constexpr float kSpeed = 100, kFadeTime = 0.75f;

Motion travel(float way) { return MoveBy(way / kSpeed, {-way, 0}); }
}  // namespace

BroadcastView::BroadcastView() : BaseView("view/main/BroadcastView") {
  window.setTouchable(false);
  window.setContentSize(window.size());
}

void BroadcastView::onEnter() {
  listen(ChatModel::MESSAGE, [this] { wake(); });
  wake();
}

void BroadcastView::onExit() {
  node().stopMotions();
  node().setVisible(false);
  window.content().removeChildren();
  // The stopped motions no longer count their texts down, so the count starts afresh here.
  textsInFlight_ = 0;
}

void BroadcastView::wake() {
  if (!node().visible()) setMsg();
}

void BroadcastView::setMsg() {
  if (const auto content = model<ChatModel>().getBroadcast()) show(*content);
}

// Sends a text across the banner. When the text's end passes the middle, the next text follows.
void BroadcastView::show(const std::string& content) {
  node().setVisible(true);
  node().setOpacity(255);
  auto& words = window.content().add(make<RichText>());
  words.name = "broadcast";
  ColorMarkup::add(words, ColorMarkup::read(shortened(content, kLongestContent)), {.size = 24});
  words.setAnchor({0, 0.5f});
  words.setPosition({window.size().width, window.size().height / 2});
  ++textsInFlight_;
  const float half = window.size().width / 2;
  // In a window 600 wide, a text of 200 starts at x 600 and travels 500 in 5 seconds. Its end is
  // then at 300, the middle. Another 300 takes it out.
  words.run(Sequence(travel(words.size().width + half), Call([this] { setMsg(); }), travel(half),
                     Call([this] { onTextGone(); }), Remove()));
}

void BroadcastView::onTextGone() {
  if (--textsInFlight_ > 0) return;
  node().run(Sequence(FadeOut(kFadeTime), Call([this] {
                        node().setVisible(false);
                        wake();  // a broadcast may have come meanwhile
                      })));
}

}  // namespace chat
