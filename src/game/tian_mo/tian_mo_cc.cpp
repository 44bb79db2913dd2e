/*
 * Keeps the client's copy of the ladder and the worn pieces, and describes them to the shared code
 * for equipment and upgrades. The `Send` methods only ask; the copy changes when the server's
 * messages arrive, and `OnChange` then passes the news to the three lines. These call back into
 * the getters here for levels, prices and attributes. `Init` has to build them before the first
 * message comes, since `OnChange` uses them unchecked.
 */
#include "game/tian_mo/tian_mo_cc.h"

#include "core/process.h"
#include "game/ghost_battle/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/tian_mo/api.h"

using namespace CommonDataManagerApi;

namespace {

std::string SlotName(int slot) { return Language("TianMo")["EquipName"][slot].Str(); }

// The piece of the first grade for a slot, made from the config. It stands for an empty slot,
// where there is no real item to show.
ItemPtr GetFirst(int slot) {
  const Value ids = Cfg("TianMoSystemConfig")["suitEquipList"][1];
  return ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(ids[slot].Int())));
}

// The rates for the elements come before the other attributes of the suit.
Value GetSuitAttrs(const Value& row) {
  constexpr int kElementAttack = 202, kElementDefence = 203;
  Value attrs = Value::NewTable();
  // A field that the row doesn't set adds no entry, so the list has no empty rates.
  for (const auto& [field, type] : {std::pair("ackAddPer", kElementAttack), {"defAddPer", kElementDefence}})
    if (row[field]) attrs.Push({{"type", type}, {"value", row[field]}});
  for (const Value& attr : row["props"]) attrs.Push(attr);
  return attrs;
}

// Puts a dot on the button for changing a worn piece, and only if there is a better one for that
// slot. The other buttons get none.
struct TianMoLine : EquipLine {
  using EquipLine::EquipLine;
  bool HasDotInTip(Act act, int slot) const override { return act == Act::Change && HasBetter(slot); }
};

}  // namespace

void TianMoCC::RegisterAllProtocols() {
  RegisterProtocol(TianMoCmd::kPiece, [this](const TianMoCmd::Piece& piece) {
    Take(piece);
    OnChange();
  });
  RegisterProtocol(TianMoCmd::kPieces, [this](const List<TianMoCmd::Piece>& all) {
    // Takes in the whole list first and calls `OnChange` once, so the lines don't refresh for a
    // half-filled set.
    for (const TianMoCmd::Piece& piece : all) Take(piece);
    OnChange();
  });
  RegisterProtocol(TianMoCmd::kLayer, ON(OnInfo));
  RegisterProtocol(TianMoCmd::kOrb, [this](int slot, int level) {
    // The slot is used as an index here and again in the page's `ShowStep`, so a number out of
    // range is dropped at the door.
    if (slot < 1 || slot > SlotCount) return;
    levels_.Set(slot, level);
    OnChange();
    // Comes after the level is stored, as the page reads it back through `GetLevel`. `slot` and
    // `lv` tell it which orb to animate.
    FlushOpenByDef("XinMo#TianMo", 0, "lv", {{"slot", slot}, {"lv", level}, {"flushTime", 0.01}});
  });
  RegisterProtocol(TianMoCmd::kOpened, [] { PopupApi::DelayShowSpecial("TianMo"); });
  RegisterProtocol(TianMoCmd::kStarAdded, [this] { PlayEffectOnceNew(23); });
}

void TianMoCC::Init() {
  BaseProtocol::Init();
  Suit suit{.rows = [] { return Cfg("TianMoSystemConfig")["suitAttrs"]; },
            .slots = {1, 2, 3, 4, 5, 6},
            .level = [this](int slot) { return EquipLine::GetStage(GetEquipVo(slot)); },
            .name = [](int slot, int) { return SlotName(slot); },
            .title = [](int stage) { return L("TianMo.Suit", {GlobalFunc::GetChinese(stage)}); },
            .attrs = &GetSuitAttrs};
  // A piece's rank is its stage alone, so stars don't count in it. `GetEquipVo` gives the worn
  // pieces, which hold just what the server has told.
  line_ = New<TianMoLine>(
      EquipLine::Config{.kinds = ItemKinds::GetIsTianMo,
                        .worn = ON(GetEquipVo),
                        .attrs = &GetPieceAttrs,
                        .rank = [](const ItemPtr& piece) { return int64_t(EquipLine::GetStage(piece)); },
                        .wear = [this](int slot, const Series& item) { SendDress(slot, item); },
                        .name = &SlotName,
                        .first = &GetFirst,
                        .suits = {suit},
                        .page = "XinMo#TianMo",
                        .choose = "TianMoChoose",
                        .remind = "TianMoDress",
                        .cond = "CondId336"});
  // The five orbs form a single upgrade, as the server picks the orb whose turn it is. That's why
  // `send` ignores its argument, while the stars below need the slot.
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                                              .send = [this](const Upgrade&, bool) { SendUp(); },
                                              .views = {"XinMo#TianMo"},
                                              .remind = "TianMoUp",
                                              .cond = "CondId336",
                                              .raises = true});
  stars_ =
      New<UpgradeLine>(UpgradeLine::Config{.count = EquipCount,
                                           .next = ON(GetEquipUp),
                                           .send = [this](const Upgrade& up, bool) { SendEquipUp(up.slot); },
                                           .name = &SlotName,
                                           .views = {"TianMoUp"},
                                           .remind = "TianMoEquipUp",
                                           .cond = "CondId336",
                                           .raises = true});
}

