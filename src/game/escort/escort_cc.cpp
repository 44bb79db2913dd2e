/*
 * Keeps the client's state of an escort and leads the role along with its cart. Messages from the
 * server fill EscortCC: the daily count and the doubling through the registered handlers, the cart
 * itself through OnInfo, which the DailyActivity entry calls. LeadCart takes that state from its
 * caller, colours the ring and gives GuajiCtrl its orders to walk, turn back or pause. The quest
 * offer reads the same state and shows only while escorts are left and none is under way.
 */
#include "game/escort/escort_cc.h"

#include "game/activity/api.h"
#include "game/escort/api.h"
#include "game/escort/types.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/quest/api.h"
#include "game/scene/scene.h"
#include "ui/handlers.h"

void EscortCC::RegisterAllProtocols() {
  using namespace EscortCmd;
  // Brings the count alone; isDouble keeps its last value.
  RegisterProtocol(kLeft, [this](int left) {
    remineTime = left;
    OnCount();
  });
  RegisterProtocol(kToday, [this](int left, bool is_double) {
    remineTime = left;
    isDouble = is_double;
    OnCount();
  });
  // The answer to SendQueryCar: the role sets out for the cart as soon as its place is known.
  RegisterProtocol(kCart,
                   [this](int scene_id, const std::string&, int x, int y) { MoveToCar(scene_id, x, y); });
  RegisterProtocol(kState, [](const Unread&) {});
}

void EscortCC::OnCount() {
  for (const char* view : {"Escort", "EscortOpt"}) FlushOpenByDef(view);  // awards may be doubled now
  // The offer's target text and its visibility depend on the count.
  Fire(Quest::EventUpdate);
}

// The time left is stored together with the moment it came, and GetLastTime counts down from
// there: 900 received at 100 gives 860 at 140. Every message turns the automatic lead on again,
// but the role's orders are dropped only for a new cart.
void EscortCC::OnInfo(const EscortCmd::Info& info) {
  time_ = info.left;
  timeGet_ = Status::NowTime;
  quality = info.tier;
  // exchange stores the new cart and returns the former one, so this is true only when the cart
  // changed.
  const bool is_new = std::exchange(carHandler, info.cart) != info.cart;
  isAuto = true;
  isArrive = false;
  if (is_new) GuajiCtrl::Instance->ClearAllOperate();  // such as the way to the main quest
}

Value EscortCC::GetAwards() const {
  // A copy, so that the factor isn't multiplied into the shared config row again at each call.
  Value awards = GetCarCfg(quality)["Awards"].Copy();
  for (Value award : awards) award.Set("count", award["count"].Int() * GetAwardFactor(isDouble));
  return awards;
}

bool EscortCC::GetIsEscorting() const { return Activity::curAct() == int(DAILY_ACTIVITY_TYPE::YA_SONG); }
bool EscortCC::CanShowQuest() const {
  return remineTime > 0 &&
         RoleData::Instance->GetRoleLevel() >= Cfg("GameCond")["CondId9"]["RoleLevel"].Int();
}

void EscortCC::SetAutoEscorting(bool on) {
  isAuto = on;
  // The panel stops calling LeadCart once isArrive is set; clearing it starts the lead again.
  // Switching off leaves it as it is.
  if (on) isArrive = false;
}

void EscortCC::MoveToCar(int scene_id, int x, int y) {
  SetAutoEscorting(true);
  GuajiCtrl::Instance->MoveTo(scene_id, {x, y}, 0, nullptr);
}

// --- on the way ---

static void ShowRing(int64_t cart_id, bool is_near) {
  // The cart must be in the scene and have a model; LeadCart looks for the cart before it calls
  // this.
  const auto& cart = *Scene::Instance->GetObj<Monster>(cart_id);
  const std::string image = ResPath::GetScene(is_near ? "biaoche_area_green" : "biaoche_area_yellow");
  const auto layer = InnerLayerType::BiaocheCircle;
  // The ring stays attached to the cart's model, so later calls only change its image.
  if (XNode* ring = cart.GetModel()->GetLayerNode(GRQ_SCENE_OBJ_DROP_CIRCLE, layer))
    return void(Node(ring).SetImage(image));
  auto ring = XUI::CreateImageView(0, 0, image);
  ring->setScale(1.48f);
  cart.GetModel()->AttachNode(ring, Point{}, GRQ_SCENE_OBJ_DROP_CIRCLE, layer, true);
}

