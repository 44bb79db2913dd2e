#include "ui/chat/chat_input.h"

#include "core/process.h"
#include "engine/io/files.h"
#include "engine/text/edit_box.h"
#include "engine/widgets/button.h"
#include "tests/engine/fake_binder.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

// The player may turn to another channel while the recording is uploaded.
TEST(ChatInput, ARecordingStartsTheCooldownOfItsOwnChannel) {
  Game g{{"ChatCtrl"}};
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 100);
  GLOBAL_CONFIG = {{"param_list", {{"voice_url", "http://voice/"}}}};
  const std::string recording = UtilEx::getDataPath() + "recording";
  UtilEx::writeText(recording, "voice");
  FakeBinder::Provide().answers["call_stop_media_record"] = recording;

  const auto page = New<Panel>();
  const auto add = [&](const char* name, Ref<XNode> node) {
    return page->node_t_list[name] = RenderUnit::Instance->AddUi(node);
  };
  add("inputText", XEditBox::create({200, 40}, ""));
  add("btnSend", XButton::create());
  const Node voice = add("btnVoice", XButton::create()).SetContentWH(100, 40).SetPosition(300, 300);
  const auto input = New<ChatInput>(*page);
  const auto touch = [&](XuiTouchEventType kind) {
    voice.As<XWidget>()->OnTouch({0, {300, 300}, {300, 300}}, kind);
  };
  input->SetChannel(CHANNEL_TYPE::WORLD);
  voice.SetVisible(true);  // only phones show it
  touch(XuiTouchEventType::Began);
  g.Advance(2);
  touch(XuiTouchEventType::Ended);
  ASSERT_FALSE(g.http.asked.empty());
  g.http.pages[g.http.asked.back().url] = "ok";
  input->SetChannel(CHANNEL_TYPE::GUILD);
  g.Advance(0.1);
  EXPECT_GT(Chat::GetChannelCdEndTime(CHANNEL_TYPE::WORLD), NOW_TIME);
  EXPECT_LT(Chat::GetChannelCdEndTime(CHANNEL_TYPE::GUILD), NOW_TIME);
}

}  // namespace
