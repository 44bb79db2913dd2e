// Sells numbers, each with some goods. In the evening the server draws the lucky one, whose owner gets the great prize.
#include "feature.h"
#include "game/bag/api.h"
#include "game/combine_server/api.h"
#include "game/combine_server/draw/commands.h"
#include "game/combine_server/draw/day_row.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"

// Sells numbers for diamonds and shows the lucky one after the draw. A purchase is checked against
// the limit and the hours, then requested. The server answers with the full list of the role's
// numbers, from which the handler takes the count, the reminder and the kind of page refresh. The
// reminder depends on time, diamonds, day and purchases, so each of these triggers a new check.
// The page keeps no numbers itself and reads them from the handler at each flush.
class CSLotteryCC : public BaseProtocol {
  SINGLETON(CSLotteryCC)
  void Init() override {
    BaseProtocol::Init();
    constexpr double kMinute = 60;
    RegistRemind("CombineServerLottery", "CombineServer#Lottery", ON(HasLotteryRemind));
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FollowRemind));
    Bind({OtherEventType::PASS_DAY, OtherEventType::COMBINED_DAY_CHANGE}, [this] {  // prize and price change
      FollowRemind();
      FlushOpenByDef("CombineServer#Lottery");
    });
    AddRunQuest(ON(FollowRemind), kMinute);  // the sale ends at a fixed hour
  }

  static constexpr int kSlots = 10;
  bool IsShowLotteryRemind = true;  // until the page was seen

  bool IsClosed() const { return lotteryClose_; }
  int GetLotteryBuyNum() const { return buy_; }
  const List<int>& GetLotteryNumList() const { return numList_; }
  int GetLotteryNum() const { return num_; }  // 0: not drawn yet
  static Value GetCfg() { return Cfg("YunGouDuoKuiCfg"); }
  // The config counts from the opening day: if that is day 3, day 4 takes the second entry. A day
  // outside the list has no entry, which FlushPanel checks for.
  static Value GetLotteryBuyItem() { return GetNumberDay(GetCombindCount(), GetCombineDays()); }
  bool HasLotteryRemind() const {
    return !HasPassed("stopBuy") && buy_ < GetCfg()["buyLimit"].Int() &&
           Cost(GetNumberPrice(GetLotteryBuyItem())).IsEnough();
  }
  void SendLotteryBuy() {
    // The draw's hour is tested before the end of the sale, because after the draw both may have
    // passed and the later stage should be named. With a sale until 20 and a draw at 21, a press
    // at 20:30 gives Tip56 and one at 21:30 gives Tip58.
    const std::string refusal = buy_ >= GetCfg()["buyLimit"].Int() ? "CombineServer.Tip57"
                                : HasPassed("sendLucky")           ? "CombineServer.Tip58"
                                : HasPassed("stopBuy")             ? "CombineServer.Tip56"
                                                                   : "";
    if (!refusal.empty()) return ErrorRemind(L(refusal));
    SendProto(CombineDrawCmd::kBuyNumber);  // the server says if diamonds are lacking
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kNumbers, [this](const List<int>& numbers) {
      numList_ = numbers;
      // The exchange stores the new count and returns the old one. Going from 3 to 4 numbers
      // counts as a purchase, while a list that is shorter or equal is a plain update. The first
      // list that isn't empty also counts as more, since the count starts at 0.
      const bool is_more = int(numList_.Count()) > std::exchange(buy_, int(numList_.Count()));
      // This can only clear the flag: once there was nothing to remind of, later messages don't
      // raise it again.
      IsShowLotteryRemind &= HasLotteryRemind();
      FollowRemind();
      FlushOpenByDef("CombineServer#Lottery", 0, is_more ? "buy" : "update");
    });
    RegisterProtocol(CombineDrawCmd::kLuckyNumber, [this](int number) {
      num_ = number;
      FlushOpenByDef("CombineServer#Lottery", 0, "update");
    });
    RegisterProtocol(CombineDrawCmd::kNumbersClosed, [this](Unread) {
      // The flag must be set before the check, as it is what the provided lotteryClose condition
      // reads.
      lotteryClose_ = true;
      CheckCondType("CSLotteryClose");
    });
  }

  static bool HasPassed(const char* hour) {
    constexpr double kHour = 3600;
    const double now = GetServerTime();
    // The hour may have a fraction: 20.5 means 73800 seconds after the start of the server's day,
    // or 20:30. The exact moment already counts as passed.
    return now >= TimeUtil::NowDayTimeStart(now) + GetCfg()[hour].Num() * kHour;
  }
  void FollowRemind() { DoRemindDelayTime("CombineServerLottery"); }

  int buy_ = 0, num_ = 0;
  List<int> numList_;  // own numbers in order of purchase
  bool lotteryClose_ = false;
};
static const HandlerOf<class CombineServerCtrl, CSLotteryCC> lottery_handler;
PROVIDE(CombineServer::lotteryClose, CSLotteryCC::IsClosed);

class CSLotteryPage : public SubActView {
  static constexpr const char* kDigits = "res/xui/combine_server_lottery/hf_num_";

