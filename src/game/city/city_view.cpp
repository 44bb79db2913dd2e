// Who holds the city, what a siege is about and what it brings, and the city's store.
#include "game/city/city_cc.h"
#include "game/misc/api.h"
#include "ui/buy/shop_base_page.h"

// Of the player's own server, and of its group.
class CityView : public BaseView {
 protected:
  explicit CityView(bool of_group) : cross(of_group) {}

 private:
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      role = New<RoleDisplay>(this, "phDisplay", RoleDisplay::Parts{RoleDisplay::Body, RoleDisplay::Weapon});
      role->GetView().SetScale(0.8f);
    }
    void OnFlush() override {
      const auto officer = data.As<CityOfficer>();
      N("labPost").SetText(Language("CityHegemony")["Posts"][index]);
      N("labName").SetText(officer && !officer->name.empty() ? officer->name : L("CityHegemony.NoPost"));
      role->Show(officer ? officer->look : RoleLook());
    }
    Own<RoleDisplay> role;
  };

  void InitSkin() override {
    config_tab = {{"wangcheng_ui_cfg", 1}};
    is_modal = is_any_click_close = true;
  }
  void LoadCallBack(int, int) override {
    officers = CreateCellGroup<Cell>(5, "phModel");
    Click("btnAward", [this] { OpenViewByDef(cross ? "CityAwardsCross" : "CityAwards"); });
    Click("btnRule", [this] { OpenViewByDef(cross ? "CityRuleCross" : "CityRule"); });
    Click("btnShop", [] { OpenViewByDef("CityShopCross"); });
    Click("btnGo", ON(OnClickGo));
    Bind(CityHegemonyCC::EventHegemony, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    cc->SendQuery(cross);
    FlushPanel();
  }
  void FlushPanel() override {
    const CityHegemonyCC::City& city = cc->GetCity(cross);
    N("labGuildName").SetText(city.guildName.empty() ? L("Common.No") : city.guildName);
    N("richTime").ParseRichText(CityHegemonyCC::GetNextText(cross), 18);
    for (size_t i = 0; i < officers.size(); ++i)
      officers[i]->SetData(i < city.members.size() ? Value(std::make_shared<CityOfficer>(city.members[i]))
                                                   : Value(false));
    N("btnShop").SetVisible(cross && GameCondMgr::Instance->GetValue("CondId586"));
    N("btnGo").SetEnabled(!cross || cc->CanEnterCross());
  }

  void OnClickGo() {
    const int64_t level = Cfg("GuildSiegeConfig")["needLevel"].Int();
    if (RoleData::Instance->GetRoleLevel() < level) return ErrorRemind(L("CityHegemony.Tip6", {level}));
    if (cross)
      cc->SendEnterCross();
    else
      Misc::SendQuicklyTransmit(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["sbkPointIndex"].Int()));
    CloseHelper();
  }

  const bool cross;
  CityHegemonyCC* cc = CityHegemonyCC::Instance;
  std::vector<Own<Cell>> officers;
};

struct CityHegemonyView : CityView {
  CityHegemonyView() : CityView(false) {}
};
VIEW("scripts/game/cityHegemony/city_hegemony_view", CityHegemonyView);
struct CityHegemonyCrossView : CityView {
  CityHegemonyCrossView() : CityView(true) {}
};
VIEW("scripts/game/cityHegemony/city_hegemony_cross_view", CityHegemonyCrossView);

class CityRuleView : public BaseView {
  void InitSkin() override {
    config_tab = {{"wangcheng_ui_cfg", 3}};
    is_modal = is_any_click_close = true;
  }
  void FlushPanel() override {
    const bool cross = view_def->def_str == "CityRuleCross";
    auto lines = [](const char* list) {
      std::string text;
      for (const Value& line : Language("CityHegemony")[list])
        text += (text.empty() ? "" : "\n") + line.Str();
      return text;
    };
    N("richTime").ParseRichText(cross ? CityHegemonyCC::GetNextText(true) : lines("RuleTime"), 18);
    N("richRequire").ParseRichText(L("CityHegemony.RuleRequire"), 18);
    N("richTip").ParseRichText(lines(cross ? "RuleTip1" : "RuleTip"), 18);
  }
};
VIEW("scripts/game/cityHegemony/city_rule_view", CityRuleView);

