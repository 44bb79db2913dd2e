/*
 * Keeps the level of each card and the points of the Super pools as the server reports them, and
 * works out prices, attributes and suit bonuses from them. Levels are stored by the item of the
 * card, and a card without an entry is inactive. Messages update this state first, then tell the
 * upgrade lines, and changes of cards also fire EventUpdate. Raising a card only sends a request;
 * the level changes when the server answers.
 */
#include "game/card_handle/card_handlebook_cc.h"

#include "game/card_handle/api.h"
#include "game/role/api.h"

using enum CardBook::Class;

void CardHandlebookCC::RegisterAllProtocols() {
  RegisterProtocol(CardHandleCmd::kAll, ON(OnList));
  RegisterProtocol(CardHandleCmd::kRaised, ON(OnCard));
  // Replaces all pools at once, while kPool sets a single one. Only the Super line is told,
  // because other classes pay with attributes of the role.
  RegisterProtocol(CardHandleCmd::kPools, [this](const List<int64_t>& points) {
    superCardPoint_ = points;
    GetLine(Super).OnChange();
  });
  RegisterProtocol(CardHandleCmd::kPool, [this](int pool, int points) {
    superCardPoint_.Set(pool, points);
    GetLine(Super).OnChange();
  });
}

void CardHandlebookCC::Init() {
  BaseProtocol::Init();
  static const Name reminds[] = {"CardHandlebookWorld", "CardHandlebookGod", "CardHandlebookBeauty",
                                 "CardHandlebookSuper"};
  // Lines are added in the order of the classes, because GetLine and reminds take class - 1 as
  // index.
  for (int cls = World; cls <= kClasses; ++cls)
    lines_.push_back(New<UpgradeLine>(UpgradeLine::Config{
        .count = CardBook::GetSuitCount(cls),
        .next = [this, cls](int suit) { return GetNext(cls, suit); },
        .send = [cls](const Upgrade& up, bool) { SendProto(CardHandleCmd::kRaise, cls, up.slot, up.row); },
        .views = {GetPage(cls)},
        .remind = reminds[cls - 1],
        .raises = true}));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [] { SendProto(CardHandleCmd::kAsk); });
  // Points of the other classes are role attributes, so no card message tells of their change.
  // Each line is checked again, as a line can't tell which attribute changed.
  OnRoleAttr({OBJ_ATTR::ACTOR_CARD_BOSS_POINT, OBJ_ATTR::ACTOR_CARD_BEAUTY_POINT}, [this] {
    for (auto& line : lines_) line->OnChange();
  });
}

const char* CardHandlebookCC::GetPage(int cls) {
  static const char* const pages[] = {"CardHandlebook#World", "CardHandlebook#God", "CardHandlebook#Beauty",
                                      "CardHandlebook#Super"};
  return pages[cls - 1];
}

// --- messages from the server ---

const CardBook::Card* CardHandlebookCC::TakeCard(const CardHandleCmd::Card& told) {
  const Card* card = book_.Find(told.cls, told.suit, told.index);
  // Cards missing from the local tables are skipped, so levels_ only has items that the book
  // knows.
  if (card) levels_[card->needItem] = told.level;
  return card;
}

// Adds to the known levels without clearing them: a card that isn't in the list keeps its level.
// The lines are told once, after all levels are stored.
void CardHandlebookCC::OnList(const List<CardHandleCmd::Card>& cards) {
  for (const CardHandleCmd::Card& card : cards) TakeCard(card);
  for (auto& line : lines_) line->OnChange();
  Fire(CardHandle::EventUpdate);
}

void CardHandlebookCC::OnCard(const CardHandleCmd::Card& told) {
  constexpr int kActivated = 20, kRaised = 33;
  const Card* card = TakeCard(told);
  if (!card) return;
  // TakeCard has already stored the new level, so level 1 here means that the card was just
  // activated.
  PlayEffectOnceNew(GetLevel(*card) <= 1 ? kActivated : kRaised);
  GetLine(card->cls).OnChange();
  FlushOpenByDef("CardHandleDetail");
  Fire(CardHandle::EventUpdate);
}

// --- cards ---

int CardHandlebookCC::GetLevel(const Card& card) const {
  const auto found = levels_.find(card.needItem);
  return found == levels_.end() ? 0 : found->second;
}

bool CardHandlebookCC::CheckIsActiveByItem(int item_id) const {
  const Card* card = book_.FindByItem(item_id);
  return card && GetLevel(*card) > 0;
}

int64_t CardHandlebookCC::GetMyCardPoint(const Card& card) const {
  // Pools of Super don't match suits one to one: the first four cards of suit 1 use pool 5.
  if (card.cls == Super) return superCardPoint_[card.GetPool()];
  return RoleData::Instance->GetAttr(card.cls == Beauty ? OBJ_ATTR::ACTOR_CARD_BEAUTY_POINT
                                                        : OBJ_ATTR::ACTOR_CARD_BOSS_POINT);
}

static Value GetPointName(const CardBook::Card& card) {
  const Value texts = Language("CardHandlebook");
  return card.cls == Super ? texts["SuperPoint"][card.GetPool()]
                           : texts[card.cls == Beauty ? "BeautyPoint" : "Point"];
}

