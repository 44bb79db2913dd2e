/*
 * Draws the dice board and lets a figure walk after the role, whose place the server has already
 * changed. A press sends the throw; its answer comes back as EventDice, the die rolls, and Walk
 * then takes one cell at a time until the figure's layer and cell equal those in RichManCC. Prizes
 * are already in the bag by then, so the walk may be cut off at any moment, and the next flush
 * puts the figure in its right place.
 */
#include "game/bag/api.h"
#include "game/chongzhi/api.h"
#include "game/god_equip_coming/rich_man/rich_man_cc.h"
#include "ui/render_unit.h"
#include "ui/widget/dice.h"
#include "ui/widget/role_display.h"
#include "ui/window/act_window.h"
#include "ui/window/sub_act_view.h"

class RichManView : public ActWindow4 {};
VIEW("RichMan", RichManView);

// The server has moved the role at once; here its figure walks after it, cell by cell, as long as the page shows.
class RichManPage : public SubActView {
  // kWay needs one letter for each of these cells: letter i - 1 leads from cell i - 1 to cell i,
  // where 0 is the start.
  static constexpr int kCells = 36;
  static constexpr float kPitch = 53, kScale = 0.7f;
  // From cell to cell: up, right or down.
  static constexpr const char* kWay = "UUUURRDDDDRRUURRRRRRRRDDDDRRRUUUURUU";

  struct Figure {
    Node root;
    Ref<AnimateSprite> body = AnimateSprite::create(), weapon = AnimateSprite::create();
    int dir = GameMath::DirUp;

    // Direction and action are parts of the animation's path, so a new dir shows only after
    // another call. Body and weapon get the same interval to stay in step.
    void Act(const char* action, float interval) {
      const RoleLook look = RoleLook::Mine();
      const ResPath::Anim of_body = ResPath::GetRoleAnimPath(look.body, action, dir);
      const ResPath::Anim of_weapon = ResPath::GetWuqiAnimPath(look.weapon, action, dir);
      body->setAnimate(of_body.path, of_body.name, AnimateSprite::kEndless, interval);
      weapon->setAnimate(of_weapon.path, of_weapon.name, AnimateSprite::kEndless, interval);
    }
    void Stand() { Act("stand", FrameTime::RoleStand); }
    void Run() { Act("run", FrameTime::Run); }
  };

  void InitSkin() override { config_tab = {{"rich_man_skin", 1}}; }

  void LoadCallBack(int, int) override {
    const Placeholder at = Ph("phBoard");
    const Ref<XLayout> layout = XUI::CreateLayout(at.x, at.y, at.w, at.h);
    PutAt("phBoard", layout.get());
    board_ = N("phBoard");
    MakeCells();
    figure_.root = board_.Add(Make<XNode>(), 100);
    figure_.root.Add(figure_.body);
    figure_.root.Add(figure_.weapon, 1);
    end_cell_ = CreateItemCell("phEnd");
    dice_ = New<Dice>(N("imgDice"));
    SetDesc(RichManCC::GetRichManCfg()["desc"].Str());
    Click("btnDice", ON(OnClickDice));
    Click("btnGo", [] { Chongzhi::GoToRechargeView(false, "", true); });
    Bind(RichManCC::EventDice, ON(OnDice));
  }

  // --- the way ---

