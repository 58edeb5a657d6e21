/*
 * Keeps one line open and reports what happens on it as events. `connect` stores the address and
 * calls `open`, which builds a SocketLine; when that closes or fails, `retry` sets a timer that
 * calls `open` again with the same address. `isOpen_` follows the line, and `send` and `close` go
 * by it.
 */
#include "core/WebSocket.h"

#include <utility>

#include "base/Log.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Masked.h"
#include "engine/Stage.h"
#include "engine/net/SocketLine.h"

namespace {
constexpr float kRetryDelay = 10;

void note(const char* what, const Value& detail) {
  if (dru.DEBUG) logInfo("push line {}: {}", what, detail);
}
}  // namespace

WebSocket::WebSocket(Switchboard& switchboard) : switchboard_(switchboard) {}
// Defined here because `line_` can be destroyed only where SocketLine is a complete type.
WebSocket::~WebSocket() = default;

void WebSocket::connect(const std::string& host, const std::string& port) {
  close();
  host_ = host;
  port_ = port;
  open();
}

void WebSocket::send(const Value& params) {
  if (!isOpen_) return;
  note("sends", masked(params));
  line_->send(params.json());
}

void WebSocket::close() {
  // Without this a retry already waiting would open the line again after the close.
  retrying_.stop();
  line_.reset();
  // The flag falls before the event goes out, so a listener that calls `close` again causes no
  // second EVENT_CLOSE.
  if (std::exchange(isOpen_, false)) EventUtil::dispatch(EVENT_CLOSE);
}

// Each event is dispatched last, since its listeners may connect or close.
void WebSocket::open() {
  SocketLine::Events events;
  events.opened = [this] {
    note("opened", host_);
    isOpen_ = true;
    EventUtil::dispatch(EVENT_OPEN);
  };
  events.received = [](const std::string& text) {
    note("received", masked(Value::parse(text).value_or(Value())));
    EventUtil::dispatch(EVENT_MESSAGE, text);
  };
  events.closed = [this](const std::string& reason) {
    note("closed", reason);
    isOpen_ = false;
    // The retry is set before the event, so that a listener's `close` or `connect` can still
    // cancel it.
    retry();
    EventUtil::dispatch(EVENT_CLOSE);
  };
  events.failed = [this](const std::string& reason) {
    note("failed", reason);
    retry();
    EventUtil::dispatch(EVENT_ERROR);
  };
  line_ = std::make_unique<SocketLine>(switchboard_, host_, port_, events);
}

void WebSocket::retry() {
  retrying_ = Stage::current().realClock.after(life_, kRetryDelay, [this] { open(); });
}
