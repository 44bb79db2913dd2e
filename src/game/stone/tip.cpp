// Buttons in the tips of gems, and the gems of a slot in the tip of the piece worn there.
#include "game/browse/api.h"
#include "game/role/api.h"
#include "game/stone/stone_ctrl.h"
#include "ui/equip/tip_section.h"

namespace {

// StoneView puts the slot and place into the tip of a set gem; both count from 1, as the requests
// expect.
int SlotOf(const TipItem& tip) { return int(tip.param["equip_slot"].Int()); }
int PlaceOf(const TipItem& tip) { return int(tip.param["stone_slot"].Int()); }

const TipAct inlay{
    {.place = 10, .name = "Stone.BtnInlay", .kinds = ItemKinds::GetIsStone, .run = [](const TipItem&) {
       Feature::OpenViewByDef("Equipment#Stone");
     }}};
const TipAct compound{
    {.place = 10, .name = "Stone.BtnMix", .from = EquipTip::FROM_BAG_STONE, .run = [](const TipItem&) {
       // The list of gems closes only if the mixing page did open; otherwise the player keeps the
       // list.
       if (Feature::OpenViewByDef("Equipment#StoneMix")) Feature::CloseViewByDef("StoneChoose");
     }}};
const TipAct take_off{
    {.place = 10, .name = "Tip.BtnOff", .from = EquipTip::FROM_EQUIP_STONE, .run = [](const TipItem& tip) {
       // Clears a wish to change that may be left from an earlier press; otherwise the answer to
       // this request would open the chooser.
       Feature::FlushOpenByDef("Equipment#Stone", 0, "change", {{"on", false}});
       StoneCtrl::SendEquipUnloadStoneReq(SlotOf(tip), PlaceOf(tip));
     }}};
// Sends the same request as take_off. The difference is the flag set on the page beforehand, which
// makes it open the chooser when the gem is out.
const TipAct change{
    {.place = 11,
     .name = "Tip.BtnChange",
     .from = EquipTip::FROM_EQUIP_STONE,
     .reminds =
         [](const TipItem& tip) { return StoneCtrl::Instance->hasBestStone(SlotOf(tip), PlaceOf(tip)); },
     .run =
         [](const TipItem& tip) {
           // Must come before the request, so that the page knows of the wish when the answer
           // arrives.
           Feature::FlushOpenByDef("Equipment#Stone", 0, "change", {{"on", true}});
           StoneCtrl::SendEquipUnloadStoneReq(SlotOf(tip), PlaceOf(tip));
         }}};

// The attributes of the next level.
const TipSection next{2, ItemKinds::GetIsStone, [](TipText& tip) {
                        // Looks for the recipe that uses this gem as its material and shows the
                        // attributes of what it makes. The first match ends the search; a gem that
                        // no recipe uses gets no section.
                        for (const Value& group : Cfg("StoneCombinCfg"))
                          for (const Value& recipe : group["allStone"])
                            if (recipe["consume"][1]["id"].Int() == tip.cfg->id)
                              return void(tip.Title(L("Tip.NextAttr"))
                                              .Attrs(ItemData::GetStaitcAttrs(
                                                  ItemData::GetItemConfig(int(recipe["nItemId"].Int())))));
                      }};

const TipSection gems{
    23, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      // This slot counts from 0. BrowseApi takes it as it is, while the controller's list starts
      // at 1, hence the + 1: slot 0 here is slot 1 there.
      const auto slot = tip.GetSlot();
      // Another player's gems come from BrowseApi, so only the player's own piece needs the
      // controller.
      if (!slot || !(tip.IsOther() || StoneCtrl::Instance)) return;
      // The map sorts the lines by kind, so their order does not depend on which place holds which
      // gem.
      std::map<int, std::string> lines;  // by kind
      for (int place = 1; place <= StoneCtrl::kPlaces; ++place) {
        const int id = tip.IsOther() ? BrowseApi::GetStone(*slot, place)
                                     : int(StoneCtrl::Instance->GetInfoBySlot(*slot + 1)[place].item_id);
        if (id <= 0) continue;
        const ItemCfgPtr gem = ItemData::GetItemConfig(id);
        // Formatted for the job that the tip reports, and only the first attribute is shown for
        // each gem.
        const Value attr = RoleApi::FormatAttrOfJob(ItemData::GetStaitcAttrs(gem), tip.GetJob())[1];
        lines[gem->suitId] = "{image;" + ResPath::GetItem(gem->icon) + ";26,26;0.4}" +
                             WordColor(COLORSTR::BLUE, gem->name) + "  " +
                             WordColor(COLORSTR::TU1, attr["type_str"].Str() + "：") +
                             WordColor(COLORSTR::WHITE_1, attr["value_str"].Str());
      }
      // Leaves before the title, so a piece in a slot without gems gets no empty section.
      if (lines.empty()) return;
      tip.Title(L("Stone.Inlaid"));
      for (const auto& [kind, line] : lines) tip.Line(line);
    }};

}  // namespace
