// Two dice, thrown for points. Their sum picks one of eleven prizes.
#include "core/game_math.h"
#include "feature.h"
#include "game/combine_server/draw/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery.h"

// Client state of the dice. kDice brings the balance and the tasks, kDiceThrown the two faces,
// which are turned into a prize number for the Lottery. The page reads both from here.
class CSShakeCC : public BaseProtocol {
  SINGLETON(CSShakeCC)
  void Init() override {
    BaseProtocol::Init();
    throws_ = New<Lottery>(
        Lottery::Config{.prizes = [] { return CombineRow(Cfg("YaoYiYaoCfg")["reward"])["awards"]; },
                        .draws = [this] { return int(point_ / GetCost()); },
                        .refusal = [this] { return point_ < GetCost() ? L("CombineServer.Tip81") : ""; },
                        .draw = [this] { SendProto(CombineDrawCmd::kThrowDice); },
                        .views = {"CombineServer#Shake"},
                        .remind = "CombineServerShake"});
  }

  // Has the same floor of 1 as the server's ThrowDice, and so the division for draws cannot be by
  // zero.
  static int64_t GetCost() { return std::max<int64_t>(Cfg("YaoYiYaoCfg")["costPoint"].Int(), 1); }
  int64_t GetShakeNum() const { return point_; }
  int GetShakeProgress(int task) const { return cost_[task]; }
  std::pair<int, int> GetShakeDicePoint() const { return {num1_, num2_}; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kDice, throws_, [this](int points, int killed, int spent, int paid) {
      point_ = points;
      // The order must follow the task kinds 1 to 3, by which GetShakeProgress looks them up.
      cost_ = {killed, spent, paid};
    });
    RegisterProtocol(CombineDrawCmd::kDiceThrown, [this](int first, int second) {
      num1_ = first;
      num2_ = second;
      // Sums start at 2 and prizes at 1, so 2 and 5 give prize 6. The faces are stored first
      // because the page shows them when the dice stop.
      throws_->OnResult(num1_ + num2_ - 1);
    });
  }

  int64_t point_ = 0;
  List<int> cost_;  // progress by task
  // Both start at 1 so that there is a face to show before the first throw.
  int num1_ = 1, num2_ = 1;
  Own<Lottery> throws_;
};
static const HandlerOf<class CombineServerCtrl, CSShakeCC> shake_handler;

// A throw passes through three stages: OnClickDo asks the server and spins the dice, OnDice
// receives the result and lets them spin on briefly, and Walk runs the light to the prize, where
// Arrive ends it. The two timers tell which stage is on.
class CSShakePage : public SubActView {
  static constexpr int kPrizes = 11;
  struct Task : BaseRender {
    void OnFlush() override {
      // Progress is counted in points and not in deeds, so it is set against data[3], the most
      // points of the task. data[2], the deeds for one point, appears only in the explanation.
      const int64_t kind = data[1].Int(), need = data[3].Int(),
                    done = CSShakeCC::Instance->GetShakeProgress(int(kind));
      const Value texts = Language("CombineServer");
      N("labTitle").SetText(texts["Tip79"][kind]);
      N("labNum").SetText(Format("%d/%d", {done, need}));
      N("labExplain").SetText(Format(texts["Tip80"][kind].Str(), {data[2]}));
      N("barNum").SetPercent(100.f * float(done) / float(std::max<int64_t>(need, 1)));
    }
    bool CanSelect() const override { return false; }
  };
  struct Prize : BaseRender {
    void CreateChildCallBack() override {
      item = CreateItemCell("phItem");
      N("imgLight").SetLocalZOrder(100);
      Light(false);
    }
    void OnFlush() override {
      item->SetData(data);
      // Prize 1 belongs to a sum of 2, prize 11 to a sum of 12.
      N("labSum").SetText(index + 1);
    }
    void Light(bool on) { N("imgLight").SetVisible(on); }
    bool CanSelect() const override { return false; }
    Own<ItemCell> item;
  };

