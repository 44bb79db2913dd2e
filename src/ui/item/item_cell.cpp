/*
 * Draws one item as a stack of parts, each a node in parts_ that is created on first need and
 * afterwards only shown, hidden or given new content. A new row goes from SetData to OnFlush,
 * which hides the old parts, turns the row into item_ and lets DrawItem fill in what this item
 * needs. Setters that mark a single item call DrawPending first, since a drawing that came after
 * them would wipe the mark. In OnClick a lock comes before everything else: such a cell opens no
 * tip and calls no callback.
 */
#include "ui/item/item_cell.h"

#include "core/color_def.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/require.h"
#include "engine/engine.h"
#include "engine/render/animate_sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/image.h"
#include "game/bag/api.h"
#include "game/kill_dragon/api.h"
#include "game/tip/api.h"
#include "net/item_type.h"
#include "ui/api.h"
#include "ui/equip/tip_section.h"
#include "ui/item/item_cell_star.h"
#include "ui/item/item_cell_tag.h"
#include "ui/item/item_model.h"
#include "ui/widget/common_action.h"

using ResPath::GetCommon1, ResPath::GetCommonLevel;
using enum ItemKinds::ItemType;

static constexpr ItemKinds::Set IsZhuLongType{
    {itGossip, itFantian}, itWingVice, itWingGod, {itFateItem1, itFateGodItem4}, itSamsara};

// `at` is the spot of the cell on which the anchor falls: Job's {78, 78} with {1, 1} puts the
// upper right corner of its picture there.
struct ItemCell::Place {
  int z;
  Point at{SIZE / 2, SIZE / 2}, anchor{0.5f, 0.5f};
};
// Indexed by Part, so the rows must keep the order of that enum.
const ItemCell::Place ItemCell::kPlaces[kParts] = {
    {-1},                    // Bg
    {1},                     // Quality
    {2, {40, 38}},           // Icon
    {4, {3, 3}, {0, 0}},     // Bind
    {5},                     // Lock
    {6, {78, 78}, {1, 1}},   // Job
    {10, {22, 64}},          // Level
    {10, {54, 12}},          // YuHua
    {11, {56, 7}, {0, 0}},   // Up
    {99, {60, 60}, {0, 0}},  // Dot
    {12, {72, 5}, {1, 0}},   // Count
    {13, {72, 4}, {1, 0}},   // Enchantment
    {3},                     // Effect
    {2},                     // Model
    {3},                     // Tag
    {30},                    // Star
};

// T must be the same in each call for a part, as the cast is static and the first call decides
// what is created. Place and z are set only then, so a caller that changes them must also set them
// back.
template <class T>
T& ItemCell::Get(Part part) {
  Ref<XNode>& node = parts_[part];
  if (!node) {
    const Place& place = kPlaces[part];
    node = Make<T>();
    node->setPosition(place.at);
    node->setAnchorPoint(place.anchor);
    view->addChild(node, place.z);
  }
  node->setVisible(true);
  return static_cast<T&>(*node);
}

void ItemCell::ShowImage(Part part, const std::string& path) {
  if (path.empty()) return SetShown(part, false);
  auto& image = Get<XImage>(part);
  // Get has already shown the node again, so an unchanged picture needs no loading.
  if (image.getPath() != path) image.loadTexture(path);
}

void ItemCell::ShowNumbered(Part part, ResPath::Folder folder, const char* name, int number) {
  ShowImage(part, number > 0 ? folder(name + std::to_string(number)) : "");
}

void ItemCell::SetShown(Part part, bool shown) {
  if (parts_[part]) parts_[part]->setVisible(shown);
}

Own<ItemCell> ItemCell::OfClass(RenderClass cell_class) {
  Own<BaseRender> made = cell_class();
  auto* cell = dynamic_cast<ItemCell*>(made.get());
  if (!cell) throw ScriptError("the class isn't one of item cells");
  // Ownership passes on only now: if the check throws, `made` still holds the object and frees it.
  made.Release();
  return Own<ItemCell>(cell);
}

