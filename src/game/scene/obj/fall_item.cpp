/*
 * Shows loot with its icon, light and name, decides whether it may be picked up, and plays its
 * flight to the taker. The name labels are borrowed from FallItemTextMgr in CreateBoard and handed
 * back in Delete; before InitText has filled the pool, loot gets no name. Picking waits for two
 * times on the game clock: the lock_time of the value object, and next_pick_time_, which
 * ResetPickTime and Ignore push ahead.
 */
#include "game/scene/obj/fall_item.h"

#include "core/process.h"
#include "core/status.h"
#include "engine/widgets/trail.h"
#include "game/bag/api.h"
#include "game/bag/item_data.h"
#include "game/drop/api.h"
#include "game/equip/api.h"
#include "game/scene/map/game_map_helper.h"
#include "game/setting/api.h"
#include "net/messages/system_15.h"
#include "ui/render_unit.h"

using namespace tagAwardType;

FallItem::FallItem(std::shared_ptr<FallItemVo> vo) : SceneObj(std::move(vo)) {
  obj_type = SceneObjType::FallItem;
}

void FallItem::Delete() {
  // The label must leave this model before it goes back to the pool, as the next loot attaches it
  // to its own.
  if (name_board_label_) name_board_label_->removeFromParent();
  if (name_board_label_ && FallItemTextMgr::Instance) FallItemTextMgr::Instance->AddText(name_board_label_);
  name_board_label_ = nullptr;
  SceneObj::Delete();
}

// --- appearance ---

void FallItem::CreateBoard() {
  name_board_label_ = FallItemTextMgr::Instance->GetText();
  if (!name_board_label_) return;
  // A pooled label still has the text, colour and visibility of its last use, so all three are set
  // anew.
  Node(name_board_label_).SetText(GetVo().name).SetColor(UInt2C3b(GetVo().color)).SetVisible(true);
  model->AttachNode(name_board_label_, Point{0, GetNameHeight()}, GRQ_SCENE_OBJ_NAME, InnerLayerType::Name);
}

// Names in neighbouring columns alternate by half a tile.
float FallItem::GetNameHeight() const {
  constexpr float kAbove = 30;
  // Column 7 gives 30, column 8 gives 30 and half a tile.
  return GetLogicPos().x % 2 ? kAbove : kAbove + Config::SCENE_TILE_HEIGHT / 2;
}

// Empty without a label or with names switched off. A covered name still reports its box.
Rect FallItem::GetNameBox() const {
  if (!name_board_label_ || !shows_name_) return {};
  const Size size = name_board_label_->getContentSize();
  const Point at = GetRealPos();
  // The label is anchored at its centre. One of 80 by 20 at height 30 starts 40 to the left of the
  // loot and 20 above its position.
  return {at.x - size.width / 2, at.y + GetNameHeight() - size.height / 2, size.width, size.height};
}

void FallItem::InitAnimation() {
  auto icon = XUI::CreateImageView(0, 0, ResPath::GetItem(GetIcon()));
  icon->setScale(0.5f);
  model->AttachNode(icon, Point{}, GRQ_SCENE_OBJ, InnerLayerType::Main, true);
  // With DROP_LIGHT set, light_ keeps its 0 and HasLight is false.
  if (!SettingApi::GetOneSysSetting(SETTING_TYPE::DROP_LIGHT) && !IS_AUDIT_VERSION) light_ = GetEffectId();
  if (HasLight())
    model->ChangeLayerResFrameAnim({.group = GRQ_SHADOW,
                                    .layer = InnerLayerType::DropShowDown,
                                    .anim = ResPath::GetDropLightAnimPath(light_),
                                    .frame_interval = FrameTime::Effect,
                                    .at = Point{0, 200}});
}

int FallItem::GetIcon() const {
  auto money = [](int award_type) {
    return ItemData::GetItemConfig(ItemData::GetVirtualItemId(award_type))->icon;
  };
  switch (GetItemID()) {
    case DropKind::Gold: return money(qatGold);
    case DropKind::Diamond: return money(qatZS);
    case DropKind::Coin: return money(qatCoin);
    case DropKind::Ore1:
    case DropKind::Ore2:
    // The icons of the ores follow each other: Ore1 has 3546, the id after it 3547.
    case DropKind::Ore3: return 3546 + GetItemID() - DropKind::Ore1;
    default: {
      const ItemCfgPtr& cfg = ItemData::GetItemConfig(GetItemID());  // loading it describes the icon to Art
      return GetVo().icon_id ? GetVo().icon_id : cfg->icon;
    }
  }
}

