// The window of heart demons: their levels, and essence for their pieces. The pieces are a page of the role's window and another player's.
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/xin_mo/xin_mo_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/main_attrs.h"
#include "ui/window/habits.h"

class XinMoCtrl : public HandlersCtrl<XinMoCtrl, XinMoCC> {
  SINGLETON(XinMoCtrl)
};
MODULE(XinMoCtrl);

VIEW("XinMo", ClosesWithScene<BigWindow>);

// Shows the figure of a demon, with the offset from the table.
static void ShowDemon(ModelAnimate& figure, const Placeholder& at, int slot) {
  // The position is worked out from the placeholder each time, so offsets don't add up when the
  // player goes from demon to demon.
  const Value offset = Cfg("DemonsCfg")["offset"][slot];
  figure.GetAnimNode()->setPosition(at.x + float(offset["x"].Num()), at.y + float(offset["y"].Num()));
  figure.Show(slot);
}

// A row of demons to choose from (phDemons with phDemon), and the figure of the chosen one (phDisplay).
class DemonList : public Feature {
 public:
  // What a page says about one demon. The slot is the demon's number and may differ from its place
  // in the row, as pages can leave demons out.
  struct Row {
    int slot;
    bool reminds = false, is_locked = false;
  };
  DemonList(Panel* page, std::function<void(int slot)> on_click)
      : page_(page), on_click_(std::move(on_click)) {}

  void Init() override {
    constexpr float kGap = 8;
    Feature::Init();
    list_ = page_->CreateListView(
        "phDemons", "phDemon", ClassOf<Cell>(),
        [this](int, const Value& row) {
          // The choice is stored before the page is called, because the page reads slot when it
          // refreshes itself.
          slot = int(row["slot"].Int());
          on_click_(slot);
        },
        ScrollDir::Horizontal);
    list_->SetCenter(true, 0, kGap);
    // A skin without phDisplay gets the row alone; figure_ then stays null and Show skips it.
    if (page_->HasPh("phDisplay")) figure_ = page_->CreateModel("phDisplay", ResPath::GetXinMoAnim);
  }
  void Show(const std::vector<Row>& rows) {
    std::vector<Value> list;
    // The list wants the place in the row, counted from 1. With demons 1 and 4 shown and 4 chosen,
    // this becomes 2. It stays 0 if the chosen demon has no row.
    int chosen = 0;
    for (const Row& row : rows) {
      list.push_back({{"slot", row.slot}, {"reminds", row.reminds}, {"locked", row.is_locked}});
      if (row.slot == slot) chosen = int(list.size());
    }
    list_->SetDataList(list);
    list_->ChangeToIndex(chosen);
    if (figure_) ShowDemon(*figure_, page_->Ph("phDisplay"), slot);
  }

  // Pages also set this directly, which shows nothing until the next Show.
  int slot = 1;  // the chosen one

 private:
  struct Cell : BaseRender {
    void CreateChildCallBack() override { select_effect = N("imgSelect"); }
    void OnFlush() override {
      const int slot = int(data["slot"].Int()), locked = int(data["locked"].Int());
      N("imgIcon").SetImage(ResPath::GetXinMo("xm_icon_tx" + std::to_string(slot))).SetGrey(locked);
      N("imgLock").SetVisible(locked);
      N("labName").SetText(XinMoCC::GetName(slot)).SetColor(locked ? COLOR3B::GRAY : COLOR3B::WHITE_1);
      Node(view).SetRemindFlag(data["reminds"].Int());
    }
  };

  Panel* page_;
  std::function<void(int)> on_click_;
  Own<ListView> list_;
  Own<ModelAnimate> figure_;
};

// --- levels ---

