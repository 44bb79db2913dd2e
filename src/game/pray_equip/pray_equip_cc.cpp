/*
 * Keeps the client's view of the worn blessed pieces and describes them to the shared equipment
 * code. Messages from the server go through Put into list_, and the EquipLine made in Init reads
 * them back through GetVo. Requests to wear or take off a piece are just sent: list_ changes when
 * the server answers. The suit and the total attributes are worked out from list_ at each call, so
 * there is no second state to keep in step.
 */
#include "game/pray_equip/pray_equip_cc.h"

#include "game/role/api.h"
#include "ui/equip/worn_list.h"

namespace {

std::string SlotName(int slot) { return Language("PrayEquip")["Name"][slot].Str(); }

// A worn piece is replaced from the bag, not by a button in its own tip.
struct PrayLine : EquipLine {
  using EquipLine::EquipLine;
  std::vector<Act> GetActs(const ItemPtr& item, std::optional<int> slot) const override {
    std::vector<Act> acts = EquipLine::GetActs(item, slot);
    std::erase(acts, Act::Change);
    return acts;
  }
};

}  // namespace

void PrayEquipCC::RegisterAllProtocols() {
  RegisterProtocol(PrayEquipCmd::kAll, line_, [this](const List<PrayEquipCmd::Piece>& pieces) {
    // Takes the same way as a single change, so both messages obey the slot check in Put.
    for (const auto& [slot, item_id] : pieces) Put(slot, item_id);
  });
  RegisterProtocol(PrayEquipCmd::kOne, line_, ON(Put));
}

void PrayEquipCC::Init() {
  BaseProtocol::Init();
  // All pieces count as level 1 and none beats another, so a worn piece is never reported as
  // improvable. The callbacks capture this object, which owns line_.
  line_ = New<PrayLine>(EquipLine::Config{.kinds = ItemKinds::GetIsPrayEquip,
                                          .worn = ON(GetVo),
                                          .level = [](const ItemPtr&) { return 1; },
                                          .beats = [](const ItemPtr&, const ItemPtr&) { return false; },
                                          .wear = [this](int, const Series& item) { SendDress(item); },
                                          .off = ON(SendOff),
                                          .name = &SlotName,
                                          .suits = {GetSuit()},
                                          .page = "Active#PrayEquip",
                                          .choose = "PrayEquipChoose",
                                          .suit = "PrayEquipSuit",
                                          .remind = "PrayEquipDress",
                                          .cond = "CondId56"});
}

void PrayEquipCC::Put(int slot, int64_t item_id) {
  // Slots count from 1 to 5, and others are ignored. An item id of 0 in these messages means that
  // the slot is empty.
  if (slot >= 1 && slot <= EquipCount) list_.Set(slot, MakePiece(int(item_id)));
}

// PrayerSuitConfig is one record, so it is wrapped in a list to form the single row of the suit. A
// slot has level 1 with a piece and 0 without: five filled slots give stage 1, while a gap leaves
// a slot at 0 and the set incomplete.
Suit PrayEquipCC::GetSuit() const {
  return {.rows = [] { return Value::List({Cfg("PrayerSuitConfig")}); },
          .slots = {1, 2, 3, 4, 5},
          .level = [this](int slot) { return int(bool(GetVo(slot))); },
          .name = [](int slot, int) { return SlotName(slot); },
          .title = [](int) { return L("PrayEquip.Tip1"); },
          .skill =
              [](const Value& cfg, int) {
                return SuitRow::Skill{cfg["skillName"].Str(), cfg["skillDesc"].Str(),
                                      ResPath::GetCommon2("suit_skill_1"), 1};
              },
          .greys = false};
}

Value PrayEquipCC::GetTotalAttr() const {
  const Value cfg = Cfg("PrayerSuitConfig");
  // The sum starts from the default properties, so there is a result even with nothing worn. Worn
  // pieces are added next, and the attributes of the set once its stage is above 0.
  Value sum = cfg["defaultProp"];
  auto add = [&](const Value& attrs) {
    sum = CommonDataManagerApi::AddAttr(sum, attrs, RoleApi::GetRoleJob());
  };
  for (const ItemPtr& worn : list_)
    if (worn) add(ItemData::GetItemConfig(worn->item_id)->staitcAttrs);
  if (GetSuit().GetStage()) add(cfg["props"]);
  return sum;
}
