#include "game/scene/map/monster_boards.h"

#include "core/config_manager.h"
#include "core/game_math.h"
#include "core/language.h"
#include "core/process.h"
#include "core/require.h"
#include "core/runner.h"
#include "core/status.h"
#include "core/time_util.h"
#include "game/bag/api.h"
#include "game/bag/item_data.h"
#include "game/boss/api.h"
#include "game/dig/api.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/scene/scene_drops.h"
#include "game/setting/api.h"
#include "ui/boss/boss_field.h"
#include "ui/item/item_list_view.h"
#include "ui/render_unit.h"
#include "ui/view_manager.h"
#include "ui/widget/timer_txt_control.h"
#include "ui/window/scene_opt_view.h"
#include "ui/xui.h"

namespace {

enum Layout { Revive = 1, Dig, CountDown };

// The field whose boss lies in the tomb; none where nobody can call it back.
BossField* GetField() {
  BossField* field = BossField::AtScene(SceneApi::GetSceneId());
  return field && field->GetConfig().revive.send ? field : nullptr;
}

}  // namespace

// --- over the dead ---

void MonsterBoard::Attach(Monster& owner, int layout) {
  monster = &owner;
  SetUiConfig(ConfigManager::Instance->GetUiConfig("scene_ui_cfg")[layout], true);
  owner.GetModel()->SetVisible(true);
  view->setAnchorPoint(0.5f, 0);
  owner.GetModel()->AttachNode(view, Point{0, kAbove}, GRQ_SCENE_OBJ_FIGHT_TEXT, InnerLayerType::Title);
  Runner::Instance->AddRunObj(this, 16, "MonsterBoard");
}

// Of several that would lie on each other only the nearest corpse's can be read.
bool MonsterBoard::LiesUnderAnother() const {
  const MainRole* role = Scene::Instance->GetMainRole();
  if (!role) return false;  // the scene is entered or left just now
  const Size size = view->getContentSize();
  const Point own = role->GetRealPos();
  auto rank = [&](const Monster& corpse) {
    const Point at = corpse.GetRealPos();
    return std::pair(GameMath::GetDistance(own.x, own.y, at.x, at.y), corpse.GetObjId());
  };
  return std::ranges::any_of(Scene::Instance->GetMonsterList(), [&](const Monster* other) {
    const MonsterBoard* board = other->GetDigPanel();
    if (!board) board = other->GetRevivePanel();
    return board && std::abs(board->place.x - place.x) < size.width &&
           std::abs(board->place.y - place.y) < size.height && rank(*other) < rank(*monster);
  });
}

// How far the invitations to activities reach from the right edge of the screen.
static float GetInvitations() {
  float reach = 0;
  if (!Feature::IsOpenByDef("ActOpenRemind")) return reach;
  for (const Node& layout : ViewManager::GetView("ActOpenRemind")->GetLayouts())
    for (const auto& cell : layout.As()->getChildren())
      if (cell->isVisible()) reach = std::max(reach, GlobalData::screen_w - cell->convertToWorldSpace({}).x);
  return reach;
}

// Over whoever stands there, and clear of what the main interface has there. While the role fights it lies below that. When they
// are far away nobody sees it.
void MonsterBoard::Update(double, double) {
  constexpr float kLeft = 300, kTop = 195,
                  kBottom = 190;  // how far the buttons reach from the edges of the screen
  constexpr float kPotions = 515, kOverPotions = 315, kMenus = 325, kBelowList = 375, kNear = 320;
  const Size size = view->getContentSize();
  const float invites = GetInvitations();
  const bool lists = Feature::IsOpenByDef("MainuiWildTarget");
  const float left = lists ? kLeft : std::max(kLeft, SceneOptBaseView::GetRight());
  const Point at = RenderUnit::Instance->WorldToScreen(monster->GetRealPos()) + Point{0, kAbove};
  auto within = [](float x, float low, float high) {
    return low < high ? std::clamp(x, low, high) : (low + high) / 2;
  };
  auto way_to = [&](float right, float bottom, float top) {
    return Point{within(at.x, left + size.width / 2, GlobalData::screen_w - right - size.width / 2),
                 within(at.y, bottom, GlobalData::screen_h - top - size.height)} -
           at;
  };
  auto length = [](Point way) { return std::max(std::abs(way.x), std::abs(way.y)); };
  const Point beside = way_to(std::max(kPotions, invites), kBottom, lists ? kBelowList : kTop),
              above = way_to(kMenus, kOverPotions, kTop),
              aside = invites > 0 || lists || length(beside) < length(above) ? beside : above;
  const bool fights = target && !target->IsRealDead() && Scene::Instance->IsEnemy(target.get());
  const float below = within(at.x, kLeft + size.width / 2, GlobalData::screen_w - kPotions - size.width / 2);
  const Point moved = fights ? Point{below, kBottom} - at : aside;
  place = monster->GetRealPos() + moved;
  view->setPosition(Point{0, kAbove} + moved);
  view->setVisible(length(aside) < kNear && !LiesUnderAnother());
}

