/*
 * Keeps the animations that play on a character, and its buffs. Each entry of effect_list_ is
 * counted once through FightApi when AddEffect pushes it and discounted once when it leaves the
 * list, whether it ends by itself, is removed or is dropped with the others. Buffs are kept in the
 * value object, and the methods that add or delete them end in CheckShadow, except where a held
 * buff is merely replaced.
 */
#include "core/debug.h"
#include "core/require.h"
#include "core/status.h"
#include "core/util.h"
#include "game/fight/api.h"
#include "game/scene/obj/character.h"
#include "ui/render_unit.h"

// --- effects ---

// Most effects look the same from everywhere. Of the others there is a sheet for each direction, or one for
// each that isn't a mirror image.
std::pair<ResPath::Anim, bool> Character::GetEffectAnim(int effect, int end) const {
  if (effect < ResPath::DirEffectBegin || effect >= end) return {ResPath::GetEffectAnimPath(effect), false};
  // These have a full set of sheets, so the direction number is added to the id and nothing is
  // mirrored. The others get the reduced number below, which is right only together with its flip
  // flag.
  if (IsInTable(effect, Cfg("CLIENT_GAME_GLOBAL_CFG")["EffectNeed8Dir"]))
    return {ResPath::GetEffectAnimPath(effect + GetDirNumber()), false};
  const auto [dir, flip] = GetResDirNumAndFlipFlag();
  return {ResPath::GetEffectAnimPath(effect + dir), flip};
}

// The list holds at most one effect for a pair of id and type, because the old one is removed
// first. Id 0 is logged and ignored.
void Character::AddEffect(int effect_id, EffectType type, double remain_time, std::optional<Point> at) {
  if (effect_id == 0) return ErrorLog("AddEffect error");
  RemoveEffect(effect_id, type);
  const bool is_below = type == EffectType::FootContinue;
  // Only the two continuing types can loop, and only with time left; with remain_time 0 they play
  // once like the rest. A looping effect gets no listener below, so it stays until it is removed
  // or dropped.
  const bool lasts = (is_below || type == EffectType::Continue) && remain_time > 0;
  const int layer = is_below ? InnerLayerType::BuffEffectDown : InnerLayerType::BuffEffectUp;
  const double interval =
      Cfg("CLIENT_GAME_GLOBAL_CFG")["EffectFrameTime"][effect_id].Num(FrameTime::SkillEffect);
  const auto [anim, flip] = GetEffectAnim(effect_id);
  auto node = RenderUnit::CreateAnimSprite(anim, float(interval), lasts ? COMMON_CONSTS::MAX_LOOPS : 1, flip);
  node->setVisible(showEffect_);
  if (!lasts)
    node->addEventListener([ended = Tie([this](AnimateSprite* sprite) { EndEffect(sprite); })](
                               AnimateSprite* sprite, AnimateEventType event, int) {
      // A failed load must end the effect too, or its entry and its count would stay, as no Stop
      // would follow.
      if (event == AnimateEventType::Stop || event == AnimateEventType::AsyncLoadFail) ended(sprite);
    });
  auto holder = Make<XNode>();  // hidden with the character; the effect in it by HideOrShowAllEffect
  holder->addChild(node);
  model->AttachNode(holder, at, GRQ_SCENE_OBJ, layer);
  effect_list_.push_back({effect_id, type, node});
  FightApi::AddCharEffectCount();
}

// The effect sits in a holder of its own, so taking out the parent takes both from the model.
static void Remove(AnimateSprite& effect) {
  if (XNode* holder = effect.getParent()) holder->removeFromParent();
}

void Character::EndEffect(AnimateSprite* node) {
  Remove(*node);
  // A burst that RemoveEffect has already taken off the list still comes here when it stops.
  // Nothing is erased then, and it must not be discounted a second time.
  if (std::erase_if(effect_list_, [&](const BodyEffect& effect) { return effect.node == node; }))
    FightApi::DelCharEffectCount();
}

