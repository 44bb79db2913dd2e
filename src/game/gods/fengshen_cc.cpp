/*
 * Holds the state of the role's rank and decides whether it can rise. Quest messages from the
 * server fill `questState_`; GetUpgrade turns the rank, its price and the finished quests into an
 * Upgrade for `ups_`, which sends the request through SendLevel. The answer comes back to
 * DoLevelup, while the rank itself is read from a role attribute. The ports and the offer at the
 * end open the same state to other features and to the quest panel.
 */
#include "game/gods/fengshen_cc.h"

#include "game/equipment/api.h"
#include "game/gods/api.h"
#include "game/office/api.h"
#include "game/quest/api.h"
#include "game/role/api.h"

using enum OBJ_ATTR::Key;

static const char* const kPage = "Gods#FengShen";

void FengShenCC::RegisterAllProtocols() {
  RegisterProtocol(FengShenCmd::kQuests, ON(DoQuestState));
  RegisterProtocol(FengShenCmd::kAscended, [this](bool has_worked, int) { DoLevelup(has_worked); });
}

void FengShenCC::Init() {
  BaseProtocol::Init();
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                                              .send = [this](const Upgrade&, bool) { SendLevel(); },
                                              .views = {kPage},
                                              .remind = "FengShen",
                                              .raises = true});
  OnRoleAttr({ACTOR_FENGSHEN_LEVEL}, [this] { ups_->OnChange(); });
  OnRoleAttr({ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H}, [this] {
    DoRemindDelayTime("FengShen");
    FlushOpenByDef(kPage);
  });
}

void FengShenCC::DoQuestState(const List<FengShenCmd::Quest>& quests) {
  for (const FengShenCmd::Quest& quest : quests)
    questState_.Set(quest.index, {quest.is_done, quest.progress});
  Fire(EventUpdate);
  ups_->OnChange();
  const int finished = GetQuestFinishCount();
  // exchange stores the new number and returns the old one, so this event is fired only when the
  // number changes: a step from 2 to 3 finished quests fires it, mere progress doesn't.
  if (std::exchange(oldFinishCount_, finished) != finished) Fire(Quest::EventUpdate);
}

void FengShenCC::DoLevelup(bool has_worked) {
  ups_->OnChange();
  if (!has_worked) return;
  PlayEffectOnceNew(33, {}, nullptr, [] {
    // Must come before the new window is opened, or that one would be closed as well.
    ViewManager::Instance->CloseAllView();
    OpenViewByDef("FengShenNewTitleView");
  });
}

// --- the rank ---

int FengShenCC::GetAttrLevel() { return RoleData::Instance->GetAttr<int>(ACTOR_FENGSHEN_LEVEL); }

std::string FengShenCC::GetName(int level) {
  return GetLevelCfg(level)["name"][RoleApi::GetRoleBaseProf()].Str();
}

Upgrade FengShenCC::GetUpgrade() const {
  Upgrade up = Upgrade::OfLevel(Cfg("ApotheosisCfg"), GetAttrLevel());
  up.way = 19;
  // Only the count of the first configured price is used; the type is set to qatBindCoin. At the
  // top no price is read.
  if (!up.IsTop()) up.price = {{"type", tagAwardType::qatBindCoin}, {"count", up.price[1]["count"]}};
  if (!up.IsTop() && !CanLevelUp()) up.lack = L("FengShen.Tip9");
  return up;
}

// --- quests ---

int FengShenCC::GetQuestFinishCount() const {
  return int(std::count_if(questState_.begin(), questState_.end(),
                           [](const QuestInfo& quest) { return quest.state == 1; }));
}

bool FengShenCC::CanShowQuest() const {
  return GetQuestFinishCount() > 0 &&
         RoleData::Instance->GetRoleLevel() >= Cfg("GameCond")["CondId143"]["RoleLevel"].Int();
}

std::string FengShenCC::GetQuestTarget(const Value& quest) {
  // `id` holds the type of the quest. The names without a number follow on from the one before:
  // StrengthenedSlots is 4, Strengthening 9.
  enum { BossOfLevel = 3, StrengthenedSlots, OfficialRank = 8, Strengthening };
  const int type = int(quest["id"].Int()), value = int(quest["value"].Int());
  const std::string name = GetQuestCfg(type)["name"].Str();
  switch (type) {
    case BossOfLevel:
    case StrengthenedSlots: return Format(name, {value, quest["nParam"].Int()});
    case OfficialRank:
      return Format(name,
                    {L("FengShen.Tip11", {Office::GetName(value), Office::GetJieStarByLevel(value).star})});
    case Strengthening: return Format(name, {Qianghua::FormatLevStr(value)});
    default: return Format(name, {value});
  }
}

PROVIDE(FengShen::GetTitleRes, FengShenCC::GetTitleRes);
PROVIDE(FengShen::GetAttrLevel, FengShenCC::GetAttrLevel);

// In the quest panel, above others once the rank can rise.
static const QuestOffer rank{
    {.type = QuestType::FengShen,
     .can_show = [] { return FengShenCC::Instance && FengShenCC::Instance->CanShowQuest(); },
     .title = [] { return L("FengShen.Quest"); },
     .target =
         [] {
           // Reads Instance without a test, as does `place` below, so `can_show` has to be asked
           // first.
           const int finished = FengShenCC::Instance->GetQuestFinishCount();
           return L("FengShen.QuestCount", {GlobalFunc::GetColorStr(finished >= FengShenCC::MaxQuest),
                                            finished, FengShenCC::MaxQuest});
         },
     .go = [] { Feature::OpenViewByDef(kPage); },
     .place =
         [] { return FengShenCC::Instance->CanLevelUp() ? QuestType::FengShenTemp : QuestType::FengShen; }}};
