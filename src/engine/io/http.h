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
    std::string save_to;    // a full path: what arrives becomes this file, once it is whole
    double timeout = 0;     // seconds for all of it; 0: as long as something arrives
    bool may_miss = false;  // a failure is nothing to log
  };
  // Gets the bytes that arrived, -1 for a failure, and the text unless it went to a file.
  using Done = std::function<void(int64_t size, const std::string& body)>;

  Http();
  virtual ~Http();
  virtual int Send(Request request, Done done);  // `done` is called once, unless the id is cancelled before
  virtual void Cancel(int id);
  virtual int64_t GetReceived(int id) const;  // so far
  bool IsLocal() const { return local_; }     // a server on this machine has answered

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
  std::unordered_map<int, Pending> pending_;
  std::unique_ptr<Worker> worker_;  // since the first request
};

// Requests that end with whoever made them: once the last reference is gone, no callback comes.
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

// At most 5 files arrive at once, of all downloaders together; the others wait their turn.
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
  int64_t finished_ = 0, counted_ = 0;  // bytes: of whole files, and at the last look at the clock
  std::chrono::steady_clock::time_point looked_;
  double speed_ = 0;
};
