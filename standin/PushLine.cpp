/*
 * Carries texts both ways over one web socket, with a coroutine each for the handshake, the
 * reading and the writing. `open` has to finish before the others can use the socket. Reading goes
 * on until the socket fails, and then the end is reported through `closed`.
 */
#include "standin/PushLine.h"

#include <boost/asio/buffer.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::use_awaitable;
using boost::system::system_error;

asio::awaitable<void> PushLine::open(const Request& request) { co_await socket_.async_accept(request, use_awaitable); }

asio::awaitable<void> PushLine::listen() {
  try {
    while (true) {
      beast::flat_buffer text;
      co_await socket_.async_read(text, use_awaitable);
      received(beast::buffers_to_string(text.data()));
    }
  } catch (const system_error&) {
  }
  closed();
}

void PushLine::send(std::string text) {
  outgoing_.push_back(std::move(text));
  if (outgoing_.size() > 1) return;  // it is being written already
  asio::co_spawn(
      socket_.get_executor(), [self = shared_from_this()] { return self->writeAll(); }, asio::detached);
}

asio::awaitable<void> PushLine::writeAll() {
  try {
    // A text leaves the queue after it has been written: until then the buffer points into it, and
    // its place tells `send` that a writer is at work.
    for (; !outgoing_.empty(); outgoing_.pop_front())
      co_await socket_.async_write(asio::buffer(outgoing_.front()), use_awaitable);
  } catch (const system_error&) {  // listening ends too
  }
}

// Closing the socket makes a pending read fail, which ends `listen`.
void PushLine::drop() { beast::get_lowest_layer(socket_).close(); }