// Equipment shines if it is better than the worn piece, or by `isBao`.
int FallItem::GetEffectId() const {
  constexpr int kBao[] = {0, 100, 101};
  const FallItemVo& vo = GetVo();
  const ItemCfgPtr cfg = ItemData::GetItemConfig(vo.item_id);
  const bool is_equipment =
      ItemData::IsBaseEquipType(cfg->type) || ItemData::GetIsAncientSealType(cfg->type) ||
      ItemData::GetIsWingEquipTypeF(cfg->type) || ItemData::GetIsDestinyEquipTypeF(cfg->type);
  // Whatever isn't equipment, or has a config id of 0, takes the light of its value object
  // unchanged.
  if (!cfg->id || !is_equipment) return vo.effectID;
  // Base equipment is compared by EquipApi, the other three kinds by BagApi, which needs an item
  // made from the config for it.
  const bool is_better = ItemData::IsBaseEquipType(cfg->type)
                             ? EquipApi::GetIsBetterKind(cfg)
                             : BagApi::GetIsBetter(ItemData::CreateItemBaseVo(cfg), cfg, false);
  if (vo.effectID && is_better) return vo.effectID;
  // isBao 1 gives 100 and 2 gives 101; from 3 on there is no light.
  return vo.isBao < int(std::size(kBao)) ? kBao[vo.isBao] : 0;
}

// A square of 60 by 60 around the loot, whatever its icon looks like.
bool FallItem::IsClick(Point at, bool) const {
  constexpr float kNear = 30;
  const Point away = at - GetRealPos();
  return std::abs(away.x) <= kNear && std::abs(away.y) <= kNear;
}

// --- picking it up ---

bool FallItem::IsReady() const {
  return GetVo().lock_time <= Status::NowTime && next_pick_time_ <= Status::NowTime;
}
bool FallItem::IsWanted(int free_cells) const {
  const FallItemVo& vo = GetVo();
  return SettingApi::CheckPickFallItemSetting(vo.item_id, vo.item_type, vo.level, free_cells);
}

// `force` overrides the settings only: blocked tiles, the lock and the pause after a request still
// count.
bool FallItem::CanPick(bool force, int free_cells) const {
  return !IsInBlock() && IsReady() && (force || IsWanted(free_cells));
}

bool FallItem::CanPickSoon(int free_cells) const {
  constexpr double kSoon = 3.5;
  // Only the lock gets the allowance: one that ends in 3 seconds passes, one that ends in 4
  // doesn't. A pause after a request must be over.
  return !IsInBlock() && next_pick_time_ <= Status::NowTime && GetVo().lock_time <= Status::NowTime + kSoon &&
         IsWanted(free_cells);
}

void FallItem::ResetPickTime() {
  constexpr double kGap = 0.5;
  constexpr int kMostTries = 3;
  next_pick_time_ = Status::NowTime + kGap;
  // The first two tries wait half a second each. The third calls Ignore, which replaces that with
  // 10 seconds and starts the count again.
  if (++tries_ >= kMostTries) Ignore();
}

void FallItem::Ignore() {
  constexpr double kIgnored = 10;
  next_pick_time_ = Status::NowTime + kIgnored;
  tries_ = 0;
}

// Only the icon moves. The object keeps its position, so StopFlying can put the icon back at 0, 0.
void FallItem::FlyTo(Point at, double seconds) {
  is_flying_ = true;
  FlushName();
  Node(model->GetLayerNode(GRQ_SHADOW, InnerLayerType::DropShowDown)).SetVisible(false);
  const Node icon(model->GetLayerNode(GRQ_SCENE_OBJ, InnerLayerType::Main));
  if (icon) XTrail::follow(*icon.As(), 12);
  icon.RunAction(MoveBy(float(seconds), at - GetRealPos(), Ease::BackIn));
}

// The server hasn't given it to the role: it returns to its place.
void FallItem::StopFlying() {
  is_flying_ = false;
  // Comes after the flag is cleared, as FlushName hides the name of flying loot.
  FlushName();
  Node(model->GetLayerNode(GRQ_SHADOW, InnerLayerType::DropShowDown)).SetVisible(true);
  Node(model->GetLayerNode(GRQ_SCENE_OBJ, InnerLayerType::Main)).SetPosition(0, 0);
}

// --- name labels ---

void FallItemTextMgr::InitText() {
  constexpr int kCount = 100, kSize = 18;
  // An empty list can't tell whether the pool was made, since all labels may be in use; hence the
  // flag.
  if (std::exchange(is_filled_, true)) return;
  for (int i = 0; i < kCount; ++i) {
    text_list_.push_back(XUI::CreateText(0, 0, 0, 0, HA_CENTER, "", kSize));
    // GetNameBox counts on this anchor.
    Node(text_list_.back()).SetAnchorPoint(0.5f, 0.5f).EnableOutline();
  }
}

Ref<XText> FallItemTextMgr::GetText() {
  if (text_list_.empty()) return nullptr;
  Ref<XText> text = std::move(text_list_.back());
  text_list_.pop_back();
  return text;
}

PROVIDE(Drop::InitText, FallItemTextMgr::InitText);
