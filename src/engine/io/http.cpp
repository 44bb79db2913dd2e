/*
 * Carries out HTTP requests on a worker thread and hands the answers back through Engine::Post.
 * Http::Send files the callback in `pending_` and gives the Transfer to the Worker, whose loop
 * starts it, drives it with libcurl's multi interface and ends it. The end posts Finish, which
 * takes the entry out of `pending_` and calls the callback. `pending_` has no lock, so Send,
 * Cancel and Finish must stay on one thread.
 */
#include "engine/io/http.h"

#include <curl/curl.h>

#include <atomic>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/base/log.h"
#include "engine/engine.h"

namespace {

namespace fs = std::filesystem;

// 2 << 30 would be 2147483648, one more than an int holds, hence the ll.
constexpr int64_t kMaxAnswer = 16 << 20, kMaxFile = 2ll << 30;
constexpr int kFilesAtOnce = 5;
constexpr long kSilence = 30;  // seconds without a byte that end a transfer
constexpr long kConnect = 10;  // seconds; windows wait for their art, and curl's own limit is 5 minutes

// Object stores answer 403 for files that they don't have. 408 and 429 ask for another try.
bool IsNotFound(long status) { return status / 100 == 4 && status != 408 && status != 429; }

}  // namespace

// Until it ends only the worker thread uses it, except for constant and atomic members.
struct Http::Transfer {
  const int id;
  const Request request;
  std::atomic<bool> cancelled = false;
  std::atomic<int64_t> received = 0;

  CURL* curl = nullptr;
  std::string body;
  std::ofstream file;
  // The id keeps two transfers to one path apart: id 7 writes "a.png.part7". `id` and `request`
  // must be declared above, as this initializer reads them.
  std::string part = request.save_to + ".part" + std::to_string(id);  // the file until it is whole
  std::string error;
  bool local = false;  // the server is on this machine
  long status = 0;     // HTTP's; 0: no answer
  int64_t ahead = 0;   // seconds from the device's clock to the server's

  bool IsFile() const { return !request.save_to.empty(); }
  void Begin();
  bool Open();
  void End(CURLcode result);
  static size_t Write(const char* data, size_t, size_t size, Transfer* transfer);
};

// Creates the file only if the server has it: one that appears and vanishes would make FileUtils list its
// whole folder again.
bool Http::Transfer::Open() {
  if (file.is_open()) return true;
  std::error_code ignored;
  fs::create_directories(fs::path(part).parent_path(), ignored);
  file.open(part, std::ios::binary);
  return file.is_open();
}

