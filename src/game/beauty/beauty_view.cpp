// The page of beauties in the window of companions, and that of another player's beauties.
#include "game/bag/api.h"
#include "game/beauty/beauty_cc.h"
#include "game/role/api.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"

// Owns the BeautyCC that the pages below only borrow, and sets up the reminders of beauties. Init
// makes it before registering the bag check, because that check goes through BeautyCC::Instance.
class BeautyCtrl : public BaseController {
  SINGLETON(BeautyCtrl)
  void InitRemindItem() override {
    AddRelatedType({ItemKinds::itBeauty, ItemKinds::itBeautyPaper}, "BeautySmelt");
    using enum OBJ_ATTR::Key;
    // Raising a beauty costs coins and winning one may cost diamonds, so a change in either purse
    // touches the BeautyUpgrade reminder.
    AddRelatedAttr(
        {ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H, ACTOR_DIAMOND, ACTOR_BIND_DIAMOND},
        "BeautyUpgrade");
  }
  void Init() override {
    BaseController::Init();
    cc_ = New<BeautyCC>();
    RegisterCheckRemind([] { return !BeautyCC::GetSmeltList().empty(); }, "BeautySmelt");
    // The type is tested first, so GetPaperRemind runs for blueprints alone and other items get no
    // dot from this check.
    BagApi::RegistCheckBagRemindFunc([](const ItemPtr& item, const ItemCfgPtr& cfg) {
      return ItemKinds::GetIsBeautyPaper(cfg->type) && BeautyCC::Instance->GetPaperRemind(item);
    });
  }

 private:
  Own<BeautyCC> cc_;
};
MODULE(BeautyCtrl);

// The chosen beauty with her equipment.
class BeautiesPage : public LinePage {
 protected:
  // The data of a row is just the id of a beauty. The defaults below serve the page of a browsed
  // player, where no face is grey and none has a dot; OwnFace overrides both.
  struct Face : BaseRender {
    void OnFlush() override {
      const int id = int(data.Int());
      const bool open = IsOpen(id);
      N("imgFace").SetImage(ResPath::GetBeauty("mr_image_" + std::to_string(id))).SetGrey(!open);
      N("labName").SetText(BeautyLevels::GetCfg(id)["name"]).SetColor(open ? COLOR3B::TU1 : COLOR3B::GRAY);
      Node(view).SetRemindFlag(WantsDot(id));
    }
    virtual bool IsOpen(int) const { return true; }
    virtual bool WantsDot(int) const { return false; }
  };

  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    using enum RoleDisplay::Part;
    model_ = New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{Wings, Body, Weapon});
    faces = CreateListView("phFaces", "phFace", GetFace(), [this](int id) { Select(id); });
    faces->SetMargin(8);  // the frame of the chosen one is larger
    // Ids run from 1 without gaps, so a position in this list is also the id that Select receives.
    std::vector<int> ids;
    for (int each = 1; each <= BeautyLevels::GetCount(); ++each) ids.push_back(each);
    faces->SetDataList(ids);
    faces->ChangeToIndex(id);
  }
  // The slots of the chosen beauty, in their order around her.
  std::vector<int> GetSlots() const override {
    std::vector<int> places;
    // PlaceOf turns her slots into places on the common line. With ten slots to a beauty, number 3
    // gives 30, 31, 34, 36, 38, 32, 33, 35, 37, 39.
    for (int slot : {0, 1, 4, 6, 8, 2, 3, 5, 7, 9}) places.push_back(BeautyCC::PlaceOf(id, slot));
    return places;
  }
  // The id has to change before the rest, since GetSlots, GetVo and FlushPanel read it. The slots
  // are set anew because each beauty has places of her own.
  void Select(int chosen) {
    id = chosen;
    equip->SetSlots(GetPlaces());
    FlushPanel();
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    faces->RefreshCurItems();
    const Value cfg = BeautyLevels::GetCfg(id);
    // Level 0 means not won, and the title is then her bare name.
    N("labTitle").SetText(GetVo().lv ? L("Beauty.LvStr", {cfg["name"], GetVo().lv}) : cfg["name"].Str());
    model_->Show({.wings = int(cfg["nSwingId"].Int()),
                  .body = int(cfg["nModleId"].Int()),
                  .weapon = int(cfg["nWeaponId"].Int())});
  }
  virtual RenderClass GetFace() const { return ClassOf<Face>(); }
  // Decides whose beauties the page shows: the role's own or those of the browsed player.
  virtual const BeautyCC::Beauty& GetVo() const = 0;

  int id = 1;
  Own<ListView> faces;

 private:
  Own<RoleDisplay> model_;
};

