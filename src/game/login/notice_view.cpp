// A notice to all players, from the init reply.
#include "feature.h"
#include "ui/rich_text/scroll_text.h"

class NoticeView : public PopupView {
  void InitSkin() override {
    config_tab = {{"login_ui_cfg", 6}};
    zorder = COMMON_CONSTS::ZORDER_AGENT_LOGIN;
  }

  // The placeholder gives the text its position and size.
  void LoadCallBack(int, int) override {
    const Placeholder& place = Ph("phText");
    ScrollText text{place.x, place.y, place.w, place.h};
    PutAt("phText", text.GetView());
    Click("btnSure", ON(CloseHelper));
    // The notice is read when the window loads, so the init reply must have filled it by then.
    text.SetData(GLOBAL_CONFIG["param_list"]["notice"]);
  }
};
VIEW("Notice", NoticeView);
