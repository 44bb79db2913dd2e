// The awards of missed activities: half of them for gold, all for diamonds.
#include "feature.h"
#include "game/bag/api.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "game/welfare/types.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/runtime/cond_types.h"

// Sells back the awards of missed activities. kMissed fills list_ with the times left by activity,
// and the visible rows, the totals and the reminder are computed from it and the config on each
// call, so no copy can go stale. A purchase passes through FindBack and Cost to the server; list_
// is not touched then but waits for the next kMissed. The role's level selects the award band and
// with it the prices.
class FindBackCC : public BaseProtocol {
  SINGLETON(FindBackCC)

  void Init() override {
    BaseProtocol::Init();
    RegistRemind("FindBackReward", "Welfare#FindBack", ON(GetRemind));
    // The level selects the band and the other four decide whether a price can be paid, so a
    // change of one of them can turn the reminder on or off.
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_GOLD, OBJ_ATTR::ACTOR_BIND_GOLD,
                OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND},
               [this] { DoRemindDelayTime("FindBackReward"); });
  }

  using Kind = FoundBack::Kind;
  using enum FoundBack::Kind;
  static Value GetCfg() { return Cfg("FindResourceCfg"); }
  static Value GetAwardCfg(const Value& activity) {  // at the role's level
    return FoundBack::GetBand(activity, RoleData::Instance->GetRoleLevel());
  }
  static Value GetPrice(const Value& activity, Kind kind, int times = 1) {
    return FoundBack::GetPrice(GetAwardCfg(activity), kind, times);
  }

  // Unknown activities and negative counts both give 0, so callers can use the result directly as
  // a condition.
  int GetLeftTimes(int id) const {
    const auto found = list_.find(id);
    return found == list_.end() ? 0 : std::max(found->second, 0);
  }
  Value GetListCfg() const {
    Value rows = Value::NewTable();
    // A row needs times left and a condition that holds. The order is that of the config, not of
    // list_.
    for (const Value& row : GetCfg()["resourceList"])
      if (GetLeftTimes(int(row["nId"].Int())) && GameCondMgr::Instance->Holds(row["cond"])) rows.Push(row);
    return rows;
  }
  Value GetTotalCost(Kind kind) const {
    int64_t sum = 0;
    for (const Value& row : GetListCfg())
      sum += GetPrice(row, kind, GetLeftTimes(int(row["nId"].Int())))["count"].Int();
    // The currency comes from the price of an empty activity, so the total has a type even when no
    // row is left and the count is 0.
    return {{"type", GetPrice({}, kind)["type"]}, {"count", sum}};
  }
  bool FindBackDone() const {
    // Counts the raw list without looking at the rows' conditions. An empty list is done, too, as
    // before the first message.
    return std::ranges::none_of(list_, [](const auto& left) { return left.second > 0; });
  }
  bool GetRemind() const {
    // Once the page has been shown, the reminder stays off for as long as this object lives. Until
    // then, one affordable time of one activity in either currency is enough.
    if (isOpenedView_) return false;
    for (const Value& row : GetListCfg())
      if (GetAwardCfg(row) &&
          (Cost(GetPrice(row, Gold)).IsEnough() || Cost(GetPrice(row, Diamond)).IsEnough()))
        return true;
    return false;
  }
  void SetOpenView() {
    isOpenedView_ = true;
    DoRemindDelayTime("FindBackReward");
  }

  void FindBack(Kind kind, int id, const Value& price) {  // 0: all activities
    // Missing gold is reported here and ends the call; missing diamonds are left to Cost.
    if (kind == Gold && !Cost(price).IsEnough()) return ErrorRemind(L("Welfare.Tip2"));
    Cost(price).Send([=, this] { SendProto(WelfareCmd::kFindBack, kind, id); }, id);
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kMissed, [this](const List<WelfareCmd::Missed>& all) {
      // Merges into list_ by id: an activity that the message omits keeps its count, so a row goes
      // away only when a 0 arrives for it.
      for (const auto& [id, times] : all) list_[id] = times;
      CheckCondType("FindBackDone");
      FlushOpenByDef("Welfare#FindBack");
      DoRemindDelayTime("FindBackReward");
    });
  }

  std::map<int, int> list_;  // missed times, by activity
  bool isOpenedView_ = false;
};
static const HandlerOf<class WelfareCtrl, FindBackCC> find_back_handler;
PROVIDE(FindBack::FindBackDone, FindBackCC::FindBackDone);

