/*
 * Drives the service window through both of its payouts. The first test plays a whole client
 * against the realm, from typed codes to the award for a suggestion. The second sets the web
 * replies itself to show that a suggestion without an answer claims nothing.
 */
#include "engine/io/codec.h"
#include "realm/bag.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"

namespace {

struct PTZSJourney : PlayedClient {
  int64_t Count(int item) { return ::Count(Server(), {{"type", 0}, {"id", item}}); }
};

TEST_F(PTZSJourney, ACodePaysOnceAndASuggestionReachesTheOperator) {
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
  Feature::OpenViewByDef("PTZS");

  // The unknown code gives nothing, the second pays once its blanks are removed, and its repeat
  // leaves the count at 1.
  for (const char* code : {"KEFU2025", "KEFU 2026 ", "KEFU2026"}) {
    Type("PTZS#Title", "editCode", code);
    Press("PTZS#Title", "btnDo");
    Wait(1);
    EXPECT_EQ(Count(9611), code != std::string("KEFU2025")) << code;
  }

  PressTab("PTZS#Suggest");
  Press("PTZS#Suggest", "btnDo");
  // The second text is 14 bytes long without its blank, so its Base64 ends with "=" and the
  // address needs escaping.
  for (const char* text : {"多些 活 动", "多些 活动?>"}) {
    Type("PTZSInput", "editText", text);
    Press("PTZSInput", "btnDo");
  }
  ASSERT_TRUE(Until([] { return Find("PTZS#Suggest", "imgFinish").IsVisible(); })) << logged;
  EXPECT_EQ(realm.web.CountRequests("game/msg"), 1) << "four characters are too few";
  EXPECT_TRUE(realm.web.Query("game/msg").ends_with("&content=" + UrlEncode(Base64Encode("多些活动?>"))))
      << realm.web.Query("game/msg");
  EXPECT_FALSE(Find("PTZS#Suggest", "btnDo").IsVisible());
  EXPECT_EQ(Count(568), 1);
}

TEST(PTZS, ClaimsNoAwardUnlessTheSuggestionWasReceived) {
  Game g({"PTZSCtrl"});
  g.UseRealm();
  g.Advance(1);
  EXPECT_EQ(g.Remind("PTZSSuggestRemind"), 1);
  // Returns whether the window is still open, which means that the text was refused.
  auto submit = [&](const char* url) {
    GLOBAL_CONFIG = {{"param_list", {{"suggest_base_url", url}}}};
    g.Open("PTZSInput");
    g.Click("editText");
    Engine::Get<TextInput>().Key(EditKey::SelectAll);
    Engine::Get<TextInput>().Commit("希望增加活动");
    g.Press("btnDo");
    return Feature::IsOpenByDef("PTZSInput");
  };
  EXPECT_TRUE(submit("")) << "no address to send it to";
  EXPECT_TRUE(g.http.asked.empty());
  // The first address has no page and the second an empty one: both get a request, neither leads
  // to a claim.
  g.http.pages["http://empty/game/msg"] = "";
  for (const char* url : {"http://away", "http://empty"}) EXPECT_FALSE(submit(url));
  EXPECT_EQ(g.http.asked.size(), 2);
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Activity2, 100), 0);
  EXPECT_EQ(g.Remind("PTZSSuggestRemind"), 1);
}

}  // namespace
