// Sends messages to the players whom the channel reaches. Townsfolk chat, too, and answer the player.
#include <algorithm>
#include <map>
#include <random>

#include "core/game_math.h"
#include "core/global_func.h"
#include "core/require.h"
#include "game/chat/api.h"
#include "game/chat/types.h"
#include "net/messages/system_9.h"
#include "realm/calendar.h"
#include "realm/cross.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

struct Answer {
  double wait;  // seconds
  int channel;
  // Only the id is kept, since the person is looked up again when the answer is due.
  int64_t from;
  std::string text;
};
struct Phrases {
  std::vector<std::string> all;  // shuffled once, so that none is repeated before all were said
  size_t next = 0;
};
// Kept for each player: the answers still to come, and whether the welcome was sent.
struct Talk {
  std::vector<Answer> answers;
  bool is_greeted = false;
};
struct TownTalk {                        // of the server
  double silence = 0;                    // seconds since a townsman last spoke unasked
  std::map<std::string, Phrases> kinds;  // rows of RealmTalk
};

// Fills the fields that channel messages and private ones have in common. Say adds those that only
// a channel message gets.
template <class Msg>
Msg Speak(const Person& who, const std::string& text) {
  Msg msg;
  msg.role_id = who.id;
  msg.name = who.name;
  msg.content = text;
  msg.sex = int(who.Attr(ACTOR_SEX));
  msg.circle = int(who.Attr(ACTOR_CIRCLE));
  msg.vip = int(who.Attr(ACTOR_VIP_GRADE));
  msg.job = int(who.Attr(ACTOR_PROF));
  msg.signs.nobility_level = int(who.Attr(ACTOR_NOBILITY_LEVEL));
  return msg;
}

SCChatMsg Say(const Person& who, int channel, const std::string& text) {
  auto msg = Speak<SCChatMsg>(who, text);
  msg.channel_type = channel;
  msg.guildName = who.guild;
  msg.guild_pos = who.GetPosition();
  msg.level = int(who.Attr(CREATURE_LEVEL));
  return msg;
}

// Whether the other player gets a message of this channel. A distance of exactly 20 still counts
// as near. Team and guild ids must be above 0, or players without a team would hear each other, as
// their ids are equal, too. Channels not named here reach everyone.
bool Hears(Player& speaker, Player& other, int channel) {
  constexpr int kEarshot = 20;  // tiles
  const Spot here = speaker.Get<Spot>(), there = other.Get<Spot>();
  switch (channel) {
    case CHANNEL_TYPE::NEAR:
      return here.scene_id == there.scene_id && Distance(here.at, there.at) <= kEarshot;
    case CHANNEL_TYPE::SCENE: return here.scene_id == there.scene_id;
    case CHANNEL_TYPE::TEAM:
      return speaker.attrs[ACTOR_TEAM_ID] > 0 && speaker.attrs[ACTOR_TEAM_ID] == other.attrs[ACTOR_TEAM_ID];
    case CHANNEL_TYPE::GUILD:
      return speaker.attrs[ACTOR_GUILD_ID] > 0 &&
             speaker.attrs[ACTOR_GUILD_ID] == other.attrs[ACTOR_GUILD_ID];
    default: return true;
  }
}

// The message is taken by value because the camp is set according to the receiver's scene, so one
// message can differ between its receivers.
void Tell(Player& player, SCChatMsg msg) {
  if (IsCross(player.Get<Spot>().scene_id)) msg.camp = GetCamp(msg.role_id);  // as above the heads there
  player.Send(msg);
}

// The speaker gets the message, too: his client doesn't add an allowed text itself, but waits for
// this one.
void Spread(Player& speaker, const SCChatMsg& msg) {
  Tell(speaker, msg);
  for (Player* other : People::Others(speaker))
    if (Hears(speaker, *other, msg.channel_type)) Tell(*other, msg);
}

// The list must not be empty, as there would be no last index to draw from.
template <class T>
const T& Pick(const std::vector<T>& list) {
  return list[size_t(GameMath::Rand(0, int(list.size()) - 1))];
}

// Empty if the table has none.
std::string PickPhrase(Server& server, const char* kind) {
  // The phrases are loaded and shuffled at the first request for their kind, and belong to the
  // server, so all players draw from the same row. With three phrases the places are 0, 1, 2, then
  // 0 again, in the same order as before.
  auto& [all, next] = server.Get<TownTalk>().kinds[kind];
  if (all.empty()) {
    for (const Value& phrase : Cfg("RealmTalk")[kind]) all.push_back(phrase.Str());
    std::ranges::shuffle(all, std::mt19937(uint32_t(GameMath::Rand(0, 1 << 30))));
  }
  return all.empty() ? "" : all[next++ % all.size()];
}

std::vector<Person*> Townsfolk(Server& server) {
  std::vector<Person*> townsfolk = People::All(server);
  // Works on the returned list, so people themselves are not removed.
  std::erase_if(townsfolk, [](const Person* who) { return !who->is_townsman; });
  return townsfolk;
}

