/*
 * Keeps which VIP gifts are taken and answers what can be claimed, bought or shown. Server
 * messages fill the list and then refresh window and reminder; levels, prices and privileges are
 * read from the config and the role on demand.
 */
#include "game/vip/vip_cc.h"

#include "game/quest/api.h"

void VipCC::RegisterAllProtocols() {
  RegisterProtocol(VipCmd::kGifts, ON(OnInfo));
  RegisterProtocol(VipCmd::kTaken, ON(OnGift));
  for (const auto& bought : {VipCmd::kBought, VipCmd::kBoughtMore})
    RegisterProtocol(bought, [](const Unread&) {});  // it shows in the bag
}

void VipCC::OnInfo(const List<VipCmd::Taken>& gifts, int) {
  int level = 0;
  // The position in the message is the level. Levels beyond its end are not touched and keep their
  // state.
  for (const auto& [exclusive, today] : gifts) gift_list_.Set(++level, {exclusive != 0, today != 0});
  FlushOpenByDef("Vip#Vip", 0, "select");
  DoRemind("VipFreeGift");
}

void VipCC::OnGift(int level, int kind) {
  // Slot 0 is the exclusive gift, slot 1 today's, as in OnInfo.
  gift_list_.At(level)[kind == Daily] = true;
  // "updateGift" moves the window on to the next gift to claim.
  FlushOpenByDef("Vip#Vip", 0, "updateGift");
  DoRemind("VipFreeGift");
}

std::string VipCC::GetVipPrivilegeDesc(int level) {
  std::string text;
  for (const Value& line : Cfg("VipPrivilegesCfg")[level]) {
    const Value row = Cfg("PrivilegeDescFormat")[line["order"]];
    const int64_t job = row["job"].Int();
    // A line without a job is for everyone.
    if (job && job != RoleData::Instance->GetRoleBaseProf()) continue;
    std::string desc = line["value"] ? Format(row["desc"].Str(), {line["value"]}) : row["desc"].Str();
    if (line["color"]) desc = "{wordcolor;" + line["color"].Str() + ";" + desc + "}";
    text += (text.empty() ? "{image;" : "\n{image;") + ResPath::GetCommon1("gz_spot") + "} " + desc;
  }
  return text;
}

int VipCC::GetShowCount() {
  constexpr int kAhead = 5;
  return std::min(GetLevel() + kAhead, GetMaxVipGrade());
}

Value VipCC::GetNextVipNeedInfo() {
  const Value next = GetVipGrade()[GetLevel() + 1];
  return next ? Value{{"next_level", next["vip"]}, {"need_gold", next["needExp"]}} : Value();
}

// Gift 3 needs 1 and 2 taken and itself not. Stage and VIP level are not checked here.
bool VipCC::CanBuy(int level) const {
  for (int lower = 1; lower < level; ++lower)
    if (!GetGiftAwardState(lower, Exclusive)) return false;
  return !GetGiftAwardState(level, Exclusive);
}

// At level 2 this gives 1, then 2 once gift 1 is claimed, then 3.
int VipCC::GetFirstToShow() const {
  const int level = GetLevel(), top = GetMaxVipGrade();
  if (level >= top) return top;
  for (int lower = 1; lower <= level; ++lower)
    if (CanClaim(lower)) return lower;
  return level + 1;
}

bool VipCC::GetFreeGiftRemind() const {
  for (int level = 1; level <= GetLevel(); ++level)
    if (HasRemind(level)) return true;
  return false;
}

void VipCC::SetTabIsOpen(int level) {
  open_tab_list_.Set(level, true);
  // Must follow the mark, which the reminder reads.
  DoRemind("VipFreeGift");
}

PROVIDE(VipApi::GetAddBagGrid, VipCC::GetAddBagGrid);
// VIP levels can't be bought directly.
static const QuestWay way{"isVipBuy", [](const Value&, const Value&) { return false; }};
