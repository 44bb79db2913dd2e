// The window of ring wraiths: a page for each, and the skill of both together.
#include "game/ring_wraith/ring_wraith_cc.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class RingWraithCtrl : public HandlersCtrl<RingWraithCtrl, RingWraithCC> {
  SINGLETON(RingWraithCtrl)
};
MODULE(RingWraithCtrl);

VIEW("RingWraith", BigWindow);

VIEW("RingWraith#Wraith", SubTabsAtRedDot);

// A wraith: the rings that it needs, and once it is active its level and the price of the next.
class RingWraithBasePage : public CompoundSubPage {
  struct PartCell : BaseRender {
    void CreateChildCallBack() override { ring = CreateModel("phRing", ResPath::EffectKind{"wraithring"}); }
    void OnFlush() override {
      const int stage = RingWraithCC::GetRingStage(data), need = RingWraithCC::GetNeed();
      // The model's number joins both keys, so type 1 in slot 2 shows model 12.
      ring->Show(int(data["type"].Int() * 10 + data["slot"].Int()));
      Node(ring->GetAnimNode()).SetGrey(stage < need);
      N("labName").SetText(data["name"]);
      N("labCount")
          .SetText(std::to_string(stage) + "/" + std::to_string(kStages))
          .SetColor(GlobalFunc::GetColor3B(stage >= need));
    }
    bool CanSelect() const override { return false; }
    static constexpr int kStages = 10;  // of a ring
    Own<ModelAnimate> ring;
  };

  void InitSkin() override { config_tab = {{"ring_wraith_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    wraith_ = CreateModel("phDisplay", ResPath::GetRingWraithAnim);
    // FlushPanel dereferences wraith_ and parts_, so both must exist before the page is first
    // flushed.
    parts_ = CreateCellGroup<PartCell>(kParts, "phCell");
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnActive", [this] {
      // Checked here to tell the player at once which condition fails, without a message to the
      // server. The realm checks the rings again in Awake.
      if (!cc_->CanActive(view_def->index)) return ErrorRemind(L("RingWraith.NeedRings"));
      cc_->SendActive(view_def->index);
    });
    Click("btnSuit", [] { OpenViewByDef("RingWraithSkill"); });
  }
  void OnFlush(const Value& t, int index) override {
    CompoundSubPage::OnFlush(t, index);
    // OnResult of RingWraithCC passes "raised" after a change of one wraith. Other flushes come
    // without it and play no effect.
    if (t["raised"]) Celebrate(cc_->GetLevel(view_def->index));
  }
  // Level 0: the wraith has just awoken.
  void Celebrate(int level) {
    constexpr int kAwoken = 210, kNewStage = 174;
    // A new stage begins at levels 11, 21 and so on, where level % 10 is 1. Level 1 is the first
    // star after awakening and gets the plain text, as level 5 does; level 11 gets the stage
    // effect and level 0 the one for awakening.
    if (level && (level == 1 || level % 10 != 1)) return FloatingTopRightText(L("RingWraith.Raised"));
    const Placeholder& at = Ph("phDisplay");
    PlayEffectOnceNew(level ? kNewStage : kAwoken, Point{at.x, at.y}, at.parent.As());
  }
  void FlushPanel() override {
    // One page class serves both lines; the index of the view's definition tells which wraith it
    // shows.
    const int line = view_def->index, level = cc_->GetLevel(line);
    const bool active = cc_->IsActive(line);
    const auto [stage, star] = GlobalFunc::GetStageStar(level);
    CompoundSubPage::FlushPanel();
    wraith_->Show(line * 100);
    // An inactive wraith is shown grey, while the skill below stays grey until level 1, so a
    // wraith that has just awoken has color but its skill has not.
    Node(wraith_->GetAnimNode()).SetGrey(!active);
    N("labTitle")
        .SetText(level ? L("RingWraith.Title",
                           {RingWraithCC::GetStageName(line, stage), GlobalFunc::GetChinese(stage)})
                       : Language("RingWraith")["Name"][line].Str());
    N("richStar").ParseRichText(Stars(star));
    N("imgSkill").SetImage(ResPath::GetCommon2("ring_wraith_skill_" + std::to_string(line))).SetGrey(!level);
    N("richSkill")
        .ParseRichText(RingWraithCC::GetSkill(line, level), 18, level ? COLOR3B::TU1 : COLOR3B::GRAY2);
    // The two groups exclude each other: one for the wraith still to be activated, the other for
    // raising it.
    N("grpNot").SetVisible(!active);
    N("grpUp").SetVisible(active);
    // Ten stars complete a stage, so the next raise, as from level 10 to 11, opens a new one and
    // the button says so.
    N("btnDo").SetText(L(star == 10 ? "RingWraith.UpStage" : "RingWraith.UpStar"));
    N("btnActive").SetRemindFlag(cc_->CanActive(line));
    N("labRequire").SetText(L("RingWraith.Require", {RingWraithCC::GetNeed()}));
    const Value rings = RingWraithCC::GetParts(line);
    // Centers the rings if there are fewer than kParts.
    const float aside = (Ph("phPos2").x - Ph("phPos1").x) * float(kParts - rings.Count()) / 2;
    for (auto& cell : parts_) {
      const Placeholder& at = Ph({"phPos", cell->GetIndex()});
      // With places 100 apart, three rings move right by 50 and two by 100. More than kParts would
      // give a negative shift, which is held at 0.
      Node(cell->GetView()).SetPosition(at.x + std::max(aside, 0.f), at.y);
      // Cells without a ring are hidden, so a line with three rings leaves the fourth cell unseen.
      cell->SetVisible(bool(rings[cell->GetIndex()]));
      cell->SetData(rings[cell->GetIndex()]);
    }
  }

  // Also the number of cells created, so a ring beyond the fourth would have no cell.
  static constexpr int kParts = 4;  // rings that fit
  RingWraithCC* cc_ = RingWraithCC::Instance;
  Own<ModelAnimate> wraith_;
  std::vector<Own<PartCell>> parts_;
};
VIEW("RingWraith#Wraith#*", RingWraithBasePage);

class RingWraithSkillView : public CommonSuitView {
  // Shows the own role's suit, as GetSuit is called without `other`.
  std::vector<SuitRow> GetList(const Value&) const override {
    return RingWraithCC::Instance->GetSuit().GetShown();
  }
};
VIEW("RingWraithSkill", RingWraithSkillView);