class XinMoPage : public SubView {
  void InitSkin() override { config_tab = {{"xin_mo_skin", 1}}; }
  void LoadCallBack(int, int) override {
    demons_ = New<DemonList>(this, [this](int slot) {
      // This only sends the request. The demon still looks asleep in the refresh that follows, and
      // changes when the answer reaches XinMoCC::OnActive.
      if (!cc_->GetVo(slot).is_active) cc_->SendActive(slot);
      FlushPanel();
    });
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()));
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    // Opens on the first demon that is awake, or on the first of all if none is.
    demons_->slot = std::max(cc_->GetFirstActive(), 1);
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    if (const Value pill = t["select"]["id"]) {  // the player has used it
      ups_->ChooseFor(int(pill.Int()));
      // ChooseFor picks the upgrade that the item belongs to, and the row follows it. If that
      // demon is hidden, the earlier choice stays.
      if (const int slot = ups_->GetChosen()->slot; cc_->IsShown(slot)) demons_->slot = slot;
    }
    FlushPanel();
  }
  void FlushPanel() override {
    const UpgradeLine* line = UpgradeLine::OfView(view_def->GetKeys());
    std::vector<DemonList::Row> rows;
    for (int slot = 1; slot <= XinMoCC::SlotCount; ++slot) {
      if (!cc_->IsShown(slot)) continue;
      const bool active = cc_->GetVo(slot).is_active;
      // An awake demon reminds when it can be raised, a sleeping one when its day has come. On day
      // 2 after enough merges all six have a row, but only the first two can ask to be woken.
      rows.push_back({slot, active ? line->CanDo(slot) : cc_->IsDue(slot), !active});
    }
    demons_->Show(rows);
    ups_->Flush();
    // Keeps the panel on the demon that is chosen in the row.
    ups_->Choose(demons_->slot);
    N("labTitle").SetText(XinMoCC::GetName(demons_->slot));
    N("labLv").SetText("Lv." + std::to_string(cc_->GetVo(demons_->slot).lv));
    N("richLv").ParseRichText(L("XinMo.Tip1", {cc_->GetTotalLv()}), 20);
  }

  XinMoCC* cc_ = XinMoCC::Instance;
  Own<DemonList> demons_;
  Own<UpgradePanel> ups_;
};
VIEW("XinMo#XinMo", XinMoPage);

// --- pieces ---

class DemonPage : public LinePage {
 protected:
  void LoadCallBack(int index, int loaded_times) override {
    // Made before the base loads, because GetSlots and FlushPanel of this class read demons and
    // the base may call them.
    demons = New<DemonList>(this, [this](int) { FlushPanel(); });
    LinePage::LoadCallBack(index, loaded_times);
  }
  void ShowIndexCallBack(int) override {
    demons->slot = 1;
    FlushPanel();
  }
  void OnFlush(const Value& t, int index) override {
    if (const Value piece = t["fly"]) {
      // A flight names a place: 203 / 100 is demon 2. The page changes to that demon before the
      // base handles the flight, so that the target is among the places shown.
      demons->slot = int(piece["slot"].Int()) / 100;
      FlushPanel();
    }
    LinePage::OnFlush(t, index);
  }
  // The ten places of the chosen demon only; for demon 2 these are 201 to 210.
  std::vector<int> GetSlots() const override { return GetPlacesOf(demons->slot); }
  static std::vector<int> GetPlacesOf(int slot) {
    std::vector<int> places;
    for (int pos = 1; pos <= XinMoCC::EquipCount; ++pos) places.push_back(XinMoCC::PlaceOf(slot, pos));
    return places;
  }

  void FlushPanel() override {
    std::vector<DemonList::Row> rows;
    // Reminders need a line that can wear. The browsed player's line has no wear callback, so its
    // rows never show one.
    for (int slot = 1; slot <= GetCount(); ++slot)
      rows.push_back({slot, line->GetConfig().wear &&
                                std::ranges::any_of(GetPlacesOf(slot),
                                                    [this](int place) { return line->HasBetter(place); })});
    demons->Show(rows);
    // The places depend on the chosen demon, so they are set anew before the base refreshes its
    // cells.
    equip->SetSlots(GetPlaces());
    LinePage::FlushPanel();
    N("richName")
        .ParseRichText(L("XinMo.NameLv", {XinMoCC::GetName(demons->slot), GetVo(demons->slot).lv}), 22);
  }
  // This and GetVo are what the browse page overrides to show another player's demons with the
  // same code.
  virtual int GetCount() const { return XinMoCC::Instance->GetEquipIndex(); }
  virtual const XinMoCC::Demon& GetVo(int slot) const { return XinMoCC::Instance->GetVo(slot); }

