#include "game/dress/dress_footprint_cc.h"

#include "core/growth.h"
#include "game/role/api.h"

void DressFootprintCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Dress;
  RegisterProtocol(5, ups, [this](MsgReader& in) {
    in.UChar();  // the kind, here and below
    const int index = in.UChar();
    levels.Set(index, in.UChar());
    in.UInt();  // no footprint ends
  });
  RegisterProtocol(6, ups, [this](MsgReader& in) {
    in.UChar();
    levels = {};
    worn = 0;
    for (int count = in.UChar(); count > 0; --count) {
      const int index = in.UChar();
      levels.Set(index, in.UChar());
      if (in.UChar()) worn = index;
      in.UInt();
    }
  });
  RegisterProtocol(7, [this](MsgReader& in) {
    in.UChar();
    const int index = in.UChar();
    if (in.UChar())
      worn = index;
    else if (worn == index)
      worn = 0;
    FlushOpenByDef("Dress#Ext#Footprint");
  });
}

void DressFootprintCC::Init() {
  BaseProtocol::Init();
  ups = New<UpgradeLine>(
      UpgradeLine::Config{.count = int(Cfg("FootprintCfg")["list"].Count()),
                          .next = [this](int index) { return std::vector{GetUpgrade(index)}; },
                          .send = [this](const Upgrade& up, bool) { SendLevelup(up.slot); },
                          .views = {"Dress#Ext#Footprint"},
                          .remind = "DressFootprint"});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQuery));
}

Upgrade DressFootprintCC::GetUpgrade(int index) const {
  const Value cfg = GetCfg(index);
  const int level = levels[index];
  const Value now = GrownLevel(cfg, level), next = GrownLevel(cfg, level + 1);
  Upgrade up{.slot = index, .level = level + 1};
  up.name = ItemData::GetItemConfig(int(cfg["item"].Int()))->name;
  up.attrs = now ? now["props"] : CommonDataManagerApi::MulAtt(next["props"], 0);
  up.next_attrs = next["props"];
  up.price = next["consume"];
  return up;
}
