/*
 * Keeps the client's copy of the glutton's state and answers what can be done with it. Messages
 * from the server fill the level, power, skills and daily counts, and each but kOpened then calls
 * OnChange, which refreshes the upgrade line and the open windows. Reminders and windows ask
 * CanActiveSkill and CanEat, which read those fields and the config, so the fields are set before
 * OnChange.
 */
#include "game/tao_tie/tao_tie_cc.h"

#include "core/set_first.h"
#include "game/bag/bag_data.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "ui/runtime/line_reminds.h"

static const char* const kPage = "GodFurnace#TaoTie";

void TaoTieCC::RegisterAllProtocols() {
  using namespace TaoTieCmd;
  RegisterProtocol(kLevel, [this](int64_t now, int64_t power) {
    level_ = int(now);
    exp_ = power;
    // oldLevel_ is -1 until the first message, so a login at level 5 plays nothing and a later 6
    // does.
    if (oldLevel_ >= 0 && level_ > oldLevel_) PlayEffectOnceNew(33);
    oldLevel_ = level_;
    OnChange();
  });
  RegisterProtocol(kSkills, [this](const List<int>& active) {
    SetFirst(skillList_, active);
    OnChange();
  });
  RegisterProtocol(kMeals, [this](const List<int>& left) {
    SetFirst(remindEatTimeList_, left);
    if (IsOpenByDef("TaoTieEat")) PlayEffectOnceNew(23);
    OnChange();
  });
  RegisterProtocol(kResets, [this](const List<int>& left) {
    SetFirst(remindResetTimeList_, left);
    OnChange();
  });
  RegisterProtocol(kOpened, [](const Unread&) { PopupApi::DelayShowSpecial("TaoTie"); });
}

void TaoTieCC::Init() {
  BaseProtocol::Init();
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                                              .send = [this](const Upgrade&, bool) { SendLevelup(); },
                                              .views = {kPage},
                                              .remind = "GFTaoTieUp",
                                              .raises = true});
  LineReminds::Add(
      this, "GFTaoTieUp", {},
      [this] {
        for (int skill = 1; Cfg("TaoTieSystemCfg")["skillListCfg"][skill]; ++skill)
          if (CanActiveSkill(skill)) return true;
        return CanEat();
      },
      kPage);
}

void TaoTieCC::OnChange() {
  ups_->OnChange();
  for (const char* window : {"TaoTieEat", "TaoTieSkill"}) FlushOpenByDef(window, 0, "info");
}

Upgrade TaoTieCC::GetUpgrade() const {
  const Value now = GetLevelCfg(level_), next = GetLevelCfg(level_ + 1);
  Upgrade up{.slot = 1, .level = level_ + 1, .name = L("TaoTie.Level", {level_})};
  // Without a row for the current level, the next level's attributes times 0 give the same
  // attributes at zero.
  up.attrs = now ? now["attrs"] : CommonDataManagerApi::MulAtt(next["attrs"], 0);
  up.next_attrs = next["attrs"];
  // At the last level there is no price, and no lack either.
  if (!next) return up;
  up.price = Value::List({{{"name", L("TaoTie.Power")}, {"have", exp_}, {"count", next["needExp"]}}});
  if (exp_ < next["needExp"].Int()) up.lack = L("TaoTie.NoPower");
  return up;
}

bool TaoTieCC::CanActiveSkill(int skill) const {
  const Value row = Cfg("TaoTieSystemCfg")["skillListCfg"][skill];
  return row && !GetSkillIsActive(skill) && level_ >= row["needTaoTieLv"].Int();
}

std::vector<int> TaoTieCC::GetData() const {
  std::vector<int> skills;
  for (int skill = 1; Cfg("TaoTieSystemCfg")["skillListCfg"][skill]; ++skill) skills.push_back(skill);
  // Stable, so numbers keep their order in both groups: with only 3 of 4 active the list is 3, 1,
  // 2, 4.
  std::ranges::stable_partition(skills, [this](int skill) { return GetSkillIsActive(skill); });
  return skills;
}

// --- its food ---

bool TaoTieCC::IsOffered(const Value& entry) { return entry["combineCount"].Int() <= GetCombindCount(); }

int64_t TaoTieCC::CountFood(const Value& entry) {
  int64_t count = 0;
  // Refined pieces are left out as in the realm's TakePlain; the two must agree, or the client
  // would offer a meal that the realm skips.
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (item->item_id == entry["id"].Int() && !item->fuseLv) count += item->num;
  return count;
}

bool TaoTieCC::CanEatByIndex(int kind) const {
  if (GetEatTime(kind) <= 0 || !IsOpen(kind)) return false;
  for (const Value& entry : GetKind(kind)["itemList"])
    if (IsOffered(entry) && CountFood(entry) >= entry["count"].Int()) return true;
  return false;
}

bool TaoTieCC::CanEat() const {
  // At the last level more power raises nothing, so feeding no longer reminds.
  if (IsMax()) return false;
  for (int kind = 1; GetKind(kind); ++kind)
    if (CanEatByIndex(kind)) return true;
  return false;
}