void MonsterBoard::CreateChildCallBack() {
  Bind(ObjectEventType::BE_SELECT, [this](SceneObj* chosen) { target = dynamic_cast<Character*>(chosen); });
  Click("imgClick", [this] { OnClick(); });
  TimerTxt("labTime", [this] { return GetTimeStr(); });
}

void MonsterReviveBoard::SetReviveInfo(Monster& tomb) {
  constexpr int kCalls = 75;
  Attach(tomb, Layout::Revive);
  const BossField* field = GetField();
  N("imgClick").AddRemindEffect(field && field->GetConfig().revive.times, {.id = kCalls});
}

std::string MonsterReviveBoard::GetTimeStr() {
  const BossField* field = GetField();
  const double left = field ? field->GetLeftOf(GetMonster().GetVo().boss_id) : 0;
  return left > 0 ? L("Scene.BossComes") + TimeUtil::FormatSecond2Str(left) : "";
}

void MonsterReviveBoard::OnClick() {
  if (BossField* field = GetField()) field->AskRevive(GetMonster().GetVo().boss_id);
}

static Value GetDigCfg(const Monster& corpse) {
  return Boss::GetMosterDigCfg(corpse.GetAttr<int>(OBJ_ATTR::ACTOR_EQUIP_WEIGHT));
}

void MonsterDigBoard::SetDigInfo(Monster& corpse) {
  Attach(corpse, Layout::Dig);
  rewards = CreateItemRow("ph_list");
  rewards->SetData(GetDigCfg(corpse)["showDrop"]);
}

std::string MonsterDigBoard::GetTimeStr() {
  if (RoleData::Instance->IsEntityState(EntityState::StateDig)) return L("Scene.Digs");
  const MonsterVo& vo = GetMonster().GetVo();
  const bool is_dug = vo.digLastTime > 0;
  const int left =
      int(std::ceil((is_dug ? vo.digLastTime : vo.disAppearTime) - (Status::NowTime - vo.digTimeGet)));
  if (left <= 0) return "";
  return L(is_dug ? "Scene.DigEnds" : "Scene.CorpseGoes", {left});
}

void MonsterDigBoard::OnClick() {
  const Value cfg = GetDigCfg(GetMonster()), need = cfg["needZs"];
  if (!cfg) return;
  const int64_t items = need.Int() / std::max<int64_t>(Cfg("DigDeadMonsterCfg")["nZuanShi"].Int(), 1);
  ShowCommon(alert, L("Scene.AskDig", {items, need}), [this, cfg] {
    if (Dig::CheckCanDigMonsterClick(cfg)) Dig::GoAndDig(GetMonster().GetObjId(), cfg);
  });
}

// --- what a monster carries ---

static std::vector<Point> MakePlaces() {
  constexpr int kRows[][3] = {{4, -1, 1}, {3, -2, 2},  {2, -3, 3},  {1, -3, 3}, {0, -4, -1},
                              {0, 1, 4},  {-1, -3, 3}, {-2, -3, 3}, {-3, 0, 0}};
  std::vector<Point> places;
  for (auto [dy, from, to] : kRows)
    for (int dx = from; dx <= to; ++dx) places.push_back({float(dx), float(dy)});
  places.push_back({});  // under it
  return places;
}
static const std::vector<Point> kFallPos = MakePlaces();

void MonsterDropBoard::Delete() {
  ClearAll();
  Object::Delete();
}