class CityAwardsView : public BaseView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override { awards = CreateItemListView("phAward"); }
    void OnFlush() override {
      N("labTitle").SetText(data["title"]);
      awards->SetData(ItemData::GetSexAwards2(data["awards"]));
    }
    Node CreateSelectEffect() override { return {}; }
    Own<ItemListView> awards;
  };

  void InitSkin() override {
    config_tab = {{"wangcheng_ui_cfg", 4}};
    is_modal = is_any_click_close = true;
  }
  void LoadCallBack(int, int) override {
    lists.clear();
    for (const char* place : {"phWinners", "phRanks"}) {
      lists.push_back(CreateListView(place, "phCell", ClassOf<Cell>()));
      lists.back()->SetItemsInterval(6);
    }
  }
  // Of a list of rows the first that counts for a server which was merged so often.
  static Value OfMerges(const Value& rows) {
    for (const Value& row : rows)
      if (row["combinTimes"].Int() >= GetCombindCount()) return row;
    return {};
  }
  void FlushPanel() override {
    const bool cross = view_def->def_str == "CityAwardsCross";
    const Value own = Cfg("GuildSiegeConfig"), group = Cfg("GuildCrossWarCfg"),
                words = Language("CityHegemony");
    const bool first = !cross && GetOpenServerDays() <= Cfg("GuildConfig")["SbkSignUpTime"]["openDay"].Int();
    const Value winners =
        cross ? OfMerges(group["CommonAwards"]) : own[first ? "firstAwards" : "CommonAwards"];
    const Value ranks = cross ? OfMerges(group["lists"])["rankAwards"] : own["rankAwards"];
    Value rows = Value::NewTable();
    int place = 0;
    for (const char* who : {"LeaderAwards", "cityMemAwards", "memAwards"})
      rows.Push({{"title", words["Winners"][++place]}, {"awards", winners[who]}});
    lists[0]->SetDataList(rows);
    rows = Value::NewTable();
    place = 0;
    for (const Value& rank : ranks)
      rows.Push({{"title", words["Ranks"][++place]}, {"awards", rank["awards"]}});
    lists[1]->SetDataList(rows);
  }
  std::vector<Own<ListView>> lists;
};
VIEW("scripts/game/cityHegemony/city_awards_view", CityAwardsView);

// --- the store, which sells for military merit ---

class CityShopView : public ActWindow4 {
  void InitTabbarData() override {
    InitPagesDef({{"scripts/game/cityHegemony/city_shop_page", "CityShopCross#Shop"}});
    HideMidSkin();
  }
  void LoadCallBack(int, int) override { tabbar->SetVisible(false); }
};
VIEW("scripts/game/cityHegemony/city_shop_view", CityShopView);

class CityShopPage : public ShopBasePage {
  static int64_t GetLeft(const Value& goods) {
    return goods["dayLimit"].Int() - ShopApi::GetKingCityBuyNum(int(goods["id"].Int()));
  }
  struct Cell : ShopBaseRender {
    std::string GetLimitStr() const override {
      return L(data["nType"].Int() == 1 ? "Shop.Tip4" : "Shop.Tip23",
               {GlobalFunc::GetColorStr(GetLeft(data) > 0), GetLeft(data), data["dayLimit"]});
    }
  };

  void LoadCallBack(int index, int loaded_times) override {
    ShopBasePage::LoadCallBack(index, loaded_times);
    OnRoleAttr({OBJ_ATTR::ACTOR_JUNGONG}, [this] { OnUpdate(); });
  }
  void OnFlush(const Value&, int) override { OnUpdate(); }
  int64_t GetMaxBuyNum() const override { return std::max<int64_t>(GetLeft(curCfg), 1); }
  void OnClickBuy(int64_t count) override {
    if (GetLeft(curCfg) <= 0) return FloatingTopRightText(L("Shop.Tip5"));
    if (!IsEnough(count))
      return FloatingTopRightText(L("Shop.Tip24", {curCfg["price"][1]["count"].Int() * count}));
    ShopApi::BuyItemFromKingCityStore(curCfg["id"].Int(), count);
  }

 public:
  CityShopPage()
      : ShopBasePage(SHOP_TYPE::KingCity,
                     {.render = ClassOf<Cell>(), .cell = "ph_item_1", .col = 2, .height = 139}) {}
};
VIEW("scripts/game/cityHegemony/city_shop_page", CityShopPage);