// An inactive card costs one of its item, an active one costs points, and a card at its top gets
// no price. A card at level 3 of 5 gives an upgrade to level 4 with needValue of levels[4].
Upgrade CardHandlebookCC::GetUpgrade(const Card& card) const {
  const int level = GetLevel(card);
  Upgrade up{.slot = card.suit, .level = level + 1, .row = card.index};
  if (!level)
    up.price = {{"type", 0}, {"id", card.needItem}, {"count", 1}};
  else if (level < card.GetTop())
    up.price = {{"name", GetPointName(card)},
                {"have", GetMyCardPoint(card)},
                {"count", card.levels[level + 1]["needValue"]}};
  return up;
}

std::vector<Upgrade> CardHandlebookCC::GetNext(int cls, int suit) const {
  std::vector<Upgrade> list;
  // A closed suit offers no upgrades, so its line has nothing to do there even if the user holds
  // the items.
  if (!CheckSuitOpen(cls, suit)) return list;
  for (const Card& card : book_.GetSuit(cls, suit))
    if (card.isShow) list.push_back(GetUpgrade(card));
  return list;
}

// The tip with the opening condition appears only for a closed suit, and only when the caller asks
// for it.
bool CardHandlebookCC::CheckSuitOpen(int cls, int suit, bool show_tip) {
  if (CardBook::IsOpen(cls, suit, GetOpenServerDays(), GetCombindCount(), GetCombineDays())) return true;
  if (show_tip) FloatingTopRightText(CardBook::GetSuitCfg(cls, suit)["desc"].Str());
  return false;
}

// --- attributes ---

Value CardHandlebookCC::GetCardProp(const Card& card, int level) {
  // Level 0 has no row of its own. It borrows the attributes of level 1 and multiplies them by 0,
  // so a view can list their names with zeros.
  const Value attrs =
      CommonDataManagerApi::AddAttr(Value::NewTable(), card.levels[std::max(level, 1)]["props"], 0);
  return level > 0 ? attrs : CommonDataManagerApi::MulAtt(attrs, 0);
}

// Adds the negated attributes of the level before: 100 at level 2 and 150 at level 3 give a gain
// of 50. For level 1 the part before is all zeros, so the gain is the full value.
Value CardHandlebookCC::GetCardGain(const Card& card, int level) {
  const Value before = CommonDataManagerApi::MulAtt(GetCardProp(card, level - 1), -1);
  return CommonDataManagerApi::AddAttr(before, GetCardProp(card, level), 0);
}

Value CardHandlebookCC::SumUp(const std::vector<const Card*>& cards, const Value& attrs) const {
  Value all = Value::NewTable();
  // Rows hold the whole attributes of a level and not the increase, so one row per card is enough.
  // They start at 1, so an inactive card adds nothing.
  for (const Card* card : cards)
    for (const Value& attr : card->levels[GetLevel(*card)]["props"]) all.Push(attr);
  return CommonDataManagerApi::AddAttr(attrs, all, 0);
}

Value CardHandlebookCC::GetAllCardProp() const {
  // Starting from zeroProps keeps those attributes in the list while no card is active.
  return SumUp(book_.GetAll(), Cfg("PokedexConfig")["zeroProps"]);
}

Value CardHandlebookCC::GetClassSuitCardProp(int cls, int suit) const {
  std::vector<const Card*> cards;
  for (const Card& card : book_.GetSuit(cls, suit)) cards.push_back(&card);
  const Value sum = SumUp(cards);
  // With no active card the sum is empty, and the zeros of the last card's attributes stand in for
  // it. A suit without cards returns the empty sum.
  return sum.Empty() && !cards.empty() ? GetCardProp(*cards.back(), 0) : sum;
}

int CardHandlebookCC::GetLevelCardNumBigger(int suit, int level) const {
  return int(std::ranges::count_if(book_.GetSuit(Super, suit),
                                   [&](const Card& card) { return GetLevel(card) >= level; }));
}

int CardHandlebookCC::GetCardSuitLv(int suit) const {
  // The search starts at the top level and only goes down: levels 4, 2 and 7 give 2, and one
  // inactive card gives 0. A suit without cards would return kTopOfSuper.
  int lowest = kTopOfSuper;
  for (const Card& card : book_.GetSuit(Super, suit)) lowest = std::min(lowest, GetLevel(card));
  return lowest;
}

Value CardHandlebookCC::GetClassSuitAttr(int suit, int level) {
  // A tier without a bonus falls back to the zeros of its suit, then to the general ones, so the
  // view still has rows to show.
  if (const Value attrs = CardBook::GetSuitAttr(suit, level)) return attrs;
  const Value zero = CardBook::GetClassCfg(Super)["zeroProps"][suit];
  return zero ? zero : Cfg("PokedexConfig")["zeroProps"];
}

// Other modules reach this through the port in api.h and needn't include the controller.
PROVIDE(CardHandle::CheckIsActiveByItem, CardHandlebookCC::CheckIsActiveByItem);
