/*
 * Keeps the handlers that features register through Answers, in one registry for the whole
 * process, and runs them for a Player. A client message passes through Player::Recv to the single
 * handler of its type. Entering, leaving, paying, a new day and each update run lists of handlers
 * instead, in the order of registration. What they send to the player goes out through its
 * deliver_.
 */
#include "realm/answers.h"

#include <set>

#include "core/common_const.h"
#include "core/debug.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "realm/refusal.h"
#include "realm/world.h"

namespace {

template <class... A>
using Calls = std::vector<std::function<void(Player&, A...)>>;
struct Registry {
  std::unordered_map<int, std::function<void(Player&, MsgReader&)>> answers;  // by message type
  std::vector<std::string> refused;  // requests with two answers, logged by the first Enter
  Calls<> enter, leave, day;
  Calls<int, int> paid;
  Calls<double> update;
  std::vector<std::function<void(Server&, double)>> update_all;
  std::map<std::string, std::vector<Answers::WindowSample>> samples;
  std::set<std::string> empty;
};
// A static inside a function is created at the first call, so it exists even if an Answers object
// of another file registers during static initialisation, whose order across files isn't fixed.
Registry& All() {
  static Registry registry;
  return registry;
}
// The low byte comes first, then the rest: 773 gives 5 and 3, as 773 % 256 = 5 and 773 >> 8 = 3.
std::string NameOf(int msg_type) {
  return "[" + std::to_string(msg_type % 256) + "  " + std::to_string(msg_type >> 8) + "]";
}

}  // namespace

Answers& Answers::Put(int msg_type, std::function<void(Player&, MsgReader&)> answer) {
  // try_emplace keeps the first answer to a type; a second one never replaces it.
  if (!All().answers.try_emplace(msg_type, std::move(answer)).second)
    All().refused.push_back(NameOf(msg_type));
  return *this;
}

Person* Answers::FindPerson(Player& player, int64_t role_id) { return People::Find(player, role_id); }

Answers& Answers::Enter(std::function<void(Player&)> call) {
  All().enter.push_back(std::move(call));
  return *this;
}

Answers& Answers::Leave(std::function<void(Player&)> call) {
  All().leave.push_back(std::move(call));
  return *this;
}

Answers& Answers::Paid(std::function<void(Player&, int, int)> call) {
  All().paid.push_back(std::move(call));
  return *this;
}

Answers& Answers::Update(std::function<void(Player&, double)> call) {
  All().update.push_back(std::move(call));
  return *this;
}

Answers& Answers::UpdateAll(std::function<void(Server&, double)> call) {
  All().update_all.push_back(std::move(call));
  return *this;
}

Answers& Answers::Day(std::function<void(Player&)> call) {
  All().day.push_back(std::move(call));
  return *this;
}

Answers& Answers::Sample(std::string view, Name key, Value values) {
  All().samples[view].push_back({key, std::move(values)});
  return *this;
}

Answers& Answers::AllowEmpty(std::string view) {
  All().empty.insert(std::move(view));
  return *this;
}
bool Answers::IsEmptyAllowed(const std::string& view) { return All().empty.contains(view); }

// An unknown view gets an empty list, so the reference is valid for every name.
const std::vector<Answers::WindowSample>& Answers::GetSamples(const std::string& view) {
  return All().samples[view];
}

void Player::Recv(int msg_type, std::string_view body) {
  if (closes_link) return;  // another client has taken over the role
  auto found = All().answers.find(msg_type);
  if (found == All().answers.end()) return Log("realm: no answer to " + NameOf(msg_type));
  // The refusal is kept with the role and outlasts a message. Without this reset, an earlier lack
  // of room would be reported again after later requests.
  Get<Refusal>() = {};
  Guard([&] {
    MsgReader in(body, msg_type);
    found->second(*this, in);
  });
  if (Get<Refusal>().lacks_room) Notice(*this, "背包空间不足");
}

template <class Calls, class... A>
void Player::Call(const Calls& calls, A... values) {
  for (const auto& call : calls) Guard(call, *this, values...);
}

