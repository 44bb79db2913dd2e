/*
 * Serves pages from memory on the loopback address, and spoils answers on request. Put and
 * SetFault fill a map of pages by path, and Answer reads it in the threads of the library while it
 * counts and records requests. One lock guards this map. Start and Stop replace only the server
 * and its thread, so pages, counts and the port outlast a restart.
 */
#include "realm/web.h"

#include <httplib.h>

#include <condition_variable>
#include <thread>

struct Web::Inside {
  struct Page {
    std::optional<std::string> body;
    Fault fault{.times = 0};
    int asked = 0;
    std::string query;
    std::vector<std::string> posted;
  };

  int port = 0;
  std::unique_ptr<httplib::Server> server;
  std::thread thread;
  mutable std::mutex lock;  // for all members below, as the library answers in threads
  std::condition_variable stop;
  bool stopping = false;
  std::map<std::string, Page> pages;

  void Answer(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock guard(lock);
    // The path loses its leading slash to match the keys of Put. Requests for unknown paths also
    // create a page, without a body, so that they are counted.
    Page& page = pages[request.path.substr(1)];
    ++page.asked;
    const size_t query = request.target.find('?');
    page.query = query == std::string::npos ? "" : request.target.substr(query + 1);
    if (request.method == "POST") page.posted.push_back(request.body);
    // The fault is copied because the lock is released during the wait, when SetFault may replace
    // the original. With times = 2 the next two requests get it, and the third a default Fault
    // that spoils nothing.
    Fault fault = page.fault.times > 0 ? page.fault : Fault{};
    --page.fault.times;
    // Waiting releases the lock, so other requests are answered meanwhile, and Stop can end the
    // wait early.
    if (fault.wait > 0)
      stop.wait_for(guard, std::chrono::duration<double>(fault.wait), [&] { return stopping; });
    if (!fault.date.empty()) response.set_header("Date", fault.date);
    if (!page.body || fault.missing) {
      response.status = 404;
      return;
    }
    std::string body = *page.body;
    if (fault.garbled) std::reverse(body.begin(), body.end());
    if (!fault.cut) return response.set_content(std::move(body), "application/octet-stream");
    // The full size is announced but only half is written, 50 bytes of 100, and false then breaks
    // off the answer. The lambda owns a copy of the body, as it runs after Answer has returned.
    response.set_content_provider(body.size(), "application/octet-stream",
                                  [body](size_t, size_t, httplib::DataSink& out) {
                                    out.write(body.data(), body.size() / 2);
                                    return false;
                                  });
  }
};

Web::Web(int port) : in_(std::make_unique<Inside>()) {
  in_->port = port;
  Start();
}

Web::~Web() { Stop(); }

void Web::Start() {
  Stop();
  in_->stopping = false;
  auto& server = *(in_->server = std::make_unique<httplib::Server>());
  server.set_keep_alive_max_count(1);  // an idle client would delay Stop
  auto answer = [in = in_.get()](auto& request, auto& response) { in->Answer(request, response); };
  server.Get(".*", answer).Post(".*", answer);
  // Binding happens before the thread starts, so a port that is taken throws here, in the caller.
  // A port chosen by the system is stored below and used again by the next Start.
  int port = in_->port ? (server.bind_to_port("127.0.0.1", in_->port) ? in_->port : -1)
                       : server.bind_to_any_port("127.0.0.1");
  if (port < 0) throw std::runtime_error("port " + std::to_string(in_->port) + " is taken");
  in_->port = port;
  in_->thread = std::thread([&server] { server.listen_after_bind(); });
  while (!server.is_running()) std::this_thread::yield();  // to stop it earlier would have no effect
}

void Web::Stop() {
  if (!in_->server) return;
  {
    // Setting the flag under the lock ensures that a waiting Answer can't miss the notification
    // between its check and its sleep.
    std::lock_guard guard(in_->lock);
    in_->stopping = true;
  }
  in_->stop.notify_all();
  in_->server->stop();
  // The thread uses the server, so it must end before the server is destroyed.
  in_->thread.join();
  in_->server = nullptr;
}

std::string Web::Url(const std::string& path) const {
  return "http://127.0.0.1:" + std::to_string(in_->port) + "/" + path;
}

void Web::Put(const std::string& path, std::string body) {
  std::lock_guard guard(in_->lock);
  in_->pages[path].body = std::move(body);
}

std::map<std::string, std::string> Web::Pages() const {
  std::lock_guard guard(in_->lock);
  std::map<std::string, std::string> found;
  for (auto& [path, page] : in_->pages)
    if (page.body) found[Url(path)] = *page.body;
  return found;
}

void Web::SetFault(const std::string& path, Fault fault) {
  std::lock_guard guard(in_->lock);
  in_->pages[path].fault = fault;
}

int Web::CountRequests(const std::string& path) const {
  std::lock_guard guard(in_->lock);
  return in_->pages[path].asked;
}

std::string Web::Query(const std::string& path) const {
  std::lock_guard guard(in_->lock);
  return in_->pages[path].query;
}

std::vector<std::string> Web::Posted(const std::string& path) const {
  std::lock_guard guard(in_->lock);
  return in_->pages[path].posted;
}
