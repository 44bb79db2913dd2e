#include "game/active/active_cc.h"

void ActiveCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Default;
  RegisterProtocol(74, [this](MsgReader& in) {
    list.clear();
    for (int count = in.UChar(); count > 0; --count) {
      Task& task = list[in.UChar()];
      task.done = in.UChar();
      task.got = in.UChar();
    }
    OnChange();
  });
  RegisterProtocol(75, [this](MsgReader& in) {
    Task& task = list[in.UChar()];
    task.done = in.UChar();
    OnChange();
  });
  sys_id = ProtocolIDConst::Misc2;  // also where claims are sent
  RegisterProtocol(19, [this](MsgReader& in) {
    const int index = in.UChar();
    FlushOpenByDef("Active#GodWeapon", 0, "award", {{"task", index}, {"flushTime", 0.01}});
    list[index].got = in.UChar();
    OnChange();
  });
}

void ActiveCC::Init() {
  BaseProtocol::Init();
  RegisterCheckRemind(ON(CheckAward), "ActiveGettable");
}

void ActiveCC::OnChange() {
  FlushOpenByDef("Active#GodWeapon");
  DoRemindDelayTime("ActiveGettable");
}

ActiveCC::Task ActiveCC::GetVo(int task) const {
  const auto found = list.find(task);
  return found == list.end() ? Task() : found->second;
}

static Value GetRows() { return Cfg("ActivityAllConfig")["AllActivity"]; }

std::vector<Value> ActiveCC::GetShowList() const {
  std::vector<Value> rows;
  for (const Value& row : GetRows()) {
    const bool is_open = row["openDay"].Int() <= GetOpenServerDays();
    const Value merged = row["combineDay"];
    if (is_open && (!merged || OtherData::Instance->CheckCombineDay(int(merged.Int())))) rows.push_back(row);
  }
  auto place = [this](const Value& row) {
    const Task task = GetVo(int(row["index"].Int()));
    return std::tuple(task.got == row["limitTimes"].Int(), task.got >= task.done, row["index"].Int());
  };
  std::ranges::sort(rows, {}, place);
  return rows;
}

bool ActiveCC::CheckAward() const {
  for (const Value& row : GetRows()) {
    const Task task = GetVo(int(row["index"].Int()));
    if (row["openDay"].Int() <= GetOpenServerDays() && task.got < task.done &&
        task.got < row["limitTimes"].Int())
      return true;
  }
  return false;
}
