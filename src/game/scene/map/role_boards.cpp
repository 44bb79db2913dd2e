// Boards without names: titles, marks and HP bars.
#include "core/global_events.h"
#include "core/global_func.h"
#include "engine/widgets/hp_bar.h"
#include "game/gods/api.h"
#include "game/mainui/api.h"
#include "game/office/api.h"
#include "game/scene/map/name_board.h"
#include "ui/render_unit.h"
#include "ui/widget/title.h"

using enum OBJ_ATTR::Key;

// Some scenes hide titles and ranks of players.
static int64_t GetPart(const RoleVo& vo, int key) {
  // A hidden part reads as 0, the same as having none, so callers take off what was shown before
  // instead of merely adding nothing.
  return vo.GetAttr(ACTOR_HIDE_PART) > 0 ? 0 : vo.GetAttr(key);
}

// Plays an endless animation; without `anim` it is removed.
static void Play(XNode& root, Ref<AnimateSprite>& movie, const ResPath::Anim& anim, Point at = {}) {
  // Dropping the reference along with the node keeps `movie` usable as a test for whether an
  // animation is there, as HasTitle does.
  if (!anim) {
    if (movie) movie->removeFromParent();
    movie = nullptr;
    return;
  }
  // The sprite is made once and reused, while place and animation are set on every call, so a mark
  // can move or change without being rebuilt.
  if (!movie) root.addChild(movie = AnimateSprite::create(), 10);
  movie->setPosition(at);
  RenderUnit::UpdateAnimate(movie, anim);
}

void RoleTitleBoard::CreateTitleEffect(const RoleVo& vo) {
  SetTitle(int(GetPart(vo, ACTOR_CURRENT_HEAD_TITLE)));
}
void RoleTitleBoard::SetTitle(int id) { Play(*root_node, movie_, id ? Title::GetAnim(id) : ResPath::Anim()); }

void RoleOfficeBoard::CreateOfficeEffect(const RoleVo& vo) {
  // The shift binds tighter than the mask, so this takes bits 16 to 31: 21 << 16 gives level 21,
  // while 0xffff alone gives 0.
  const int level = int(GetPart(vo, ACTOR_WARPATH_ID) >> 16 & 0xffff);
  // Until something answers the port, any level above 0 is shown as stage 1.
  const bool is_known = Office::GetJieStarByLevel.HasAnswer();
  SetTitle(level == 0 ? 0 : is_known ? Office::GetJieStarByLevel(level).stage : 1);
}

void RoleOfficeBoard::SetTitle(int stage) {
  Play(*root_node, movie_, stage ? ResPath::GetOfficeTitleAnimPath(stage) : ResPath::Anim());
  // Goes back to 0 with the rank, so no room stays reserved for it.
  height = stage ? 30 : 0;
}

// --- marks beside players ---

void RoleSideBoard::CreateByVO(const RoleVo& vo) {
  SetFengShen(int(GetPart(vo, ACTOR_FENGSHEN_LEVEL)), int(vo.GetAttr(ACTOR_PROF)));
  auto effect = [](bool shown, int id) { return shown ? ResPath::GetEffectUiNew(id) : ResPath::Anim(); };
  const bool has_flag = vo.GetAttr(ACTOR_GUILD_FLAG) > 0;
  const int64_t escort_role = vo.GetAttr(ACTOR_ESCORT_CAMP_ROLE);
  // The flag takes -85 when there is one, and the shield then moves outwards to -115.
  Play(*root_node, shield_, effect(vo.GetAttr(ACTOR_INNER_SHIELD) > 0, 38), {has_flag ? -115.f : -85.f, 157});
  Play(*root_node, guildFlag_, effect(has_flag, 39), {-85, 157});
  Play(*root_node, escort_, effect(escort_role > 0, int(200 + escort_role)), {0, 232});
  // The cast gives null for the data of other players, so a buff is clickable only on the player's
  // own role.
  const auto* main_role = dynamic_cast<const MainRoleVo*>(&vo);
  SetSpecialBuff(int(vo.GetAttr(ACTOR_SPECIAL_BUFF_TYPE)), main_role && main_role->isMain);
}

