/*
 * Keeps the server's reports on bought gifts and on the award, and answers from them what can be
 * bought, what the gifts add and whether the set is complete. OnInfo and OnCut store a report
 * first and then refresh pages, conditions and reminders, which read the stored state. Buy changes
 * nothing here: a purchase counts once the next report arrives.
 */
#include "game/pet_gift/pet_gift_cc.h"

#include "game/nobility/api.h"
#include "game/pet_gift/api.h"
#include "ui/cost/cost.h"

void PetGiftCC::RegisterAllProtocols() {
  RegisterProtocol(PetCmd::kGifts, ON(OnInfo));
  RegisterProtocol(PetCmd::kGiftAward, ON(OnCut));
}

void PetGiftCC::OnInfo(const List<Lot<UChar>>& kinds) {
  // A report is complete, so the old list is dropped; the lists arrive in order of kind, beginning
  // with 1.
  list_ = {};
  for (const List<int> bought : kinds) list_.Push(bought);
  FlushOpenByDef("PetGift", 0, "list");
  FlushOpenByDef("Pet#Pet", 0, "skill");
  CheckCondType("PetGiftDone");
  DoRemindDelayTime("PetGift");
}

void PetGiftCC::OnCut(int state) {
  cutFlag_ = state;
  FlushOpenByDef("PetGift", 0, "cutRemind");
  CheckCondType("PetGiftDone");
  DoRemindDelayTime("PetCutGift");
}

void PetGiftCC::Buy(int kind, int index) {
  Cost::OfDiamonds(GetPrice(GetTypeCfg(kind)[index]))
      .Send([=] { SendProto(PetCmd::kBuyGift, kind, index); }, index);
}

bool PetGiftCC::CanPay(const Value& gift) { return GetPrice(gift) <= RoleData::Instance->GetAllDiamond(); }

int PetGiftCC::GetBoughtCount(int kind) const {
  int count = 0;
  const int all = int(GetTypeCfg(kind).Count());
  for (int index = 1; index <= all; ++index) count += HasBought(kind, index);
  return count;
}

double PetGiftCC::GetAddPercent(int kind) const {
  const Value gifts = GetTypeCfg(kind);
  double sum = 0;
  for (int index = 1; index <= int(gifts.Count()); ++index)
    if (HasBought(kind, index)) sum += gifts[index]["addValue"].Num();
  // The table holds hundredths of a percent: an addValue of 500 gives 5.
  return sum / 100;
}

bool PetGiftCC::IsNoble(const Value& gift) { return Nobility::GetLevel() >= gift["needVip"].Int(); }

bool PetGiftCC::CanBuy(int kind, int index) const {
  const Value gift = GetTypeCfg(kind)[index];
  // An index outside the table gives an empty row, which stops the checks that follow.
  return gift && !HasBought(kind, index) && IsNoble(gift) && CanPay(gift);
}

bool PetGiftCC::CanBuy(int kind) const {
  for (int index = 1; index <= int(GetTypeCfg(kind).Count()); ++index)
    if (CanBuy(kind, index)) return true;
  return false;
}

bool PetGiftCC::CheckGiftDone() const {
  for (int kind = 1; kind <= int(Cfg("BattlePetGift").Count()); ++kind)
    if (!HasBoughtAll(kind)) return false;
  // Buying everything isn't enough; the award must have been claimed too.
  return cutFlag_ == PetCmd::Got;
}

PROVIDE(PetGift::CheckGiftDone, PetGiftCC::CheckGiftDone);
PROVIDE(PetGift::HasActive, PetGiftCC::HasActive);
PROVIDE(PetGift::HasBoughtAll, PetGiftCC::HasBoughtAll);
PROVIDE(PetGift::GetAddPercent, PetGiftCC::GetAddPercent);
