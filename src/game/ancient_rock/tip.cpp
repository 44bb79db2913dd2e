// Tips of pieces with stones, and of the stones themselves.
#include "core/growth.h"
#include "feature.h"
#include "game/ancient_rock/ancient_rock_cc.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/equip/tip_section.h"

namespace {

// A stage of the stones' suit, and by how many percent it strengthens them.
void Draw(TipText& tip, const SuitRow& row) {
  const Value rate = GetReached(AncientRockCC::GetCfg()["suitLists"], row.stage)["addPropRate"];
  tip.Draw(row);
  // Without a rate there is no line; with one it stays grey until the stage is done.
  if (rate.Num())
    tip.Line(WordColor(row.IsDone() ? COLORSTR::TU1 : COLORSTR::GRAY, L("AncientRock.Rate", {rate})));
}

const TipSection stones{
    24, ItemKinds::GetIsAncientType, [](TipText& tip) {
      // Stones belong to the slot and not to the item, so a piece shown without a slot has none to
      // draw.
      const auto slot = tip.GetSlot();
      if (!slot || !AncientRockCC::Instance) return;
      const auto piece = AncientRockCC::GetPieceOf(*slot);
      const AncientRockCC& cc = *AncientRockCC::Instance;
      if (!piece) return;
      std::vector<TipText::Hole> holes;
      Value sum = Value::NewTable();
      for (int pos = 1; pos <= RockHole::kHoles; ++pos) {
        const ItemPtr stone = cc.GetStone({*piece, pos}, tip.IsOther());
        // The grade of the piece shown decides whether a hole is open: with stype 2, a hole that
        // needs 3 is drawn closed.
        holes.push_back({stone ? int(stone->item_id) : 0,
                         tip.cfg->stype >= AncientRockCC::GetCfg()["openHole"][pos].Int(),
                         EquipLine::GetStage(stone)});
        if (stone)
          sum = CommonDataManagerApi::AddAttr(
              sum, ItemData::GetStaitcAttrs(ItemData::GetItemConfig(stone->item_id), tip.GetJob()),
              tip.GetJob());
      }
      tip.Title(L("AncientRock.Inlaid")).Holes(holes);
      // Holes are drawn even when empty, but attributes and suit need a stone that gives
      // something. The sum leaves out the suit's percentage, which Draw states in a line of its
      // own.
      if (sum.Empty()) return;
      tip.Attrs(sum);
      const Suit suit = cc.GetSuit(*piece, tip.IsOther());
      if (const auto row = suit.GetOfLevel(suit.GetStage())) Draw(tip, *row);
    }};

// Outside of a piece, a stone is the only one of its suit that counts.
const TipSection suit{56, ItemKinds::GetIsAncientRock, [](TipText& tip) {
                        if (!AncientRockCC::Instance) return;
                        const auto slot = tip.GetSlot();
                        // Piece 1 merely supplies the suit's rows here; which members count as
                        // reached is overwritten below.
                        const int piece = slot ? RockHole::OfSlot(*slot).piece : 1;
                        auto row =
                            AncientRockCC::Instance->GetSuit(piece, tip.IsOther()).GetOfLevel(tip.cfg->stype);
                        // A row of another stage is not drawn, since it would describe other
                        // stones than this one.
                        if (!row || row->stage != tip.cfg->stype) return;
                        // Members count from 0 and suitId from 1, so suitId 2 marks members[1] and
                        // clears the rest. With a slot the loop is skipped and the real state
                        // stays.
                        for (size_t i = 0; i < row->members.size() && !slot; ++i)
                          row->members[i].reached = int(i) + 1 == tip.cfg->suitId;
                        Draw(tip, *row);
                      }};

const TipSection next{
    2, ItemKinds::GetIsAncientRock, [](TipText& tip) {
      // Shows what the result of mixing would give. A stone that no row mixes gets no section.
      if (const Value row = AncientRockCC::GetMixCfg(tip.cfg->id))
        tip.Title(L("Tip.NextAttr"))
            .Attrs(ItemData::GetStaitcAttrs(ItemData::GetItemConfig(int(row["nItemId"].Int()))));
    }};

// Just opens the page; which stone the tip showed is not passed on.
const TipAct inlay{
    {.place = 10, .name = "Stone.BtnInlay", .kinds = ItemKinds::GetIsAncientRock, .run = [](const TipItem&) {
       Feature::OpenViewByDef("AncientRock");
     }}};

const TipAct mix{{.place = 30,
                  .name = "AncientRock.BtnMix",
                  .kinds = ItemKinds::GetIsAncientRock,
                  .shows = [](const TipItem& tip) { return bool(AncientRockCC::GetMixCfg(tip.cfg->id)); },
                  .run =
                      [](const TipItem& tip) {
                        // The button shows just for stones with a mix row, so the row exists here.
                        // With 2 stones where 3 are needed, the player gets a message and nothing
                        // is sent.
                        const int64_t needs = AncientRockCC::GetMixCfg(tip.cfg->id)["needCount"].Int();
                        if (tip.item->num < needs)
                          return SysMsgApi::ErrorRemind(L("AncientRock.NeedCount", {needs, tip.cfg->name}));
                        AncientRockCC::Instance->SendMix(tip.item->series);
                      }}};

const TipLook look{ItemKinds::GetIsAncientRock, [](const TipItem& tip) {
                     // The model is looked up by the stone's place first and its stage second.
                     const Value model = AncientRockCC::GetCfg()["model"][tip.cfg->suitId][tip.cfg->stype];
                     return ResPath::GetAncientRockAnimPath(int(model["id"].Int()));
                   }};

}  // namespace
