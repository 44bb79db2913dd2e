/*
 * Keeps the slot levels of one line of equipment, the role's own and those of a browsed player, as
 * pieces made from the line's tables. Messages replace the pieces, and then the equipment and
 * upgrade lines are told to refresh. Those lines hold callbacks into this object, so offers,
 * prices and set bonuses are worked out from the current pieces when asked for. Requests change
 * nothing here: a slot changes when the server answers.
 */
#include "game/real_ancient/real_ancient_cc.h"

#include "game/browse/api.h"
#include "game/real_ancient/api.h"
#include "game/role/api.h"
#include "game/vip/api.h"
#include "ui/cost/cost.h"

void RealAncientCC::RegisterAllProtocols() {
  RegisterProtocol(cfg.cmds.one, [this](int slot, int level) {
    constexpr int kRaised = 31;  // an effect
    list_.Set(slot, cfg.MakePiece(slot, level));
    PlayEffectOnceNew(kRaised);
    OnChange();
  });
  // Replaces all slots at once and, unlike the message for a single slot, plays no effect.
  RegisterProtocol(cfg.cmds.all, [this](const List<int>& levels) {
    list_ = MakePieces(levels);
    OnChange();
  });
  RegisterProtocol(cfg.cmds.browsed, [this](int64_t role_id, const List<int>& levels) {
    // The role's id goes along with the pieces, and the browsed line refreshes only if Answer
    // accepts them.
    if (otherList_.Answer(role_id, MakePieces(levels))) seen_->OnChange();
  });
}

List<RealLine::Piece> RealAncientCC::MakePieces(const List<int>& levels) const {
  List<RealLine::Piece> pieces;
  int slot = 0;
  // Levels arrive without slot numbers: their order tells the slot, counted from 1.
  for (int level : levels) pieces.Push(cfg.MakePiece(++slot, level));
  return pieces;
}

// The equipment of the role, and that of a browsed player.
void RealAncientCC::MakeLines() {
  EquipLine::Config own{.kinds = cfg.kinds,
                        .level = [](const ItemPtr& item) { return item->stage.value_or(1); },
                        .attrs =
                            [this](const ItemPtr& item) {
                              // In these items' configuration, suitId holds the number of the
                              // slot.
                              const int slot = ItemData::GetItemConfig(item->item_id)->suitId;
                              return cfg.GetLevelCfg(slot, RealLine::GetLevel(item))["props"];
                            },
                        .name = [this](int slot) { return cfg.GetSlotName(slot); }};
  // Copied before the callbacks for wearing, melting and exchange are set, so the browsed line has
  // none of them. RealAncientPlaces tells the two lines apart by wear, so it must not be set
  // before this copy.
  EquipLine::Config others = own;
  // A slot is activated with its first item, when the player asks for it. All other items can only be melted.
  own.slots = [this](const ItemCfg& item) {
    const ItemPtr first = cfg.MakePiece(item.suitId, 1);
    return first && first->item_id == item.id ? std::vector{item.suitId} : std::vector<int>();
  };
  own.offers = own.dots = [](int) { return false; };
  own.worn = [this](int slot) { return list_[slot]; };
  own.lack = [](int slot, const ItemCfg&) { return IsOpen(slot) ? "" : L("RealAncient.NotYet"); };
  // Putting on the first piece is the same request as raising the slot: the server gets the slot
  // alone, not the item.
  own.wear = [this](int slot, const Series&) { SendUp(slot); };
  own.suits = GetSuits();
  own.page = cfg.role;
  own.suit = cfg.suit;
  own.resolve = cfg.name + "Resolve";
  own.exchange = cfg.name + "Exchange";
  // Where the line has melts_offers, gains are given just for items in the current exchange;
  // otherwise the table decides for all items.
  own.gains = [this](const ItemCfg& item) {
    return !cfg.melts_offers || IsOffered(item.id) ? cfg.GetGains(item.id) : Value();
  };
  own.melt = [this](const std::vector<Series>& items) {
    // One message for each item.
    for (const Series& item : items) SendResolve(item);
  };
  own.never_replaced = true;
  line_ = New<EquipLine>(std::move(own));
  others.worn = [this](int slot) { return otherList_[slot]; };
  others.suits = cfg.GetSuits([this](int slot) { return RealLine::GetLevel(otherList_[slot]); });
  others.page = cfg.browse;
  seen_ = New<EquipLine>(std::move(others));
}

