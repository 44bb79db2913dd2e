/*
 * Keeps the strengthening level of the ten base slots at the client and offers the next level of
 * each as an upgrade. Requests go to the server, and the stored levels change only when one of its
 * three messages arrives; the handlers then refresh the upgrade line. Prices, attributes, the suit
 * and the progress of quests are worked out from these levels and the config tables. Slots count
 * from 1 here, but from 0 in the request, the table files and the worn equipment.
 */
#include "core/config_manager.h"
#include "core/growth.h"
#include "game/equip/api.h"
#include "game/equipment/api.h"
#include "game/equipment/qianghua_data.h"
#include "game/role/api.h"
#include "game/shen_wei/api.h"
#include "game/vip/api.h"
#include "net/messages/system_7.h"
#include "ui/api.h"
#include "ui/cost/cost.h"

MODULE(QianghuaCtrl);

namespace {
constexpr int kSlots = 10;
// The files count from 0, so slot 1 reads number 0 and slot 10 number 9. Other slots give an empty
// value.
Value Table(const std::string& name, int slot) {
  if (slot < 1 || slot > kSlots) return {};
  return ConfigManager::Instance->GetServerConfig("equipSynthesis/" + Format(name, {slot - 1}))[1];
}
}  // namespace

void QianghuaCtrl::Init() {
  BaseController::Init();
  RegisterProtocol(ON(OnInfo));
  RegisterProtocol(ON(OnResult));
  RegisterProtocol(ON(OnOneKey));
  ups = New<UpgradeLine>(UpgradeLine::Config{
      .count = kSlots,
      .next = [this](int slot) { return std::vector{GetUpgrade(slot)}; },
      .send = [](const Upgrade& up, bool diamonds) { SendEquipStrengthen(up.slot, diamonds); },
      .name = [](int slot) { return Language("Role")["EquipNameRole2"][slot].Str(); },
      .views = {"Equipment#Strength#Base"},
      .remind = "EquipStrengthen",
      .raises = true,
      .opens_on = {&Upgrade::IsWorn}});
  RegistRemind("EquipStrengthen", {"EquipmentView", "StrengthTabbar", "StrengthBaseTabbar"});
  // The levels are requested as soon as the role is known; until the answer comes, the list has no
  // levels from the server.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [] { CSEquipStrengthenInfoReq().EncodeAndSend(); });
  // Putting on or taking off a piece changes no level, but it decides whether the slot can be
  // strengthened.
  Bind({EquipApi::EQUIP_LIST, EquipApi::CHANGE_ONE_EQUIP}, [this] { ups->OnChange(); });
}

void QianghuaCtrl::SendEquipStrengthen(int slot, bool diamonds) {
  CSEquipStrengthen request;
  request.slot = slot - 1;
  request.isCostZS = diamonds;
  request.EncodeAndSend();
}

// --- messages from the server ---

void QianghuaCtrl::OnInfo(SCEquipstrengthenInfo& msg) {
  for (int slot = 1; slot <= kSlots; ++slot)
    strengthen_list_.Set(slot, msg.strengthen_list[slot].strengthen_level);
  // 0 instead of a slot, because this message can change several at once.
  Fire(EquipApi::EQUIP_INFO_CHANGE, 0);
  ups->OnChange();
}

void QianghuaCtrl::OnResult(SCEquipstrengthenResult& msg) {
  const bool done = msg.result == 1;
  if (done) {
    // The slot is stored as it comes; unlike in the request, there is no shift by one.
    strengthen_list_.Set(int(msg.data.slot), int(msg.data.strengthen_level));
    Fire(EquipApi::EQUIP_INFO_CHANGE, int(msg.data.slot));
  }
  PlayEffectOnceNew(done ? 32 : 24);
  // The line is refreshed after a failure too, although the levels are the same.
  ups->OnChange();
}

void QianghuaCtrl::OnOneKey(SCOneKeyStrengthenEquipResult& msg) {
  if (msg.strengthen_list.empty()) return;
  for (const auto& [slot, entry] : msg.strengthen_list) strengthen_list_.Set(slot, entry.strengthen_level);
  Fire(EquipApi::EQUIP_INFO_CHANGE, 0);
  ups->OnChange();
}

// --- levels ---

