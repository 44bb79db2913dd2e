/*
 * Keeps TCP links to servers; curl makes the connections and moves raw bytes, and wire.h's frames
 * divide them into messages. connectAsyn adds a link and posts an update, which posts the next one
 * as long as links remain. Each update finishes connects, sends what is left over, receives, and
 * last removes the links that are Over. Ending a link elsewhere only sets that state, so
 * on_disconnect_ is called from one place.
 */
#include "engine/io/game_net_manager.h"

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/wire.h"

namespace {
constexpr uint32_t kNoNetId = 0xFFFFFFFF;
// Each link reads at most 64 pieces of 64 KiB in an update, so a fast server can't hold up the
// frame.
constexpr size_t kPiece = 64 << 10, kMostInAFrame = 4 << 20, kMostUnsent = 4 << 20;
}  // namespace

// The id of a link is its handle. A failed connect has kNoNetId.
struct GameNetManager::Link {
  const int handle;
  const std::string address;
  const int max_silence_ms;  // ms without an answer, then the link counts as lost
  CURLM* const multi;
  CURL* const curl = curl_easy_init();
  enum { Connecting, Up, Over } state = Connecting;
  FrameReader in;
  std::string out;  // not yet taken by the system

  Link(int number, std::string where, int timeout_ms, CURLM* all)
      : handle(number), address(std::move(where)), max_silence_ms(2 * timeout_ms), multi(all) {}
  Link(const Link&) = delete;
  ~Link() {
    // curl wants a handle taken out of `multi` before it's freed, so links must go before `multi_`
    // does.
    curl_multi_remove_handle(multi, curl);
    curl_easy_cleanup(curl);
  }

  void Break(const std::string& why) {
    LogWarning("the link to " + address + " ends: " + why);
    state = Over;
  }
  // Gives up a dead link after `max_silence_ms`: by default the system waits for a quarter of an hour.
  void LimitPatience() {
    curl_socket_t socket;
    if (curl_easy_getinfo(curl, CURLINFO_ACTIVESOCKET, &socket) != CURLE_OK) return;
    // A timeout of 15000 ms gives 30000 ms of silence and a probe every 10 seconds. The system
    // refuses 0, hence the minimum of 1.
    const int pause = std::max(1, max_silence_ms / 3000);  // seconds between keep-alive probes
    for (auto [option, value] :
         {std::pair{TCP_USER_TIMEOUT, max_silence_ms}, {TCP_KEEPIDLE, pause}, {TCP_KEEPINTVL, pause}})
      setsockopt(socket, IPPROTO_TCP, option, &value, sizeof value);
  }
  void Flush() {
    size_t sent = 0;
    // The system may take only a part: of 100 bytes it takes 60, and 40 stay. When it takes no
    // more, curl returns an error, and the rest waits for the next update.
    while (state == Up && !out.empty() && curl_easy_send(curl, out.data(), out.size(), &sent) == CURLE_OK)
      out.erase(0, sent);
  }
};

GameNetManager::GameNetManager() = default;

GameNetManager::~GameNetManager() {
  links_.clear();
  if (multi_) curl_multi_cleanup(multi_);
}

int GameNetManager::connectAsyn(const std::string& host, int port, int timeout_ms) {
  if (host.empty() || port <= 0 || port > 65535) return -1;
  if (!multi_) multi_ = curl_multi_init();
  std::string name = host.find(':') == host.npos ? host : "[" + host + "]";  // IPv6
  // curl keeps the address of the link as its private pointer, so the elements of `links_` must
  // not move.
  Link& link = links_.emplace_back(++last_handle_, name + ":" + std::to_string(port), timeout_ms, multi_);
  // curl_easy_setopt is variadic and converts nothing, so numbers must be passed as long.
  auto set = [&](CURLoption option, auto value) { curl_easy_setopt(link.curl, option, value); };
  set(CURLOPT_PRIVATE, &link);
  set(CURLOPT_URL, ("http://" + link.address).c_str());
  set(CURLOPT_CONNECT_ONLY, 1L);
  set(CURLOPT_CONNECTTIMEOUT_MS, long(timeout_ms));
  set(CURLOPT_PROXY, "");
  set(CURLOPT_TCP_KEEPALIVE, 1L);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);
  // With CONNECT_ONLY, curl reports the transfer as done once the connection is made, and sends no
  // request.
  curl_multi_add_handle(multi_, link.curl);
  UpdateNextFrame();
  return link.handle;
}