// --- messages of the server ---

void TianMoCC::Take(const TianMoCmd::Piece& told) {
  // Builds a new item from the id and the star alone; it isn't the one from the bag and has no
  // series from the message. An id of 0 leaves the slot as it was.
  const auto& [slot, item_id, star] = told;
  if (slot < 1 || slot > EquipCount || !item_id) return;
  const ItemPtr piece = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(item_id));
  piece->fuseLv = star;
  pieces_.Set(slot, piece);
}

// Replaces all the orbs at once, which also empties them when a layer opens. The layer changes
// nowhere else, so `GhostBattle` is told here and not in `OnChange`.
void TianMoCC::OnInfo(int now, const List<int>& orbs) {
  layer_ = now;
  levels_ = orbs;
  OnChange();
  GhostBattle::UpdateTianMoLevel();
}

// All three are told whatever has changed, because `GetUpgrade` shows a total of both orbs and
// pieces.
void TianMoCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
  stars_->OnChange();
}

// --- the ladder ---

// An empty orb keeps the attributes of the layer before.
Value TianMoCC::GetLvAttr(int layer, int level, int slot) {
  // `TellGains` at the local server follows the same rule for level 0. Change both together, or
  // the page will show other numbers than the player gets.
  const Value attrs = Cfg("TianMoSystemConfig")["layerAttrs"];
  return level ? attrs[layer][slot][level] : attrs[layer - 1][slot][kTop];
}

// Adds up orbs and worn pieces on top of `defaultProp`, for the player's profession. Empty slots
// are skipped. Bonuses of the suit aren't included; they have their own `attrs` in `Init`.
Value TianMoCC::GetTotalAttr() const {
  Value sum = Cfg("TianMoSystemConfig")["defaultProp"];
  const int job = RoleApi::GetRoleJob();
  for (int slot = 1; slot <= SlotCount; ++slot)
    sum = AddAttr(sum, GetLvAttr(layer_, levels_[slot], slot), job);
  for (const ItemPtr& piece : pieces_)
    if (piece) sum = AddAttr(sum, GetPieceAttrs(piece), job);
  return sum;
}

Upgrade TianMoCC::GetUpgrade() const {
  const Value cfg = Cfg("TianMoSystemConfig");
  Upgrade up{.slot = 1, .level = 1, .attrs = GetTotalAttr(), .way = Value::List({115})};
  // The level is the number of the next step, counted through all orbs: levels 2, 2, 1, 1, 1 make
  // 1 + 7 = 8, and row 8 is what the local server charges too. Before the server has told the
  // layer, the price is that of layer 1.
  for (int slot = 1; slot <= SlotCount; ++slot) up.level += levels_[slot];
  if (IS_ON_CROSSSERVER) up.lack = L("Common.OnCrossServerTip");
  up.price = cfg["layerConsume"][std::max(layer_, 1)][up.level];
  return up;
}

Value TianMoCC::GetTip(int slot) const {
  const int level = levels_[slot], now = std::max(layer_, 1);
  // A full orb goes on in the next layer, whose level 0 is worth the same as level 10 here. So
  // after layer 1, level 10 comes layer 2, level 1.
  return {{"name", L("TianMo.Tip4", {Language("TianMo")["SlotName"][slot], GetLayerName(now), level})},
          {"attrs", GetLvAttr(now, level, slot)},
          {"next", level < kTop ? GetLvAttr(now, level + 1, slot) : GetLvAttr(now + 1, 1, slot)}};
}

// --- the pieces ---

Value TianMoCC::GetPieceAttrs(const ItemPtr& piece) {
  const ItemCfgPtr cfg = ItemData::GetItemConfig(piece->item_id);
  return MulAtt(cfg->staitcAttrs, 1 + GetStarCfg(*cfg, int(piece->fuseLv))["AttrInc"].Num() / 100);
}

std::vector<Upgrade> TianMoCC::GetEquipUp(int slot) const {
  // An empty slot shows the first piece as a preview. `from` then stays null and `lack` gives the
  // reason why it can't be raised.
  const ItemPtr worn = GetEquipVo(slot), piece = worn ? worn : GetFirst(slot);
  Upgrade up{.slot = slot,
             .level = int(piece->fuseLv) + 1,
             .from = worn,
             .to = piece,
             .attrs = GetPieceAttrs(piece)};
  up.way = Value::List({112});
  up.no_dot = IS_ON_CROSSSERVER;
  if (!worn) up.lack = L("TianMo.Empty");
  // Without a row for the next star the piece is at its highest: `to` remains the piece itself,
  // with no next attributes and no price.
  if (const Value row = GetStarCfg(*ItemData::GetItemConfig(piece->item_id), up.level)) {
    // A copy, since `piece` may be the worn one that `pieces_` shares. Setting the star on it
    // directly would show a star that the server hasn't given.
    up.to = std::make_shared<ItemDataWrapper>(*piece);
    up.to->fuseLv = up.level;
    up.next_attrs = GetPieceAttrs(up.to);
    up.price = row["consume"];
  }
  return {up};
}

PROVIDE(TianMo::GetItemModel, TianMoCC::GetItemModel);
PROVIDE(TianMo::GetLayer, TianMoCC::GetLayer);
