/*
 * Keeps the level of each footprint and the one that is worn as the server reports them, and works
 * out the next step of each. The full list is asked for when the main role's data arrives at
 * login, and its answer replaces both. Init gives GetUpgrade to the upgrade line, which also sends
 * the raise; the new level comes back in a message of its own.
 */
#include "game/dress/dress_footprint_cc.h"

#include "game/dress/types.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"

void DressFootprintCC::RegisterAllProtocols() {
  RegisterProtocol(FootprintCmd::kRaised, ups_,
                   [this](int, int index, int level, int64_t) { levels_.Set(index, level); });
  RegisterProtocol(FootprintCmd::kAll, ups_, [this](int, const List<FootprintCmd::Footprint>& all) {
    levels_ = {};
    worn_ = 0;
    for (const FootprintCmd::Footprint& one : all) {
      levels_.Set(one.index, one.level);
      if (one.is_worn) worn_ = one.index;
    }
  });
  // Taking off counts only for the footprint worn now, so a message about an earlier one can't
  // clear its successor.
  RegisterProtocol(FootprintCmd::kWorn, [this](int, int index, int is_worn) {
    if (is_worn)
      worn_ = index;
    else if (worn_ == index)
      worn_ = 0;
    FlushOpenByDef("Dress#Ext#Footprint");
  });
}

void DressFootprintCC::Init() {
  BaseProtocol::Init();
  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = int(Cfg("FootprintCfg")["listCount"].Int()),
                          .next = [this](int index) { return std::vector{GetUpgrade(index)}; },
                          .send = [this](const Upgrade& up, bool) { SendLevelup(up.slot); },
                          .views = {"Dress#Ext#Footprint"},
                          .remind = "DressFootprint",
                          .raises = true});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQuery));
}

Upgrade DressFootprintCC::GetUpgrade(int index) const {
  constexpr int kTop = 21;
  const Value levels = GetFootprintCfg(index)["levelAttrs"];
  const int level = levels_[index];
  // At level 21 `next` stays empty, and with it the next attributes and the price.
  const Value next = level < kTop ? levels[level + 1] : Value();
  Upgrade up{.slot = index, .level = level + 1, .way = 67};
  up.name = ItemData::GetItemConfig(GetItem(index))->name;
  // Level 0 has no attributes yet, so the first ones are shown multiplied by 0.
  up.attrs = level ? levels[level]["attrs"] : CommonDataManagerApi::MulAtt(next["attrs"], 0);
  up.next_attrs = next["attrs"];
  up.price = Cost::FirstOf(next["consume"]);
  if (!level) up.to = ItemData::ToItem(GetItem(index));  // see DressCC::GetUpgrade
  if (!up.IsTop() && !up.CanDo()) up.lack = L("Dress.Lack", {Cost(up.price).GetMissing()});
  return up;
}
