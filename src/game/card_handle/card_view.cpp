// The book's window: a page for each class of cards, with a tab for each suit.
#include "game/card_handle/card_handlebook_cc.h"
#include "game/role/api.h"
#include "ui/common/links.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/widget/common_action.h"
#include "ui/widget/star_view.h"
#include "ui/window/habits.h"

using Card = CardBook::Card;

class CardHandlebookCtrl : public HandlersCtrl<CardHandlebookCtrl, CardHandlebookCC> {
  SINGLETON(CardHandlebookCtrl)
};
MODULE(CardHandlebookCtrl);

VIEW("CardHandlebook", StartsAtRedDot<BigWindow>);

// Folders are in the order of the classes, so the class picks its folder by cls - 1.
static std::string GetPicture(const Card& card) {
  static const ResPath::Folder* const folders[] = {&ResPath::GetCardImg0, &ResPath::GetCardImg1,
                                                   &ResPath::GetCardImg2, &ResPath::GetCardImg3};
  return (*folders[card.cls - 1])(std::to_string(card.icon));
}

// A card by its item. Layouts may leave out its name and power, and labState with all other marks of what can be done.
struct CardCell : BaseRender {
  // The stars are created once here and kept, because OnFlush runs again for each change of the
  // cell.
  void CreateChildCallBack() override {
    constexpr float kSmall = 0.5f;
    stars = New<StarView2>(Ph("phStars"));
    stars->SetScale(kSmall);
  }
  void OnFlush() override {
    const Card* card = cc->GetBook().FindByItem(int(data.Int()));
    if (!card) return;
    const int level = cc->GetLevel(*card);
    // Without labState CanDo isn't asked, and can_do stays false. Such a layout shows the card
    // without grey, pulse or red dot.
    const bool has_marks = Has("labState"), can_do = has_marks && cc->GetUpgrade(*card).CanDo();
    N("imgCard").SetImage(GetPicture(*card)).SetGrey(has_marks && !level && !can_do);
    // Only a card that can be activated pulses. An active one that can be raised gets just the red
    // dot.
    Pulse(!level && can_do);
    Node(view).SetRemindFlag(can_do);
    // Activation is level 1 and gives no star, so level 4 shows three stars.
    stars->SetStarCount(std::max(level - 1, 0));
    if (has_marks)
      N("labState")
          .SetText(level ? "" : L(can_do ? "CardHandlebook.CanActivate" : "CardHandlebook.NotActive"))
          .SetColor(can_do ? COLOR3B::GREEN : COLOR3B::GRAY);
    if (Has("labName")) N("labName").SetText(card->name);
    if (!Has("labPower")) return;
    // An inactive card counts as 0, which leaves the label empty.
    const int64_t power =
        level ? CommonDataManagerApi::GetAttrSetScore(CardHandlebookCC::GetCardProp(*card, level),
                                                      RoleData::Instance->GetRoleBaseProf())
              : 0;
    N("labPower").SetText(power ? L("CardHandlebook.Power", {power}) : "");
  }

  // Pulses while the card can be activated.
  void Pulse(bool on) {
    // Cells are refreshed often, for example when the bag changes. Returning when nothing changed
    // keeps a running animation from starting over.
    if (std::exchange(pulses, on) == on) return;
    // The old animation may stop halfway, so the scale is set back to 1.
    const Node image = N("imgCard").StopAllActions().SetScale(1);
    if (on) image.RunAction(RepeatForever(Sequence({ScaleTo(0.6f, 1.05f), ScaleTo(0.6f, 0.97f)})));
  }

  bool pulses = false;
  CardHandlebookCC* cc = CardHandlebookCC::Instance;
  Own<StarView2> stars;
};