std::string QianghuaCtrl::FormatLevStr(int level) {
  constexpr int kMostStages = 20;  // in a ranking, a forged level would fill the memory
  const auto [stage, star] = GlobalFunc::GetStageStar(level, false, StarCount);
  // The first stage has no letter: stage 3 with star 2 gives "+2SS", and from stage 20 on there
  // are 19 letters. The stage must be at least 1, since the length of the string can't be
  // negative.
  return "+" + std::to_string(star) + std::string(size_t(std::min(stage, kMostStages) - 1), 'S');
}

// The weakest slot decides: nine slots at 5 and one at 3 give 3.
int QianghuaCtrl::GetAllStrengthLevel() const {
  int lowest = strengthen_list_[1];
  for (int slot = 2; slot <= kSlots; ++slot) lowest = std::min(lowest, strengthen_list_[slot]);
  return lowest;
}

int QianghuaCtrl::GetStrengthMinLevelCount(int level) const {
  int count = 0;
  // The comparison adds 1 or 0: levels 5, 5 and 3 count as 2 for level 5.
  for (int slot = 1; slot <= kSlots; ++slot) count += strengthen_list_[slot] >= level;
  return count;
}

Value QianghuaCtrl::GetStrengthenAttrCfg(int slot, int level, int job) {
  // Without a job, the class of one's own role is used.
  const Value levels =
      Table("EquipSlotStrongAttrs/EquipSlot%dStrongAttrsCfg",
            slot)[job ? RoleData::GetRoleBaseProf(job) : RoleData::Instance->GetRoleBaseProf()];
  // At level 0 the attributes of level 1 are multiplied by 0, so the page can show the same
  // attributes, starting from nothing.
  return level ? levels[level] : CommonDataManagerApi::MulAtt(levels[1], 0);
}

Value QianghuaCtrl::GetStrengthenConsume(int slot, int level) {
  return Table("EquipSlotStrongConsume/StrongConsume%d", slot)[level];
}

Upgrade QianghuaCtrl::GetUpgrade(int slot) const {
  const int level = GetLevel(slot);
  const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot - 1);
  Upgrade up{.slot = slot, .level = level + 1, .row = slot};
  // Strengthening belongs to the slot and leaves the piece as it is, so both sides show the same
  // one. Both are null for an empty slot.
  up.from = up.to = worn;
  up.attrs = GetStrengthenAttrCfg(slot, level);
  up.next_attrs = GetStrengthenAttrCfg(slot, level + 1);
  // The price is in the row of the level to be reached: going from 4 to 5 reads row 5.
  up.price = Cost::FirstOf(GetStrengthenConsume(slot, level + 1)["consume"]);
  up.diamonds = int(Cfg("EquipSlotStrongCfg")["buyItem"]["count"].Int());
  // Without a worn piece the upgrade gets a reason why it can't be done, and no name.
  if (worn)
    up.name = Language("Role")["EquipNameRole2"][slot].Str() + "  " + FormatLevStr(level);
  else
    up.lack = L("Equipment.Tip3");
  return up;
}

Suit QianghuaCtrl::GetSuit() const {
  Suit suit{.rows = [] { return Cfg("EquipStrongSuitCfg"); },
            .level = ON(GetLevel),
            .name = [](int slot, int) { return Language("Role")["EquipName"][slot].Str(); },
            .title =
                [](int stage) {
                  // A title from the table has priority; otherwise the formatted level stands in
                  // for it.
                  const Value title = GetReached(Cfg("EquipStrongSuitCfg"), stage)["title"];
                  return title ? title.Str() : L("Equipment.Suit", {FormatLevStr(stage)});
                }};
  for (int slot = 1; slot <= kSlots; ++slot) suit.slots.push_back(slot);
  return suit;
}

PROVIDE(Qianghua::GetLevel, QianghuaCtrl::GetLevel);
PROVIDE(Qianghua::FormatLevStr, QianghuaCtrl::FormatLevStr);
PROVIDE(Qianghua::GetStrengthMinLevelCount, QianghuaCtrl::GetStrengthMinLevelCount);
// The target names a level, and the progress is the number of slots that have reached it.
static const VipQuest vip_quest{VipQuest::QiangHua, [](const Value& target) {
                                  return Qianghua::GetStrengthMinLevelCount(int(target[1].Int()));
                                }};
// Progress here is the level of the weakest slot, so raising a single slot further doesn't help.
static const ShenWeiQuest prestige{ShenWeiQuest::Strength,
                                   [](int64_t) { return QianghuaCtrl::Instance->GetAllStrengthLevel(); },
                                   [](int64_t level) { return QianghuaCtrl::FormatLevStr(int(level)); }};
