// Combos are learnt after a number of quests: a notice at the left edge counts them, and a window previews the skill.
#include "game/quest/quest_cc.h"
#include "game/skill/api.h"

// The finished quests needed to learn the combo, shared by the notice's bar and the preview
// window.
static int GetNeedCount() { return int(Cfg("ExpQuestCfg")["needFinishCount"].Int()); }

class QuestConnectSkillNoticeView : public BaseView {
  void InitSkin() override {
    config_tab = {{"quest_ui_cfg", 2}};
    zorder = -1;
  }
  void LoadCallBack(int, int) override {
    constexpr Point kBelowHead{145, -241};
    SetRootNodeOffPos(kBelowHead, true, {0, 1});
    constexpr int kLight = 62, kBright = 63, kShine = 64;
    bar_ = CreateProgressBar("bar");
    bar_->SetFillEffect(kLight);
    bar_->SetTailEffect(kBright, 1, false, true);
    N("labName").AddRemindEffect(true, {.y = 5, .id = kShine});
    Node(GetRootNode()).AddClickEventListener(Tie([] { OpenViewByDef("SkillConnectOpen"); }));
  }
  void FlushPanel() override {
    const int count = QuestCC::Instance->GetFinishCount(), need = GetNeedCount();
    N("labBar").SetText(std::to_string(count) + "/" + std::to_string(need));
    // The guard avoids a division by zero, and the cap keeps the bar full beyond the goal: 15 of
    // 20 quests give 75, 25 of 20 give 100.
    bar_->SetPercent(need ? std::min(100.f, 100.f * float(count) / float(need)) : 0);
  }
  Own<ProgressBar> bar_;
};
VIEW("SkillConnectNotice", QuestConnectSkillNoticeView);

// The notice starts at showSuperSkill finished quests, a threshold apart from needFinishCount, and
// ends once the skill is learnt; it is also hidden on a cross server.
static const LeftNotice connect_skill_notice{
    1, "SkillConnectNotice", [] {
      return !IS_ON_CROSSSERVER && !SkillApi::GetIsLearnConnectSkill() &&
             QuestCC::Instance->GetFinishCount() >= Cfg("ExpQuestCfg")["showSuperSkill"].Int();
    }};

class QuestConnectSkillOpenView : public PopupView {
  void InitSkin() override { config_tab = {{"quest_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    movie_ = CreateModel("ph_movie", ResPath::GetSkillShowAnimPath);
    // The window closes either way; the skill is asked for only if the last flush found enough
    // finished quests, which also chose the button's text.
    Click("btnDo", [this] {
      if (is_ready_) QuestCC::Instance->SendLearnSkillConnect();
      CloseHelper();
    });
  }
  void FlushPanel() override {
    constexpr int kFirstMovie = 501;  // of the first profession
    const std::vector<int> skills = SkillApi::GetConnectSkillSubSort();
    // 0 stands for an empty list: the icon is then left as it is and the description is blank.
    const int skill = skills.empty() ? 0 : skills[0];
    N("imgSkill").SetGrey(!SkillApi::GetIsLearnConnectSkill());
    if (skill) N("imgSkill").SetImage(ResPath::GetSkillIcon(SkillApi::GetSkillIconId(skill)));
    N("lblName").SetText(SkillApi::GetSkillCfg(skill)["name"].Str());
    N("richInfo").ParseRichText(skill ? SkillApi::FormatSkillDesc(skill, 1) : "", 18, COLOR3B::WHITE_1);
    is_ready_ = QuestCC::Instance->GetFinishCount() >= GetNeedCount();
    SetBtn("btnDo", L(is_ready_ ? "Task.Tip13" : "Task.Tip14"));
    // Profession 1 plays movie 501 and profession 3 plays 503.
    movie_->Show(kFirstMovie + RoleData::Instance->GetRoleBaseProf() - 1);
  }
  void CloseCallBack() override {
    // movie_ is null until LoadCallBack has run.
    if (movie_) movie_->Show(0);
  }

  bool is_ready_ = false;
  Own<ModelAnimate> movie_;
};
VIEW("SkillConnectOpen", QuestConnectSkillOpenView);
