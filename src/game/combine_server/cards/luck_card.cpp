// The player chooses prizes for nine cards, some from each row, and then turns the cards for points.
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/chongzhi/api.h"
#include "game/combine_server/api.h"
#include "game/combine_server/cards/cards_page.h"
#include "game/combine_server/cards/commands.h"
#include "game/combine_server/cards/types.h"
#include "game/tip/api.h"
#include "game/title/api.h"
#include "net/sys_activity_type.h"
#include "ui/api.h"
#include "ui/equip/tip_section.h"
#include "ui/grid/grid_scroll.h"
#include "ui/handlers.h"
#include "ui/widget/item_mark.h"

using enum REWARD_STATE;

// The event has two phases, told apart by cardTable_. While it is empty, Choose collects prizes in
// chosen_, the popup CSLuckCardReward confirms them and SendLuckCardPool sends them. Once
// kLuckCards brings cards, the phase is over: cardIndexList_ then holds the prizes under the
// cards, and turning cards costs points and leads to the boxes. An empty kLuckCards starts a new
// choice.
class CSLuckCardCC : public BaseProtocol {
  SINGLETON(CSLuckCardCC)
  void Init() override {
    BaseProtocol::Init();
    // `found` gives the prize of a card that is face up in either way and 0 for a covered one,
    // while `gone` picks out those that are shown without the player having turned them.
    cards_ = New<CoveredCells>(CoveredCells::Config{
        .count = GetMaxCount(),
        .pool = [] { return GetAwardLib(); },
        .found = [this](int card) { return cardTable_[card].state ? cardTable_[card].prize : 0; },
        .gone = [this](int card) { return cardTable_[card].state == Shown; },
        .cost = ON(GetPrice),
        .lack = [this] { return L("CombineServer.Tip74", {GetLuckPointCost()}); },
        .question =
            [this] {
              // The same color marks the cost and the points, by whether the points are enough.
              const int64_t cost = GetLuckPointCost();
              const auto color = GlobalFunc::GetColorStr(cost <= luckPoint_);
              return L("CombineServer.Tip83", {color, cost, color, luckPoint_});
            },
        .names_price = true,
        .open = [this](int card) { SendProto(CombineCardsCmd::kTurnLuckCard, card); },
        .counts = [this] { return L("CombineServer.Tip68", {luckPoint_}); },
        .effect = 0,
        .views = {"CombineServer#LuckCard"},
        .remind = "CombineServerLuckCard"});
    // Boxes are awards for the number of cards turned. A claimed box is tested first, since its
    // goal stays reached.
    boxes_ = New<Offer>(
        Offer::Config{.rows = [] { return GetCfg()["TotalAwards"]; },
                      .state =
                          [this](int box) {
                            return allReward_.contains(box)                     ? GOT
                                   : GetOpened(box).have >= GetOpened(box).need ? ABLE
                                                                                : LATER;
                          },
                      .claim = [this](int box) { SendProto(CombineCardsCmd::kClaimLuckBox, box); },
                      .title = [this](int box) { return L("CombineServer.Tip69", {GetOpened(box).need}); },
                      .progress = ON(GetOpened),
                      .refusal =
                          [this](int box) {
                            const Offer::Progress opened = GetOpened(box);
                            // Says how many cards are still missing: with 3 of 5 turned, 2.
                            return L("CombineServer.Tip88", {opened.need - opened.have});
                          },
                      .in_order = true,
                      .views = {"CombineServer#LuckCard"},
                      .remind = "CombineServerLuckCard"});
  }
  bool canOpen() const { return can_open_; }
  // The phase follows from the table alone, so no separate flag can disagree with it.
  bool IsChoosing() const { return !cardTable_.Count(); }

