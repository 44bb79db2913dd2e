/*
 * Keeps the worn pieces of four lines of equipment, for the role itself and for another role being
 * viewed, and derives suits, upgrades and stages from them. OnList turns the server's ids into
 * items, stores them and then notifies the line objects. Those objects hold no pieces: the
 * functions that Describe gives them read the lists at the moment of the call. Init has to run
 * before the first OnList, which uses the objects it creates.
 */
#include "game/holy_equip/holy_equip_cc.h"

#include "game/holy_equip/api.h"
#include "game/role/api.h"
#include "game/role/role_data.h"
#include "game/shen_wei/api.h"

using Kinds = ItemKinds;

// Indexed by HolyEquipCmd::Line, which starts at 1, hence the blank first entry. The keys also
// become part of page and reminder names, so they must fit those.
static constexpr const char* kKeys[] = {"", "Dragon", "Tiger", "Bird", "Turtle"};  // of their records
// Follows the same order as kKeys; GetVo walks it to find the line of an item.
static constexpr Kinds::Set kKinds[] = {
    {}, Kinds::GetIsHolyEquip, Kinds::GetIsHolyTiger, Kinds::GetIsHolyBird, Kinds::GetIsHolyTurtle};

namespace {

// The page shows what the new piece has learnt.
struct TigerLine : EquipLine {
  using EquipLine::EquipLine;
  void PutOn(int pos, const ItemPtr& piece) override {
    EquipLine::PutOn(pos, piece);
    OpenViewByDef(GetConfig().page);
  }
};

}  // namespace

void HolyEquipCC::RegisterAllProtocols() { RegisterProtocol(HolyEquipCmd::kAll, ON(OnList)); }

// Each message carries the full set, so the old list is replaced and not merged.
void HolyEquipCC::OnList(int64_t role_id, const HolyEquipCmd::Pieces& worn) {
  List<Pieces> all;
  for (int line = Dragon; line <= kLines; ++line) {
    Pieces pieces;
    for (int pos = 1; pos <= MaxCount; ++pos) {
      const HolyEquipCmd::Piece& told = worn.at[line][pos];
      const ItemPtr piece = told.item_id ? ItemData::ToItem(told.item_id) : nullptr;
      if (piece) {
        piece->holyTigerAttr.assign(told.learnt.begin(), told.learnt.end());
        piece->fuseLv = told.level;
      }
      // An empty place is pushed as null, since leaving it out would move the later pieces to
      // wrong places.
      pieces.Push(piece);
    }
    all.Push(std::move(pieces));
  }
  // Has to come before list_ takes over the contents of all by move.
  if (otherList_.Answer(role_id, all))
    for (int line = Dragon; line <= kLines; ++line) seen_[line]->OnChange();
  // The pieces of another role end here and leave the role's own list alone.
  if (role_id != RoleData::Instance->GetAttr(OBJ_ATTR::ENTITY_ID)) return;
  list_ = std::move(all);
  for (int line = Dragon; line <= kLines; ++line) lines_[line]->OnChange();
  birds_->OnChange();
  Fire(HolyEquip::EventDress);
}

