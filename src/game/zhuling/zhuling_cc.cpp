#include "game/zhuling/zhuling_cc.h"

#include "game/browse/api.h"
#include "game/popup/api.h"
#include "net/read_list.h"

void ZhuLingCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Equip;
  RegisterProtocol(53, [this](MsgReader& in) {
    const int slot = in.UChar();
    line->Set(slot, in.UShort());
    line->OnChange();
    PlayEffectOnceNew(175);
  });
  RegisterProtocol(54, line, [this](MsgReader& in) {
    int slot = 0;
    for (int level : ReadList<UShort>(in)) line->Set(slot++, level);
  });
  RegisterProtocol(55, [this](MsgReader& in) {
    const int64_t role_id = in.UInt();
    otherList.Answer(role_id, ReadList<UShort>(in));
  });
  RegisterProtocol(56, [](MsgReader& in) {
    if (in.UChar() == 1) PopupApi::DelayShowSpecial("ZhuLing");
  });
}

void ZhuLingCC::Init() {
  BaseProtocol::Init();
  line = New<SlotLine>(SlotLine::Config{.table = "EquipZhuLingCfg",
                                        .send = [this](int slot, int) { SendZhuLing(slot); },
                                        .refine =
                                            [](Upgrade& up) {
                                              up.name = Language("Role")["EquipNameRole2"][up.slot].Str() +
                                                        "  " + FormatLv(up.level - 1);
                                            },
                                        .page = "Equipment#ZhuLing",
                                        .remind = "ZhuLing",
                                        .ways = {128, 35}});
  Bind(BrowseApi::EventBrowse, ON(BrowsePlayer));
}

// --- levels ---

std::string ZhuLingCC::FormatLv(int level, bool plus) {
  const auto [stage, star] = GlobalFunc::GetStageStar(level, false, StarCount);
  const Value tail = Cfg("EquipZhuLingCfg")["StarTail"][stage];
  return (plus ? "+" : "") + (tail ? std::to_string(star) + tail.Str() : std::to_string(level));
}

std::string ZhuLingCC::GetLvColor(int level) {
  constexpr int kMost = 6;
  return C3b2Str(ITEM_COLOR[std::min(GlobalFunc::GetStageStar(level, false, StarCount).stage, kMost)]);
}
