/*
 * Turns a player's value object into layered sprites, boards and sounds. UpdateResId copies the
 * appearance ids from the attributes; RefreshAnimation then reads those copies, works out one Look
 * for the current action and hands it to the drawing steps, so that body, weapon, wings and mount
 * agree on action, direction and timing. While a monster id is set, a single monster sheet
 * replaces that path. SetAttr is the entry for changes: it stores the value first, then refreshes
 * the layers or boards that show it.
 */
#include "game/scene/obj/role.h"

#include "core/game_math.h"
#include "core/require.h"
#include "core/status.h"
#include "engine/engine.h"
#include "engine/render/resource_mgr.h"
#include "game/clientcmd/api.h"
#include "game/fight/api.h"
#include "game/mining/api.h"
#include "game/role/api.h"
#include "game/role/role_data.h"
#include "game/scene/scene.h"
#include "game/scene/scene_display.h"
#include "game/skill/api.h"
#include "net/role_body.h"
#include "ui/media/audio_manager.h"

using namespace SceneObjState;
using enum OBJ_ATTR::Key;

namespace {

// Plain bodies by sex, and a plain weapon, for the setting that shows others this way.
constexpr int DefaultDisplayID[] = {10007, 10008, 10001};
// Mounts that are drawn together with their rider, from 1 on: the man's body, which the woman's follows. Sheets are for all professions.
constexpr int RideDisplayID[] = {0,     90040, 90050, 90060, 90070, 90080, 90090,
                                 90100, 90110, 90120, 99000, 99010, 99030};

constexpr int MINING_WUQI_RES = 20;  // a pickaxe

// Entry 0 is a filler, so mount 0, which is no mount, fails the test. With 13 entries, mounts 1 to
// 12 pass, and such a number can then index RideDisplayID.
bool ShowsRider(int mount) { return mount > 0 && mount < int(std::size(RideDisplayID)); }

// The number of an attack's pose; -1: it isn't one.
int GetAtkVariant(Name action) {
  const auto* found = std::ranges::find(AtkVariants, action);
  return found == std::end(AtkVariants) ? -1 : int(found - AtkVariants);
}

}  // namespace

Role::Role(std::shared_ptr<RoleVo> vo) : Character(std::move(vo)) {
  obj_type = SceneObjType::Role;
  AddWaitState();
}

// All three boards are attached before the first update, because UpdateTitle ends in UpdateUiPos,
// which places the office board as well.
void Role::Init() {
  Character::Init();
  AttachTitle(title_layer_);
  AttachTitle(office_layer_);
  AttachTitle(side_layer_);
  UpdateTitle();
  UpdateOffice();
  UpdateSide();
}

// The boards hang on the model, so they are released before the base lets go of it.
void Role::Delete() {
  title_layer_ = nullptr;
  office_layer_ = nullptr;
  side_layer_ = nullptr;
  Character::Delete();
}

// SceneObj::Init calls this before CreateBoard, so nothing here may count on a name board or on
// the title boards.
void Role::LoadInfoFromVo() {
  Character::LoadInfoFromVo();
  SetMoveSpeed(GetAttr<double>(CREATURE_MOVE_SPEED));
  UpdateResId();
}

// SetAttr reports later changes only; a role that is already in auto-battle when it appears gets
// its mark from here.
void Role::CreateEnd() { OnGuajiState(GetAttr(ACTOR_GUAJI_STATE) > 0); }

// --- appearance ---

void Role::UpdateResId() {
  role_res_id_ = GetAttr<int>(ENTITY_MODEL_ID);
  role_monster_id_ = GetAttr<int>(ACTOR_MONSTER_ID);
  wuqi_res_id_ = GetAttr<int>(ACTOR_WEAPON_APPEARANCE);
  chibang_res_id_ = GetAttr<int>(ACTOR_WING_APPEARANCE);
  horse_res_id_ = GetAttr<int>(ACTOR_MOUNT_APPEARANCE);
  zf_res_id_ = GetAttr<int>(ACTOR_ZHENFA_APPEARANCE);
  hoop_res_id_ = GetAttr<int>(ACTOR_HOOP_APPEARANCE);

  const Value config = Cfg("CLIENT_GAME_GLOBAL_CFG");
  double new_scale = 1;
  name_lift_ = 0;
  // A monster's shape wins over a mount: with both ids set, scale and name height come from the
  // monster.
  if (IsMonsterState()) {
    const Value monster = config["RoleMonsterState"][role_monster_id_];
    new_scale = monster["scale"].Num(1);
    name_lift_ = monster["nameAdd"].Num();
  } else if (IsRideState()) {
    const Value usual = IsStandRideState() ? config["RoleNameRideStandAddHeightDefault"]
                                           : config["RoleNameRideAddHeightDefault"];
    name_lift_ = config["RoleNameRideAddHeight"][horse_res_id_].Num(usual.Num());
  }
  const bool rides = IsRideState() && !IsMonsterState();
  UpdateShadow();
  SetScale(float(new_scale));
  HideOrShowAllEffect(!rides);
  Lift(rides);
}

