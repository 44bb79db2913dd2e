// The page of head titles in the wardrobe.
#include "game/bag/api.h"
#include "game/title/title_cc.h"

using enum OBJ_ATTR::Key;

// Owns the title data and connects it to the game: the titles are requested when the main role's
// info arrives, and the reminder is checked again after each change of the bag.
class TitleCtrl : public BaseController {
  SINGLETON(TitleCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<TitleCC>();
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { cc_->SendQuery(); });
    RegisterCheckRemind(
        [this] {
          // Tab 2 takes no part in reminders; ShowTitles sets dots on the same four tabs.
          for (int tab : {1, 3, 4, 5})
            if (cc_->CheckTabRemind(tab)) return true;
          return false;
        },
        "DressTitle");
    OnBagChange([this] { DoRemindDelayTime("DressTitle"); });
    BagApi::RegistCheckBagRemindFunc(
        [](const ItemPtr&, const ItemCfgPtr& cfg) { return TitleCC::Instance->IsTitleItem(cfg->item_id); });
  }

 private:
  Own<TitleCC> cc_;
};
MODULE(TitleCtrl);

// One row of the list. Its parts are made once, and OnFlush fills them from the row's data and the
// current state of TitleCC.
struct TitleListRender : BaseRender {
  void CreateChildCallBack() override {
    title = New<Title>();
    PutAt("phTitle", title->GetView());
  }
  void OnFlush() override {
    const TitleCC& cc = *TitleCC::Instance;
    const int id = int(data["titleId"].Int());
    title->SetTitleId(id);
    title->MakeGray(!cc.GetIsActive(id));
    N("labName").SetText(data["name"]);
    N("labState").SetText(cc.GetIsActive(id) ? L("Title.Own") : L("Title.Tip4"));
    N("imgWear").SetVisible(id == TitleCC::GetNowWear());
    // Also marks a title whose counterpart has its item in the bag, since pressing the button on
    // this row would activate that one.
    Node(view).SetRemindFlag(cc.CanActivSpecial(data));
  }
  Own<Title> title;
};

// The page's state is the open tab and the selected title. Changes of titles, bag or worn title
// lead to ShowTitles, which repairs the selection, refills the list and ends in FlushPanel for the
// details. A touch in the list goes straight to FlushPanel.
class TitlePage : public SubView {
  void InitSkin() override { config_tab = {{"title_ui_cfg", 1}}; }

  void LoadCallBack(int, int) override {
    tabbar_ = New<Tabbar>();
    tabbar_->SetTabbtnInterH(4);
    tabbar_->CreateAt(Ph("phTabs"), ON(ChooseTab), Tabbar::NamesOf(Language("Title")["TabBar"]),
                      ResPath::GetCommonBtn("ty_nav2"), 18);
    list_ = CreateListView("phList", "phCell", ClassOf<TitleListRender>(), ON(OnSelect));
    list_->SetItemsInterval(6);
    big_ = New<Title>();
    PutAt("phBig", big_->GetView());
    big_->SetScale(1.6f);
    attr_ = CreateAttrView("phAttr");
    Click("btnOpt", ON(OnClickWear));
    // Remembered before FlushPanel first moves the button; read later, it could already be the
    // shifted place.
    wear_at_ = N("btnOpt").GetPosition();
    Click("btnActive", ON(OnClickActive));
    Bind(TitleCC::EventUpdate, ON(ShowTitles));
    OnBagChange(ON(ShowTitles));
    OnRoleAttr({ACTOR_CURRENT_HEAD_TITLE}, ON(ShowTitles));
  }

  // Opens tab 4 if something can be activated there, or else the first.
  void ShowIndexCallBack(int) override { ChooseTab(cc_->CheckTabRemind(4) ? 4 : 1); }

  // "select" names an item that activates a title, and opens its tab. "selectId" names a new title, which is
  // selected only if the open tab has it.
  void OnFlush(const Value& t, int) override {
    if (const Value item = t["select"]["id"]) {
      const Value title = TitleCC::GetCfgByItemId(int(item.Int()));
      // The tab has to change first, because ChooseTitle searches only the open one.
      if (const int its = TitleCC::GetTab(title); title && its != tab_) ChooseTab(its);
      ChooseTitle(int(title["titleId"].Int()));
    }
    if (const Value select = t["selectId"]) ChooseTitle(int(select["id"].Int()));
    ShowTitles();
  }

  // --- selection ---

  void ChooseTab(int index) {
    tab_ = index;
    tabbar_->ChangeToIndex(tab_);
    const std::vector<Value> shown = cc_->GetShown(tab_);
    // Only tab 1 prefers a title that can be activated; the others start at their first row. An
    // empty tab gives a nil row and so the selection 0.
    const auto ready = std::ranges::find_if(
        shown, [this](const Value& title) { return tab_ == 1 && cc_->CanActivSpecial(title); });
    const Value first = ready != shown.end() ? *ready : shown.empty() ? Value() : shown[0];
    selected_ = int(first["titleId"].Int());
    finds_ = true;
    ShowTitles();
  }

  // Chooses the title if the open tab shows it, or else the other one of its pair.
  void ChooseTitle(int title_id) {
    for (const Value& shown : cc_->GetShown(tab_))
      if (shown["titleId"].Int() == title_id || shown["mutex"].Int() == title_id)
        selected_ = int(shown["titleId"].Int()), finds_ = true;
  }

  // Leaves the list alone, so that it doesn't scroll under the player's finger.
  void OnSelect(int, const Value& title) {
    selected_ = int(title["titleId"].Int());
    FlushPanel();
  }

  // --- display ---

