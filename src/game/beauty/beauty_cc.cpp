/*
 * Keeps the player's beauties with their levels, worn pieces and arts, and answers what can be
 * raised, worn, learnt, mixed, smelted or exchanged. Messages write list_ and then call OnChange,
 * which tells the equipment, upgrade and exchange lines to look again; these call back into the
 * methods here for places, prices and attributes. Beauties of a browsed player are held apart in
 * otherList_ with a line of their own. Equipment lines know a place as one number, which PlaceOf
 * makes from beauty and slot and BeautyOf and SlotOf take apart.
 */
#include "game/beauty/beauty_cc.h"

#include "core/set_first.h"
#include "game/bag/bag_data.h"
#include "game/beauty/api.h"
#include "game/browse/api.h"
#include "game/exchange/api.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"
#include "ui/runtime/line_reminds.h"

using namespace BeautyLevels;

namespace {

struct BeautyLine : EquipLine {
  using EquipLine::EquipLine;
  // Puts a dot on the Change button alone, and only while HasBetter holds for that place.
  bool HasDotInTip(Act act, int place) const override { return act == Act::Change && HasBetter(place); }
};

}  // namespace

void BeautyCC::RegisterAllProtocols() {
  RegisterProtocol(BeautyCmd::kRaised, [this](int id, int level) {
    // Makes an entry if the id isn't in the map yet.
    list_[id].lv = level;
    PlayEffectOnceNew(33);
    OnChange();
  });
  RegisterProtocol(BeautyCmd::kWorn, [this](int id, const BeautyCmd::Piece& piece) {
    list_[id].equip[piece.slot] = piece.item;
    OnChange();
  });
  RegisterProtocol(BeautyCmd::kTakenOff, [this](int id, int slot) {
    // Looks the beauty up instead of using [], so taking off a piece can't create an empty entry.
    if (const auto found = list_.find(id); found != list_.end()) found->second.equip.erase(slot);
    OnChange();
  });
  RegisterProtocol(BeautyCmd::kAll, ON(OnInfo));
  RegisterProtocol(BeautyCmd::kLearnt, [this](int id, const BeautyCmd::Art& art) {
    list_[id].learn.Set(art.index, art.level);
    OnChange();
    FlushOpenByDef("BeautyLearn", 0, "learnt");
  });
  RegisterProtocol(BeautyCmd::kBrowsed, ON(OnOther));
  RegisterProtocol(BeautyCmd::kSmelted, [] {});  // the bag shows the gains
  RegisterProtocol(BeautyCmd::kMixed, ON(OnMixed));
  RegisterProtocol(BeautyCmd::kExchanges, exchanges_,
                   [this](const List<int>& groups) { SetFirst(maxPaper_, groups); });
}

void BeautyCC::Init() {
  BaseProtocol::Init();
  EquipLine::Config own = DescribeLine(list_);
  own.lock = ON(GetLock);
  own.unlock = [](int) { FloatingTopRightText(L("Beauty.EquipStr")); };
  own.offers = [](int place) { return BeautyOf(place) == 1; };
  // The place is split again for the server, which gets the beauty, the piece and the hand.
  own.wear = [this](int place, const Series& item) {
    SendDress(BeautyOf(place), item, GetHand(SlotOf(place)));
  };
  own.off = [this](int place) { SendOff(BeautyOf(place), SlotOf(place)); };
  own.gains = [](const ItemCfg& cfg) { return GetSmelt(cfg.id); };
  own.melt = ON(SendSmelt);
  own.page = "Pet#Beauty";
  own.choose = "BeautyEquip";
  own.suit = "BeautySuit";
  own.resolve = "BeautySmelt";
  own.remind = "BeautyEquip";
  line_ = New<BeautyLine>(std::move(own));
  EquipLine::Config others = DescribeLine(otherList_);
  // This line only displays: it gets no functions to wear, take off or smelt.
  others.page = "Browse#Beauty";
  others.whose = EquipTip::FROM_BROWSE_BEAUTY;
  seen_ = New<EquipLine>(std::move(others));

  ups_ =
      New<UpgradeLine>(UpgradeLine::Config{.count = GetCount(),
                                           .next = [this](int id) { return std::vector{GetUpgrade(id)}; },
                                           .send = [this](const Upgrade& up, bool) { SendUpgrade(up.slot); },
                                           .views = {"Pet#Beauty"},
                                           .remind = "BeautyUpgrade",
                                           .raises = true});
  // A second check under the same reminder name. It covers winning a beauty with diamonds, which
  // GetCanUpgrade also tests apart from the upgrade line.
  LineReminds::Add(
      this, "BeautyUpgrade", {},
      [this] {
        for (int id = 1; id <= GetCount(); ++id)
          if (CanBuy(id)) return true;
        return false;
      },
      "Pet#Beauty");
  exchanges_ = New<UpgradeLine>(UpgradeLine::Config{
      .count = int(Cfg("HeroEquipRecly")["exchange"].Count()),
      .next = ON(GetExchange),
      .send = [this](const Upgrade& up, bool) { SendExchange(up.slot, int(up.to->item_id)); },
      .views = {"BeautyExchange"},
      .remind = "BeautyExchange"});
}