// The height of body and name. It changes with the action, as riders fight on foot.
void Role::Lift(bool rides) {
  // On a mount from 13 up with a lift of 60, body and name both rise by 60. For mounts 1 to 12 the
  // sheet already holds the rider on the mount, so the name alone rises. On foot both are back at
  // their usual height, but a monster keeps the lift of its name.
  const bool is_high = rides || IsMonsterState();
  SetNameComHeight(float(COMMON_CONSTS::ROLE_FIXED_HEIGHT + (is_high ? name_lift_ : 0)));
  model->SetHeightOffset(rides && !ShowsRider(horse_res_id_) ? float(name_lift_) : 0);
}

void Role::UpdateShadow() { SetShadowVisible(!model->IsVisible() || IsMonsterState() || IsRideState()); }

void Role::SetNameComHeight(float new_height) {
  // The boards are laid out again only when the height really changes, as this runs with each
  // refresh of the animation.
  if (std::exchange(fixed_height, new_height) != new_height) UpdateUiPos();
}

void Role::SetIsPingbiChibang(bool hidden) {
  if (std::exchange(is_pingbi_chibang_, hidden) != hidden) RefreshAnimation();
}
void Role::SetIsDefaultDisplay(bool plain) {
  if (std::exchange(is_default_display_, plain) != plain) RefreshAnimation();
}

// --- drawing ---

void Role::RefreshAnimation() {
  // No action has begun yet, so there is no sheet to choose. The first action draws what was set
  // until then.
  if (!action_name) return;
  if (IsMonsterState()) return SetMonsterAnimation();
  const Look look = GetLook();
  // Must come before ShowMount, which reads the model's height offset to put the mount back on the
  // ground.
  Lift(look.rides);
  ShowBody(look);
  ShowWuqi(look);
  ShowChibang(look);
  ShowMount(look);
  ShowCircles();
}

// The steps build on each other: digging replaces the action, the action decides whether the role
// rides, and riding or a special pose then replaces the body. Moving one of them up would make it
// judge by a value that is not final yet.
Role::Look Role::GetLook() const {
  const auto [dir, flip] = GetResDirNumAndFlipFlag();
  Look look{.action = action_name, .frame_interval = delay_per_unit, .dir = dir, .flip = flip};
  // Since this swaps in an attack pose before `rides` is worked out, a digging role is drawn on
  // foot even while it has a mount.
  if (IsDigging()) {
    look.action = AtkVariants[1];
    look.frame_interval = 0.1;
  }
  // `sex` is 0 or 1 and `prof` is held to 1 to 3, because both are used as indexes into the tables
  // of bodies below.
  const int sex = GetAttr(ACTOR_SEX) == GameEnum::FEMALE, pose = GetAtkVariant(look.action),
            prof = std::clamp(RoleData::GetRoleBaseProf(GetAttr<int>(ACTOR_PROF)), 1, 3);
  look.rides = IsRideState() && (look.action == Stand || look.action == Run);
  look.body = is_default_display_ ? DefaultDisplayID[sex] : role_res_id_;
  // A special body without a sheet is painted in the role's clothes: their number is put before its own.
  const auto dress = [&](int body, int craft = 0) {
    // The body's own sheet is looked up for the current action and direction; if it exists, its
    // number is used as it is. Otherwise the number is put together: for mount 1, a woman of
    // profession 3 and clothes 12, the body is 90040 + 1, the craft is 4, and the result is 12 *
    // 100000 + 90041 + 4 = 1290045.
    const std::string sheet = ResPath::GetRoleAnimPath(body, look.action.View(), look.dir).path;
    if (Engine::Get<ResourceMgr>().Seek(sheet)) return body;
    const int clothes = is_default_display_ ? 0 : std::clamp(role_res_id_ / kClassLooks, 0, 9999);
    return clothes * 100000 + body + craft;
  };
  if (look.rides && ShowsRider(horse_res_id_))
    look.body = dress(RideDisplayID[horse_res_id_] + sex, 2 * (prof - 1));
  // Someone who stands on a mount keeps still while the mount moves, so running is shown with the
  // standing sheet and its slower or faster timing, whichever FrameTime::Stand gives.
  if (look.rides && IsStandRideState() && look.action == Run) {
    look.action = Stand;
    look.frame_interval = FrameTime::Stand;
  }
  // Poses 3 to 6 take the body of the profession's connected skill, pose 7 one that depends on sex
  // alone. These replace the whole figure, also its plain display.
  if (pose >= 3) {
    look.is_special = true;
    look.body =
        dress(pose == 7 ? SkillApi::SKILL_YITIAN_RES[sex] : SkillApi::CONNECT_SKILL_RES[prof - 1][sex]);
  }
  return look;
}