  // --- choice of the prizes ---
  static Value GetCfg() { return CombineRow(Cfg("LuckCardCfg")["combineTimesCfg"]); }
  static int GetMaxCount() { return int(Cfg("LuckCardCfg")["maxCount"].Int()); }
  static int64_t GetLimit(int row) { return GetCfg()["cardLibs"][row]["limitCount"].Int(); }
  static Value GetPrize(int64_t number) { return GetAwardLib()[number]; }
  int CountChosen(int row) const { return int(std::ranges::count(chosen_, row, &Choice::first)); }
  bool IsChosen(int row, int64_t prize) const { return chosen_.contains({row, prize}); }
  // Toggles a prize. If it was chosen, erase removes it and the rest is skipped; otherwise it is
  // added if the row has room. With a limit of 3 and 3 chosen, a further prize is ignored without
  // a message, so callers explain the limit themselves.
  void Choose(int row, int64_t prize) {
    if (!chosen_.erase({row, prize}) && CountChosen(row) < GetLimit(row)) chosen_.insert({row, prize});
    FlushOpenByDef("CombineServer#LuckCard");
  }
  // Also tells the player when prizes are missing, so callers need no message of their own.
  bool HasChosenAll() const {
    const bool has_all = int(chosen_.size()) >= GetMaxCount();
    if (!has_all) FloatingTopRightText(L("CombineServer.Tip75"));
    return has_all;
  }
  // Checks again, since the choice may have changed while the popup was open. chosen_ is kept: the
  // phase changes when the server answers with cards.
  void SendLuckCardPool() {
    if (HasChosenAll()) SendProto(CombineCardsCmd::kChoosePrizes, GetPool());
  }
  // Prizes that are chosen now or lie under the cards: {prize, found} each.
  Value GetShown() const {
    // Filled up with empty entries to the full number of cards, so 7 chosen of 9 leave two blank
    // cells. The same happens while the prizes under the cards have not arrived yet.
    Value shown = Value::NewTable();
    for (const int prize : GetPool())
      shown.Push({{"prize", GetPrize(prize)}, {"found", !IsChoosing() && IsReceived(prize)}});
    while (int(shown.Count()) < GetMaxCount()) shown.Push({{"prize", Value()}, {"found", false}});
    return shown;
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineCardsCmd::kLuckCards, ON(OnLuckCards));
    RegisterProtocol(CombineCardsCmd::kLuckPoints, [this](int points) {
      luckPoint_ = points;
      OnChange();
    });
    RegisterProtocol(CombineCardsCmd::kLuckCardTurned, [this](int card, int prize) {
      // Written at once from the answer, so the count of opened cards, and with it the next price
      // and the boxes, is right before the refresh.
      cardTable_.Set(card, {prize, Opened});
      // Just a notice that the bag is full; the card is turned already.
      if (!BagApi::GetEmptyNum()) FloatingTopRightText(L("CombineServer.Tip82"));
      OnChange();
    });
    RegisterProtocol(CombineCardsCmd::kLuckBoxes, [this](const List<int>& claimed) {
      // The message lists all claimed boxes, so the old set is replaced and not added to.
      allReward_ = std::set<int>(claimed.begin(), claimed.end());
      OnChange();
    });
    RegisterProtocol(CombineCardsCmd::kPrizes, [this](const List<int>& prizes) {
      cardIndexList_ = prizes;
      OnChange();
      // The popup lists these prizes too, and OnChange refreshes just the offers.
      FlushOpenByDef("CSLuckCardReward");
    });
    RegisterProtocol(CombineCardsCmd::kLuckCardsGone, [this](bool is_gone) {
      // The message says that the event is gone, the flag that it can open, hence the negation. It
      // must be set before the condition is checked, because canOpen answers from it.
      can_open_ = !is_gone;
      GameCondMgr::Instance->CheckCondTypeValue("SysActivityOpen", SysActivityType::LuckCard);
    });
  }

  // The numbers are those of the message, stored by OnLuckCards without conversion, so the order
  // must stay.
  enum State { Covered, Opened, Shown };  // Shown: face up, but not opened by the player
  struct Card {
    int prize = 0, state = Covered;
  };

  void OnLuckCards(const List<CombineCardsCmd::LuckCard>& all) {
    // No cards means a new choice. All that belonged to the last round is dropped, and the popup
    // and the tips of this event are closed, since their buttons refer to the old choice.
    if (!all.Count()) {
      cardTable_.Clear();
      cardIndexList_.Clear();
      allReward_.clear();
      chosen_.clear();
      CloseViewByDef("CSLuckCardReward");
      TipApi::CloseFrom(EquipTip::FROM_LUCKCARD);
    }
    int card = 0;
    // Cards count from 1, so the first entry of the message becomes card 1.
    for (const auto& [prize, state] : all) cardTable_.Set(++card, {prize, state});
    // The cards tell the prizes of the face-up ones at best, so the list of the chosen ones is
    // asked for if it is not known yet. The answer is kPrizes.
    if (all.Count() && !cardIndexList_.Count()) SendProto(CombineCardsCmd::kAskPrizes);
    OnChange();
  }

  static Value GetAwardLib() {
    constexpr int kEvent = SysActivityType::LuckCard;
    const bool runs = Activity::GetSysActivityLastTime(kEvent) > 0;
    // The days are rounded: to 0 if the event ends this morning.
    const int left = runs ? std::max(Activity::GetSurplusActivityDay(kEvent), 1) : 0;
    // Prize numbers in chosen_, in cardTable_ and in cardIndexList_ are positions in this library,
    // so they must be looked up through it and not in the config row.
    return GetLuckPrizes(GetCfg(), GetCombineDays(), left);
  }

  // While choosing, the pool comes out sorted by row and then by prize, as the set keeps it;
  // afterwards it has the order of the server.
  List<int> GetPool() const {
    if (!IsChoosing()) return cardIndexList_;
    List<int> pool;
    for (const Choice& choice : chosen_) pool.Push(int(choice.second));
    return pool;
  }
  // A card that was merely shown does not count, so its prize gets no mark as found.
  bool IsReceived(int prize) const {
    return std::ranges::any_of(cardTable_,
                               [=](const Card& card) { return card.prize == prize && card.state == Opened; });
  }
  int GetOpenCardNum() const {
    return int(std::ranges::count_if(cardTable_, [](const Card& card) { return card.state == Opened; }));
  }
  // Capped at the goal, so 7 turned cards show as 5 of 5 for a box that needs 5.
  Offer::Progress GetOpened(int box) const {
    const int64_t need = GetCfg()["TotalAwards"][box]["needTimes"].Int();
    return {std::min<int64_t>(GetOpenCardNum(), need), need};
  }
  int64_t GetLuckPointCost() const {  // of the next card
    const Value costs = Cfg("LuckCardCfg")["needValue"];
    // With 2 cards turned, the third cost applies. Past the end of the list the last cost stays:
    // with 6 costs and 8 cards turned, index 9 becomes 6.
    return costs[std::min<int64_t>(GetOpenCardNum() + 1, int64_t(costs.Count()))].Int();
  }
  Value GetPrice() const {
    // No price while choosing, when there are no cards to turn, nor after the player has turned
    // all of them.
    if (IsChoosing() || GetOpenCardNum() >= GetMaxCount()) return {};
    return {{"name", L("CombineServer.LuckPoints")}, {"have", luckPoint_}, {"count", GetLuckPointCost()}};
  }
  // Cards and boxes both depend on how many cards were turned, so they are refreshed together.
  void OnChange() {
    cards_->OnChange();
    boxes_->OnChange();
  }

  bool can_open_ = true;  // false: the server has closed the event
  int luckPoint_ = 0;
  List<Card> cardTable_;     // empty: the player is still choosing
  List<int> cardIndexList_;  // prizes under the cards
  std::set<int> allReward_;  // claimed boxes
  using Choice = std::pair<int, int64_t>;
  // Keyed by row and prize together: a prize that is in two rows can be chosen in each and then
  // counts for each.
  std::set<Choice> chosen_;  // row and prize, by its number in the day's library
  Own<CoveredCells> cards_;
  Own<Offer> boxes_;
};
static const HandlerOf<class CombineServerCtrl, CSLuckCardCC> luck_card_handler;
PROVIDE(CSOther::CanOpenLuckCard, CSLuckCardCC::canOpen);

