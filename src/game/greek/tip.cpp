// Grade and word of a character, and the characters on a totem.
#include "feature.h"
#include "game/greek/greek_cc.h"
#include "game/role/api.h"
#include "ui/equip/tip_section.h"

// Adds three sections and a button to item tips, each a static object with a filter that picks the
// kinds of items it applies to. The sections look up config rows by fields of tip.cfg and append
// lines to the tip; a missing row or name just leaves its lines out. The button works from the
// values in tip.param instead, and sends a request through GreekCC.
static const TipSection grade{-7, ItemKinds::GetIsGreek, [](TipText& tip) {
                                const Value cfg = Cfg("TianShuCfg")["allGrade"][tip.cfg->stype];
                                if (const Value name = cfg["suitTitle"])
                                  tip.Line(L("Greek.Quality", {C3b2Str(UInt2C3b(tip.cfg->color)), name}));
                              }};

static const TipSection word{60, ItemKinds::GetIsGreek, [](TipText& tip) {
                               // The point in 100. keeps the fraction: 150 gives 1.5, where
                               // integer division would give 1.
                               if (tip.cfg->shape) tip.Line(L("Greek.Plus", {tip.cfg->shape / 100.}));
                               const auto row = GreekCC::GetSuitCfgByID(tip.cfg->id);
                               if (!row) return;
                               tip.Title(row->title).Line(row->GetMembers(4));
                               if (!row->attrs_title.empty())
                                 tip.Line(WordColor(COLORSTR::GRAY, row->attrs_title));
                               tip.Attrs(row->attrs, COLORSTR::GRAY);
                             }};

static const TipSection inlaid{
    3, ItemKinds::GetIsTotem, [](TipText& tip) {
      const GreekCC::Chars& chars = GreekCC::Instance->GetChars(tip.cfg->stype, tip.IsOther());
      std::vector<TipText::Hole> places;
      Value sum = Value::NewTable();
      for (int slot = 1; slot <= GreekCC::SlotCount; ++slot) {
        // Empty slots get a hole too, so slot n is at index n - 1. With an open grade of 3, a
        // suitId of 2 leaves the slot closed and 3 opens it.
        places.push_back({chars[slot], tip.cfg->suitId >= GreekCC::GetOpenGrade(slot)});
        // 0 marks an empty slot, which has no item config to add.
        if (chars[slot])
          sum = CommonDataManagerApi::AddAttr(sum, ItemData::GetItemConfig(chars[slot])->staitcAttrs,
                                              tip.GetJob());
      }
      tip.Title(L("Greek.Inlaid")).Holes(places).Attrs(sum);
    }};

// The page passes the character's place.
static const TipAct take_off{{.place = 11,
                              .name = "Tip.BtnOff",
                              .from = EquipTip::FROM_NORMAL,
                              .kinds = ItemKinds::GetIsGreek,
                              .shows = [](const TipItem& tip) { return bool(tip.param["char"]); },
                              .run =
                                  [](const TipItem& tip) {
                                    GreekCC::Instance->SendTakeOff(int(tip.param["pos"].Int()),
                                                                   int(tip.param["char"].Int()));
                                  }}};
