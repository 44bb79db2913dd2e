// Puts the server's drops into the scene, and asks to pick them up.
#include "feature.h"
#include "game/drop/api.h"
#include "game/drop/commands.h"
#include "game/scene/api.h"
#include "game/sharedata/game_vo_manager.h"
#include "net/messages/system_15.h"

// Keeps no list of drops: each message goes straight on to the scene, and the only state here is
// whether drops may fly. Other features reach it through the ports provided at the end.
class DropCC : public BaseProtocol {
  SINGLETON(DropCC)
  void RegisterAllProtocols() override {
    RegisterProtocol(ON(DoCreate));
    RegisterProtocol(DropCmd::kFree, [](int64_t obj_id) { SceneApi::UnlockFallItem(obj_id); });
    RegisterProtocol(DropCmd::kFly, [this](int64_t can) { canFlyDrop = can > 0; });
  }

  // Copies the message into a new object and hands that to the scene last, once all its fields are
  // filled.
  void DoCreate(const SCCreateDrop& drop) {
    auto vo = GameVoManager::Instance->CreateVo<FallItemVo>();
    vo->entity_type = EntityType::FallItem;
    vo->obj_id = drop.obj_id;
    vo->name = drop.name;
    vo->item_id = drop.item_id;
    vo->item_num = drop.item_num;
    vo->zhuanshen_level = drop.zhuanshen_level;
    vo->quanghua_level = drop.quanghua_level;
    vo->item_type = drop.item_type;
    vo->level = drop.level;
    vo->effectID = drop.effectID;
    vo->pos_x = drop.pos_x;
    vo->pos_y = drop.pos_y;
    vo->icon_id = drop.icon_id;
    vo->color = uint32_t(drop.color);
    vo->is_remind = drop.is_remind;
    vo->dir = drop.dir;
    vo->lock_time = drop.lock_time;
    vo->fall_time = double(drop.fall_time);
    // Arrives in thousandths and is kept in whole units, unlike fall_time, which is taken over as
    // it is.
    vo->expire_time = double(drop.expire_time) / 1000;
    vo->isBao = drop.isBao;
    SceneApi::CreateFallItem(vo);
  }

  void SendPickup(int64_t obj_id, bool flies) { SendProto(DropCmd::kPickUp, obj_id, flies); }
  // Stays false until the server sends kFly with a number above 0.
  bool canFlyDrop = false;
};
MODULE(DropCC);

PROVIDE(Drop::canFlyDrop, DropCC::canFlyDrop);
PROVIDE(Drop::SendPickup, DropCC::SendPickup);