void Http::Transfer::Begin() {
  curl = curl_easy_init();
  // curl_easy_setopt takes variable arguments and can't convert them, so a value must already have
  // the type that the option expects: 1L, not 1.
  auto set = [this](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_URL, request.url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 5L);
  set(CURLOPT_FAILONERROR, 1L);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // don't wait for a name that is being looked up
  set(CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
  set(CURLOPT_CONNECTTIMEOUT, kConnect);
  set(CURLOPT_LOW_SPEED_LIMIT, 1L);
  set(CURLOPT_LOW_SPEED_TIME, kSilence);
  set(CURLOPT_WRITEFUNCTION, Write);
  set(CURLOPT_WRITEDATA, this);
  if (!IsFile()) set(CURLOPT_ACCEPT_ENCODING, "");
  // The fields turn the request into a POST. libcurl doesn't copy them but reads `request.body`
  // while it sends, so the Transfer must outlive its handle.
  if (request.body.empty()) return;
  set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
  set(CURLOPT_POSTFIELDS, request.body.data());
}

// libcurl calls this for each piece of the answer. A result other than `size` makes it fail the
// transfer, which is how limits, cancelling and write errors end one.
size_t Http::Transfer::Write(const char* data, size_t, size_t size, Transfer* transfer) {
  int64_t received = transfer->received += int64_t(size);
  const int64_t usual = transfer->IsFile() ? kMaxFile : kMaxAnswer, most = transfer->request.most;
  // With `most` at 1000, pieces of 600 and 400 bytes pass, but a second piece of 600 makes 1200
  // and is refused.
  if (transfer->cancelled || received > (most ? most : usual)) return 0;
  if (!transfer->IsFile())
    transfer->body.append(data, size);
  else if (!transfer->Open() || !transfer->file.write(data, std::streamsize(size)))
    return 0;
  return size;
}

void Http::Transfer::End(CURLcode result) {
  // Address, status and date must be read before the cleanup, which frees the memory that they are
  // in.
  const char* address = nullptr;
  curl_easy_getinfo(curl, CURLINFO_PRIMARY_IP, &address);
  local = address && (std::string_view(address).starts_with("127.") || std::string_view(address) == "::1");
  curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
  curl_header* date = nullptr;
  // -1 asks for the last response, after any redirects. If the server has 12:00:10 and the device
  // 12:00:00, `ahead` is 10.
  if (curl_easy_header(curl, "Date", 0, CURLH_HEADER, -1, &date) == CURLHE_OK)
    ahead = curl_getdate(date->value, nullptr) - std::time(nullptr);
  curl_easy_cleanup(curl);
  if (result != CURLE_OK) {
    error = curl_easy_strerror(result);
    // Part of an answer must not pass for a whole one.
    body.clear();
  }
  if (!IsFile()) return;
  std::error_code failed;
  // An answer without a body never reached Write, so its empty file is created here.
  if (error.empty()) Open();
  // Closing writes out what is buffered. It sets the fail bit if that doesn't work or if the file
  // was never opened, so the next line catches both.
  file.close();
  if (error.empty() && !file) error = "can't write " + part;
  if (error.empty()) fs::rename(part, request.save_to, failed);
  if (failed) error = "can't write " + request.save_to + ": " + failed.message();
  if (!error.empty()) fs::remove(part, failed);
}

class Http::Worker {
 public:
  explicit Worker(std::function<void(Transfer&)> done) : done_(std::move(done)), thread_([this] { Run(); }) {}
  // The thread uses `multi_` until Run returns, so it must be joined before the cleanup.
  ~Worker() {
    Do([this] { stop_ = true; });
    thread_.join();
    curl_multi_cleanup(multi_);
  }
  void Add(std::shared_ptr<Transfer> transfer) {
    Do([&] { waiting_.push_back(std::move(transfer)); });
  }
  // libcurl allows this call while another thread uses the handle. It also ends a poll that has
  // yet to begin, so a change made just before one isn't slept through.
  void Wake() { curl_multi_wakeup(multi_); }

 private:
  template <class F>
  void Do(F change) {
    {
      std::lock_guard guard(lock_);
      change();
    }
    // After the lock is released, so that the woken thread doesn't run into it.
    Wake();
  }

  void Run() {
    while (TakeWaiting()) {
      int count;
      curl_multi_perform(multi_, &count);
      bool ended = false;
      while (CURLMsg* message = curl_multi_info_read(multi_, &count)) {
        Transfer* transfer;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        // `message` is void once End removes the handle; the result has been copied by then.
        End(*transfer, message->data.result);
        ended = true;
      }
      // Skipped after an end, as a waiting file may now start.
      if (!ended) curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
    }
    while (!running_.empty()) End(*running_.back(), CURLE_ABORTED_BY_CALLBACK);
  }

  // Starts waiting transfers and ends cancelled ones. False: the thread must stop.
  bool TakeWaiting() {
    // End erases from `running_`, so this goes over a copy.
    for (auto& transfer : std::vector(running_))
      if (transfer->cancelled) End(*transfer, CURLE_ABORTED_BY_CALLBACK);
    std::lock_guard guard(lock_);
    auto files = std::count_if(running_.begin(), running_.end(), [](auto& one) { return one->IsFile(); });
    std::erase_if(waiting_, [&](auto& transfer) {
      if (transfer->cancelled) return true;
      // With 4 files running and 2 waiting, the first sees 4 and starts, the second sees 5 and
      // stays. Requests without a file aren't counted and start at once.
      if (transfer->IsFile() && files++ >= kFilesAtOnce) return false;
      transfer->Begin();
      curl_multi_add_handle(multi_, transfer->curl);
      running_.push_back(transfer);
      return true;
    });
    return !stop_;
  }

  // The handle must leave `multi_` before the transfer cleans it up, and `done_` reads the results
  // that this leaves. Erasing comes last, as it may drop the last reference to `transfer`.
  void End(Transfer& transfer, CURLcode result) {
    curl_multi_remove_handle(multi_, transfer.curl);
    transfer.End(result);
    done_(transfer);
    std::erase_if(running_, [&](auto& one) { return one.get() == &transfer; });
  }

  const std::function<void(Transfer&)> done_;
  CURLM* const multi_ = curl_multi_init();
  std::vector<std::shared_ptr<Transfer>> running_;
  std::mutex lock_;
  std::vector<std::shared_ptr<Transfer>> waiting_;  // guarded by `lock_`, as is `stop_`
  bool stop_ = false;
  std::thread thread_;  // last, as it uses all other members
};

// Defined here because `worker_` can only be destroyed where Worker is a complete type.
Http::Http() = default;
Http::~Http() = default;

int Http::Send(Request request, Done done) {
  if (!worker_) {
    worker_ = std::make_unique<Worker>([this](Transfer& transfer) {
      int64_t size = transfer.received;
      // A 404 gives kNotFound; a 503, or no answer at all with status 0, gives -1.
      if (!transfer.error.empty()) size = IsNotFound(transfer.status) ? kNotFound : -1;
      Engine::Instance->Post([this, id = transfer.id, size, body = std::move(transfer.body),
                              error = transfer.error] { Finish(id, size, body, error); });
    });
  }
  std::shared_ptr<Transfer> transfer(new Transfer{++last_id_, std::move(request)});
  pending_[last_id_] = {std::move(done), transfer};
  worker_->Add(std::move(transfer));
  return last_id_;
}

void Http::Finish(int id, int64_t size, const std::string& body, const std::string& error) {
  // Taken out before the callback runs, so that this may send and cancel requests itself. The
  // extracted entry keeps `url` alive until the end.
  auto entry = pending_.extract(id);
  if (entry.empty()) return;  // cancelled
  local_ = local_ || entry.mapped().transfer->local;
  ahead_ = std::max(ahead_, entry.mapped().transfer->ahead);  // caches answer with old dates
  const std::string& url = entry.mapped().transfer->request.url;
  if (size < 0 && !entry.mapped().transfer->request.may_miss)
    LogWarning(url.substr(0, url.find('?')) + ": " + error);  // the query may hold keys
  if (entry.mapped().done) entry.mapped().done(size, body);
}

// Without its entry Finish does nothing, even if the worker has already posted it. The flag makes
// the worker give up the transfer, and waking it makes that happen soon.
void Http::Cancel(int id) {
  auto entry = pending_.extract(id);
  if (entry.empty()) return;
  entry.mapped().transfer->cancelled = true;
  worker_->Wake();
}

double Http::GetTime() const { return double(std::time(nullptr) + ahead_); }

int64_t Http::GetReceived(int id) const {
  auto entry = pending_.find(id);
  return entry == pending_.end() ? 0 : entry->second.transfer->received.load();
}

HttpOwner::~HttpOwner() {
  for (int id : under_way_) Engine::Get<Http>().Cancel(id);
}

void HttpOwner::Send(Http::Request request, Http::Done done) {
  // The slot comes first so that the callback can hold its iterator, which stays valid while other
  // ids come and go. The id is filled in when Send returns.
  auto id = under_way_.insert(under_way_.end(), 0);
  *id = Engine::Get<Http>().Send(std::move(request), [this, id, done](int64_t size, const std::string& body) {
    Ref<HttpOwner> keep(this);  // the callback may drop the last reference
    under_way_.erase(id);
    done(size, body);
  });
}

void HttpRequester::addRequest(const std::string& url, const std::string& body, double timeout) {
  Send({url, body, "", timeout}, [this](int64_t, const std::string& answer) {
    if (auto callback = callback_) callback(answer);
  });
}

void HttpDownloader::addRequest(const std::string& url, const std::string& path, double timeout) {
  Send({url, "", path, timeout}, [this, path](int64_t size, const std::string&) {
    // Http has forgotten the id by now, so getDownloadSize no longer counts the file and its bytes
    // move to `finished_`.
    if (size > 0) finished_ += size;
    if (auto callback = callback_) callback(path, size < 0 ? 0 : 1);
  });
}

int64_t HttpDownloader::getDownloadSize() const {
  int64_t size = 0;
  for (int id : under_way_) size += Engine::Get<Http>().GetReceived(id);
  return size;
}

double HttpDownloader::getDownloadSpeed() {
  auto now = std::chrono::steady_clock::now();
  double seconds = std::chrono::duration<double>(now - looked_).count();
  // Calls within a second get the last result. Otherwise, if the total went from 1000000 to
  // 3000000 bytes in 2 seconds, the speed is 1000000.
  if (seconds < 1) return speed_;
  int64_t counted = finished_ + getDownloadSize();
  speed_ = std::max(0.0, double(counted - counted_) / seconds);  // `counted` shrinks when a file fails
  counted_ = counted;
  looked_ = now;
  return speed_;
}