// Shows the chosen card on a page or window: its attributes, and gain and price of the next step.
class CardBox : public Object {
 public:
  // The panel must outlive the box, which keeps a plain pointer to it. The button acts on the card
  // passed to Show last.
  explicit CardBox(Panel* panel) : panel_(panel), attr_(panel->CreateAttrView1("phAttr")) {
    panel->N("labTop").SetVisible(false);
    panel->Click("btnDo", [this] {
      if (!card_) return;
      // The server may have activated the card since the page was drawn. The click then only
      // redraws the box; otherwise a press on the activate button would spend points on the next
      // level.
      if (!level_ && cc_->GetLevel(*card_)) return Show(card_);  // the page still offers to activate it
      // The upgrade is worked out anew, so its price and points are those at the moment of the
      // click.
      cc_->GetLine(card_->cls).Do(cc_->GetUpgrade(*card_), false);
    });
  }
  void Show(const Card* card) {
    card_ = card;
    // card_ is already null here, so the button does nothing, while the texts of the card shown
    // before stay.
    if (!card) return;
    level_ = cc_->GetLevel(*card);
    const Upgrade up = cc_->GetUpgrade(*card);
    panel_->N("labName").SetText(card->name).SetColor(ItemData::GetItemColor(card->needItem));
    // At the top there is no row for the next level, so no gain is asked for.
    attr_->SetData(cc_->GetCardProp(*card, level_),
                   up.IsTop() ? Value() : cc_->GetCardGain(*card, level_ + 1));
    panel_->N("richCost")
        .SetVisible(!up.IsTop())
        .ParseRichText(up.IsTop() ? "" : Cost(up.price).GetText(), 18);
    panel_->N("labTop").SetVisible(up.IsTop());
    panel_->N("btnDo").SetVisible(!up.IsTop());
    panel_->SetBtn("btnDo", L(level_ ? "CardHandlebook.UpStar" : "CardHandlebook.Activate"), true,
                   up.CanDo());
  }

 private:
  CardHandlebookCC* cc_ = CardHandlebookCC::Instance;
  Panel* panel_;
  const Card* card_ = nullptr;
  int level_ = 0;  // shown on the page
  Own<AttrView> attr_;
};