// Gives what own and viewed pieces have in common. Init adds wearing, taking off and reminders to
// the own lines only, so a viewed line can't send commands.
EquipLine::Config HolyEquipCC::Describe(int line, bool other) const {
  const std::string key = kKeys[line];
  EquipLine::Config pieces{
      .kinds = kKinds[line],
      .slots = [](const ItemCfg& cfg) { return std::vector{HolyEquipCmd::PlaceOf(cfg.type, cfg.suitId)}; },
      .worn = [this, line, other](int pos) { return (other ? otherList_ : list_)[line][pos]; },
      .name = [](int pos) { return Language("HolyEquip")["Name"][pos].Str(); },
      .suits = {GetSuit(line, other)},
      .page = (other ? "Browse#Holy#" : "Role#HoleEquip#") + key};
  if (line == Dragon && other)
    pieces.first = [](int pos) { return ItemData::ToItem(Cfg("FateHolyEquip")["firstEquip"][pos]); };
  if (line == Bird) {
    pieces.bonus = [](const ItemPtr& item) {
      return CommonDataManagerApi::GetAttrSetScore(GetBirdAttr(item), 0);
    };
    for (int pair = 1; pair <= int(Cfg("RosefinchHolyCfg")["SuitAttr"].Count()); ++pair)
      pieces.suits.push_back(GetPair(pair, other));
    // Copies the suits while the whole set is still at index 0 and pair n at index n, because the
    // item's suitId serves as the index.
    pieces.glows = [suits = pieces.suits](const ItemPtr& item) {
      return suits[size_t(ItemData::GetItemConfig(item->item_id)->suitId)].GetStage() > 0;
    };
    // Moves the whole set to the end. The copy in glows keeps the old order: pair 2 stays at index
    // 2 there but moves to 1 here.
    std::ranges::rotate(pieces.suits, pieces.suits.begin() + 1);  // tips show the pair before the whole set
  }
  if (line == Tiger)
    pieces.rank = [](const ItemPtr& item) {
      // The stage outweighs the number of attributes: stage 3 with 2 gives 196610, stage 2 with 5
      // gives 131077. The number stays far below 65536, so it can't spill into the stage.
      return int64_t(EquipLine::GetStage(item)) << 16 | int64_t(item->holyTigerAttr.size());
    };
  return pieces;
}

void HolyEquipCC::Init() {
  BaseProtocol::Init();
  for (int line = Dragon; line <= kLines; ++line) {
    EquipLine::Config pieces = Describe(line, false);
    pieces.wear = [this, line](int, const Series& item) { SendDress(line, item); };
    pieces.off = [this, line](int pos) { SendOff(line, pos); };
    pieces.choose = "HolyBirdChoose";
    pieces.remind = "HolyEquip" + std::string(kKeys[line]);
    // Only the own pieces of this line open their page when put on; the viewed ones use the plain
    // EquipLine.
    if (line == Tiger)
      lines_[line] = New<TigerLine>(std::move(pieces));
    else
      lines_[line] = New<EquipLine>(std::move(pieces));
    seen_[line] = New<EquipLine>(Describe(line, true));
  }
  birds_ = New<UpgradeLine>(UpgradeLine::Config{
      .count = MaxCount,
      .next = ON(GetNext),
      .send = [](const Upgrade& up, bool) { SendProto(HolyEquipCmd::kRaiseBird, up.slot); },
      .name = lines_[Bird]->GetConfig().name,
      .views = {"Role#HoleEquip#Bird", "HolyBirdUp"},
      .remind = "HolyBirdUp",
      .cond = "CondId55",
      .raises = true});
}

// The level is read through the list at each call, so a suit built once in Init stays right after
// OnList has replaced the pieces.
Suit HolyEquipCC::GetSuit(int line, bool other) const {
  Suit suit{.rows = [line] { return Cfg("HolyEquipCfg")["suits"][line]; },
            .slots = {1, 2, 3, 4, 5, 6, 7, 8},
            .level = [this, line, other](
                         int pos) { return EquipLine::GetStage((other ? otherList_ : list_)[line][pos]); },
            .name = [](int pos, int) { return Language("HolyEquip")["Name"][pos].Str(); },
            .title =
                [line](int stage) {
                  return L("HolyEquip.Suit", {Language("HolyEquip")["Line"][line], stage});
                },
            .greys = line != Dragon};
  if (line == Bird)
    suit.skill = [](const Value&, int stage) {
      const Value cfg = Cfg("RosefinchHolyCfg"), skill = cfg["skill"];
      return SuitRow::Skill{cfg["skillName"].Str(), Format(skill["desc"].Str(), {skill["rates"][stage]}),
                            ResPath::GetCommon2("holy_bird_skill"), stage};
    };
  return suit;
}

