#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stop_token>
#include <string>

#include "base/Life.h"
#include "engine/net/Mailroom.h"

struct WebRequest {
  std::string url;                  // http or https; an answer may redirect, but from https only to https
  std::optional<std::string> body;  // is sent with POST; without one, the request is a GET
  double timeLimit = 30;            // seconds for the whole exchange; while the device sleeps they stand still
  size_t sizeLimit = 16 << 20;      // bytes; a longer answer is a failure
};

struct WebAnswer {
  int status = 0;  // the server's; 0 when no whole answer came, and then `fault` says why
  std::string body;
  std::string fault;
};

// Sends requests to web servers, any number side by side. Each request is answered exactly once, when the mailroom
// delivers, unless it was cancelled or its owner has ended.
class Fetcher {
 public:
  explicit Fetcher(Mailroom& mailroom);
  ~Fetcher();

  // From now on, requests to that host go to a port of this machine.
  void redirect(const std::string& host, const std::string& port);

  using Answered = std::function<void(const WebAnswer& answer)>;
  int64_t send(WebRequest request, const Life& owner, Answered answered);
  void cancel(int64_t request);  // even when its answer waits in the mailroom already

  // Waits for the answer, so it is for background threads only. `received` is called, on yet another thread, with the
  // number of bytes that have come so far.
  using Received = std::function<void(size_t bytes)>;
  WebAnswer fetch(WebRequest request, std::stop_token stop, Received received = {});

 private:
  class Network;

  Mailroom& mailroom_;
  Life life_;
  std::atomic<int64_t> lastNumber_ = 0;
  std::map<int64_t, Answered> unanswered_;  // only the main thread touches these callbacks and what they hold
  std::unique_ptr<Network> network_;
};
