// HTTP for the whole client. One worker thread carries out all transfers; answers arrive between frames.
#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <list>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/handle.h"

class Http {
 public:
  struct Request {
    std::string url;
    std::string body;       // none: a GET, else a POST
    std::string save_to;    // full path of a file for the answer, which appears once it is complete
    double timeout = 0;     // seconds for the whole transfer; 0: no limit while data arrives
    bool may_miss = false;  // failures aren't logged
    int64_t most = 0;       // bytes of the answer; 0: the usual limits
  };
  static constexpr int64_t kNotFound = -2;
  // `size`: received bytes, -1 after a failure, or kNotFound. `body` is empty if the answer was saved to a file.
  using Done = std::function<void(int64_t size, const std::string& body)>;

  Http();
  virtual ~Http();
  virtual int Send(Request request, Done done);  // `done` is called once, unless the id is cancelled before
  virtual void Cancel(int id);
  virtual int64_t GetReceived(int id) const;  // bytes so far
  bool IsLocal() const { return local_; }     // a server on this machine has answered
  double GetTime() const;  // since 1970, by this machine's clock, or by a server's if that is ahead

 private:
  struct Transfer;
  struct Pending {
    Done done;
    std::shared_ptr<Transfer> transfer;
  };
  class Worker;
  void Finish(int id, int64_t size, const std::string& body, const std::string& error);
  int last_id_ = 0;
  bool local_ = false;
  int64_t ahead_ = 0;  // seconds from the device's clock to the servers'
  std::unordered_map<int, Pending> pending_;
  std::unique_ptr<Worker> worker_;  // since the first request
};

// Cancels its requests when the last reference to it is gone, so that no callback comes after that.
class HttpOwner : public Counted {
 public:
  ~HttpOwner() override;

 protected:
  void Send(Http::Request request, Http::Done done);
  std::list<int> under_way_;
};

class HttpRequester : public HttpOwner {
 public:
  static Ref<HttpRequester> create() { return Make<HttpRequester>(); }
  using Callback = std::function<void(const std::string& body)>;  // "" when it failed
  void setCallback(Callback callback) { callback_ = std::move(callback); }
  void addRequest(const std::string& url, const std::string& body, double timeout);

 private:
  Callback callback_;
};

// All downloaders together load at most 5 files at once; other files wait.
class HttpDownloader : public HttpOwner {
 public:
  static Ref<HttpDownloader> create() { return Make<HttpDownloader>(); }
  using Callback = std::function<void(const std::string& path, int result)>;  // above 0: the file is there
  void setCallback(Callback callback) { callback_ = std::move(callback); }
  void addRequest(const std::string& url, const std::string& path, double timeout);
  int64_t getDownloadSize() const;  // bytes of the files under way
  double getDownloadSpeed();        // bytes a second

 private:
  Callback callback_;
  int64_t finished_ = 0, counted_ = 0;  // bytes: of complete files, and in total when `speed_` was measured
  std::chrono::steady_clock::time_point looked_;
  double speed_ = 0;
};
