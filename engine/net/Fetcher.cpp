#include "engine/net/Fetcher.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace {
constexpr double kLongestWait = 1;  // seconds that the network thread sleeps at a time

// One exchange with a server.
struct Transfer {
  WebRequest request;
  Fetcher::Received received;
  std::function<void(WebAnswer)> done;  // on the network thread
  WebAnswer answer;
  long timesSent = 0;
  double secondsLeft = request.timeLimit;
  char fault[CURL_ERROR_SIZE] = "";
  std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl{curl_easy_init(), curl_easy_cleanup};

  void prepare(curl_slist* redirections);
  void finish(CURLcode outcome);
  static int maySend(void* transfer, char*, char*, int, int);
  static size_t take(const char* bytes, size_t, size_t count, void* transfer);
};

void Transfer::prepare(curl_slist* redirections) {
  const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(curl.get(), option, value); };
  set(CURLOPT_URL, request.url.c_str());
  set(CURLOPT_CONNECT_TO, redirections);
  // Servers on this machine are out of a proxy's reach. Where any host is redirected, all lie here.
  if (redirections || request.url.find("://127.0.0.1:") != std::string::npos) set(CURLOPT_PROXY, "");
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_REDIR_PROTOCOLS_STR, request.url.starts_with("http:") ? "http,https" : "https");
  set(CURLOPT_ACCEPT_ENCODING, "");  // all that curl can unpack; a server that isn't told may compress as it likes
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 5L);
  set(CURLOPT_POSTREDIR, long(CURL_REDIR_POST_301 | CURL_REDIR_POST_302));  // or the moved request would lose its body
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // or giving up a request would wait, with all others, until its name server answers
  set(CURLOPT_ERRORBUFFER, fault);
  set(CURLOPT_WRITEFUNCTION, &Transfer::take);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_PREREQFUNCTION, &Transfer::maySend);
  set(CURLOPT_PREREQDATA, this);
  if (request.body) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body->size()));
    set(CURLOPT_POSTFIELDS, request.body->data());
  }
}

// Keeps curl from sending a posted request twice. It would do so by itself when a connection kept from an earlier
// request breaks, but the server may have acted on the first one already: nobody wants to pay twice.
int Transfer::maySend(void* transfer, char*, char*, int, int) {
  auto& self = *static_cast<Transfer*>(transfer);
  long redirects = 0;
  curl_easy_getinfo(self.curl.get(), CURLINFO_REDIRECT_COUNT, &redirects);
  return self.request.body && self.timesSent++ > redirects ? CURL_PREREQFUNC_ABORT : CURL_PREREQFUNC_OK;
}

size_t Transfer::take(const char* bytes, size_t, size_t count, void* transfer) {
  auto& self = *static_cast<Transfer*>(transfer);
  if (self.answer.body.size() + count > self.request.sizeLimit) {
    self.answer.fault = "the answer is too long";
    return 0;
  }
  self.answer.body.append(bytes, count);
  if (self.received) self.received(self.answer.body.size());
  return count;
}

void Transfer::finish(CURLcode outcome) {
  if (outcome == CURLE_OK) {
    long status = 0;
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
    answer.status = int(status);
  } else {
    answer.body.clear();  // an answer that broke off doesn't count
    if (answer.fault.empty()) answer.fault = *fault ? fault : curl_easy_strerror(outcome);
  }
  done(std::move(answer));
}
}  // namespace

// The thread on which all transfers run. Other threads only leave jobs for it.
class Fetcher::Network {
 public:
  ~Network() {
    thread_.request_stop();
    curl_multi_wakeup(multi_.get());
    thread_.join();
  }

  void redirect(const std::string& host, const std::string& port) {
    leave([this, way = host + "::127.0.0.1:" + port] {
      redirections_.reset(curl_slist_append(redirections_.release(), way.c_str()));
    });
  }

  void start(int64_t number, WebRequest request, Received received, std::function<void(WebAnswer)> done) {
    std::shared_ptr<Transfer> transfer(new Transfer{std::move(request), std::move(received), std::move(done)});
    leave([this, number, transfer] {
      transfer->prepare(redirections_.get());
      curl_multi_add_handle(multi_.get(), transfer->curl.get());
      transfers_[number] = transfer;
    });
  }

  void cancel(int64_t number) {
    leave([this, number] {
      const auto found = transfers_.find(number);
      if (found != transfers_.end()) finish(found, CURLE_ABORTED_BY_CALLBACK);
    });
  }

