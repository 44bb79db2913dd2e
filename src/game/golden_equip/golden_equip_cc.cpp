/*
 * Holds the client's state of golden equipment and soul stones, for the player and for another who
 * is browsed. Server messages fill the lists, then OnChange or OnSoulsChange refreshes what
 * depends on them. The lines made in Init read that state through callbacks and send the player's
 * requests, so a worn piece changes only once the server has answered. Stones are kept apart from
 * the pieces, by type and slot of the piece, because pieces of reincarnation hold them too.
 */
#include "game/golden_equip/golden_equip_cc.h"

#include "game/bag/api.h"
#include "game/browse/api.h"
#include "game/golden_equip/api.h"
#include "game/golden_equip/strength_cc.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/samsara/api.h"
#include "ui/cost/cost.h"

using enum ItemKinds::ItemType;

// Item 0 stands for an empty slot and becomes null, so storing the result also clears a slot.
static ItemPtr MakePiece(int64_t item_id) {
  return item_id ? ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(item_id))) : nullptr;
}

static List<ItemPtr> ToPieces(const List<GoldenEquipCmd::Piece>& worn) {
  List<ItemPtr> pieces;
  for (const auto& [slot, item_id] : worn) pieces.Set(slot, MakePiece(item_id));
  return pieces;
}

void GoldenEquipCC::RegisterAllProtocols() {
  RegisterProtocol(GoldenEquipCmd::kOne, [this](int slot, int64_t item_id) {
    list_.Set(slot, MakePiece(item_id));
    OnChange();
  });
  RegisterProtocol(GoldenEquipCmd::kAll, [this](const List<GoldenEquipCmd::Piece>& worn) {
    list_ = ToPieces(worn);
    OnChange();
  });
  RegisterProtocol(GoldenEquipCmd::kExchanged, [](int error) {
    if (!error) ErrorRemind(L("GoldenEquip.Exchanged"));
  });
  RegisterProtocol(GoldenEquipCmd::kBrowsed,
                   [this](int64_t role_id, const List<GoldenEquipCmd::Piece>& worn) {
                     // The view of the other player is refreshed only if Answer accepts the pieces
                     // for this role.
                     if (otherList_.Answer(role_id, ToPieces(worn))) seen_->OnChange();
                   });
  RegisterProtocol(GoldenEquipCmd::kOpened, [] { PopupApi::DelayShowSpecial("GoldenEquip"); });
  RegisterProtocol(SoulStoneCmd::kAll, [this](const List<SoulStoneCmd::Piece>& pieces) {
    Keep(pieces, soulList_);
    OnSoulsChange();
  });
  RegisterProtocol(SoulStoneCmd::kBrowsed, [this](int64_t role_id, const List<SoulStoneCmd::Piece>& pieces) {
    Souls souls;
    Keep(pieces, souls);
    otherSoulList_.Answer(role_id, std::move(souls));
  });
  RegisterProtocol(SoulStoneCmd::kOne, [this](int type, int slot, int hole, int64_t item_id) {
    // Creates the entry if the piece had none yet; item 0 empties the hole.
    soulList_[{type, slot}].Set(hole, int(item_id));
    OnSoulsChange();
  });
  for (const auto& cmd : {SoulStoneCmd::kMixed, SoulStoneCmd::kMade})
    RegisterProtocol(cmd, [this] {
      PlayEffectOnceNew(18);
      mixes_->OnChange();
    });
}

// An empty slot has stage 0, so a single gap makes the result 0. With all ten filled, the weakest
// decides: stages 3, 4 and 5 give 3.
int GoldenEquipCC::GetMinStype() const {
  int lowest = INT_MAX;
  for (int slot = 1; slot <= EquipCount; ++slot) lowest = std::min(lowest, EquipLine::GetStage(GetVo(slot)));
  return lowest;
}

static std::string SlotName(int slot) { return Language("GoldenEquip")["Name"][slot].Str(); }

