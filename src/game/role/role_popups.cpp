// The small windows that the role's window opens.
#include "engine/widgets/bars.h"
#include "game/destiny/api.h"
#include "game/equip/api.h"
#include "game/role/default_cc.h"
#include "ui/cost/cost.h"
#include "ui/equip/choose_equip_view.h"

VIEW("RoleEquipChange", ChooseEquipView);

class RoleMoreAttrView : public PopupView {
  struct Cell : BaseRender {
    // Asks DefaultCC for the value at each flush, so when new values come the list only has to
    // refresh its cells and keeps its rows.
    void OnFlush() override {
      N("labName").SetText(data["name"]);
      N("labValue").SetText(DefaultCC::Instance->GetSpecialAttr(data));
    }
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override { config_tab = {{"role_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetDataList(Cfg("MAIN_SPECIAL_ATTR"));
    Bind(DefaultCC::EventSpecialAttr, ON(FlushPanel));
  }
  void FlushPanel() override { list_->RefreshCurItems(); }
  Own<ListView> list_;
};
VIEW("RoleMoreAttr", RoleMoreAttrView);

// Potions that lower the PK value after killing players.
class RoleRedPotionView : public PopupView {
  void InitSkin() override { config_tab = {{"role_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    N("slider").As<XSlider>()->addEventListener([this](XSlider*, float percent) {
      // Setting the slider from FlushPanel reports back here, and the comparison ends that circle.
      // Fractions round up: at 50 percent of 13 potions, 6.5 becomes 7, and the slider then moves
      // on to the exact share of 7.
      if (percent != percent_) Choose(int(std::ceil(float(GetMost()) * percent / 100)));
    });
    Click("btnAdd", [this] { Choose(count_ + 1); });
    Click("btnSub", [this] { Choose(count_ - 1); });
    Click("btnBuy", [this] {
      GetPrice().Send([this] {
        DefaultCC::Instance->SendBuyRedPotion(count_);
        CloseHelper();
      });
    });
    // The PK value can change while the window is open. Choosing the same number again clamps it
    // to the new maximum and redraws the texts.
    OnRoleAttr({OBJ_ATTR::ACTOR_PK_VALUE}, [this] { Choose(count_); });
  }
  // Starts with as many potions as it takes to clear the whole PK value.
  void ShowIndexCallBack(int) override { Choose(GetMost()); }

  static int GetPk() { return RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_PK_VALUE); }
  // At least 1, because GetMost divides by it.
  static int GetEach() { return std::max(int(Cfg("ReliveConfig")["delPkValue"].Int()), 1); }
  // Rounds up, so that a remainder gets a potion of its own: 1250 points at 100 each need (1250 +
  // 99) / 100 = 13. Without PK value the result is 0.
  static int GetMost() { return (GetPk() + GetEach() - 1) / GetEach(); }
  Cost GetPrice() const {
    // Copied before the count is multiplied, since the row belongs to the shared configuration.
    // The local server computes the price in the same way.
    Value price = Cfg("ReliveConfig")["consume"][1].Copy();
    price.Set("count", price["count"].Int() * count_);
    return Cost(price);
  }

  // The only place that sets the count. It keeps it between 0 and GetMost, so the buttons need no
  // limits of their own.
  void Choose(int potions) {
    count_ = std::clamp(potions, 0, GetMost());
    FlushPanel();
  }
  void FlushPanel() override {
    // The last potion may be used only in part: 13 potions of 100 against 1250 take 1250 away, not
    // 1300.
    const int pk = GetPk(), gone = std::min(pk, count_ * GetEach());
    N("richPK").ParseRichText(pk ? L("Role.Tip1", {pk, pk - gone}) : L("Role.Tip3"), 20);
    N("richCount").ParseRichText(pk ? L("Role.Tip2", {count_, gone}) : L("Role.Tip4"), 20);
    N("richCost").ParseRichText(count_ ? GetPrice().GetText() : "0", 20);
    // Without PK value GetMost is 0, which must not become the divisor. The percentage is stored
    // before the slider is set, so that its listener recognises it.
    percent_ = pk ? 100 * float(count_) / float(GetMost()) : 0;
    N("slider").SetPercent(percent_);
    N("btnBuy").SetEnabled(count_ > 0);
  }
  int count_ = 0;
  float percent_ = 0;  // that the slider was set to for `count_`, and which it reports
};
VIEW("RoleRedPotion", RoleRedPotionView);

// Bonuses for enough worn pieces with the role's own destiny.
class RoleDestinyView : public PopupView {
  static std::string GetDestiny() {
    // Without a destiny the first name of the list stands in, so that the texts of the bonuses
    // still have one.
    return Language("Destiny")["nameList"][std::max(Destiny::destiny_type(), 1)].Str();
  }
  // Counts the worn pieces whose destiny equals the role's. A role without one gets 0, as the loop
  // does not start, and empty slots are passed over.
  static int GetCount() {
    const int type = Destiny::destiny_type();
    int count = 0;
    for (int slot = 0; type > 0 && slot < kSlots; ++slot) {
      const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
      count += worn && worn->destiny == type;
    }
    return count;
  }
  struct Cell : BaseRender {
    void OnFlush() override {
      const int count = GetCount();
      N("labName").SetText(Format(data["condStr"].Str(), {count, GetDestiny()}));
      // The bonus is coloured as active from the needed count on, and grey below it.
      N("labDesc")
          .SetText(Format(data["propStr"].Str(), {GetDestiny()}))
          .SetColor(data["needCount"].Int() <= count ? COLOR3B::TU2 : COLOR3B::GRAY);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"role_ui_cfg", 6}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    Bind(EquipApi::CHANGE_ONE_EQUIP, ON(FlushPanel));
  }
  void FlushPanel() override {
    N("labTitle").SetText(L("Destiny.suitTitle", {GetDestiny()}));
    N("labType").SetText("当前命格：" + (Destiny::destiny_type() > 0 ? GetDestiny() : L("Common.No")));
    // Setting the list anew redraws every cell, which brings their counts up to date after a
    // change of equipment.
    list_->SetDataList(Cfg("FateCfg")["fateSuit"]);
  }

  static constexpr int kSlots = 10;
  Own<ListView> list_;
};
VIEW("RoleDestiny", RoleDestinyView);
