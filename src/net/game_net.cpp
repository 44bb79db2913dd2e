#include "net/game_net.h"

#include <set>

#include "core/debug.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/status.h"
#include "engine/engine.h"
#include "engine/io/game_net_manager.h"
#include "game/activity/api.h"
#include "net/leads_away.h"
#include "net/messages/system_0.h"
#include "net/messages/system_0_combat.h"
#include "net/messages/system_1.h"
#include "net/messages/system_26.h"
#include "net/messages/system_5.h"
#include "net/protocol_id.h"
#include "ui/api.h"

MODULE(GameNet);

namespace {
constexpr double kTipAfter = 30, kCloseAfter = 60;  // seconds of silence, on phones
constexpr double kNoDelay = 10;                     // round trip while none is measured
constexpr double kLongPause = 10, kPatience = 7;    // seconds away, and until the first message after that
constexpr double kLongFrame = 0.25;                 // the answer may have come during the rest of it
}  // namespace

void GameNet::Init() {
  Object::Init();
  net_manager_ = &Engine::Get<GameNetManager>();
  net_manager_->setRecvHandler(Tie(ON(OnRecvMsg)));
  net_manager_->setDisconnectHandler(Tie(ON(OnDisconnect)));
  net_manager_->setConnectHandler(Tie(ON(OnAsyncConnected)));
  Runner::Instance->AddRunObj(this, 6, "GameNet");
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(OnRecvMainRoleInfo));
  Bind(AppEventType::ENTER_BACKGROUND, ON(EnterBackground));
}

void GameNet::Delete() {
  DisconnectGameServer();
  msg_operate_table_.clear();
  Object::Delete();
}

void GameNet::SetGameServerInfo(const std::string& host, int port) {
  game_server_host_name_ = host;
  game_server_host_port_ = port;
}

bool GameNet::AsyncConnectGameServer(double timeout, std::optional<bool> in_connect) {
  if (in_connect) is_game_server_in_asyc_connect_ = *in_connect;
  if (is_game_server_connected_ || is_game_server_in_asyc_connect_) {
    Log("重复连接游戏服");
    return false;
  }
  if (game_server_host_name_.empty()) {
    Log("Please set game server info before async connect!");
    return false;
  }
  game_server_async_handle_ =
      net_manager_->connectAsyn(game_server_host_name_, game_server_host_port_, int(timeout * 1000));
  if (game_server_async_handle_ == -1) {
    Log("ConnectAsyn failed in GameNet:AsyncConnectRoleServer");
    return false;
  }
  return is_game_server_in_asyc_connect_ = true;
}

void GameNet::DisconnectGameServer(const std::string& reason) {
  if (is_game_server_connected_) {
    is_game_server_connected_ = is_enter_role_suc_ = false;
    disconnect_reason_ = reason;
    net_manager_->disconnect(game_server_net_id_);  // OnDisconnect reports it
  }
  if (is_game_server_in_asyc_connect_) {
    is_game_server_in_asyc_connect_ = false;
    game_server_async_handle_ = -1;
  }
}

void GameNet::OnAsyncConnected(int result, int handle, uint32_t net_id) {
  if (handle != game_server_async_handle_)
    return net_manager_->disconnect(net_id);  // an older connect, given up since
  is_game_server_in_asyc_connect_ = false;
  is_game_server_connected_ = result == 1;
  game_server_net_id_ = net_id;
  last_recv_time_ = Status::NowTime;
  patience_ = 0;
  EndRequests();
  last_delay_ = 0;
  unanswered_ = 0;
  confirms_ = true;
  Log("Async Connect to game server Ret: status " + std::string(result == 1 ? "true" : "false") +
      "  net_id:" + std::to_string(net_id));
  Fire(LoginEventType::GAME_SERVER_CONNECTED, is_game_server_connected_);
}

// Moves, skills and chat don't wait for an answer, and saved settings get none.
static bool AsksSomething(int msg_type) {
  static const std::set<int> kNothing{CSHeartBeatReq().msg_type, CSMoveReq().msg_type,
                                      CSUseSkillReq().msg_type, CSGameOptionsSaveReq().msg_type};
  return msg_type % 256 != ProtocolIDConst::Chat && !kNothing.contains(msg_type);
}

void GameNet::Request::Watch(const std::function<void()>& ask) {
  const int before = Instance ? Instance->asked_ : 0;
  ask();
  last_ = 0;
  if (Instance && Instance->asked_ != before) last_ = Instance->awaited_ = Instance->asked_;
}

bool GameNet::Request::IsOpen() const { return Instance && Instance->dealt_ < last_; }

void GameNet::EndRequests() {
  heart_beats_.clear();
  dealt_ = asked_;
}

// Ends requests whose heartbeat stays unanswered while other messages arrive: its answer is lost, and the next one must not be taken for
// it. While the link is silent the answer is only late.
void GameNet::EndLongWaits() {
  constexpr double kLongest = 9;  // the clock sends a heartbeat every ten seconds, and must find no lost one
  std::erase_if(heart_beats_, [&](const HeartBeat& beat) {
    const bool is_lost = talked_ >= beat.talked + kLongest;
    if (is_lost) dealt_ = std::max(dealt_, beat.asked), CountAnswer(beat, true);
    return is_lost;
  });
}