void GoldenEquipCC::Init() {
  BaseProtocol::Init();
  Bind(EquipLine::WORN_CHANGE, ON(OnSoulsChange));  // pieces of reincarnation have holes, too
  auto slots = [](const ItemCfg& cfg) { return GetSlotByType(cfg.type); };
  line_ = New<EquipLine>(EquipLine::Config{
      .kinds = ItemKinds::GetIsGoldenEquip,
      .slots = slots,
      .worn = ON(GetVo),
      .wear = [](int slot, const Series& item) { SendProto(GoldenEquipCmd::kWear, item, slot); },
      .off = [](int slot) { SendProto(GoldenEquipCmd::kTakeOff, slot); },
      .name = &SlotName,
      .suits = {GetSuit(Skill)},
      .page = "Role#RoleInfoList#GoldenEquip",
      .choose = "GoldenEquipChoose",
      .suit = "GoldenEquipSkill",
      .resolve = "GoldenEquipResolve",
      .gains = ON(GetGains),
      .melt = [](const std::vector<Series>& items) { SendProto(GoldenEquipCmd::kMelt, items); },
      .remind = "GoldenEquipDress",
      .cond = "CondId48",
      .remind_resolve = "GoldenEquipResolve"});
  // Has no callbacks to wear, take off or melt, as the equipment of another player can only be
  // looked at.
  seen_ = New<EquipLine>(EquipLine::Config{.kinds = ItemKinds::GetIsGoldenEquip,
                                           .slots = slots,
                                           .worn = [this](int slot) { return otherList_[slot]; },
                                           .name = &SlotName,
                                           .suits = {GetSuit(Skill, true)},
                                           .page = "Browse#Equip#GoldenEquip"});
  // GetNext stores the key of the recipe in `row`, and `send` returns it to the server along with
  // the slot.
  ups_ = New<UpgradeLine>(UpgradeLine::Config{
      .count = EquipCount,
      .next = ON(GetNext),
      .send = [](const Upgrade& up, bool) { SendProto(GoldenEquipCmd::kRaise, up.slot, up.row); },
      .name = &SlotName,
      .views = {"Samsara#GoldenMix"},
      .remind = "GoldenEquipMix",
      .cond = "CondId48",
      .opens_on = {&Upgrade::HasDot}});
  // The recipes belong to no slot, so `next` ignores its argument, and the request names the
  // wanted item instead.
  mixes_ = New<UpgradeLine>(UpgradeLine::Config{
      .next = [](int) { return GetMixes(); },
      .send = [](const Upgrade& up, bool) { SendProto(SoulStoneCmd::kMake, up.to->item_id); },
      .views = {"GoldenEquipMix"},
      .remind = "GoldenEquipSoulMix",
      .cond = "CondId48"});
}

// --- messages from the server ---

void GoldenEquipCC::OnChange() {
  // Worn pieces also decide the possible upgrades and matter to the strengthening of slots, so all
  // three lines are refreshed together.
  line_->OnChange();
  ups_->OnChange();
  GoldenEquipStrengthCC::Instance->ups->OnChange();
}

// Overwrites the pieces that the message names and leaves other entries alone. For a browsed
// player it is therefore given a fresh map, or the stones of two players would mix.
void GoldenEquipCC::Keep(const List<SoulStoneCmd::Piece>& pieces, Souls& souls) {
  for (const auto& [type, slot, stones] : pieces) souls[{type, slot}] = stones;
}

void GoldenEquipCC::OnSoulsChange() {
  DoRemindDelayTime("GoldenEquipInlay");
  FlushOpenByDef("Samsara#GoldenInlay");
}

// --- another player ---

void GoldenEquipCC::BrowsePlayer(int64_t role_id, int server_id) {
  // Pieces, stones and slot levels are asked for separately, and each answer is handled on its
  // own.
  SendProto(GoldenEquipCmd::kBrowse, otherList_.Ask(role_id, server_id));
  BrowsePlayerSoul(role_id, server_id);
  GoldenEquipStrengthCC::Instance->BrowsePlayer(role_id, server_id);
}

// --- the pieces ---

std::vector<int> GoldenEquipCC::GetSlotByType(int item_type) {
  // Bracelets and rings fit two slots: a bracelet gives 3 and 8, a weapon only 1. Types that
  // aren't golden equipment give an empty list.
  std::vector<int> slots;
  for (int slot = 1; slot <= EquipCount; ++slot)
    if (GoldenEquipCmd::kTypes[slot] == item_type) slots.push_back(slot);
  return slots;
}

