// The window of training dungeons, whose other pages belong to other features; and the page, ranking and panel of the training tower.
#include "engine/scene/on_screen.h"
#include "game/activity/api.h"
#include "game/bag/bag_data.h"
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/limit_award/api.h"
#include "game/nobility/api.h"
#include "game/open_server/api.h"
#include "game/scene/scene.h"
#include "game/training_room/training_room_cc.h"
#include "ui/people/rank_place.h"
#include "ui/window/scene_opt_view.h"

VIEW("TrainingRoom", BigWindow);

// The tower's page, fed by TrainingRoomCC. FlushPanel writes the texts for the current and next
// layer, UpdateCurProfit the earnings, and Refill and DelOneLayer look after the floors. While the
// page is open it asks for the earnings again each second.
class TrainingRoomPage : public SubView {
  // A layer with an award of its own. Only that of the lowest one can be claimed.
  struct Floor : BaseRender {  // {layer, can}
    void CreateChildCallBack() override {
      awards = CreateItemListView("phAward");
      // The same awards stand on each floor, so they are set once here and OnFlush merely shows or
      // hides them.
      awards->SetData(TrainingRoomCC::GetCfg()["addLayerAwards"]);
      Click("btnGet", [this] { OnClick(); });
    }
    void OnFlush() override {
      // Near the top the column reaches past the last configured layer; such a floor shows a lock
      // instead of awards.
      const bool is_there = bool(TrainingRoomCC::GetLayerCfg(int(data["layer"].Int())));
      N("labLayer").SetText(L("TrainingRoom.Layer", {data["layer"]}));
      awards->SetVisible(is_there);
      N("imgLock").SetVisible(!is_there);
      N("btnGet").SetVisible(bool(data["can"])).AddRemindEffect(bool(data["can"]));
    }
    Own<ItemListView> awards;
  };

