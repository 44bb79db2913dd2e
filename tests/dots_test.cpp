// The results of red dots and conditions are kept, so features have to update them after each change. This test changes much, and then
// checks all of them anew: a different result means that an update is missing.
#include "boot/modules.h"
#include "core/global_events.h"
#include "core/require.h"
#include "core/util.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "net/messages/system_7.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"

using enum OBJ_ATTR::Key;

namespace {

struct Dots : testing::Test {
  Game g{AllModules().game};
  std::set<std::string> changed;
  Player* player = nullptr;

  Dots() {
    auto& dots = *RemindManager::Instance;
    dots.Bind(OtherEventType::REMIND_CAHANGE, [this](Name dot) { changed.insert(dot.Str()); });
    dots.Bind(OtherEventType::GAME_COND_CHANGE, [this](Name cond) { changed.insert(cond.Str()); });
    AskAll();
    player = &g.UseRealm();
    g.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
  }
  void AskAll() {
    GameCondMgr::Instance->CheckAllCond();
    RemindManager::Instance->CheckAll();
    g.Advance(0.01);  // conditions are reported a frame later
  }
  void ExpectAllToFollow(const char* what) {
    g.Advance(12);  // the client asks for the server's time every ten seconds
    changed.clear();
    AskAll();
    EXPECT_EQ(Join(changed, " "), "") << "after " << what;
  }
  void SetMoney(double amount) {
    for (int kind : {ACTOR_COIN_L, ACTOR_BIND_COIN_L, ACTOR_DIAMOND, ACTOR_BIND_DIAMOND})
      player->SetAttr(kind, amount);
  }
  void GiveAllItems() {
    player->Get<Bag>().cells = 5000;
    auto give = [this](const Value& id) { Give(*player, {{"type", 0}, {"id", id}, {"count", 30}}); };
    for (const auto& [key, row] : Cfg("RealmStartItems").Pairs()) {
      if (key.IsNumber()) give(key);
      for (const auto& [id, count] : row.Pairs())
        if (id.IsNumber()) give(id);
    }
  }
};

TEST_F(Dots, AreUpdatedAfterEachChange) {
  ExpectAllToFollow("the start");
  for (auto [attr, value] : {std::pair(CREATURE_LEVEL, 400), {ACTOR_CIRCLE, 15}, {ACTOR_VIP_GRADE, 12}}) {
    player->SetAttr(attr, value);
    ExpectAllToFollow("the role's rise");
  }
  for (int merges : {0, 1}) {
    g.Day(5, merges, merges);
    ExpectAllToFollow("a merge");
  }
  for (int days : {1, 30}) {
    player->Get<ServerCalendar>().ahead += days * 86400;
    ExpectAllToFollow("a new day");
  }
  player->Pay(5000, 0);
  ExpectAllToFollow("a payment");
  GiveAllItems();
  ExpectAllToFollow("new items");
  SCEquipList worn;
  worn.equip_list.push_back(MakeItem(*player, 104));
  g.Recv(worn);
  ExpectAllToFollow("the list of worn pieces");
  for (double money : {0., 1e9, 0.}) {
    SetMoney(money);
    ExpectAllToFollow("money comes and goes");
  }
  for (const ItemPtr& item : std::vector(player->Get<Bag>().items)) TakeOut(*player, item->series);
  ExpectAllToFollow("the loss of all items");
}

}  // namespace
