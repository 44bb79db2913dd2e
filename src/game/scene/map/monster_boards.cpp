/*
 * Shows what belongs to monsters in the scene: boards over corpses and tombs, carried items around
 * a monster, and digits that count down to a drop. A board is built by Attach, which also hands it
 * to the Runner; from then on Update places it, fades it and hides it behind the board of a nearer
 * corpse. Two positions drive this: place_ is the lasting one, and shown_ adds the detour around
 * the main interface for the moment. The carried items are plain nodes attached to the monster's
 * model and are rebuilt with each new list.
 */
#include "game/scene/map/monster_boards.h"

#include "core/config_manager.h"
#include "core/game_math.h"
#include "core/language.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/status.h"
#include "core/time_util.h"
#include "engine/scene/on_screen.h"
#include "game/bag/api.h"
#include "game/bag/item_data.h"
#include "game/boss/api.h"
#include "game/dig/api.h"
#include "game/equip/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/scene/scene_drops.h"
#include "game/setting/api.h"
#include "ui/boss/boss_field.h"
#include "ui/item/item_list_view.h"
#include "ui/layout.h"
#include "ui/render_unit.h"
#include "ui/view_manager.h"
#include "ui/widget/timer_txt_control.h"
#include "ui/window/scene_opt_view.h"
#include "ui/xui.h"

namespace {

// The values are the keys of the layouts in scene_ui_cfg, so they have to match that config.
enum Layout { Revive = 1, Dig, CountDown };

constexpr int kBelowWindows = -1, kBelowMainUi = -2;

// The boss field of the scene; null if its bosses can't be called back.
BossField* GetField() {
  BossField* field = BossField::AtScene(SceneApi::GetSceneId());
  return field && field->GetConfig().revive.send ? field : nullptr;
}

}  // namespace

// --- boards over dead monsters ---

void MonsterBoard::Attach(Monster& owner, int layout) {
  // A plain pointer that Update and the subclasses use without a test: the monster has to outlive
  // the board.
  monster_ = &owner;
  SetUiConfig(ConfigManager::Instance->GetUiConfig("scene_ui_cfg")[layout], true);
  owner.GetModel()->SetVisible(true);
  view->setAnchorPoint(0.5f, 0);
  constexpr float kAbove = 70;
  // Both start equal, because other boards may compare their shown_ with this one before its first
  // Update.
  place_ = shown_ = owner.GetRealPos() + Point{0, kAbove};
  RenderUnit::Instance->AddUi(view, kBelowWindows);
  view->setPosition(RenderUnit::Instance->WorldToScreen(place_));
  Runner::Instance->AddRunObj(this, 16, "MonsterBoard");
}

// Of several overlapping boards only that of the nearest corpse is shown.
bool MonsterBoard::LiesUnderAnother() const {
  const MainRole* role = Scene::Instance->GetMainRole();
  if (!role) return false;  // the scene is entered or left just now
  const Size size = view->getContentSize();
  const Point own = role->GetRealPos();
  // Distance decides, and the object id breaks a tie. With corpses 7 and 9 both 120 away, only the
  // board of 7 stays; by distance alone both would stay. The strict comparison also keeps a board
  // from hiding itself, as its own rank is equal.
  auto rank = [&](const Monster& corpse) {
    const Point at = corpse.GetRealPos();
    return std::pair(GameMath::GetDistance(own.x, own.y, at.x, at.y), corpse.GetObjId());
  };
  return std::ranges::any_of(Scene::Instance->GetMonsterList(), [&](const Monster* other) {
    const MonsterBoard* board = other->GetDigPanel();
    if (!board) board = other->GetRevivePanel();
    // Tests how far the two places are apart against the size of this board: at a width of 200,
    // boards 150 apart overlap. Whether the other board is visible isn't asked, so a hidden one
    // still hides those farther away.
    return board && std::abs(board->shown_.x - shown_.x) < size.width &&
           std::abs(board->shown_.y - shown_.y) < size.height && rank(*other) < rank(*monster_);
  });
}

static constexpr float kChat = 190;  // height

// Parts of the main interface: quests, buttons, chat.
static std::vector<Rect> GetButtons() {
  constexpr float kFar = 10000, kQuests = 300, kButtons = 195, kMenus = 325;
  constexpr Size kPotions{515, 315};
  const float width = GlobalData::screen_w, height = GlobalData::screen_h;
  // The values are x, y, width and height, with y growing upwards. The areas run far beyond the
  // screen, so that the shortest way out of them doesn't lead over its edge. The first one starts
  // at -10000 and is 10300 wide, which covers the left 300 pixels.
  return {{-kFar, -kFar, kFar + kQuests, 2 * kFar},
          {-kFar, height - kButtons, 2 * kFar, kFar},
          {-kFar, -kFar, 2 * kFar, kFar + kChat},
          {width - kMenus, -kFar, kFar, 2 * kFar},
          {width - kPotions.width, -kFar, kFar, kFar + kPotions.height}};
}