class BeautyPage : public BeautiesPage {
  struct OwnFace : Face {
    bool IsOpen(int id) const override { return BeautyCC::Instance->GetOpen(id); }
    bool WantsDot(int id) const override { return BeautyCC::Instance->GetBeautyRemind(id); }
  };
  RenderClass GetFace() const override { return ClassOf<OwnFace>(); }
  const BeautyCC::Beauty& GetVo() const override { return cc_->GetBeautyVo(id); }

  void InitSkin() override { config_tab = {{"beauty_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    BeautiesPage::LoadCallBack(index, loaded_times);
    // A tap on a face that is not open is refused, and the true asks GetOpen to show its notice.
    faces->SetSelectCheckCallBack([this](int chosen, const Value&) { return cc_->GetOpen(chosen, true); });
    pet_attrs_ = CreateAttrView1("phPetAttr");
    pet_attrs_->SetSpecialName({{11, L("Pet.AttackName")}, {5, L("Pet.HpName")}});
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()), ON(ShowPrice));
    Click("btnLearn", [this] { OpenFlushByDef("BeautyLearn", 0, "param", {{"id", id}}); });
    // With beauty 2 in use, the button on her page sends Rest, while on the page of beauty 3 it
    // sends Use. FlushPanel picks the button's text by the same comparison.
    Click("btnUse", [this] { cc_->SendUse(id, cc_->GetUse() != id); });
    Click("btnSuit", [this] { OpenFlushByDef("BeautySuit", 0, "param", {{"id", id}}); });
    Click("btnSmelt", [] { OpenViewByDef("BeautySmelt"); });
    Click("btnSupport", [] { OpenViewByDef("ChargeSeven"); });
    TimerTxt("labTime", [] {
      const double now = GetServerTime();
      // Counts down to the end of the day by the server's clock; max keeps the time left from
      // turning negative.
      return L("Beauty.OfferEnds",
               {TimeUtil::FormatSecond(std::max(TimeUtil::NowDayTimeEnd(now) - now, 0.))});
    });
    Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(FlushSmelt));
  }
  // Chooses the beauty to which a piece flies, or which the selected keepsake wins.
  void OnFlush(const Value& t, int index) override {
    // A place tells its beauty by division: with ten slots each, place 37 belongs to beauty 3.
    if (const Value slot = t["fly"]["slot"]) Turn(BeautyCC::BeautyOf(int(slot.Int())));
    const Value item = t["select"]["id"];
    // Without a selected item the loop ends at once, and a keepsake turns the page only if its
    // beauty is open. Both turns come before the base OnFlush, which then works with the new
    // beauty.
    for (int each = 1; item && each <= BeautyLevels::GetCount(); ++each)
      if (BeautyLevels::GetKeepsake(each) == item.Int() && cc_->GetOpen(each)) Turn(each);
    BeautiesPage::OnFlush(t, index);
  }
  void Turn(int to) {
    faces->ChangeToIndex(to);
    Select(to);
  }

  void FlushPanel() override {
    BeautiesPage::FlushPanel();
    pet_attrs_->SetData(cc_->GetPetProps(id));
    ups_->Flush();
    // Upgrades are numbered by beauty, so her id picks the right one. ShowPrice relies on the same
    // numbering when it looks up up.slot.
    ups_->Choose(id);
    const bool active = GetVo().lv > 0;
    N("btnDo").SetText(L(active ? "Pet.Raise" : "Pet.Activate"));
    N("btnUse").SetVisible(active).SetText(L(cc_->GetUse() == id ? "Pet.Rest" : "Pet.Play"));
    N("btnLearn").SetRemindFlag(cc_->GetCanLearn(id) > 0);
    FlushSmelt();
  }
  void FlushSmelt() {
    N("btnSmelt").SetRemindFlag(RemindManager::Instance->GetRemindGroup("BeautySmeltBtn") > 0);
  }
  // Diamonds pay for winning her, not for later levels, so the price is read from the row of level
  // 1. The offer needs both a beauty not yet won and the one day that IsOfferDay accepts.
  void ShowPrice(const Upgrade& up) {
    if (up.diamonds)
      N("richDiamond")
          .ParseRichText(L("Beauty.ByDiamonds", {BeautyLevels::GetLevel(up.slot, 1)["needCoin"]}));
    N("grpOffer").SetVisible(!GetVo().lv && BeautyCC::IsOfferDay());
  }

  BeautyCC* cc_ = BeautyCC::Instance;
  Own<AttrView> pet_attrs_;
  Own<UpgradePanel> ups_;
};
VIEW("Pet#Beauty", BeautyPage);

