// The window of bosses. Each kind adds its page.
#include "game/login/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"

class BossView : public BigWindow {
 protected:
  void InitTabbarData() override {
    condType = 2;  // a press on a closed tab shows its condition
    IS_AUDIT_VERSION ? InitPagesDef({"Boss#WildBoss"}) : InitPagesDef();
  }
  void LoadCallBack(int, int) override {
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] {
      if (IsOpen()) CloseHelper();
    });
  }
};
VIEW("Boss", BossView);

class BossWildMainPage : public SubTabsAtRedDot {
  // If the main quest hunts bosses of the wilds, their page comes first, whatever other pages have a red dot.
  int GetDefaultSelect() override {
    constexpr int kKillGradeMonster = 25;  // target type of such a quest
    const auto quest = Quest::GetFirstMainQuest().As<TaskInfo>();
    const bool is_for_wild = quest && quest->task_state == QuestState::NotComplete &&
                             !quest->targets.empty() && quest->targets[0].target_type == kKillGradeMonster;
    return is_for_wild ? 1 : SubTabsAtRedDot::GetDefaultSelect();
  }
  void OnTabChange(int index) override {
    constexpr int kFirstDay = 3;
    const ViewDef* page = tabbar_group[size_t(index) - 1];
    if (page->def_str != "GuaJi" || GetOpenServerDays() >= kFirstDay)
      return SubTabsAtRedDot::OnTabChange(index);
    ErrorRemind(L("Boss.GuaJiOpens"));
    CheckPageOpen();
  }
};
VIEW("Boss#WildBoss", BossWildMainPage);