// All that would cover the board: panels, too.
static std::vector<Rect> GetTaken() {
  std::vector<Rect> taken = GetButtons();
  for (const ViewDef* window : GetUsedRoots()) {
    // A closed window gives null; the cast below then gives null too, and the window is skipped.
    const BaseView* view = window->open ? window->view_obj.get() : nullptr;
    const bool stands_there = dynamic_cast<const SceneOptBaseView*>(view) ||
                              window->def_str == "ActOpenRemind" || window->def_str == "MainuiWildTarget";
    if (!view || !stands_there) continue;
    // Takes the visible children and not the layout itself, so gaps between them stay free for a
    // board.
    for (const Node& layout : view->GetLayouts())
      for (const auto& part : layout.As()->getChildren())
        if (part->isVisible()) taken.push_back(OnScreen(*part));
  }
  return taken;
}

// The shortest way to a place where nothing covers the board.
static Point FindWay(const Rect& board, const std::vector<Rect>& taken) {
  // The shortest way keeps a coordinate or ends at the edge of an obstacle, so only those
  // positions are tried. A board at x 250 with width 200, against an area from -10000 to 300, gets
  // 250, -10200 and 300; with 300 it has moved by 50 and is free.
  std::vector<float> across{board.x}, up{board.y};
  for (const Rect& one : taken) {
    across.insert(across.end(), {one.x - board.width, one.x + one.width});
    up.insert(up.end(), {one.y - board.height, one.y + one.height});
  }
  // Stays as it is if no position is free. Its length is about 14142, which Avoid recognises as
  // too far.
  Point shortest{10000, 10000};
  // Pairs up the candidates: five areas give 11 values per axis and 121 positions. The board's own
  // position is among them, so a board that is already free gets a way of zero.
  for (float x : across)
    for (float y : up) {
      const Point way{x - board.x, y - board.y};
      const Rect there{x + 0.5f, y + 0.5f, board.width - 1, board.height - 1};  // it may touch them
      auto covers = [&](const Rect& one) { return one.Overlaps(there); };
      if (way.Length() < shortest.Length() && std::ranges::none_of(taken, covers)) shortest = way;
    }
  return shortest;
}

// Moves the board with the scene. Near the role it stops at the buttons of the main interface, and stays above panels that have opened since.
void MonsterBoard::Update(double, double elapsed) {
  constexpr int kFaint = 110;
  constexpr double kMost = 0.8;
  constexpr float kNear = 320;
  const MainRole* role = Scene::Instance->GetMainRole();
  // Set anew from place_ in each call, because Avoid measures the view where it stands and then
  // shifts it. Without this the shifts would add up.
  view->setPosition(RenderUnit::Instance->WorldToScreen(place_));
  const bool is_near = role && (role->GetRealPos() - monster_->GetRealPos()).Length() < kNear;
  view->resetLocalZOrder(is_near ? kBelowWindows : kBelowMainUi);
  // Place changes place_ for good and has to come before the next line, which adds the detour of
  // the moment to it.
  if (is_near && !is_placed_) Place();
  shown_ = place_ + (is_near ? Avoid(GetButtons()) : Point());
  // A living enemy that is selected and stands within kNear of the board makes it faint.
  const bool fights = target_ && !target_->IsRealDead() && Scene::Instance->IsEnemy(target_.get()) &&
                      (target_->GetRealPos() - shown_).Length() < kNear;
  // The board is transparent until its pictures are painted, but for 0.8 seconds of visible time
  // at most: with 0.016 per call, about 50 calls. Setting waited_ to kMost ends the wait for good.
  if (waited_ < kMost && view->isVisible()) waited_ = XUI::IsPainted(*view) ? kMost : waited_ + elapsed;
  view->setOpacity(waited_ < kMost ? 0 : fights ? kFaint : 255);  // the fight behind it stays visible
  view->setVisible(!LiesUnderAnother());
}

// Moves the board to where nothing covers it. This happens once, so that the button doesn't move under the finger.
void MonsterBoard::Place() {
  is_placed_ = true;
  place_ = place_ + Avoid(GetTaken());
}

