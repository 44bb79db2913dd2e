// Tips of golden equipment: the level of its slot, and the buttons for soul stones.
#include "game/equipment/api.h"
#include "game/golden_equip/golden_equip_cc.h"
#include "game/golden_equip/strength_cc.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/tip_section.h"

namespace {

// The slot the tip was opened for goes first. Without one, the first slot that the line names for
// this piece stands in, and then only the level on the item itself can count.
const TipSection strength{17, ItemKinds::GetIsGoldenEquip, [](TipText& tip) {
                            // A piece from a chat link has its level with it.
                            const int slot = tip.GetSlot().value_or(tip.GetLine()->GetSlots(*tip.cfg)[0]);
                            // A level above 0 on the item wins over that of the slot.
                            int level = tip.item->strengthen_level;
                            if (!level && tip.GetSlot())
                              level = GoldenEquipStrengthCC::Instance->GetLevel(slot, tip.IsOther());
                            // Level 0 adds neither title nor attributes, so an unstrengthened
                            // piece has no such section.
                            if (level)
                              tip.Title(L("Equipment.StrengthAttr", {Qianghua::FormatLevStr(level)}))
                                  .Attrs(GoldenEquipStrengthCC::GetStrengthenAttrCfg(slot, level));
                          }};

// Shows the holes of the slot and one sum of what all stones in them give.
const TipSection souls{
    18,
    {ItemKinds::itSamsara, {ItemKinds::itGoldenEquipWeapon, ItemKinds::itGoldenEquipShoes}},
    [](TipText& tip) {
      const auto slot = tip.GetSlot();
      // Stones are looked up by slot, so a piece without one has nothing to list.
      if (!slot || !GameCondMgr::Instance->GetValue("CondId48")) return;
      // Slot numbers alone don't tell the two families apart, so the type goes along with the slot
      // in the lookup.
      const auto type =
          ItemKinds::GetIsGoldenEquip(tip.cfg->type) ? GoldenEquipCC::OfGolden : GoldenEquipCC::OfSamsara;
      std::vector<TipText::Hole> holes;
      Value sum = Value::NewTable();
      for (const auto& soul : GoldenEquipCC::Instance->GetSouls({type, *slot, tip.item}, tip.IsOther())) {
        holes.push_back({soul.item_id, soul.is_open});
        // An item id of 0 is a hole without a stone: it is still drawn, but has no config to add.
        if (soul.item_id)
          sum = CommonDataManagerApi::AddAttr(sum, ItemData::GetItemConfig(soul.item_id)->staitcAttrs,
                                              tip.GetJob());
      }
      if (!holes.empty()) tip.Title(L("GoldenEquip.Souls")).Holes(holes).Attrs(sum);
    }};

// The next stone, and how many of these make one.
const TipSection next_stone{
    2, ItemKinds::GetIsHolySoul, [](TipText& tip) {
      // A stone that can't be mixed further has no row and so gets no section.
      const Value row = GoldenEquipCC::GetMixCfg(tip.cfg->id);
      if (!row) return;
      const ItemCfgPtr next = ItemData::GetItemConfig(int(row["nItemId"].Int()));
      tip.Title(L("GoldenEquip.NextSoul", {row["needCount"], next->name})).Attrs(next->staitcAttrs);
    }};

// Opens the page without handing over the stone.
const TipAct inlay{{.place = 10,
                    .name = "GoldenEquip.BtnInlay",
                    .kinds = ItemKinds::GetIsHolySoul,
                    .run = [](const TipItem&) { Feature::OpenViewByDef("Samsara#GoldenInlay"); }}};

void Mix(const TipItem& tip) {
  const int64_t needs = GoldenEquipCC::GetMixCfg(tip.cfg->id)["needCount"].Int();
  // Only the stack of this tip counts: if 3 are needed and it holds 2, the player gets a message
  // and nothing is sent.
  if (tip.item->num < needs)
    return SysMsgApi::ErrorRemind(L("AncientRock.NeedCount", {needs, tip.cfg->name}));
  GoldenEquipCC::Instance->SendSoulMix(tip.item->series);
}
// The button shows only for stones with a mix row, which is where Mix reads needCount.
const TipAct mix{{.place = 11,
                  .name = "GoldenEquip.BtnMix",
                  .kinds = ItemKinds::GetIsHolySoul,
                  .shows = [](const TipItem& tip) { return bool(GoldenEquipCC::GetMixCfg(tip.cfg->id)); },
                  .run = &Mix}};

// An inlaid stone: the page passes its hole.
bool IsInlaid(const TipItem& tip) { return bool(tip.param["hole"]); }
const TipAct take_out{{.place = 10,
                       .name = "Tip.BtnOff",
                       .from = EquipTip::FROM_NORMAL,
                       .kinds = ItemKinds::GetIsHolySoul,
                       .shows = &IsInlaid,
                       .run = [](const TipItem& tip) {
                         // Taking out is an inlay with an empty series for the same type, slot and
                         // hole.
                         GoldenEquipCC::Instance->SendInlay(GoldenEquipCC::SoulType(tip.param["type"].Int()),
                                                            int(tip.param["slot"].Int()),
                                                            int(tip.param["hole"].Int()), Series());
                       }}};
// Needs an open hole as well as a stone in it, and hands the whole param on, so that the choice is
// for the same hole.
const TipAct change{{.place = 11,
                     .name = "Tip.BtnChange",
                     .from = EquipTip::FROM_NORMAL,
                     .kinds = ItemKinds::GetIsHolySoul,
                     .shows = [](const TipItem& tip) { return IsInlaid(tip) && tip.param["open"]; },
                     .run =
                         [](const TipItem& tip) {
                           Feature::OpenFlushByDef("GoldenEquipChooseSoul", 0, "param", tip.param);
                         }}};

}  // namespace