void RealAncientCC::Init() {
  Listed::Init();
  MakeLines();
  // Must come after MakeLines, as the name is read from line_.
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.count = cfg.CountSlots(),
                                              .next = ON(GetNext),
                                              .send = [this](const Upgrade& up, bool) { SendUp(up.slot); },
                                              .name = line_->GetConfig().name,
                                              .views = {cfg.up},
                                              .remind = Name(cfg.remind_up),
                                              .raises = true,
                                              .opens_on = {}});
  exchanges_ = New<UpgradeLine>(
      UpgradeLine::Config{.next = [this](int) { return GetExchangeList(); },
                          .send = [this](const Upgrade& up, bool) { SendExchange(up.to->item_id); },
                          .views = {cfg.name + "Exchange"},
                          .remind = Name(cfg.name + "Exchange")});
}

void RealAncientCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
}

// --- slots and exchange ---

bool RealAncientCC::IsOpen(int slot) { return RealLine::IsOpen(slot, GetCombindCount()); }

// The next step of a slot, or nothing if the slot is closed or not listed.
std::vector<Upgrade> RealAncientCC::GetNext(int slot) const {
  if (!IsOpen(slot) || !cfg.IsListed(slot)) return {};
  const int level = GetVo(slot);
  // An empty slot has no attributes of its own, so it borrows those of level 1 and multiplies them
  // by 0 below. The player then sees a rise from zero to the values of level 1.
  const Value now = cfg.GetLevelCfg(slot, std::max(level, 1))["props"],
              next = cfg.GetLevelCfg(slot, level + 1);
  // At the highest level there is no next row: the target stays the present piece, and next
  // attributes and price are read from an empty value.
  return {{.slot = slot,
           .level = level + 1,
           .from = list_[slot],
           .to = next ? cfg.MakePiece(slot, level + 1) : list_[slot],
           .attrs = level ? now : CommonDataManagerApi::MulAtt(now, 0),
           .next_attrs = next["props"],
           .price = Cost::FirstOf(next["consume"]),
           .way = cfg.way}};
}

bool RealAncientCC::IsOffered(int item_id) const {
  // The offers depend on the number of server merges and the days since, so the table is asked
  // anew each time.
  for (const Value& row : cfg.GetExchangeCfg(GetCombindCount(), GetCombineDays()))
    if (row["nItemId"] == item_id) return true;
  return false;
}

std::vector<Upgrade> RealAncientCC::GetExchangeList() const {
  std::vector<Upgrade> offers;
  // The offers aren't tied to equipment slots, so all of them stand under slot 1.
  for (const Value& row : cfg.GetExchangeCfg(GetCombindCount(), GetCombineDays()))
    offers.push_back(
        {.slot = 1, .to = ItemData::ToItem(row["nItemId"].Int()), .price = Cost::FirstOf(row["consume"])});
  return offers;
}

// Counts the slots of the first line that have reached the wanted level. With a target of 6,
// levels 3, 0 and 7 count as 1.
static const VipQuest vip_quest{VipQuest::ChuanShiEquip, [](const Value& target) {
                                  const RealAncientCC& cc = *RealAncientCC::All().at(0);
                                  int64_t count = 0;
                                  for (int slot = 1; slot <= cc.cfg.CountSlots(); ++slot)
                                    count += cc.GetVo(slot) >= target[3].Int(1);
                                  return count;
                                }};

static int GetVo(int slot) {
  const RealAncientCC* cc = RealAncientCC::Find("AncientUp#Ancient");
  // Without a handler for the page, a slot counts as empty.
  return cc ? cc->GetVo(slot) : 0;
}
PROVIDE(RealAncient::GetVo, GetVo);