  Own<DemonList> demons;
};

class XinMoRolePage : public DemonPage {
  void InitSkin() override { config_tab = {{"xin_mo_skin", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    DemonPage::LoadCallBack(index, loaded_times);
    role_ = New<MainAttrs>(this);
    role_->Sparkle();
    attr_ = CreateAttrView1("phAttr");
    Bind(RoleApi::ROLE_ATTR_CHANGE, [this] {
      // A closed page can skip the change, as ShowIndexCallBack refreshes it when it is shown
      // again.
      if (IsOpen()) Flush(0, "attrs");  // many come at once
    });
  }
  void FlushPanel() override {
    DemonPage::FlushPanel();
    role_->Flush();
    attr_->SetData(XinMoCC::Instance->GetTotalAttr());
    N("richLv").ParseRichText(L("XinMo.Tip1", {XinMoCC::Instance->GetTotalLv()}), 18);
  }

  Own<MainAttrs> role_;
  Own<AttrView> attr_;
};
VIEW("Role#XinMo", XinMoRolePage);

class BrowseXinMoPage : public Browsing<DemonPage> {
  void InitSkin() override { config_tab = {{"xin_mo_skin", 4}}; }
  void Ask(int64_t role_id, int server_id) override { XinMoCC::Instance->BrowsePlayer(role_id, server_id); }
  int GetCount() const override {  // his demons stay when the days begin anew with another merge
    // Counts down from six to the last demon that is awake, but not below the number that can be
    // woken. If two can be woken and his fourth is awake, the result is 4, and the third is shown
    // even if it sleeps.
    int count = XinMoCC::SlotCount;
    while (count > XinMoCC::GetCountByCombine() && !GetVo(count).is_active) --count;
    return count;
  }
  const XinMoCC::Demon& GetVo(int slot) const override { return XinMoCC::Instance->GetOther(slot); }
};
VIEW("Browse#XinMo", BrowseXinMoPage);

// --- essence ---

// The player chooses a piece that a demon wears, and a stone; the piece is shown as it will be.
class XinMoJingHuaPage : public SubView {
  struct Cell : BaseRender {  // a position
    Own<BaseCell> cell;
    void CreateChildCallBack() override { cell = CreateItemPicture<BaseCell>("phItem"); }
    void OnFlush() override {
      const XinMoCC& cc = *XinMoCC::Instance;
      // The row's data holds only the demon; the position is the cell's own index in the list.
      const int slot = int(data["slot"].Int());
      const ItemPtr piece = cc.GetVo(slot).equips[size_t(index)];
      cell->SetSlot(Language("GoldenEquip")["Name"][index].Str());
      cell->SetData(piece);
      if (piece)
        ItemData::SetItemColorName(int(piece->item_id), N("labName"));
      else
        N("labName").SetText(Language("GoldenEquip")["Name"][index]).SetColor(COLOR3B::GRAY2);
      N("labCount")
          .SetText(piece ? std::to_string(piece->fuseLv) + "/" + std::to_string(XinMoCC::GetCap(piece))
                         : L("XinMo.Empty"));
      Node(view).SetRemindFlag(cc.CanJingHua(slot, index));
    }
  };

  void InitSkin() override { config_tab = {{"xin_mo_skin", 2}}; }
  void LoadCallBack(int, int) override {
    demons_ = New<DemonList>(this, [this](int) { ShowDemon(); });
    pieces_ = CreateListView("phPieces", "phPiece", ClassOf<Cell>(), ON(OnClickPiece));
    stones_ = CreateGridScroll("phGrid", {}, ClassOf<ResolveCell>(), 2, 90, ON(OnClickStone));
    // The grid is filled up to ten cells, so some may have no item; OnClickStone has to expect
    // that.
    stones_->SetMinCount(10);
    cell_ = CreateItemCell<BaseCell>("phItem");
    cost_ = CreateItemCell<BaseCell>("phCost");
    attr_ = CreateAttrView("phAttr");
    attr_->SetDefTitleText(L("XinMo.Tip6"));
    Click("btnDo", ON(OnClickDo));
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    demons_->slot = 1;
    ShowDemon();
  }
  void OnFlush(const Value& t, int) override {
    const Value stone = XinMoCC::GetStoneCfg(int(t["select"]["id"].Int()));  // the player has used it
    // An item that is no stone, or a stone for a demon that may not wear pieces yet and so has no
    // row, only refreshes the page.
    if (!stone || stone["nType"].Int() > cc_->GetEquipIndex()) return FlushPanel();
    demons_->slot = int(stone["nType"].Int());
    ShowDemon();
  }
  void ShowDemon() {  // with the first piece that it wears
    const auto& equips = cc_->GetVo(demons_->slot).equips;
    // Element 0 is always null, so a piece that is found has a position of at least 1. A demon
    // without pieces starts at 1.
    const auto worn = std::ranges::find_if(equips, [](const ItemPtr& piece) { return bool(piece); });
    pos_ = worn == equips.end() ? 1 : int(worn - equips.begin());
    // Stones belong to one demon, so the choice ends when the demon changes.
    stone_ = nullptr;
    FlushPanel();
    // The list stays at its top if the rows down to the chosen one fit in it, otherwise the chosen
    // row is moved to the top. With rows of 90 in a list of 400, position 4 ends at 360 and fits,
    // while position 5 ends at 450 and doesn't.
    const bool fits = float(pos_) * Ph("phPiece").h <= Ph("phPieces").h;
    pieces_->SetSelectItemToTop(fits ? 1 : pos_);
  }

  void FlushPanel() override {
    std::vector<DemonList::Row> tabs;
    for (int slot = 1; slot <= cc_->GetEquipIndex(); ++slot) tabs.push_back({slot, cc_->CanJingHua(slot)});
    demons_->Show(tabs);
    // All rows carry the same data, and each cell finds its piece by its index.
    pieces_->SetDataList(std::vector<Value>(XinMoCC::EquipCount, {{"slot", demons_->slot}}));
    pieces_->ChangeToIndex(pos_);

    const ItemPtr piece = GetPiece();
    // Without a piece all three are 0, which empties the bar and disables the button. The
    // difference is held at 0 in case a piece has more stones than its cap.
    const int count = piece ? int(piece->fuseLv) : 0, cap = piece ? XinMoCC::GetCap(piece) : 0,
              left = std::max(cap - count, 0);
    const std::vector<ItemPtr> list = cc_->GetAllStone(demons_->slot);
    // Drops the choice when the piece can take no more or the stone has left the bag. After this a
    // chosen stone implies that there is a piece, which GetNext below relies on.
    if (!left || std::ranges::find(list, stone_) == list.end()) stone_ = nullptr;
    std::vector<Value> rows;
    for (const ItemPtr& item : list) rows.push_back({{"vo", item}, {"ticked", item == stone_}});
    stones_->SetDataList(rows);

    // With a stone chosen, the cell and the second column of attributes show the piece as it will
    // be; otherwise both columns are the same.
    const ItemPtr next = stone_ ? GetNext(*piece) : piece;
    cell_->SetData(next);
    cost_->SetData(stone_ ? Value(int(stone_->item_id)) : Value());
    attr_->SetData(GetAttrs(piece), GetAttrs(next));
    N("bar").SetPercent(cap ? 100 * float(count) / float(cap) : 0);
    N("richTimes")
        .ParseRichText(piece ? L("XinMo.Tip2", {GlobalFunc::GetColorStr(left > 0), left, cap}) : "", 18);
    // The button depends only on the room in the piece. It can be pressed without a stone, and
    // OnClickDo then asks for one, while the reminder also needs a stone in the bag.
    N("btnDo").SetEnabled(left > 0).SetRemindFlag(cc_->CanJingHua(demons_->slot, pos_));
  }
  ItemPtr GetPiece() const { return cc_->GetVo(demons_->slot).equips[size_t(pos_)]; }
  ItemPtr GetNext(const ItemDataWrapper& piece) const {  // with the effect of the stone
    // Works on a copy, because the piece itself is the one held by XinMoCC. A piece with 2 stones
    // and a rate of 300 becomes 3 and 350 with a stone whose addRate is 50.
    auto next = std::make_shared<ItemDataWrapper>(piece);
    next->fuseLv = piece.fuseLv + 1;
    next->durability = piece.durability + XinMoCC::GetStoneCfg(stone_->item_id)["addRate"].Int();
    return next;
  }
  static Value GetAttrs(const ItemPtr& piece) {
    return piece ? XinMoCC::GetJingHuaAttr(piece, 0) : Value::NewTable();
  }

  void OnClickPiece(int index) {
    // An empty position can be chosen too; the player is told so, and the page shows it as empty.
    pos_ = index;
    if (!GetPiece()) ErrorRemind(L("XinMo.Tip6"));
    FlushPanel();
  }
  void OnClickStone(int, const Value& row) {
    const ItemPtr piece = GetPiece();
    if (!row["vo"]) return;
    if (!piece) return ErrorRemind(L("XinMo.Tip6"));
    // Checked before the stone is taken, since FlushPanel would drop it again without a word.
    if (piece->fuseLv >= XinMoCC::GetCap(piece)) return ErrorRemind(L("XinMo.Tip11"));
    stone_ = row["vo"].As<ItemDataWrapper>();
    FlushPanel();
  }
  void OnClickDo() {
    if (!stone_) return ErrorRemind(L("XinMo.Tip8"));
    // Names the very item in the bag by its series. Nothing is changed here: the answer goes
    // through XinMoCC::OnChange, which refreshes this page, and the stone stays chosen as long as
    // the bag still lists it.
    cc_->SendJingHua(demons_->slot, pos_, stone_->series);
  }

  XinMoCC* cc_ = XinMoCC::Instance;
  Own<DemonList> demons_;
  Own<ListView> pieces_;
  Own<GridScroll> stones_;
  Own<ItemCell> cell_, cost_;
  Own<AttrAlignView> attr_;
  int pos_ = 1;
  // Compared with the bag by pointer, so it has to be the same object that the bag lists.
  ItemPtr stone_;  // null: not chosen
};
VIEW("XinMo#JingHua", XinMoJingHuaPage);

// --- the small windows ---

VIEW("XinMoChoose", ChooseEquipView);

// Announces a demon that has just been woken. Which one comes with the data in OnFlush, so showing
// the window does nothing by itself, and a flush without a slot leaves the picture as it is.
class XinMoActiveView : public BaseView {
  void InitSkin() override {
    config_tab = {{"xin_mo_skin", 5}};
    is_modal = needs_data = true;
  }
  void LoadCallBack(int, int) override { figure_ = CreateModel("phDisplay", ResPath::GetXinMoAnim); }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    const int slot = int(t["active"]["slot"].Int());
    if (!slot) return;
    ShowDemon(*figure_, Ph("phDisplay"), slot);
    N("richName").ParseRichText(L("XinMo.Tip5", {XinMoCC::GetName(slot)}), 22);
  }

  Own<ModelAnimate> figure_;
};
VIEW("XinMoActive", XinMoActiveView);
