/*
 * Serves connections on the loopback address, each on its own thread, and builds a small HTTP
 * server on top. The listening thread accepts a connection, stores its socket and starts a thread
 * that runs the handler. `WebServer` hands in its `serve` as that handler; it reads requests in a
 * loop, notes their paths and answers as the callback says. The destructor ends blocked calls
 * through the raw handles before it joins the threads.
 */
#include "LocalServer.h"

#include <curl/curl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <utility>

namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::ip::tcp;

LocalServer::LocalServer(std::function<void(Socket&)> serve)
    : serve_(std::move(serve)),
      acceptor_(context_, tcp::endpoint(asio::ip::address_v4::loopback(), 0)),
      port_(std::to_string(acceptor_.local_endpoint().port())),
      listener_([this] { listen(); }) {}

LocalServer::~LocalServer() {
  {
    // Under the same lock as `listen`, so a connection is either already in `handles_` and shut
    // down here, or finds `closing_` set and is not served.
    std::lock_guard lock(mutex_);
    closing_ = true;
    ::shutdown(acceptor_.native_handle(), SHUT_RDWR);
    for (const int handle : handles_) ::shutdown(handle, SHUT_RDWR);
  }
  listener_.join();
  // No lock is needed here: once the listener is joined, nothing adds to `threads_` any more.
  for (std::thread& thread : threads_) thread.join();
  for (const int handle : handles_) ::close(handle);
}

void LocalServer::listen() {
  while (true) {
    boost::system::error_code error;
    Socket accepted = acceptor_.accept(error);
    std::lock_guard lock(mutex_);
    if (closing_ || error) return;
    // A list keeps its elements in place, so the reference held by the thread stays valid as more
    // connections arrive.
    Socket& socket = sockets_.emplace_back(std::move(accepted));
    socket.set_option(tcp::no_delay(true), error);
    // The duplicate stays open until the destructor closes it, even if the handler closes its
    // socket, so a later shutdown can't hit a reused number.
    const int handle = handles_.emplace_back(::dup(socket.native_handle()));
    threads_.emplace_back([this, &socket, handle] {
      try {
        serve_(socket);
      } catch (const boost::system::system_error&) {
      }
      ::shutdown(handle, SHUT_RDWR);
    });
  }
}

WebServer::WebServer(std::function<Answer(const std::string&, const std::string&)> answer)
    : answer_(std::move(answer)), server_([this](LocalServer::Socket& socket) { serve(socket); }) {}

std::vector<std::string> WebServer::takeAsked() {
  std::lock_guard lock(mutex_);
  return std::exchange(asked_, {});
}

void WebServer::serve(LocalServer::Socket& socket) {
  boost::beast::flat_buffer buffer;
  while (true) {
    http::request<http::string_body> request;
    http::read(socket, buffer, request);
    char* const readable = curl_easy_unescape(nullptr, request.target().data(), int(request.target().size()), nullptr);
    const std::string path(readable);
    curl_free(readable);
    const Answer answer = answer_(path, request.body());
    {
      std::lock_guard lock(mutex_);
      asked_.push_back(path);
    }
    if (answer.arrives == Answer::Dropped) return;
    if (answer.arrives == Answer::Never) {
      char end;
      // The end of the connection makes this throw, which `listen` catches around the handler.
      socket.read_some(asio::buffer(&end, 1));  // until the client gives up
      return;
    }
    http::response<http::string_body> response(http::status(answer.status), 11, answer.body);
    if (!answer.redirect.empty()) response.set(http::field::location, answer.redirect);
    response.prepare_payload();
    if (answer.arrives == Answer::Half) {
      // `prepare_payload` has already announced the full length, so for a body of 10 bytes the
      // client is promised 10 and gets 5.
      response.body().resize(answer.body.size() / 2);
      http::write(socket, response);
      return;
    }
    http::write(socket, response);
  }
}