// Shows or removes an image; `at` is the middle of its upper edge.
void RoleSideBoard::Show(Ref<XImage>& image, bool shown, Point at) {
  // Does nothing when the image is already in the wanted state; `at` counts only when it is
  // created.
  if (shown && !image) {
    image = XUI::CreateImageView(at.x, at.y);
    image->setAnchorPoint(0.5f, 1);
    root_node->addChild(image);
  } else if (!shown && image) {
    image->removeFromParent();
    image = nullptr;
  }
}

void RoleSideBoard::SetFengShen(int level, int prof) {
  Show(fengShen_, level > 0, {-60, 119});
  Show(fengShenTitle_, level > 0, {-60, 150});
  // Below level 1 both images have just been removed and are null, so nothing after this may touch
  // them.
  if (level <= 0) return;
  fengShenTitle_->loadTexture(ResPath::GetScene("fs_image_mark"));
  if (const std::string title = FengShen::GetTitleRes(level, prof); !title.empty())
    fengShen_->loadTexture(ResPath::GetScene(title));
}

void RoleSideBoard::SetSpecialBuff(int buff_id, bool clickable) {
  constexpr float kTop = COMMON_CONSTS::ROLE_FIXED_HEIGHT;
  // Cleared first, so that a click after the buff has gone, or with an unknown buff, fires
  // nothing.
  sp_buff_cfg_ = {};
  Show(sp_buff_bg_, buff_id > 0, {0, kTop + 130});
  Show(sp_buff_, buff_id > 0, {0, kTop + 123});
  if (buff_id <= 0) return;
  sp_buff_bg_->loadTexture(ResPath::GetScene("hszd_di_buff1"));
  if (clickable) Node(sp_buff_bg_).AddClickEventListener(Tie(ON(ClickBuff)), false);
  sp_buff_cfg_ = GlobalFunc::GetBuffCfg(buff_id);
  if (sp_buff_cfg_) sp_buff_->loadTexture(ResPath::GetBuff(sp_buff_cfg_["icon"]));
}

void RoleSideBoard::ClickBuff() {
  if (sp_buff_cfg_) Fire(OtherEventType::SHOW_BUFF_LIST_AND_TIP, sp_buff_cfg_);
}

void RoleSideBoard::SetVisible(bool visible) {
  // Goes over single marks rather than the root node, which would hide the escort's mark and the
  // buff as well.
  for (Node node : {Node(fengShen_), Node(fengShenTitle_), Node(shield_), Node(guildFlag_)})
    node.SetVisible(visible);
}

// --- HP ---

static Ref<XLoadingBar> AddBar(XNode& root, float y, const char* bar, float height) {
  auto made = XHpBar::create(ResPath::GetFightRoot(bar), ResPath::GetFightRoot("hp_bg.png"), {70, height});
  made->setPosition(0, y);
  root.addChild(made);
  return made;
}

static void SetShare(const Ref<XLoadingBar>& bar, float share) {
  // Shares above 1 are cut: 1.7 gives 100, and 0.25 gives 25.
  bar->setPercent(std::min(share, 1.f) * 100);
}

HpMpBoard::HpMpBoard(bool is_own)
    : hp_board(AddBar(*root_node, 2.4f, is_own ? "hp_bar_green.png" : "hp_bar.png", 9)) {}

void HpMpBoard::SetHpPercent(float share) { SetShare(hp_board, share); }
void HpMpBoard::SetInnerPercent(float share) {
  // Made on the first call, so a board that is never told of inner force keeps a single bar.
  if (!inner_board_) inner_board_ = AddBar(*root_node, -2.4f, "inner_bar.png", 6);
  SetShare(inner_board_, share);
}

// Starts from the protected default constructor, which makes no bar, so `hp_board` has to be
// filled here before the inherited SetHpPercent can use it.
FlagHpBoard::FlagHpBoard() {
  root_node->setPosition(0, 300);
  hp_board = XUI::CreateLoadingBar(0, 0, ResPath::GetCommonBar("zjm_progress_red"),
                                   ResPath::GetCommonBar("zjm_progress_hhdq"), 180, 15, {10, 3, 10, 3});
  root_node->addChild(hp_board);
}
