#include "game/zhuling/zhuling_cc.h"

#include "core/growth.h"
#include "game/browse/api.h"
#include "game/equip/api.h"
#include "game/popup/api.h"

void ZhuLingCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Equip;
  RegisterProtocol(53, [this](MsgReader& in) {
    const int slot = in.UChar();
    list.Set(slot + 1, in.UShort());
    PlayEffectOnceNew(175);
    ups->OnChange();
  });
  RegisterProtocol(54, [this](MsgReader& in) {
    const List<int> levels = ReadLevels(in);
    for (int slot = 1; slot <= int(levels.Count()); ++slot) list.Set(slot, levels[slot]);
    ups->OnChange();
  });
  RegisterProtocol(55, [this](MsgReader& in) {
    const int64_t role_id = in.UInt();
    const List<int> levels = ReadLevels(in);
    if (role_id == browsed_) otherList = levels;
  });
  RegisterProtocol(56, [](MsgReader& in) {
    if (in.UChar() == 1) PopupApi::DelayShowSpecial("ZhuLing");
  });
}

void ZhuLingCC::Init() {
  BaseProtocol::Init();
  ups = New<UpgradeLine>(
      UpgradeLine::Config{.count = kSlots,
                          .next = [this](int place) { return std::vector{GetUpgrade(place - 1)}; },
                          .send = [this](const Upgrade& up, bool) { SendZhuLing(up.slot - 1, false); },
                          .views = {"Equipment#ZhuLing"},
                          .remind = "ZhuLing"});
  Bind(EquipApi::CHANGE_ONE_EQUIP, [this] { ups->OnChange(); });
  Bind(BrowseApi::EventBrowse, ON(BrowsePlayer));
}

List<int> ZhuLingCC::ReadLevels(MsgReader& in) {
  List<int> levels;
  for (int count = in.UChar(); count > 0; --count) levels.Push(in.UShort());
  return levels;
}

void ZhuLingCC::BrowsePlayer(int64_t role_id, int server_id) {
  otherList.Clear();
  browsed_ = role_id;
  SendProto(55, UInt(role_id), Short(server_id));
}

// --- levels ---

Value ZhuLingCC::GetAttrCfg(int slot, int level) {
  return GrownLevel(Cfg("EquipZhuLingCfg"), slot + 1, std::max(level, 1))["props"];
}

std::string ZhuLingCC::FormatLv(int level, bool plus) {
  const auto [stage, star] = GlobalFunc::GetStageStar(level, false, StarCount);
  const Value tail = Cfg("EquipZhuLingCfg")["StarTail"][stage];
  return (plus ? "+" : "") + (tail ? std::to_string(star) + tail.Str() : std::to_string(level));
}

std::string ZhuLingCC::GetLvColor(int level) {
  constexpr int kMost = 6;
  return C3b2Str(ITEM_COLOR[std::min(GlobalFunc::GetStageStar(level, false, StarCount).stage, kMost)]);
}

int ZhuLingCC::GetSlotLimit(int slot) {
  const Value cfg = Cfg("EquipZhuLingCfg");
  return int(cfg["limits"][slot + 1].Int(cfg["limitEquiplv"].Int()));
}

Upgrade ZhuLingCC::GetUpgrade(int slot) const {
  const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
  const bool good = IsGoodEnough(slot, worn);
  const int level = good ? GetVo(slot) : 0;
  const std::string name = Language("Role")["EquipNameRole2"][slot + 1].Str();
  Upgrade up = Upgrade::OfGrowth(Cfg("EquipZhuLingCfg"), slot + 1, level);
  up.name = name + "  " + FormatLv(level);
  up.from = good ? worn : nullptr;
  up.to = good ? worn : ItemData::ToItem(EquipApi::GetExample(slot, GetSlotLimit(slot)));
  if (!good) {
    up.lack = L("ZhuLing.Tip8", {GlobalFunc::GetChinese(GetSlotLimit(slot)), name});
    up.price = {};
  }
  up.ways = {128, 35};
  return up;
}
