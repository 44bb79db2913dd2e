/*
 * Keeps the client's state of the domain's period and of a board game, as the server reports it.
 * Each handler reads its message in a fixed order, stores the values and only then refreshes
 * reminders, views or listeners, so these see the new state. RichManCC sends the board's requests
 * and hands the received award counts back here.
 */
#include "game/god_equip_coming/god_equip_coming_cc.h"

#include "game/activity/api.h"
#include "game/god_equip_coming/api.h"
#include "net/sys_activity_type.h"
#include "ui/runtime/game_cond_mgr.h"

void GodEquipComingCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc;
  RegisterProtocol(23, ON(OnBoard));
  RegisterProtocol(24, ON(OnDice));
  RegisterProtocol(25, ON(OnScore));
  RegisterProtocol(183, ON(OnPeriod));
  RegisterProtocol(201, ON(OnOpen));
}

static double ReadEnd(MsgReader& in) {
  // The field is read even if it is 0, and 0 stays 0 so that no end is mistaken for the present
  // moment.
  const double left = in.UInt();
  return left > 0 ? left + GetServerTime() : 0;
}

// --- the period ---

void GodEquipComingCC::OnPeriod(MsgReader& in) {
  actId = in.UChar();
  endTime = ReadEnd(in);
  DoRemindDelayTime("GodEquipComing");
}

std::string GodEquipComingCC::GetIcon() const {
  static constexpr const char* Icon[] = {"56", "57", "58", "59", "60", "53"};
  // Clamping keeps the index within the six icons: period 0 gives "56", 3 gives "58" and 9 gives
  // "53".
  return Icon[std::clamp(actId, 1, int(std::size(Icon))) - 1];
}

// --- the board ---

void GodEquipComingCC::OnBoard(MsgReader& in) {
  richManActId = in.UChar();
  richManEndTime = ReadEnd(in);
  rmLayer = in.UChar();
  rmGrid = in.UChar();
  rmScore = in.UInt();
  RichManCC::Instance->SendGetAwardCount();
  DoRemindDelayTime("GodEquipComing");
  FlushOpenByDef("RichMan#RichMan");
}

void GodEquipComingCC::OnDice(MsgReader& in) {
  const int value = in.UChar(), last = int(GetRichManCfg()["maxGird"].Int());
  rmScore = in.UInt();
  rmGrid += value;
  // Landing exactly on the last grid stays on the layer. With 40 grids, a 5 thrown on grid 38
  // makes 43 and leads to grid 3 of the next layer; on the last layer the role stops at 40.
  if (rmGrid > last) {
    IsLastLayer() ? rmGrid = last : (++rmLayer, rmGrid -= last);
    RichManCC::Instance->SendGetAwardCount();
  }
  Fire(EventDice, value);
  DoRemindDelayTime("GodEquipComing");
}

void GodEquipComingCC::OnScore(MsgReader& in) {
  rmScore = in.UInt();
  Fire(EventScore);
  DoRemindDelayTime("GodEquipComing");
}

void GodEquipComingCC::OnOpen(MsgReader& in) {
  richManOpen = in.UChar() == 1;
  GameCondMgr::Instance->CheckCondTypeValue("SysActivityOpen", SysActivityType::RichMan);
}

double GodEquipComingCC::GetRichManLeftTime() const {
  const double left = Activity::GetSysActivityLastTime(SysActivityType::RichMan);
  // The activity's own time takes precedence; the end stored by OnBoard is used only if that gives
  // nothing.
  return left > 0 ? left : richManEndTime - GetServerTime();
}

Value GodEquipComingCC::GetPrizes() const { return richManActId ? GetCfg()[richManActId] : Value(); }

int64_t GodEquipComingCC::GetAwardCount(int grid) const {
  // Grids count from 1 and the list from 0. A grid outside the list, or a list not yet received,
  // gives 1.
  return grid >= 1 && grid <= int(countList.size()) ? countList[size_t(grid) - 1] : 1;
}

void GodEquipComingCC::UpdateAwardCount(std::vector<int> counts) {
  countList = std::move(counts);
  FlushOpenByDef("RichMan#RichMan", 0, "counts");
}

void GodEquipComingCC::CheckBroad(int layer, int grid) const {
  if (IsInTable(grid, GetRichManCfg()["needBroad"])) RichManCC::Instance->SendBroad(layer, grid);
}

void RichManCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc2;
  RegisterProtocol(77, [](MsgReader& in) {
    // The leading byte sets the length, and exactly that many 16-bit counts follow.
    std::vector<int> counts(in.UChar());
    for (int& count : counts) count = in.UShort();
    GodEquipComingCC::Instance->UpdateAwardCount(std::move(counts));
  });
}

PROVIDE(GodEquipComing::IsRichManOpen, GodEquipComingCC::IsRichManOpen);