void Role::ShowBody(const Look& look) {
  if (!look.body) return ClearLayer(InnerLayerType::Shadow);
  PlayLayer(InnerLayerType::Main, ResPath::GetRoleAnimPath(look.body, look.action.View(), look.dir),
            look.flip, look.frame_interval);
  // The shadow of the previous action would otherwise stay on its layer under a rider or a special
  // pose.
  if (look.rides || look.is_special) return ClearLayer(InnerLayerType::Shadow);
  const int sex = GetAttr<int>(ACTOR_SEX);
  PlayLayer(InnerLayerType::Shadow, ResPath::GetRoleShadowAnimPath(sex, look.action.View(), look.dir), false,
            look.frame_interval);
}

void Role::ShowWuqi(const Look& look) {
  int weapon = is_default_display_ ? DefaultDisplayID[2] : wuqi_res_id_;
  // The order decides: the pickaxe replaces even the plain weapon, and the next line can still
  // take away either, as a sitting rider and a special pose show none.
  if (IsDigging() || Mining::inMiningFB()) weapon = MINING_WUQI_RES;
  if (look.is_special || (look.rides && !IsStandRideState())) weapon = 0;
  const int layer = IsWuqiUp(look.dir) ? InnerLayerType::WuqiUp : InnerLayerType::WuqiDown;
  const auto anim = weapon ? ResPath::GetWuqiAnimPath(weapon, look.action.View(), look.dir) : ResPath::Anim();
  PlayPart(last_wuqi_layer_, layer, anim, look.flip, look.frame_interval);
}

void Role::ShowChibang(const Look& look) {
  using namespace GameMath;
  const bool hidden = is_pingbi_chibang_ || look.is_special || (look.rides && !IsStandRideState());
  // Seen from behind, the wings belong in front of the body. Facing right they do so only while
  // standing or running; an attack to the right draws them on the lower layer.
  const bool from_behind = look.dir == DirUp || look.dir == DirUpRight ||
                           (look.dir == DirRight && (look.action == Stand || look.action == Run));
  const int layer = from_behind ? InnerLayerType::ChibangUp : InnerLayerType::ChibangDown;
  const auto anim = chibang_res_id_ && !hidden
                        ? ResPath::GetChibangAnimPath(chibang_res_id_, look.action.View(), look.dir)
                        : ResPath::Anim();
  PlayPart(last_chibang_layer_, layer, anim, look.flip, look.frame_interval);
}

void Role::ShowMount(const Look& look) {
  // The animation is left empty at first, and an empty one clears the layer. So a role that
  // dismounts or starts to fight loses its mount without a separate step. The start time is that
  // of the action, which keeps the mount in step with the rider.
  DrawObj::LayerAnim mount{.layer = InnerLayerType::Mount,
                           .mirrored = look.flip,
                           .frame_interval = float(look.frame_interval),
                           .loops = loops,
                           .at = Point{},
                           .start_time = action_begin_time};
  if (!look.rides || look.is_special || ShowsRider(horse_res_id_)) {
    // on foot, or the body includes the mount
  } else if (IsStandRide8Dir()) {
    mount.anim = ResPath::GetHorseAnimPath(horse_res_id_, Stand.View(), look.dir);
    mount.at = Point{0, -40};
  } else if (IsStandRideState()) {
    // Mounts 1001 to 2000 have one sheet for every direction and are not mirrored; those above
    // 2000 took the branch before, which must therefore be tested first.
    mount.anim = ResPath::GetStandHorseAnimPath(horse_res_id_);
    mount.mirrored = false;
    mount.at = Point{-8, -20};
  } else {
    mount.anim = ResPath::GetHorseAnimPath(horse_res_id_, look.action.View(), look.dir);
    // Lift has raised the whole model, mount included, so the same height is taken off again: an
    // offset of 60 puts the mount at -60.
    mount.at = Point{0, -model->GetHeightOffset()};  // on the ground
  }
  model->ChangeLayerResFrameAnim(mount);
}

