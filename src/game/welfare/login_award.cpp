// Awards for logging in: one for each day on which the role does, from a certain level on.
#include "feature.h"
#include "game/shen_wei/api.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"
#include "ui/widget/stage_place.h"

using enum REWARD_STATE;

// Keeps the number of login days and one mark for each award as the realm last sent them, and
// turns them into a state for each row. The Offer built in Init asks for rows, states and texts
// through callbacks; the page finds the same Offer by its view name, so both show one truth. A
// message replaces both fields before OnChange and the event go out, so listeners read the new
// values. A claim only sends an id, and the state changes when the realm answers with a new list.
class LoginAwardCC : public BaseProtocol {
  SINGLETON(LoginAwardCC)

  void Init() override {
    BaseProtocol::Init();
    // Rows count from 1, but a claim sends the row's id. The button text follows the mark alone.
    // The refusal has a text only for a row marked able: the realm sets that mark by days without
    // looking at the level, so the level is what may still be lacking.
    awards_ = New<Offer>(Offer::Config{
        .rows = [] { return Cfg("SevenDayAwardCfg"); },
        .state = [this](int row) { return GetLoginAwardState(row); },
        .claim = [this](int row) { SendProto(WelfareCmd::kClaimLogin, GetCfg(row)["id"].Int()); },
        .awards = [](int row) { return GetCfg(row)["award"]; },
        .button =
            [this](int row) {
              return L(GetLoginAwardMark(row) == GOT ? "Common.YiLingQu" : "Common.LingQuJiangLi");
            },
        .refusal = [this](int row) { return GetLoginAwardMark(row) == ABLE ? L("Welfare.LoginTip") : ""; },
        .views = {"Welfare#Login"},
        .remind = "LoginReward",
        .done = "LoginAwardDone"});
    // The realm sends the logins only on this request and after a successful claim, not by itself
    // at the start of a day, so each new day has to ask again.
    Bind({LoginEventType::RECV_MAIN_ROLE_INFO, OtherEventType::PASS_DAY, OtherEventType::OPEN_DAY_CHANGE},
         [] { SendProto(WelfareCmd::kAskLogins); });
    // HasLevel is part of the state, and no login message comes when the level rises, so the
    // awards are updated from here.
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, [this] { awards_->OnChange(); });
  }

  static Value GetCfg(int row) { return Cfg("SevenDayAwardCfg")[row]; }
  static bool HasLevel(int row) {
    return RoleData::Instance->GetRoleLevel() >= GetCfg(row)["needLevel"].Int();
  }
  int GetLoginDay() const { return login_days_; }
  REWARD_STATE GetLoginAwardMark(int row) const {
    // The clamp keeps a number outside the three states from being cast to the enum: a 5 is read
    // as 2.
    return REWARD_STATE(std::clamp(login_award_mark_[row], 0, 2));
  }
  REWARD_STATE GetLoginAwardState(int row) const {
    const REWARD_STATE mark = GetLoginAwardMark(row);
    if (mark == GOT) return GOT;
    // The whole chain is the condition of the choice. A row with id 5 that is marked able on login
    // day 5 still gives LATER while the level is below needLevel.
    return mark == ABLE && login_days_ >= GetCfg(row)["id"].Int() && HasLevel(row) ? ABLE : LATER;
  }
  bool HasGotAll() const { return awards_->IsDone(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kLogins, [this](int64_t days, const List<int>& states) {
      login_days_ = int(days);
      login_award_mark_ = states;
      awards_->OnChange();
      Fire(LoginAward::CHANGE_VIEW_DATA);
    });
  }

  int login_days_ = 0;
  List<int> login_award_mark_;  // REWARD_STATE by row
  Own<Offer> awards_;
};
static const HandlerOf<class WelfareCtrl, LoginAwardCC> login_award_handler;
PROVIDE(LoginAward::HasGotAll, LoginAwardCC::HasGotAll);
PROVIDE(LoginAward::GetLoginDay, LoginAwardCC::GetLoginDay);
// The argument is ignored, as progress is simply the number of login days. The realm measures the
// same quest with its own count.
static const ShenWeiQuest logins{ShenWeiQuest::LoginDays, [](int64_t) { return LoginAward::GetLoginDay(); }};

// In Chinese numerals, below 100.
static std::string GetChineseDay(int64_t day) {
  const Value digits = Language("Common")["ChineseNum"];
  // The digit before the ten is left out below 20, and a zero at the end is never written: 10
  // gives ten, 12 gives ten two, 20 gives two ten, 21 gives two ten one. Day 0 gives an empty
  // text.
  return (day >= 20 ? digits[day / 10].Str() : "") + (day >= 10 ? digits[10].Str() : "") +
         (day % 10 ? digits[day % 10].Str() : "");
}