void LetAnswer(Player& player, int channel, const Person& from) {
  // Between 1.5 and 3.5 seconds, in steps of a tenth: a draw of 10 gives 2.5. Update counts it
  // down.
  const double wait = 1.5 + GameMath::Rand(0, 20) / 10.;
  const std::string phrase = PickPhrase(player, "answers");
  if (!phrase.empty()) player.Get<Talk>().answers.push_back({wait, channel, from.id, phrase});
}

// Only townsmen of the player's guild can answer; if it has none, nobody does.
void LetGuildAnswer(Player& player) {
  std::vector<Person*> members = People::InGuild(player, int64_t(player.attrs[ACTOR_GUILD_ID]));
  std::erase_if(members, [](const Person* who) { return !who->is_townsman; });
  if (!members.empty()) LetAnswer(player, CHANNEL_TYPE::GUILD, *Pick(members));
}

void OnSay(Player& player, CSChatMsg& request) {
  const Person* me = People::Find(player, player.role_id);
  const int channel = request.channel_type;
  // Dropped without a notice. The client refuses empty texts before sending, and players can't
  // speak in the system channel.
  if (!me || std::string(request.content).empty() || channel == CHANNEL_TYPE::SYSTEM) return;
  SCChatMsg msg = Say(*me, channel, request.content);
  msg.content_type = request.content_type;
  Spread(player, msg);
  // Stored after the message was spread, and in the same place as the last whisper, so it holds
  // whichever came last.
  player.Get<LastWords>().text = request.content;
  if (channel == CHANNEL_TYPE::WORLD || channel == CHANNEL_TYPE::NEAR)
    LetAnswer(player, channel, *Pick(Townsfolk(player)));
  if (channel == CHANNEL_TYPE::GUILD) LetGuildAnswer(player);
}

// A townsman answers later through the queue, a player in the game gets the message at once, and
// one who is away finds a text among his letters. Other kinds can't be left as letters, so the
// writer gets a notice. He gets no copy of what he wrote, because his client has already added it.
void OnWhisper(Player& player, CSPrivateChat& request) {
  const Person* me = People::Find(player, player.role_id);
  Person* other = People::FindNamed(player, request.name);
  if (!me || !other || other == me) return;
  player.Get<LastWords>().text = request.content;
  if (other->is_townsman) return LetAnswer(player, CHANNEL_TYPE::PRIVATE, *other);
  if (!other->player) {
    if (request.content_type != int(CHAT_CONTENT_TYPE::TEXT)) return Notice(player, other->name + "不在线");
    return other->Get<LettersLeft>().all.push_back(
        {me->id, request.content, player.Get<ServerCalendar>().Now()});
  }
  auto msg = Speak<SCPrivateChat>(*me, request.content);
  msg.content_type = request.content_type;
  other->player->Send(msg);
}

constexpr double kSilence = 60;

void BreakSilence(Server& server, double elapsed) {
  double& silence = server.Get<TownTalk>().silence;
  // Must exceed 60 seconds. What players say doesn't reset the count, and neither do answers to
  // them.
  if ((silence += elapsed) <= kSilence) return;
  // Reset before the phrase is drawn, so with an empty table the next try comes after another full
  // silence and not at each update.
  silence = 0;
  const std::string phrase = PickPhrase(server, "phrases");
  if (phrase.empty()) return;
  const SCChatMsg msg = Say(*Pick(Townsfolk(server)), CHANNEL_TYPE::WORLD, phrase);
  for (Player* player : People::InGame(server)) Tell(*player, msg);
}

// Counts down the player's answers and speaks those that are due. A wait of 2 seconds with updates
// of half a second is over at the fourth.
void Update(Player& player, double elapsed) {
  std::vector<Answer>& answers = player.Get<Talk>().answers;
  for (Answer& answer : answers) answer.wait -= elapsed;
  for (const Answer& answer : answers) {
    const Person* who = answer.wait <= 0 ? People::Find(player, answer.from) : nullptr;
    if (!who) continue;
    if (answer.channel == CHANNEL_TYPE::PRIVATE)
      player.Send(Speak<SCPrivateChat>(*who, answer.text));
    else
      Spread(player, Say(*who, answer.channel, answer.text));
  }
  // Removed after the loop, which still refers to them. Due answers go even if their speaker was
  // no longer found, or they would be tried at each update.
  std::erase_if(answers, [](const Answer& answer) { return answer.wait <= 0; });
}

// Once, as roles also enter after a restart or a change of servers.
void Greet(Player& player) {
  // Sets the mark and reads the old one in a single step; whoever had it already gets no second
  // welcome.
  if (std::exchange(player.Get<Talk>().is_greeted, true)) return;
  SCSystemMsg welcome;
  welcome.tips_type = tagTipmsgType::ttChatWindow;
  welcome.content = "欢迎来到落霞镇，祝少侠游戏愉快！";
  player.Send(welcome);
  // The silence belongs to the whole server, so each first welcome sets it to 59 for everyone, and
  // the phrase that follows is heard by all players in the game.
  player.server->Get<TownTalk>().silence = kSilence - 1;  // a townsman speaks in a second
}

// Connects the functions to the server: one at entering, two for the requests of players, and two
// for time, of which BreakSilence runs for the server and Update for a player.
const Answers answers =
    Answers().Enter(&Greet).On(&OnSay).On(&OnWhisper).UpdateAll(&BreakSilence).Update(&Update);

}  // namespace