// On a small screen at least the board's button is free, with room for steps of the role.
Point MonsterBoard::Avoid(const std::vector<Rect>& taken) {
  // Lies below the length that FindWay returns on failure, so one test catches both no free place
  // and one too far away.
  constexpr float kFar = 1000;
  constexpr Size kStep{Config::SCENE_TILE_WIDTH, Config::SCENE_TILE_HEIGHT};
  Point way = FindWay(OnScreen(*view), taken);
  if (way.Length() > kFar) {
    const Rect button = OnScreen(*N("imgClick").As());
    // Second try, with the button alone and a margin of one tile on its four sides.
    way = FindWay({button.x - kStep.width, button.y - kStep.height, button.width + 2 * kStep.width,
                   button.height + 2 * kStep.height},
                  taken);
  }
  // Neither fits: a way of zero leaves the board where it is, perhaps partly covered.
  if (way.Length() > kFar) return {};
  view->setPosition(view->getPosition() + way);
  return way;
}

void MonsterBoard::CreateChildCallBack() {
  // The cast gives null for a selected object that isn't a Character, and that clears the target.
  Bind(ObjectEventType::BE_SELECT, [this](SceneObj* chosen) { target_ = dynamic_cast<Character*>(chosen); });
  Click("imgClick", [this] { OnClick(); });
  N("imgClick").As()->Field<bool>("moves") = true;
  // The text comes from the subclass through the virtual GetTimeStr; an empty string means that
  // there is no time to show.
  TimerTxt("labTime", [this] { return GetTimeStr(); });
}

void MonsterReviveBoard::SetReviveInfo(Monster& tomb) {
  constexpr int kCalls = 75;
  // Has to come first, as it loads the layout in which imgClick is looked up.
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
  // The field is looked up at the click, not kept. If the scene has no field with a revive, the
  // click does nothing.
  if (BossField* field = GetField()) field->AskRevive(GetMonster().GetVo().boss_id);
}

// The key of the dig config is carried in the attribute ACTOR_EQUIP_WEIGHT, whatever its name
// says.
static Value GetDigCfg(const Monster& corpse) {
  return Boss::GetMosterDigCfg(corpse.GetAttr<int>(OBJ_ATTR::ACTOR_EQUIP_WEIGHT));
}

// The area around the button counts, too, so that a near miss doesn't lead the role to the ground behind it.
void MonsterDigBoard::CreateChildCallBack() {
  MonsterBoard::CreateChildCallBack();
  N("grpClick").AddClickEventListener(Tie(ON(OnClick)));
  N("grpClick").As()->Field<bool>("moves") = true;
}

void MonsterDigBoard::SetDigInfo(Monster& corpse) {
  Attach(corpse, Layout::Dig);
  rewards_ = CreateItemRow("ph_list");
  rewards_->SetData(GetDigCfg(corpse)["showDrop"]);
}

bool MonsterDigBoard::IsNear() const {
  constexpr int kNear = 12;  // tiles
  const MainRole* role = Scene::Instance->GetMainRole();
  if (!role) return false;
  const Tile at = role->GetLogicPos(), there = GetMonster().GetLogicPos();
  // The larger of the two axis distances counts, so the area is a square. From 10, 10 a corpse at
  // 22, 5 is 12 away and near; one at 23, 5 isn't.
  return std::max(std::abs(at.x - there.x), std::abs(at.y - there.y)) <= kNear;
}

// Tells whether a dig board that is shown overlaps the area. Boards over tombs and hidden boards
// don't count.
static bool HasBoardIn(const Rect& area) {
  return Scene::Instance &&
         std::ranges::any_of(Scene::Instance->GetMonsterList(), [&](const Monster* corpse) {
           const MonsterDigBoard* board = corpse->GetDigPanel();
           return board && board->GetView()->isShown() && OnScreen(*board->GetView()).Overlaps(area);
         });
}
PROVIDE(Dig::HasBoardIn, HasBoardIn);

std::string MonsterDigBoard::GetTimeStr() {
  const MonsterVo& vo = GetMonster().GetVo();
  const bool is_dug = vo.digLastTime > 0;
  // Both times are lengths that run from digTimeGet. With digLastTime 5, received at 100, the
  // value at 102.4 is 2.6, shown as 3. Rounding up keeps the text until the whole time has passed.
  const int left =
      int(std::ceil((is_dug ? vo.digLastTime : vo.disAppearTime) - (Status::NowTime - vo.digTimeGet)));
  return left > 0 ? L(is_dug ? "Scene.DigEnds" : "Scene.CorpseGoes", {left}) : "";
}

void MonsterDigBoard::OnClick() {
  if (const Value cfg = GetDigCfg(GetMonster())) Dig::Ask(GetMonster().GetObjId(), cfg);
}

// --- the items that a monster carries ---

