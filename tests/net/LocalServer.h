#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A server on a free port of this machine. Each connection is served on a thread of its own and dropped when `serve`
// returns or throws.
class LocalServer {
 public:
  using Socket = boost::asio::ip::tcp::socket;
  explicit LocalServer(std::function<void(Socket&)> serve);
  ~LocalServer();

  std::string port() const { return port_; }

 private:
  void listen();

  const std::function<void(Socket&)> serve_;
  boost::asio::io_context context_;
  boost::asio::ip::tcp::acceptor acceptor_;
  const std::string port_;
  std::mutex mutex_;
  bool closing_ = false;
  std::list<Socket> sockets_;
  std::vector<int> handles_;  // of the same connections, for ending them while they are served
  std::list<std::thread> threads_;
  std::thread listener_;
};

// A web server that notes what it is asked for.
class WebServer {
 public:
  struct Answer {
    std::string body;
    int status = 200;
    enum { Whole, Half, Dropped, Never } arrives = Whole;
    std::string redirect;
  };
  explicit WebServer(std::function<Answer(const std::string& path, const std::string& posted)> answer);

  std::string url(const std::string& path) const { return "http://127.0.0.1:" + server_.port() + path; }
  std::vector<std::string> takeAsked();  // the paths that were asked for since the last call

 private:
  void serve(LocalServer::Socket& socket);

  const std::function<Answer(const std::string&, const std::string&)> answer_;
  std::mutex mutex_;
  std::vector<std::string> asked_;
  LocalServer server_;
};