// The circle below the role and the hoop turn evenly, whatever the role does.
void Role::ShowCircles() {
  auto show = [this](int& last, int id, int layer, ResPath::Anim (*path)(int)) {
    // An unchanged id returns early, since setting the animation again with each action could
    // break the even turning.
    if (std::exchange(last, id) == id) return;
    model->ChangeLayerResFrameAnim(
        {.layer = layer, .anim = id ? path(id) : ResPath::Anim(), .frame_interval = FrameTime::Stand});
  };
  const bool plain = is_default_display_;
  show(last_zf_res_id_, plain ? 0 : zf_res_id_, InnerLayerType::BuffEffectDown, ResPath::GetFaZhenAnimPath);
  // The hoop disappears when the role dies, while the circle below stays.
  show(last_hoop_res_id_, plain || action_name == Dead ? 0 : hoop_res_id_, InnerLayerType::DouLi,
       ResPath::GetHoopAnimPath);
}

// Monster sheets know fewer actions, so the role's are mapped: running becomes Move, waiting
// becomes Stand, and each attack pose becomes Atk. Digging is tested last, so a monster that runs
// while it digs is shown moving.
void Role::SetMonsterAnimation() {
  Name action = action_name;
  double frame_interval = delay_per_unit;
  if (action == Run) {
    action = Move;
    frame_interval = FrameTime::Move;
  } else if (action == SceneObjState::Wait) {
    action = Stand;
  } else if (GetAtkVariant(action) >= 0) {
    action = Atk;
  } else if (IsDigging()) {
    action = Atk;
    frame_interval = 0.07;
  }
  const auto [dir, flip] = GetResDirNumAndFlipFlag();
  PlayLayer(InnerLayerType::Main, ResPath::GetMonsterAnimPath(role_monster_id_, action.View(), dir), flip,
            frame_interval);
  // Parts that the role wore before the change are taken off, as the monster's sheet is the whole
  // figure.
  PlayPart(last_wuqi_layer_, 0);
  PlayPart(last_chibang_layer_, 0);
  ClearLayer(InnerLayerType::Shadow);
  ClearLayer(InnerLayerType::Mount);
}

// --- actions ---

struct ShownPlaces {  // for developers: the tile behind the name
  bool is_on = false;
};

void Role::OnLogicPosChange() {
  // The first position is set before the board exists, hence the test for it.
  if (Engine::Get<ShownPlaces>().is_on && name_board) UpdateNameBoard();
  const int footprint = GetFootPrintEffectResId();
  const bool has_begun = bool(action_name);
  if (!footprint || !has_begun || Status::NowTime < next_create_footprint_time_) return;
  // The time moves on even if footprints are hidden by the settings, so turning them on does not
  // release one at once.
  next_create_footprint_time_ = Status::NowTime + COMMON_CONSTS::FOOTPRINT_CREATE_GAP_TIME;
  if (!SceneDisplay::Instance->IsPingbiFootprint()) Scene::CreateFootPrint(*this, footprint);
}

// After an attack the role keeps a fighting pose for a moment; other roles only while few actions are
// waiting.
void Role::DoAttack(int skill_id, int skill_level, int sound_id, int dir) {
  Character::DoAttack(skill_id, skill_level, sound_id, dir);
  // A pose still held from the last attack is cut short, so that the new attack does not wait for
  // it to end.
  if (IsWait()) StopAction();
  constexpr double kMoment = 0.01;
  if (!IsMainRole()) {
    if (GetActionCount() < 3) AddAction({.state = SceneObjState::Wait, .duration = kMoment});
  } else if (skill_id != SkillApi::SKILL_CHONGZHUANG) {
    // After a connected follow-up skill the pose lasts 0.01 instead of 1, so the next blow of the
    // series can come without a pause.
    const bool follows_up = SkillApi::isConnectSkillSub(skill_id);
    AddAction({.state = SceneObjState::Wait, .duration = follows_up ? kMoment : 1});
  }
}