// A page for one class of cards. ListSuits fills the tabs, ShowSuit fills the grid for the chosen
// tab, and FlushPanel redraws marks and attributes without changing the choice of card. Derived
// pages replace the grid, the attributes and what a click does.
class CardHandleBasePage : public SubView {
 protected:
  void InitSkin() override { config_tab = {{"card_handlebook_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    tabs = New<Tabbar>();
    tabs->CreateAt(
        Ph("phTabs"), [this](int) { ShowSuit(); }, {}, {}, 18);
    // Refuses a tab whose suit is still closed and shows the tip with its condition.
    tabs->SetClickItemValidFunc(
        [this](int tab) { return cc->CheckSuitOpen(cls(), suits[size_t(tab) - 1], true); });
    MakeGrid();
    // Activation is paid with an item, so a change of the bag can change marks and prices.
    OnBagChange(ON(FlushPanel));
  }
  virtual void MakeGrid() {
    grid = CreateGridScroll("phGrid", "phCell", ClassOf<CardCell>(), 4, 192, ON(OnClickCard));
    total = CreateAttrView1("phTotal");
    box = New<CardBox>(this);
  }

  void ListSuits() {
    // This is read before suits is cleared, because GetSuit translates the tab through that list.
    const int chosen = GetSuit();
    Tabbar::Names names;
    suits.clear();
    for (int suit = 1; suit <= CardBook::GetSuitCount(cls()); ++suit) {
      // Suits of the last class are hidden until they open.
      if (cls() == CardBook::Super ? !cc->CheckSuitOpen(cls(), suit)
                                   : bool(CardBook::GetSuitCfg(cls(), suit)["isBan"]))
        continue;
      suits.push_back(suit);
      names.push_back(GetSuitName(suit));
    }
    // With the same number of suits the tabs stay as they are, so the frequent calls from
    // FlushPanel don't rebuild them.
    if (int(suits.size()) == tabs->GetCount()) return;
    tabs->SetNameList(names, false, ResPath::GetCommonBtn("ty_nav5"));
    // A suit that appears can move the others: when {1, 3} becomes {1, 2, 3}, suit 3 goes from tab
    // 2 to tab 3. On the first call nothing was chosen, and no tab is restored.
    const auto place = std::ranges::find(suits, chosen);
    if (place != suits.end()) tabs->ChangeToIndex(int(place - suits.begin()) + 1);
  }

  // Opens the first suit with a card that can be activated or raised.
  void ShowIndexCallBack(int) override {
    // The tabs must exist before the search below can pick one.
    ListSuits();
    for (size_t i = 0; i < suits.size(); ++i)
      if (cc->GetLine(cls()).CanDo(suits[i])) {
        tabs->ChangeToIndex(int(i) + 1);
        break;
      }
    // The grid has to be filled even if no suit had anything to do and the loop changed no tab.
    ShowSuit();
  }
  int GetSuit() const {
    const int tab = tabs->GetCurSelectIndex();
    // Tabs count from 1 and may skip banned or closed suits, so the number of a tab isn't that of
    // its suit. 0 means that no listed tab is chosen.
    return tab >= 1 && size_t(tab) <= suits.size() ? suits[size_t(tab) - 1] : 0;
  }
  void ShowSuit() {
    std::vector<int> items;
    int first = 0;
    for (const Card& card : cc->GetBook().GetSuit(cls(), GetSuit())) {
      if (!card.isShow) continue;
      items.push_back(card.needItem);
      // first is the position in the grid, not the index of the card. If card 1 is hidden and card
      // 3 is the first that can be raised, it becomes 2. 0 means none, and the grid then starts at
      // its first card.
      if (!first && cc->GetUpgrade(card).CanDo()) first = int(items.size());
    }
    grid->SetDataList(items);
    grid->ChangeToIndex(std::max(first, 1));
    grid->JumpToVerticalIndex(std::max(first, 1));
    FlushPanel();
  }
  void FlushPanel() override {
    ListSuits();  // a new day may have opened one
    for (size_t i = 0; i < suits.size(); ++i)
      tabs->SetRemindByIndex(int(i) + 1, cc->GetLine(cls()).CanDo(suits[i]));
    // Only redraws the cells. Setting the list again, as ShowSuit does, would also move the
    // selection and scroll the grid.
    grid->RefreshCurItems();
    ShowAttrs();
  }
  virtual void ShowAttrs() {
    total->SetData(cc->GetAllCardProp());
    // Suits without a text of their own use the general tip.
    const Value rate = CardBook::GetSuitCfg(cls(), GetSuit())["rateDesc"];
    N("labDesc").SetText(rate ? rate : L("CardHandlebook.Tip7")).SetVisible(cls() != CardBook::Beauty);
    // The grid holds item ids, so the selected card is looked up by its item. When none is found,
    // the box gets null.
    box->Show(cc->GetBook().FindByItem(int(grid->GetSelectData().Int())));
  }
  virtual void OnClickCard() { ShowAttrs(); }

  // The class comes from the definition of the view, which lets one page type serve several views.
  int cls() const { return view_def->type; }
  std::string GetSuitName(int suit) const { return Language("CardHandlebook")["Suits"][cls()][suit].Str(); }
  CardHandlebookCC* cc = CardHandlebookCC::Instance;
  Own<Tabbar> tabs;
  std::vector<int> suits;  // by tab
  Own<GridScroll> grid;
  Own<AttrView> total;
  Own<CardBox> box;
};
VIEW("CardHandlebook#World", CardHandleBasePage);
VIEW("CardHandlebook#God", CardHandleBasePage);
VIEW("CardHandlebook#Beauty", CardHandleBasePage);

// Cards of equipment: complete suits give more attributes, and cards are raised in a separate window.
class CardHandleSuperPage : public CardHandleBasePage {
  // A click opens the detail window instead of filling a box on the page, so the cell has no
  // selection mark.
  struct Cell : CardCell {
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"card_handlebook_ui_cfg", 2}}; }
  // Creates no box, so OnClickCard and ShowAttrs are both replaced: the ones of the base would use
  // it.
  void MakeGrid() override {
    grid = CreateGridScroll("phGrid", "phCell", ClassOf<Cell>(), 4, 218, ON(OnClickCard));
    total = CreateAttrView1("phTotal");
    for (int i = 0; i < 2; ++i) bonus_[i] = CreateAttrView1({"phBonus", i + 1});
  }
  void OnClickCard() override {
    OpenFlushByDef("CardHandleDetail", 0, "card", {{"item", grid->GetSelectData()}});
  }
  void ShowAttrs() override {
    // Suits of this class stay hidden until they open, so there may be none at all to show.
    if (suits.empty()) return;
    // The level of a suit is that of its lowest card, so one inactive card keeps it at 0.
    const int suit = GetSuit(), level = cc->GetCardSuitLv(suit),
              count = int(cc->GetBook().GetSuit(cls(), suit).size());
    const std::string name = GetSuitName(suit);
    N("labTotal").SetText(L("CardHandlebook.Total", {name}));
    N("labSuit").SetText(L("CardHandlebook.Suit", {name}));
    total->SetData(cc->GetClassSuitCardProp(cls(), suit));
    // The tier that was reached and the next one; for the last two tiers, the one before and the one that was reached.
    const int tier = level >= CardHandlebookCC::kTopOfSuper - 1 ? level - 1 : std::max(level, 1);
    // At suit level 5 this shows tiers 5 and 6, and at level 0 tiers 1 and 2. Level 10 shows 9 and
    // 10, and level 11 shows 10 and 11, so no tier beyond the last is asked for.
    for (int i = 0; i < 2; ++i) {
      const int reached = cc->GetLevelCardNumBigger(suit, tier + i);
      const auto color = GlobalFunc::GetColorStr(reached >= count);
      // Tier 1 only needs active cards and has a text without stars. Higher tiers name tier - 1
      // stars, as the cells show them.
      N({"richTier", i + 1})
          .ParseRichText(tier + i == 1 ? L("CardHandlebook.Tip9", {color, reached, count})
                                       : L("CardHandlebook.Tip10", {tier + i - 1, color, reached, count}),
                         18);
      // The bonus stays grey until all cards of the suit have reached the tier. Hidden cards count
      // as well, since count is the size of the whole suit.
      if (reached < count)
        bonus_[i]->SetColor(COLORSTR::GRAY, COLORSTR::GRAY);
      else
        bonus_[i]->SetColor(COLORSTR::TU1, COLORSTR::WHITE_1);
      bonus_[i]->SetData(cc->GetClassSuitAttr(suit, tier + i));
    }
  }

