/*
 * Keeps the stones that the server reports for the holes of god equipment and connects them to an
 * EquipLine. Server messages fill list_, keyed by the slot number that RockHole makes from piece
 * and hole; the line reads it back through the callbacks set in Init. The player's actions run the
 * other way, from the line through those callbacks to the Send methods. Whether a hole is open is
 * not stored but worked out from the worn piece, so a change of god equipment must refresh the
 * line as well.
 */
#include "game/ancient_rock/ancient_rock_cc.h"

#include "game/ancient/api.h"
#include "game/ancient_rock/api.h"
#include "game/bag/api.h"
#include "game/browse/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"

namespace {

// The tip of a stone in the bag opens the page, where the player chooses the piece. An inlaid stone is changed only for a higher one, and
// comes out first: a server may refuse a stone for a filled hole, or destroy the old one.
struct RockLine : EquipLine {
  using EquipLine::EquipLine;
  std::vector<Act> GetActs(const ItemPtr& stone, std::optional<int> slot) const override {
    if (!slot) return {};
    std::vector<Act> acts = EquipLine::GetActs(stone, slot);
    // Without a better stone for this hole, changing would bring nothing, so only the other
    // actions remain.
    if (!HasBetter(*slot)) std::erase(acts, Act::Change);
    return acts;
  }
  void Do(Act act, const ItemPtr& stone, std::optional<int> slot) override {
    if (act == Act::Change) {
      // Taking out is requested before putting in. With no free place in the bag the second
      // request is not sent.
      EquipLine::Do(Act::Off, stone, slot);
      if (BagApi::GetEmptyNum() <= 0) return;  // it stays in the hole
    }
    EquipLine::Do(act, stone, slot);
  }
};

}  // namespace

void AncientRockCC::RegisterAllProtocols() {
  using AncientRockCmd::Stone;
  RegisterProtocol(AncientRockCmd::kOne, line_, [this](int piece, const Stone& stone) {
    // An item id of 0 stores null, which GetStone returns just as it does for a hole that has no
    // entry.
    list_[RockHole{piece, stone.pos}.GetSlot()] = MakeStone(stone.item_id);
  });
  RegisterProtocol(AncientRockCmd::kAll, line_, [this](const List<Lot<Stone>>& pieces) {
    // The message describes all holes, so stones that it no longer mentions have to go first.
    list_.clear();
    // The place in the outer list, counted from 1, is the piece's number; each stone names only
    // its hole.
    for (int piece = 1; piece <= int(pieces.Count()); ++piece)
      for (const Stone& stone : pieces[piece])
        list_[RockHole{piece, stone.pos}.GetSlot()] = MakeStone(stone.item_id);
  });
  RegisterProtocol(AncientRockCmd::kOpened, [] { PopupApi::DelayShowSpecial("AncientRock"); });
  RegisterProtocol(AncientRockCmd::kMixed, [this] { PlayEffectOnceNew(18); });
}

void AncientRockCC::Init() {
  BaseProtocol::Init();
  line_ = New<RockLine>(EquipLine::Config{
      .kinds = ItemKinds::GetIsAncientRock,
      .slots =
          [](const ItemCfg& cfg) {
            std::vector<int> slots;  // in worn pieces; else in the first one
            // A stone's suitId is the hole it fits. With pieces 1 and 3 worn, a stone for hole 2
            // gets the slots of {1, 2} and {3, 2}.
            for (int piece : GetShowList()) slots.push_back(RockHole{piece, cfg.suitId}.GetSlot());
            if (slots.empty()) slots.push_back(RockHole{1, cfg.suitId}.GetSlot());
            return slots;
          },
      .worn = [this](int slot) { return GetStone(RockHole::OfSlot(slot)); },
      .lack =
          [](int slot, const ItemCfg&) {  // also of a filled hole, whose stone can only be taken out then
            const RockHole hole = RockHole::OfSlot(slot);
            return IsOpen(hole) ? "" : L("AncientRock.NotYet", {GetCfg()["openHole"][hole.pos]});
          },
      .wear = [this](int slot, const Series& item) { SendDress(RockHole::OfSlot(slot), item); },
      .off = [this](int slot) { SendOff(RockHole::OfSlot(slot)); },
      .lock = [this](int slot) { return GetLock(RockHole::OfSlot(slot)); },
      .unlock =
          [](int slot) {
            const RockHole hole = RockHole::OfSlot(slot);
            // A hole counts as closed both when the grade is too low and when no piece is worn;
            // the message tells the two apart.
            ErrorRemind(GetPiece(hole.piece) ? L("AncientRock.NotYet", {GetCfg()["openHole"][hole.pos]})
                                             : L("AncientRock.NoPiece"));
          },
      .name = [](int slot) { return Language("AncientRock")["Hole"][RockHole::OfSlot(slot).pos].Str(); },
      .page = "AncientRock#Rock",
      .choose = "AncientRockChoose",
      .remind = "AncientRock"});
  // Another piece can open or close holes without any message about stones.
  Bind(Ancient::EventEquip, ON(OnPieces));
}

