// The window of the stores and its pages, and the store in the bag.
#include "game/ad/api.h"
#include "game/bag/bag_data.h"
#include "game/shop/shop_cc.h"
#include "game/tip/api.h"
#include "ui/buy/shop_base_page.h"
#include "ui/cost/cost.h"
#include "ui/media/audio_manager.h"

// The tabbed shop window. The pages in kLone belong to it as well but get no tab, so they are
// taken out of the tab bar, and CheckPageOpen has to recognise them before the base class picks a
// tabbed page.
class ShopView : public ActWindow4 {
  // Pages without tabs, opened by links.
  static constexpr const char* kLone[] = {"Shop#Prop", "Shop#Bind_yuan", "Shop#Point"};

  void InitRes() override { texture_path_list = {"res/xui/shangcheng.png"}; }
  void InitTabbarData() override {
    InitPagesDef();
    // Works on the group of page definitions, so it has to follow InitPagesDef. The pages
    // themselves stay defined and can still be opened by their keys.
    std::erase_if(tabbar_group, [](ViewDef* page) { return std::ranges::count(kLone, page->GetKeys()); });
    HideMidSkin();
  }
  int CheckPageOpen() override {
    // With none of the lone pages open, the base class decides. Otherwise the tab selection is
    // cleared, so that no tab looks chosen beside a page that has none.
    if (std::ranges::none_of(kLone, [](const char* page) { return IsOpenByDef(page); }))
      return ActWindow4::CheckPageOpen();
    if (tabbar) tabbar->ClearSelect();
    return 1;
  }
  void OpenCallBack() override {
    Ad::CloseAdByType(Ad::MysticalShop);
    AudioManager::Instance->PlayEffectById(AudioEffect::ShopOpen);
  }
  void CloseCallBack() override {
    AudioManager::Instance->StopEffect(ResPath::GetAudioEffectResPath(AudioEffect::ShopOpen));
    AudioManager::Instance->PlayEffectById(AudioEffect::ShopClose);
  }
};
VIEW("Shop", ShopView);

class ShopZsPage : public ShopBasePage {
 public:
  ShopZsPage() : ShopBasePage(SHOP_TYPE::ZS) {}
};
VIEW("Shop#ZS", ShopZsPage);

class ShopYbPage : public ShopBasePage {
 public:
  ShopYbPage()
      : ShopBasePage(SHOP_TYPE::YB,
                     {.render = ClassOf<ShopYbRender>(), .cell = "ph_item_1", .col = 2, .height = 139}) {}

 private:
  struct ShopYbRender : ShopBaseRender {
    std::string GetLimitStr() const override {
      // Goods with nClass show their limitTimes. For the others a missing daily limit becomes 0
      // left, the same number as for sold-out goods, so it is dayLimit that lets GetLeftStr tell
      // the two apart.
      if (data["nClass"]) return L("Shop.Tip3", {data["limitTimes"]});
      return GetLeftStr(ShopCC::Instance->GetLimitCount(data["id"].Int()).value_or(0),
                        data["dayLimit"].Int());
    }
  };
};
VIEW("Shop#YB", ShopYbPage);

// Sells for the honour won in duels with other servers. Better goods need a higher stage there.
class ShopHonourPage : public ShopBasePage {
 public:
  ShopHonourPage()
      : ShopBasePage(SHOP_TYPE::Honour,
                     {.render = ClassOf<ShopHonourRender>(), .cell = "ph_item_1", .col = 2, .height = 139}) {}

 private:
  // Means something only where perTimes is above 0, which the callers check first: with perTimes 3
  // and one bought it gives 2, but with perTimes 0 it would give -1.
  static int64_t GetLeft(const Value& goods) {
    return goods["perTimes"].Int() - ShopCC::Instance->GetHonourDayBuyNum(int(goods["id"].Int()));
  }
  static bool HasStage(const Value& goods) {
    return RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_1V1_STAGE) >= goods["needDanLev"].Int();
  }
  static std::string GetStageName(const Value& goods) {
    return Language("CrossMatch")["Tip7"][goods["needDanLev"]].Str();
  }

  struct ShopHonourRender : ShopBaseRender {
    std::string GetLimitStr() const override {
      // A limit on purchases goes before the stage: such goods show the number left even to a
      // player whose stage is too low. The stage is named only for goods without that limit.
      if (data["perTimes"].Int() > 0) return GetLeftStr(GetLeft(data), data["perTimes"].Int());
      return HasStage(data) ? L("Shop.Tip15") : L("Shop.Tip19", {GetStageName(data)});
    }
  };

  int64_t GetMaxBuyNum() const override {
    // Goods without perTimes fall back to dayLimit as the highest number.
    return curCfg["perTimes"].Int() > 0 ? GetLeft(curCfg) : curCfg["dayLimit"].Int();
  }
  void OnClickBuy(int64_t count) override {
    // The refusals run from sold out through stage to money, and each one returns, so the player
    // reads a single message and nothing is sent.
    if (curCfg["perTimes"].Int() > 0 && GetLeft(curCfg) <= 0) return ErrorRemind(L("Shop.Tip5"));
    if (!HasStage(curCfg)) return FloatingTopRightText(L("Shop.Tip16", {GetStageName(curCfg)}));
    if (!IsEnough(count))
      return FloatingTopRightText(L("Shop.Tip18", {ItemData::GetItemNameRich(int(curCfg["item"].Int()))}));
    // A count of 0 or less sends nothing, even if the money check lets it pass.
    if (count > 0)
      Buy(count, [](int64_t goods, int64_t number) { ShopApi::BuyItemFromHonourStore(goods, number); });
  }
};
VIEW("Shop#Honour", ShopHonourPage);

