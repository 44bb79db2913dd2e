// Windows about the city: its officers, rules and awards of the siege, and the city's store.
#include "game/activity/api.h"
#include "game/city/city_cc.h"
#include "ui/buy/shop_base_page.h"

// Content for a window, and for a page in the window of the siege between servers. `cross`: about the city of
// the group.
class CityPart : public Feature {
 public:
  CityPart(BaseView* view, bool of_group) : place(view), cross(of_group) {}
  virtual void Ask() {}  // requests data each time it opens
  virtual void Flush() = 0;

 protected:
  // Not owned. The view holds this part in its part_, so the pointer is good for as long as the
  // part is used there.
  BaseView* const place;
  const bool cross;
};

// Joins a part with a kind of view, so that the same content can serve as a window and as a page.
// The layout selects the skin, and a part has to cope with placeholders and buttons that its
// layouts lack.
template <class Part, int layout, bool cross, class Base>
class CityPlace : public Base {
  void InitSkin() override { this->config_tab = {{"wangcheng_ui_cfg", layout}}; }
  void LoadCallBack(int, int) override {
    // The part must exist before the event is bound, since the handler uses it without a check.
    part_ = New<Part>(this, cross);
    this->Bind(CityHegemonyCC::EventHegemony, [this] { part_->Flush(); });
  }
  void ShowIndexCallBack(int) override {
    // The flush right after the request shows what is already known. The answer comes later as
    // EventHegemony and flushes again.
    part_->Ask();
    part_->Flush();
  }
  void FlushPanel() override { part_->Flush(); }

  Own<Part> part_;
};
template <class Part, int layout, bool cross>
using CityWindow = CityPlace<Part, layout, cross, PopupView>;
template <class Part, int layout, bool cross>
using CityPage = CityPlace<Part, layout, cross, SubView>;

// The officers of the city.
class CityGlory : public CityPart {
 public:
  using CityPart::CityPart;
  void Init() override {
    CityPart::Init();
    officers_ = place->CreateCellGroup<Cell>(5, "phModel");
    // A cell reads title_id when it creates its children, so it has to be set before that. In the
    // group's city it stays 0, and the leader gets no title.
    if (!cross) officers_.front()->title_id = int(Cfg("CLIENT_GAME_GLOBAL_CFG")["CityHegemonyTitle"].Int());
    if (!place->Has("btnGo")) return;  // a layout without buttons
    place->Click("btnAward", [this] { OpenViewByDef(cross ? "CityAwardsCross" : "CityAwards"); });
    place->Click("btnRule", [this] { OpenViewByDef(cross ? "CityRuleCross" : "CityRule"); });
    // There are three cases: a layout with btnShop keeps its buttons, a page of the group without
    // it hides the other three, and a page of the own city without it leaves them visible.
    if (place->Has("btnShop"))
      place->Click("btnShop", [] { OpenViewByDef("CityShopCross"); });
    else if (cross)  // tabs lead there
      for (const char* button : {"btnAward", "btnRule", "btnGo"}) place->N(button).SetVisible(false);
    place->Click("btnGo", ON(OnClickGo));
  }
  void Ask() override { cc_->SendQuery(cross); }
  void Flush() override {
    const CityHegemonyCC::City& city = cc_->GetCity(cross);
    place->N("labGuildName").SetText(city.guildName.empty() ? L("Common.No") : city.guildName);
    place->N("richTime").ParseRichText(CityHegemonyCC::GetNextText(cross), 18);
    // The loop runs over the cells, not the members, because the group's list can have any length.
    // With three members, the last two of the five cells get false and are drawn as vacant. Each
    // cell gets a copy of its officer, so a later message can replace the city without touching
    // it.
    for (size_t i = 0; i < officers_.size(); ++i)
      officers_[i]->SetData(i < city.members.size() ? Value(std::make_shared<CityOfficer>(city.members[i]))
                                                    : Value(false));
    if (place->Has("btnShop"))
      place->N("btnShop").SetVisible(cross && GameCondMgr::Instance->GetValue("CondId586"));
    // The own city can be entered from here at any time, subject to the level checked in
    // OnClickGo. The group's city needs a state of 1 or 2.
    if (place->Has("btnGo")) place->N("btnGo").SetEnabled(!cross || cc_->CanEnterCross());
  }