// Prizes are chosen in their tips, so that the player has read what they are.
static const TipAct choose_card{{.place = 1,
                                 .name = "CombineServer.BtnChoose",
                                 .from = EquipTip::FROM_LUCKCARD,
                                 .run = [](const TipItem& tip) {
                                   // Row and prize are those that OnClickPrize put into the tip
                                   // when opening it.
                                   CSLuckCardCC::Instance->Choose(int(tip.param["row"].Int()),
                                                                  tip.param["prize"].Int());
                                 }}};

namespace {
// A prize in a row of the choice. Its click either opens the tip, where the prize can be chosen,
// or takes back a choice at once.
struct LuckPrize : BaseRender {
  void CreateChildCallBack() override {
    item = CreateItemCell("phItem");
    // The cell's own tip is off, because OnClickPrize opens one that carries the row and the prize
    // for the choose button.
    item->SetIsShowTips(false);
    item->SetClickCallBack(ON(OnClickPrize));
  }
  void OnFlush() override {
    item->SetData(data["prize"]);
    ShowMark(N("imgDone"), bool(data["chosen"]));
  }
  void OnClickPrize() {
    auto* cc = CSLuckCardCC::Instance.get();
    const int row = int(data["row"].Int());
    const int64_t prize = data["number"].Int();
    // The checks apply to adding a prize; taking one back is free of them.
    if (!cc->IsChosen(row, prize)) {
      // A title the player already has cannot be chosen again.
      if (TitleApi::IsHaveTitleByItemId(int(data["prize"]["id"].Int())))
        return FloatingTopRightText(L("CombineServer.Tip91"));
      // Each row has its own text for a full row, numbered from 71: row 1 gives Tip71, row 3
      // Tip73. A new row in the config needs a text as well.
      if (cc->CountChosen(row) >= cc->GetLimit(row))
        return FloatingTopRightText(L("CombineServer.Tip" + std::to_string(70 + row), {cc->GetLimit(row)}));
      return TipApi::OpenWith(item->GetItem(), EquipTip::FROM_LUCKCARD, {{"row", row}, {"prize", prize}});
    }
    // Reached for a chosen prize alone, so the toggle removes it here.
    cc->Choose(row, prize);
  }
  bool CanSelect() const override { return false; }
  Own<ItemCell> item;
};

struct LuckRow : BaseRender {
  void CreateChildCallBack() override {
    prizes = CreateListView("phPrizes", "phPrizeCell", ClassOf<LuckPrize>(), {}, ScrollDir::Horizontal);
  }
  // The index of the row in the list is also its number in `cardLibs`, in chosen_ and in the
  // limits, so the list must show the rows unfiltered and in the order of the config.
  void OnFlush() override {
    const auto* cc = CSLuckCardCC::Instance.get();
    Value rows = Value::NewTable();
    // `Libs` holds prize numbers, not prizes; GetPrize looks up what to show, and the number goes
    // along for the click.
    for (const Value& prize : data["Libs"])
      rows.Push({{"row", index},
                 {"number", prize},
                 {"prize", cc->GetPrize(prize.Int())},
                 {"chosen", cc->IsChosen(index, prize.Int())}});
    prizes->SetDataList(rows);
    const int count = cc->CountChosen(index);
    const int64_t limit = cc->GetLimit(index);
    N("labTitle").SetText(L("CombineServer.LuckRow", {GlobalFunc::GetChinese(index)}));
    // The color changes once the row has as many prizes as it allows.
    N("richChosen")
        .ParseRichText(L("CombineServer.Tip63", {GlobalFunc::GetColorStr(count >= limit), count, limit}), 18);
  }
  bool CanSelect() const override { return false; }
  Own<ListView> prizes;
};
}  // namespace

