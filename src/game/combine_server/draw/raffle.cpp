// Twenty prizes in a ring, each won at most once a day. Draws give luck, and enough of it gives the great prize.
#include "feature.h"
#include "game/bag/api.h"
#include "game/combine_server/draw/commands.h"
#include "game/combine_server/draw/day_row.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"
#include "ui/wheel/lottery_box.h"

using enum REWARD_STATE;

// Draws prizes from a ring and gives a great prize once luck reaches the need. Messages from the
// server set the draws left, luck, won cells and claimed flag, and ring_ and great_ read them
// through callbacks. Full luck ends drawing: the ring then reports no draws, and the same button
// claims the great prize instead. After a draw the ring runs to the cell and then sends the item's
// id to the server.
class CS_Raffle_CC : public BaseProtocol {
  SINGLETON(CS_Raffle_CC)
  void Init() override {
    BaseProtocol::Init();
    // Draws count as 0 as soon as luck is full, even if some are left. That leaves the press to
    // OnLack, which claims the great prize.
    ring_ = New<Lottery>(
        Lottery::Config{.prizes = [this] { return GetShowCfg()["awardLists"]; },
                        .won = [this](int cell) { return state_.contains(cell); },
                        .draws = [this] { return IsLucky() ? 0 : int(count_); },
                        .lack = ON(OnLack),
                        .draw = [this] { SendProto(CombineDrawCmd::kDrawRaffle); },
                        .stopped = ON(SendBroadCast),
                        .lamp = HorseLamp::LongTrail,
                        .desc = ON(GetDesc),
                        .button = [this] { return CanReceive() ? "领取" : "抽奖"; },
                        .ends = [] { return EventTime::MergedDay(int(Cfg("GoldTurnCfg")["lastDay"].Int())); },
                        .views = {"CombineServer#Raffle"},
                        .remind = "CombineServerRaffle"});
    // A claimed prize also has full luck, so the claimed flag is tested first.
    great_ =
        New<Offer>(Offer::Config{.rows =
                                     [this] {
                                       return Value::List({{{"awards", GetShowCfg()["awards"]}}});
                                     },
                                 .state = [this](int) { return isReceive_  ? GOT
                                                               : IsLucky() ? ABLE
                                                                           : LATER; },
                                 .claim = [this](int) { SendProto(CombineDrawCmd::kClaimGreat); },
                                 .views = {"CombineServer#Raffle"},
                                 .remind = "CombineServerRaffle"});
  }

  // At least 1, because with a need of 0 the great prize would be open without any luck, and the
  // page divides by this number.
  static int64_t GetNeed() { return std::max<int64_t>(Cfg("LuckDrawConfig")["needPoint"].Int(), 1); }
  int64_t GetLucky() const { return lucky_; }
  bool CanReceive() const { return IsLucky() && !isReceive_; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kRaffleDraws, [this](int64_t draws) {
      count_ = draws;
      OnChange();
    });
    RegisterProtocol(CombineDrawCmd::kRaffleDrawn, great_, [this](int cell, int luck) {
      // A cell can be won once a day, so a cell that is already in the set marks a repeated
      // message and costs no draw: 3 draws become 2 and stay 2. The second test keeps the count
      // from falling below 0.
      if (state_.insert(cell).second && count_ > 0) --count_;  // it may come twice
      lucky_ = luck;
      ring_->OnResult(cell);
    });
    RegisterProtocol(CombineDrawCmd::kRaffle,
                     [this](int day, bool is_claimed, int64_t draws, int luck, const List<int>& won) {
                       raffleDay_ = day;
                       isReceive_ = is_claimed;
                       count_ = draws;
                       lucky_ = luck;
                       // Replacing the whole set frees the cells of the day before.
                       state_ = std::set<int>(won.begin(), won.end());
                       OnChange();
                     });
    RegisterProtocol(CombineDrawCmd::kGreat, [this](bool is_claimed) {
      isReceive_ = is_claimed;
      // The "bigAward" key tells an open page to fly the prize to the bag, which a plain refresh
      // doesn't do.
      FlushOpenByDef("CombineServer#Raffle", 0, "bigAward");
      OnChange();
    });
  }

  Value GetShowCfg() const {
    return GetDayRow(Cfg("LuckDrawConfig")["libLists"], GetCombindCount(), "allDay", raffleDay_);
  }
  bool IsLucky() const { return lucky_ >= GetNeed(); }
  void OnLack() {
    // Row 1 is the only row of great_. Past this line, full luck means that the great prize was
    // already claimed, so the day is over. Otherwise the draws have run out.
    if (CanReceive()) return great_->Press(1);
    ErrorRemind(IsLucky() ? "今日已全部抽完" : "次数不足");
  }
  // The item id has no effect, as the server announces what it has drawn.
  void SendBroadCast(int cell, const Value&) {
    SendProto(CombineDrawCmd::kClaimRaffle, ring_->GetPrize(cell)["id"].Int());
  }
  void OnChange() {
    // Both parts depend on luck: it stops the ring and opens the great prize, so they are
    // refreshed together.
    ring_->OnChange();
    great_->OnChange();
  }
  std::string GetDesc() const {
    return L("CombineServer.Tip120") + "\n" +
           L("CombineServer.Tip118", {GlobalFunc::GetColorStr(count_ > 0), count_});
  }

  int64_t count_ = 0, lucky_ = 0;  // draws left; luck
  bool isReceive_ = false;
  int raffleDay_ = 1;
  std::set<int> state_;  // cells won today
  Own<Lottery> ring_;
  Own<Offer> great_;
};
static const HandlerOf<class CombineServerCtrl, CS_Raffle_CC> raffle_handler;

class CS_Raffle_Page : public LotteryPage {
  void InitSkin() override {
    LotteryPage::InitSkin();
    config_tab = {{"combine_server_draw_ui_cfg", 3}};
  }
  void LoadCallBack(int index, int loaded_times) override {
    LotteryPage::LoadCallBack(index, loaded_times);
    great_ = CreateCell<RewardRow>("phGreat", "phGreatCell");
    bar_ = CreateProgressBar("barLuck");
  }
  void OnFlush(const Value& t, int) override {
    FlushPanel();
    // Takes the first award of the only row. Without one there is no flight and no message, but
    // the panel has been refreshed already.
    const Value award = Offer::OfView(view_def->GetKeys())->GetAwards(1)[1];
    if (!t["bigAward"] || !award) return;
    RenderUnit::flyIconToBag(great_.get(), award);
    ErrorRemind(L("Lottery.Won", {BagApi::GetConsumeName(award), award["count"]}));
  }
  void FlushPanel() override {
    LotteryPage::FlushPanel();
    const auto& cc = *CS_Raffle_CC::Instance;
    const int64_t lucky = cc.GetLucky(), need = CS_Raffle_CC::GetNeed();
    great_->SetData(Offer::OfView(view_def->GetKeys())->GetData(1));
    // Luck of 40 with a need of 160 fills the bar to 25 percent.
    bar_->SetPercent(100.f * float(lucky) / float(need), false);
    N("richLuck")
        .ParseRichText(L("CombineServer.Tip119", {GlobalFunc::GetColorStr(lucky >= need), lucky, need}), 18);
    // This has to follow the base flush, which works with 0 draws once luck is full. The button
    // must stay usable then, as it claims the great prize.
    if (cc.CanReceive()) N("btnDraw").SetEnabled(true).SetRemindFlag(true);
  }
  Own<RewardRow> great_;
  Own<ProgressBar> bar_;
};
VIEW("CombineServer#Raffle", CS_Raffle_Page);
