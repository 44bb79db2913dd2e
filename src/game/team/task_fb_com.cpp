// The panel at the left edge in the god domain, with tabs for quests and the team. It can slide away. No feature opens it now.
#include "game/quest/api.h"
#include "game/team/team_cc.h"
#include "net/entity.h"
#include "ui/people/person_row.h"
#include "ui/window/scene_opt_view.h"

// FlushPanel fills both lists whichever tab is shown, so ShowTab only has to switch what is
// visible.
class TaskFbCom : public SceneOptBaseView {
  struct TaskCell : BaseRender {
    void OnFlush() override {
      N("richTitle").ParseRichText(Quest::FormatQuestTitle(data), 20, COLOR3B::GOLD);
      N("richTarget").ParseRichText(Quest::FormatQuestTarget(data), 18, COLOR3B::OLIVE);
    }
  };
  struct TeamCell : PersonRow {
    void CreateChildCallBack() override {
      // The listener is added once, when the cell is created, so it reads `person` at the click
      // and thus serves whoever the row shows then.
      AddClickEventListener([this] {
        if (person) OpenMenu(TeamCC::GetMenu(*person));
      });
    }
  };

  void InitSkin() override {
    config_tab = {{"team_ui_cfg", 7}};
    view_pos = {170, 392};  // as the quest panel of other scenes, with room for a notice above
  }
  bool NeedHide(int, SceneType type, int) override { return type != SceneType::GodDomain; }

  void LoadCallBack(int, int) override {
    tasks_ = CreateListView("phTask", "phTaskCell", ClassOf<TaskCell>(),
                            [](int, const Value& quest) { Quest::DoQuest(quest, true); });
    team_ = CreateListView("phTeam", "phTeamCell", ClassOf<TeamCell>());
    Click("btnTask", [this] { ShowTab(false); });
    Click("btnTeam", ON(OnClickTeam));
    Click("btnHide", [this] { Slide(true); });
    Click("btnShow", [this] { Slide(false); });
    Bind({Quest::EventUpdate, Quest::EventUpdateFinishCount, TeamCC::TEAM_INFO_CHANGE}, ON(FlushPanel));
    // Kept before any sliding. Slide works from this place and not from the current one, so
    // interrupted movements don't add up.
    place_ = N("layer_root").GetPosition();
    N("btnShow").SetVisible(false);
    ShowTab(false);
  }
  void FlushPanel() override {
    const Value quests = Quest::GetShowQuest();
    // Without quests an empty table is passed, which clears the rows of the last flush.
    tasks_->SetDataList(quests ? quests : Value::NewTable());
    const auto& members = TeamCC::Instance->GetMemberList();
    team_->SetDataList(members);
    N("labNone").SetVisible(members.empty());
  }

  void OnClickTeam() {
    if (!RoleData::Instance->IsEnoughLevelZhuan(TeamCC::OpenLv))
      return ErrorRemind(L("Team.Open", {TeamCC::OpenLv}));
    // The tab opens at once with the members known so far; the answer fires TEAM_INFO_CHANGE,
    // which flushes the panel.
    TeamCC::Instance->SendGetMember();
    ShowTab(true);
  }
  void ShowTab(bool team) {
    for (bool tab : {false, true})
      N(tab ? "btnTeam" : "btnTask")
          .SetImage(ResPath::GetMainui(tab == team ? "zjm_btn_task_light" : "zjm_btn_task_normal"))
          .SetColor(tab == team ? COLOR3B::WHITE_2 : COLOR3B::TU4);
    N("grpTask").SetVisible(!team);
    N("grpTeam").SetVisible(team);
  }

  // The direction can change during the movement.
  void Slide(bool away) {
    constexpr float kSeconds = 0.3f, kWay = 270;
    N("btnShow").SetVisible(away);
    // btnHide returns only after the panel is back, while btnShow is there from the start of
    // sliding away, so that movement can be turned round midway.
    N("btnHide").SetVisible(false);
    // Stopping the old sequence also drops its final call, which would set btnHide for the old
    // direction.
    N("layer_root")
        .StopAllActions()
        .RunAction(Sequence({MoveTo(kSeconds, place_ - Point{away ? kWay : 0, 0}),
                             Call(Tie([=, this] { N("btnHide").SetVisible(!away); }))}));
  }

  Own<ListView> tasks_, team_;
  Point place_;
};
VIEW("TaskFbCom", TaskFbCom);
