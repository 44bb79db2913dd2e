// The window of the primordial spirit: its positions and stages, and the upgrades of its pieces. The worn pieces are a page of the role's
// window, and of another player's.
#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/presses.h"
#include "game/role/api.h"
#include "game/yuanshen/yuanshen_cc.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/mix_page.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class YuanShenCtrl : public HandlersCtrl<YuanShenCtrl, YuanShenCC> {
  SINGLETON(YuanShenCtrl)
};
MODULE(YuanShenCtrl);

VIEW("YuanShen", BigWindow);

static std::string GetEmblem(int stage) { return ResPath::GetYuanShen("ys_title_" + std::to_string(stage)); }

// --- positions and stages ---

class YuanShenCommonPage : public SubView {
  // One position on the circle. It keeps no data of its own: each flush reads the level of its
  // index from YuanShenCC again, so a skipped flush leaves the old picture standing, which Gather
  // relies on.
  struct Cell : BaseRender {
    void OnFlush() override {
      const int level = YuanShenCC::Instance->GetLevel(index);
      N("imgIcon").SetImage(ResPath::GetYuanShen("ys_icon_" + std::to_string(index))).SetGrey(!level);
      N("bar").SetPercent(100 * float(level) / YuanShenCC::kTop);
      N("labLv").SetText("Lv." + std::to_string(level));
      Node(view).AddRemindEffect(level == YuanShenCC::kTop, {.y = 12, .id = 165});
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"yuanshen_skin", 1}}; }
  void LoadCallBack(int, int) override {
    constexpr float kRadius = 214;
    cells_ = CreateCircleCellGroup<Cell>("grpSpirit", kRadius, YuanShenCC::SlotCount, "phCell");
    for (auto& cell : cells_)
      cell->AddClickEventListener(
          [this](int position) { OpenFlushByDef("YuanShenTip", 0, "tip", cc_->GetTip(position)); });
    spirit_ = CreateModel("phSpirit", ResPath::GetRoleBigAnimPath);
    constexpr float kSmall = 0.7f;  // within the circle
    spirit_->GetAnimNode()->setScale(kSmall);
    spirit_->GetAnimNode()->setOpacity(200);
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()));
    Click("btnExchange", ON(OnClickExchange));
    Click("btnHelp", [] { RuleDescTipApi::Show(Join(Cfg("YuanShenSystemCfg")["desc"], "\n\n")); });
    // A change of level or coins redraws just the exchange, which shows the level and checks the
    // price. The positions aren't touched, so a running break isn't disturbed.
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_COIN_L, OBJ_ATTR::ACTOR_BIND_COIN_L},
               ON(ShowExchange));
  }
  void ShowIndexCallBack(int) override {
    SetHasReminded("YuanShenExchange");
    // A flag still set here would keep FlushPanel from drawing the positions and would hold btnDo
    // disabled, so it is cleared before the flush below.
    gathers_ = false;
    spirit_->Show(RoleLook::Mine().body);
    N("imgStage").SetImage(GetEmblem(cc_->GetStage()));
    FlushPanel();
  }

  void OnFlush(const Value& t, int) override {
    // Each key of t starts its own effect, and the panel is flushed afterwards in any case. The
    // effects come first because Gather has to set gathers_ before FlushPanel looks at it.
    const Node button = N("btnDo");
    if (const Value up = t["up"]) {
      // Positions count from 1, cells_ from 0: position 3 is cells_[2].
      XNode* cell = cells_[size_t(up["position"].Int()) - 1]->GetView();
      RenderUnit::flyEffect(button, cell, 166, 0.35f, Tie([this, cell] { PlayEffectOnceNew(42, {}, cell); }),
                            {}, 1);
    }
    if (t["exchange"]) RenderUnit::flyEffect(N("btnExchange"), N("bar"), 43, 0.8f);
    if (t["break"]) Gather();
    // The emblem comes from the window that has celebrated the new stage.
    if (const Value emblem = t["breakEnd"]) {
      const std::string path = GetEmblem(cc_->GetStage());
      const Node target = N("imgStage");
      // The flight starts at the screen position that the break window has sent and ends at the
      // middle of imgStage, which takes the new picture from the callback of the flight.
      RenderUnit::flyToTarget(
          {{.x = float(emblem["x"].Num()), .y = float(emblem["y"].Num()), .time = 0.8f, .res = path}},
          RenderUnit::Fly_Target_Custome, Tie([target, path] { target.SetImage(path); }),
          MiddleOnScreen(*target.As()));
    }
    FlushPanel();
  }
  // The animation of a break: all positions meet in the middle.
  void Gather() {
    constexpr float kSeconds = 0.8f;
    gathers_ = true;
    for (auto& cell : cells_) {
      const Node node(cell->GetView());
      // Home is read before the move starts, since Place has to put the cell back there at the
      // end. Without that the cells would stay piled up in the middle.
      const Point home = node.GetPosition();
      node.StopAllActions().RunAction(
          Sequence({MoveTo(kSeconds, N("grpSpirit").GetPosition()), Place(home)}));
    }
    AddDelayTimer(
        [this] {
          // The flag has to fall before the flush, or FlushPanel would skip the positions once
          // more and leave btnDo disabled. The window opens last, with the stage that cc_ holds by
          // then.
          gathers_ = false;
          FlushPanel();
          OpenFlushByDef("YuanShenBreak", 0, "break", {{"stage", cc_->GetStage()}, {"flushTime", 0.01}});
        },
        kSeconds);
  }

  void FlushPanel() override {
    using enum YuanShenCC::UpState;
    if (!gathers_)  // the positions meet as they were before the break
      for (auto& cell : cells_) cell->Flush();
    ups_->Flush();
    const YuanShenCC::UpState state = cc_->GetUpState();
    // There is a next stage only if it has a name. Past the last one the name is empty, and next
    // stays empty too, which the text below checks.
    const bool has_next = !YuanShenCC::GetStageName(cc_->GetStage() + 1).empty();
    const std::string now = YuanShenCC::GetColorName(cc_->GetStage()),
                      next = has_next ? YuanShenCC::GetColorName(cc_->GetStage() + 1) : "";
    N("richUp").ParseRichText(state == Break ? L("YuanShen.Tip5", {next})
                              : state == Top ? ""
                              : next.empty() ? ""
                                             : L("YuanShen.Tip4", {now, next}),
                              18);
    const int64_t need = cc_->GetNeedExp();
    N("grpProgress").SetVisible(need > 0);
    // Experience beyond the need is capped: 150 of 100 shows a full bar, not 150 percent. A need
    // of 0 gives 0 without dividing, and the group is hidden then anyway.
    N("bar").SetPercent(need ? std::min(100 * float(cc_->GetExp()) / float(need), 100.f) : 0);
    N("labBar").SetText(std::to_string(cc_->GetExp()) + "/" + std::to_string(need));
    N("btnDo").SetText(L(state == Break ? "YuanShen.Break" : "Common.Up"));
    if (gathers_) N("btnDo").SetEnabled(false);  // a second press would already raise the first position
    ShowExchange();
  }

  void ShowExchange() {
    // An empty lack means that the exchange is possible. Otherwise it holds the reason, shown in
    // red here and as a notice in OnClickExchange.
    const auto [cfg, need, lack] = cc_->GetExchange();
    const Cost price(cfg["consume"]);
    const int level = RoleData::Instance->GetRoleLevel();
    N("labCurrLv").SetText(level);
    // The level left after the exchange: level 90 with a LowerLevel of 1 gives 89.
    N("labLateLv").SetText(lack.empty() ? std::to_string(level - cfg["LowerLevel"].Int()) : L("Common.No"));
    N("richCost")
        .ParseRichText(lack.empty() ? L("YuanShen.Tip1", {cfg["addYuanShenExp"], price.GetText()}) + "\n" +
                                          WordColor(COLORSTR::GREEN, need)
                                    : WordColor(COLORSTR::RED, lack),
                       18);
    // The button stays enabled while something is lacking, so that a press can tell the reason.
    // Only the top state disables it here, and the remind flag needs both the conditions and the
    // price.
    N("btnExchange")
        .SetMeaning(level)  // a double tap gives up one level
        .SetEnabled(cc_->GetUpState() != YuanShenCC::UpState::Top)
        .SetRemindFlag(lack.empty() && price.IsEnough());
  }
  void OnClickExchange() {
    const auto [cfg, need, lack] = cc_->GetExchange();
    if (!lack.empty()) return ErrorRemind(lack);
    if (Engine::Get<Presses>().IsTappingOn()) return;  // levels don't come back
    Cost(cfg["consume"]).Send([this] { cc_->SendExp(); });
  }

  YuanShenCC* cc_ = YuanShenCC::Instance;
  std::vector<Own<Cell>> cells_;
  Own<ModelAnimate> spirit_;  // the role's own body
  bool gathers_ = false;      // the animation of a break runs
  Own<UpgradePanel> ups_;
};
VIEW("YuanShen#Common", YuanShenCommonPage);

