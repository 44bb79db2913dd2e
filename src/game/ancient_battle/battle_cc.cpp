/*
 * Sets up two battlefields on top of the shared BossField, which calls back here for entry,
 * prices, texts and notices. Init makes one field for guild bosses and one for common bosses, and
 * has to run before categories or prices of a boss are asked for, since these look the boss up in
 * its field. A boss leads through its clientType to a category, and the category decides whether
 * the boss is listed and who may enter. Categories are worked out on each call, so they follow the
 * progress of the role and the server.
 */
#include "game/ancient_battle/battle_cc.h"

#include "game/ancient_battle/battle_cond.h"
#include "game/guild/api.h"
#include "game/login/api.h"
#include "ui/cost/cost.h"

ReinBattleCC::ReinBattleCC()
    : BattleCC({.texts = "ReinBattle",
                .page = "AncientBattle#Rein",
                .panel = "ReinBattleFB",
                .about = "只有归属玩家才可拾取奖励",
                .cond = "CondId268",
                .cmds = BattlefieldCmd::kRein,
                .tables = {{}, "ReinBattlefieldGuildConfig", "ReinBattlefieldConfig"},
                .reminds = {{}, "ReinBattle_FAMILY", "ReinBattle_COMMON"}}) {}

AncientBattleCC::AncientBattleCC()
    : BattleCC({.texts = "AncientBattle",
                .page = "AncientBattle#Guild",
                .panel = "AncientBattleLeft",
                .about = "击杀BOSS必定掉落生肖装备",
                .cond = "CondId332",
                .cmds = BattlefieldCmd::kAncient,
                .tables = {{}, "RemoteGuildBossCfg", "RemoteCommonBossCfg"},
                .reminds = {{}, "AncientBattle_FAMILY", "AncientBattle_COMMON"}}) {}

BattleCC* BattleCC::OfView(const std::string& keys) {
  // The handler for reincarnation may not exist. Then, and for keys that match neither its page
  // nor its panel, the ancient one is returned.
  BattleCC* rein = ReinBattleCC::Instance.get();
  return rein && (keys == rein->config_.page || keys == rein->config_.panel)
             ? rein
             : AncientBattleCC::Instance.get();
}

void BattleCC::Init() {
  BaseProtocol::Init();
  // fields_[0] stays null, as no Kind has that number.
  for (Kind kind : {Family, Common}) fields_[kind] = New<BossField>(Describe(kind));
  auto ask_family = [this] {
    if (Guild::HaveGuild()) SendProto(config_.cmds.ask_guild);
  };
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [=, this] {
    SendProto(config_.cmds.ask);
    ask_family();
  });
  // Joining a guild needs its bosses from the server. Leaving sends no request, but the field must
  // still be told, because Shows now hides them.
  OnRoleAttr({OBJ_ATTR::ACTOR_GUILD_ID}, [=, this] {
    ask_family();
    fields_[Family]->OnChange();
  });
}

// Bosses of guilds are for members.
bool BattleCC::Shows(Kind kind, int boss) const {
  return (kind != Family || Guild::HaveGuild()) && GetCategoryOf(kind, boss);
}

