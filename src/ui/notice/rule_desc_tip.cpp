#include "ui/notice/rule_desc_tip.h"

#include "core/color_def.h"
#include "engine/text/rich_text.h"

void RuleDescTip::InitSkin() {
  config_tab = {{"component_ui_cfg", 9}};
  zorder = COMMON_CONSTS::ZORDER_LOGIN + 10;  // the login has rules too
  is_async_load = false;
}

void RuleDescTip::Show(const std::string& rules) {
  text_ = rules;
  Open();
}

// As high as the text.
void RuleDescTip::FlushPanel() {
  constexpr float kLeast = 210, kBelow = 54, kAbove = 80, kTitle = 38, kClose = 11;
  const float width = N("imgBg").GetContentSize().width;
  auto& rich = *N("richDesc").ParseRichText(text_).As<XRichText>();
  rich.layoutNow();
  const float text = std::max(rich.getLayoutSize().height, kLeast), height = kBelow + text + kAbove;
  rich.setContentWH(rich.getContentSize().width, text);
  rich.setPosition(rich.getPosition().x, kBelow + text);
  N("labTitle").SetPosition(N("labTitle").GetPosition().x, height - kTitle);
  N("btn_close_window").SetPosition(width - kClose, height - kClose);
  N("imgBg").SetContentWH(width, height).SetPosition(width / 2, height / 2);
  Node(root_node).SetContentWH(width, height);
}