static double GetDistance(int64_t cart_id) {  // from the role; 0: the cart isn't here
  const MainRole* role = Scene::Instance->GetMainRole();
  const SceneObj* cart = Scene::Instance->GetObjectByObjId(cart_id);
  if (!cart || !role) return 0;
  const Tile at = cart->GetLogicPos(), own = role->GetLogicPos();
  return std::hypot(at.x - own.x, at.y - own.y);
}

// Gives the role no orders while it fights or carries out an order of the player.
static bool LeadCart(int64_t cart_id, bool is_auto, const Escort::Goal& goal) {
  // In tiles: beyond kNear the ring turns yellow and the role goes back; kBeside is how close it
  // comes to the cart, and how far ahead it may get before it pauses.
  constexpr double kNear = 8, kBeside = 3;
  constexpr int kArea = 4;
  const auto* cart = Scene::Instance->GetObj<Monster>(cart_id);
  if (!cart || !Scene::Instance->GetMainRole()) return false;
  const Tile at = cart->GetLogicPos(), npc{goal.npc_x, goal.npc_y};
  const double distance = GetDistance(cart_id);
  ShowRing(cart_id, distance <= kNear);
  // A square around the goal, not a circle: with goal x = 100, a cart at 104 is there and one at
  // 105 isn't.
  const bool is_there = goal.scene_id == Scene::Instance->GetSceneId() && std::abs(at.x - goal.x) <= kArea &&
                        std::abs(at.y - goal.y) <= kArea;
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  const bool is_free = !guaji.IsOnWay() && !guaji.IsSent() && guaji.IsNotInAuto(),
             is_on_way = guaji.IsOnWayTo(npc);
  // A walk to this NPC is the lead's own order and may be continued; any other order is left
  // alone. Without `is_auto` nothing happens before the cart arrives.
  if ((!is_free && !is_on_way) || (!is_auto && !is_there)) return false;
  // The role has lost the cart. While it walks back it isn't free, so the next calls give no new
  // order until it is done.
  if (!is_there && distance > kNear) {
    guaji.MoveTo(0, at, int(kBeside), nullptr);
    return false;
  }
  if (!is_on_way) guaji.MoveToSceneNPC(goal.scene_id, goal.npc_x, goal.npc_y, goal.npc_id);
  // The pause lasts while the role is more than 3 and at most 8 tiles away. It ends when the cart
  // catches up, and also beyond 8, so that a later call can send the role back. A cart that is
  // gone gives 0 and ends it too.
  if (!is_there && distance > kBeside)
    guaji.Pause([cart_id] {
      const double ahead = GetDistance(cart_id);
      return ahead > kBeside && ahead <= kNear;
    });
  return is_there;
}

class EscortCtrl : public HandlersCtrl<EscortCtrl, EscortCC> {
  SINGLETON(EscortCtrl)
};
MODULE(EscortCtrl);

static const DailyActivity escort{DAILY_ACTIVITY_TYPE::YA_SONG,
                                  [](const EscortCmd::Info& info) { EscortCC::Instance->OnInfo(info); },
                                  {"EscortOpt"}};

static const QuestOffer offer{
    {.type = QuestType::Escort,
     .can_show =
         [] {
           const EscortCC* cc = EscortCC::Instance;
           return cc && cc->CanShowQuest() && !cc->GetIsEscorting();
         },
     .title = [] { return L("Task.Offer", {EscortCC::GetCarCfg(1)["monName"]}); },
     .target =
         [] {
           return L("Escort.Quest", {EscortCC::Instance->GetFinishTime(), EscortCC::GetCfg()["maxEscort"]});
         },
     .go = [] { GlobalFunc::TransferTo(int(EscortCC::GetCfg()["npcIndex"].Int())); }}};

PROVIDE(Escort::GetIsEscorting, EscortCC::GetIsEscorting);
PROVIDE(Escort::LeadCart, LeadCart);
PROVIDE(Escort::ShowRing, ShowRing);