 private:
  using Transfers = std::map<int64_t, std::shared_ptr<Transfer>>;

  void leave(std::function<void()> job) {
    {
      std::lock_guard lock(mutex_);
      jobs_.push_back(std::move(job));
    }
    curl_multi_wakeup(multi_.get());
  }

  void doJobs() {
    std::vector<std::function<void()>> jobs;
    {
      std::lock_guard lock(mutex_);
      jobs.swap(jobs_);
    }
    for (const auto& job : jobs) job();
  }

  // Takes the time that has passed off each transfer's time limit. If this thread has slept much longer than planned,
  // the device has slept. That doesn't count: an answer that came meanwhile is still there.
  void countDown(double seconds) {
    for (auto next = transfers_.begin(); next != transfers_.end();) {
      const auto transfer = next++;
      transfer->second->secondsLeft -= std::min(seconds, kLongestWait);
      if (transfer->second->secondsLeft <= 0) finish(transfer, CURLE_OPERATION_TIMEDOUT);
    }
  }

  double longestWait() const {
    double seconds = kLongestWait;
    for (const auto& [number, transfer] : transfers_) seconds = std::min(seconds, transfer->secondsLeft);
    return seconds;
  }

  void run(std::stop_token stop) {
    auto last = std::chrono::steady_clock::now();
    while (!stop.stop_requested()) {
      doJobs();
      int count = 0;
      curl_multi_perform(multi_.get(), &count);
      while (const CURLMsg* news = curl_multi_info_read(multi_.get(), &count)) {
        const auto done = std::ranges::find_if(
            transfers_, [news](const auto& entry) { return entry.second->curl.get() == news->easy_handle; });
        finish(done, news->data.result);
      }
      const auto now = std::chrono::steady_clock::now();
      countDown(std::chrono::duration<double>(now - std::exchange(last, now)).count());
      curl_multi_poll(multi_.get(), nullptr, 0, int(std::ceil(longestWait() * 1000)), nullptr);
    }
    doJobs();  // takes in the latest requests, so that they are answered, too
    while (!transfers_.empty()) finish(transfers_.begin(), CURLE_ABORTED_BY_CALLBACK);
  }

  void finish(Transfers::iterator ended, CURLcode outcome) {
    const std::shared_ptr<Transfer> transfer = ended->second;
    transfers_.erase(ended);
    curl_multi_remove_handle(multi_.get(), transfer->curl.get());
    transfer->finish(outcome);
  }

  const CURLcode ready_ = curl_global_init(CURL_GLOBAL_DEFAULT);  // must come before all other use of curl
  std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> multi_{curl_multi_init(), curl_multi_cleanup};
  std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> redirections_{nullptr, curl_slist_free_all};
  std::mutex mutex_;
  std::vector<std::function<void()>> jobs_;
  Transfers transfers_;  // used by `thread_` alone
  std::jthread thread_{[this](std::stop_token stop) { run(stop); }};
};

Fetcher::Fetcher(Mailroom& mailroom) : mailroom_(mailroom), network_(std::make_unique<Network>()) {}
Fetcher::~Fetcher() = default;

void Fetcher::redirect(const std::string& host, const std::string& port) { network_->redirect(host, port); }

int64_t Fetcher::send(WebRequest request, const Life& owner, Answered answered) {
  const int64_t number = ++lastNumber_;
  unanswered_[number] = guarded(owner, std::move(answered));
  const Answered hand = guarded(life_, [this, number](const WebAnswer& answer) {
    if (const auto waiting = unanswered_.extract(number)) waiting.mapped()(answer);
  });
  network_->start(number, std::move(request), {}, [errand = mailroom_.begin(), hand](WebAnswer answer) {
    errand.post([hand, answer = std::move(answer)] { hand(answer); });
  });
  return number;
}

void Fetcher::cancel(int64_t request) {
  if (unanswered_.erase(request)) network_->cancel(request);
}

WebAnswer Fetcher::fetch(WebRequest request, std::stop_token stop, Received received) {
  if (stop.stop_requested()) return {.fault = "given up"};
  const int64_t number = ++lastNumber_;
  const auto promise = std::make_shared<std::promise<WebAnswer>>();
  network_->start(number, std::move(request), std::move(received),
                  [promise](WebAnswer answer) { promise->set_value(std::move(answer)); });
  const std::stop_callback stopping(stop, [this, number] { network_->cancel(number); });
  return promise->get_future().get();
}