Character::AtkAction Role::GetAtkAction(int act, int sound) const {
  // A plain attack ignores the sound passed in: it depends on whether a weapon is worn.
  if (action_param.skill_id == 0) sound = wuqi_res_id_ ? AudioEffect::AtkWuqi : AudioEffect::Atk;
  if (act >= 100) return {Run, sound};
  // An act from 1 to 7 is the index of its pose. Others below 100, such as 0 or 9, fall back to
  // pose 1, which keeps the index in range.
  return {AtkVariants[act >= 1 && act <= 7 ? act : 1], sound};
}

void Role::EnterStateDead() {
  const bool is_male = GetAttr(ACTOR_SEX) == GameEnum::MALE;
  // A role that was already dead when it came into the scene makes no sound.
  if (!came_dead)
    AudioManager::Instance->PlayEffectById(is_male ? AudioEffect::DeadMale : AudioEffect::DeadFemale);
  Character::EnterStateDead();
}

void Role::OnClick() {
  Character::OnClick();
  ShowSelection();
}

// A mark turns over a role in auto-battle, unless that lasts only a moment.
void Role::OnGuajiState(bool on) {
  constexpr int kMark = 2;
  // A timer number other than 0 means that the mark is still pending; a repeated call must not
  // start a second one.
  if (on && !guaji_timer_) {
    guaji_timer_ = AddDelayTimer(
        [this] {
          // Cleared when the timer fires, so that the member never names a timer that has run out.
          guaji_timer_ = 0;
          AddEffect(kMark, EffectType::Continue, 1, Point{20, 70});
        },
        1);
  } else if (!on) {
    CancelQuest(guaji_timer_);
    RemoveEffect(kMark, EffectType::Continue);
  }
}

// --- boards ---

void Role::CreateBoard() {
  SetNameBoard(::New<RoleNameBoard>());
  CreateHpBoard();
  UpdateNameBoard();
}

template <class Board>
void Role::AttachTitle(Own<Board>& board) {
  board = ::New<Board>();
  model->AttachNode(board->GetRootNode(), Point{}, GRQ_SCENE_OBJ, InnerLayerType::Title);
}

void Role::UpdateNameBoard() {
  // The cast relies on CreateBoard, which puts a RoleNameBoard here before it first calls this.
  static_cast<RoleNameBoard&>(*name_board).SetRole(GetVo());
  if (Engine::Get<ShownPlaces>().is_on) {
    NameList names = SceneLogicApi::GetRoleNameBoardText(GetVo());
    names.push_back({.text = Format(" (%d,%d)", {GetLogicPos().x, GetLogicPos().y})});
    name_board->SetNameList(names);
  }
  UpdateUiPos();
}

void Role::UpdateTitle() {
  title_layer_->CreateTitleEffect(GetVo());
  // Applied again after the effect is made anew, so that the new one follows the setting too.
  SetTitleLayerVisible(title_vis_);
  UpdateUiPos();
}
void Role::UpdateOffice() {
  office_layer_->CreateOfficeEffect(GetVo());
  SetOfficeLayerVisible(office_vis_);
  UpdateUiPos();
}
void Role::UpdateSide() {
  side_layer_->CreateByVO(GetVo());
  SetSideLayerVisible(side_vis_);
}

void Role::SetTitleLayerVisible(bool visible) {
  // The setting is stored apart from the result: with the model hidden, `true` shows nothing now
  // but stays in title_vis_, and a later call to UpdateTitle can bring the title back.
  title_layer_->SetTitleVisible((title_vis_ = visible) && model->IsVisible());
}
void Role::SetOfficeLayerVisible(bool visible) {
  office_layer_->SetVisible((office_vis_ = visible) && model->IsVisible());
}
void Role::SetSideLayerVisible(bool visible) {
  side_layer_->SetVisible((side_vis_ = visible) && model->IsVisible());
}

// Name, rank and title are stacked.
void Role::UpdateUiPos() {
  Character::UpdateUiPos();
  if (!side_layer_) return;  // still being made
  float top = Node(name_board->GetRootNode()).GetPosition().y;
  top += static_cast<RoleNameBoard&>(*name_board).GetCurHeight();
  // With the name board at 100 and 40 high, the office board goes to 145. If that is 20 high, the
  // title goes to 175; with a height of 0 it moves down to 155.
  Node(office_layer_->GetRootNode()).SetPosition(0, top + 5);
  Node(title_layer_->GetRootNode()).SetPosition(0, top + office_layer_->height + 15);
}

