// Dialogs, answered by touches.
#include "ui/notice/alert.h"

#include "core/main_prober.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "engine/text/rich_text.h"
#include "engine/widgets/button.h"
#include "game/chongzhi/api.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

// A feature with two dialogs. It makes the functions that show them public, so that tests can call
// them from outside.
struct Asker : Feature {
  Own<Alert> alert, other;
  std::string told;
  bool lets_close = true;
  // The result decides whether the dialog closes: with false it stays open after the press.
  bool OnSure(bool ticked) {
    told += ticked ? "sure! " : "sure ";
    return lets_close;
  }
  using Feature::ShowCharge, Feature::ShowCommon, Feature::ShowJustSure;
};

struct AlertTest : testing::Test {
  Game g;
  Own<Asker> asker = New<Asker>();
  // These two refer to members of the asker and end with it.
  Own<Alert>& alert = asker->alert;
  std::string& told = asker->told;
  auto Sure() {
    return [asker = asker.get()](bool ticked) { return asker->OnSure(ticked); };
  }
  void Say(const std::string& word) { told += word + " "; }
};

TEST_F(AlertTest, CallsTheFunctionOfTheChosenButton) {
  asker->ShowCommon(alert, "重置?", Sure(), {}, "重置", "", [this] { Say("cancel"); });
  alert->SetCloseFunc([this] { Say("close"); });
  EXPECT_EQ(g.Dialog().Text(), "重置?");
  EXPECT_EQ(alert->GetOkBtn().GetText(), "重置");
  asker->lets_close = false;
  // The answer is refused, so "sure" is noted but the dialog stays.
  g.Dialog().Ok();
  EXPECT_TRUE(g.HasDialog());
  alert->CloseHelper();  // as the close button does, after a refused answer
  EXPECT_FALSE(g.HasDialog());
  EXPECT_EQ(told, "sure close ");

  alert->Open();
  // The functions given before are still in place. Cancel calls its own function and not the one
  // for closing: the "close" that follows in `told` comes from the three seconds running out.
  g.Dialog().Cancel();
  EXPECT_FALSE(g.HasDialog());
  alert->SetAutoCloseTime(3);
  alert->Open();
  g.Advance(2.9);
  EXPECT_TRUE(g.HasDialog());
  g.Advance(0.2);
  EXPECT_FALSE(g.HasDialog());
  EXPECT_EQ(told, "sure close cancel close ");

  alert->SetAutoCloseTime(0);
  // The next Open has to build the nodes anew and still know the question and its functions.
  g.Advance(ViewCacheTime::NORMAL + 1);  // its nodes are released
  alert->Open();
  asker->lets_close = true;
  g.Dialog().Ok();
  EXPECT_EQ(told, "sure close cancel close sure ");
}

TEST_F(AlertTest, LongTextsStayInTheirPlace) {
  std::string text;
  // A thousand characters, far more than the dialog holds.
  for (int i = 0; i < 200; ++i) text += "是否继续？";
  asker->ShowCommon(alert, text, Sure());
  alert->SetAdditionStr("材料不足");
  auto& rich = *alert->N("rich_dialog").As<XRichText>();
  // The text with 35 points more has to fit the height of phPos. What does not fit is cut and
  // marked with an ellipsis.
  EXPECT_LE(rich.getLayoutSize().height + 35, alert->Ph("phPos").h);
  EXPECT_TRUE(g.Dialog().Text().ends_with("…"));
}

