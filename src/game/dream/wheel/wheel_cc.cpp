#include "game/dream/wheel/wheel_cc.h"

#include "game/dream/api.h"

static constexpr const char* kViews[] = {"DreamTurntable", "DreamTurntable2"};

void DreamWheelCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Dream;
  RegisterProtocol(19, ON(OnResult));
  RegisterProtocol(20, [this](MsgReader& in) {
    dreamCount = in.Int();
    remainWheelCount = in.UShort();
    OnChange();
  });
  RegisterProtocol(21, ON(OnInfo));
  auto read_win = [](MsgReader& in) {
    std::string player = in.Str();
    return Win{.player = std::move(player), .id = in.UShort()};
  };
  RegisterProtocol(24, [this, read_win](MsgReader& in) {
    wheelLogList.Add(DrawLog::New, {read_win(in)});
    OnChange();
  });
  RegisterProtocol(25, [this, read_win](MsgReader& in) {
    std::vector<Win> wins(size_t(in.UChar()));
    for (Win& win : wins) win = read_win(in);
    wheelLogList.Add(DrawLog::All, wins);
    OnChange();
  });
  RegisterProtocol(26, [this](MsgReader& in) {
    wheel2ShowID = in.UChar();
    wheel2_end_ = Status::NowTime + in.UInt();
    CheckCondType("DreamTreasure2Open");
    for (const char* view : kViews) CloseViewByDef(view);  // other prizes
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

void DreamWheelCC::OnInfo(MsgReader& in) {
  dreamCount = in.Int();
  remainWheelCount = in.UShort();
  const int count = in.UChar();
  for (int position = 1; position <= count; ++position) {
    const bool was_won = in.UChar() == 1;
    const int slot = in.UChar();
    wheelIndexList.Set(position, slot);
    if (slot) wheelState.Set(slot, was_won);
  }
  OnChange();
}

void DreamWheelCC::OnResult(MsgReader& in) {
  const int slot = in.UChar();
  remainWheelCount = in.UShort();
  if (slot) wheelState.Set(slot, true);
  is_due_ = true;
  const auto found = std::ranges::find(wheelIndexList, slot);
  const int position = found == wheelIndexList.end() ? slot : int(found - wheelIndexList.begin()) + 1;
  bool is_shown = false;
  for (const char* view : kViews) {
    const std::string page = std::string(view) + "#Treasure";
    is_shown |= IsOpenByDef(page);
    FlushOpenByDef(page, 0, "result", {{"position", position}, {"flushTime", 0.01}});
  }
  if (!is_shown) SendWheelGet();
  ShowDots();
}

void DreamWheelCC::SendWheelGet() {
  if (std::exchange(is_due_, false)) SendProto(15);
}

bool DreamWheelCC::GetWheelIsGet(int position) const {
  const int slot = wheelIndexList[position];
  return wheelState[slot ? slot : position];
}

Value DreamWheelCC::GetWhellListCfg() const {
  const Value cfg = Cfg("DmkjRotaryCfg");
  return cfg["rotaryList"][GetOpenServerDays() - cfg["openDay"].Int() + 1];
}

Value DreamWheelCC::GetWhell2ListCfg() const {
  const Value wheels = Cfg("DmkjRotaryCfg")["cycleRotary"][wheel2ShowID]["allRotary"];
  for (int64_t i = int64_t(wheels.Count()); i > 0; --i)
    if (wheels[i]["nCombinTimes"].Int() <= GetCombindCount()) return wheels[i];
  return {};
}

PROVIDE(Dream::wheel2ShowID, DreamWheelCC::wheel2ShowID);