void GameNetManager::disconnect(uint32_t net_id) {
  if (Link* link = Find(net_id)) link->state = Link::Over;  // the next update reports it
}

void GameNetManager::send(uint32_t net_id, int msg_type, std::string_view body) {
  Link* link = Find(net_id);
  if (!link) return;
  if (body.size() > kMaxBody)
    return LogWarning("a message of " + std::to_string(body.size()) + " bytes is not sent");
  AppendFrame(link->out, msg_type, body);
  link->Flush();
  if (link->out.size() > kMostUnsent) link->Break("the server takes nothing");
}

// Finds only links that are Up: a message to one that is connecting or Over is dropped without a
// warning.
GameNetManager::Link* GameNetManager::Find(uint32_t net_id) {
  for (Link& link : links_)
    if (uint32_t(link.handle) == net_id && link.state == Link::Up) return &link;
  return nullptr;
}

void GameNetManager::UpdateNextFrame() {
  // One update is posted at a time, however many links are started in a frame.
  if (std::exchange(update_posted_, true)) return;
  Engine::Instance->Post([this] {
    // Reset first, so that a callback in Update can post the next update; the call below then does
    // nothing.
    update_posted_ = false;
    Update();
    if (!links_.empty()) UpdateNextFrame();
  });
}

void GameNetManager::Update() {
  FinishConnects();
  for (Link& link : links_) {
    link.Flush();
    Receive(link);
  }
  for (auto link = links_.begin(); link != links_.end();) {
    if (link->state != Link::Over) {
      ++link;
      continue;
    }
    // The id is copied and the link erased before the callback, which may thus start a new link
    // but no longer finds this one.
    uint32_t net_id = link->handle;
    link = links_.erase(link);
    if (on_disconnect_) Guard(on_disconnect_, net_id);
  }
}

void GameNetManager::FinishConnects() {
  int count;
  curl_multi_perform(multi_, &count);
  while (CURLMsg* message = curl_multi_info_read(multi_, &count)) {
    Link* link;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &link);
    // Result and handle are copied because removing a failed link also frees its curl handle, and
    // `message` with it.
    CURLcode result = message->data.result;
    int handle = link->handle;
    if (result == CURLE_OK) {
      link->state = Link::Up;
      link->LimitPatience();
    } else {
      // A failed connect is reported by on_connect_ alone, not by on_disconnect_.
      LogWarning("no link to " + link->address + ": " + curl_easy_strerror(result));
      links_.remove_if([&](Link& one) { return &one == link; });
    }
    if (on_connect_)
      Guard(on_connect_, result == CURLE_OK, handle, result == CURLE_OK ? uint32_t(handle) : kNoNetId);
  }
}

void GameNetManager::Receive(Link& link) {
  for (size_t taken = 0, got = 0; link.state == Link::Up && taken < kMostInAFrame; taken += got) {
    CURLcode result = curl_easy_recv(link.curl, link.in.Room(kPiece), kPiece, &got);
    if (result == CURLE_AGAIN) return;
    // Success with 0 bytes means that the server has closed the connection.
    if (result != CURLE_OK || got == 0) {
      link.state = Link::Over;
      return;
    }
    link.in.Received(got);
    int msg_type;
    std::string_view body;
    // The state is checked for each message, as the callback may disconnect; what was received
    // after that is not delivered.
    while (link.state == Link::Up && link.in.Next(msg_type, body))
      if (on_recv_) Guard(on_recv_, msg_type, uint32_t(link.handle), body);
    if (link.in.IsBroken()) link.Break("what it sends are no messages");
  }
}
