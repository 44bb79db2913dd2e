/*
 * Builds the equipment lines for dragon pieces: the role's own, those of a browsed role, and the
 * ring wraiths beside each. A line reaches its data through functions in its configuration, so the
 * same suit code serves both roles once it is given the right source of worn pieces. Requests to
 * wear or take off go to Ancient, and its equip event brings the own line up to date.
 */
#include "game/tu_long_equip/tu_long_equip_cc.h"

#include "game/ancient/api.h"
#include "game/browse/api.h"
#include "game/recycle/api.h"
#include "game/ring_wraith/api.h"
#include "game/role/api.h"
#include "game/tu_long_equip/api.h"

using enum ItemKinds::ItemType;

namespace {

struct DragonLine : EquipLine {
  using EquipLine::EquipLine;
  bool HasPlus() const override { return false; }  // like those of real-ancient and fly-up pieces
  // A slot that the page does not offer gets no dot, even if the bag holds a fitting piece.
  bool HasDot(int slot) const override { return Offers(slot) && EquipLine::HasDot(slot); }
  void Press(int slot) override {
    // An empty slot that is not offered ignores the press, while a worn piece can still be looked
    // at.
    if (GetWorn(slot) || Offers(slot)) EquipLine::Press(slot);
  }
  // The condition is only for the button in tips: the window always melts them.
  std::vector<Act> GetActs(const ItemPtr& item, std::optional<int> slot) const override {
    std::vector<Act> acts = EquipLine::GetActs(item, slot);
    if (!GameCondMgr::Instance->GetValue("CondId347")) std::erase(acts, Act::Resolve);
    return acts;
  }

 private:
  // Rare pieces are put on from the bag, and so are all pieces until the page opens.
  static bool Offers(int slot) {
    return slot < TuLongEquipCC::kHat && GameCondMgr::Instance->GetValue("CondId303");
  }
};

}  // namespace

void TuLongEquipCC::Init() {
  Feature::Init();
  // These look the slot up at each call, so lines and suits built once here keep showing the
  // present state.
  const Worn mine = [](int slot) { return Ancient::GetSlotData(slot); },
             theirs = [](int slot) { return BrowseApi::GetSlotData(slot); };
  EquipLine::Config common{.kinds = {{itTuLongEquipWeapon, itTuLongEquipShoes},
                                     itGodHat,
                                     itGodShield,
                                     itDragonHeart,
                                     itDragonSoul},
                           .slots = [](const ItemCfg& cfg) { return Ancient::GetSlotsFor(cfg.type); },
                           .name = &GetSlotName};
  // Copied before anything that belongs to one role is set, so requests and pages of the own line
  // do not reach the browsed one.
  EquipLine::Config own = common;
  own.worn = mine;
  // An empty text means that nothing is lacking; any other is the reason for refusal.
  own.lack = [](int slot, const ItemCfg&) { return CanShow(slot) ? "" : L("TuLongEquip.NotYet"); };
  own.wear = [](int slot, const Series& item) { Ancient::SendDressReq(slot, item); };
  own.off = [](int slot) { Ancient::SendOffReq(slot); };
  own.rank = &EquipLine::GetStage;  // refinement stays in the slot
  own.suits = MakeSuits(mine);
  own.page = "Role#RoleInfoList#TuLongEquip";
  // Pieces go to this page while their own is closed, so they can be worn before it opens.
  own.early_page = "Role#RoleInfoList#RealAncient";
  own.choose = "TuLongEquipChoose";
  own.suit = "TuLongEquipSuit";
  own.resolve = "TuLongEquipResolve";
  own.no_dots_abroad = true;
  own.gains = [](const ItemCfg& cfg) {  // none for rare pieces
    return ItemKinds::GetIsAncientRareDragonType(cfg.type) ? RecycleApi::GetAwards(cfg.id) : Value();
  };
  line_ = New<DragonLine>(std::move(own));
  common.worn = theirs;
  common.suits = MakeSuits(theirs);
  common.page = "Browse#Equip#TuLongEquip";
  seen_ = New<EquipLine>(std::move(common));
  // The inner functions copy `others`, because the line keeps them after this call has ended.
  auto make_wraiths = [this](bool others) {
    return New<EquipLine>(
        EquipLine::Config{.worn = [others](int ring) { return RingWraith::GetVo(ring, others); },
                          .whose = others ? EquipTip::FROM_BROWSE_ROLE : EquipTip::FROM_NORMAL,
                          .name = [](int ring) { return Language("RingWraith")["Name"][ring].Str(); }});
  };
  wraiths_ = make_wraiths(false);
  seen_wraiths_ = make_wraiths(true);
  // Comes after line_ is made, as the handler uses it without a check.
  Bind(Ancient::EventEquip, [this] { line_->OnChange(); });
}

bool TuLongEquipCC::CanShow(int slot) {
  constexpr int kMerges = 5;
  // Hat and shield need five mergers: at four they are still refused. Slots below the hat are
  // always shown, and those left over depend on the condition.
  if (slot == kHat || slot == kShield) return GetCombindCount() >= kMerges;
  return slot < kHat || GameCondMgr::Instance->GetValue("CondId566");
}

