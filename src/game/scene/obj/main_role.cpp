#include "game/scene/obj/main_role.h"

#include "core/game_math.h"
#include "core/global_events.h"
#include "core/language.h"
#include "core/status.h"
#include "game/guaji/api.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/map/game_map_helper.h"
#include "net/messages/system_1.h"
#include "ui/api.h"
#include "ui/media/audio_manager.h"

static constexpr double kLongAgo = -1e9;
// In seconds. kUnderWay: until the server answers a step on a slow link, if that isn't known. kLate: how much later one answer may come
// than another. kRemembered: after that a step counts as accepted.
static constexpr double kUnderWay = 1.5, kLate = 0.3, kRemembered = 3;

static Tile operator+(Tile tile, GameMath::Offset by) { return {tile.x + by.x, tile.y + by.y}; }

MainRole::MainRole(std::shared_ptr<MainRoleVo> vo)
    : Role(std::move(vo)),
      put_back_to_{GetVo().pos_x, GetVo().pos_y},
      told_until_(Status::NowTime + kUnderWay),  // for steps in the last scene
      put_back_time_(kLongAgo),
      last_click_time_(kLongAgo),
      last_atk_req_time_(kLongAgo) {
  obj_type = SceneObjType::MainRole;
}

void MainRole::Init() {
  auto_state_ = ::New<AutoState>();
  Role::Init();
  Bind(OtherEventType::GUAJI_TYPE_CHANGE, ON(UpdateAutoState));
}

void MainRole::Delete() {
  auto_state_ = nullptr;
  Role::Delete();
}

void MainRole::SetLogicPos(Tile tile) {
  ClearPathInfo();
  Role::SetLogicPos(tile);
}

// The server answers each refused step with the role's place. Answers to steps that were sent before the role was put back are ignored, or
// it would jump back again and again.
void MainRole::PutBack(Tile tile) {
  if (tile == put_back_to_ && Status::NowTime < told_until_) return;
  const auto first = std::ranges::find(steps_, tile, &Step::from);
  if (!(tile == server_pos_)) {
    const Tile old = GetLogicPos();
    Printf("Be Reset Main Pos ... NowPos:%d:%d   ResetPos:%d:%d", {old.x, old.y, tile.x, tile.y});
    put_back_time_ = Status::NowTime;
    if (first != steps_.end()) refused_.push_back(first->to);  // else the server had the role elsewhere
    SetLogicPos(tile);
    ClearAction(true);
  }
  put_back_to_ = tile;
  told_until_ = Status::NowTime + kUnderWay;
  if (!steps_.empty())
    told_until_ =
        steps_.back().time + Status::NowTime - (first != steps_.end() ? *first : steps_.front()).time + kLate;
  steps_.clear();
}

// The server may also push or teleport the role while steps are on their way, and then refuses them.
void MainRole::SetServerPos(Tile tile) {
  if (tile == server_pos_) return;
  server_pos_ = put_back_to_ = tile;
  if (!steps_.empty()) told_until_ = std::max(told_until_, steps_.back().time + kUnderWay);
}

void MainRole::Update(double now, double elapsed) {
  Role::Update(now, elapsed);
  if (touching_skill_id_ || !touched_roles_.empty()) UpdateTouchingGuide();
  const Point at = GetRealPos();
  if (!(std::exchange(last_real_pos_, at) == at))
    HandleGameMapHandler->setViewCenterPoint(at.x, at.y + COMMON_CONSTS::SCENE_CAMERA_OFFSET_Y);
  const Tile tile = GetLogicPos();
  if (!(std::exchange(last_logic_pos_, tile) == tile))
    Fire(ObjectEventType::MAIN_ROLE_POS_CHANGE, tile.x, tile.y);
}

// --- walking ---

bool MainRole::CanDoMove() const {
  return !IsAtk() && !IsRealDead() && !IsDead() && GetMoveTime() > 0 &&
         !IsEntityState(EntityState::StateMoveForbid) && !HasBuffByType(BUFF_TYPE::PARALYSIS);
}

