// Accounts and their roles at the local server, as long as it runs.
#include <algorithm>

#include "core/common_const.h"
#include "game/login/commands.h"
#include "net/messages/system_0.h"
#include "net/messages/system_26.h"
#include "net/role_body.h"
#include "realm/bag.h"
#include "realm/cross.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

const char* const kInviteCode = "8888";  // for clients that are told to ask for one

RoleInfo Describe(const Person& role) {
  RoleInfo info;
  info.role_id = role.id;
  info.name = role.name;
  info.sex = role.Attr(ACTOR_SEX);
  info.prof = role.Attr(ACTOR_PROF);
  info.level = role.Attr(CREATURE_LEVEL);
  info.circle = role.Attr(ACTOR_CIRCLE);
  return info;
}
// An id of 0 marks an account that was just made by the lookup in LogIn. The roles are pointers to
// persons kept by People, so one must leave this list before it is removed there.
struct Account {
  UInt id;
  int server_id = 0;
  std::vector<Person*> roles;  // the one that played last comes first
};
struct Accounts {
  std::map<std::pair<int, std::string>, Account> all;  // by server and name
};
// Stays null until LogIn succeeds. The pointer remains valid when accounts are added, because a
// std::map doesn't move its elements.
struct LoggedIn {
  Account* account = nullptr;
};

// Searches just the roles of the player's own account. Null thus means no login, an unknown id or
// somebody else's role, and DeleteRole and LetIn treat these alike.
Person* FindRole(Player& player, int64_t role_id) {
  if (Account* account = player.Get<LoggedIn>().account)
    for (Person* role : account->roles)
      if (role->id == role_id) return role;
  return nullptr;
}

void LogIn(Player& player, const std::string& name, int server_id, const std::string&) {
  if (name.empty() || player.role_id)
    return player.Send(LoginCmd::kRoles, LoginCmd::Roles{.result = UChar(LoginResult::Refused)});
  auto& accounts = player.server->Get<Accounts>();
  Account& account = accounts.all[{server_id, name}];
  // The lookup has already inserted the account, so the size includes it: the first one gets 1,
  // the second 2, and 0 stays free as the mark of a new one.
  if (!account.id) account.id = accounts.all.size();
  account.server_id = server_id;
  player.Get<LoggedIn>().account = &account;
  LoginCmd::Roles told{UChar(LoginResult::Ok), account.id, Int(server_id), {}};
  for (const Person* role : account.roles) told.roles.Push(Describe(*role));
  player.Send(LoginCmd::kRoles, told);
}

// --- roles come and go ---

LoginResult MakeRole(Player& player, const std::string& name, int sex, int prof) {
  // The checks come before People::Add, so a refused request leaves no half-made role behind.
  Account* account = player.Get<LoggedIn>().account;
  if (!account || sex > GameEnum::FEMALE || prof < GameEnum::ROLE_PROF_1 || prof > GameEnum::ROLE_PROF_3)
    return LoginResult::Refused;
  if (!People::IsName(name)) return LoginResult::NameBad;
  if (account->roles.size() >= LoginCmd::kMostRoles) return LoginResult::TooManyRoles;
  if (People::Find(player, name)) return LoginResult::NameTaken;
  Person& role = People::Add(player, account->server_id, name);
  const int level = player.server->Get<NewRoles>().level;
  // At level 99 a role starts with circle 0 and no experience, at level 100 with circle 4 and
  // 430000.
  const bool is_high = level >= 100;
  role.attrs = {{ENTITY_ID, role.id},
                {ENTITY_MODEL_ID, GetRoleBody(prof, sex)},
                {ACTOR_WEAPON_APPEARANCE, prof},
                {ACTOR_SEX, sex},
                {ACTOR_PROF, prof},
                {CREATURE_LEVEL, level},
                {ACTOR_REAL_LEVEL, level},
                {ACTOR_CIRCLE, is_high ? 4 : 0},
                {ACTOR_DIAMOND, 50000},
                {ACTOR_BIND_GOLD, 20000},
                {ACTOR_CROSS_HONOR, 20000},
                {ACTOR_1V1_STAGE, 3},
                {CREATURE_HP_L, 1},  // the rest comes with the level
                {CREATURE_MAX_HP_L, 1},
                {CREATURE_MP, 5000},
                {CREATURE_MAX_MP, 5000},
                {ACTOR_EXP_L, is_high ? 430000 : 0},
                {ACTOR_MAX_EXP_L, GetMaxExp(level)},
                {CREATURE_ATTACK_SPEED, 800},  // ms for a strike
                {CREATURE_MOVE_SPEED, 300}};
  // The new role goes to the front, where CreateRole looks for it when it describes the result.
  account->roles.insert(account->roles.begin(), &role);
  return LoginResult::Ok;
}

