/*
 * Fills the panel with rules and sizes it from their text. Show stores the rules before it opens
 * the panel, as FlushPanel reads them.
 */
#include "ui/notice/rule_desc_tip.h"

#include "core/color_def.h"
#include "core/language.h"
#include "engine/text/rich_text.h"

void RuleDescTip::InitSkin() {
  config_tab = {{"component_ui_cfg", 9}};
  zorder = COMMON_CONSTS::ZORDER_LOGIN + 10;  // the login has rules too
  is_async_load = false;
}

void RuleDescTip::Show(const RuleDescTipApi::Rules& rules) {
  rules_ = rules;
  Open();
}

// Fits the height to the text.
void RuleDescTip::FlushPanel() {
  constexpr float kLeast = 210, kBelow = 54, kAbove = 80, kTitle = 24, kClose = 11;
  constexpr float kBeside = 90;
  const float width = rules_.width;
  N("labTitle").SetText(rules_.title.empty() ? L("Common.TipTitle") : rules_.title);
  auto& rich = *N("richDesc").ParseRichText(rules_.text).As<XRichText>();
  rich.setVerticalSpace(rules_.line_space);
  rich.setContentWH(width - kBeside, kLeast);
  // The height depends on the width just set, so it is read only after this layout.
  rich.layoutNow();
  // A text 300 high gives a panel of 54 + 300 + 80 = 434. Shorter texts count as 210, so the panel
  // is at least 344 high.
  const float text = std::max(rich.getLayoutSize().height, kLeast), height = kBelow + text + kAbove;
  rich.setContentWH(width - kBeside, text);
  rich.setPosition(rich.getPosition().x, kBelow + text);
  N("labTitle").SetPosition((width - N("labTitle").GetContentSize().width) / 2, height - kTitle);
  N("btn_close_window").SetPosition(width - kClose, height - kClose);
  N("imgBg").SetContentWH(width, height).SetPosition(width / 2, height / 2);
  Node(root_node).SetContentWH(width, height);
}