// A server may limit heartbeats: without this each pressed button would stay deaf for seconds. On a slow link late answers say nothing
// about the server.
void GameNet::CountAnswer(const HeartBeat& beat, bool is_lost) {
  constexpr double kInTime = 3;
  constexpr int kMost = 3;
  if (!beat.is_own || !confirms_) return;
  const bool is_late = talked_ > beat.talked + kInTime;
  if (!is_lost && is_late && last_delay_ > kInTime) return;
  unanswered_ = is_lost || is_late ? unanswered_ + 1 : 0;
  if (unanswered_ < kMost) return;
  confirms_ = false;
  Log("the server doesn't answer the heartbeats behind requests, so buttons no longer wait for it");
}

// At most once a frame, for all its requests.
void GameNet::SendHeartBeat() {
  if (!confirms_) return void(dealt_ = asked_);
  if (awaited_ <= (heart_beats_.empty() ? dealt_ : heart_beats_.back().asked)) return;
  CSHeartBeatReq().EncodeAndSend();
  heart_beats_.back().is_own = true;
}

// Ends the oldest heartbeat. False: it was the clock's, which needs the answer.
bool GameNet::EndHeartBeat() {
  if (heart_beats_.empty()) return false;
  const HeartBeat beat = heart_beats_.front();
  heart_beats_.pop_front();
  dealt_ = std::max(dealt_, beat.asked);
  CountAnswer(beat, false);
  return beat.is_own;
}

void GameNet::OnRecvMsg(int msg_type, uint32_t net_id, std::string_view body) {
  constexpr double kPause = 1;  // longer gaps count as silence
  talked_ += std::min(Status::NowTime - last_recv_time_, kPause);
  last_recv_time_ = Status::NowTime;
  patience_ = 0;
  static const int kHeartBeat = SCHeartBeatAck().msg_type;
  if (msg_type == kHeartBeat && EndHeartBeat()) return;
  auto operate = msg_operate_table_.find(msg_type);
  if (operate == msg_operate_table_.end() || !operate->second)
    return Log("====Unknow protocol:[" + std::to_string(msg_type % 256) + "  " +
               std::to_string(msg_type >> 8) + "]." + std::to_string(msg_type));
  Guard([&] {
    MsgReader in(body, msg_type);
    operate->second(in);
    if (in.Left() > 0 && unread_.insert(msg_type).second)
      ErrorLog("message [" + std::to_string(msg_type % 256) + "  " + std::to_string(msg_type >> 8) +
               "] isn't read to its end: " + std::to_string(in.Left()) + " bytes are left");
  });
}

void GameNet::OnDisconnect(uint32_t net_id) {
  std::string reason = std::exchange(disconnect_reason_, DISCONNECT_REASON_NORMAL);
  if (net_id != game_server_net_id_) return;
  is_game_server_connected_ = is_enter_role_suc_ = false;
  game_server_net_id_ = kNoNetId;
  EndRequests();
  Log("disconnect from role server! reason:" + reason);
  Fire(LoginEventType::GAME_SERVER_DISCONNECTED, reason, false);
}

void GameNet::EnterBackground() { enter_background_time_ = Status::NowTime; }

void GameNet::Send(int msg_type, const Body& body) {
  auto send = [=, this] {
    static const int kHeartBeat = CSHeartBeatReq().msg_type;
    asked_ += is_enter_role_suc_ && AsksSomething(msg_type);  // no heartbeat is answered before that
    if (msg_type == kHeartBeat) heart_beats_.push_back({asked_, talked_});
    net_manager_->send(game_server_net_id_, msg_type, body.Bytes());
  };
  LeadsAway::Has(msg_type) ? Activity::GoElsewhere(send) : send();
}

void GameNet::SetDelayTime(double seconds) {
  delay_time_ = last_delay_ = seconds;
  CancelQuest(delay_timer_);
  delay_timer_ = AddDelayTimer([this] { delay_time_ = kNoDelay; }, 10);
}

// Phones may lose a link without notice: after kTipAfter the player is told of the silence, after kCloseAfter
// the link is closed. Most are lost in the background. After a long pause the clock's heartbeat is due at once, so a link that lives has
// a message soon.
void GameNet::Update(double now, double elapsed) {
  EndLongWaits();
  SendHeartBeat();
  if (enter_background_time_ > 0) {
    const double pause = now - std::exchange(enter_background_time_, 0);
    last_recv_time_ += pause;
    if (pause >= kLongPause) patience_ = kPatience;
  }
  double silence = now - last_recv_time_;
  if (!IS_IOS_OR_ANDROID || !is_game_server_connected_ || !is_enter_role_suc_) return;
  if (patience_ > 0 && (patience_ -= std::min(elapsed, kLongFrame)) <= 0) {
    Log("no message since the game came back");
    return DisconnectGameServer();
  }
  if (silence <= kTipAfter || now - show_reconnect_time_ <= 1) return;
  if (silence > kCloseAfter) {
    last_recv_time_ = now;
    Log("background time more then 60s disconnect myself normal");
    DisconnectGameServer();
  } else if (GetCache("QUICK_RECONNECT") == "true") {
    is_game_server_connected_ = false;  // the reconnect overlay is up already
  } else {
    show_reconnect_time_ = now;
    Log("no message for " + std::to_string(int(silence)) + "s");
    SystemHintApi::ShowNetUnstableTips();
  }
}
