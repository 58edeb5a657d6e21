#include "engine/net/SocketLine.h"

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <optional>
#include <thread>
#include <utility>
#include <vector>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using boost::system::system_error;

namespace {
constexpr size_t longestText = 1 << 20;
constexpr std::chrono::seconds connectLimit(10);
constexpr std::chrono::seconds silenceLimit(60);  // a server that answers no ping for so long is gone

using News = std::function<void(const SocketLine::Events&)>;
using Tell = std::function<void(News)>;
}  // namespace

// The connection itself. It lives on the switchboard's thread until its conversation is over.
class Switchboard::Call : public std::enable_shared_from_this<Call> {
 public:
  Call(asio::io_context& context, Tell tell, Mailroom::Errand opening)
      : socket_(context), tell_(std::move(tell)), awaited_(std::move(opening)) {
    socket_.read_message_max(longestText);
    socket_.set_option(websocket::stream_base::timeout{connectLimit, silenceLimit, true});
    socket_.control_callback([this](websocket::frame_type kind, beast::string_view) {
      if (kind == websocket::frame_type::pong && awaited_) quiet_ ? awaited_.reset() : ask();
    });
  }

  asio::awaitable<void> talk(std::string host, std::string port) {
    try {
      co_await connect(host, port);
      open_ = true;
      tell_([](const auto& events) { events.opened(); });
      awaited_.reset();
      while (true) {
        beast::flat_buffer text;
        co_await socket_.async_read(text, use_awaitable);
        quiet_ = false;
        if (socket_.got_text())
          tell_([text = beast::buffers_to_string(text.data())](const auto& events) { events.received(text); });
      }
    } catch (const system_error& end) {
      tell_([wasOpen = open_, reason = end.code().message()](const auto& events) {
        wasOpen ? events.closed(reason) : events.failed(reason);
      });
    }
    open_ = false;
    awaited_.reset();
  }

  void send(std::string text) {
    if (open_) write(std::move(text));
  }

  // Ends the errand once nothing more is on its way: when the server has answered a ping and said nothing else.
  void awaitQuiet(const Mailroom::Errand& errand) {
    if (!open_) return;
    awaited_ = errand;
    ask();
  }

  void hangUp() {
    if (std::exchange(hungUp_, true)) return;
    awaited_.reset();
    if (open_)
      socket_.async_close(websocket::close_code::normal, [self = shared_from_this()](auto) {});
    else
      beast::get_lowest_layer(socket_).close();  // not cancel(), which misses a step that has just been done
    open_ = false;
  }

  void cut() {
    hungUp_ = true;
    beast::get_lowest_layer(socket_).close();
  }

 private:
  asio::awaitable<void> connect(const std::string& host, const std::string& port) {
    asio::ip::tcp::resolver resolver(socket_.get_executor());
    const auto places = co_await resolver.async_resolve(host, port, use_awaitable);
    if (hungUp_) throw system_error(asio::error::operation_aborted);
    beast::tcp_stream& stream = beast::get_lowest_layer(socket_);
    stream.expires_after(connectLimit);
    co_await stream.async_connect(places, use_awaitable);
    stream.expires_never();
    stream.socket().set_option(asio::ip::tcp::no_delay(true));
    co_await socket_.async_handshake(host + ":" + port, "/", use_awaitable);
  }

  void ask() {
    quiet_ = true;
    write(std::nullopt);
  }

  void write(std::optional<std::string> textOrPing) {
    outgoing_.push_back(std::move(textOrPing));
    if (outgoing_.size() > 1) return;  // it is being written already
    asio::co_spawn(
        socket_.get_executor(), [self = shared_from_this()] { return self->writeAll(); }, asio::detached);
  }

  asio::awaitable<void> writeAll() {
    try {
      for (; !outgoing_.empty(); outgoing_.pop_front()) {
        if (const auto& text = outgoing_.front())
          co_await socket_.async_write(asio::buffer(*text), use_awaitable);
        else
          co_await socket_.async_ping({}, use_awaitable);
      }
    } catch (const system_error&) {
      outgoing_.clear();  // reading ends too, and reports it
    }
  }

  websocket::stream<beast::tcp_stream> socket_;
  const Tell tell_;
  std::optional<Mailroom::Errand> awaited_;  // a scripted play waits for this line
  std::deque<std::optional<std::string>> outgoing_;
  bool open_ = false, hungUp_ = false, quiet_ = false;
};

// The thread, and the ways to it from the main one.
class Switchboard::Exchange {
 public:
  explicit Exchange(Mailroom& mailroom) : mailroom_(mailroom) {
    mailroom.beforeEachStep(life_, [this] {
      asio::post(context_, [this, errand = mailroom_.begin()] {
        for (const auto& call : calls()) call->awaitQuiet(errand);
      });
    });
  }

  ~Exchange() {
    asio::post(context_, [this] {
      for (const auto& call : calls()) call->cut();
      context_.stop();  // a line that is cut while it closes can leave work behind that never ends
    });
    thread_.join();
  }

  std::weak_ptr<Call> dial(const std::string& host, const std::string& port, Tell hear) {
    const auto tell = [this, hear](News news) { mailroom_.post([hear, news = std::move(news)] { hear(news); }); };
    const auto call = std::make_shared<Call>(context_, tell, mailroom_.begin());
    asio::post(context_, [this, call, host, port] {
      calls_.push_back(call);
      asio::co_spawn(
          context_, [call, host, port] { return call->talk(host, port); }, asio::detached);
    });
    return call;
  }

  void on(const std::weak_ptr<Call>& call, std::function<void(Call&)> act) {
    asio::post(context_, [call, act = std::move(act)] {
      if (const auto alive = call.lock()) act(*alive);
    });
  }

 private:
  std::vector<std::shared_ptr<Call>> calls() {
    std::vector<std::shared_ptr<Call>> alive;
    std::erase_if(calls_, [](const auto& call) { return call.expired(); });
    for (const auto& call : calls_) alive.push_back(call.lock());
    return alive;
  }

  Mailroom& mailroom_;
  Life life_;
  asio::io_context context_{1};
  asio::executor_work_guard<asio::io_context::executor_type> work_{context_.get_executor()};
  std::vector<std::weak_ptr<Call>> calls_;  // the thread's own
  std::thread thread_{[this] { context_.run(); }};
};

Switchboard::Switchboard(Mailroom& mailroom) : exchange_(std::make_unique<Exchange>(mailroom)) {}
Switchboard::~Switchboard() = default;

SocketLine::SocketLine(Switchboard& switchboard, const std::string& host, const std::string& port, Events events)
    : exchange_(*switchboard.exchange_), events_(std::make_shared<const Events>(std::move(events))) {
  call_ = exchange_.dial(host, port, guarded(life_, [this](const News& news) {
                           const auto events = events_;  // a handler may destroy the line
                           news(*events);
                         }));
}

void SocketLine::send(std::string text) {
  exchange_.on(call_, [text = std::move(text)](auto& call) { call.send(text); });
}

void SocketLine::close() {
  life_.end();
  exchange_.on(call_, [](auto& call) { call.hangUp(); });
}