void CreateRole(Player& player, const std::string& name, int sex, int prof, const std::string& code) {
  // An empty code passes, since a client that wasn't told to ask has none. A wrong one is answered
  // before anything is made.
  const bool is_invited = code.empty() || code == kInviteCode;
  const LoginResult result = is_invited ? MakeRole(player, name, sex, prof) : LoginResult::CodeWrong;
  LoginCmd::Created created{.result = UChar(result)};
  if (result == LoginResult::Ok) created.role = Describe(*player.Get<LoggedIn>().account->roles[0]);
  player.Send(LoginCmd::kRoleCreated, created);
}

// Ends the link of the player who has that role.
void End(const Person& role, LinkEnd why) {
  // A role that nobody plays needs no notice. Otherwise the notice goes out before the link
  // closes, so that the client learns the reason and doesn't take the end for a lost link.
  if (!role.player) return;
  SCDisconnectServerNotice notice;
  notice.reason = why;
  Player& ended = *role.player;
  ended.Send(notice);
  ended.closes_link = true;
  ended.Leave();
}

void DeleteRole(Player& player, int64_t role_id) {
  Person* role = FindRole(player, role_id);
  if (!role) return player.Send(LoginCmd::kRoleDeleted, LoginResult::NoRole, role_id);
  // The order matters: the player leaves while the role still exists, the others are told while it
  // can still be read, and the account drops its pointer before People removes the person.
  End(*role, LinkEnd::BeDeleted);
  WorldEvents::TellDeleted(player, *role);
  std::erase(player.Get<LoggedIn>().account->roles, role);
  People::Remove(player, role_id);
  player.Send(LoginCmd::kRoleDeleted, LoginResult::Ok, role_id);
}

// Sends the role itself, and then the messages of all features, among them its scene.
void LetIn(Player& player, CSLoginRoleReq& request) {
  if (player.role_id) return;  // already in the game
  Person* role = FindRole(player, request.role_id);
  SCLoginRoleAck ack;
  ack.result = role ? LoginResult::Ok : LoginResult::NoRole;
  player.Send(ack);
  if (!role) return;
  // Whoever plays this role now must leave before its attributes are copied below, because
  // GoOffline writes the latest ones back into it.
  End(*role, LinkEnd::MultiLogin);
  auto& roles = player.Get<LoggedIn>().account->roles;
  // Keeps the order by last play: from A, B, C, entering with C makes C, A, B.
  std::erase(roles, role);
  roles.insert(roles.begin(), role);

  player.role = role->memory;
  player.role_id = role->id;
  player.name = role->name;
  player.attrs = role->attrs;
  role->player = &player;
  if (IsCross(player.Get<Spot>().scene_id)) TellServer(player);
  // Taken before Enter, which may raise the maximum. A role with 100 of 100 whose maximum becomes
  // 120 enters with 120, while one with 60 of 100 keeps 60.
  const bool is_whole = player.attrs[CREATURE_HP_L] >= player.attrs[CREATURE_MAX_HP_L];
  player.Enter([&] {
    if (is_whole) player.attrs[CREATURE_HP_L] = player.attrs[CREATURE_MAX_HP_L];  // the maximum may be higher
    SCCreateMainRole create;
    create.obj_id = role->id;
    create.all_name = GetNames(player, *role);
    for (auto [key, value] : player.attrs) create.attr.Set(key, value);
    player.Send(create);
  });
  // The maximum may have risen again after the role was sent, so a whole role is filled up once
  // more.
  if (is_whole) player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
}

void Rename(Player& player, CSRenameReq& request) {
  const std::string name = request.rename_name;
  const ItemPtr card = FindItem(player, request.item_series);
  if (!card || card->type != ItemKinds::itRename) return;
  if (!People::IsName(name)) return Notice(player, "不能使用这个名字");
  if (People::Find(player, name)) return Notice(player, "已有同名的角色");
  // The card is spent after both checks of the name, so a refused name costs nothing.
  ChangeCount(player, card, card->num - 1);
  // Holds the old name, which the next line overwrites in the player and in the person.
  const NewName change{player.name, name};
  People::Me(player).name = player.name = name;
  WorldEvents::TellRenamed(player, change);
  ShowNames(player, People::Me(player));
}

// During play the attributes change in the player's copy; here they return to the person, from
// which the next LetIn takes them. The null pointer tells End that nobody plays the role.
void GoOffline(Player& player) {
  Person& role = People::Me(player);
  role.attrs = player.attrs;
  role.player = nullptr;
}

const Answers answers = Answers()
                            .On(LoginCmd::kLogIn, &LogIn)
                            .On(LoginCmd::kCreateRole, &CreateRole)
                            .On(LoginCmd::kDeleteRole, &DeleteRole)
                            .On(&LetIn)
                            .On(&Rename)
                            .Leave(&GoOffline);

}  // namespace
