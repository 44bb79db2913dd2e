// Who has read the guide against fraud gets its award once.
#include "core/require.h"
#include "net/messages/general_cmd.h"
#include "realm/bag.h"

namespace {

struct Guide {
  bool is_read = false;
};

const Answers answers = Answers(ProtocolIDConst::General)
                            .Enter([](Player& player) {
                              player.Send(GeneralCmd::AvoidCheat, UChar(!player.Get<Guide>().is_read));
                            })
                            .On(GeneralCmd::AvoidCheat, [](Player& player, MsgReader&) {
                              if (std::exchange(player.Get<Guide>().is_read, true)) return;
                              Give(player, Cfg("FangPianZhiNanCfg")["reward"]);
                              player.Send(GeneralCmd::AvoidCheat, UChar(0));
                            });

}  // namespace