  Own<AttrView> bonus_[2];
};
VIEW("CardHandlebook#Super", CardHandleSuperPage);

// Shows one card, kept by its item, with the same cell and box as the pages. The controller
// refreshes it after each answer about a card.
class CardHandleDetailWin : public DetailView {
  void InitSkin() override { config_tab = {{"card_handlebook_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    cell_ = CreateCell<CardCell>("phCard", "phCell");
    box_ = New<CardBox>(this);
    Click("richWay", ON(ShowWays));
    OnBagChange(ON(FlushPanel));
  }
  void OnFlush(const Value& t, int) override {
    // A refresh without a card keeps the one shown before.
    if (t["card"]) item_ = int(t["card"]["item"].Int());
    FlushPanel();
  }
  void FlushPanel() override {
    const Card* card = GetCard();
    cell_->SetData(item_);
    box_->Show(card);
    // The link disappears at the top level, where nothing more is needed.
    N("richWay").SetVisible(card && !CardHandlebookCC::Instance->GetUpgrade(*card).IsTop());
  }
  const Card* GetCard() const { return CardHandlebookCC::Instance->GetBook().FindByItem(item_); }
  // To its points, or to the item that activates it.
  void ShowWays() {
    constexpr int kPoints = 102;
    // FlushPanel shows the link only when this finds a card, so the result is used without a test.
    const Card* card = GetCard();
    const Value ways = CardHandlebookCC::Instance->GetLevel(*card)
                           ? Value::List({kPoints})
                           : Cfg("PokedexConfig")["superWayLink"][card->suit];
    // A suit without configured ways opens nothing.
    if (ways) GlobalFunc::HandleLinkByList(ways, N("richWay"));
  }

  int item_ = 0;  // of the card
  Own<CardCell> cell_;
  Own<CardBox> box_;
};
VIEW("CardHandleDetail", CardHandleDetailWin);