// The answer opens the same dialog, whose functions it replaces while one of them still runs.
TEST_F(AlertTest, AnAnswerMayAskAgain) {
  auto then = [this](const char* question) {
    // The word is too long for the buffer inside std::string, so it lies on the heap. If the
    // running function were destroyed when it is replaced, its memory would be gone.
    return [this, question, word = std::string(100, '.')] {
      asker->ShowCommon(alert, question, Sure());
      alert->SetCloseFunc(nullptr);
      // Comes last on purpose: it reads a captured value after both functions of the dialog have
      // been replaced.
      Say(word);
    };
  };
  const std::string word = std::string(100, '.') + " ";
  // Sure, cancel and close are each taken once to ask again, which is why the word is expected
  // three times.
  auto ask = [&] { asker->ShowCommon(alert, "一?", then("二?"), {}, "", "", then("三?")); };
  ask();
  g.Dialog().Ok();
  EXPECT_EQ(g.Dialog().Text(), "二?");
  ask();
  g.Dialog().Cancel();
  EXPECT_EQ(g.Dialog().Text(), "三?");
  alert->SetCloseFunc(then("四?"));
  alert->CloseHelper();
  EXPECT_EQ(g.Dialog().Text(), "四?");
  EXPECT_EQ(told, word + word + word);
  // A question that has just replaced another takes no yes at once.
  g.Advance(0.3);
  g.Dialog().Ok();
  EXPECT_FALSE(g.HasDialog());
  EXPECT_EQ(told, word + word + word + "sure ");
}

// Another feature's question appears just when the player confirms the first one.
TEST_F(AlertTest, TakesNoYesBeforeItCanBeRead) {
  // Touches the place of the first dialog's button directly, so that the press goes to whatever
  // lies there, as with a real finger.
  auto press_yes = [this] {
    auto& router = Engine::Get<TouchRouter>();
    const Node ok = alert->GetOkBtn();
    const Point at = ok.As()->convertToWorldSpace({20, 20});
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended}) router.Handle(kind, 0, at);
  };
  asker->ShowCommon(alert, "重置?", Sure());
  g.Advance(2);
  asker->ShowCommon(asker->other, "召唤你，前往?", [this] { Say("went"); });
  g.Advance(0.1);
  // The second question has been open for 0.1 seconds, so the yes goes to the first. After 0.6
  // seconds more, the same press answers the second.
  press_yes();
  EXPECT_EQ(told, "sure ") << "that is what he has read";
  g.Advance(0.6);
  press_yes();
  EXPECT_EQ(told, "sure went ");

  asker->ShowCommon(alert, "重置?", Sure());
  g.Advance(2);
  asker->ShowCommon(alert, "解散?", [this] { Say("left"); });  // in the dialog that is open
  // Here the question changed within the open dialog, and the press is dropped: neither function
  // is called.
  press_yes();
  EXPECT_EQ(told, "sure went ");
}

// It opens under the finger.
TEST_F(AlertTest, TappingOnDoesNotConfirmIt) {
  asker->ShowCommon(alert, "改名?", Sure());
  g.Advance(0.5);
  // The dialog is opened once just to learn where its button lies. The rename button is then put
  // there, so that tapping on would hit it.
  const Point at = alert->GetOkBtn().As()->convertToWorldSpace({20, 20});
  g.Dialog().Cancel();
  g.Advance(0.5);
  const Node rename = RenderUnit::Instance->AddUi(XButton::create()).SetContentWH(80, 40);
  rename.SetPosition(at.x, at.y).AddClickEventListener(
      asker->Tie([this] { asker->ShowCommon(alert, "改名?", Sure()); }));
  g.Advance(1);
  // The first tap opens the dialog and the other four land on its button. Each comes 0.4 seconds
  // after the one before and does not count. The tap after the loop comes after a pause of 0.6
  // seconds and does.
  for (int i = 0; i < 5; ++i) g.Tap(rename), g.Advance(0.4);
  EXPECT_TRUE(g.HasDialog());
  EXPECT_EQ(told, "");
  g.Advance(0.2);
  g.Tap(rename);
  EXPECT_EQ(told, "sure ");
}

