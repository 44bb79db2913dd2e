/*
 * Keeps the state of both wheels as the server last told it, and holds back the request for a won
 * prize until the arrow has stopped. After a spin OnResult marks the slot as won and sends its
 * position to the open page, which calls SendWheelGet when the turning ends. Positions are places
 * on the circle and slots are rows of the prizes; both count from 1, and wheelIndexList_ leads
 * from a position to its slot.
 */
#include "game/dream/wheel/wheel_cc.h"

#include "game/dream/api.h"
#include "game/dream/dream_cc.h"

static constexpr const char* kViews[] = {"DreamTurntable", "DreamTurntable2"};

void DreamWheelCC::RegisterAllProtocols() {
  RegisterProtocol(DreamCmd::kSpinResult, ON(OnResult));
  RegisterProtocol(DreamCmd::kSpins, [this](int hunts, int spins) {
    dreamCount_ = hunts;
    remainWheelCount_ = spins;
    OnChange();
  });
  RegisterProtocol(DreamCmd::kWheel, ON(OnInfo));
  RegisterProtocol(DreamCmd::kSpinNews, [this](const DreamCmd::Spun& spun) {
    wheelLogList_.Add(DrawLog::New, {{.player = spun.player, .id = spun.id}});
    OnChange();
  });
  RegisterProtocol(DreamCmd::kSpinLog, [this](const List<DreamCmd::Spun>& all) {
    std::vector<Win> wins;
    for (const auto& [player, id] : all) wins.push_back({.player = player, .id = id});
    wheelLogList_.Add(DrawLog::All, wins);
    OnChange();
  });
  RegisterProtocol(DreamCmd::kSecondWheel, [this](int shown, int64_t left) {
    wheel2ShowID = shown;
    wheel2_end_ = Status::NowTime + double(left);
    CheckCondType("DreamTreasure2Open");
    for (const char* view : kViews) CloseViewByDef(view);  // the prizes have changed
  });
}

void DreamWheelCC::OnChange() {
  for (const char* view : kViews) FlushOpenByDef(std::string(view) + "#Treasure");
  ShowDots();
}

void DreamWheelCC::ShowDots() {
  FlushOpenByDef("Dream#Main");  // its button leads to the wheel
  DoRemindDelayTime("DreamWheel");
}

void DreamWheelCC::OnInfo(int hunts, int spins, const List<DreamCmd::Slot>& slots) {
  if (IS_ON_CROSSSERVER) return;  // it describes the cross server's own wheel
  dreamCount_ = hunts;
  remainWheelCount_ = spins;
  int position = 0;
  for (const auto& [was_won, slot] : slots) {
    wheelIndexList_.Set(++position, slot);
    // Slot 0 stands for no known slot at this position, so there is no state to store.
    if (slot) wheelState_.Set(slot, was_won);
  }
  OnChange();
}

void DreamWheelCC::OnResult(int slot, int spins) {
  remainWheelCount_ = spins;
  if (slot) wheelState_.Set(slot, true);
  is_due_ = true;
  const auto found = std::ranges::find(wheelIndexList_, slot);
  // Finds the place of the slot: with slots 3, 5, 1 in the list, slot 5 is at position 2. A slot
  // that isn't in the list is taken for its own position, as in GetWheelIsGet.
  const int position = found == wheelIndexList_.end() ? slot : int(found - wheelIndexList_.begin()) + 1;
  bool is_shown = false;
  for (const char* view : kViews) {
    const std::string page = std::string(view) + "#Treasure";
    is_shown |= IsOpenByDef(page);
    FlushOpenByDef(page, 0, "result", {{"position", position}, {"flushTime", 0.01}});
  }
  // Without an open page no arrow will stop, so the prize is asked for at once.
  if (!is_shown) SendWheelGet();
  ShowDots();
}

void DreamWheelCC::SendWheelGet() {
  // Clears the mark while reading it, so the end of the turn and the closing of the page send one
  // request between them.
  if (std::exchange(is_due_, false)) SendProto(DreamCmd::kTakePrize);
}

bool DreamWheelCC::GetWheelIsGet(int position) const {
  const int slot = wheelIndexList_[position];
  return wheelState_[slot ? slot : position];
}

Value DreamWheelCC::GetWhellListCfg() const { return DreamCC::GetTables().GetFirstWheel(); }
Value DreamWheelCC::GetWhell2ListCfg() const { return DreamCC::GetTables().GetSecondWheel(wheel2ShowID); }

PROVIDE(Dream::wheel2ShowID, DreamWheelCC::wheel2ShowID);
