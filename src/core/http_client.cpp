/*
 * Hands requests to the engine's Http and turns its answers into the callbacks of features.
 * Request passes on the answer's text, while Download and Upload share Tell, which reports the
 * address, the path and the size.
 */
#include "core/http_client.h"

#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/io/http.h"

namespace {
constexpr double kTimeout = 30;  // seconds; downloads have no limit while data arrives

int Send(Http::Request request, Http::Done done) {
  return Engine::Get<Http>().Send(std::move(request), std::move(done));
}

Http::Done Tell(const std::string& url, const std::string& path, HttpClient::FileCallback callback) {
  // Captures copies, as the caller's strings may be gone when the answer comes.
  return [=](int64_t size, const std::string&) { callback(url, path, size); };
}
}  // namespace

namespace HttpClient {

void Request(const std::string& url, const std::string& body,
             Fn<void(const std::string&, int64_t)> callback) {
  Send({url, body, "", kTimeout},
       [callback](int64_t size, const std::string& answer) { callback(answer, size); });
}

int Download(const std::string& url, const std::string& path, FileCallback callback, int64_t most) {
  return Send({.url = url, .save_to = path, .most = most}, Tell(url, path, std::move(callback)));
}

// Sets the caller's number to 0, so a second cancel can't hit a download that has the same number
// later.
void CancelDownload(int& download) { Engine::Get<Http>().Cancel(std::exchange(download, 0)); }

bool Upload(const std::string& url, const std::string& path, FileCallback callback) {
  std::string content = UtilEx::readText(path);
  // Nothing is sent then and the callback doesn't come, so the caller must act on the false.
  if (content.empty()) return false;
  Send({url, content}, Tell(url, path, std::move(callback)));
  return true;
}

}  // namespace HttpClient