// The server has the role at the end of a step that waits behind a blow. The next one must begin there, so it comes after that.
bool MainRole::HasStepToShow() const {
  return IsOnStep() || std::ranges::count(action_list, SceneObjState::Move, &Action::state) > 0;
}

bool MainRole::DoMoveByPos(Tile to, Fn<void()> then) {
  GameMap* map = HandleGameMapHandler->GetGameMap();
  if (!map || !CanDoMove() || to == server_pos_) return false;
  const int points = map->findPath(server_pos_, to);
  if (points <= 1) return false;
  path_pos_list_.clear();
  for (int i = 1; i < points; ++i) path_pos_list_.push_back(map->getFindPathPoint(i));
  path_pos_index_ = 0;
  move_end_func_ = std::move(then);
  return HasStepToShow() || DoMoveHelper(path_pos_list_[0]);  // after that step
}

// Tries tiles on the straight line from `to` to the role, the first one behind each wall.
bool MainRole::DoMoveTowards(Tile to) {
  const Point way = Point(server_pos_) - Point(to);
  const int steps = int(std::max(std::abs(way.x), std::abs(way.y)));
  bool was_blocked = true;
  for (int i = 0; i < steps; ++i) {
    const Point at = Point(to) + way * (float(i) / float(steps));
    const Tile tile{int(std::round(at.x)), int(std::round(at.y))};
    const bool is_blocked = GameMapHelper::IsBlock(tile.x, tile.y);
    if (!is_blocked && was_blocked && DoMoveByPos(tile)) return true;
    was_blocked = is_blocked;
  }
  return false;
}

bool MainRole::IsBlocked(Tile tile) const {
  return GameMapHelper::IsBlock(tile.x, tile.y) || std::ranges::count(refused_, tile) > 0;
}

// Tiles that the server has refused aren't tried again for a while, as the role would twitch.
bool MainRole::DoMoveByDir(int dir) {
  using namespace GameMath;
  constexpr int kMostWaiting = 2;
  constexpr double kForgotten = 4;
  dir = GetRightDirection(dir);
  SetMoveReady(true);
  if (!CanDoMove() || GetActionCount() >= kMostWaiting) return false;
  if (Status::NowTime - put_back_time_ > kForgotten) refused_.clear();
  auto ahead = [this](int d) { return server_pos_ + DirOffset[GetRightDirection(d)]; };
  // A blocked role slides along the wall, and keeps to the same side, or it would go to and fro in corners.
  if (!IsBlocked(ahead(dir)))
    slide_side_ = 1;
  else
    dir += slide_side_ = IsBlocked(ahead(dir + slide_side_)) ? -slide_side_ : slide_side_;
  if (std::ranges::count(refused_, ahead(dir))) return false;
  if (!HasStepToShow()) return DoMoveHelper(ahead(dir));
  path_pos_list_ = {ahead(dir)};
  return true;
}

int MainRole::FindWayAround(int dir) const {
  using namespace GameMath;
  constexpr int kWide = 3;  // tiles; before wider obstacles, such as houses, the role stops
  auto beside = [&](Tile at, int turn) { return at + DirOffset[GetRightDirection(dir + turn)]; };
  auto leads_on = [&](Tile at) {
    return std::ranges::any_of(std::array{0, 1, -1}, [&](int turn) { return !IsBlocked(beside(at, turn)); });
  };
  if (leads_on(server_pos_)) return dir;
  Tile left = server_pos_, right = server_pos_;
  for (int steps = 0; steps < kWide; ++steps)
    for (auto [side, at] : {std::pair{slide_side_, &right}, {-slide_side_, &left}}) {
      const Tile next = beside(*at, 2 * side);
      if (IsBlocked(next)) continue;
      *at = next;
      if (leads_on(next)) return GetRightDirection(dir + 2 * side);
    }
  return dir;
}