static std::vector<Point> MakePlaces() {
  // A row is dy, first dx and last dx, in tiles. The row of dy 0 is split to leave out the
  // monster's own tile, which is added last: 45 places around it and one under it.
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
  // Leaving the parent takes a node off the model; dropping the reference alone would leave it
  // there. Calling this with nothing attached is fine.
  if (glow_) glow_->removeFromParent();
  glow_ = nullptr;
  for (auto& item : fallList_) item->removeFromParent();
  fallList_.clear();
}

void MonsterDropBoard::SetDropInfo(const std::vector<DropEntry>& drops) {
  constexpr int kGlow = 149;
  ClearAll();
  model_.SetVisible(true);
  const auto anim = ResPath::GetEffectUiNew(kGlow);
  glow_ = AnimateSprite::create(anim.path, anim.name, AnimateSprite::kEndless, FrameTime::Effect);
  model_.AttachNode(glow_, Point{0, 30}, GRQ_SCENE_OBJ_DROP_CIRCLE, InnerLayerType::BiaocheCircle);
  // A copy, because chosen places are erased from it and kFallPos is shared by all boards. Two
  // items so get different places while there are any left.
  std::vector<Point> places = kFallPos;
  for (const DropEntry& drop : drops) {
    Point at;  // without a free place: under the monster
    if (!places.empty()) {
      const size_t chosen = size_t(GameMath::Rand(0, int(places.size()) - 1));
      at = places[chosen];
      places.erase(places.begin() + long(chosen));
    }
    fallList_.push_back(CreateFallItem(drop));
    model_.AttachNode(
        fallList_.back(), Point{at.x * Config::SCENE_TILE_WIDTH, at.y * Config::SCENE_TILE_HEIGHT},
        GRQ_SCENE_OBJ_DROP_CIRCLE, at.y > 0 ? InnerLayerType::DropShowDown : InnerLayerType::DropShowUp);
  }
}

Ref<XNode> MonsterDropBoard::CreateFallItem(const DropEntry& entry) {
  const int64_t count = entry.count;
  // Type 0 means that id is an item. With another type the item is found through the type, and id
  // isn't used.
  const bool is_item = entry.type == 0;
  const ItemCfgPtr cfg =
      ItemData::GetItemConfig(is_item ? int(entry.id) : ItemData::GetVirtualItemId(entry.type));
  // Three of an item "Sword" read "Swordx3", and a single one just "Sword". For the other types
  // the count stands in front, even if it is 1.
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
  const bool is_worse = ItemData::IsBaseEquipType(cfg->type) && !EquipApi::GetIsBetterKind(cfg);
  // The setting switches the light off, so it has to be unset. Basic equipment that isn't a better
  // kind gets no light either.
  if (is_item && cfg->light && !is_worse && !SettingApi::GetOneSysSetting(SETTING_TYPE::DROP_LIGHT)) {
    const auto anim = ResPath::GetDropLightAnimPath(cfg->light);
    node.Add(AnimateSprite::create(anim.path, anim.name, AnimateSprite::kEndless, FrameTime::Effect), 1)
        .SetPosition(0, 200);
  }
  return root;
}

// --- the countdown to a drop ---

void DropCountDownBoard::Init() {
  BaseRender::Init();
  SetUiConfig(ConfigManager::Instance->GetUiConfig("scene_ui_cfg")[Layout::CountDown], true);
  view->setAnchorPoint(0.5f, 0.5f);
  num_ = CreateNumText("phNum", ResPath::GetCommonNum("hf_num_"));
  num_->SetGravity(NumberBarGravity::Center);
  // The digits belong to the scene and not to the screen, which is why SetData gives them a world
  // position.
  RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(view, GRQ_SCENE_OBJ_FIGHT_TEXT);
}

void DropCountDownBoard::SetData(int seconds, int x, int y) {
  starSecond_ = seconds;
  Node(view).SetPosition(RenderUnit::LogicToWorld({float(x), float(y)}));
  SetVisible(true);
  CancelQuest(timer_);
  // Set before the direct Tick, because with 0 seconds that Tick already has to cancel it. The
  // direct call shows the first number at once instead of a second later.
  timer_ = AddRunQuest(ON(Tick), 1);
  Tick();
}

void DropCountDownBoard::Tick() {
  constexpr int kSoon = 3;
  const MainRole* role = Scene::Instance->GetMainRole();
  // From 3 down to 0 the tile of the living role is checked for fallen items, once per tick.
  if (starSecond_ <= kSoon && role && !role->IsRealDead())
    SceneDrops::Instance->CheckHasFallItemByPos(role->GetLogicPos(), true);
  num_->SetNumber(starSecond_);
  // Starting from 2, the ticks set 2, 1 and 0. The tick that sets 0 also stops the timer and hides
  // the digits, so they go after two seconds.
  if (starSecond_-- > 0) return;
  CancelQuest(timer_);
  SetVisible(false);
}