void ItemCell::Init() {
  BaseRender::Init();
  SetContentSize(SIZE, SIZE);
  SetCellBg(GetCommonLevel("cell_quality_0"));
  AddClickEventListener([] {});
}

// --- drawing ---

void ItemCell::SetData(const Value& row) {
  if (IsFar()) return BaseRender::SetData(row);  // drawn when it comes into view
  data = row;
  Redraw();
}

// ClearAllParts hides the Effect and Model sprites without stopping them. If DrawItem asks for the
// same animation, Play shows it running on; a sprite that is still hidden after that gets stopped
// at the end.
void ItemCell::OnFlush() {
  ClearAllParts();
  item_ = data ? ItemApi::ToItem(data) : nullptr;
  if (item_) DrawItem();
  for (Part part : {Effect, Model})  // a running animation isn't interrupted
    if (parts_[part] && !parts_[part]->isVisible()) Play(part, {}, 0);
}

void ItemCell::ClearAllParts() {
  // Starts after Bg, which belongs to the cell and not to the item.
  for (int part = Quality; part < kParts; ++part) SetShown(Part(part), false);
  SetShown(Dot, is_remind_);
  is_lock_ = false;
  MakeGray(false);
}

void ItemCell::DrawItem() {
  const ItemDataWrapper& item = *item_;
  const int item_id = item.item_id;
  item_cfg_ = ItemApi::GetItemConfig(item_id);
  const ItemCfg& cfg = *item_cfg_;
  // A bare id becomes a row, so code that reads the id from `data` needs no second case.
  if (data.IsNumber()) data = {{"item_id", item_id}};
  if (data.IsTable() && !data["item_id"].Int()) data.Set("item_id", item_id);  // rows may lack it

  const int dragon_icon = item.killDragon ? KillDragon::GetDragonIcon(item_id, item.killDragon) : 0;
  const int icon = dragon_icon ? dragon_icon : cfg.icon;
  ShowImage(Icon, icon >= 0 ? ResPath::GetItem(icon) : "");
  if (is_show_quality_icon_) ShowNumbered(Quality, GetCommonLevel, "cell_quality_", cfg.showQuality);
  if (item.dragonReborn)
    ShowNumbered(Job, GetCommonLevel, "reborn_tag_", item.dragonReborn);
  else
    ShowNumbered(Job, GetCommon1, "item_job_", IsInSlot() ? 0 : ItemApi::GetItemJob(item_id, true));
  ShowNumbered(YuHua, GetCommonLevel, "yuhua_tag", item.yuhua);
  SetQualityEffect(GetEffect());
  if (is_show_samsare_effect) ShowModel();

  if (item.num > 1) SetRightBottomText(GlobalFunc::ConverMoney(item.num, 2));
  if (item.lucky_value > 0 && GlobalTable("EquipSoulDevourCfg")["equipLists"][item_id])
    GetText(Enchantment).setString("+" + std::to_string(item.lucky_value));

  const ItemTag tag = GetItemTag(item, item_cfg_, item_tip_from_ == EquipTip::FROM_METHOD_PAGE);
  if (tag.kind == ItemTag::Level)
    ShowNumbered(Level, GetCommonLevel, "item_level_", tag.number);
  else if (tag.kind && (tag.kind != ItemTag::YuanShen || is_show_samsare_effect))
    ShowTag(tag);
  const ItemStars stars = GetItemStars(item, item_cfg_);
  if (stars.count) Get<ItemCellStar>(Star).SetData(stars);
  SetUpFlagIconVisible(IsMyGrid(GetName()) && BagApi::GetIsBetter(item_, item_cfg_, false));
}

// The label is reused for the next item, so its order is set each time: 14 lifts DragonMat above
// the count (12) and the enchantment (13), and other kinds go back to 3.
void ItemCell::ShowTag(const ItemTag& tag) {
  constexpr int kOverCount = 14;
  auto& label = Get<ItemCellTag>(Tag);
  label.SetData(tag);
  label.setLocalZOrder(tag.kind == ItemTag::DragonMat ? kOverCount : kPlaces[Tag].z);
}