// Starts from the suit of the whole line and narrows it to the places of one pair, with its own
// rows, names and title.
Suit HolyEquipCC::GetPair(int pair, bool other) const {
  Suit suit = GetSuit(Bird, other);
  const Value cfg = Cfg("RosefinchHolyCfg")["SuitAttr"][pair];
  suit.rows = [cfg] { return cfg["stage"]; };
  suit.slots.clear();
  for (const Value& pos : cfg["pos"]) suit.slots.push_back(int(pos.Int()));
  suit.name = [cfg, slots = suit.slots](int pos, int stage) {
    // Turns the place on the body into the place within the pair, from 1: with slots 3 and 4,
    // place 4 reads itemList[2].
    const auto at = std::ranges::find(slots, pos) - slots.begin() + 1;
    return ItemData::GetItemName(int(cfg["stage"][stage]["itemList"][at].Int()));
  };
  suit.title = [pair](int stage) {
    return L("HolyEquip.Pair", {Language("HolyEquip")["Pairs"][pair], stage});
  };
  // The skill belongs to the whole set, so the one inherited from GetSuit is dropped.
  suit.skill = nullptr;
  return suit;
}

// --- levels of the third line ---

Value HolyEquipCC::GetBirdAttr(const ItemPtr& item) {
  return Cfg("RosefinchHolyCfg")["allLev"][item->fuseLv]["attrs"];
}

// Returns nothing for an empty place. At the last level the entry still comes back, but with the
// same piece on both ends and neither next attributes nor a price.
std::vector<Upgrade> HolyEquipCC::GetNext(int pos) const {
  const ItemPtr piece = list_[Bird][pos];
  if (!piece) return {};
  const Value next = Cfg("RosefinchHolyCfg")["allLev"][piece->fuseLv + 1];
  Upgrade up{
      .slot = pos, .level = int(piece->fuseLv) + 1, .from = piece, .to = piece, .attrs = GetBirdAttr(piece)};
  if (next) {
    // Works on a copy, as raising fuseLv on the shared item would change the worn piece itself.
    up.to = std::make_shared<ItemDataWrapper>(*piece);
    up.to->fuseLv = up.level;
    up.next_attrs = next["attrs"];
    up.price = next["consume"];
    // A level without attributes borrows those of the next one times 0, so the comparison has the
    // same kinds on both sides, starting at zero.
    if (!up.attrs) up.attrs = CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  }
  return {up};
}

Value HolyEquipCC::GetTigerAttr(const ItemPtr& item) {
  Value attrs = Value::NewTable();
  // Ids without an entry in the configuration are left out, so the result may be shorter than
  // holyTigerAttr.
  for (int id : item->holyTigerAttr)
    if (const Value attr = Cfg("HolyEquipCfg")["tiger"]["attrs"][id]) attrs.Push(attr);
  return attrs;
}
int HolyEquipCC::GetTigerUpStage() { return int(Cfg("HolyEquipCfg")["tiger"]["minStage"].Int()); }

ItemPtr HolyEquipCC::GetVo(int type, int suit_id) const {
  // The type alone decides the line. For the bird it decides the place as well: itHolyBirdWeapon +
  // 2 is place 3, whereas the other lines use suit_id.
  for (int line = Dragon; line <= kLines; ++line)
    if (kKinds[line](type)) return list_[line][HolyEquipCmd::PlaceOf(type, suit_id)];
  return nullptr;
}

int HolyEquipCC::GetStages(int line) const {
  int sum = 0;
  for (const ItemPtr& piece : list_[line]) sum += EquipLine::GetStage(piece);
  return sum;
}

int HolyEquipCC::GetTotalStar() const {
  int sum = 0;
  for (int line = Dragon; line <= kLines; ++line) sum += GetStages(line);
  return sum;
}

PROVIDE(HolyEquip::GetVo, HolyEquipCC::GetVo);
PROVIDE(HolyEquip::suitLv, HolyEquipCC::GetSuitLv);
PROVIDE(HolyEquip::GetTigerAttr, HolyEquipCC::GetTigerAttr);
PROVIDE(HolyEquip::GetTurtleLv, HolyEquipCC::GetTurtleLv);
PROVIDE(HolyEquip::GetBirdStage, HolyEquipCC::GetBirdStage);
// Asks for the sum over all four lines at each call and ignores the quest's parameter.
static const ShenWeiQuest stars{ShenWeiQuest::HolyStars,
                                [](int64_t) { return HolyEquipCC::Instance->GetTotalStar(); }};