void MonsterDropBoard::ClearAll() {
  if (glow) glow->removeFromParent();
  glow = nullptr;
  for (auto& item : fallList) item->removeFromParent();
  fallList.clear();
}

void MonsterDropBoard::SetDropInfo(const std::vector<DropEntry>& drops) {
  constexpr int kGlow = 149;
  ClearAll();
  model.SetVisible(true);
  const auto anim = ResPath::GetEffectUiNew(kGlow);
  glow = AnimateSprite::create(anim.path, anim.name, AnimateSprite::kEndless, FrameTime::Effect);
  model.AttachNode(glow, Point{0, 30}, GRQ_SCENE_OBJ_DROP_CIRCLE, InnerLayerType::BiaocheCircle);
  std::vector<Point> places = kFallPos;
  for (const DropEntry& drop : drops) {
    Point at;  // what finds no place lies under the monster
    if (!places.empty()) {
      const size_t chosen = size_t(GameMath::Rand(0, int(places.size()) - 1));
      at = places[chosen];
      places.erase(places.begin() + long(chosen));
    }
    fallList.push_back(CreateFallItem(drop));
    model.AttachNode(
        fallList.back(), Point{at.x * Config::SCENE_TILE_WIDTH, at.y * Config::SCENE_TILE_HEIGHT},
        GRQ_SCENE_OBJ_DROP_CIRCLE, at.y > 0 ? InnerLayerType::DropShowDown : InnerLayerType::DropShowUp);
  }
}

Ref<XNode> MonsterDropBoard::CreateFallItem(const DropEntry& entry) {
  const int64_t count = entry.count;
  const bool is_item = entry.type == 0;
  const ItemCfgPtr cfg =
      ItemData::GetItemConfig(is_item ? int(entry.id) : ItemData::GetVirtualItemId(entry.type));
  const std::string name = !is_item
                               ? std::to_string(count) + BagApi::GetConsumeName({{"type", int(entry.type)}})
                           : count > 1 ? cfg->name + "x" + std::to_string(count)
                                       : cfg->name;
  auto root = Make<XNode>();
  const Node node(root);
  node.Add(XUI::CreateText(0, 25, 0, 0, HA_CENTER, name, 18, UInt2C3b(cfg->color)), 20)
      .SetAnchorPoint(0.5f, 0.5f)
      .EnableOutline();
  node.Add(XUI::CreateImageView(0, 0, ResPath::GetItem(cfg->icon)), 10).SetScale(0.5f);
  const bool is_worse =
      ItemData::IsBaseEquipType(cfg->type) && !BagApi::GetIsBetter(ItemData::CreateItemBaseVo(cfg), cfg);
  if (is_item && cfg->light && !is_worse && !SettingApi::GetOneSysSetting(SETTING_TYPE::DROP_LIGHT)) {
    const auto anim = ResPath::GetDropLightAnimPath(cfg->light);
    node.Add(AnimateSprite::create(anim.path, anim.name, AnimateSprite::kEndless, FrameTime::Effect), 1)
        .SetPosition(0, 200);
  }
  return root;
}

// --- until something falls ---

void DropCountDownBoard::Init() {
  BaseRender::Init();
  SetUiConfig(ConfigManager::Instance->GetUiConfig("scene_ui_cfg")[Layout::CountDown], true);
  view->setAnchorPoint(0.5f, 0.5f);
  num = CreateNumText("phNum", ResPath::GetCommonNum("hf_num_"));
  num->SetGravity(NumberBarGravity::Center);
  RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(view, GRQ_SCENE_OBJ_FIGHT_TEXT);
}

void DropCountDownBoard::SetData(int seconds, int x, int y) {
  starSecond = seconds;
  Node(view).SetPosition(RenderUnit::LogicToWorld({float(x), float(y)}));
  SetVisible(true);
  CancelQuest(timer);
  timer = AddRunQuest(ON(Tick), 1);
  Tick();
}

void DropCountDownBoard::Tick() {
  constexpr int kSoon = 3;
  const MainRole* role = Scene::Instance->GetMainRole();
  if (starSecond <= kSoon && role) SceneDrops::Instance->CheckHasFallItemByPos(role->GetLogicPos(), true);
  num->SetNumber(starSecond);
  if (starSecond-- > 0) return;
  CancelQuest(timer);
  SetVisible(false);
}
