/*
 * Mirrors the role's place, points and prize counts from the server, and tells the page and the
 * reminder about changes. A board message sets everything anew, while a throw brings only its
 * value, from which the new place is computed here. Prize counts are those of the role's layer, so
 * they are asked for again after a board message and when a throw goes beyond the last cell.
 */
#include "game/god_equip_coming/rich_man/rich_man_cc.h"

#include "game/activity/api.h"
#include "game/god_equip_coming/api.h"
#include "net/sys_activity_type.h"
#include "ui/runtime/game_cond_mgr.h"

void RichManCC::RegisterAllProtocols() {
  using namespace RichManCmd;
  RegisterProtocol(kBoard, ON(OnBoard));
  RegisterProtocol(kThrown, ON(OnDice));
  RegisterProtocol(kPoints, [this](int64_t points) {
    rmScore_ = points;
    OnChange();
  });
  RegisterProtocol(kOpen, [this](bool open) {
    richManOpen_ = open;
    GameCondMgr::Instance->CheckCondTypeValue("SysActivityOpen", SysActivityType::RichMan);
  });
  RegisterProtocol(kCounts, [this](const List<int>& counts) {
    countList_ = counts;
    OnChange();
  });
}

void RichManCC::Init() {
  BaseProtocol::Init();
  RegistRemind("GodEquipComing", "RichMan#RichMan", [this] { return IsAtEnd() ? 0 : int(rmScore_); });
}

void RichManCC::OnChange() {
  FlushOpenByDef("RichMan#RichMan");
  DoRemindDelayTime("GodEquipComing");
}

void RichManCC::OnBoard(int board, int64_t left, int layer, int grid, int64_t points) {
  richManActId_ = board;
  richManEndTime_ = left > 0 ? double(left) + GetServerTime() : 0;
  rmLayer_ = layer;
  rmGrid_ = grid;
  rmScore_ = points;
  SendProto(RichManCmd::kAskCounts);
  OnChange();
}

void RichManCC::OnDice(int value, int64_t points) {
  const int last = int(GetRichManCfg()["maxGird"].Int());
  rmScore_ = points;
  // With 36 cells, 34 + 2 stays on 36, and 34 + 4 = 38 becomes cell 2 of the next layer. On the
  // last layer it stops at 36.
  rmGrid_ += value;
  if (rmGrid_ > last) {
    IsLastLayer() ? rmGrid_ = last : (++rmLayer_, rmGrid_ -= last);
    SendProto(RichManCmd::kAskCounts);
  }
  // Sent when the place is already new, as the page walks towards it. OnChange isn't used, since
  // flushing the page before its walk begins would put the figure at its goal at once.
  Fire(EventDice, value);
  DoRemindDelayTime("GodEquipComing");
}

double RichManCC::GetRichManLeftTime() const {
  const double left = Activity::GetSysActivityLastTime(SysActivityType::RichMan);
  return left > 0 ? left : richManEndTime_ - GetServerTime();
}

Value RichManCC::GetPrizes(bool of_last_layer) const {
  return richManActId_ ? GetCfg()[richManActId_][of_last_layer ? "tenAwards" : "oneAwards"] : Value();
}

int64_t RichManCC::GetAwardCount(int grid) const {
  return grid >= 1 && grid <= int(countList_.Count()) ? countList_[grid] : 1;
}

void RichManCC::CheckBroad(int layer, int grid) const {
  if (IsInTable(grid, GetRichManCfg()["needBroad"])) SendProto(RichManCmd::kReached, layer, grid);
}

PROVIDE(GodEquipComing::IsRichManOpen, RichManCC::IsRichManOpen);