  void MakeCells() {
    constexpr float kSmall = 51, kLarge = 70, kRoom = 10;
    // points_[0] is the start, so points_[i] is the centre of cell i, whereas its ItemCell is
    // cells_[i - 1]. The start is at (26.5, 132.5), and the first step, up, puts cell 1 at (26.5,
    // 185.5).
    points_ = {{0.5f * kPitch, 2.5f * kPitch}};
    cells_.clear();
    for (int i = 1; i <= kCells; ++i) {
      const char step = kWay[i - 1];
      const bool is_large = i == kCells / 2 || i == kCells;
      Point at = points_.back();
      step == 'R' ? at.x += kPitch : at.y += step == 'U' ? kPitch : -kPitch;
      // A large and a small cell side by side need (70 + 51) / 2 = 60.5 between their centres,
      // more than kPitch; the extra room makes it 63. Later cells start from the moved point and
      // so shift along.
      if (i == 18 || i == 19) at.x += kRoom;  // around the large ones
      if (i == kCells) at.y += kRoom;
      points_.push_back(at);
      Own<ItemCell> cell = New<ItemCell>();
      cell->SetAnchorPoint(0.5f, 0.5f);
      cell->SetScale((is_large ? kLarge : kSmall) / ItemCell::SIZE);
      cell->SetPosition(at.x, at.y);
      board_.Add(cell->GetView(), is_large);
      cells_.push_back(std::move(cell));
    }
  }
  static int DirTo(int cell) {
    const char step = kWay[cell - 1];
    return step == 'U' ? GameMath::DirUp : step == 'R' ? GameMath::DirRight : GameMath::DirDown;
  }

  void SetLayer(int layer) {
    myLayer_ = layer;
    N("labLayer").SetText(GlobalFunc::GetChinese(layer) + L("GodEquipComing.Tip15"));
    ShowPrizes();
  }
  void ShowPrizes() {
    constexpr float kDigits = 20;  // font size, as digits shrink with their cells
    // Prizes and counts are those of the role's layer, not the figure's. Call this only when the
    // two layers are equal, as SetLayer and FlushPanel do.
    const Value prizes = cc_->GetPrizes(cc_->IsLastLayer());
    for (int i = 1; i <= kCells; ++i) {
      // A copy, because the count is written into it and the row belongs to the config.
      Value prize = prizes[i] ? prizes[i].Copy() : Value();
      if (prize) prize.Set("count", cc_->GetAwardCount(i));
      ItemCell& cell = *cells_[size_t(i) - 1];
      cell.SetData(prize);
      // Goes by the figure's cell, so SetGrid has to run before SetLayer, or the old cell would
      // decide what is gray.
      cell.MakeGray(i <= myGrid_);
      if (const int64_t count = prize["count"].Int(); count > 1)
        cell.SetRightBottomText(GlobalFunc::ConverMoney(count), {}, kDigits);
    }
  }
  // Where the figure belongs: at the start if the server's board has more cells than this one.
  int GetGrid() const { return cc_->GetGrid() <= kCells ? cc_->GetGrid() : 0; }
  void SetGrid(int grid) {
    myGrid_ = grid;
    figure_.root.SetPosition(points_[size_t(grid)].x, points_[size_t(grid)].y);
    // On the last cell there is no next step, and the figure keeps its direction.
    if (grid < kCells) figure_.dir = DirTo(grid + 1);
    for (int i = 1; i <= kCells; ++i) cells_[size_t(i) - 1]->MakeGray(i <= grid);
  }

  // --- the page ---

  void ShowIndexCallBack(int) override {
    dice_->Lie(1);
    FlushPanel();
  }

  double GetLastTime() const override { return std::max(cc_->GetRichManLeftTime(), 0.); }
  std::string GetTimeStr() const override {
    constexpr double kDay = 86400;
    const double left = GetLastTime();
    return FormatTime(left > kDay ? TimeUtil::FormatSecond2Str(left, false)
                                  : TimeUtil::FormatSecond2HMS(left));
  }

  void FlushPanel() override {
    const Value last = cc_->GetPrizes(true);
    if (!last) return;
    FlushScore();
    end_cell_->SetData(last[last.Count()]);
    // During a walk the figure mustn't jump to its goal. New counts are shown only if it is
    // already on the role's layer; otherwise Climb shows them when it gets there.
    if (walking_) return myLayer_ == cc_->GetLayer() ? ShowPrizes() : void();
    SetGrid(GetGrid());
    SetLayer(cc_->GetLayer());
    // Closing the page in the middle of Climb can leave the figure squeezed to no width.
    figure_.root.SetScale(kScale);
    figure_.Stand();
  }
  void FlushScore() {
    const bool is_enough = cc_->GetScore() > 0;
    N("richScore")
        .ParseRichText(cc_->IsAtEnd()
                           ? "{wordcolor;ee1212;" + L("GodEquipComing.Tip20") + "}"
                           : L("GodEquipComing.Tip3", {GlobalFunc::GetColorStr(is_enough), cc_->GetScore()}),
                       20);
    N("btnDice").SetVisible(!cc_->IsAtEnd()).SetRemindFlag(is_enough);
  }