  void InitSkin() override { config_tab = {{"combine_server_draw_ui_cfg", 7}}; }
  void LoadCallBack(int, int) override {
    lottery_ = Lottery::OfView(view_def->GetKeys());
    tasks_ = CreateListView("phTasks", "phTaskCell", ClassOf<Task>());
    tasks_->SetItemsInterval(8);
    prizes_ = CreateCellGroup<Prize>(kPrizes, "phCell");
    SetDesc(Cfg("YaoYiYaoCfg")["desc"].Str());
    Click("btnDo", ON(OnClickDo));
  }
  void ShowIndexCallBack(int) override {
    Rest();
    lottery_->Show(Tie(ON(OnDice)));
    FlushPanel();
  }
  void CloseCallBack() override {
    if (!tasks_) return;  // the page was never built
    lottery_->Hide();
    Rest();
  }
  void FlushPanel() override {
    const int64_t points = cc_->GetShakeNum(), need = CSShakeCC::GetCost();
    tasks_->SetDataList(Cfg("YaoYiYaoCfg")["conditionData"]);
    for (auto& prize : prizes_) prize->SetData(lottery_->GetConfig().prizes()[prize->GetIndex()]);
    N("richNum").ParseRichText(
        L("CombineServer.Tip61", {GlobalFunc::GetColorStr(points >= need), points, need}), 20);
    N("btnDo").SetRemindFlag(points >= need);
    // While a throw is running the faces are left alone, or a refresh would show the result before
    // the dice stop.
    if (!faces_timer_ && !walk_timer_) ShowFaces(cc_->GetShakeDicePoint());
  }
  double GetLastTime() const override { return EventTime::Today(); }

  // --- a throw: the dice spin and stop, then a light runs along the prizes ---

  void OnClickDo() {
    // Either timer means that a throw is still being shown, so further clicks are ignored.
    if (faces_timer_ || walk_timer_) return;
    lottery_->Draw();
    // The lottery is busy only if the draw went ahead; after a refusal the dice stay still.
    if (lottery_->IsBusy()) Spin();
  }
  void Spin() {
    constexpr float kTurn = 0.4f;
    // Both the click and the result call this, and the second call must not start another timer
    // over the first.
    if (faces_timer_) return;
    for (const char* die : {"imgDice1", "imgDice2"}) N(die).RunAction(RepeatForever(RotateBy(kTurn, 360)));
    faces_timer_ = AddRunQuest(
        [this] {
          if (!lottery_->IsBusy()) return Rest();  // the server has refused
          // Random faces, just for show. The real ones appear when Rest is called.
          ShowFaces({GameMath::Rand(1, 6), GameMath::Rand(1, 6)});
        },
        kTurn / 4);
  }
  void OnDice(int cell, const Value&) {
    constexpr double kSpin = 0.5;
    Spin();
    // The dice turn for at least another half second after the answer, even if it came at once.
    walk_timer_ = AddDelayTimer([this, cell] { Walk(cell); }, kSpin);
  }
  void Walk(int cell) {
    constexpr double kStep = 0.1;
    // Ends the spinning and shows the thrown faces. It also clears walk_timer_, which the next
    // statement sets again.
    Rest();
    walk_timer_ = AddRunQuest(
        [this, cell, at = -1]() mutable {
          if (++at == 0) return;
          for (auto& prize : prizes_) prize->Light(prize->GetIndex() == at);
          // The limit keeps the walk within the prizes, whose number is used as an index in
          // Arrive.
          if (at >= std::min(cell, kPrizes)) Arrive(at);
        },
        kStep);
  }
  void Arrive(int at) {
    // Stops the walk from within its own timer. The light stays on the prize until the next Rest.
    CancelQuest(walk_timer_);
    RenderUnit::flyIconToBag(prizes_[size_t(at) - 1].get(), lottery_->GetPrize(at));
    lottery_->Arrive();
  }
  // Brings the page to a standstill from whatever stage it is in. The timer checks elsewhere count
  // on CancelQuest setting the ids back to 0.
  void Rest() {
    CancelQuest(faces_timer_);
    CancelQuest(walk_timer_);
    for (const char* die : {"imgDice1", "imgDice2"}) N(die).StopAllActions().SetRotation(0);
    for (auto& prize : prizes_) prize->Light(false);
    ShowFaces(cc_->GetShakeDicePoint());
  }
  void ShowFaces(std::pair<int, int> faces) {
    const auto show = [this](const char* die, int face) {
      N(die).SetImage(ResPath::GetGodEquipComing("shz_dice_" + std::to_string(face)));
    };
    show("imgDice1", faces.first);
    show("imgDice2", faces.second);
  }

  CSShakeCC* cc_ = CSShakeCC::Instance;
  Lottery* lottery_ = nullptr;
  Own<ListView> tasks_;
  std::vector<Own<Prize>> prizes_;
  int faces_timer_ = 0, walk_timer_ = 0;
};
VIEW("CombineServer#Shake", CSShakePage);