void AncientRockCC::OnPieces() {
  line_->OnChange();
  // IsRockOpen depends on the worn pieces, so the condition has to be checked again whenever they
  // change.
  CheckCondType("AncientRockOpen");
}

// --- queries ---

ItemPtr AncientRockCC::MakeStone(int item_id) { return item_id ? ItemData::ToItem(item_id) : nullptr; }

ItemPtr AncientRockCC::GetStone(RockHole hole, bool other) const {
  // Stones of a browsed player are not in list_; they are made from the item id on each call,
  // after showPos has turned the piece into its god slot.
  if (other) return MakeStone(BrowseApi::GetRock(int(GetCfg()["showPos"][hole.piece].Int()), hole.pos));
  const auto found = list_.find(hole.GetSlot());
  return found == list_.end() ? nullptr : found->second;
}

ItemPtr AncientRockCC::GetPiece(int piece) {
  return Ancient::GetSlotData(int(GetCfg()["showPos"][piece].Int()));
}

// The reverse of showPos, counted from 1: if showPos were {7, 3}, god slot 3 would give piece 2.
// Slots that are not in the table give no value.
std::optional<int> AncientRockCC::GetPieceOf(int god_slot) {
  int piece = 0;
  for (const Value& slot : GetCfg()["showPos"])
    if (++piece; slot.Int() == god_slot) return piece;
  return {};
}

std::vector<int> AncientRockCC::GetShowList() {
  std::vector<int> pieces;
  // clientPos lists god slots in the order of the window, so each one is translated back to a
  // piece. A piece that is not worn is passed on as null and must come out as stage 0 to be left
  // out.
  for (const Value& slot : GetCfg()["clientPos"])
    if (const auto piece = GetPieceOf(int(slot.Int())); piece && EquipLine::GetStage(GetPiece(*piece)))
      pieces.push_back(*piece);
  return pieces;
}

Value AncientRockCC::GetMixCfg(int item_id) {
  for (const Value& row : GetCfg()["combinLists"])
    if (row["needItemId"].Int() == item_id) return row;
  return {};
}

bool AncientRockCC::IsOpen(RockHole hole) {
  // The grade itself is enough: a hole that asks for 3 is closed at 2 and open at 3.
  return EquipLine::GetStage(GetPiece(hole.piece)) >= GetCfg()["openHole"][hole.pos].Int();
}

// A worse piece closes a filled hole only once the stone has been taken out.
std::optional<EquipLine::Lock> AncientRockCC::GetLock(RockHole hole) const {
  if (GetStone(hole) || IsOpen(hole)) return {};
  return EquipLine::Lock{L("AncientRock.Locked", {GetCfg()["openHole"][hole.pos]})};
}

Value AncientRockCC::GetAttrs(int piece) const {
  // The sum begins with defaultProp, so even a piece with no stones yields that table.
  Value attrs = GetCfg()["defaultProp"];
  for (int pos = 1; pos <= RockHole::kHoles; ++pos)
    if (const ItemPtr stone = GetStone({piece, pos}))
      attrs = CommonDataManagerApi::AddAttr(
          attrs, ItemData::GetStaitcAttrs(ItemData::GetItemConfig(stone->item_id)), 0);
  return attrs;
}

// The stages are read when the suit is evaluated, not when it is built. Its slots are slots of the
// line, from which OfSlot recovers both piece and hole; `other` is captured, so the suit stays
// with the player it was made for.
Suit AncientRockCC::GetSuit(int piece, bool other) const {
  Suit suit{
      .rows = [] { return GetCfg()["suitLists"]; },
      .level = [this,
                other](int slot) { return EquipLine::GetStage(GetStone(RockHole::OfSlot(slot), other)); },
      .name = [](int slot, int) { return Language("AncientRock")["Hole"][RockHole::OfSlot(slot).pos].Str(); },
      .title = [](int stage) { return L("AncientRock.Suit", {stage}); }};
  for (int pos = 1; pos <= RockHole::kHoles; ++pos) suit.slots.push_back(RockHole{piece, pos}.GetSlot());
  return suit;
}

PROVIDE(AncientRock::IsRockOpen, AncientRockCC::IsRockOpen);