// The goods of a store for one kind of money (0: any). Each has a button that opens the purchase dialog.
class ShopListPage : public SubView {
 protected:
  ShopListPage(int type, int money) : shop_type_(type), money_type_(money) {}

 private:
  struct Cell : ShopBaseRender {
    void CreateChildCallBack() override {
      ShopBaseRender::CreateChildCallBack();
      // The goods are read from data at the press, not when the cell is made, so the button sells
      // what the cell holds at that moment.
      Click("btnBuy", [this] { TipApi::OpenQuickBuyItem({{"goods", data["id"]}}); });
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"shop_1_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    grid_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 2, 115);
    using enum OBJ_ATTR::Key;
    // A change of money redraws only the text with the amounts. The grid is left alone, so the
    // player keeps the place scrolled to.
    OnRoleAttr({ACTOR_BIND_GOLD, ACTOR_GOLD, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H, ACTOR_COIN_L, ACTOR_COIN_H,
                ACTOR_HONER},
               ON(FlushMoney));
    Bind(ShopApi::EventOrderChange, ON(FlushPanel));
  }
  void FlushPanel() override {
    Value goods = Value::NewTable();
    prices_.clear();
    for (const Value& one : ShopApi::GetShowListByType(shop_type_)) {
      // Goods are sorted out by the first part of their price alone.
      const int type = int(one["price"][1]["type"].Int());
      if (money_type_ && type != money_type_) continue;
      goods.Push(one);
      // The set keeps one entry for each kind of money among the goods shown, in rising order:
      // prices of types 5, 3 and 5 give 3 and 5. FlushMoney reads it, so it is filled before that
      // call.
      prices_.insert(type);
    }
    grid_->SetDataList(goods);
    grid_->JumpToTop();
    FlushMoney();
  }
  void FlushMoney() {
    std::string text;
    for (const int type : prices_)
      text += L("Shop.Owned",
                {ShopApi::GetAwardTypeName(type), RoleData::Instance->GetManMoneyByAwardType(type, true)});
    N("richMoney").ParseRichText(text, 20);
  }

  const int shop_type_, money_type_;
  std::set<int> prices_;  // kinds of money
  Own<GridScroll> grid_;
};

struct ShopPropPage : ShopListPage {
  ShopPropPage() : ShopListPage(SHOP_TYPE::JB, 0) {}
};
VIEW("Shop#Prop", ShopPropPage);
struct ShopBindYuanPage : ShopListPage {
  // Takes the same store as the tabbed page Shop#YB, but keeps only the goods whose first price is
  // in qatBindGold.
  ShopBindYuanPage() : ShopListPage(SHOP_TYPE::YB, tagAwardType::qatBindGold) {}
};
VIEW("Shop#Bind_yuan", ShopBindYuanPage);
struct ShopPointPage : ShopListPage {
  ShopPointPage() : ShopListPage(SHOP_TYPE::GX, 0) {}
};
VIEW("Shop#Point", ShopPointPage);

// The store in the bag, which sells supplies for coins.
class ShopBagPage : public SubView {
  struct ShopBagRender : ShopBaseRender {
    void CreateChildCallBack() override {
      ShopBaseRender::CreateChildCallBack();
      cell->SetEventEnabled(true);  // opens the tip of the item, as the page doesn't describe it
      // One press asks for one piece, with no dialog between. The request is handed to Cost, which
      // holds the price and decides whether to run it.
      Click("btnBuy", [this] {
        Cost(data["price"][1])
            .Send([this] { ShopApi::BuyItemFromStore(data["id"].Int(), 1); }, data["id"].Int());
      });
    }
    // An empty node leaves a selected row without a mark.
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"shop_1_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    goods_ = CreateListView("phList", "phCell", ClassOf<ShopBagRender>());
    goods_->SetItemsInterval(6);
    OnBagChange(ON(FlushVolume));
    // The text of the volume is redrawn on a change of the VIP grade too, not just when the bag
    // changes.
    OnRoleAttr({OBJ_ATTR::ACTOR_VIP_GRADE}, ON(FlushVolume));
  }
  void FlushPanel() override {
    goods_->SetDataList(ShopApi::GetShowListByType(SHOP_TYPE::JB));
    goods_->JumpToTop();
    FlushVolume();
  }
  void FlushVolume() {
    const BagData& bag = *BagData::Instance;
    N("labVolume").SetText(std::to_string(bag.GetBagItemCount()) + "/" + std::to_string(bag.GetBagGridNum()));
  }

  Own<ListView> goods_;
};
VIEW("Bag#Shop", ShopBagPage);
