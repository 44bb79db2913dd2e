#include "game/god_equip_coming/rich_man/rich_man_cc.h"

#include "game/activity/api.h"
#include "game/god_equip_coming/api.h"
#include "net/sys_activity_type.h"
#include "ui/runtime/game_cond_mgr.h"

void RichManCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc;
  RegisterProtocol(23, ON(OnBoard));
  RegisterProtocol(24, ON(OnDice));
  RegisterProtocol(25, [this](MsgReader& in) {
    rmScore = in.UInt();
    OnChange();
  });
  RegisterProtocol(201, [this](MsgReader& in) {
    richManOpen = in.UChar() == 1;
    GameCondMgr::Instance->CheckCondTypeValue("SysActivityOpen", SysActivityType::RichMan);
  });
}

void RichManCC::Init() {
  BaseProtocol::Init();
  RegistRemind("GodEquipComing", "RichMan#RichMan", [this] { return IsAtEnd() ? 0 : int(rmScore); });
}

void RichManCC::OnChange() {
  FlushOpenByDef("RichMan#RichMan");
  DoRemindDelayTime("GodEquipComing");
}

void RichManCC::OnBoard(MsgReader& in) {
  richManActId = in.UChar();
  const double left = in.UInt();
  richManEndTime = left > 0 ? left + GetServerTime() : 0;
  rmLayer = in.UChar();
  rmGrid = in.UChar();
  rmScore = in.UInt();
  RichMan2CC::Instance->SendGetAwardCount();
  OnChange();
}

void RichManCC::OnDice(MsgReader& in) {
  const int value = in.UChar(), last = int(GetRichManCfg()["maxGird"].Int());
  rmScore = in.UInt();
  rmGrid += value;
  if (rmGrid > last) {
    IsLastLayer() ? rmGrid = last : (++rmLayer, rmGrid -= last);
    RichMan2CC::Instance->SendGetAwardCount();
  }
  Fire(EventDice, value);
  DoRemindDelayTime("GodEquipComing");
}

double RichManCC::GetRichManLeftTime() const {
  const double left = Activity::GetSysActivityLastTime(SysActivityType::RichMan);
  return left > 0 ? left : richManEndTime - GetServerTime();
}

Value RichManCC::GetPrizes(bool of_last_layer) const {
  return richManActId ? GetCfg()[richManActId][of_last_layer ? "tenAwards" : "oneAwards"] : Value();
}

int64_t RichManCC::GetAwardCount(int grid) const {
  return grid >= 1 && grid <= int(countList.size()) ? countList[size_t(grid) - 1] : 1;
}

void RichManCC::CheckBroad(int layer, int grid) const {
  if (IsInTable(grid, GetRichManCfg()["needBroad"])) RichMan2CC::Instance->SendBroad(layer, grid);
}

void RichMan2CC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc2;
  RegisterProtocol(77, [](MsgReader& in) {
    std::vector<int> counts(in.UChar());
    for (int& count : counts) count = in.UShort();
    RichManCC::Instance->countList = std::move(counts);
    RichManCC::Instance->OnChange();
  });
}

PROVIDE(GodEquipComing::IsRichManOpen, RichManCC::IsRichManOpen);
