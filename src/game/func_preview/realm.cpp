// The award for reading the guide against fraud, once.
#include "core/require.h"
#include "net/misc_commands.h"
#include "realm/bag.h"

namespace {

// Kept with the player; true once the award was given.
struct Guide {
  bool is_read = false;
};

const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Send(MiscCmd::kCheatGuide, !player.Get<Guide>().is_read); })
        .On(MiscCmd::kClaimCheatGuide, [](Player& player) {
          // The mark is set before anything is given, so a repeated claim ends here. The message
          // at the end withdraws the client's offer.
          if (std::exchange(player.Get<Guide>().is_read, true)) return;
          Give(player, Cfg("FangPianZhiNanCfg")["reward"]);
          player.Send(MiscCmd::kCheatGuide, false);
        });

}  // namespace
