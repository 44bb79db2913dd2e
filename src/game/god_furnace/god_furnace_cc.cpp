/*
 * Keeps the client's copy of the furnace levels and points and offers the next star of each slot
 * to an upgrade line. Messages that name a slot count from 0 and are shifted to 1 where they are
 * registered. The handlers store the news first and then notify the line of the slot, which gets
 * its offer from GetUpgrade. They use the lines that Init creates, so no message may be handled
 * before Init has run.
 */
#include "game/god_furnace/god_furnace_cc.h"

#include "core/config_manager.h"
#include "game/god_furnace/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/shen_wei/api.h"
#include "ui/cost/cost.h"

using enum OBJ_ATTR::Key;
using namespace tagAwardType;

namespace {
// Entry 0 is a filler, so that slots index the array directly. Slot 2 gives the view
// GodFurnace#Sword and the reminder GFSwordUp.
constexpr const char* kKeys[] = {"", "Hallow", "Sword", "Book", "Blood"};
// A zero marks a slot without points of its own. The handlers test for it, so nothing is stored
// under award type 0.
constexpr int kPoints[] = {0, 0, qatGFSwordValue, qatGFBookValue, qatGFBloodValue};  // award types, by slot

bool IsSlot(int slot) { return slot >= GodFurnaceCC::Hallow && slot <= GodFurnaceCC::Max; }
}  // namespace

void GodFurnaceCC::RegisterAllProtocols() {
  RegisterProtocol(GodFurnaceCmd::kAll, ON(OnInfo));
  RegisterProtocol(GodFurnaceCmd::kRaised, [this](int slot, int level) { OnUpdate(slot + 1, level); });
  RegisterProtocol(GodFurnaceCmd::kPoints, [this](int slot, int64_t points) { OnConsume(slot + 1, points); });
  RegisterProtocol(GodFurnaceCmd::kBloodRune, [](const Unread&) { PopupApi::DelayShowSpecial("BloodRune"); });
}

void GodFurnaceCC::Init() {
  BaseProtocol::Init();
  for (int slot = Hallow; slot <= Max; ++slot)
    ups_[slot] = New<UpgradeLine>(
        UpgradeLine::Config{.next = [this, slot](int) { return std::vector{GetUpgrade(slot)}; },
                            .send = [this, slot](const Upgrade&, bool) { SendUpgrade(slot); },
                            .views = {std::string("GodFurnace#") + kKeys[slot]},
                            .remind = std::string("GF") + kKeys[slot] + "Up",
                            .raises = true});
  // Gold and the role's level decide about stars of several slots at once, so all the reminders
  // are checked again. Points need no entry here, as their own message notifies the line.
  OnRoleAttr({ACTOR_GOLD, ACTOR_BIND_GOLD, CREATURE_LEVEL}, [this] {
    for (int slot = Hallow; slot <= Max; ++slot) DoRemindDelayTime(ups_[slot]->GetConfig().remind);
  });
}

// --- messages from the server ---

void GodFurnaceCC::OnInfo(const List<GodFurnaceCmd::Slot>& all) {
  // List counts from 1, so the entries need no shift. A level beyond the known slots is stored,
  // but IsSlot keeps it away from kPoints and ups_, which end at Max.
  for (int slot = 1; slot <= int(all.Count()); ++slot) {
    slotData_.Set(slot, all[slot].level);
    if (!IsSlot(slot)) continue;
    if (kPoints[slot]) consume_[kPoints[slot]] = all[slot].points;
    ups_[slot]->OnChange();
  }
  CheckConds();
}

// The level is stored before the event is fired, so that listeners asking for it get the new one.
// For the last slot, slot + 1 fails IsSlot and is passed over.
void GodFurnaceCC::OnUpdate(int slot, int level) {
  slotData_.Set(slot, level);
  Fire(GodFurnace::EventUpgrade, slot, level);
  // The red dot of the next slot waits for the stage of this one.
  for (int changed : {slot, slot + 1})
    if (IsSlot(changed)) ups_[changed]->OnChange();
  CheckConds();
}

void GodFurnaceCC::CheckConds() {
  for (const char* cond : {"GodFurnace_Hallow", "GodFurnace_Sword"}) CheckCondType(cond);
}

void GodFurnaceCC::OnConsume(int slot, int64_t points) {
  if (!IsSlot(slot) || !kPoints[slot]) return;
  consume_[kPoints[slot]] = points;
  ups_[slot]->OnChange();
}

int64_t GodFurnaceCC::GetMyCount(int award_type) const {
  const auto found = consume_.find(award_type);
  return found == consume_.end() ? 0 : found->second;
}

// --- the next star ---

Value GodFurnaceCC::GetCfg(int slot) {
  // The config names count slots from 0: slot 1 reads GodFurnaceSlot0LvCfg.
  return ConfigManager::Instance->GetServerConfig("godfurnace/godfurnaceslotlvcfg/GodFurnaceSlot" +
                                                  std::to_string(slot - 1) + "LvCfg")[1];
}

Upgrade GodFurnaceCC::GetUpgrade(int slot) const {
  const Value cfg = GetCfg(slot), mine = cfg["job"][RoleApi::GetRoleBaseProf()];
  const Value levels =
      (mine ? mine : cfg["job"][1])["lvcfg"];  // one list does for all when they don't differ
  const int level = GetSlotData(slot);
  const Value now = levels[level], next = levels[level + 1];
  Upgrade up{.slot = 1, .level = level + 1, .name = (now ? now : next)["name"].Str()};
  // At level 0 there is no current row, so the attributes of the first star are multiplied by 0:
  // the page then lists the same attributes, each starting from nothing.
  up.attrs = now ? now["attr"] : CommonDataManagerApi::MulAtt(next["attr"], 0);
  up.next_attrs = next["attr"];
  up.price = Cost::FirstOf(next["consume"]);
  if (slot == Blood) up.way = 37;
  if (RoleData::Instance->GetRoleLevel() < next["needLev"].Int())
    up.lack = L("GodFurnace.Unmet", {next["needLev"]});
  // Holds back the red dot only. As lack stays unset, the star can still be bought. With the slot
  // before at level 0 the stage is 0, and its first star makes it 1.
  const int before = GlobalFunc::GetStageStar(GetSlotData(slot - 1), true).stage;
  up.no_dot = slot > Hallow && before < cfg["needLev"].Int();
  return up;
}

PROVIDE(GodFurnace::GetStageBySlot, GodFurnaceCC::GetStageBySlot);
PROVIDE(GodFurnace::GetMyCount, GodFurnaceCC::GetMyCount);
// Makes a plain function for each slot, as the table below takes functions without a slot
// argument. The flag true matters: without it, level 0 would count as stage 1.
template <int kSlot>
static int64_t GetStageOf(int64_t) {  // 0 before the first star
  return GlobalFunc::GetStageStar(GodFurnaceCC::Instance->GetSlotData(kSlot), true).stage;
}
static const ShenWeiQuest prestige[] = {{ShenWeiQuest::Hallow, GetStageOf<GodFurnaceCC::Hallow>},
                                        {ShenWeiQuest::Sword, GetStageOf<GodFurnaceCC::Sword>},
                                        {ShenWeiQuest::Book, GetStageOf<GodFurnaceCC::Book>}};
