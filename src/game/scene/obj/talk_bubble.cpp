#include "game/scene/obj/talk_bubble.h"

#include "game/scene/map/draw_obj.h"
#include "ui/feature.h"
#include "ui/rich_text/rich_text_util.h"

void TalkBubble::Say(Talk talk) {
  talk_list.push_back(std::move(talk));
  talk_flag = true;
}

void TalkBubble::Update(double now) {
  if (!talk_flag || now < show_talk_time || !model_.IsVisible()) return;
  if (bubble.IsVisible()) {
    bubble.SetVisible(false);
    talk_flag = false;
  } else if (!talk_list.empty()) {
    talk_data = std::move(talk_list.front());
    talk_list.erase(talk_list.begin());
    show_talk_time = now + talk_data.time;
    Show();
  }
}

void TalkBubble::Build() {
  auto layout = XUI::CreateLayout(0, 0, 275, 90);
  layout->setAnchorPoint(0, 0);
  model_.AttachNode(layout, Point{-37, height_}, GRQ_SCENE_OBJ_FIGHT_TEXT, InnerLayerType::Talk);
  bubble = layout;
  bubble.Add(XUI::CreateImageViewScale9(137, 45, 275, 90, ResPath::GetCommonPanel2("zjm_talk_zc2")));
  auto rich = XUI::CreateRichText(137, 45, 260, 70);
  rich->setVerticalSpace(15);
  text = bubble.Add(rich).AddClickEventListener(Tie(ON(OnClickTalk)));
  button = bubble.Add(XUI::CreateImageView(230, 20, ResPath::GetCommonBtn("zjm_btn_talk")));
}

void TalkBubble::Show() {
  if (!bubble) Build();
  button.SetVisible(talk_data.showBtn1);
  RichTextUtil::ParseRichText(*text.As<XRichText>(), talk_data.content);
  bubble.SetVisible(true).SetScale(0).StopAllActions().RunAction(ScaleTo(0.6f, 1, Ease::BackOut));
}

void TalkBubble::OnClickTalk() {
  constexpr const char* kWindows[] = {"PetGift#Palsy", "PetGift#Speed", "PetGift#Attack", "Nobility#Baron"};
  const int type = talk_data.click_type;
  if (type >= 1 && type <= int(std::size(kWindows))) Feature::OpenViewByDef(kWindows[type - 1]);
}