// Shows the days in a list and the prize of the chosen one beside it. Choose moves the list and
// selects in it; OnSelectDay is the list's callback, which stores selected_ and redraws everything
// that depends on it.
class WelfareLoginPage : public SubView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const auto& cc = *LoginAwardCC::Instance;
      const REWARD_STATE state = cc.GetLoginAwardState(index);
      // The bar leads to the next row's day, so the last row, which has none, must not show it.
      const int64_t day = data["id"].Int(), next = LoginAwardCC::GetCfg(index + 1)["id"].Int();
      N("imgIcon").SetImage(ResPath::GetItem(ItemData::GetItemConfig(int(data["icon"]["id"].Int()))->icon));
      N("labDay").SetText(L("Welfare.SignDay", {GetChineseDay(day)}));
      N("imgDone").SetVisible(state == GOT);
      N("barNext").SetVisible(next > 0);
      // Share of the way from this day to the next: with ids 3 and 7 and 5 login days it is 2 *
      // 100 / 4 = 50. The test keeps the divisor above zero.
      if (next > day) N("barNext").SetPercent(float(cc.GetLoginDay() - day) * 100 / float(next - day));
      Node(view).SetRemindFlag(state == ABLE, 10, 10);
    }
  };

  void InitSkin() override { config_tab = {{"welfare_skin", 2}}; }
  void LoadCallBack(int, int) override {
    // Borrowed: LoginAwardCC owns the Offer and registers it under this same name. It has to be
    // fetched before its rows are given to the list below.
    offer_ = Offer::OfView("Welfare#Login");
    days_ = CreateListView("phDays", "phDay", ClassOf<Cell>(), ON(OnSelectDay), ScrollDir::Horizontal);
    number_ = CreateNumText("phNumber", ResPath::GetCommonNum("fl_word_num_"), -12);
    number_->SetGravity(NumberBarGravity::Center);
    box_ = New<RewardBox>(this);
    prize_ = CreateItemCell("phPrize");
    StagePlace(prize_->GetView()).Light({-66, -66, 132, 132});
    days_->SetDataList(offer_->Rows());
  }
  void ShowIndexCallBack(int) override { Choose(GetFirstAble()); }
  void OnFlush(const Value& t, int) override {
    // Whoever opens the page can ask for a day, which then replaces the one chosen in
    // ShowIndexCallBack.
    if (t["day"]) Choose(int(t["day"][1].Int()));
    FlushPanel();
  }

  int GetFirstAble() const {
    for (int day = 1, count = offer_->GetCount(); day <= count; ++day)
      if (offer_->State(day) == ABLE) return day;
    // With nothing to claim the first row is chosen, so that FlushPanel has a row to show.
    return 1;
  }
  void Choose(int day) {
    days_->SetSelectItemToLeft(day);
    days_->SelectIndex(day);
  }
  void OnSelectDay(int index) {
    selected_ = index;
    Node(prize_->GetView()).AddRemindEffect(false);  // that of another day may have another size
    FlushPanel();
  }

  void FlushPanel() override {
    constexpr int kModel = 415;  // the default effect
    const Value row = LoginAwardCC::GetCfg(selected_);
    days_->RefreshCurItems();
    number_->SetNumber(row["id"]);
    prize_->SetData(row["icon"]);
    // Scale and model are optional in a row: without them the effect has size 1 and the id kModel.
    const float scale = float(row["scale"].Num(1));
    Node(prize_->GetView())
        .AddRemindEffect(true, {.scale_x = scale,
                                .scale_y = scale,
                                .x = float(row["offset"][1].Num()),
                                .y = float(row["offset"][2].Num()),
                                .id = int(row["model"].Int(kModel))});
    // The colour comes from the same level test as the state, so text and button can't disagree
    // about the level.
    N("richDesc")
        .ParseRichText(L("Welfare.LoginStr",
                         {GlobalFunc::GetColorStr(LoginAwardCC::HasLevel(selected_)), row["needLevel"]}),
                       20);
    box_->Show(offer_, selected_);
  }

  Offer* offer_ = nullptr;
  int selected_ = 1;
  Own<ListView> days_;
  Own<NumberBar> number_;
  Own<RewardBox> box_;
  Own<ItemCell> prize_;
};
VIEW("Welfare#Login", WelfareLoginPage);