void Character::RemoveEffect(int effect_id, EffectType type) {
  auto found = std::ranges::find_if(
      effect_list_, [&](const BodyEffect& effect) { return effect.id == effect_id && effect.type == type; });
  if (found == effect_list_.end()) return;
  if (type != EffectType::Explode) Remove(*found->node);  // a burst plays to its end
  effect_list_.erase(found);
  FightApi::DelCharEffectCount();
}

// Also forgets the effects noted in the value object, which DropEffects leaves as they are.
void Character::RemoveAllEffect() {
  DropEffects();
  GetVo().effect_list.clear();
}

void Character::DropEffects() {
  // The list is emptied before the nodes go, so an EndEffect during the loop finds no entry and
  // can't discount twice. Bursts are cut short here, unlike in RemoveEffect.
  for (const BodyEffect& effect : std::exchange(effect_list_, {})) {
    Remove(*effect.node);
    FightApi::DelCharEffectCount();
  }
}

void Character::HideOrShowAllEffect(bool show) {
  // Remembered for AddEffect, which gives later effects the same visibility.
  showEffect_ = show;
  for (const BodyEffect& effect : effect_list_) effect.node->setVisible(show);
}

AnimateSprite* Character::GetEffectNodeByIdAndType(int effect_id, EffectType type) const {
  for (const BodyEffect& effect : effect_list_)
    if (effect.id == effect_id && effect.type == type) return effect.node;
  return nullptr;
}

void Character::OnBeHit() {
  constexpr int kHit = 259;
  // At most one flash in 0.3 seconds, however many blows land: after one at 10.0 a hit at 10.2
  // shows nothing.
  if (beHitEffectTime_ >= Status::NowTime) return;
  beHitEffectTime_ = Status::NowTime + 0.3;
  const Point at = GetRealPos();
  FightApi::SetFightEffect(at.x, at.y + 50, kHit, FrameTime::EffectFast);
}

// --- buffs ---

static bool IsSame(const BuffVo& a, const BuffVo& b) {
  return a.buff_type == b.buff_type && a.buff_group == b.buff_group;
}

// A buff with the same type and group is overwritten in place. The set of held types and groups is
// then unchanged, so the shadow is checked only for a new one.
void Character::AddBuff(const BuffVo& buff) {
  auto& buffs = GetVo().buff_list;
  for (BuffVo& held : buffs)
    if (IsSame(held, buff)) return void(held = buff);
  buffs.push_back(buff);
  CheckShadow();
}

// Changes the time alone; a buff that isn't held is ignored, not added.
void Character::UpdateBuff(const BuffVo& buff) {
  for (BuffVo& held : GetVo().buff_list)
    if (IsSame(held, buff)) held.buff_time = buff.buff_time;
}

void Character::DelBuff(int type, int group) {
  std::erase_if(GetVo().buff_list,
                [=](const BuffVo& buff) { return buff.buff_type == type && buff.buff_group == group; });
  CheckShadow();
}

void Character::DelBuffByType(int type) {
  std::erase_if(GetVo().buff_list, [=](const BuffVo& buff) { return buff.buff_type == type; });
  CheckShadow();
}

void Character::DelAllBuff() {
  GetVo().buff_list.clear();
  CheckShadow();
}

bool Character::HasBuffByType(int type) const {
  return std::ranges::any_of(GetVo().buff_list, [=](const BuffVo& buff) { return buff.buff_type == type; });
}
bool Character::HasBuffByGroup(int group) const {
  return std::ranges::any_of(GetVo().buff_list, [=](const BuffVo& buff) { return buff.buff_group == group; });
}

void Character::CreateTalkData(Talk talk) {
  // Made at the first talk and reused, so the height is the one the character had then.
  if (!talk_bubble_) talk_bubble_ = ::New<TalkBubble>(*model, GetFixedHeight());
  talk_bubble_->Say(std::move(talk));
}
