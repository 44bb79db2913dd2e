/*
 * Starts the game with its real modules on a realm and takes three pictures in one run:
 * inscriptions, a change of equipment with a chosen item, and a page of Active. The steps share
 * that one game, so each window shows what the earlier steps have put on.
 */
#include "boot/modules.h"
#include "game/bag/bag_data.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "game/zz_equip/zz_dragon_cc.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/equip/equip_line.h"
#include "ui/runtime/game_cond_mgr.h"

TEST(ZzPic, Shows) {
  Game g(AllModules().game, true);
  GameCondMgr::Instance->IgnoreCond = true;
  Player& player = g.UseRealm(100);
  // An id of the scene alone is not enough, as the loading view may still cover it.
  g.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
  g.Advance(3);
  ZZDragonCC::Instance->SendDress(1, 1, BagData::Instance->GetItem(14461)->series);
  g.Advance(2);
  const ItemPtr piece = BagData::Instance->GetItem(14491);
  EquipLine::Of(piece)->Wear(1, piece->series);
  g.Advance(1);
  g.Open("ZZInscriptionsUp");
  g.Advance(2);
  g.Shot("/tmp/pics", "lack");
  Feature::CloseViewByDef("ZZInscriptionsUp");
  const ItemPtr sword = BagData::Instance->GetItem(104);
  Feature::OpenFlushByDef("RoleEquipChange", 0, "param", {{"slot", 0}, {"page", "Role#RoleInfoList#Intro"}, {"chosen", sword}});
  g.Advance(2);
  g.Shot("/tmp/pics", "chosen");
  Feature::CloseViewByDef("RoleEquipChange");
  g.Open("Active#Epic#Soul");
  g.Advance(2);
  g.Shot("/tmp/pics", "soul");
  g.Faults();
}
