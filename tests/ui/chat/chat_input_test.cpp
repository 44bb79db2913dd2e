/*
 * Holds the voice button of a ChatInput and counts the HTTP requests that follow as uploads. The
 * fixture supplies what a recording needs: a page with the nodes, an upload address and a file
 * that the fake binder names as the result. The tests change the channel or recipient between the
 * steps.
 */
#include "ui/chat/chat_input.h"

#include "core/process.h"
#include "engine/io/files.h"
#include "engine/text/edit_box.h"
#include "engine/widgets/button.h"
#include "tests/engine/fake_binder.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

struct VoiceTest : testing::Test {
  Game g{{"ChatCtrl"}};
  const Own<Panel> page = New<Panel>();
  Own<ChatInput> input;
  Node voice;

  VoiceTest() {
    g.Role(OBJ_ATTR::CREATURE_LEVEL, 100);
    GLOBAL_CONFIG = {{"param_list", {{"voice_url", "http://voice/"}}}};
    const std::string recording = UtilEx::getDataPath() + "recording";
    UtilEx::writeText(recording, "voice");
    FakeBinder::Provide().answers["call_stop_media_record"] = recording;
    const auto add = [&](const char* name, Ref<XNode> node) {
      return page->node_t_list[name] = RenderUnit::Instance->AddUi(node);
    };
    add("inputText", XEditBox::create({200, 40}, ""));
    add("btnSend", XButton::create());
    voice = add("btnVoice", XButton::create()).SetContentWH(100, 40).SetPosition(300, 300);
    input = New<ChatInput>(*page);
  }
  // Holds the button for two seconds. Returns the number of uploads.
  size_t Speak(const std::function<void()>& meanwhile = [] {}) {
    // Counts the difference, so earlier recordings in the same test do not matter.
    const size_t before = g.http.asked.size();
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended}) {
      voice.As<XWidget>()->OnTouch({0, {300, 300}, {300, 300}}, kind);
      // The callback runs while the button is still held, before the Ended event.
      if (kind == XuiTouchEventType::Began) g.Advance(2), meanwhile();
    }
    return g.http.asked.size() - before;
  }
};

// The player may turn to another channel while the recording is uploaded.
TEST_F(VoiceTest, ARecordingStartsTheCooldownOfItsOwnChannel) {
  input->SetChannel(CHANNEL_TYPE::WORLD);
  ASSERT_EQ(Speak(), 1u);
  // The address is known only after the request, so the answer is set here; the channel then
  // changes before Advance lets the answer arrive.
  g.http.pages[g.http.asked.back().url] = "ok";
  input->SetChannel(CHANNEL_TYPE::GUILD);
  g.Advance(0.1);
  EXPECT_GT(Chat::GetChannelCdEndTime(CHANNEL_TYPE::WORLD), NOW_TIME);
  EXPECT_LT(Chat::GetChannelCdEndTime(CHANNEL_TYPE::GUILD), NOW_TIME);
}

TEST_F(VoiceTest, ALetterNeedsARecipientWhoStaysTheSame) {
  input->SetTarget(0, "");
  EXPECT_EQ(Speak(), 0u);
  input->SetTarget(7, "甲");
  EXPECT_EQ(Speak([this] { input->SetTarget(8, "乙"); }), 0u);
  // The recipient is already 8 from the line above, so setting 8 again is no change and the
  // recording is sent.
  EXPECT_EQ(Speak([this] { input->SetTarget(8, "乙"); }), 1u)
      << "news on the friend page choose him once more";
}

}  // namespace
