/*
 * Holds the client's knowledge of prestige and turns it into a list of quests and an upgrade for
 * the window. The server's messages fill two lists, claimed goals and special measures, then fire
 * EventUpdateQuest and schedule the reminder. GetQuestShowList joins the claimed goals with the
 * configuration and the measures found in ShenWeiQuest::All(), and is computed anew at each call.
 * Level and experience are read from the role's attributes, whose changes are passed to the
 * UpgradeLine made in Init.
 */
#include "game/shen_wei/shen_wei_cc.h"

#include "game/equip/api.h"
#include "game/role/api.h"
#include "game/shen_wei/api.h"
#include "game/shen_wei/goal.h"

using enum OBJ_ATTR::Key;

void ShenWeiCC::RegisterAllProtocols() {
  RegisterProtocol(ShenWeiCmd::kMeasures, [this](const List<ShenWeiCmd::Measure>& measures) {
    for (const auto& [kind, value] : measures) specialQuestData_.Set(kind, value);
    // False, as new measures are not a claim and must not start the effect of one.
    DispatchEvent(EventUpdateQuest, false);
    DoRemindDelayTime("ShenWeiQuest");
  });
  RegisterProtocol(ShenWeiCmd::kQuests, [this](const List<ShenWeiCmd::Quest>& quests) {
    // Quests that the table doesn't have are dropped, so questList_ gets entries only for existing
    // rows.
    for (const auto& [index, claimed] : quests)
      if (Cfg("PrestigeSysConfig")["prestigeQuest"][index]) questList_.Set(index, claimed);
    // A single quest is taken for the answer to a claim; the full list sent on entering is longer.
    DispatchEvent(EventUpdateQuest, quests.Count() == 1);
    DoRemindDelayTime("ShenWeiQuest");
  });
}

void ShenWeiCC::Init() {
  BaseProtocol::Init();
  // There is one upgrade at a time, and the request carries no arguments, so `send` ignores what
  // it is given.
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.next = [](int) { return std::vector{GetUpgrade()}; },
                                              .send = [this](const Upgrade&, bool) { SendLevelup(); },
                                              .views = {"ShenWei#ShenWei"},
                                              .remind = "ShenWei",
                                              .raises = true});
  OnRoleAttr({ACTOR_SHENWEI_LV, ACTOR_SHENWEI_EXP}, [this] { ups_->OnChange(); });
  RegistRemind("ShenWeiQuest", "ShenWei#ShenWei", [this] {
    return std::ranges::any_of(GetQuestShowList(), [](const Quest& quest) { return quest.IsMet(); });
  });
  // Most progress also changes one of these attributes.
  OnRoleAttr({ACTOR_BATTLE_POWER, CREATURE_LEVEL, ACTOR_CIRCLE, ACTOR_WARPATH_ID, ACTOR_NOBILITY_LEVEL},
             [this] { DoRemindDelayTime("ShenWeiQuest", 2); });
  // After the login the server tells of some progress only when it is asked, later than of the quests.
  Bind({ShenWei::EventQuest, EquipApi::EQUIP_LIST, EquipApi::EQUIP_INFO_CHANGE},
       [this] { DoRemindDelayTime("ShenWeiQuest"); });
}

// Describes the step to the next level, so `level` is one above the current one; the page
// subtracts it again.
Upgrade ShenWeiCC::GetUpgrade() {
  const Value levels = Cfg("PrestigeSysConfig")["levelcfg"];
  const int level = GetLevel();
  const Value now = levels[level], next = levels[level + 1];
  Upgrade up{.slot = 1, .level = level + 1, .way = Value::List({35})};
  // Without a row for the current level, the next row's attributes times 0 are shown, so that the
  // same attributes appear with nothing gained yet.
  up.attrs = now ? now["attr"] : CommonDataManagerApi::MulAtt(next["attr"], 0);
  up.next_attrs = next["attr"];
  // At the last level the price stays empty, which the page reads as a need of 0. NeedTotalValue
  // is a total, so all the experience counts towards it.
  if (next) up.price = {{"name", L("ShenWei.Exp")}, {"have", GetExp()}, {"count", next["NeedTotalValue"]}};
  return up;
}

