// The royal city at the local server. At first a guild of townsfolk owns it; the group's city belongs to a
// guild of another server.
#include "core/require.h"
#include "game/city/commands.h"
#include "game/city/siege/siege.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;
using namespace CityCmd;

namespace {

struct TitleCheck {
  double rest = 0;  // seconds until the server looks again
};

// The highest members of the guild. If all are townsfolk, others of the town fill up the posts, except for
// the last one.
std::vector<const Person*> GetOfficers(Player& player, const std::string& guild) {
  if (guild.empty()) return {};
  const std::vector<Person*> all = People::All(player);
  std::vector<const Person*> officers;
  std::ranges::copy_if(all, std::back_inserter(officers),
                       [&](const Person* who) { return who->guild == guild; });
  std::ranges::stable_sort(officers, std::greater(), &Person::GetPosition);
  if (std::ranges::all_of(officers, &Person::is_townsman))
    for (const Person* who : all)
      if (who->is_townsman && who->guild != guild && officers.size() < Owner::kPosts - 1)
        officers.push_back(who);
  officers.resize(std::min(officers.size(), Owner::kPosts));
  return officers;
}

void TellOwner(Player& player) {
  Owner owner{.guild = player.server->Get<CityOwner>().guild};
  size_t post = 0;
  for (const Person* who : GetOfficers(player, owner.guild))
    owner.officers[post++] = {RoleId(who->id), who->name};
  player.Send(kOwner, owner);
}

void TellGroupOwner(Player& player) {
  Lot<GroupOfficer> officers;
  for (const char* name : {"s3.剑无痕", "s3.云中鹤", "s3.慕容雪"}) {
    const int post = int(officers.Count()) + 1;  // also makes each look different
    officers.Push({.post = UChar(post), .name = name, .body = Int(post), .weapon = Int(post)});
  }
  player.Send(kGroupOwner, "s3.凌云阁", officers);
}

// The leader of the guild that holds the city bears its title.
void Crown(Player& player, double elapsed) {
  constexpr double kEach = 10;
  double& rest = player.Get<TitleCheck>().rest;
  if ((rest -= elapsed) > 0) return;
  rest = kEach;
  const Person& me = People::Me(player);
  const bool is_master = me.GetPosition() == int(SOCIAL_MASK_DEF::GUILD_LEADER) &&
                         me.guild == player.server->Get<CityOwner>().guild;
  WorldEvents::TellDid(player, "title", int(Cfg("CLIENT_GAME_GLOBAL_CFG")["CityHegemonyTitle"].Int()),
                       is_master);
}

const Answers own = Answers()
                        .Enter([](Player& player) {
                          if (!player.attrs[ACTOR_JUNGONG]) player.SetAttr(ACTOR_JUNGONG, 500);
                        })
                        .Update(&Crown)
                        .On(kAskGroupState, [](Player& player) { player.Send(kGroupState, 0); })
                        .On(kAskOwner, &TellOwner)
                        .On(kAskGroupOwner, &TellGroupOwner)
                        .AllowEmpty("CityShopCross#Shop");  // it opens with the third merge
const WorldEvents news = WorldEvents().Renamed([](Player& player, const NewName& name) {
  if (name.is_guild) name.Replace(player.server->Get<CityOwner>().guild);
});

}  // namespace
