// NPCs that only lead to a place. Their text is the `desc` in the record of their window.
#include "feature.h"
#include "game/activity/api.h"
#include "game/npc/api.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

using enum NPC_DIALOG_TYPE;

template <NPC_DIALOG_TYPE kind>
class LeaderView : public SceneNpcBaseView {
 public:
  LeaderView() : SceneNpcBaseView(kind) {}

 private:
  void InitSkin() override { config_tab = {{"npc_ui_cfg", 1}}; }
  std::string GetTitleStr() override { return view_def->name; }
  std::string GetDesc() override { return view_def->row["desc"].Str(); }
};
VIEW("BossMo", LeaderView<BOSS_SECRET>);
VIEW("ActShenWeiNpc", LeaderView<SHEN_WEI>);
VIEW("ActShenWeiNpc2", LeaderView<SHEN_WEI_NEXT>);
VIEW("ActHangHuiNpc", LeaderView<HANG_HUI>);
VIEW("ActBaZhenNpc", LeaderView<BA_ZHEN>);
VIEW("ActBaZhenNpc2", LeaderView<BA_ZHEN_NEXT>);
VIEW("ActXianZongNpc", LeaderView<XIAN_ZONG>);

// The place of ActHangHuiNpc is that of an activity, which the role leaves by this panel.
class HangHuiPanel : public ActivityPanel {
  void InitSkin() override { config_tab = {{"scene_opt_ui_cfg", 7}}; }
};
VIEW("ActHangHuiOpt", HangHuiPanel);
static const DailyActivity hang_hui{DAILY_ACTIVITY_TYPE::HANG_HUI, nullptr, {"ActHangHuiOpt"}};