// One step towards the tile, without waiting for the server, which may put the role back.
bool MainRole::DoMoveHelper(Tile to) {
  if (to == server_pos_ || GameMapHelper::IsBlock(to.x, to.y)) return false;
  PlayStep(to);
  const int dir = GameMath::GetDirectionNumber(to.x - server_pos_.x, to.y - server_pos_.y);
  const Tile next = server_pos_ + GameMath::DirOffset[dir];
  if (GameMapHelper::IsBlock(next.x, next.y)) {
    if (dir != GetDirNumber() && IsStand()) {
      SetDirNumber(dir);
      RefreshAnimation();
    }
    return false;
  }
  // A role that is sent on doesn't pause after its blow.
  if (IsWait()) StopAction();
  std::erase_if(action_list, [](const Action& action) { return action.state == SceneObjState::Wait; });
  special_move_speed = 0;
  DoMove(next);
  CSMoveReq request;
  request.pos_x = server_pos_.x;
  request.pos_y = server_pos_.y;
  request.dir = dir;
  request.EncodeAndSend();
  std::erase_if(steps_, [](const Step& step) { return Status::NowTime - step.time > kRemembered; });
  steps_.push_back({server_pos_, next, Status::NowTime});
  server_pos_ = next;
  return true;
}

void MainRole::PlayStep(Tile to) const {
  const bool is_far = std::abs(to.x - server_pos_.x) > 1 || std::abs(to.y - server_pos_.y) > 1;
  const bool runs = GuajiCtrl::Instance->IsPlayerOpting() || path_pos_list_.size() > 1 ||
                    (path_pos_list_.size() == 1 && is_far);
  AudioManager::Instance->PlayEffectById(runs ? AudioEffect::Run : AudioEffect::Move);
}

bool MainRole::MoveEnd() {
  UpdateAutoState();
  if (!CanDoMove()) return true;
  if (path_pos_index_ < path_pos_list_.size() && path_pos_list_[path_pos_index_] == server_pos_)
    ++path_pos_index_;
  return path_pos_index_ >= path_pos_list_.size() || !DoMoveHelper(path_pos_list_[path_pos_index_]);
}

void MainRole::ClearPathInfo() {
  path_pos_list_.clear();
  path_pos_index_ = 0;
}

// --- taking control, and stopping ---

bool MainRole::SetMoveReady(bool force) {
  constexpr double kSoon = 2;
  const AutoType type = auto_state_->GetAutoType();
  if (type != AutoType::None && !force && Status::NowTime - last_click_time_ > kSoon) {
    last_click_time_ = Status::NowTime;
    const bool walks = type == AutoType::FindPath;
    SysMsgApi::ErrorRemind(L(walks ? "Common.CancelAutoFindWay" : "Common.CancelAutoFight"));
    return false;
  }
  last_click_time_ = kLongAgo;
  GuajiCtrl::Instance->Steer();
  return true;
}

void MainRole::StopMove() { GuajiCtrl::Instance->ClearAllOperate(); }

void MainRole::StandStill() {
  ClearPathInfo();
  move_end_func_ = nullptr;
  UpdateAutoState();
}

void MainRole::StopAll() {
  GuajiCtrl::Instance->ClearAtkOperate();
  StopMove();
  ClearAction(true);
  if (!IsRealDead()) ChangeState(SceneObjState::Stand);
}

void MainRole::UpdateAutoState() {
  const GuajiCtrl& guaji = *GuajiCtrl::Instance;
  const AutoType way = guaji.IsFindingPath() ? AutoType::FindPath : AutoType::None;
  auto_state_->SetAutoType(guaji.IsInAuto() ? AutoType::Guaji : way);
}

// --- states ---

void MainRole::EnterStateStand() {
  Role::EnterStateStand();
  UpdateAutoState();
}

void MainRole::EnterStateMove() {
  Role::EnterStateMove();
  UpdateAutoState();
}

void MainRole::QuitStateMove() {
  std::exchange(move_end_func_, nullptr)();
  Fire(ObjectEventType::MAIN_ROLE_MOVE_END);
  UpdateAutoState();
}

void MainRole::EnterStateDead() {
  Role::EnterStateDead();
  Fire(ObjectEventType::MAIN_ROLE_DEAD, this);
}

void MainRole::ReAlive() { Fire(ObjectEventType::MAIN_ROLE_REALIVE, this); }

// RoleData fires the events of the change.
void MainRole::SetNameValue(int key, const Value& value) {
  RoleData::Instance->SetAttr(key, value);
  UpdateNameBoard();
}