void Player::Enter() {
  for (const std::string& request : std::exchange(All().refused, {}))
    ErrorLog("realm: two answers to", request);
  Call(All().enter);
  BeginDay();
}
// While Enter() runs, deliver_ only collects this player's messages. It is restored before
// `first`, whose messages go straight out, and the collected ones follow in their old order: if
// Enter() sends A and B and `first` sends C, the client gets C, A, B.
void Player::Enter(const std::function<void()>& first) {
  std::vector<std::pair<int, Body>> later;
  const Deliver deliver =
      std::exchange(deliver_, [&](int type, const Body& body) { later.emplace_back(type, body); });
  Enter();
  deliver_ = deliver;
  first();
  for (const auto& [type, body] : later) deliver_(type, body);
}
void Player::Update(double elapsed) {
  const auto is_before = [this](const Player* other) { return other->role_id < role_id; };
  // The player with the smallest role_id does it: of the roles 3, 5 and 8, that is 3.
  if (std::ranges::none_of(People::Others(*this), is_before))  // one player's update does what concerns all
    for (const auto& call : All().update_all) Guard(call, *server, elapsed);
  Call(All().update, elapsed);
}
void Player::BeginDay() { Call(All().day); }
void Player::TellPaid(int money, int type) { Call(All().paid, money, type); }
// The handlers still see role_id. As it is cleared afterwards, a second call, such as the
// destructor's, doesn't run them again.
void Player::Leave() {
  if (role_id) Call(All().leave);
  role_id = 0;
}

void Player::SetAttr(int key, double value) {
  attrs[key] = value;
  SCMainRoleAttrChange change;
  change.attr_list.push_back({UChar(key), value});
  Send(change);

  using enum OBJ_ATTR::Key;
  // clang-format off
  constexpr int kSeen[] = {
      CREATURE_HP_L, CREATURE_MAX_HP_L, CREATURE_LEVEL, CREATURE_MOVE_SPEED, CREATURE_STATE, CREATURE_COLOR,
      ENTITY_MODEL_ID, ACTOR_INNER, ACTOR_MAX_INNER, ACTOR_INNER_SHIELD, ACTOR_PROF, ACTOR_SEX, ACTOR_CIRCLE,
      ACTOR_VIP_GRADE, ACTOR_NOBILITY_LEVEL, ACTOR_YUANSHEN, ACTOR_WEAPON_APPEARANCE, ACTOR_MOUNT_APPEARANCE,
      ACTOR_WING_APPEARANCE, ACTOR_ZHENFA_APPEARANCE, ACTOR_HOOP_APPEARANCE, ACTOR_FOOT_APPEARANCE,
      ACTOR_CURRENT_HEAD_TITLE, ACTOR_PK_VALUE, ACTOR_WARPATH_ID, ACTOR_FENGSHEN_LEVEL, ACTOR_GUILD_ID,
      ACTOR_SOCIAL_MASK, ACTOR_TEAM_ID, ACTOR_CAMP, ACTOR_GUILD_FLAG, ACTOR_GUILD_WAR_KUANG, ACTOR_MONSTER_ID,
      ACTOR_SPECIAL_BUFF_TYPE, ACTOR_ESCORT_CAMP_ROLE, ACTOR_GUAJI_STATE};
  // clang-format on
  if (!role_id || std::ranges::find(kSeen, key) == std::end(kSeen)) return;
  // Other clients are told only of the keys in kSeen, and only while the role is in the game,
  // since they know it by its role_id.
  SCEntityAttrChange seen;
  seen.obj_id = role_id;
  seen.role_id = role_id;
  seen.attr_list = change.attr_list;
  for (Player* other : Witnesses(*this)) other->Send(seen);
}

bool Player::Spend(int64_t diamonds) {
  // The :: is needed because Player::Pay hides the global function here.
  return ::Pay(*this, {{"type", tagAwardType::qatBindZS}, {"count", diamonds}});
}