// The callbacks keep `this` and a reference to config_.cmds, so the battle must neither move nor
// die before its fields.
BossField::Config BattleCC::Describe(Kind kind) {
  const Name table = config_.tables[kind];
  const BattlefieldCmd::Battlefield& cmds = config_.cmds;
  return {.list = kind == Family ? cmds.guild_bosses : cmds.bosses,
          .update = kind == Family ? BossField::TimesCommand(cmds.guild_boss) : cmds.boss,
          .layers =
              [table] {
                // The table has one flat list, while BossField expects layers. It is wrapped as
                // layer 1, which is why the callbacks ignore their layer and GetBoss is asked with
                // 1.
                const Value bosses = Cfg(table)["allBoss"];
                return bosses ? Value::List({{{"bossList", bosses}}}) : Value();
              },
          .missing = BossField::Missing::Alive,
          .can_enter = [this, kind](
                           int, int boss) { return CheckBattleCond(GetCategoryOf(kind, boss)["cond"]).met; },
          .lack =
              [this, kind](int, int boss) {
                const std::string why = CheckBattleCond(GetCategoryOf(kind, boss)["cond"]).lack;
                // A hidden category has no condition and thus no reason of its own, so a general
                // text is used.
                return why.empty() ? L("ReinBattle.Cond0") : why;
              },
          .price = [this, kind](int, int boss) { return GetPrice(kind, boss); },
          .enter = [&cmds, kind](
                       int, int boss) { SendProto(kind == Family ? cmds.enter_guild : cmds.enter, boss); },
          .cond = [this, kind](int, int boss) { return GetCond(kind, boss); },
          .for_all = true,
          .notice =
              [this, kind](int, int boss) {
                return L(std::string(config_.texts) + (kind == Family ? ".Tip7" : ".Tip6"),
                         {fields_[kind]->GetMonsterName(1, boss), boss});
              },
          .notifies =
              [this, kind](int, int boss) {
                // Two things must hold: the page lists the boss, and the battlefield's own
                // condition is fulfilled.
                return Shows(kind, boss) && GameCondMgr::Instance->GetValue(config_.cond);
              },
          .dots = [this, kind](int layer,
                               int boss) { return Shows(kind, boss) && fields_[kind]->IsNamed(layer, boss); },
          .page = config_.page,
          .panel = config_.panel,
          .remind = config_.reminds[kind]};
}

// --- categories ---

static bool IsShown(const Value& row) {
  const OtherData& server = *OtherData::Instance;
  const int64_t merges = server.GetCombindCount(), from = row["combineCount"].Int(),
                day = row["combineDay"].Int(row["combineCount"] ? 1 : 0);
  // With combineCount 2 and combineDay 3, a server merged twice shows the row from day 3 on, one
  // merged three times at once, and one merged once not yet. If only the count is given, the day
  // is 1.
  if (merges < from || (merges == from && server.GetCombineDays() < day)) return false;
  // showCond replaces cond here, so a category can be visible before its bosses can be entered. A
  // fulfilled endCond hides it again.
  return CheckBattleCond(row["showCond"] ? row["showCond"] : row["cond"]).met &&
         !CheckBattleCond(row["endCond"]).met;
}

Value BattleCC::GetCategories(Kind kind) const {
  Value shown = Value::NewTable();
  // The groups are flattened in table order, on which GetCategoryOf relies when several rows
  // match.
  for (const Value& group : Cfg(config_.tables[kind])["typeCfg"])
    for (const Value& row : group)
      if (IsShown(row)) shown.Push(row);
  return shown;
}

Value BattleCC::GetCategoryOf(Kind kind, int boss) const {
  const Value of = fields_[kind]->GetBoss(1, boss)["clientType"];
  Value found;
  for (const Value& row : GetCategories(kind))
    if (row["clientType"] == of.Int(1)) found = row;  // the last of several for the same bosses
  return found;
}

// --- prices and conditions ---

Value BattleCC::GetPrice(Kind kind, int boss) const {
  // The item is the same for the whole table; only the count differs by boss.
  return {{"type", tagAwardType::qatEquipment},
          {"id", Cfg(config_.tables[kind])["nItemId"]},
          {"count", fields_[kind]->GetBoss(1, boss)["needCount"]}};
}

std::string BattleCC::GetCond(Kind kind, int boss) const {
  const Value category = GetCategoryOf(kind, boss), cond = category["cond"];
  // A required value of 0 demands nothing, so its line is left out.
  return (cond[2].Int() ? CheckBattleCond(cond).text + "\n" : "") +
         BossField::GetPriceText(GetPrice(kind, boss)) + "\n" + category["rate"].Str();
}