// killDragon goes before zhuLongLv, and both before the config. A killDragon of 3 gives 103, which
// is in the range that SetQualityEffect lifts.
int ItemCell::GetEffect() const {
  const ItemDataWrapper& item = *item_;
  if (item.killDragon) return 100 + item.killDragon;
  if (item.zhuLongLv && IsZhuLongType(item_cfg_->type)) return ItemApi::GetZhuLongEffect(item.zhuLongLv);
  return item_cfg_->effectId;
}

bool ItemCell::IsInSlot() const {
  return item_tip_from_ == EquipTip::FROM_METHOD_PAGE || TipItem(item_, item_tip_from_).IsOther();
}

// Runs after the icon is drawn, because a model hides it. Play has to come before parts_[Model] is
// read, since it creates the sprite. Place, scale and order are set each time, as the next item
// may have another model.
void ItemCell::ShowModel() {
  const ItemModel model = GetItemModel(item_cfg_, IsInSlot());
  if (!model.anim) return;
  SetItemIconVisible(false);
  Play(Model, model.anim, FrameTime::Effect);
  XNode& sprite = *parts_[Model];
  sprite.setPosition(model.at);
  sprite.setScale(model.scale);
  sprite.setLocalZOrder(model.z);
}

// Doesn't restart a running animation. An empty one stops it.
void ItemCell::Play(Part part, const ResPath::Anim& anim, float frame_interval) {
  if (!anim && !parts_[part]) return;
  auto& sprite = Get<AnimateSprite>(part);
  sprite.setVisible(bool(anim));
  // The sprite itself remembers its last animation. The exchange stores the new one and compares
  // it with the old, so only a change gets as far as setAnimate or setStop.
  if (std::exchange(sprite.Field<ResPath::Anim>("anim"), anim) == anim) return;
  if (anim)
    sprite.setAnimate(anim.path, anim.name, AnimateSprite::kEndless, frame_interval);
  else
    sprite.setStop();
}

// --- settings of the cell ---

void ItemCell::SetCellBg(const std::string& path, float dx, float dy) {
  if (!is_show_cell_bg_) return;
  ShowImage(Bg, path);
  // The offset counts from the cell's middle: a dx of 5 gives x = 45. With 0 the picture keeps the
  // place it had.
  if (dx) parts_[Bg]->setPositionX(SIZE / 2 + dx);
  if (dy) parts_[Bg]->setPositionY(SIZE / 2 + dy);
}

void ItemCell::SetBgVisible(bool visible) {
  is_show_cell_bg_ = visible;
  SetShown(Bg, visible);
}

void ItemCell::SetQualityIconVisible(bool visible) {
  is_show_quality_icon_ = visible;
  SetShown(Quality, visible);
}

// Without `keep` the change lasts until the next drawing, when ClearAllParts goes back to
// is_remind_. x and y count only in the call that creates the dot.
void ItemCell::SetRemind(bool show, bool keep, float x, float y) {
  DrawPending();
  if (keep) is_remind_ = show;
  if (show && !parts_[Dot]) Get<XImage>(Dot).setPosition(x, y);
  ShowImage(Dot, show ? ResPath::GetRemindImg() : "");
}

// --- marks of this one item: it is drawn before them ---

void ItemCell::SetIsLock(bool lock, std::optional<std::string> reason, int lock_type) {
  // is_lock_ alone makes OnClick refuse the press. lock_type picks only the look, so unlocking
  // needs the type that was used for locking, or the grey or the picture stays.
  DrawPending();
  is_lock_ = lock;
  lock_reason_tip_ = reason ? *reason : L("Common.Cell_Lock_Tip");
  if (lock_type == LockGrey) MakeGray(lock);
  if (lock_type == LockImage) SetLockIconVisible(lock);
}

