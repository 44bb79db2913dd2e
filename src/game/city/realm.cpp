// The royal city at the local server: the townsfolk of one guild hold it, and those of the group another.
#include "core/require.h"
#include "game/city/siege/siege.h"
#include "realm/bag.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr size_t kOfficers = 5;

// Those of its guild first.
std::vector<const Person*> GetOfficers(Player& player, const std::string& guild) {
  std::vector<const Person*> officers;
  for (const Person* who : People::All(player))
    if (who->is_townsman) officers.push_back(who);
  std::ranges::stable_partition(officers, [&](const Person* who) { return who->guild == guild; });
  officers.resize(std::min(officers.size(), kOfficers - 1));  // a post is vacant
  return officers;
}

void TellOwner(Player& player, MsgReader&) {
  const std::string& guild = player.server->Get<CityOwner>().guild;
  Body list;
  const auto officers = GetOfficers(player, guild);
  for (size_t post = 0; post < kOfficers; ++post)
    list.Add(post < officers.size() ? Body(Int(officers[post]->id), Str(officers[post]->name))
                                    : Body(Int(0), Str("")));
  player.Send(51, Str(guild), list);
}

void TellGroupOwner(Player& player, MsgReader&) {
  Body list;
  const char* const names[] = {"s3.剑无痕", "s3.云中鹤", "s3.慕容雪"};
  int look = 0;
  for (const char* name : names) {
    ++look;
    list.Add(Body(UChar(look), Str(name), Int(look), Int(look), Int(0)));
  }
  player.Send(15, Str("s3.凌云阁"), UChar(look), list);
}

const Answers own = Answers(ProtocolIDConst::Guild)
                        .Enter([](Player& player) {
                          if (!player.attrs[ACTOR_JUNGONG]) player.SetAttr(ACTOR_JUNGONG, 500);
                        })
                        .On(50, [](Player& player, MsgReader&) { player.Send(50, UChar(0)); })
                        .On(104, &TellOwner)
                        .Empty("CityShopCross#Shop");  // it opens with the third merge
const Answers of_group = Answers(ProtocolIDConst::CrossServer).On(9, &TellGroupOwner);

}  // namespace
