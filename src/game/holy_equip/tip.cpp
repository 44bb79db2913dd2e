// Attributes that pieces of some lines have of their own.
#include "game/holy_equip/holy_equip_cc.h"
#include "game/role/api.h"
#include "ui/equip/tip_section.h"

// The attributes that a piece of the tiger has learnt, and free places for more.
static const TipSection learnt{
    38, ItemKinds::GetIsHolyTiger, [](TipText& tip) {
      // Grades too low to learn show no section at all, rather than a row of empty places.
      if (tip.cfg->stype < HolyEquipCC::GetTigerUpStage()) return;
      tip.Title(L("HolyEquip.Learnt"));
      const Value attrs = HolyEquipCC::GetTigerAttr(tip.item);
      for (int i = 1; i <= HolyEquipCmd::kMostLearnt; ++i) {
        // Places past the last learnt attribute give an empty row. A piece that has learnt one
        // shows a star on the first line and grey slots on the rest.
        const Value row = attrs[i] ? RoleApi::FormatRoleAttrStr(Value::List({attrs[i]}), true)[1] : Value();
        tip.Line(WordColor("f6e701", std::to_string(i)) + "{image;" +
                 ResPath::GetCommon1(row ? "ty_star" : "ty_star_slot") + ";20,22;0.65} " +
                 (row ? WordColor(COLORSTR::GREEN, row["type_str"].Str() + "+" + row["value_str"].Str())
                      : WordColor(COLORSTR::GRAY3, L("HolyEquip.NotLearnt"))));
      }
    }};

static const TipSection raised{39, ItemKinds::GetIsHolyBird, [](TipText& tip) {
                                 // Without attributes for its level, a piece gets no title either.
                                 if (const Value attrs = HolyEquipCC::GetBirdAttr(tip.item))
                                   tip.Title(L("HolyEquip.Raised")).Attrs(attrs);
                               }};

// Both functions read the slot from the tip without a check, so the tip must have one.
static const TipAct raise{
    {.place = 12,
     .name = "HolyEquip.Raise",
     .from = EquipTip::FROM_BAG_EQUIP,
     .kinds = ItemKinds::GetIsHolyBird,
     .reminds = [](const TipItem& tip) { return UpgradeLine::OfView("HolyBirdUp")->CanDo(*tip.GetSlot()); },
     .run =
         [](const TipItem& tip) {
           // HolyBirdUpView finds this under "slot" and chooses the place of the piece whose tip
           // was open.
           Feature::OpenFlushByDef("HolyBirdUp", 0, "slot", {{"pos", *tip.GetSlot()}, {"flushTime", 0.01}});
         }}};