  static void ShowNumber(NumberBar& bar, int number) {
    // Zero stands for no number, both for a free slot and before the draw, and is shown with the
    // "w" glyph.
    number > 0 ? bar.SetNumber(number) : bar.SetNumberList(Value::List({"w"}));
  }
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      number = CreateNumText("phNum", kDigits);
      number->SetGravity(NumberBarGravity::Center);
    }
    void OnFlush() override { ShowNumber(*number, int(data.Int())); }
    bool CanSelect() const override { return false; }
    Own<NumberBar> number;
  };

  void InitSkin() override { config_tab = {{"combine_server_draw_ui_cfg", 8}}; }
  void LoadCallBack(int, int) override {
    numbers_ = CreateListView("phNumbers", "phCell", ClassOf<Cell>(), {}, ScrollDir::Horizontal);
    numbers_->SetItemsInterval(4);
    awards_ = CreateItemRow("phAward", 5);
    lucky_ = CreateNumText("phLucky", std::string(kDigits) + "0");
    model_ = CreateModel("phModel", ResPath::GetRoleBigAnimPath);
    SetDesc(L("CombineServer.Tip54"));
    N("richShow").ParseRichText(L("CombineServer.Tip55"));
    Click("btnDo", [this] { cc_->SendLotteryBuy(); });
  }
  void ShowIndexCallBack(int) override {
    constexpr double kSeen = 1;
    FlushPanel();
    ScrollToNewest(0);
    SetHasReminded("CombineServerLottery");
    if (!cc_->IsShowLotteryRemind) return;
    // An earlier timer is dropped, so showing the page again starts the second anew instead of
    // leaving two timers running.
    CancelQuest(seen_timer_);
    seen_timer_ = AddDelayTimer(
        [this] {
          cc_->IsShowLotteryRemind = false;
          N("btnDo").SetRemindFlag(false);
        },
        kSeen);
  }
  void OnFlush(const Value& t, int) override {
    constexpr int kBought = 126;  // the effect
    constexpr float kScroll = 0.5f;
    // The list has to be refilled before scrolling, or the new number would not be in its cell
    // yet. Only a purchase scrolls smoothly and plays the effect, while other updates jump.
    FlushPanel();
    if (!t["buy"]) return ScrollToNewest(0);
    ScrollToNewest(kScroll);
    // The count of numbers is also the slot of the newest one. It is limited to the slots that the
    // list has.
    const BaseRender* newest = numbers_->GetItemAt(std::min(cc_->GetLotteryBuyNum(), CSLotteryCC::kSlots));
    if (!newest) return;
    const Size size = newest->GetView()->getContentSize();
    PlayEffectOnceNew(kBought, Point{size.width / 2, size.height / 2}, newest->GetView());
  }
  void FlushPanel() override {
    const Value today = CSLotteryCC::GetLotteryBuyItem();
    // On a day without an entry the page keeps what it showed before.
    if (!today) return;
    ShowModel(today["modelId"]);
    const int64_t most = CSLotteryCC::GetCfg()["buyLimit"].Int();
    N("richBuy").ParseRichText(L("CombineServer.Tip50", {most - cc_->GetLotteryBuyNum(), most}), 20);
    awards_->SetData(ItemApi::GetMyAwards(today["buyAwards"]));
    const Cost was({{"type", tagAwardType::qatZS}, {"count", today["original"]}}), now(GetNumberPrice(today));
    N("richOri").ParseRichText(L("CombineServer.Tip51", {was.GetPrice(false)}), 18);
    N("richCost").ParseRichText(L("CombineServer.Tip52", {now.GetPrice(false)}), 20);
    ShowNumber(*lucky_, cc_->GetLotteryNum());
    Value slots = Value::NewTable();
    // The list gets the same ten slots however many numbers were bought, so its length and the
    // scroll positions don't change.
    for (int slot = 1; slot <= CSLotteryCC::kSlots; ++slot) slots.Push(cc_->GetLotteryNumList()[slot]);
    numbers_->SetDataList(slots);
    N("btnDo").SetRemindFlag(cc_->IsShowLotteryRemind);
  }
  void ShowModel(const Value& models) {
    enum { Pet = 1 };
    // Adding 1 turns the sex into a list position. If there is no model at that place, the first
    // one is used.
    const Value own = models[RoleApi::GetRoleSex() + 1], shown = own ? own : models[1];
    // The path function is set in both cases because model_ is reused and could still hold the one
    // for the other kind. It must be in place before Show.
    shown["type"].Int() == Pet
        ? model_->SetPathFunc([](int id, std::string_view, int) { return ResPath::GetPetUiAnimPath(id); })
        : model_->SetPathFunc(&ResPath::GetRoleBigAnimPath);
    model_->Show(int(shown["id"].Int()));
  }
  void ScrollToNewest(float seconds) {  // with the four before it
    // With 7 numbers, slot 3 moves to the left edge, so that 3 to 7 follow from there. With four
    // or fewer the list stays where it is.
    if (const int first = cc_->GetLotteryBuyNum() - 4; first > 0) numbers_->MoveItemToLeft(first, seconds);
  }
  double GetLastTime() const override {
    return EventTime::MergedDay(int(CSLotteryCC::GetCfg()["endCombineDay"].Int()));
  }

  CSLotteryCC* cc_ = CSLotteryCC::Instance;
  Own<ListView> numbers_;
  Own<ItemListView> awards_;
  Own<NumberBar> lucky_;
  Own<ModelAnimate> model_;
  int seen_timer_ = 0;
};
VIEW("CombineServer#Lottery", CSLotteryPage);