TEST_F(AlertTest, DoesNotAskAgainAfterTheBoxIsTicked) {
  asker->ShowCommon(alert, "押镖?", Sure(), Alert::Escort);
  g.Dialog().Tick();
  // A tick followed by cancel is not remembered: the same question is asked again below.
  g.Dialog().Cancel();
  asker->ShowCommon(alert, "押镖?", Sure(), Alert::Escort);
  g.Advance(0.3);
  g.Dialog().Tick();
  g.Dialog().Ok();
  EXPECT_EQ(told, "sure! ");
  // The tick now holds for this kind of question in the other dialog too. The function is called
  // at once as if ticked, and no dialog is returned.
  EXPECT_FALSE(asker->ShowCommon(asker->other, "押镖?", Sure(), Alert::Escort));
  EXPECT_EQ(told, "sure! sure! ");

  // Another question in the same dialog. With ThisDialog, other dialogs still ask it.
  EXPECT_TRUE(asker->ShowCommon(alert, "销毁?", Sure(), Alert::ThisDialog));
  g.Advance(0.3);
  g.Dialog().Tick();
  g.Dialog().Ok();
  // Opening it again also answers at once, without showing it: one "sure! " is from the press and
  // one from here.
  alert->Open();
  EXPECT_FALSE(g.HasDialog());
  EXPECT_EQ(told, "sure! sure! sure! sure! ");
  EXPECT_TRUE(asker->ShowCommon(asker->other, "销毁?", Sure(), Alert::ThisDialog));
}

TEST_F(AlertTest, AsksQuestionsWithoutABoxAgain) {
  asker->ShowCommon(alert, "刷新?", Sure(), Alert::ThisDialog);
  g.Dialog().Tick();
  g.Dialog().Ok();
  // The tick belongs to the question before. This one has no box, so it is asked although the
  // dialog is the same.
  asker->ShowCommon(alert, "销毁?", Sure());
  EXPECT_EQ(told, "sure! ");
  EXPECT_FALSE(alert->N("layout_nolonger_tips").IsVisible());
  g.Advance(0.3);
  g.Dialog().Ok();
  EXPECT_EQ(told, "sure! sure ");
  asker->ShowCharge(alert);
  EXPECT_TRUE(g.HasDialog());
  // The first question is still remembered after two others in the same dialog. Unlike with Escort
  // above, the dialog is returned, but closed.
  EXPECT_FALSE(asker->ShowCommon(alert, "刷新?", Sure(), Alert::ThisDialog)->IsOpen());
  EXPECT_EQ(told, "sure! sure sure! ");
}

TEST_F(AlertTest, OffersToRecharge) {
  std::string gone;
  g.Stub(Chongzhi::GoToRechargeView,
         [&](bool skip_token, const std::string&, bool) { gone += skip_token ? "money" : "token"; });
  asker->ShowCharge(alert);
  EXPECT_EQ(g.Dialog().Text(), "钻石不足，是否前往充值？");
  g.Dialog().Ok();
  EXPECT_EQ(gone, "money");
  // In this mode there is no offer: nothing opens and no dialog is returned.
  IS_AUDIT_VERSION = true;
  EXPECT_FALSE(asker->ShowCharge(alert));
  EXPECT_FALSE(g.HasDialog());
}

TEST_F(AlertTest, StartsTheClientAgainAfterAnError) {
  MainProber::ShowErrorAlert();
  g.Advance(3.1);
  // Called 3.1 seconds into the countdown, which then stands at 7. Once it has run out, the next
  // frame asks for a restart.
  MainProber::ShowErrorAlert();
  EXPECT_EQ(g.Dialog().root["btn_OK"].GetText(), "重新登录(7)");
  auto& app = Engine::Get<App>();
  EXPECT_EQ(app.RunFrame(0), App::Next::Frame);
  g.Advance(7);
  EXPECT_EQ(app.RunFrame(0), App::Next::Restart);
}

TEST_F(AlertTest, EndsWithItsOwner) {
  // The function deletes the owner of the dialog while the dialog is still handling the press.
  asker->ShowJustSure(alert, "结束", [this] { asker->DeleteMe(); });
  EXPECT_FALSE(alert->N("btn_cancel").IsVisible());
  g.Dialog().Ok();
  g.Advance(0.1);
  EXPECT_FALSE(g.HasDialog());
}

}  // namespace
