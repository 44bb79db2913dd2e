/*
 * Keeps a level for each handed-down slot and derives from it the attributes, the power and the
 * next upgrade step. `ups` gets each slot's step from GetNext and sends the request to raise it.
 * Levels change only when the server's messages reach SetLevels or SetLevel, which then notify
 * `ups`. The view at the end adds the slot's picture and the total power to the common upgrade
 * panel.
 */
#include "game/equip/chuan_shi.h"

#include "game/ancient/api.h"
#include "game/equip/types.h"
#include "game/role/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/stage_place.h"

void ChuanShi::Init() {
  BaseData::Init();
  ups = New<UpgradeLine>(UpgradeLine::Config{.count = kSlots,
                                             .next = [this](int slot) { return std::vector{GetNext(slot)}; },
                                             .send =
                                                 [](const Upgrade& up, bool) {
                                                   CSChuanShiOptReq request;
                                                   request.opt_type = CSChuanShiOptReq::UP_LEVEL;
                                                   // Slots count from 1 here but from 0 in the
                                                   // messages: slot 1 is sent as 0, and SetLevel adds
                                                   // the 1 back.
                                                   request.slot = up.slot - 1;
                                                   request.EncodeAndSend();
                                                 },
                                             .views = {"ChuanShi"},
                                             .remind = "ChuanShiCanUp",
                                             .raises = true});
}

Value ChuanShi::GetAttrs(int slot, int level) {
  // Level 0 reads the row of level 1 and multiplies it by 0, so no row 0 is looked up.
  const Value row = GetHandedDown(slot)[std::max(level, 1)];
  return CommonDataManagerApi::MulAtt(row["props"], level > 0 ? GetHandedDownFactor(row) : 0);
}

int64_t ChuanShi::GetPower() const {
  int64_t power = 0;
  for (int slot = 1; slot <= kSlots; ++slot)
    power += CommonDataManagerApi::GetAttrSetScore(GetAttrs(slot, levels_[slot]), 1);
  return power;
}

Upgrade ChuanShi::GetNext(int slot) const {
  const int level = levels_[slot];
  Upgrade up{.slot = slot, .level = level + 1};
  up.name = Language("Role")["EquipName"][slot].Str() + "  " + std::to_string(level) + "级";
  up.attrs = GetAttrs(slot, level);
  // At the last configured level there is no next row, so `next_attrs` and `price` stay unset.
  // With 3 rows, level 2 still gets the attributes of level 3, while level 3 returns here.
  if (level >= int(GetHandedDown(slot).Count())) return up;
  up.next_attrs = GetAttrs(slot, level + 1);
  up.price = Value::List({GetHandedDownPrice(slot, level)});
  return up;
}

void ChuanShi::SetLevels(const SCChanShiInfo& info) {
  // The smaller count keeps both the message's list and the slots within range.
  for (int slot = 1; slot <= std::min(kSlots, int(info.equip_list.size())); ++slot)
    levels_.Set(slot, info.equip_list[size_t(slot) - 1].level);
  ups->OnChange();
}

void ChuanShi::SetLevel(const SCChuanShiUpResult& result) {
  if (result.slot < kSlots) levels_.Set(result.slot + 1, result.level);
  ups->OnChange();
}

class ChuanShiView : public CommonUpView {
  void InitSkin() override { config_tab = {{"chuan_shi_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CommonUpView::LoadCallBack(index, loaded_times);
    StagePlace(N("imgSlot").As()).Light({-75, -75, 150, 150});
  }
  void OnChoose(const Upgrade& up) override { N("imgSlot").SetImage(Ancient::GetBigImage(up.slot - 1)); }
  void FlushPanel() override {
    CommonUpView::FlushPanel();
    N("labPower").SetText(L("ChuanShi.Power", {ChuanShi::Instance->GetPower()}));
  }
};
VIEW("ChuanShi", ChuanShiView);