// --- messages from the server ---

BeautyCC::Beauty BeautyCC::ToBeauty(const BeautyCmd::Seen& seen) {
  Beauty beauty{.lv = seen.level};
  for (const BeautyCmd::Piece& piece : seen.worn) beauty.equip[piece.slot] = piece.item;
  return beauty;
}

void BeautyCC::OnInfo(const List<BeautyCmd::Beauty>& all) {
  for (const BeautyCmd::Beauty& one : all) {
    // The whole entry is replaced, and ToBeauty leaves the arts empty, so they must be filled in
    // afterwards. Beauties that the message leaves out keep their entries.
    Beauty& beauty = list_[one.id] = ToBeauty(one);
    for (const BeautyCmd::Art& art : one.learnt) beauty.learn.Set(art.index, art.level);
  }
  OnChange();
}

void BeautyCC::OnOther(int64_t role_id, int, const List<BeautyCmd::Seen>& all) {
  Beauties beauties;
  for (const BeautyCmd::Seen& one : all) beauties[one.id] = ToBeauty(one);
  // The line is refreshed only if Answer accepts the reply for this role.
  if (otherList_.Answer(role_id, std::move(beauties))) seen_->OnChange();
}

void BeautyCC::OnMixed(bool worked, int item_id) {
  if (worked) ErrorRemind(L("Beauty.Tip5", {ItemData::GetItemName(item_id)}));
  FlushOpenByDef("BeautyMix", 0, "mix");
}

// To be called after each change to list_. The upgrade line needs it for equipment and arts too,
// as GetUpgrade adds their attributes, and the exchange line because a won beauty blocks the offer
// of her keepsake.
void BeautyCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
  exchanges_->OnChange();
  FlushOpenByDef("Pet#Pet", 0, "attrs");
}

void BeautyCC::SetUse(int id) {
  useId_ = id;
  FlushOpenByDef("Pet#Beauty", 0, "use");
}

// --- beauties ---

const BeautyCC::Beauty& BeautyCC::Find(const Beauties& beauties, int id) {
  // One shared empty beauty stands for each unknown id, so callers can read level 0 without a test
  // and without adding to the map.
  static const Beauty none;
  const auto found = beauties.find(id);
  return found == beauties.end() ? none : found->second;
}

bool BeautyCC::GetOpen(int id, bool show_notice) const {
  const Value before = GetCfg(id)["openRequire"];
  const int needed = int(before["nId"].Int());
  // Without a requirement a configured beauty is open. With nId 2 and lv 10, beauty 2 must have
  // reached level 10. An id without configuration is never open.
  const bool open = GetCfg(id) && (!before || GetBeautyVo(needed).lv >= before["lv"].Int());
  if (!open && show_notice) ErrorRemind(L("Beauty.BeautyOpenStr", {GetCfg(needed)["name"], before["lv"]}));
  return open;
}

