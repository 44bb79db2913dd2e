// Sections in the tips of all items.
#include "core/attribute_type.h"
#include "core/config_manager.h"
#include "core/time_util.h"
#include "game/boss/api.h"
#include "game/exchange/api.h"
#include "game/role/api.h"
#include "game/tip/tip_ctrl.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/tip_section.h"
#include "ui/item/item_badge.h"

namespace {

using Kinds = ItemKinds;
constexpr Kinds::Set kAll{{0, 447}};

std::string_view OrRed(bool fine, std::string_view usual) { return fine ? usual : COLORSTR::RED; }

// Type, slot and conditions of the item on one line. Conditions that the role doesn't meet are red.
void WriteHead(TipText& tip) {
  const RoleData& role = *RoleData::Instance;
  const Value common = Language("Common");
  const int id = tip.cfg->id, job = ItemData::GetItemJob(id), sex = ItemData::GetItemSex(id);
  std::string all;
  // Empty words are left out, and the separator stands only between two parts, such as "武器 · 50级 ·
  // 战士".
  auto add = [&](std::string_view color, const std::string& words) {
    if (!words.empty()) all += (all.empty() ? "" : " · ") + WordColor(color, words);
  };
  const std::string type = Kinds::GetIsAngel(tip.cfg->type, tip.cfg->stype)
                               ? L("Tip.Angel")
                               : Language("Tip")["EquipTypeName"][tip.cfg->type].Str();
  // A sex below 0 means that both can use the item: nothing is added to the type, and it doesn't
  // turn red.
  const std::string of_sex = sex >= 0 ? "（" + common["SexName"][sex].Str() + "）" : "";
  add(OrRed(sex < 0 || sex == role.GetRoleSex(), COLORSTR::WHITE_1), type + of_sex);
  // The slot, unless its name is the type's. If several slots fit, only the one that holds this piece.
  if (const EquipLine* line = tip.GetLine()) {
    const std::vector<int> slots = line->GetSlots(*tip.cfg);
    for (int slot : slots) {
      // With a single slot the item stands in for the worn piece, so the series match and the slot
      // is named even if the item isn't worn. With two, as for rings, the series has to match what
      // the slot holds: a ring in slot 6 reads "左戒", one in slot 7 "右戒", and one in the bag names
      // neither hand.
      const ItemPtr worn = slots.size() > 1 ? line->GetWorn(slot) : tip.item;
      if (worn && worn->series == tip.item->series && line->GetName(slot) != type)
        add(COLORSTR::WHITE_1, line->GetName(slot));
    }
  }
  // Level 1 without a circle is no condition and isn't shown. Level and circle each have to be
  // reached, and a circle is written before the level.
  if (const auto [level, circle] = ItemData::GetItemLevel(id); level > 1 || circle) {
    const bool reached = role.GetRoleLevel() >= level && role.GetRoleCircle() >= circle;
    std::string text = circle ? std::to_string(circle) + common["Zhuan"].Str() : "";
    if (level) text += std::to_string(level) + common["Ji"].Str();
    add(OrRed(reached, COLORSTR::WHITE_1), text);
  }
  if (job) add(OrRed(job == role.GetRoleBaseProf(), COLORSTR::GREEN), common["ProfName"][job].Str());
  if (!all.empty()) tip.Line(all);
}
const TipSection head{-9, kAll, &WriteHead};

// Rings show the stars of their stage, other items those of their cell.
int CountStars(const TipItem& tip) {
  const ItemDataWrapper& item = *tip.item;
  const bool is_ring = Kinds::GetIsFlameRing(tip.cfg->type) || Kinds::GetIsSpecialRing(tip.cfg->type);
  // The stage is kept in strengthen_level for flame and special rings, but in fuseLv for
  // friendship rings and wraiths. Reading the wrong field would show the stars of another value.
  if (is_ring || Kinds::GetIsFriendshipRing(tip.cfg->type) || Kinds::GetIsRingWraith(tip.cfg->type))
    return GlobalFunc::GetStageStar(int(is_ring ? item.strengthen_level : item.fuseLv)).star;
  return GetItemStars(item, tip.cfg).count;
}
const TipSection stars{-9, kAll, [](TipText& tip) {
                         constexpr int kRow = 5, kMost = 10;
                         // The row has 5 places, or 10 from the sixth star on: 3 stars give 3 full
                         // and 2 empty ones, 7 give 7 and 3, and 12 are cut to 10. With 0 stars
                         // nothing is written.
                         const int count = std::min(CountStars(tip), kMost);
                         std::string row;
                         for (int i = 1; i <= (count > kRow ? kMost : kRow); ++i)
                           row += "{image;" + ResPath::GetCommon1(i <= count ? "ty_star" : "ty_star_slot") +
                                  ";20,22;0.65}";
                         if (count > 0) tip.Line(row);
                       }};

// The unmet condition for the role to wear the piece, whoever has it now.
const TipSection lack{-8, kAll, [](TipText& tip) {
                        const EquipLine* line = EquipLine::Of(tip.item);
                        const std::string lack = line ? line->GetLack(*tip.cfg) : "";
                        if (!lack.empty()) tip.Line(L("Tip.Lack", {lack}));
                      }};

// The duration of the item, or the time left once it runs.
const TipSection time_left{
    -4, kAll, [](TipText& tip) {
      const int64_t ends = tip.item->use_time;
      // An end time above SERVER_TIME_OFFSET means that the item runs, which has to be asked
      // first: a running illusion would otherwise show its whole duration again. An end that has
      // passed counts as 0 seconds left, not as a negative time.
      if (ends > SERVER_TIME_OFFSET)
        tip.Line(
            L("Tip.TimeLeft", {TimeUtil::FormatSecond2Str(std::max(0., double(ends) - GetServerTime()))}));
      else if (Kinds::GetIsIllusionItem(tip.cfg->type))
        tip.Line(L("Tip.TimeWhole", {TimeUtil::FormatSecond2Str(tip.cfg->fusionid, false)}));
      else if (Kinds::GetIsPacket(tip.cfg->type))
        tip.Line(L("Tip.TimeToday"));
    }};

const TipSection offered{-3, kAll, [](TipText& tip) {
                           if (ExchangeApi::IsOffered(tip.item->series)) tip.Line(L("Tip.Offered"));
                         }};

// Potions have no attributes: those numbers are the effect of drinking them.
const TipBase drunk{{Kinds::itPotion, Kinds::itMedicaments, Kinds::itFastMedicaments},
                    [](const TipItem&) { return Value(); }};

const char* GetTitle(int type) {
  if (Kinds::GetIsEsoterica(type)) return "Tip.CurrAttr";
  if (Kinds::GetIsDragonMaterial(type)) return "Tip.DragonAttr";
  return Kinds::GetIsIllusionWing(type) ? "Tip.IllusionWingAttr" : "Tip.BaseAttr";
}

// Other servers may have a table of the attributes that are special for runes, or for real-ancient and athletics pieces.
bool IsListed(int type, int attr) {
  const bool is_ancient = Kinds::GetIsRealAncient(type) || Kinds::GetIsAthleticsEquip(type);
  if (!is_ancient && !Kinds::GetIsRune(type)) return false;
  // An attribute that the table lacks gives an empty kind. It has to be ruled out before the
  // comparison, as it could equal an empty entry of the second table.
  const Value kind = GlobalTable("SPECIAL_SHOW_ATTR")[attr];
  return kind && kind == GlobalTable("SPECIAL_ATTR_TYPE")[is_ancient ? "Ancient" : "Rune"];
}

// Of rings the attributes from the fifth row on are special, of pieces of the gods those that a table doesn't name.
bool IsSpecial(int type, int row, int attr) {
  // The order of the checks matters. Rings are decided by the row alone, and listed attributes are
  // special even on a server without NORMAL_ATTR_IN_GOD. Without that table, nothing else is
  // special.
  constexpr Kinds::Set kOfGods[] = {Kinds::GetIsAncientBaseType, Kinds::GetIsAncientMedalType,
                                    Kinds::GetIsAncientChopType, Kinds::GetIsAncientRareDragonType,
                                    Kinds::GetIsAncientRareType, Kinds::GetIsSupreme,
                                    Kinds::GetIsFlyUp,           Kinds::GetIsGoldenEquip};
  constexpr int kUsualOfRings = 4;
  if (Kinds::GetIsRingType(type)) return row > kUsualOfRings;
  if (IsListed(type, attr)) return true;
  const Value usual = GlobalTable("NORMAL_ATTR_IN_GOD");
  if (!usual || std::ranges::none_of(kOfGods, [type](const Kinds::Set& kinds) { return kinds(type); }))
    return false;
  using namespace GAME_ATTRIBUTE_TYPE;
  const bool is_higher = Kinds::GetIsSupreme(type) || Kinds::GetIsFlyUp(type);
  // Supreme and fly-up pieces show HIT_VALUE and DOG_VALUE as special even if the table names them
  // as usual.
  return !usual[attr] || (is_higher && (attr == HIT_VALUE || attr == DOG_VALUE));
}

struct Attrs {
  Value usual = Value::NewTable(), special = Value::NewTable();
};
// Splits the formatted rows into the two lists that the base section writes. A row can hold a
// second attribute in type_r and value_r. It then becomes two entries of the list but still counts
// as one row.
Attrs GetAttrs(const TipItem& tip) {
  Attrs attrs;
  int place = 0;
  for (const Value& row : RoleApi::FormatAttrOfJob(TipCtrl::GetAttrs(tip), tip.GetJob())) {
    // The place starts at 1 and also counts rows that are skipped below, so a ring's fifth row is
    // special whatever the values before it are.
    const bool is_special = IsSpecial(tip.cfg->type, ++place, int(row["type"].Int()));
    // A special row is dropped only if neither of its values is above 0. Usual rows stay even with
    // 0.
    if (is_special && row["value"].Num() <= 0 && row["value_r"].Num() <= 0) continue;
    Value& part = is_special ? attrs.special : attrs.usual;
    part.Push({{"type", row["type"]}, {"value", row["value"]}});
    if (row["type_r"]) part.Push({{"type", row["type_r"]}, {"value", row["value_r"]}});
  }
  return attrs;
}

const TipSection base{
    1, kAll, [](TipText& tip) {
      // Without a worn piece both of its lists are empty, and write then uses the plain form
      // without a comparison.
      const Attrs shown = GetAttrs(tip),
                  worn = tip.worn ? GetAttrs({tip.worn, EquipTip::FROM_EQUIP_COMPARE}) : Attrs();
      // The pointer to member picks the same part from both pieces, so usual attributes are never
      // compared with special ones. The part is written if either piece has it, which also shows
      // what the role would lose by the change.
      const auto write = [&](const char* title, Value Attrs::*part, std::string_view color) {
        if ((shown.*part).Empty() && (worn.*part).Empty()) return;
        tip.Title(L(title));
        tip.worn ? tip.Compare(shown.*part, worn.*part, color) : tip.Attrs(shown.*part, color);
      };
      write(GetTitle(tip.cfg->type), &Attrs::usual, {});
      write("Tip.SpecialAttr", &Attrs::special,
            Kinds::GetIsRune(tip.cfg->type) ? COLORSTR::BLUE : COLORSTR::RED);
    }};

// The bonuses of the suits to which the piece belongs.
void WriteSuits(TipText& tip) {
  const EquipLine* line = tip.GetLine();
  // A line whose config has wear writes its suits only while IsOther is false, a line without it
  // only while IsOther is true.
  if (!line || tip.IsOther() == bool(line->GetConfig().wear)) return;
  const auto slot = tip.GetSlot();
  // A piece that is in a slot counts for that slot alone, any other for all slots that it fits.
  // Suits without one of these slots are passed over.
  const std::vector<int> slots = slot ? std::vector{*slot} : line->GetSlots(*tip.cfg);
  for (const Suit& suit : line->GetConfig().suits) {
    if (std::ranges::find_first_of(suit.slots, slots) == suit.slots.end()) continue;
    // The mode of the suit decides which members light up. Itself matters here only for a piece
    // that isn't in a slot; in a slot, the members stay as GetOfLevel returned them.
    const bool is_alone = !slot && suit.counted_in_tips == Suit::Itself,
               is_of_worn = suit.counted_in_tips == Suit::Worn;
    // Suits counted by Worn use their own stage, the others the level of the shown piece. If there
    // is no row for it, the suit is left out.
    auto row = suit.GetOfLevel(is_of_worn ? suit.GetStage() : line->GetLevel(tip.item));
    if (!row) continue;
    for (size_t i = 0; i < row->members.size(); ++i) {
      // Members and slots run in parallel: members[i] belongs to suit.slots[i]. For slots 2 and 3
      // and a loose piece for slot 2, Itself leaves just the first member reached, AndItself adds
      // the first to those already reached, and Worn asks what each slot holds.
      const bool is_this = std::ranges::count(slots, suit.slots[i]) > 0;
      if (is_alone) row->members[i].reached = is_this;
      if (suit.counted_in_tips == Suit::AndItself) row->members[i].reached |= is_this;
      if (is_of_worn) row->members[i].reached = bool(line->GetWorn(suit.slots[i]));
    }
    tip.Draw(*row, suit.greys);
  }
}
const TipSection suit{99, kAll, &WriteSuits};

// The origin of a piece: scene, monster, finder and time.
std::string Plain(std::string name) {  // a player's name must not act as marks of rich text
  // The signs are removed, not replaced: "{image;x}甲" becomes "imagex甲".
  std::erase_if(name, [](char c) { return c == '{' || c == '}' || c == ';'; });
  return name;
}
const TipSection origin{200, kAll, [](TipText& tip) {
                          const ItemDataWrapper& item = *tip.item;
                          if (!item.createMonsterID) return;
                          const std::string monster = Boss::GetMosterCfg(item.createMonsterID)["name"].Str();
                          // All reasons to stop come before the title, so that it never stands
                          // above an empty section. A scene without a config only costs its own
                          // line.
                          if (monster.empty() || monster == L("Tip.NoMonster")) return;
                          tip.Title(L("Tip.Origin"));
                          if (const Value scene = ConfigManager::Instance->GetSceneConfig(item.createSceneID))
                            tip.Line(L("Tip.OriginScene", {scene["name"]}));
                          const auto at = TimeUtil::GetCalendar(double(item.createTimeStamp));
                          tip.Line(L("Tip.OriginMonster", {monster}))
                              .Line(L("Tip.OriginPlayer", {Plain(item.createPlayerName)}))
                              .Line(L("Tip.OriginTime", {at.year, at.month, at.day, at.hour, at.min}));
                        }};

// With descType, the description and the way to get the item are here, otherwise below the sections.
const TipSection description{201, kAll, [](TipText& tip) {
                               // Each of the two texts brings its own title, and an empty text
                               // leaves out both.
                               if (!tip.cfg->descType) return;
                               if (!tip.cfg->desc.empty()) tip.Title(L("Tip.Desc")).Line(tip.cfg->desc);
                               if (!tip.cfg->descGet.empty())
                                 tip.Title(L("Tip.DescGet")).Line(tip.cfg->descGet);
                             }};

}  // namespace
