/*
 * Checks how NPC dialogs are read, stored and answered. Most tests use Hear to feed a raw server
 * message and then look at the stored dialog, the opened window or the bytes of the answer. The
 * last one lets the realm's Say build the message, so that both sides are held to the same layout.
 */
#include "game/cross_server/api.h"
#include "game/escort_camp/api.h"
#include "game/npc/api.h"
#include "realm/talk.h"
#include "tests/game.h"

namespace {

struct NpcTest : testing::Test {
  Game g{{"NPCCC"}};
  // Sends a dialog from NPC 7 and returns what was stored. The extras are appended as given, so
  // their types decide how many bytes each one takes.
  template <class... F>
  Value Hear(NPC_DIALOG_TYPE kind, const std::string& functions, const F&... extras) {
    g.Recv(ProtocolIDConst::NPC, 3, LL(7), UChar(kind), Str(functions), extras...);
    return NpcTalk::GetDataByType(kind);
  }
};

TEST_F(NpcTest, KeepsTheLastDialogOfEachKind) {
  const std::pair<const char*, std::string> lists[] = {{"a;b", "a,b"}, {"a;;b;", "a,,b"}, {"", ""}};
  for (const auto& [sent, kept] : lists) {
    std::vector<std::string> functions;
    for (const Value& function : Hear(NPC_DIALOG_TYPE::COMMON, sent)[2]) functions.push_back(function.Str());
    EXPECT_EQ(Join(functions, ","), kept);
  }
  // 3000000000 doesn't fit a signed 32-bit number, so the sum shows that the extra values are read
  // as unsigned.
  const Value doctor = Hear(NPC_DIALOG_TYPE::DOCTOR, "heal", UInt(3000000000), UInt(20));
  EXPECT_EQ(doctor[3].Int() + doctor[4].Int(), 3000000020);
  EXPECT_EQ(NpcTalk::GetDataByType(NPC_DIALOG_TYPE::COMMON)[1].Int(), 7) << "another kind is untouched";
}

TEST_F(NpcTest, AnswersOnlyAfterADialog) {
  NpcTalk::Answer(NPC_DIALOG_TYPE::ENTRANCE, 3);
  // No dialog has been heard yet, so the answer must be dropped.
  EXPECT_EQ(g.SentCount(0, 5), 0);
  Hear(NPC_DIALOG_TYPE::ENTRANCE, "enter;leave", Char(1));
  NpcTalk::Answer(NPC_DIALOG_TYPE::ENTRANCE, 3);
  EXPECT_EQ(g.Sent(0, 5), Body(LL(7), Str("enter,3")));
  NpcTalk::Answer(NPC_DIALOG_TYPE::ENTRANCE, 0);
  EXPECT_EQ(g.Sent(0, 5), Body(LL(7), Str("enter")));
}

// Each kind opens its window or calls a feature. Windows without a class stay closed.
TEST_F(NpcTest, ReadsAllFieldsOfEachKind) {
  int waits = 0, carts = 0;
  g.Stub(CrossServer::SetWZEnterCD, [&](int seconds) { waits = seconds; });
  g.Stub(EscortCamp::HandCar, [&] { ++carts; });
  // No extras, one byte, or two integers. The bool `has_byte` picks between the first two as index
  // 0 or 1, and DOCTOR takes the third.
  const Body extras[] = {Body(), Body(Char(5)), Body(UInt(1), UInt(2))};
  for (int kind = 1; kind <= int(NPC_DIALOG_TYPE::WILD_BOSS); ++kind) {
    using enum NPC_DIALOG_TYPE;
    const auto type = NPC_DIALOG_TYPE(kind);
    const bool has_byte = type == BA_ZHEN_NEXT || type == ENTRANCE || type == WANG_ZHE ||
                          type == TERRITORY_BOSS || type == WILD_BOSS;
    Hear(type, "go", extras[type == DOCTOR ? 2 : has_byte]);
    EXPECT_EQ(g.Faults(), "") << "kind " << kind;
  }
  // 5 is the byte sent with WANG_ZHE; the one cart comes from ESCORT_CAMP_END. Each function must
  // run for its own kind only.
  EXPECT_EQ(std::pair(waits, carts), std::pair(5, 1));
}

TEST_F(NpcTest, NpcsThatOnlyLeadOnHaveATextAndAButton) {
  using enum NPC_DIALOG_TYPE;
  for (auto kind : {BOSS_SECRET, SHEN_WEI, SHEN_WEI_NEXT, HANG_HUI, BA_ZHEN, BA_ZHEN_NEXT, XIAN_ZONG}) {
    // BA_ZHEN_NEXT carries an extra byte in its message, the other kinds here carry none.
    kind == BA_ZHEN_NEXT ? Hear(kind, "go", Char(5)) : Hear(kind, "go");
    g.Advance(0.5);
    EXPECT_NE(g.Text("richDesc"), "");
    // Forgets earlier messages, so that what is compared below comes from the button.
    g.net.sent.clear();
    g.Press("btnDo");
    EXPECT_EQ(g.Sent(0, 5), Body(LL(7), Str("go"))) << int(kind);
  }
}

TEST_F(NpcTest, TheServerSendsTheExtraValuesOfADialog) {
  Player& player = g.UseRealm();
  const Creature doctor{.id = 9};
  Say(player, doctor, NPC_DIALOG_TYPE::DOCTOR, "heal;leave", {2000, 20});
  const Value dialog = NpcTalk::GetDataByType(NPC_DIALOG_TYPE::DOCTOR);
  // The two functions stay together in one list at index 2, and the extras 2000 and 20 follow at 3
  // and 4.
  EXPECT_EQ(dialog[2].Count(), 2u);
  EXPECT_EQ(std::pair(dialog[3].Int(), dialog[4].Int()), std::pair(int64_t(2000), int64_t(20)));
}

}  // namespace