bool BeautyCC::CanBuy(int id) const {
  // For a beauty not yet won who has a keepsake. The day must be past openDay: with 3, this starts
  // on day 4. The diamonds must cover the whole needCoin of level 1, whatever pieces are in the
  // bag.
  return !GetBeautyVo(id).lv && GetKeepsake(id) && GetOpen(id) &&
         GetOpenServerDays() > Cfg("BeautyCfg")["openDay"].Int() &&
         RoleApi::GetAllDiamond() >= GetLevel(id, 1)["needCoin"].Int();
}

bool BeautyCC::GetCanUpgrade(int id) const { return ups_->CanDo(id) || CanBuy(id); }

bool BeautyCC::GetCanEquip(int id) const {
  for (int slot = 0; slot < kSlots; ++slot)
    if (line_->HasBetter(PlaceOf(id, slot))) return true;
  return false;
}

Value BeautyCC::GetPetProps(int id) const {
  const Beauty& beauty = GetBeautyVo(id);
  // Level 1 times 0 keeps the list of attributes, so a beauty who isn't won shows them at 0.
  if (!beauty.lv) return CommonDataManagerApi::MulAtt(GetLevel(id, 1)["props"], 0);
  Value sum = GetLevel(id, beauty.lv)["props"];
  for (const auto& [slot, piece] : beauty.equip)
    sum = CommonDataManagerApi::AddAttr(sum, ItemData::GetItemConfig(piece->item_id)->extendAttrs, 0);
  return sum;
}

Value BeautyCC::GetBaseProp() const {
  Value sum = Value::NewTable();
  // Only won beauties count; the zero rows that GetPetProps has for the others stay out of the
  // sum.
  for (int id = 1; id <= GetCount(); ++id)
    if (GetBeautyVo(id).lv) sum = CommonDataManagerApi::AddAttr(sum, GetPetProps(id), 0);
  return sum;
}

// Attributes for the role; GetPetProps has those for the battle pet.
Upgrade BeautyCC::GetUpgrade(int id) const {
  const Beauty& beauty = GetBeautyVo(id);
  const Value cfg = GetCfg(id), now = GetLevel(id, beauty.lv), next = GetLevel(id, beauty.lv + 1);
  // Collects what doesn't depend on her level: the default, worn pieces, suit and arts. It goes
  // into both the current and the next attributes, so the two differ by the level alone.
  Value other = Cfg("BeautyCfg")["defaultProp"];
  auto add = [&other](const Value& attrs) { other = CommonDataManagerApi::AddAttr(other, attrs, 0); };
  std::vector<int> worn;
  for (const auto& [slot, piece] : beauty.equip) {
    // The role gets the static attributes of a piece; GetPetProps takes extendAttrs of the same
    // piece.
    add(ItemData::GetStaitcAttrs(ItemData::GetItemConfig(piece->item_id)));
    worn.push_back(int(piece->item_id));
  }
  add(GetSuitAttr(worn));
  add(GetLearntAttrs(beauty.learn));

  Upgrade up{.slot = id, .level = beauty.lv + 1, .name = cfg["name"].Str()};
  up.price = GetPrice(id, up.level);
  up.attrs = beauty.lv ? CommonDataManagerApi::AddAttr(other, now["actorProps"], 0) : other;
  // There is no row after the last level, and next_attrs then stays empty.
  if (next) up.next_attrs = CommonDataManagerApi::AddAttr(other, next["actorProps"], 0);
  if (beauty.lv || !next) return up;
  // A first piece, so a press that is held doesn't go on and spend coins on her levels.
  up.to = ItemData::ToItem(GetKeepsake(id) ? Value(GetKeepsake(id)) : Cfg("BeautyCfg")["nItemId"]);
  // Only a first win depends on another beauty; a won one has returned above.
  if (!GetOpen(id)) {
    const Value before = cfg["openRequire"];
    up.lack = L("Beauty.BeautyOpenStr", {GetCfg(int(before["nId"].Int()))["name"], before["lv"]});
  }
  const Cost::Part keepsake = Cost(up.price).parts.at(0);
  // Spreads needCoin over the missing pieces: 600 with 3 needed and 1 in the bag gives 600 / 2 =
  // 300. IsEnough is tested first, so the divisor can't be 0.
  if (GetKeepsake(id) && !keepsake.IsEnough() && !IsOfferDay())
    up.diamonds = int(next["needCoin"].Int() / (keepsake.need - keepsake.have));
  // Holds back the dot up to and including openDay for a beauty without a keepsake; CanBuy uses
  // the opposite side of the same limit.
  up.no_dot = !GetKeepsake(id) && GetOpenServerDays() <= Cfg("BeautyCfg")["openDay"].Int();
  return up;
}