class BrowseBeautyPage : public Browsing<BeautiesPage> {
  void InitSkin() override { config_tab = {{"beauty_ui_cfg", 5}}; }
  // Starts at the first beauty each time the page is shown; otherwise the one chosen while
  // browsing an earlier player would stay.
  void ShowIndexCallBack(int index) override {
    faces->ChangeToIndex(1);
    Select(1);
    Browsing<BeautiesPage>::ShowIndexCallBack(index);
  }
  void Ask(int64_t role_id, int server_id) override { BeautyCC::Instance->BrowsePlayer(role_id, server_id); }
  const BeautyCC::Beauty& GetVo() const override { return BeautyCC::Instance->GetOtherBeauty(id); }
};
VIEW("Browse#Beauty", BrowseBeautyPage);

VIEW("BeautyEquip", EquipListView);

// Pairs of pieces: in each suit those of which she wears a piece, or else the first one.
class BeautySuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    const auto& equip = BeautyCC::Instance->GetBeautyVo(int(param["id"].Int(1))).equip;
    // Compares item ids whatever the slot, so a piece counts wherever she wears it.
    auto wears = [&equip](int64_t item_id) {
      return std::ranges::any_of(equip, [=](const auto& worn) { return worn.second->item_id == item_id; });
    };
    std::vector<SuitRow> rows;
    for (int suit : BeautyLevels::GetSuits()) {
      std::vector<SuitRow> pairs;
      for (const Value& pair : BeautyLevels::GetPairs(suit)) {
        SuitRow row{.title = L("Beauty.Pair", {pair["nLev"]}), .attrs = pair["props"]};
        for (const Value& piece : pair["needItem"])
          row.members.push_back({ItemData::GetItemName(int(piece.Int())), wears(piece.Int())});
        // The first pair goes in even if its count is not reached, in case no other pair of the
        // suit qualifies.
        if (pairs.empty() || row.CountReached()) pairs.push_back(std::move(row));
      }
      // Drops that first pair once a later one qualified. If only the third of four is reached,
      // the list is first and third, and the third remains; if none is reached, the first stays
      // alone.
      if (pairs.size() > 1 && !pairs[0].CountReached()) pairs.erase(pairs.begin());
      std::ranges::move(pairs, std::back_inserter(rows));
    }
    return rows;
  }
};
VIEW("BeautySuit", BeautySuitView);