// Reaches only the parts created so far, which is why the pending item is drawn first.
void ItemCell::MakeGray(bool grey) {
  DrawPending();
  if (grey == is_gray_) return;
  is_gray_ = grey;
  for (Part part : {Icon, Quality, Job, YuHua, Effect, Model, Tag, Star})
    if (parts_[part]) parts_[part]->setDrawMode(grey ? DrawMode::Grey : DrawMode::Normal);
}

void ItemCell::SetItemIconVisible(bool visible) {
  DrawPending();
  SetShown(Icon, visible);
}

void ItemCell::SetBindIconVisible(bool visible) {
  DrawPending();
  ShowImage(Bind, visible ? GetCommon1("ty_djk_suo") : "");
}

void ItemCell::SetLockIconVisible(bool visible, const std::string& path) {
  DrawPending();
  ShowImage(Lock, !visible ? "" : path.empty() ? GetCommon1("ty_lock") : path);
}

void ItemCell::SetUpFlagIconVisible(bool visible) {
  DrawPending();
  // The jump is started once, with the picture; later calls only show or hide it.
  if (visible && !parts_[Up]) CommonAction::ShowJumpAction(&Get<XImage>(Up));
  ShowImage(Up, visible ? GetCommon1("ty_djk_jt1") : "");
}

// An empty cell has to be ruled out first, because item_cfg_ may still belong to an earlier item.
void ItemCell::MarkIfBetter() {
  SetUpFlagIconVisible(GetItem() && BagApi::GetIsBetter(item_, item_cfg_, true));
}

void ItemCell::SetQualityEffect(int effect) {
  DrawPending();
  constexpr float kInterval = 0.15f;
  Play(Effect, effect > 0 ? ResPath::GetItemCellQualityAnim(effect) : ResPath::Anim(), kInterval);
  // Effects from 100 to 200 go over the texts and the DragonMat label but stay below the stars at
  // 30; the others go back to 3, just above the icon.
  const bool above_all = effect >= 100 && effect <= 200;
  if (effect > 0) parts_[Effect]->setLocalZOrder(above_all ? 20 : kPlaces[Effect].z);
}

void ItemCell::SetRightBottomText(const std::string& text, std::optional<Color3B> color,
                                  std::optional<float> font_size, std::optional<float> outline) {
  DrawPending();
  XText& count = GetText(Count);
  count.setString(text);
  if (color) count.setColor(*color);
  if (font_size) count.setFontSize(*font_size);
  if (outline) count.enableOutline(COLOR4B::EDGE, *outline);
}

// `made` must be read before Get, which creates the part. The look is set only once, so a colour
// or size from a caller lasts. The box hangs by its lower right corner, so longer texts grow to
// the left from x = 72.
XText& ItemCell::GetText(Part part) {
  const bool made = parts_[part];
  auto& text = Get<XText>(part);
  if (made) return text;
  text.setFontName("bold");
  text.setFontSize(18);
  if (part == Enchantment) text.setColor(COLOR3B::ORANGE2);
  text.enableOutline(COLOR4B::EDGE, 2);
  text.setAlignment(HA_RIGHT, VA_TOP);
  text.setContentWH(SIZE, 20);
  return text;
}

Node ItemCell::CreateImage(const std::string& path, float x, float y, int z) {
  auto image = XImage::create(path);
  image->setPosition(x, y);
  return Node(view).Add(image, z, z);
}

// --- clicks ---

void ItemCell::OnClick() {
  if (is_lock_) return SysMsgApi::ErrorRemind(lock_reason_tip_);
  if (is_showtip_ && item_) TipApi::OpenItem(item_, item_tip_from_);
  BaseRender::OnClick();
}

bool ItemCell::IsMyGrid(Name grid) {
  static const Name mine[] = {GRID_TYPE_BAG, GRID_TYPE_STORAGE, GRID_TYPE_RECYCLE_BAG, GRID_TYPE_RECYCLE,
                              GRID_TYPE_GUILD};
  return std::count(std::begin(mine), std::end(mine), grid) > 0;
}
