// Pages to strengthen the swords themselves: the formation of all, and the quenching of each.
#include "game/role/api.h"
#include "game/sword/sword_cc.h"
#include "game/sword/sword_quench_cc.h"
#include "game/sword/sword_zhen_cc.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/stage_place.h"

// --- the formation ---

class SwordZhenPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"sword_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    for (const char* node : {"btnSkill", "imgSkill"}) Click(node, [] { OpenViewByDef("SwordZhenSkill"); });
    constexpr float kIcon = 160;
    // Both numbers follow from the size of the icon: 160 gives -80 and 160.
    StagePlace(N("imgSkill").As()).Light({0, -kIcon / 2, 0, kIcon});
    for (int turns : {246, 247}) RenderUnit::CreateEffectNew(turns, N("imgSkill"), -1);
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    const int lv = cc_->GetLv(), skill_lv = cc_->GetSkillLv();
    const auto [stage, star] = GlobalFunc::GetStageStar(lv);
    N("labTitle").SetText(GlobalFunc::GetStageStarStr(stage, star, true));
    N("richStar").ParseRichText(Stars(star));
    // The rate is configured in hundredths: 250 is shown as 2.5.
    N("richRate").ParseRichText(L("SwordZhen.Tip5", {SwordZhenCC::GetLvCfg(lv)["addRate"].Num() * 0.01}), 18);
    // Before the first skill level, level 1 is shown as a preview: grey, without "Lv.", and with
    // the stage it needs.
    const SuitRow::Skill skill = cc_->GetSkill(std::max(skill_lv, 1)).skill;
    N("imgSkill").SetImage(skill.icon).SetGrey(!skill_lv);
    N("labSkill").SetText(skill_lv ? skill.name + "Lv." + std::to_string(skill_lv) : skill.name);
    N("labRequire").SetText(skill_lv ? "" : L("SwordZhen.Tip1", {SwordZhenCC::GetSkillStage(1)}));
    N("richSkill").ParseRichText(skill.desc, 18);
  }

  SwordZhenCC* cc_ = SwordZhenCC::Instance;
};
VIEW("Sword#Zhen", SwordZhenPage);

class SwordZhenSkillView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    const int now = SwordZhenCC::Instance->GetSkillLv();
    std::vector<SuitRow> rows;
    // The present level and the next. At 0 that is level 1 alone, at 2 it is 2 and 3. Past the
    // last level GetSkill returns a row without a skill, which is dropped.
    for (int skill = std::max(now, 1); skill <= now + 1; ++skill)
      if (SuitRow row = SwordZhenCC::Instance->GetSkill(skill); row.skill) rows.push_back(std::move(row));
    return rows;
  }
};
VIEW("SwordZhenSkill", SwordZhenSkillView);

// --- quenching ---

static std::string GetQuenchIcon(int skill) {
  // The icon depends on the number of the skill alone, so all swords share the same set.
  return ResPath::GetSword("quench_icon_" + std::to_string(skill));
}