class YuanShenMixPage : public FoundMixPage {
  void InitSkin() override { config_tab = {{"yuanshen_skin", 2}}; }
};
VIEW("YuanShen#Mix", YuanShenMixPage);

// --- worn pieces ---

template <class Page>
class YuanShenEquipPage : public Page {
  // The base page decides whose pieces are shown. Only the slots are given here, so the role's
  // page and the other player's show the same ten.
  std::vector<int> GetSlots() const override { return {0, 1, 2, 3, 4, 5, 6, 7, 8, 9}; }
};
VIEW("Role#RoleInfoList#YuanShen", YuanShenEquipPage<RolePage>);
VIEW("Browse#Equip#YuanShen", YuanShenEquipPage<BrowsePageOf<YuanShenCC>>);

VIEW("YuanShenChoose", ChooseEquipView);
VIEW("YuanShenSuit", CommonSuitView);

// --- the small windows ---

// A new stage. Its emblem flies back to the page when the player has seen it.
class YuanShenBreakTip : public BaseView {
  void InitSkin() override {
    config_tab = {{"yuanshen_skin", 3}};
    is_modal = needs_data = true;
  }
  void LoadCallBack(int, int) override { Click("btnDo", ON(OnCloseHandler)); }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    // Data without a break gives stage 0; then the picture and the text already shown stay as they
    // are.
    const int stage = int(t["break"]["stage"].Int());
    if (!stage) return;
    N("imgStage").SetImage(GetEmblem(stage));
    N("richDesc").ParseRichText(L("YuanShen.Risen", {YuanShenCC::GetColorName(stage)}), 20);
  }
  void CloseCallBack() override {
    // The position is taken now, while the window's nodes can still be asked for it. Without the
    // emblem nothing is sent, and the page has no flight to play. YuanShenCommonPage::OnFlush
    // reads x and y under breakEnd.
    const Node emblem = N("imgStage");
    if (!emblem) return;
    const Point at = MiddleOnScreen(*emblem.As());
    FlushOpenByDef("YuanShen#Common", 0, "breakEnd", {{"x", at.x}, {"y", at.y}, {"flushTime", 0.01}});
  }
};
VIEW("YuanShenBreak", YuanShenBreakTip);

// The attributes of something now and at the next level: {name, attrs, next}.
class YuanShenTip : public DetailView {
  void InitSkin() override { config_tab = {{"yuanshen_skin", 4}}; }
  void LoadCallBack(int, int) override {
    now_ = CreateAttrView1("phNow");
    next_ = CreateAttrView1("phNext");
    // The title for the top level, where the tip has no next and OnFlush passes an empty table.
    next_->SetDefTitleText(L("YuanShen.Top"));
  }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    const Value tip = t["tip"];
    if (!tip) return;
    N("labName").SetText(tip["name"]);
    next_->SetData(tip["next"] ? tip["next"] : Value::NewTable());
    if (tip["attrs"]) return now_->SetData(tip["attrs"]);
    Value none = Value::NewTable();  // the attributes of the next level, without a value
    for (const Value& attr : RoleApi::FormatRoleAttrStr(tip["next"], false))
      none.Push(attr["type_str"].Str() + "：" + L("Common.No"));
    now_->SetData(Value::NewTable(), {}, none);
  }

  Own<AttrView> now_, next_;
};
VIEW("YuanShenTip", YuanShenTip);
