#include "game/tao_tie/tao_tie_cc.h"

#include "game/bag/bag_data.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "net/read_list.h"
#include "ui/runtime/line_reminds.h"

static const char* const kPage = "GodFurnace#TaoTie";

template <class T>
static void ReadList(MsgReader& in, List<T>& list) {
  const int count = in.UChar();
  for (int i = 1; i <= count; ++i) list.Set(i, T(in.UChar()));
}

void TaoTieCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::GodFurnace;
  RegisterProtocol(14, ON(OnInfo));
  RegisterProtocol(15, [this](MsgReader& in) {
    ReadList(in, skillList);
    OnChange();
  });
  RegisterProtocol(16, [this](MsgReader& in) {
    ReadList(in, remindEatTimeList);
    if (IsOpenByDef("TaoTieEat")) PlayEffectOnceNew(23);
    OnChange();
  });
  RegisterProtocol(17, [this](MsgReader& in) {
    ReadList(in, remindResetTimeList);
    OnChange();
  });
  RegisterProtocol(18, [](MsgReader&) { PopupApi::DelayShowSpecial("TaoTie"); });
}

void TaoTieCC::Init() {
  BaseProtocol::Init();
  ups = New<UpgradeLine>(UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                                             .send = [this](const Upgrade&, bool) { SendLevelup(); },
                                             .views = {kPage},
                                             .remind = "GFTaoTieUp"});
  LineReminds::Add(
      this, "GFTaoTieUp", {},
      [this] {
        for (int skill = 1; Cfg("TaoTieSystemCfg")["skillListCfg"][skill]; ++skill)
          if (CanActiveSkill(skill)) return true;
        return CanEat();
      },
      kPage);
}

void TaoTieCC::OnInfo(MsgReader& in) {
  level = int(in.UInt());
  exp = in.UInt();
  if (oldLevel >= 0 && level > oldLevel) PlayEffectOnceNew(33);
  oldLevel = level;
  OnChange();
}

void TaoTieCC::OnChange() {
  ups->OnChange();
  for (const char* window : {"TaoTieEat", "TaoTieSkill"}) FlushOpenByDef(window, 0, "info");
}

void TaoTieCC::SendEat(int type, const std::vector<int>& entries) {
  SendProto(14, Char(type), WriteList<UChar>(entries));
}

Upgrade TaoTieCC::GetUpgrade() const {
  const Value now = GetLevelCfg(level), next = GetLevelCfg(level + 1);
  Upgrade up{.slot = 1, .level = level + 1, .name = L("TaoTie.Level", {level})};
  up.attrs = now ? now["attrs"] : CommonDataManagerApi::MulAtt(next["attrs"], 0);
  up.next_attrs = next["attrs"];
  if (!next) return up;
  up.price = Value::List({{{"name", L("TaoTie.Power")}, {"have", exp}, {"count", next["needExp"]}}});
  if (exp < next["needExp"].Int()) up.lack = L("TaoTie.NoPower");
  return up;
}

bool TaoTieCC::CanActiveSkill(int skill) const {
  const Value row = Cfg("TaoTieSystemCfg")["skillListCfg"][skill];
  return row && !GetSkillIsActive(skill) && level >= row["needTaoTieLv"].Int();
}

std::vector<int> TaoTieCC::GetData() const {
  std::vector<int> skills;
  for (int skill = 1; Cfg("TaoTieSystemCfg")["skillListCfg"][skill]; ++skill) skills.push_back(skill);
  std::ranges::stable_partition(skills, [this](int skill) { return GetSkillIsActive(skill); });
  return skills;
}

// --- its food ---

bool TaoTieCC::IsOffered(const Value& entry) { return entry["combineCount"].Int() <= GetCombindCount(); }

int64_t TaoTieCC::CountFood(const Value& entry) {
  int64_t count = 0;
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (item->item_id == entry["id"].Int() && !item->fuseLv) count += item->num;
  return count;
}

bool TaoTieCC::CanEatByIndex(int kind) const {
  if (GetEatTime(kind) <= 0 || !IsOpen(kind)) return false;
  for (const Value& entry : GetKind(kind)["itemList"])
    if (IsOffered(entry) && CountFood(entry) >= entry["count"].Int()) return true;
  return false;
}

bool TaoTieCC::CanEat() const {
  if (IsMax()) return false;
  for (int kind = 1; GetKind(kind); ++kind)
    if (CanEatByIndex(kind)) return true;
  return false;
}
