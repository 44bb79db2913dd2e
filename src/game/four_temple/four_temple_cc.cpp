/*
 * Runs the client's side of the temples by handing a BossField the messages, table and texts it
 * needs. Boss updates go to that field first and may then be announced in the chat. Two separate
 * questions are answered here: IsOpen looks at the temple's game condition, CanEnter at the pieces
 * worn.
 */
#include "game/four_temple/four_temple_cc.h"

#include "game/chat/api.h"
#include "game/cross_server/api.h"
#include "game/zz_equip/api.h"

void FourTempleCC::Init() {
  BaseProtocol::Init();
  field_ = New<BossField>(BossField::Config{.list = FourTempleCmd::kBosses,
                                            .layers = [] { return Cfg("FourImagesTempleConfig"); },
                                            .ask = FourTempleCmd::kAskBosses,
                                            .can_enter = [](int temple, int) { return CanEnter(temple); },
                                            .only_alive = false,
                                            .lack = [](int, int) { return L("Boss.Tip105"); },
                                            .enter = FourTempleCmd::kEnter,
                                            .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
                                            .page = "FourTemple#Temple",
                                            .panel = "FourTempleOpt1",
                                            .about = [](int, int) { return L("FourTemple.About"); },
                                            .leave = [] { CrossServer::SendEnter(0); }});
}

void FourTempleCC::RegisterAllProtocols() {
  RegisterProtocol(FourTempleCmd::kBoss, [this](const BossTimes& times) {
    field_->TakeUpdate(times);
    // Announces a first boss whose waiting time has run out, in open temples only. Worn pieces
    // don't matter for this.
    for (const BossTime& time : times.bosses)
      if (time.boss == 1 && time.left <= 0 && IsOpen(time.layer))
        Chat::AddSystemMsg(GetCfgByType(time.layer)["chatNotice"].Str());
  });
}

bool FourTempleCC::IsOpen(int temple) {
  // The range check comes first because it guards the index into kConds, whose entry 0 is an empty
  // name.
  return temple >= QL && temple <= XW && GameCondMgr::Instance->GetValue(FourTempleCmd::kConds[temple]);
}

bool FourTempleCC::CanEnter(int temple) {
  return ZZDragon::GetEquipCountByslot(temple) >= GetCfgByType(temple)["needEquipCount"].Int();
}

std::string FourTempleCC::GetCond(int temple) {
  const Value cfg = GetCfgByType(temple), need = cfg["needEquipCount"];
  // A temple that needs no pieces has no count to show. Otherwise the text gets a colour, the
  // need, the count worn and the need again, such as 4, 2, 4 for two pieces of four.
  if (!need.Int()) return L("CrossServer.Open");
  return Format(cfg["condDesc"].View(), {GlobalFunc::GetColorStr(CanEnter(temple)), need,
                                         ZZDragon::GetEquipCountByslot(temple), need});
}