// One page for both phases: the groups for choosing and for the cards take turns, and a refresh
// after kLuckCards switches between them.
class CSLuckCardPage : public CardsPage {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 9}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CardsPage::LoadCallBack(index, loaded_times);
    rows_ = CreateListView("phRows", "phRowCell", ClassOf<LuckRow>());
    Click("btnSelect", [] {
      // The popup for confirming opens with a complete choice; otherwise HasChosenAll shows its
      // message and nothing opens.
      if (CSLuckCardCC::Instance->HasChosenAll()) OpenViewByDef("CSLuckCardReward");
    });
    Click("btnLook", [] { OpenViewByDef("CSLuckCardReward"); });
    Click("btnGo", [] { Chongzhi::GoToRechargeView(false, "", true); });
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("LuckCardCfg")["desc"]); });
  }
  void FlushPanel() override {
    // Read once, so that the groups and the button agree within one refresh.
    const bool chooses = CSLuckCardCC::Instance->IsChoosing();
    N("grpChoose").SetVisible(chooses);
    N("grpCards").SetVisible(!chooses);
    N("btnLook").SetVisible(!chooses);
    CardsPage::FlushPanel();
    rows_->SetDataList(CSLuckCardCC::GetCfg()["cardLibs"]);
  }
  Own<ListView> rows_;
};
VIEW("CombineServer#LuckCard", CSLuckCardPage);

// Shows the chosen prizes for confirmation, or those under the cards with marks on the found ones.
class CSLuckCardReward : public PopupView {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 10}}; }
  void LoadCallBack(int, int) override {
    prizes_ = CreateGridScroll("phList", "phCell", ClassOf<FoundPrizeCell>(), 3, 100);
    Click("btnAgain", ON(CloseHelper));
    Click("btnEnter", [this] {
      // Sent before closing. The popup does not wait for the answer; the page behind it changes
      // when the cards arrive.
      CSLuckCardCC::Instance->SendLuckCardPool();
      CloseHelper();
    });
  }
  void FlushPanel() override {
    // GetShown covers both phases, so the popup serves as confirmation and later as a list. The
    // buttons go with the choice and are hidden once the cards lie, when there is nothing left to
    // confirm.
    prizes_->SetDataList(CSLuckCardCC::Instance->GetShown());
    for (const char* button : {"btnAgain", "btnEnter"})
      N(button).SetVisible(CSLuckCardCC::Instance->IsChoosing());
  }
  Own<GridScroll> prizes_;
};
VIEW("CSLuckCardReward", CSLuckCardReward);
