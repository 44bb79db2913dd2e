// Hints at gifts of a new server, where the role is stuck.
#include "feature.h"
#include "game/limit_award/api.h"
#include "game/open_server/api.h"

static std::string GetTip(int place) {
  const Value wanted = Cfg("CLIENT_GAME_GLOBAL_CFG")["limit_tip_type"][place];
  int row = 0;  // on the page, which lists only gifts that can be bought
  for (const Value& gift : Cfg("SportsActivityCfg")["openGift"]) {
    const int index = int(gift["index"].Int());
    if (gift["openDay"].Int() > OtherData::Instance->GetOpenServerDays() ||
        OpenServer::GetGiftState(index) >= int(gift["awardLists"].Count()))
      continue;
    ++row;
    if (wanted.Int() != index) continue;
    return ViewManager::CanOpen("OpenServer#Gift") ? L("LimitAward.Tip", {gift["name"], row}) : "";
  }
  return "";
}
PROVIDE(LimitAward::GetTip, GetTip);