 private:
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      role = New<RoleDisplay>(this, "phDisplay", RoleDisplay::Parts{RoleDisplay::Body, RoleDisplay::Weapon});
      if (!title_id || !HasPh("ph_title")) return;
      title = New<Title>();
      PutAt("ph_title", title->GetView());
      title->SetTitleId(title_id);
      title->SetScale(0.8f);
    }
    void OnFlush() override {
      // No officer at all and an officer without a name both mean a vacant post, which is drawn
      // with an empty look so that the previous holder's figure does not stay.
      const auto officer = data.As<CityOfficer>();
      const bool is_vacant = !officer || officer->name.empty();
      N("labPost").SetText(Language("CityHegemony")["Posts"][index]);
      N("labName").SetText(is_vacant ? L("CityHegemony.NoPost") : officer->name);
      role->Show(is_vacant ? RoleLook() : officer->look);
    }
    int title_id = 0;  // title of the post
    Own<RoleDisplay> role;
    Own<Title> title;
  };

  // The level is checked first for both cities. The own city is reached by a transfer on this
  // server, whereas the group's needs a request, which is sent, and the window closed, only when
  // GoElsewhere runs the callback.
  void OnClickGo() {
    const int64_t level = Cfg("GuildSiegeConfig")["needLevel"].Int();
    if (RoleData::Instance->GetRoleLevel() < level) return ErrorRemind(L("CityHegemony.Tip6", {level}));
    if (!cross)
      return GlobalFunc::TransferTo(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["sbkPointIndex"].Int()), true);
    Activity::GoElsewhere([] {
      CityHegemonyCC::Instance->SendEnterCross();
      CloseViewByDef("CityHegemonyCross");
    });
  }

  CityHegemonyCC* cc_ = CityHegemonyCC::Instance;
  std::vector<Own<Cell>> officers_;
};
using CityHegemonyView = CityWindow<CityGlory, 1, false>;
using CityHegemonyCrossView = CityWindow<CityGlory, 1, true>;
using CityGloryPage = CityPage<CityGlory, 2, false>;
using CityGloryCrossPage = CityPage<CityGlory, 2, true>;
using CityGloryCrossTitlePage = CityPage<CityGlory, 7, true>;
VIEW("CityHegemony", CityHegemonyView);
VIEW("CityHegemonyCross", CityHegemonyCrossView);
VIEW("CityShopCross#City", CityGloryPage);
VIEW("CityShopCross#Glory", CityGloryCrossPage);
VIEW("CityShopCross#Title", CityGloryCrossTitlePage);

class CityRules : public CityPart {
 public:
  using CityPart::CityPart;
  void Flush() override {
    // Puts a line break before each line but the first, so the text neither begins nor ends with
    // an empty one.
    auto lines = [](const char* list) {
      std::string text;
      for (const Value& line : Language("CityHegemony")[list])
        text += (text.empty() ? "" : "\n") + line.Str();
      return text;
    };
    // The group has a single siege with a date, so its time is computed. The own city's rule is
    // fixed text from the language table.
    place->N("richTime").ParseRichText(cross ? CityHegemonyCC::GetCrossText(true) : lines("RuleTime"), 18);
    place->N("richRequire").ParseRichText(L("CityHegemony.RuleRequire"), 18);
    place->N("richTip").ParseRichText(lines(cross ? "RuleTip1" : "RuleTip"), 18);
  }
};
using CityRuleView = CityWindow<CityRules, 3, false>;
using CityRuleCrossView = CityWindow<CityRules, 3, true>;
using CityRuleCrossPage = CityPage<CityRules, 5, true>;
VIEW("CityRule", CityRuleView);
VIEW("CityRuleCross", CityRuleCrossView);
VIEW("CityShopCross#Rule", CityRuleCrossPage);

class CityAwards : public CityPart {
 public:
  using CityPart::CityPart;
  void Init() override {
    CityPart::Init();
    // The order of these names fixes the indexes that Flush uses: 0 for winners, 1 for ranks, 2
    // for the first siege. Only the last may be missing from a layout; without an earlier one, the
    // others would move up and get the wrong rows.
    for (const char* list : {"phWinners", "phRanks", "phFirst"}) {
      if (!place->HasPh(list)) continue;  // only sieges of a server have a first one
      lists_.push_back(place->CreateListView(list, "phCell", ClassOf<Cell>()));
      lists_.back()->SetItemsInterval(kGap);
    }
  }
  void Flush() override {
    const Value own = Cfg("GuildSiegeConfig"), group = Cfg("GuildCrossWarCfg");
    lists_[0]->SetDataList(RowsOf(cross ? CombineRow(group["CommonAwards"]) : own["CommonAwards"]));
    if (lists_.size() > 2) lists_[2]->SetDataList(RowsOf(own["firstAwards"]));
    const Value ranks = (cross ? CombineRow(group["lists"]) : own)["rankAwards"],
                titles = Language("CityHegemony")["Ranks"];
    Value rows = Value::NewTable();
    // Rows end at the first rank that lacks either awards or a title: five ranks with awards but
    // only three titles give three rows.
    for (int rank = 1; ranks[rank] && titles[rank]; ++rank)
      rows.Push({{"title", titles[rank]}, {"awards", ranks[rank]["awards"]}});
    lists_[1]->SetDataList(rows);
  }

