/*
 * Lets the player look through the arts of one beauty and learn them. ToShow stores her id, builds
 * a card for each art and centres the first one she can learn now. A card holds only ids and asks
 * BeautyCC for its state on every redraw, so refreshing the list is enough after a change. Center
 * moves the list and Arrange then sizes the cards by their distance from the middle, which also
 * happens on every scroll. The list is made in CreateChildCallBack, which must have run before
 * ToShow.
 */
#include "game/beauty/learn_page.h"

#include "game/role/api.h"
#include "game/tip/api.h"
#include "ui/equip/cost.h"

namespace {
constexpr float kSlide = 0.2f;   // seconds
constexpr float kStep = 170;     // from card to card: they overlap
constexpr float kVanish = 1020;  // so far from the middle nothing would be left of one
}  // namespace

// Of {id, index}. Those at both ends are empty, so that the first and the last real one can stand in the middle.
struct BeautyLearnPage::Card : BaseRender {
  int Get(const char* field) const { return int(data[field].Int()); }
  Upgrade GetUp() const { return BeautyCC::Instance->GetLearning(Get("id"), Get("index")); }

  void CreateChildCallBack() override {
    Click("btnLearn", [this] {
      Cost(GetUp().price).Send([this] { BeautyCC::Instance->SendLearn(Get("id"), Get("index")); });
    });
  }
  bool CanSelect() const override { return false; }
  void OnFlush() override {
    // An end card stays in the list to take up room but is hidden, and having no art it must
    // return before anything is looked up.
    view->setVisible(bool(data["index"]));
    if (!data["index"]) return;
    const Upgrade up = GetUp();
    const bool is_open = up.lack.empty();
    const Value cfg = Cfg("BeautyLearnProp")[up.slot];
    N("labTitle").SetText(L("Beauty.LearnStr", {GlobalFunc::GetChinese(up.slot), up.name}));
    // One label serves two ends: the highest level of an open art, or what is still lacking for a
    // closed one.
    N("richLimit")
        .ParseRichText(is_open ? L("Beauty.LearnMaxStr", {cfg["maxAddLev"]}) : up.lack, 20,
                       is_open ? COLOR3B::TU1 : COLOR3B::GRAY2);
    N("grpCurr").SetVisible(is_open);
    // The level runs one ahead of what she has learnt: level 3 shows stage 2, and level 1 shows
    // the text for nothing learnt.
    N("richCurr").ParseRichText(
        L("Beauty.LearnCurrStr") +
            (up.level > 1 ? L("Beauty.LearnStageStr", {up.level - 1}) : L("Beauty.LearnNoStr")),
        20);
    std::string gains;
    for (const Value& attr : RoleApi::FormatRoleAttrStr(cfg["props"], false))
      gains += attr["type_str"].Str() + " " + attr["value_str"].Str() + "\n";
    N("richGains").ParseRichText(gains);
    N("grpConsume").SetVisible(!up.IsTop());
    N("labMax").SetVisible(up.IsTop());
    N("richLearn").ParseRichText(Cost(up.price).GetText());
    N("btnLearn").SetRemindFlag(up.CanDo());
  }
};

void BeautyLearnPage::CreateChildCallBack() {
  // Cuts off the group while it slides in or out past the edge.
  view->setClippingEnabled(true);
  view->setTouchEnabled(true);  // nothing behind it can be pressed
  list = CreateListView("phLearnList", "phLearnCard", ClassOf<Card>(),
                        [this](int card) { Center(card, 0.3f); }, ScrollDir::Horizontal);
  // The interval is the gap between cards, so the width is taken off the step. A card 200 wide
  // would get -30 and overlap its neighbour.
  list->SetItemsInterval(kStep - Ph("phLearnCard").w);
  list->AddScrollEvent(ON(Arrange));
  Click("btnBack", ON(ToHide));
  Click("richWay", [] { TipApi::OpenWayTipById(int(Cfg("BeautyCfg")["nItemId"].Int())); });
}

void BeautyLearnPage::ToShow(int beauty) {
  id_ = beauty;
  SetVisible(true);
  Flush();
  const Node group = N("grpLearn");
  // A slide still running is stopped first, or two would move the group at once. The new one
  // starts a full width to the left.
  group.StopAllActions().SetPosition(-view->getContentSize().width, 0).RunAction(MoveTo(kSlide, {0, 0}));
  N("labTitle").SetText(L("Beauty.Learns", {BeautyLevels::GetCfg(id_)["name"]}));
  const int item = int(Cfg("BeautyCfg")["nItemId"].Int());
  N("richWay").ParseRichText(L("Beauty.GetLearnItem", {ItemData::GetItemName(item)}));
  std::vector<Value> cards{Value::NewTable()};
  // Stops at the first missing row, so arts must be numbered from 1 without gaps.
  for (int index = 1; Cfg("BeautyLearnProp")[index]; ++index) cards.push_back({{"id", id_}, {"index", index}});
  cards.push_back(Value::NewTable());
  list->SetDataList(cards);
  // The empty card in front shifts arts by one: art 3 is card 4. If she can learn none, 0 becomes
  // 1 and card 2 is centred.
  Center(std::max(BeautyCC::Instance->GetCanLearn(id_), 1) + 1, 0);
}

void BeautyLearnPage::ToHide() {
  N("grpLearn").StopAllActions().RunAction(MoveTo(kSlide, {-view->getContentSize().width, 0}));
  // Hiding waits until the slide is over, or it would not be seen.
  AddDelayTimer([this] { SetVisible(false); }, kSlide);
}

void BeautyLearnPage::FlushLearnCell(int beauty) {
  // News of another beauty, or news that comes while the page is hidden, is ignored.
  if (beauty != id_ || !view->isVisible()) return;
  const Size size = view->getContentSize();
  PlayEffectOnceNew(31, Point{size.width / 2, size.height / 2}, view);
  FlushLearnList();
}

void BeautyLearnPage::FlushLearnList() {
  if (view->isVisible()) list->RefreshCurItems();
}

void BeautyLearnPage::Center(int card, float seconds) {
  list->GetView()->getInnerPosition();  // places the cards
  const BaseRender* item = list->GetItemAt(card);
  if (!item) return;
  // In a list 600 wide, a card at 510 needs the inner position 300 - 510 = -210. Arrange turns
  // this round and gets 510 as the middle.
  const float at = list->GetView()->getContentSize().width / 2 - item->GetView()->getPosition().x;
  seconds ? list->GetView()->scrollToX(at, seconds) : list->MoveToPos(at);
  Arrange();
}

void BeautyLearnPage::Arrange() {
  const float middle = list->GetView()->getContentSize().width / 2 - list->GetView()->getInnerPosition().x;
  for (const auto& card : list->GetAllItems()) {
    const float away = std::abs(card->GetView()->getPosition().x - middle);
    card->SetScale(1 - away / kVanish);
    // Nearer cards lie in front of the ones they overlap: 1020 in the middle, 850 one step away.
    card->GetView()->setLocalZOrder(int(kVanish - away));
  }
}