std::string ShenWeiCC::GetWeiShiRate(int place) {
  constexpr int kNone = 999;
  // A role without a place is looked up as place 999, far behind the ranked ones. If no row
  // reaches that far, it ends at "0%".
  if (place <= 0) place = kNone;
  for (const Value& row : Cfg("PrestigeSysConfig")["attackAddRate"])
    if (row["minLev"].Int() <= place && place <= row["maxLev"].Int()) return row["addRate"].Str();
  return "0%";
}

// --- quests ---

std::vector<ShenWeiCC::Quest> ShenWeiCC::GetQuestShowList() const {
  std::vector<Quest> list;
  int index = 0;
  for (const Value& row : Cfg("PrestigeSysConfig")["prestigeQuest"]) {
    // Counted before rows are skipped, because the index is the row's place in the table, used
    // both for questList_ and in the claim sent to the server.
    ++index;
    const int kind = int(row["nId"].Int()), claimed = questList_[index];
    const auto measure = ShenWeiQuest::All().find(kind);
    // A kind without a registered measure can't show progress, so its row is left out.
    if (measure == ShenWeiQuest::All().end()) continue;
    // Shows the first unclaimed goal, or the last one when all are claimed: with 8 of 8 claimed,
    // goal 9 is missing and goal 8 stays on show.
    const Value next = row["allLev"][claimed + 1], shown = next ? next : row["allLev"][claimed];
    const int64_t need = shown["needValue"].Int();
    const auto& [progress, name] = measure->second;
    Quest quest{.index = index, .award = shown["addValue"].Int(), .is_done = !next};
    quest.name = Format(row["name"].Str(), {name ? name(need) : std::to_string(need)});
    // Progress and target go through the same InStages and GetPrestigeGoal as in the server's
    // Claim. If they differed, the window would offer awards that the server refuses.
    quest.progress = ShenWeiQuest::InStages(kind, progress(need));
    quest.target = GetPrestigeGoal(kind, need);
    list.push_back(std::move(quest));
  }
  // The keys are 0 for claimable, 1 for unfinished and 2 for done. The stable sort keeps the
  // table's order within each group.
  std::ranges::stable_sort(list, {}, [](const Quest& quest) { return quest.is_done ? 2 : !quest.IsMet(); });
  return list;
}

PROVIDE(ShenWei::GetNameByLevel, ShenWeiCC::GetNameByLevel);
PROVIDE(ShenWei::GetWeiShiRate, ShenWeiCC::GetWeiShiRate);

static int64_t Attr(int key) { return RoleApi::GetAttr(key); }
static int64_t GetNobility(int64_t) { return ShenWeiCC::Instance->GetSpecialQuest(ShenWeiCC::Nobility); }
static std::string GetRankName(int64_t level) {
  return Cfg("ApotheosisCfg")["allLev"][level]["name"][RoleApi::GetRoleBaseProf()].Str();
}
// These measures ignore the goal they are given. Only FengShen has a function for names, so its
// goal appears as a rank's name and the others as plain numbers.
static const ShenWeiQuest of_role[] = {
    {ShenWeiQuest::Wing, [](int64_t) { return Attr(ACTOR_SWING_LEVEL); }},
    {ShenWeiQuest::Circle, [](int64_t) { return Attr(ACTOR_CIRCLE); }},
    {ShenWeiQuest::Level, [](int64_t) { return Attr(CREATURE_LEVEL); }},
    {ShenWeiQuest::FengShen, [](int64_t) { return Attr(ACTOR_FENGSHEN_LEVEL); }, &GetRankName},
    {ShenWeiQuest::Nobility, &GetNobility},
    {ShenWeiQuest::Nobility + 1, &GetNobility},  // the same for higher ranks
    {ShenWeiQuest::Nobility + 2, &GetNobility},
    {ShenWeiQuest::Bosses,
     [](int64_t) { return ShenWeiCC::Instance->GetSpecialQuest(ShenWeiCC::BOSS_100); }}};
