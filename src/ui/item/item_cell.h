// The cell of one item in bags, awards, costs and equipment. Windows make it at a place of their layout:
//
//   cell = CreateItemCell("phItem");
//   cell->SetData(vo);        // the item's record, its bare id, or a row such as {type, id, count}
//   cell->SetIsLock(true);    // each SetData removes such marks, so they come after it
//
// A press opens the item's tip and then calls the cell's click callback.
#pragma once
#include <array>

#include "game/bag/types.h"
#include "game/tip/types.h"
#include "net/common_reader.h"
#include "ui/list/base_render.h"

struct ItemTag;
class XText;

// Names of the grids that show the player's own items. Their cells mark items that are better than the worn
// ones.
constexpr const char *GRID_TYPE_BAG = "bag", *GRID_TYPE_STORAGE = "storage",
                     *GRID_TYPE_RECYCLE_BAG = "bag_recycle", *GRID_TYPE_RECYCLE = "recycle",
                     *GRID_TYPE_GUILD = "guildStorage";

class ItemCell : public BaseRender {
 public:
  static constexpr float SIZE = 80;
  static Own<ItemCell> OfClass(RenderClass cell_class);  // throws for other classes
  enum LockType { LockGrey = 1, LockImage = 2 };

  void Init() override;
  void SetData(const Value& row) override;  // draws at once, unless it is out of sight
  // Subclasses call the base first, then draw their own parts. `data` may be empty.
  void OnFlush() override;
  virtual void ClearAllParts();
  void OnClick() override;
  bool CanSelect() const override { return false; }
  static bool IsMyGrid(Name grid);  // shows the player's own items

  const ItemPtr& GetItem() { return DrawPending(), item_; }            // null: the cell is empty
  const ItemCfgPtr& GetItemCfg() { return DrawPending(), item_cfg_; }  // of the item that was drawn last

  // --- settings of the cell ---
  bool is_show_samsare_effect = true;  // false: animated equipment shows its icon
  void SetIsShowTips(bool shows) { is_showtip_ = shows; }
  void SetItemTipFrom(EquipTip::FromView from) { item_tip_from_ = from; }
  void SetCellBg(const std::string& path, float dx = 0, float dy = 0);
  void SetBgVisible(bool visible);
  void SetQualityIconVisible(bool visible);
  // The red dot. `keep`: also for the next items.
  void SetRemind(bool show, bool keep = false, float x = 60, float y = 60);

  // --- marks of this one item ---
  // A press on a locked cell shows the reason.
  void SetIsLock(bool lock, std::optional<std::string> reason = {}, int lock_type = LockGrey);
  bool GetIsLock() const { return is_lock_; }
  void MakeGray(bool grey);
  bool IsGrayByCell() const { return is_gray_; }
  void SetItemIconVisible(bool visible);
  void SetBindIconVisible(bool visible);
  void SetLockIconVisible(bool visible, const std::string& path = "");
  void SetUpFlagIconVisible(bool visible);  // better than the worn one
  void MarkIfBetter();                      // the same mark, also if the role can't wear it yet
  void SetQualityEffect(int effect);        // an animation around the icon; 0: none
  // In place of the count. A colour or size that isn't given stays as it was.
  void SetRightBottomText(const std::string& text, std::optional<Color3B> color = {},
                          std::optional<float> font_size = {}, std::optional<float> outline = {});

 protected:
  // Adds a picture of a subclass. The cell's own parts have a `z` from -1 (background) to 30 (stars), and 99
  // (the dot).
  Node CreateImage(const std::string& path, float x, float y, int z);

 private:
  // clang-format off
  enum Part {
    Bg, Quality, Icon, Bind, Lock, Job, Level, YuHua, Up, Dot, Count, Enchantment, Effect, Model, Tag, Star, kParts
  };
  // clang-format on
  struct Place;
  static const Place kPlaces[kParts];
  template <class T>
  T& Get(Part part);                                   // created when first needed; shows it
  void ShowImage(Part part, const std::string& path);  // "": hides it
  void ShowNumbered(Part part, ResPath::Folder folder, const char* name, int number);  // 0: hides it
  void SetShown(Part part, bool shown);  // nothing if it was never created
  void Play(Part part, const ResPath::Anim& anim, float frame_interval);
  void DrawItem();
  void ShowModel();
  void ShowTag(const ItemTag& tag);
  int GetEffect() const;
  bool IsInSlot() const;  // it shows a worn piece, the player's own or another player's
  XText& GetText(Part part);

  ItemPtr item_;
  ItemCfgPtr item_cfg_;
  std::array<Ref<XNode>, kParts> parts_;

  std::string lock_reason_tip_;
  EquipTip::FromView item_tip_from_ = EquipTip::FROM_NORMAL;
  bool is_show_cell_bg_ = true, is_show_quality_icon_ = true, is_showtip_ = true;
  bool is_lock_ = false, is_remind_ = false, is_gray_ = false;
};

template <class T>
Own<T> Panel::CreateItemCell(const NodeName& place) {
  auto cell = New<T>();
  PutAt(place, cell->GetView());
  return cell;
}
template <class T>
Own<T> Panel::CreateItemPicture(const NodeName& place) {
  auto cell = CreateItemCell<T>(place);
  cell->SetEventEnabled(false);
  return cell;
}