// --- equipment ---

EquipLine::Config BeautyCC::DescribeLine(const Beauties& whose) const {
  // worn keeps a reference to the map, not a copy. Changes show at once, but the map must live as
  // long as the line.
  return {.kinds = ItemKinds::GetIsBeautyEquip,
          .slots = ON(GetPlaces),
          .worn = [&whose](int place) -> ItemPtr {
            const auto& equip = Find(whose, BeautyOf(place)).equip;
            const auto found = equip.find(SlotOf(place));
            return found == equip.end() ? nullptr : found->second;
          },
          .rank = &EquipLine::GetStage,
          .glows = ON(IsPairWorn),
          .name = [](int place) { return Language("Beauty")["SlotName"][SlotOf(place) + 1].Str(); }};
}

// Slots of the beauties that are won, and always of the first one.
std::vector<int> BeautyCC::GetPlaces(const ItemCfg& cfg) const {
  std::vector<int> places;
  for (int id = 1; id <= GetCount(); ++id) {
    if (id > 1 && !GetBeautyVo(id).lv) continue;
    // A kind that fits a single slot gives the same place twice. The comparison then counts as 1
    // and drops the last entry, so the place isn't listed double. Hands are judged by what the
    // player's own line wears.
    const int left = PlaceOf(id, GetSlot(cfg.suitId)), right = PlaceOf(id, GetSlot(cfg.suitId, 1));
    const std::vector<int> hands = EquipLine::GetHands(left, right, line_->GetConfig().worn);
    places.insert(places.end(), hands.begin(), hands.end() - (left == right));
  }
  return places;
}

std::optional<EquipLine::Lock> BeautyCC::GetLock(int place) const {
  // GetPlaces lists the first beauty even before she is won, so a place can be offered and still
  // be locked here.
  if (GetBeautyVo(BeautyOf(place)).lv) return {};
  return EquipLine::Lock{L("Beauty.Locked")};
}

bool BeautyCC::IsPairWorn(const ItemPtr& piece) const {
  for (const Beauties* whose : std::initializer_list<const Beauties*>{&list_, &otherList_})
    for (const auto& [id, beauty] : *whose) {
      auto wears = [&equip = beauty.equip](auto test) {
        return std::ranges::any_of(equip, [&](const auto& worn) { return test(worn.second); });
      };
      // Finds the wearer by the piece itself and not by its item id, as others may wear the same
      // kind. The first match decides.
      if (!wears([&](const ItemPtr& worn) { return worn == piece; })) continue;
      const Value pair = GetHasSuit(ItemData::GetItemConfig(piece->item_id)->suitId, int(piece->item_id));
      // Counts the parts of the suit that she wears, by item id: one of two gives 1, and only both
      // give 2 and the glow.
      int whole = 0;
      for (const Value& part : pair["needItem"])
        whole += wears([&](const ItemPtr& worn) { return worn->item_id == part.Int(); });
      return whole == 2;
    }
  return false;
}

// --- arts ---

Upgrade BeautyCC::GetLearning(int id, int index) const {
  const Beauty& beauty = GetBeautyVo(id);
  const Value row = Cfg("BeautyLearnProp")[index];
  const int learnt = beauty.learn[index];
  Upgrade up{.slot = index, .level = learnt + 1, .name = row["name"].Str()};
  // At maxAddLev the price stays empty, as there is no further level to pay for.
  if (learnt < row["maxAddLev"].Int()) up.price = row["consume"];
  if (beauty.lv < row["needLevel"].Int())
    up.lack = L("Beauty.LearnLimitStr", {row["needLevel"], GlobalFunc::GetChinese(index)});
  return up;
}