  // Stopping the actions also drops the callbacks that would continue the walk. walking_ must be
  // cleared with them, or the next flush wouldn't place the figure and the button would refuse
  // every press.
  void CloseCallBack() override {
    if (dice_) dice_->Lie(1);
    figure_.root.StopAllActions();
    walking_ = false;
  }

  // --- a throw ---

  void OnClickDice() {
    constexpr int kCellsFree = 10;
    if (walking_) return ErrorRemind(L("GodEquipComing.Tip18"));
    if (cc_->IsAtEnd()) return ErrorRemind(L("GodEquipComing.Tip20"));
    if (cc_->GetScore() <= 0) {
      ShowCommon(alert_, L("GodEquipComing.Tip17"), [] { Chongzhi::GoToRechargeView(false, "", true); });
      return;
    }
    if (BagApi::GetEmptyNum() < kCellsFree) return ErrorRemind(L("Common.BagFull"));
    cc_->SendDice();
  }

  void OnDice(int value) {
    if (!IsOpen()) return;
    FlushScore();
    // Set before the die rolls, so that counts arriving meanwhile don't move the figure.
    walking_ = true;
    dice_->Throw(value, [this] {
      figure_.Run();
      Walk();
    });
  }

  // Each step's callback calls this again. From cell 34 of layer 1 to cell 2 of layer 2 it goes
  // 35, 36, Climb, 1, 2. The goal is read anew each time and compared first, as the role may rest
  // on the last cell without climbing.
  void Walk() {
    constexpr float kStep = 0.3f;
    if (myLayer_ == cc_->GetLayer() && myGrid_ == GetGrid()) {
      walking_ = false;
      return figure_.Stand();
    }
    if (myGrid_ == kCells) return Climb();
    const int next = myGrid_ + 1;
    // Run starts the animation over, so it is called only at a turn.
    if (figure_.dir != DirTo(next)) figure_.dir = DirTo(next), figure_.Run();
    figure_.root.RunAction(Sequence({MoveTo(kStep, points_[size_t(next)]), Call([this, next] {
                                       Reach(next);
                                       Walk();
                                     })}));
  }

  void Reach(int cell) {
    // Negative in the first half: the value passed below is 0.97 at cell 1, 0.8 at cell 18 and
    // 0.62 at cell 36.
    const float faster = float(cell - kCells / 2) * 0.01f;
    ItemCell& prize = *cells_[size_t(cell) - 1];
    myGrid_ = cell;
    prize.MakeGray(true);
    RenderUnit::flyIconToBag(&prize, {}, 0.8f - faster, {25, 25});
    cc_->CheckBroad(myLayer_, cell);
  }

  // To the start of the layer where the role is.
  void Climb() {
    constexpr float kTurn = 0.3f;
    // The figure is moved while its width is 0, so the jump back to the start isn't seen. Run
    // follows SetGrid, which has changed the direction.
    figure_.root.RunAction(Sequence({ScaleTo(kTurn, 0, kScale), Call([this] {
                                       SetGrid(0);
                                       SetLayer(cc_->GetLayer());
                                       figure_.Run();
                                     }),
                                     ScaleTo(kTurn, kScale, kScale), Call([this] { Walk(); })}));
  }

  RichManCC* cc_ = RichManCC::Instance;
  Node board_;
  std::vector<Point> points_;  // of the start and of the cells
  std::vector<Own<ItemCell>> cells_;
  Own<ItemCell> end_cell_;
  Figure figure_;
  int myLayer_ = 0, myGrid_ = 0;  // where the figure is
  bool walking_ = false;
  Own<Dice> dice_;
  Own<Alert> alert_;
};
VIEW("RichMan#RichMan", RichManPage);