// Returns exactly one entry, in one of three forms: the first piece for an empty slot, the next
// piece if a recipe takes the worn one, or the worn piece itself without a price if none does.
std::vector<Upgrade> GoldenEquipCC::GetNext(int slot) const {
  const Value cfg = GetCfg();
  const ItemPtr worn = GetVo(slot);
  Upgrade up{.slot = slot, .from = worn, .way = 59};
  if (!worn) {
    up.to = GetFirst(slot);
    up.attrs = ItemData::GetItemConfig(up.to->item_id)->staitcAttrs;
    up.price = Value::NewTable();  // the button leads to the piece
    return {up};
  }
  // Stays the target when no recipe matches below.
  up.to = worn;
  up.attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(worn->item_id));
  // A recipe is found by the exact item worn, not by its stage. Its key is kept, as the server
  // wants it in the request.
  for (const auto& [row, next] : cfg["upGrade"][slot].Pairs()) {
    if (next["needTakeOnItem"].Int() != worn->item_id) continue;
    const ItemCfgPtr target = ItemData::GetItemConfig(int(next["itemId"].Int()));
    // A target without this limit counts as 0.
    const int level = target->GetLimit(ItemKinds::ucSamsaraLevel).value_or(0);
    up.row = int(row.Int());
    up.level = target->stype;
    up.to = ItemData::CreateItemBaseVo(target);
    up.next_attrs = ItemData::GetStaitcAttrs(target);
    up.price = Cost::FirstOf(next["consume"]);
    // The target and its price are still shown if the level is too low; `lack` adds the reason.
    if (SamsaraApi::GetLv() < level)
      up.lack = L("GoldenEquip.NeedStage", {GlobalFunc::GetStageStar(level).stage});
    break;
  }
  return {up};
}

// Only pieces that are no better than the worn ones can be melted, from the second stage on.
Value GoldenEquipCC::GetGains(const ItemCfg& cfg) const {
  // For a type with two slots both must be good enough: a ring of stage 3 has gains beside worn
  // rings of 3 and 4, but none beside 3 and 2. An empty slot has stage 0 and so rules out melting.
  for (int slot : GetSlotByType(cfg.type))
    if (cfg.stype < 2 || cfg.stype > EquipLine::GetStage(GetVo(slot))) return {};
  // The list of gains begins with the second stage, hence the offset: stage 2 reads entry 1.
  for (const Value& row : GetCfg()["decEquip"])
    if (row["itemType"].Int() == cfg.type) return row["stage"][cfg.stype - 1];
  return {};
}

// The item of a suit for a slot: one for both sexes, or one for each. Its `itemList` is in the order of `slots`.
static int GetSuitItem(const Value& suit, const Value& slots, int slot, int sex) {
  // `place` is the position in `slots`, not the slot: if `slots` is 6, 7, slot 7 reads the second
  // item. A slot outside the suit gives 0.
  for (const auto& [place, of] : slots.Pairs()) {
    if (of.Int() != slot) continue;
    const Value item = suit["itemList"][place];
    return int((item.IsTable() ? item[sex + 1] : item).Int());
  }
  return 0;
}

// Describes a suit by callbacks, so stages, sex and config are read when it is shown and not when
// Init builds it. A type other than 0 picks its table through `kSuits`; 0 uses the tables of the
// skill suit.
Suit GoldenEquipCC::GetSuit(SuitType type, bool other) const {
  // Static, so the callbacks can still read it after this function has returned, without a
  // capture.
  static constexpr const char* kSuits[] = {"", "attackSuits", "defenseSuits"};
  Suit suit{.rows = [type] { return type ? GetCfg()[kSuits[type]]["suits"] : GetCfg()["skillSuits"]; },
            .level = [this, other](
                         int slot) { return EquipLine::GetStage(other ? otherList_[slot] : GetVo(slot)); },
            .name = [](int slot, int) { return SlotName(slot); },
            .title =
                [type](int stage) {
                  const Value title = type ? GetCfg()[kSuits[type]]["title"] : L("GoldenEquip.SuitName");
                  return L("GoldenEquip.Suit", {stage, title});
                },
            .attrs = [](const Value& row) { return row["property"]; },
            .hides_early = true};
  const Value slots = type ? GetCfg()[kSuits[type]]["pos"] : GetCfg()["allPos"],
              of_skill = GetCfg()["skillPos"];
  for (const Value& slot : slots) suit.slots.push_back(int(slot.Int()));
  // The items of the skill suit are listed in the order of `skillPos` if the config has it, which
  // may differ from the slots shown. The other suits use one order for both.
  suit.item = [named = type == Skill && of_skill ? of_skill : slots, other](const Value& row, int slot) {
    const int sex = other ? int(BrowseApi::GetAttr(OBJ_ATTR::ACTOR_SEX)) : RoleApi::GetRoleSex();
    return GetSuitItem(row, named, slot, sex);
  };
  if (type == Skill)
    suit.skill = [](const Value&, int stage) {
      const Value cfg = GetCfg();
      return SuitRow::Skill{cfg["skillName"].Str(), cfg["skillDesc"].Str(),
                            ResPath::GetCommon2("golden_equip_skill"), stage};
    };
  return suit;
}