class SwordQuenchPage : public CompoundSubPage {
  struct SkillCell : BaseRender {
    void OnFlush() override {
      // The row holds only the two numbers. State is read at each flush, so a cell can't show an
      // outdated one.
      const int sword = int(data["slot"].Int()), skill = int(data["index"].Int());
      N("labSkill").SetText(SwordQuenchCC::GetSkillCfg(sword)[skill]["title"]);
      N("imgSkill").SetImage(GetQuenchIcon(skill)).SetGrey(!SwordQuenchCC::Instance->IsDone(sword, skill));
      Node(view).SetRemindFlag(SwordQuenchCC::Instance->CanActivate(sword, skill));
    }
    // A press still reaches the callback of the list, which opens the window of the skill.
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"sword_ui_cfg", 4}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // OnChoose fills this list, so it has to exist before the base class loads and may choose a
    // sword.
    skills_ = CreateListView(
        "phSkills", "phSkillCell", ClassOf<SkillCell>(),
        [](int, const Value& data) { OpenFlushByDef("SwordQuenchSkill", 0, "info", data); },
        ScrollDir::Horizontal);
    CompoundSubPage::LoadCallBack(index, loaded_times);
  }
  void ShowIndexCallBack(int index) override {
    // Swords count from 1, so {0, 0} matches none and the next ShowSkills scrolls again, even for
    // the same sword. Reset before the base class shows the page, as that may already fill the
    // list.
    scrolled_for_ = {};
    CompoundSubPage::ShowIndexCallBack(index);
  }
  void OnChoose(const Upgrade& up) override {
    const int sword = up.slot;
    N("labTitle").SetText(up.name);
    N("imgSword").SetImage(up.icon);
    auto rate = [sword](int level) { return SwordQuenchCC::GetLvCfg(sword, level)["addrate"].Num() * 0.01; };
    const std::string name = SwordCC::Instance->GetSwordName(sword);
    // up.level is the level to be reached, so the present one is a step below: at level 3 the
    // rates of 3 and 4 are shown. At the top there is no next rate to show.
    N("richRate")
        .ParseRichText(up.IsTop() ? L("SwordQuench.Tip6", {name, rate(up.level - 1)})
                                  : L("SwordQuench.Rate", {name, rate(up.level - 1), rate(up.level)}),
                       18);
    ShowSkills(sword);
  }
  // Scrolls to the first skill that the level allows, or else to the next one. Not after each upgrade: only for another sword,
  // or once a skill is active.
  void ShowSkills(int sword) {
    const SwordQuenchCC& cc = *SwordQuenchCC::Instance;
    std::vector<Value> rows;
    int done = 0, due = 0, next = 0;
    for (int skill = 1; const Value row = SwordQuenchCC::GetSkillCfg(sword)[skill]; ++skill) {
      rows.push_back({{"slot", sword}, {"index", skill}});
      if (cc.IsDone(sword, skill))
        ++done;
      else if (int& first = row["needLev"].Int() <= cc.GetLv(sword) ? due : next; !first)
        first = skill;
    }
    skills_->SetDataList(rows);
    const std::pair now{sword, done};
    // The new pair is stored and compared with the old one in one step. A higher level alone
    // leaves the pair equal, so the list stays where the player left it. If all skills are active,
    // due and next are both 0 and it goes to the first.
    if (std::exchange(scrolled_for_, now) != now) skills_->SetSelectItemToLeft(due ? due : std::max(next, 1));
  }

  Own<ListView> skills_;
  std::pair<int, int> scrolled_for_;  // a sword, and the number of its active skills
};
VIEW("Sword#Quench", SwordQuenchPage);

class SwordQuenchSkillView : public DetailView {
  void InitSkin() override { config_tab = {{"sword_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override { Click("btnDo", ON(OnClickDo)); }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    // A flush without "info", such as the "result" after an activation, keeps the chosen sword and
    // skill and only redraws them.
    if (const Value info = t["info"]) {
      sword_ = int(info["slot"].Int());
      skill_ = int(info["index"].Int());
    }
    FlushPanel();
  }
  void FlushPanel() override {
    const Value row = SwordQuenchCC::GetSkillCfg(sword_)[skill_];
    // Without a row for the skill nothing is drawn, and the nodes stay as they were.
    if (!row) return;
    const int needs = int(row["needLev"].Int()), lv = cc_->GetLv(sword_);
    const int needs_stage = int(row["limitEquiplv"].Int()), stage = SwordCC::Instance->GetSuitStage(sword_);
    const std::string name = SwordCC::Instance->GetSwordName(sword_);
    const bool done = cc_->IsDone(sword_, skill_);
    N("imgSkill").SetImage(GetQuenchIcon(skill_)).SetGrey(!done);
    N("labTitle").SetText(row["title"]);
    // Only the first attribute of the skill is described.
    const Value effect = RoleApi::FormatRoleAttrStr(row["props"], false)[1];
    N("richDesc").ParseRichText(effect["type_str"].Str() + "：" + effect["value_str"].Str(), 20);
    N("imgDone").SetVisible(done);
    N("grpNeeds").SetVisible(!done);
    // The two lines show the same two conditions that CanActivate checks, each coloured by itself,
    // so the player sees which one is missing.
    N("lab1").SetText(L("SwordQuench.Tip1", {name, lv, needs})).SetColor(GlobalFunc::GetColor3B(lv >= needs));
    N("lab2")
        .SetText(L("SwordQuench.Tip2", {name, needs_stage, stage}))
        .SetColor(GlobalFunc::GetColor3B(stage >= needs_stage));
    N("btnDo").SetRemindFlag(cc_->CanActivate(sword_, skill_));
  }
  void OnClickDo() {
    // Checked here so that a request that can't succeed isn't sent, and the player gets a reason
    // instead. The window isn't changed by the press itself: it is redrawn when the server
    // confirms the skill.
    if (cc_->CanActivate(sword_, skill_)) return cc_->SendActivate(sword_, skill_);
    ErrorRemind(L("SwordQuench.Tip4"));
  }

  SwordQuenchCC* cc_ = SwordQuenchCC::Instance;
  int sword_ = 0, skill_ = 0;
};
VIEW("SwordQuenchSkill", SwordQuenchSkillView);
