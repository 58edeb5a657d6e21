#include "engine/net/SocketLine.h"

#include <atomic>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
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

namespace {
constexpr size_t longestText = 1 << 20;
// How many bytes may wait until the game takes them. If the server sends more, that is dropped.
constexpr size_t mostUnheard = 4 << 20;
constexpr std::chrono::seconds connectLimit(10);
constexpr std::chrono::seconds silenceLimit(60);  // a server that answers no ping for so long is gone

using News = std::function<void(const SocketLine::Events&)>;
using Tell = std::function<void(News)>;
}  // namespace

// The connection itself. It lives on the switchboard's thread until its conversation is over.
class Switchboard::Call : public std::enable_shared_from_this<Call> {
  // Wraps the next step of the conversation for an asynchronous call. If the call fails, the conversation ends.
  template <class Step>
  auto next(Step step) {
    return [self = shared_from_this(), step](beast::error_code error, const auto&... result) {
      error ? self->end(error) : step(result...);
    };
  }

 public:
  Call(asio::io_context& context, Tell tell, Mailroom::Errand opening)
      : socket_(context), resolver_(context), tell_(std::move(tell)), awaited_(std::move(opening)) {
    socket_.read_message_max(longestText);
    socket_.set_option(websocket::stream_base::timeout{connectLimit, silenceLimit, true});
    socket_.control_callback([this](websocket::frame_type kind, beast::string_view) {
      if (kind == websocket::frame_type::pong && awaited_) quiet_ ? awaited_.reset() : ask();
    });
  }

  void dial(const std::string& host, const std::string& port) {
    resolver_.async_resolve(host, port, next([=, this](const auto& places) { connect(places, host + ":" + port); }));
  }

  void send(std::string text) {
    if (open_) write(std::move(text));
  }

  // Ends the errand once no more texts are on their way: when the server has answered a ping and sent nothing else.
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
  void connect(const asio::ip::tcp::resolver::results_type& places, const std::string& address) {
    if (hungUp_) return end(asio::error::operation_aborted);
    beast::tcp_stream& stream = beast::get_lowest_layer(socket_);
    stream.expires_after(connectLimit);
    stream.async_connect(places, next([=, this, &stream](const auto&...) {
                           stream.expires_never();
                           beast::error_code ignored;  // without this option the line is only slower
                           stream.socket().set_option(asio::ip::tcp::no_delay(true), ignored);
                           socket_.async_handshake(address, "/", next([this] { open(); }));
                         }));
  }

  void open() {
    open_ = true;
    tell_([](const auto& events) { events.opened(); });
    awaited_.reset();
    read();
  }

  void read() {
    arriving_.clear();
    socket_.async_read(
        arriving_, next([this](size_t size) {
          quiet_ = false;
          if (socket_.got_text() && *unheard_ + size <= mostUnheard) {
            *unheard_ += size;
            tell_([text = beast::buffers_to_string(arriving_.data()), unheard = unheard_](const auto& events) {
              *unheard -= text.size();
              events.received(text);
            });
          }
          read();
        }));
  }

  void end(beast::error_code error) {
    tell_([wasOpen = open_, reason = error.message()](const auto& events) {
      wasOpen ? events.closed(reason) : events.failed(reason);
    });
    open_ = false;
    awaited_.reset();
  }

  void ask() {
    quiet_ = true;
    write(std::nullopt);
  }

  void write(std::optional<std::string> textOrPing) {
    outgoing_.push_back(std::move(textOrPing));
    if (outgoing_.size() == 1) writeNext();  // else it is called when the text before has been written
  }

  void writeNext() {
    const auto written = [self = shared_from_this()](beast::error_code error, size_t = 0) {
      if (error) return self->outgoing_.clear();  // reading ends too, and reports it
      self->outgoing_.pop_front();
      if (!self->outgoing_.empty()) self->writeNext();
    };
    if (const auto& text = outgoing_.front())
      socket_.async_write(asio::buffer(*text), written);
    else
      socket_.async_ping({}, written);
  }

  websocket::stream<beast::tcp_stream> socket_;
  asio::ip::tcp::resolver resolver_;
  const Tell tell_;
  std::optional<Mailroom::Errand> awaited_;  // while it exists, a mailroom that keeps step waits for this line
  beast::flat_buffer arriving_;
  const std::shared_ptr<std::atomic<size_t>> unheard_ = std::make_shared<std::atomic<size_t>>(0);
  std::deque<std::optional<std::string>> outgoing_;  // each a text or a ping
  bool open_ = false, hungUp_ = false, quiet_ = false;
};

// The background thread of the switchboard, and how the main thread reaches it.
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
      call->dial(host, port);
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
  std::vector<std::weak_ptr<Call>> calls_;  // used by `thread_` alone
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
