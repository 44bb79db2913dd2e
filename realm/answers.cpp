#include "realm/answers.h"

#include <set>

#include "core/debug.h"
#include "net/messages/system_0.h"

namespace {

template <class... A>
using Calls = std::vector<std::pair<int, std::function<void(Player&, A...)>>>;  // with their system
struct Registry {
  std::unordered_map<int, std::function<void(Player&, MsgReader&)>> answers;  // by message type
  Calls<> enter, leave;
  Calls<int, int> paid;
  Calls<double> live;
  std::map<std::string, std::vector<Answers::WindowNews>> news;
  std::set<std::string> empty;
};
Registry& All() {
  static Registry registry;
  return registry;
}

}  // namespace

Answers& Answers::On(int cmd_id, std::function<void(Player&, MsgReader&)> answer) {
  All().answers[MsgType(sys_id_, cmd_id)] = std::move(answer);
  return *this;
}

Answers& Answers::Enter(std::function<void(Player&)> call) {
  All().enter.emplace_back(sys_id_, std::move(call));
  return *this;
}

Answers& Answers::Leave(std::function<void(Player&)> call) {
  All().leave.emplace_back(sys_id_, std::move(call));
  return *this;
}

Answers& Answers::Paid(std::function<void(Player&, int, int)> call) {
  All().paid.emplace_back(sys_id_, std::move(call));
  return *this;
}

Answers& Answers::Live(std::function<void(Player&, double)> call) {
  All().live.emplace_back(sys_id_, std::move(call));
  return *this;
}

Answers& Answers::News(std::string view, Name key, Value values) {
  All().news[view].push_back({key, std::move(values)});
  return *this;
}

Answers& Answers::Empty(std::string view) {
  All().empty.insert(std::move(view));
  return *this;
}
bool Answers::IsEmpty(const std::string& view) { return All().empty.contains(view); }

const std::vector<Answers::WindowNews>& Answers::GetNews(const std::string& view) { return All().news[view]; }

void Player::Recv(int msg_type, std::string_view body) {
  auto found = All().answers.find(msg_type);
  sys_id_ = msg_type % 256;
  if (found == All().answers.end())
    return Log("realm: no answer to [" + std::to_string(sys_id_) + "  " + std::to_string(msg_type >> 8) +
               "]");
  Guard([&] {
    MsgReader in(body, msg_type);
    found->second(*this, in);
  });
}

template <class Calls, class... A>
void Player::Call(const Calls& calls, A... values) {
  const int asked_by = sys_id_;
  for (auto& [sys_id, call] : calls) {
    sys_id_ = sys_id;
    Guard(call, *this, values...);
  }
  sys_id_ = asked_by;
}

void Player::Enter() { Call(All().enter); }
void Player::Live(double elapsed) { Call(All().live, elapsed); }
void Player::Pay(int money, int type) { Call(All().paid, money, type); }
void Player::Leave() {
  if (role_id) Call(All().leave);
  role_id = 0;
}

void Player::SetAttr(int key, double value) {
  attrs[key] = value;
  SCMainRoleAttrChange change;
  change.attr_list.push_back({UChar(key), value});
  Send(change);
}

bool Player::Spend(int64_t diamonds) {
  const double left = attrs[OBJ_ATTR::ACTOR_DIAMOND] - double(diamonds);
  if (left < 0) return false;
  SetAttr(OBJ_ATTR::ACTOR_DIAMOND, left);
  return true;
}
