// Gifts of a new server help where the role doesn't get on.
#include "feature.h"
#include "game/limit_award/api.h"
#include "game/open_server/api.h"

static std::string GetTip(int place) {
  const Value wanted = Cfg("CLIENT_GAME_GLOBAL_CFG")["limit_tip_type"][place];
  for (const Value& gift : Cfg("SportsActivityCfg")["openGift"]) {
    const int index = int(gift["index"].Int());
    if (wanted.Int() != index || gift["openDay"].Int() > OtherData::Instance->GetOpenServerDays() ||
        OpenServer::GetGiftState(index) >= int(gift["awardLists"].Count()))
      continue;
    return ViewManager::CanOpen("OpenServer#Gift") ? L("LimitAward.Tip", {gift["name"]}) : "";
  }
  return "";
}
PROVIDE(LimitAward::GetTip, GetTip);
