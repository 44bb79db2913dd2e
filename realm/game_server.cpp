/*
 * Runs the server's network loop on one thread with non-blocking sockets. Each Update waits for
 * events, accepts clients, advances the players and then serves every link. A player's messages
 * are framed into the link's out buffer, and Serve sends them. Since players are advanced before
 * links are served, what they produce can go out in the same pass.
 */
#include "realm/game_server.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/base/clock.h"
#include "realm/cross.h"

static constexpr int kUpdateMs = 50;

GameServer::Link::Link(int socket_number, std::shared_ptr<Server> memory)
    : socket(socket_number),
      player([this](int msg_type, const Body& body) { AppendFrame(out, msg_type, body.Bytes()); },
             std::move(memory)) {}

GameServer::Link::~Link() { close(socket); }

GameServer::GameServer(int port) : socket_(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
  int yes = 1;
  setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{
      .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  // Port 0 lets the system choose, so getsockname reads the real port back.
  if (bind(socket_, plain, size) || listen(socket_, 16) || getsockname(socket_, plain, &size))
    throw std::runtime_error("port " + std::to_string(port) + " is taken");
  port_ = ntohs(address.sin_port);
  memory_->Get<GamePort>().port = port_;
}

GameServer::~GameServer() {
  DropAll();
  close(socket_);
}

Player* GameServer::FindRole(int64_t role_id) {
  for (Link& link : links_)
    if (link.player.role_id == role_id) return &link.player;
  return nullptr;
}

void GameServer::DropAll() { links_.clear(); }

void GameServer::Update(int wait_ms) {
  std::vector<pollfd> waiting{{socket_, POLLIN, 0}};
  // POLLOUT is asked for only with data waiting; otherwise a writable socket would end each poll
  // at once.
  for (Link& link : links_)
    waiting.push_back({link.socket, short(link.out.empty() ? POLLIN : POLLIN | POLLOUT), 0});
  poll(waiting.data(), waiting.size(), links_.empty() ? wait_ms : std::min(wait_ms, kUpdateMs));
  Accept();
  UpdatePlayers();
  links_.remove_if([this](Link& link) { return !Serve(link); });
}

void GameServer::UpdatePlayers() {
  const double now = XCommon::getHighPrecisionTime(), elapsed = step ? step : now - updated_;
  if (!step && elapsed * 1000 < kUpdateMs) return;
  updated_ = now;
  // The cap limits the jump after a long pause, and on the first call, when updated_ is still 0.
  for (Link& link : links_)
    if (link.player.role_id && !silent) link.player.Update(std::min(elapsed, 1.0));
}

void GameServer::Accept() {
  int client;
  while ((client = accept4(socket_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0) {
    int yes = 1;
    setsockopt(client, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    links_.emplace_back(client, memory_);
  }
}

bool GameServer::Serve(Link& link) {
  while (true) {
    ssize_t got = recv(link.socket, link.in.Room(65536), 65536, 0);
    // Nothing more to read for now; the link stays. A result of 0 below means that the client has
    // closed it.
    if (got < 0 && (errno == EAGAIN || errno == EINTR)) break;
    if (got <= 0) return false;
    link.in.Received(size_t(got));
    int msg_type;
    std::string_view body;
    while (link.in.Next(msg_type, body))
      if (!silent) link.player.Recv(msg_type, body);
    if (link.in.IsBroken()) return false;
  }
  while (!link.out.empty()) {
    ssize_t sent = send(link.socket, link.out.data(), link.out.size(), MSG_NOSIGNAL);
    // A full socket buffer keeps the rest in out for the next Update.
    if (sent < 0) return errno == EAGAIN || errno == EINTR;
    link.out.erase(0, size_t(sent));
  }
  // Reached only with out empty, so the last messages leave before the link closes.
  return !link.player.closes_link;
}