// --- soul stones ---

std::vector<GoldenEquipCC::Piece> GoldenEquipCC::GetShowList() const {
  std::vector<Piece> pieces;
  // Keeps pairs together: 3 and 8 are bracelets, 4 and 9 rings. Empty slots are left out, since
  // only a piece has holes.
  for (int slot : {1, 2, 6, 7, 3, 8, 4, 9, 5, 10})
    if (const ItemPtr item = GetVo(slot)) pieces.push_back({OfGolden, slot, item});
  for (int slot = 1; slot <= 6; ++slot)
    if (const ItemPtr item = SamsaraApi::GetWorn(slot)) pieces.push_back({OfSamsara, slot, item});
  return pieces;
}

// Gives an entry for each hole in the config, open or not, so a view can also show the stage that
// a closed one needs. With needs of 2 and 5, a piece of stage 4 has only the first open.
std::vector<GoldenEquipCC::Soul> GoldenEquipCC::GetSouls(const Piece& piece, bool of_other) const {
  const Souls& souls = of_other ? otherSoulList_ : soulList_;
  // Looks up without inserting: the map is const here, and a piece that no message named has no
  // entry. Its holes then count as empty.
  const auto found = souls.find({piece.type, piece.slot});
  const int stage = EquipLine::GetStage(piece.item);
  std::vector<Soul> holes;
  // Holes count from 1, so the number of those already added plus 1 is the current one.
  for (const Value& need : GetCfg()["inlayOpen"])
    holes.push_back({.item_id = found == souls.end() ? 0 : found->second[int64_t(holes.size()) + 1],
                     .need = int(need.Int()),
                     .is_open = stage >= need.Int()});
  return holes;
}

// Returns 0 if the bag has no soul stone, and then IsWorse finds nothing to improve.
int GoldenEquipCC::GetBestInBag() {
  int best = 0;
  for (const ItemPtr& item : *BagApi::GetItemDataList())
    if (ItemKinds::GetIsHolySoul(item->type)) best = std::max(best, EquipLine::GetStage(item));
  return best;
}

// An empty hole counts as stage 0, so a stone of any higher stage improves it. A stone of stage 2
// is worse than 3 but not than another 2, and a closed hole is never worse.
bool GoldenEquipCC::IsWorse(const Soul& soul, int stage) {
  return soul.is_open && (soul.item_id ? ItemData::GetItemConfig(soul.item_id)->stype : 0) < stage;
}

bool GoldenEquipCC::HasWorse(const Piece& piece, int stage) const {
  return std::ranges::any_of(GetSouls(piece), [stage](const Soul& soul) { return IsWorse(soul, stage); });
}

// Searches by the stone that is used up, not by the one that is made; empty if no recipe uses it.
Value GoldenEquipCC::GetMixCfg(int item_id) {
  for (const Value& row : GetCfg()["shengHunCom"])
    if (row["needItemId"].Int() == item_id) return row;
  return {};
}

std::vector<Upgrade> GoldenEquipCC::GetMixes() {
  std::vector<Upgrade> list;
  for (const Value& row : GetCfg()["shengHunCom"]) {
    // Each recipe has the same slot, so `to` is what tells them apart.
    Upgrade up{.slot = 1};
    up.to = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(row["nItemId"].Int())));
    up.price = {{"type", 0}, {"id", row["needItemId"]}, {"count", row["needCount"]}};
    list.push_back(std::move(up));
  }
  return list;
}

static int GetModelId(int item_type, int stage) {
  // Types with two slots share the models of the first: both rings read those of slot 4.
  const std::vector<int> slots = GoldenEquipCC::GetSlotByType(item_type);
  if (slots.empty()) return 0;
  const Value models = GoldenEquipCC::GetCfg()["model"][slots[0]];  // higher stages look like the last one
  // With 8 models, stage 10 reads the eighth.
  return int(models[std::min<int64_t>(stage, models.Count())]["id"].Int());
}

PROVIDE(GoldenEquip::GetMinStype, GoldenEquipCC::GetMinStype);
PROVIDE(GoldenEquip::GetModelId, GetModelId);
PROVIDE(GoldenEquip::BrowsePlayerSoul, GoldenEquipCC::BrowsePlayerSoul);