// The first piece for a slot, which may depend on the sex; "": the table names none.
static std::string GetFirstName(const Value& suit, int slot) {
  // With more than one list, the role's sex picks it: 0 takes the first and 1 the second. A single
  // list serves both.
  const Value lists = suit["itemList"], items = lists[lists.Count() > 1 ? RoleApi::GetRoleSex() + 1 : 1];
  int place = 0;
  // Positions and items run in parallel. If posList is 22, 23 and the slot is 23, place reaches 2
  // and items[2] gives the name. A position without an item is passed over.
  for (const Value& pos : suit["posList"])
    if (++place; pos.Int() == slot && items[place]) return ItemData::GetItemName(int(items[place].Int()));
  return "";
}

std::vector<Suit> TuLongEquipCC::MakeSuits(const Worn& worn) {
  std::vector<Suit> suits;
  // Callers find suits by index, so the order matters: these three come first, then the two rare
  // pairs.
  for (const char* name : {"WeapDressSuit", "AttackSuit", "DefenseSuil"}) {
    const Value cfg = Cfg("DragonSuitCfg")[name];
    Suit suit{.rows =
                  [cfg] {  // none before so many merges
                    // Asked anew at each call, so the suit appears as soon as the count is
                    // reached. With a combineCount of 3, two mergers give an empty table and three
                    // give the rows.
                    return cfg["combineCount"].Int() <= GetCombindCount() ? cfg["lvCfg"] : Value::NewTable();
                  },
              .level = [worn](int slot) { return EquipLine::GetStage(worn(slot)); },
              .name =
                  [worn, cfg](int slot, int) {
                    // The worn piece names the slot. An empty slot takes the name of the first
                    // piece that fits, or failing that its own.
                    if (const ItemPtr item = worn(slot)) return ItemData::GetItemName(int(item->item_id));
                    const std::string first = GetFirstName(cfg, slot);
                    return first.empty() ? GetSlotName(slot) : first;
                  },
              .title = [title = cfg["title"].Str()](int stage) { return GetTitle(title, stage); },
              .attrs = [](const Value& row) { return row; }};
    for (const Value& slot : cfg["posList"]) suit.slots.push_back(int(slot.Int()));
    suit.skill = [cfg](const Value&, int stage) {
      // A stage without a row of its own, such as 0 where the table starts at 1, shows the values
      // of the first row.
      const Value row = cfg["skilLvCfg"][stage] ? cfg["skilLvCfg"][stage] : cfg["skilLvCfg"][1];
      return SuitRow::Skill{cfg["skillName"].Str(), Format(cfg["skillDesc"].Str(), {row["showRate"]}),
                            ResPath::GetCommon1("tu_long_skill" + cfg["skillIcon"].Str()), stage};
    };
    suit.counted_in_tips = Suit::Worn;
    suit.greys = false;
    suits.push_back(std::move(suit));
  }
  // The two buffs keep their values on different scales: 0.15 times 100 and 1500 times 0.01 both
  // read as 15 in the text.
  suits.push_back(MakeRareSuit(worn, kHat, "GodHatVizardSuit", "Hat", 100));
  suits.push_back(MakeRareSuit(worn, kHeart, "ZhuDragonSuit", "Soul", 0.01));
  return suits;
}

// Of two rare pieces. Its skill has the value of a buff, times `percent`.
Suit TuLongEquipCC::MakeRareSuit(const Worn& worn, int first, Name table, const std::string& texts,
                                 double percent) {
  // The short name selects a family of texts: Hat leads to TuLongEquip.HatSuit, HatSkill and
  // HatDesc. It also decides the picture below.
  const std::string key = "TuLongEquip." + texts;
  return {.rows = [table] { return Cfg(table)["suitList"]; },
          .slots = {first, first + 1},
          .level = [worn](int slot) { return EquipLine::GetStage(worn(slot)); },
          .name = [](int slot, int) { return GetSlotName(slot); },
          .item = [](const Value& row, int slot) { return Ancient::FindFor(row["itemList"][1], slot); },
          .title = [key](int stage) { return GetTitle(L(key + "Suit"), stage); },
          .skill =
              [key, texts, percent](const Value& row, int stage) {
                // Chance and duration come from the suit's skill, but the strength is kept with
                // the buff, so the description needs both tables.
                const Value skill = row["skill"], buff = GlobalFunc::GetBuffCfg(int(skill["nBuffId"].Int()));
                return SuitRow::Skill{
                    L(key + "Skill"),
                    L(key + "Desc", {skill["nRate"], buff["value"].Num() * percent, skill["nTime"]}),
                    ResPath::GetCommon2(texts == "Hat" ? "hat_shield_skill" : "soul_heart_skill"), stage};
              },
          .counted_in_tips = Suit::AndItself};
}

std::string TuLongEquipCC::GetSlotName(int slot) {
  // The list of names counts from 1, so kFirst reads entry 1 and the slot after it entry 2.
  return Language("TuLongEquip")["SlotName"][slot - kFirst + 1].Str();
}

std::string TuLongEquipCC::GetTitle(const std::string& suit, int stage) {
  return L("TuLongEquip.Suit", {suit, GlobalFunc::GetChinese(stage)});
}

// Fills the port in api.h, so other modules can ask for the animation without including this
// class.
PROVIDE(TuLongEquip::GetItemMovie, TuLongEquipCC::GetItemMovie);