  void ShowTitles() {
    const std::vector<Value> shown = cc_->GetShown(tab_);
    auto has = [&](int id) {
      return std::ranges::any_of(shown, [&](const Value& title) { return title["titleId"].Int() == id; });
    };
    // The selected row can vanish, for instance when activating one title of a pair hides the
    // other, or when the tab has changed.
    if (!has(selected_)) selected_ = shown.empty() ? 0 : int(shown[0]["titleId"].Int());
    list_->SetDataList(shown);
    for (size_t i = 0; i < shown.size(); ++i)
      if (shown[i]["titleId"].Int() == selected_) {
        list_->ChangeToIndex(int(i) + 1);
        // The flag is cleared as it is read, so the list jumps once for each choice, and later
        // refreshes keep its position.
        if (std::exchange(finds_, false)) list_->SetSelectItemToTop(int(i) + 1);
      }
    for (int i : {1, 3, 4, 5}) tabbar_->SetRemindByIndex(i, cc_->CheckTabRemind(i));
    FlushPanel();
  }

  std::string GetTimeText(const Value& title) const {
    if (!cc_->GetIsActive(selected_)) return L("Title.Tip1", {COLORSTR::RED, L("Title.Tip4")});
    constexpr int kWuDao = 63;  // the champion's, until there is another one
    // The client's countdown can pass zero before the server reports the end, so it is held at 0.
    const double left = std::max(cc_->GetTitleTime(selected_), 0);
    // Title 63 is tested before the row's `time`, or else its own text could give way to the
    // general ones.
    return L("Title.Tip1",
             {COLORSTR::GREEN, selected_ == kWuDao        ? L("Title.UntilWuDao")
                               : title["time"].Int() <= 0 ? L("Title.Tip2")
                                                          : TimeUtil::FormatSecond2Str(left, false, true)});
  }

  void FlushPanel() override {
    constexpr int kLastTabFrom = 8;  // days since the server opened
    // Checked at each refresh, so the last tab appears in an open page when the eighth day comes.
    tabbar_->SetToggleVisible(TitleCC::kTabs, GetOpenServerDays() >= kLastTabFrom);
    const Value title = TitleCC::GetCfgById(selected_);
    // `worn` requires ownership, so a title that isn't owned can't offer to be taken off.
    const bool owned = cc_->GetIsActive(selected_), worn = owned && selected_ == TitleCC::GetNowWear();
    big_->SetTitleId(selected_);
    attr_->SetData(title["staitcAttrs"]);
    N("richWay").ParseRichText(title["condDesc"].Str(), 18, COLOR3B::RED);
    N("richTime").ParseRichText(title ? GetTimeText(title) : "", 20);
    N("btnOpt").SetText(L(worn ? "Title.Drop" : owned ? "Title.Wear" : "Title.NotHave")).SetEnabled(owned);
    // Shown for titles with an item, until they are owned for good. With a time limit the button
    // stays and its text changes for renewal.
    N("btnActive")
        .SetVisible(title["nItemId"] && !(owned && title["time"].Int() <= 0))
        .SetText(L(owned ? "Title.Tip6" : "Title.Tip5"))
        .SetRemindFlag(cc_->CanActivSpecial(title));
    // Only btnOpt is moved, so this position is fixed. If btnActive is hidden, 100 and 300 put
    // btnOpt at 200.
    const Point active = N("btnActive").GetPosition();
    // btnOpt stands in the middle if btnActive is hidden.
    N("btnOpt").SetPosition(N("btnActive").IsVisible() ? wear_at_ : (wear_at_ + active) * 0.5f);
  }

  // --- buttons ---

  void OnClickWear() {
    cc_->SendOpt(selected_ == TitleCC::GetNowWear() ? TitleCC::Drop : TitleCC::Wear, selected_);
  }

  void OnClickActive() {
    const Value title = TitleCC::GetCfgById(selected_);
    const TitleCC::Price price = cc_->GetPrice(title);
    if (!price) return ErrorRemind(L("Title.NoItem"));
    const std::string cost =
        price.item_id ? ItemData::GetItemNameRich(price.item_id) : L("Title.Tip8", {price.diamonds});
    const std::string action = L(cc_->GetIsActive(selected_) ? "Title.Tip6" : "Title.Tip5");
    // The dialog keeps the price as it was shown, because the bag may change before the player
    // confirms.
    ShowCommon(alert_, L("Title.Tip7", {cost, action}), [this, title, price] { Activate(title, price); });
  }

  // Without the title's item the server would take diamonds, so the price must still be the agreed one.
  void Activate(const Value& title, const TitleCC::Price& agreed) {
    // Compares title, item and diamonds together, so a switch to the other title of the pair
    // counts as a change as well.
    if (!(cc_->GetPrice(title) == agreed)) return ErrorRemind(L("Title.Changed"));
    // A price in items has 0 diamonds and passes this check.
    if (RoleData::Instance->GetAllDiamond() < agreed.diamonds) return void(ShowCharge(charge_));
    // Sends the id from the price, which may be the counterpart and not the selected title.
    cc_->SendActive(agreed.title_id);
  }

  TitleCC* cc_ = TitleCC::Instance;
  int tab_ = 1, selected_ = 0;
  bool finds_ = false;  // the selection wasn't a touch in the list, which scrolls to it
  Point wear_at_;       // of btnOpt, beside btnActive
  Own<Tabbar> tabbar_;
  Own<ListView> list_;
  Own<Title> big_;
  Own<AttrAlignView> attr_;
  Own<Alert> alert_, charge_;
};
VIEW("Dress#Title", TitlePage);
