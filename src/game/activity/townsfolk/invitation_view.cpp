// The dialog of the NPC who gives out invitation codes for friends.
#include "core/platform_adapter.h"
#include "game/activity/activity_cc.h"
#include "game/npc/api.h"
#include "ui/window/scene_npc_view.h"

class ActivityInvitationNpcView : public ActivityNpcView<NPC_DIALOG_TYPE::INVITATION> {
  void InitSkin() override { config_tab = {{"townsfolk_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    Click("btnGet", [] { NpcTalk::Answer(NPC_DIALOG_TYPE::INVITATION, 0); });
    Click("btnCopy", [] { PlatformAdapter::CopyStrToClipboard(ActivityCC::Instance->invitationCode); });
  }
  // With the usual delay, a press could replace a code before the page shows it.
  double GetFlushDelay() const override { return 0; }
  void FlushPanel() override {
    const ActivityCC& cc = *ActivityCC::Instance;
    N("btnGet").SetMeaning(cc.invitationCount);
    N("labCode").SetText(cc.invitationCode);
    N("btnCopy").SetVisible(!cc.invitationCode.empty());
    N("richCount")
        .ParseRichText(
            L("ActInvitation.Tip2", {GlobalFunc::GetColorStr(cc.invitationCount > 0), cc.invitationCount}));
  }
  std::string GetDesc() override { return L("ActInvitation.Tip1"); }
};
VIEW("ActInvitationNpc", ActivityInvitationNpcView);