class WelfareFindBackPage : public SubView {
  using CC = FindBackCC;
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      for (CC::Kind kind : {CC::Gold, CC::Diamond}) {
        items.push_back(CreateItemCell(kind == CC::Gold ? "phItem1" : "phItem2"));
        Click({"btnDo", kind}, [this, kind] {
          CC::Instance->FindBack(kind, int(data["nId"].Int()), CC::GetPrice(data, kind));
        });
      }
    }
    void OnFlush() override {
      const int left = CC::Instance->GetLeftTimes(int(data["nId"].Int()));
      // No band may fit the role's level. The texts are then blank and the buttons disabled. Where
      // showAwards exists, it replaces awards for display.
      const Value band = CC::GetAwardCfg(data),
                  shown = band["showAwards"] ? band["showAwards"] : band["awards"];
      N("labName").SetText(data["name"]);
      N("richLeft")
          .ParseRichText(band ? L("Welfare.Tip1", {GlobalFunc::GetColorStr(left > 0), left}) : "", 18);
      for (CC::Kind kind : {CC::Gold, CC::Diamond}) {
        // The count is changed on a copy, because shown belongs to the config that other cells
        // read.
        Value award = shown[1].Copy();
        if (award) award.Set("count", FoundBack::GetCount(award, kind));
        // The kinds start at 1, so gold takes item 0 and diamonds item 1, in the order in which
        // CreateChildCallBack made them.
        items[size_t(kind) - 1]->SetData(award);
        N({"richCost", kind})
            .ParseRichText(band && left ? Cost(CC::GetPrice(data, kind)).GetPrice() : "", 18);
        N({"btnDo", kind}).SetEnabled(band && left);
      }
    }
    bool CanSelect() const override { return false; }
    std::vector<Own<ItemCell>> items;
  };

  void InitSkin() override { config_tab = {{"welfare_skin", 7}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetItemsInterval(6);
    N("richDesc")
        .ParseRichText(L("Welfare.FindBackDesc", {CC::GetCfg()["nRate"], CC::GetCfg()["nZsRate"]}), 18);
    for (CC::Kind kind : {CC::Gold, CC::Diamond}) Click({"btnDo", kind}, [this, kind] { FindAll(kind); });
    OnRoleAttr({OBJ_ATTR::ACTOR_GOLD, OBJ_ATTR::ACTOR_BIND_GOLD, OBJ_ATTR::ACTOR_DIAMOND,
                OBJ_ATTR::ACTOR_BIND_DIAMOND, OBJ_ATTR::CREATURE_LEVEL},
               ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    FlushPanel();
    // Showing the page counts as seeing the offer, even if nothing is bought.
    cc_->SetOpenView();
  }
  void FlushPanel() override {
    list_->SetDataList(cc_->GetListCfg());
    // Depends on whether there is something to buy, not on whether it can be paid; FindAll deals
    // with a shortage.
    for (CC::Kind kind : {CC::Gold, CC::Diamond})
      N({"btnDo", kind}).SetEnabled(cc_->GetTotalCost(kind)["count"].Int() > 0);
  }
  void FindAll(CC::Kind kind) {
    const Value price = cc_->GetTotalCost(kind);
    if (!Cost(price).IsEnough()) return cc_->FindBack(kind, 0, price);  // tells why not
    ShowCommon(alert_, L("Welfare.FindAll", {price["count"], BagApi::GetConsumeName(price)}), [=, this] {
      const Value now = cc_->GetTotalCost(kind);  // a new day may have added to it
      // The player agreed to the first price at most. If 500 was shown and 700 is due now, the
      // question comes again with 700; if 300 is due, 300 is paid without asking.
      now["count"].Int() > price["count"].Int() ? FindAll(kind) : cc_->FindBack(kind, 0, now);
    });
  }

  CC* cc_ = CC::Instance;
  Own<ListView> list_;
  Own<Alert> alert_;
};
VIEW("Welfare#FindBack", WelfareFindBackPage);