  void InitSkin() override { config_tab = {{"training_room_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    N("grpTower").As<XLayout>()->setClippingEnabled(true);
    floors_ = CreateCellGroup<Floor>(TrainingRoomCC::Layer5Count, "phCell");
    for (auto& floor : floors_) {
      floor->SetClickCallBack(ON(OnClickLayerGet));
      // Notes the places while the cells still stand where they were created. The floors later
      // change places, so this list is what tells where each slot is.
      places_.push_back(Node(floor->GetView()).GetPosition());
    }
    awards_ = CreateItemRow("phAward");
    Click("btnDo", ON(OnClickDo));
    Click("btnGet", [this] { cc_->SendGetProfit(); });
    for (const char* text : {"Tip1", "Tip2", "Tip7"})
      N(std::string("rich") + text).ParseRichText(L("TrainingRoom." + std::string(text)), 18, COLOR3B::GREEN);
    // A claim moves the floors. The handlers bound below rewrite texts and leave the floors alone.
    Bind(TrainingRoomCC::EventUpdateLayer, ON(DelOneLayer));
    Bind(TrainingRoomCC::EventUpdateProfit, ON(UpdateCurProfit));
    Bind(TrainingRoom::EventUpdate, ON(FlushPanel));
    Bind(OpenServer::EventGift, ON(FlushPanel));  // for the hint at one of them
    Bind(Nobility::EventLevel, ON(FlushPanel));
    // The wing level decides canDo_ and the text of the condition, so both must be worked out
    // again when it changes.
    OnRoleAttr({OBJ_ATTR::ACTOR_SWING_LEVEL}, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    FlushPanel();
    UpdateCurProfit();
    // Neither call above touches the floors, so their numbers and places are set here each time
    // the page is shown.
    Refill();
    AskProfit();
  }
  // AskProfit starts itself again, so without this the requests would go on after the page is
  // closed.
  void CloseCallBack() override { CancelQuest(profit_timer_); }

  // A repeated timer would ask in each frame after the client has slept, until it has caught up.
  void AskProfit() {
    // Showing the page again while a timer is pending would otherwise leave two chains of requests
    // running.
    CancelQuest(profit_timer_);
    cc_->SendQueryProfit();
    profit_timer_ = AddDelayTimer(ON(AskProfit), 1);
  }

  void FlushPanel() override {
    // The goal is the next milestone, not the next layer: at layer 7 the page compares the
    // earnings of 7 with those of 10, while the awards and the condition further down are those of
    // layer 8.
    const int layer = cc_->curLayer, goal = TrainingRoomCC::GetNext5Start(layer);
    N("richCurProfit").ParseRichText(TrainingRoomCC::FormatProfitStr(layer));
    N("richNextProfit").ParseRichText(TrainingRoomCC::FormatProfitStr(goal));
    N("labNext").SetText(L("TrainingRoom.Tip12", {goal}));
    N("labLayerAward").SetText(L("TrainingRoom.Tip5", {layer}));
    N("richPrivilege").ParseRichText(TrainingRoomCC::FormatPrivilegeStr());
    const Value next = TrainingRoomCC::GetLayerCfg(layer + 1);
    N("panelOpt").SetVisible(bool(next));
    N("panelMax").SetVisible(!next);
    // At the top there is no next row, and the rest reads its awards and wing level.
    if (!next) return;
    awards_->SetData(next["awards"]);
    const auto [stage, star] = GlobalFunc::GetStageStar(int(next["needWingLev"].Int()));
    // Kept for OnClickDo, which decides by this value without reading the row again.
    canDo_ = TrainingRoomCC::HasWingsFor(next);
    N("labCond").SetText(canDo_ ? "" : L("TrainingRoom.Tip3", {stage, star}));
    N("richLimit").ParseRichText(canDo_ ? "" : LimitAward::GetTip(LimitAward::TrainingRoom), 18);
  }
  void UpdateCurProfit() {
    const auto [copper, exp] = cc_->GetCurProfitCount();
    N("labGold").SetText(copper);
    N("labExp").SetText(exp);
    N("btnGet").SetRemindFlag(cc_->CheckExpRemind());
    // Both kinds must have been earned, since FlyIcon sends one icon of each.
    if (copper > 0 && exp > 0) FlyIcon();
  }
  // Icons of the earnings keep flying to the button.
  void FlyIcon() {
    constexpr double kPause = 1.5;
    // Answers come about once a second, so the pause of 1.5 seconds skips some of them and flights
    // don't pile up. While the button is hidden there is no target to fly to.
    if (flyNextTime_ > Status::NowTime || !N("btnGet").As()->isShown()) return;
    flyNextTime_ = Status::NowTime + kPause;
    const Point to = MiddleOnScreen(*N("btnGet").As());
    // The zero point is the label's own origin, turned into world coordinates because the label
    // and the button may have different parents.
    const Point from = N("labGold").As()->convertToWorldSpace({});
    std::vector<RenderUnit::FlyRecord> icons;
    // The delay is worked out before the icon is added, so the coin starts at once and the
    // experience 0.2 seconds later.
    for (int type : {tagAwardType::qatCoin, tagAwardType::qatExp})
      icons.push_back({.x = from.x,
                       .y = from.y,
                       .time = 0.8f,
                       .delay = 0.2f * float(icons.size()),
                       .res = BagData::GetConsumeIcon({{"type", type}})});
    RenderUnit::flyToTarget(icons, RenderUnit::Fly_Target_Custome, nullptr, to);
  }

  void OnClickDo() {
    if (!canDo_) return FloatingTopRightText(L("TrainingRoom.Tip10"));
    // The action captures nothing and goes through Instance, so it doesn't depend on this page
    // still being there when it runs.
    Activity::GoElsewhere([] {
      TrainingRoomCC::Instance->SendChallenge();
      CloseViewByDef("TrainingRoom");
    });
  }
  void OnClickLayerGet(int, const Value& floor) {
    // While the floors slide they still carry the numbers from before the claim, so a click then
    // could ask for a layer that was already taken.
    if (!isMoving_) cc_->SendGetAward(int(floor["layer"].Int()));
  }

  // --- the floors: the lowest one sinks when its award was taken, and comes back as the highest ---
  void Refill() {
    for (size_t i = 0; i < floors_.size(); ++i) {
      // Counts up from the last claimed milestone: with 10 claimed, the six floors are 15, 20, 25,
      // 30, 35 and 40. Only the first can be claimable, as awards are taken in order.
      const int layer = cc_->curGetLayer5 + TrainingRoomCC::LayerRang * int(i + 1);
      floors_[i]->SetData({{"layer", layer}, {"can", !i && cc_->CheckCanGet5Award()}});
      // Puts the view exactly on its slot, wherever the slide has left it.
      Node(floors_[i]->GetView()).SetPosition(places_[i]);
    }
  }
  void DelOneLayer() {
    constexpr float kSeconds = 0.2f;
    // Moves the claimed floor to the end of the list, so that index i again means slot i from the
    // bottom. Needs at least one floor, which Layer5Count provides.
    std::rotate(floors_.begin(), floors_.begin() + 1, floors_.end());
    isMoving_ = true;
    // Leaves out the last floor, the claimed one: it is put on the top slot at once instead of
    // sliding up across the others.
    for (size_t i = 0; i + 1 < floors_.size(); ++i)
      Node(floors_[i]->GetView()).RunAction(MoveTo(kSeconds, places_[i]));
    Node(floors_.back()->GetView()).SetPosition(places_.back());
    // New numbers wait until the slide is over, so each floor keeps its label while it moves.
    // Refill then gives the top floor its new layer and offers the next claim.
    AddDelayTimer([this] { isMoving_ = false, Refill(); }, kSeconds);
  }

  TrainingRoomCC* cc_ = TrainingRoomCC::Instance;
  std::vector<Own<Floor>> floors_;  // the lowest first
  std::vector<Point> places_;       // of the floors, from the lowest
  Own<ItemListView> awards_;
  bool canDo_ = false, isMoving_ = false;
  // FlyIcon does nothing before this time.
  double flyNextTime_ = 0;
  int profit_timer_ = 0;
};
VIEW("TrainingRoom#Room", TrainingRoomPage);

class TrainingRoomRankView : public PopupView {
  struct Cell : BaseRender {
    void OnFlush() override {
      // The place is the cell's position in the list, so the server's order is the ranking; the
      // role's own row is marked by comparing it with myRank.
      ShowRankPlace(*this, GetIndex(), GetIndex() == TrainingRoomCC::Instance->myRank);
      N("labName").SetText(data["name"]);
      N("labLayer").SetText(L("TrainingRoom.Tip12", {data["layer"]}));
    }
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override { config_tab = {{"training_room_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    // New data can arrive while the list is scrolled down, so it goes back to the first place.
    Bind(TrainingRoomCC::EventRank, [this] { FlushPanel(), list_->JumpToTop(); });
  }
  void ShowIndexCallBack(int) override {
    cc_->SendQueryRank();
    // Shows the ranking of the last answer until the new one arrives through EventRank.
    FlushPanel();
  }
  void FlushPanel() override {
    list_->SetDataList(cc_->rankList);
    N("labMyName").SetText(RoleData::Instance->GetRoleName());
    N("labMyLayer").SetText(L("TrainingRoom.Tip12", {cc_->curLayer}));
    N("labMyRank")
        .SetText(cc_->myRank ? std::to_string(cc_->myRank) : L("Rank.Tip1"))
        .SetColor(cc_->myRank ? COLOR3B::WHITE : COLOR3B::RED);
  }

  TrainingRoomCC* cc_ = TrainingRoomCC::Instance;
  Own<ListView> list_;
};
VIEW("TrainingRoomRank", TrainingRoomRankView);

// Shows whether the role deals enough damage per second to win in time.
class TrainingRoomFBView : public SceneOptBaseView {
  void InitSkin() override { config_tab = {{"training_room_ui_cfg", 3}}; }
  void OpenCallBack() override { fbId = FubenID::TrainingRoom1; }
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  void ShowIndexCallBack(int) override { FlushPanel(); }  // with each layer
  void FlushPanel() override {
    // The fight is for the layer above the highest cleared one; curLayer moves on when the result
    // comes.
    const int layer = cc_->curLayer + 1;
    const Value row = TrainingRoomCC::GetLayerCfg(layer);
    oldDPS_ = 0;
    // A new layer starts again from the normal time. Another flush during the same layer keeps a
    // longer time that was already found.
    if (std::exchange(layer_, layer) != layer) seconds_ = TrainingRoom::kSeconds;
    // If 45 seconds are left at the start, seconds_ becomes 45, so the time passed begins at 0 and
    // not at -15.
    seconds_ = std::max(seconds_, Fuben::GetLeftTime());  // a server may give more time
    // Rounded up, so that reaching the number is enough: a life of 61000 over 30 seconds needs
    // 2034.
    needDPS_ = int64_t(std::ceil(TrainingRoom::GetGuardLife(layer) / TrainingRoom::kSeconds));
    N("labLayer").SetText(L("TrainingRoom.Tip12", {layer}));
    N("labMon").SetText(Boss::GetMosterCfg(int(row["nBossId"].Int()))["name"]);
    N("labNeedDPS").SetText(needDPS_);
    UpdateTime();
  }
  void UpdateTime() override {
    // The difference is the time spent on this layer so far. A result of 0 keeps the last figure
    // on screen instead of replacing it.
    if (const int64_t now = GlobalFunc::HandlerDPS(seconds_ - Fuben::GetLeftTime()); now > 0) oldDPS_ = now;
    N("labDPS").SetText(oldDPS_).SetColor(GlobalFunc::GetColor3B(oldDPS_ >= needDPS_));
  }

  TrainingRoomCC* cc_ = TrainingRoomCC::Instance;
  int64_t needDPS_ = 0, oldDPS_ = 0;
  // 0 before the first flush, so the first layer counts as new.
  int layer_ = 0;
  double seconds_ = 0;  // for this layer
};
VIEW("TrainingRoomFB", TrainingRoomFBView);
static const FubenPanel tower{&TrainingRoomCC::IsTrainingRoomFB, "TrainingRoomFB"};

struct TrainingRoomLogic : GuaJiOnceSceneLogic {
  explicit TrainingRoomLogic(int fuben_id) : GuaJiOnceSceneLogic(fuben_id, false) {}  // keeps windows open
};
static const SceneRules<TrainingRoomLogic> rules{{FubenID::TrainingRoom1}};