// Titles are pictures of about this size.
Rect Role::GetNameBox() const {
  constexpr Size kTitle{130, 40};
  Rect box = Character::GetNameBox();
  if (box.Empty() || !title_layer_) return box;
  if (office_vis_) box.height += office_layer_->height;
  if (!title_vis_ || !model->IsVisible() || !title_layer_->HasTitle()) return box;
  const float width = std::max(box.width, kTitle.width);
  // The box is centred anew on the role, as the title may be wider than the name. A name of 90 by
  // 20 with an office board 20 high gives 130 by 80, starting 65 left of the role.
  return {GetRealPos().x - width / 2, box.y, width, box.height + kTitle.height};
}

void Role::SetNameCovered(bool covered) {
  // Compared before the base call, because SceneObj::SetNameCovered overwrites the flag that is
  // read here.
  if (covered != IsNameCovered() && title_layer_) {
    title_layer_->SetCovered(covered);
    office_layer_->SetCovered(covered);
  }
  Character::SetNameCovered(covered);
}

// --- attributes ---

void Role::SetAttr(int key, double value) {
  // Read before the base stores the new value; the tests for a rise in level and for an unchanged
  // value need it.
  const auto old_value = GetAttr<double>(key);
  Character::SetAttr(key, value);
  switch (key) {
    case ENTITY_MODEL_ID:
    case ACTOR_WEAPON_APPEARANCE:
    case ACTOR_WING_APPEARANCE:
    case ACTOR_MOUNT_APPEARANCE:
    case ACTOR_MONSTER_ID:
    case ACTOR_ZHENFA_APPEARANCE:
    // UpdateResId has to go first: the drawing reads the copied ids, not the attributes.
    case ACTOR_HOOP_APPEARANCE: UpdateResId(); return RefreshAnimation();
    case CREATURE_LEVEL:
      if (value > old_value)
        model->ChangeLayerResFrameAnim({.layer = InnerLayerType::UpLevel,
                                        .anim = ResPath::GetEffectUiNew(ResPath::UpLevel),
                                        .frame_interval = FrameTime::Effect,
                                        .loops = 1});
      return;
    case ACTOR_CAMP:
    case ACTOR_CAMP_INDEX:
    case ACTOR_GUILD_ID:
    case ACTOR_NOBILITY_LEVEL:
    case ACTOR_YUANSHEN:
    case ACTOR_SHENWEI_LV:
    case ACTOR_GUILD_WAR_KUANG: return UpdateNameBoard();
    case ACTOR_WARPATH_ID: return UpdateOffice();
    case ACTOR_HIDE_PART:
      if (value == old_value) return;
      UpdateNameBoard();
      UpdateTitle();
      UpdateOffice();
      return UpdateSide();
    case CREATURE_STATE: return RefreshAnimation();
    case ACTOR_CURRENT_HEAD_TITLE: return UpdateTitle();
    case ACTOR_FENGSHEN_LEVEL:
    case ACTOR_INNER_SHIELD:
    case ACTOR_GUILD_FLAG:
    case ACTOR_ESCORT_CAMP_ROLE: return UpdateSide();
    case ACTOR_SPECIAL_BUFF_TYPE: {
      UpdateSide();
      const Point at = GetRealPos();
      // The number shown is 1000 plus the type, held to a million: type 5 gives 1005.
      if (value > 0)
        FightApi::OnChangeHp(at.x, at.y + 100, 0, int(std::min(1000 + value, 1e6)), IsMainRole());
      return;
    }
    case ACTOR_GUAJI_STATE: return OnGuajiState(value > 0);
  }
}

void Role::SetNameValue(int key, const Value& value) {
  if (key == RoleApi::GUILD_NAME)
    GetVo().guild_name = value.Str();
  else if (key == ACTOR_CAMP_INDEX)
    GetVo().camp_index = value.Str();
  else
    Character::SetNameValue(key, value);
  // The board reads its texts from the value object, so it is refreshed after the text is stored
  // there.
  UpdateNameBoard();
}

static const DevWords words{DevWords::Console,
                            {{"pos", "show role pos [on/off]", [](const DevWords::Arguments& a) {
                                // Any text other than exactly "on" turns the display off. The
                                // boards are then refreshed at once, without waiting for a step.
                                Engine::Get<ShownPlaces>().is_on = a.text == "on";
                                Scene::Instance->RefreshRoleName();
                                if (MainRole* role = Scene::Instance->GetMainRole()) role->UpdateNameBoard();
                              }}}};