 private:
  static constexpr float kGap = 6;  // between rows

  static Value RowsOf(const Value& winners) {
    Value rows = Value::NewTable();
    int number = 0;
    // The order must match that of Winners in the language table, since the titles are taken by
    // number: 1 goes with LeaderAwards, 2 with cityMemAwards and 3 with memAwards.
    for (const char* who : {"LeaderAwards", "cityMemAwards", "memAwards"})
      rows.Push({{"title", Language("CityHegemony")["Winners"][++number]}, {"awards", winners[who]}});
    return rows;
  }

  struct Cell : BaseRender {
    void CreateChildCallBack() override { awards = CreateItemListView("phAward"); }
    void OnFlush() override {
      N("labTitle").SetText(data["title"]);
      awards->SetData(ItemData::GetSexAwards2(data["awards"]));
    }
    Node CreateSelectEffect() override { return {}; }
    Own<ItemListView> awards;
  };

  std::vector<Own<ListView>> lists_;
};
using CityAwardsView = CityWindow<CityAwards, 8, false>;
using CityAwardsCrossView = CityWindow<CityAwards, 4, true>;
using CityAwardCrossPage = CityPage<CityAwards, 6, true>;
VIEW("CityAwards", CityAwardsView);
VIEW("CityAwardsCross", CityAwardsCrossView);
VIEW("CityShopCross#Award", CityAwardCrossPage);

// The window of the siege between servers. Its store sells for military merit.
class CityShopView : public ActWindow4 {
  void InitTabbarData() override {
    InitPagesDef();
    HideMidSkin();
  }
};
VIEW("CityShopCross", CityShopView);

class CityShopPage : public ShopBasePage {
  // With a dayLimit of 10 and 4 bought, 6 are left. The label, the largest number to buy and the
  // check before buying all use this.
  static int64_t GetLeft(const Value& goods) {
    return goods["dayLimit"].Int() - ShopApi::GetKingCityBuyNum(int(goods["id"].Int()));
  }
  struct Cell : ShopBaseRender {
    std::string GetLimitStr() const override {
      return GetLeftStr(GetLeft(data), data["dayLimit"].Int(),
                        data["nType"].Int() == 1 ? "Shop.Tip4" : "Shop.Tip23");
    }
  };

  void LoadCallBack(int index, int loaded_times) override {
    ShopBasePage::LoadCallBack(index, loaded_times);
    // Merit is the price here, so a change of it can alter what the player is able to pay for.
    OnRoleAttr({OBJ_ATTR::ACTOR_JUNGONG}, [this] { OnUpdate(); });
  }
  void OnFlush(const Value&, int) override { OnUpdate(); }
  // Never below 1, even when the limit is used up. OnClickBuy therefore has to check the limit
  // itself.
  int64_t GetMaxBuyNum() const override { return std::max<int64_t>(GetLeft(curCfg), 1); }
  // The limit is checked before the merit, so goods that are used up give that reason even to a
  // player who could not pay. The second message names the whole cost: 3 pieces at 50 make 150.
  void OnClickBuy(int64_t count) override {
    if (GetLeft(curCfg) <= 0) return FloatingTopRightText(L("Shop.Tip5"));
    if (!IsEnough(count))
      return FloatingTopRightText(L("Shop.Tip24", {curCfg["price"][1]["count"].Int() * count}));
    Buy(count, [](int64_t goods, int64_t number) { ShopApi::BuyItemFromKingCityStore(goods, number); });
  }

 public:
  CityShopPage()
      : ShopBasePage(SHOP_TYPE::KingCity,
                     {.render = ClassOf<Cell>(), .cell = "ph_item_1", .col = 2, .height = 139}) {}
};
VIEW("CityShopCross#Shop", CityShopPage);
