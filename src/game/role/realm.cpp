// At the local server: additional attributes, potions against the PK value, and new names for guilds.
#include "core/attribute_type.h"
#include "core/bit.h"
#include "core/require.h"
#include "game/role/commands.h"
#include "game/role/guild_rename.h"
#include "net/messages/system_0.h"
#include "realm/forge.h"
#include "realm/guild_names.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

// The base values of each role, by type of attribute. Equipment adds to them.
const std::map<int, int> kBase = {
    {GAME_ATTRIBUTE_TYPE::HIT_VALUE, 150},       {GAME_ATTRIBUTE_TYPE::DOG_VALUE, 120},
    {GAME_ATTRIBUTE_TYPE::CRITICAL_STRIKES, 80}, {GAME_ATTRIBUTE_TYPE::CRITICAL_POWER, 5000},
    {GAME_ATTRIBUTE_TYPE::TOUGHNESS, 60},        {GAME_ATTRIBUTE_TYPE::HP_RENEW, 20},
    {GAME_ATTRIBUTE_TYPE::MP_RENEW, 20}};

// The battle power that the player's client was last told of. It starts at 0, so the first power
// other than 0 is reported, too.
struct Power {
  double seen = 0;
};

// Renames the guild for all its members.
void RenameGuild(Player& player, CSGuildRename& request) {
  // Copies, not references: the loop below writes the new name into the player's own record as
  // well, and members after it must still be compared with the old name.
  const std::string name = request.name, before = People::Me(player).guild;
  const ItemPtr card = FindItem(player, request.item);
  const bool leads = People::Me(player).GetPosition() == int(SOCIAL_MASK_DEF::GUILD_LEADER);
  // A missing card or one of another type ends the request without a word. The refusals after it
  // send a notice, and none of them costs the card.
  if (!card || card->type != ItemKinds::itGuildRename) return;
  if (!leads) return Notice(player, "只有会长才能更改行会名字");
  if (!People::IsName(name)) return Notice(player, "不能使用这个名字");
  if (GuildNames::IsTaken(player, name)) return Notice(player, "已有同名的行会");
  // One card is taken only after every check has passed.
  ChangeCount(player, card, card->num - 1);
  for (Person* who : People::All(player))
    if (who->guild == before) who->guild = name, ShowNames(player, *who);
  // Passes both names on, for whatever else holds the guild by its name, such as the ownership of
  // the royal city.
  WorldEvents::TellRenamed(player, {before, name, true});
}

const Answers answers =
    Answers()
        .On(&RenameGuild)
        .On(RoleCmd::kAskSpecial,
            [](Player& player) {
              Lot<Int> values;
              for (const Value& row : Cfg("MAIN_SPECIAL_ATTR")) {
                const int type = int(row["attr"].Int());
                const auto base = kBase.find(type);
                // Types without an entry in kBase count from 0, so such a row shows the sum from
                // equipment alone.
                values.At(int(row["id"].Int())) =
                    int(GetAttrSum(player, type)) + (base == kBase.end() ? 0 : base->second);
              }
              player.Send(RoleCmd::kSpecial, values);
            })
        .On(RoleCmd::kForgive,
            [](Player& player, int count) {
              // A copy, because Set would otherwise write the multiplied count into the shared
              // configuration.
              Value price = Cfg("ReliveConfig")["consume"][1].Copy();
              price.Set("count", price["count"].Int() * count);
              // The count comes from the client. Zero or less must stop before Pay, which would
              // otherwise get a price of nothing or a negative one.
              if (count <= 0 || !Pay(player, price)) return;
              const double gone = count * Cfg("ReliveConfig")["delPkValue"].Num();
              // Stops at 0: with 100 points for each potion, 13 potions against 1250 leave 0, not
              // -50.
              player.SetAttr(OBJ_ATTR::ACTOR_PK_VALUE,
                             std::max(player.attrs[OBJ_ATTR::ACTOR_PK_VALUE] - gone, 0.));
            })
        .Update([](Player& player, double) {  // a change of these attributes changes the power, too
          const double power = player.attrs[OBJ_ATTR::ACTOR_BATTLE_POWER];
          // Compares and remembers in one step, so each new power is reported once and an
          // unchanged one sends nothing.
          if (std::exchange(player.Get<Power>().seen, power) != power) player.Send(RoleCmd::kSpecialChanged);
        });

}  // namespace
