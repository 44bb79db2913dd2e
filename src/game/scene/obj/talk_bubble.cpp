/*
 * Shows queued lines of talk in a bubble above a model, one at a time and in the order in which
 * they were added. Update drives it by the clock, and the bubble's nodes are made when the first
 * line is shown.
 */
#include "game/scene/obj/talk_bubble.h"

#include "game/scene/map/draw_obj.h"
#include "ui/feature.h"
#include "ui/rich_text/rich_text_util.h"

void TalkBubble::Say(Talk talk) {
  talk_list_.push_back(std::move(talk));
  talk_flag_ = true;
}

void TalkBubble::Update(double now) {
  // show_talk_time_ is when the present line ends: one of length 5 shown at 100 stays until the
  // first update from 105 on. Nothing advances while the model is hidden.
  if (!talk_flag_ || now < show_talk_time_ || !model_.IsVisible()) return;
  if (bubble_.IsVisible()) {
    bubble_.SetVisible(false);
    talk_flag_ = false;
  } else if (!talk_list_.empty()) {
    // Moved out of the queue, as Show and the click handler read it from talk_data_ later.
    talk_data_ = std::move(talk_list_.front());
    talk_list_.erase(talk_list_.begin());
    show_talk_time_ = now + talk_data_.time;
    Show();
  }
}

void TalkBubble::Build() {
  auto layout = XUI::CreateLayout(0, 0, 275, 90);
  layout->setAnchorPoint(0, 0);
  model_.AttachNode(layout, Point{-37, height_}, GRQ_SCENE_OBJ_FIGHT_TEXT, InnerLayerType::Talk);
  bubble_ = layout;
  bubble_.Add(XUI::CreateImageViewScale9(137, 45, 275, 90, ResPath::GetCommonPanel2("zjm_talk_zc2")));
  auto rich = XUI::CreateRichText(137, 45, 260, 70);
  rich->setVerticalSpace(15);
  text_ = bubble_.Add(rich).AddClickEventListener(Tie(ON(OnClickTalk)));
  button_ = bubble_.Add(XUI::CreateImageView(230, 20, ResPath::GetCommonBtn("zjm_btn_talk")));
}

void TalkBubble::Show() {
  if (!bubble_) Build();
  button_.SetVisible(talk_data_.showBtn1);
  RichTextUtil::ParseRichText(*text_.As<XRichText>(), talk_data_.content);
  // Actions still running are stopped before the bubble grows from 0 to full size.
  bubble_.SetVisible(true).SetScale(0).StopAllActions().RunAction(ScaleTo(0.6f, 1, Ease::BackOut));
}

void TalkBubble::OnClickTalk() {
  constexpr const char* kWindows[] = {"PetGift#Palsy", "PetGift#Speed", "PetGift#Attack", "Nobility#Baron"};
  const int type = talk_data_.click_type;
  // Types count from 1, so type 1 opens the first window and 4 the last; 0 or 5 opens none.
  if (type >= 1 && type <= int(std::size(kWindows))) Feature::OpenViewByDef(kWindows[type - 1]);
}
