#include "core/require.h"
#include "game/nobility/api.h"
#include "game/vip/api.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/claims.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kPeriod = 1;             // that runs here, always
constexpr uint32_t kWeek = 7 * 86400;  // seconds that the client counts down

Value GetLayers() { return Cfg("GodDomainCfg")["allActivity"][kPeriod]["allGrade"]; }
Value GetLevel(const Value& layer) { return layer["needLev"]["lebvel"]; }

const BossLine nobles{
    {.sys_id = ProtocolIDConst::Misc2,
     .enter = 71,
     .enter_form = "L",
     .list = 75,
     .query = 72,
     .list_form = "L*mt",
     .update = 76,
     .update_form = "Lm_t",
     .layers = [](Player&) { return GetLayers(); },
     .stock = [](Player& player, const Value& layer) { return CombineRow(player, layer["combineslist"]); },
     .can =
         [](Player& player, const Value& layer) {
           return GetNobility(player) >= GetLevel(layer).Int() ||
                  (layer == GetLayers()[1] && HasOpenVipQuest(player, VipQuest::DominionBoss));
         },
     .points = ACTOR_DOMINION_POWER,
     .entered = [](Player& player, int layer, int) { player.Send(78, UChar(layer)); }}};

// How far the treasures are the client knows.
const BossLine treasures{{.sys_id = ProtocolIDConst::Misc2,
                          .enter = 156,
                          .enter_form = "L",
                          .list = 188,
                          .query = 157,
                          .list_form = "L*mtc",
                          .update = 189,
                          .update_form = "Lmtc",
                          .layers =
                              [](Player&) {
                                return Require(
                                    "scripts/config/server/config/JewelPavilion/CrossGod1")[1]["allGrade"];
                              },
                          .points = ACTOR_DOMINION_POWER,
                          .tombs = true,
                          .entered = [](Player& player, int layer, int) { player.Send(187, UChar(layer)); }}};

void TellPeriod(Player& player) { player.Send(190, UChar(kPeriod), UInt(kWeek)); }

void CallBack(Player& player, MsgReader& in) {
  in.UChar();  // the layer, which the monster tells too
  treasures.Revive(player, in.UShort(), Cfg("CrossGodDomainCfg")["reliveConsumes"]);
}

const Answers answers = Answers(ProtocolIDConst::Misc2)
                            .On(158, [](Player& player, MsgReader&) { TellPeriod(player); })
                            .On(198, &CallBack);
const Answers period = Answers(ProtocolIDConst::Misc).Enter([](Player& player) {
  player.Send(183, UChar(kPeriod), UInt(kWeek));
});

}  // namespace
