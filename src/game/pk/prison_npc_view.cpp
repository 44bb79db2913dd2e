// The warden of the prison for roles that have killed too many players.
#include "game/npc/api.h"
#include "ui/window/scene_npc_view.h"

class PrisonNpcView : public ActivityNpcView<NPC_DIALOG_TYPE::Prison> {
  void InitSkin() override { config_tab = {{"prison_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    constexpr int kPotionWays = 60;
    // The price item comes straight from the config, so the link always leads to the potion that
    // lowers the PK value.
    Click("btnClear", [this] {
      GlobalFunc::HandleLink({{"way", kPotionWays}}, N("btnClear"), Cfg("PkConfig")["redItem"]);
    });
    // The press only sends the answer. Nothing here closes the window, because the server decides
    // whether the role may go.
    Click("btnLeave", [] { NpcTalk::Answer(NPC_DIALOG_TYPE::Prison, 0); });
    // Redraws the label on each change of the PK value, so the number falls while the role waits
    // here.
    OnRoleAttr({OBJ_ATTR::ACTOR_PK_VALUE}, ON(FlushPanel));
  }
  void FlushPanel() override {
    N("labValue")
        .SetText("当前拥有战斗值：" + std::to_string(RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_PK_VALUE)));
  }
  std::string GetDesc() override { return Cfg("PkConfig")["NpcTalk"].Str(); }
  std::string GetCond() override { return Cfg("PkConfig")["NpcDesc"].Str(); }
};
VIEW("PrisonNpc", PrisonNpcView);