int BeautyCC::GetCanLearn(int id) const {
  // Returns the first art that can be raised now, or 0. The first locked art ends the search: if
  // art 1 can't be raised and art 2 is locked, art 3 isn't looked at.
  for (int index = 1; Cfg("BeautyLearnProp")[index]; ++index) {
    const Upgrade up = GetLearning(id, index);
    if (!up.lack.empty()) return 0;
    if (up.CanDo()) return index;
  }
  return 0;
}

// --- making, smelting and exchanging equipment ---

std::vector<ItemPtr> BeautyCC::GetPieces(int kind, int stage) {
  std::vector<ItemPtr> pieces;
  for (const ItemPtr& item : BagData::Instance->GetItemDataList()) {
    const ItemCfgPtr& cfg = ItemData::GetItemConfig(item->item_id);
    // Pieces offered in an exchange are left out, here and in GetSmeltList, so they don't count as
    // material.
    if (ItemKinds::IsBaseEquipType(cfg->type) && cfg->type == kind && cfg->stype == stage &&
        !ExchangeApi::IsOffered(item->series))
      pieces.push_back(item);
  }
  return pieces;
}

bool BeautyCC::CanMix(const Value& recipe) {
  return Cost(recipe["consume"]).IsEnough() &&
         int(GetPieces(int(recipe["nPos"].Int()), int(recipe["nLevel"].Int())).size()) >=
             recipe["needCount"].Int();
}

bool BeautyCC::GetPaperRemind(const ItemPtr& paper) const {
  if (!GameCondMgr::Instance->GetValue("CondId152")) return false;
  for (const Value& recipe : GetMixCfg(ItemData::GetItemConfig(paper->item_id)->suitId)) {
    const int kind = int(recipe["nPos"].Int()), stage = int(recipe["nLevel"].Int());
    // The recipe must take this paper as its first cost, and this one stack must be enough; other
    // stacks aren't added.
    if (recipe["consume"][1]["id"].Int() != paper->item_id ||
        paper->num < recipe["consume"][1]["count"].Int())
      continue;
    // Compares with both hands of the first beauty only. A lower stage in one of them and a single
    // matching piece in the bag are enough for the reminder.
    for (int hand : {0, 1})
      if (EquipLine::GetStage(line_->GetWorn(PlaceOf(1, GetSlot(kind, hand)))) < stage &&
          !GetPieces(kind, stage).empty())
        return true;
  }
  return false;
}

std::vector<ItemPtr> BeautyCC::GetSmeltList() {
  std::vector<ItemPtr> items;
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (GetSmelt(item->item_id) && !ExchangeApi::IsOffered(item->series)) items.push_back(item);
  return items;
}

std::vector<Upgrade> BeautyCC::GetExchange(int group) const {
  const Value rows = Cfg("HeroEquipRecly")["exchange"][group];
  const int shown = CountOffers(group, maxPaper_[group]);
  std::vector<Upgrade> offers;
  for (const Value& row : rows["itemLists"]) {
    // Offers follow the order of the table and stop at the count that CountOffers allows for this
    // group.
    if (int(offers.size()) == shown) break;
    const int64_t item = row["nItemId"].Int();
    offers.push_back({.slot = group,
                      .to = ItemData::ToItem(item),
                      .price = {{"type", 0}, {"id", rows["nChipItemId"]}, {"count", row["needCount"]}}});
    // A keepsake is needed once. If its beauty is won or it is already in the bag, the offer stays
    // in the list with the reason why it can't be taken.
    for (int id = 1; id <= GetCount(); ++id)
      if (GetKeepsake(id) == item && (GetBeautyVo(id).lv || BagData::Instance->GetHasItemInBag(int(item))))
        offers.back().lack = L("Beauty.OneKeepsake", {GetCfg(id)["name"]});
  }
  return offers;
}

PROVIDE(Beauty::GetBaseProp, BeautyCC::GetBaseProp);
PROVIDE(Beauty::SetUse, BeautyCC::SetUse);
