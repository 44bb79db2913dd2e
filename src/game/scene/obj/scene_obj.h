// The base of all objects in a scene: identity, position, model, and the steps of the life that the scene
// controls. Each is built on a value object, reads it, and writes changes into it.
//
// Positions are tiles (`logic`) and world pixels (`real`); an object's own is the point that it stands on.
#pragma once
#include "engine/map/path_finder.h"
#include "game/scene/map/draw_obj.h"
#include "game/scene/map/name_board.h"
#include "game/scene/scene_def.h"
#include "game/sharedata/vo.h"
#include "ui/feature.h"

class SceneObj : public Feature {
 public:
  explicit SceneObj(std::shared_ptr<BaseVo> vo);
  ~SceneObj() override;
  void Init() override;
  void Delete() override;
  virtual void CreateEnd() {}  // it is in the scene's lists
  virtual void Update(double now, double elapsed) {}

  // --- identity ---
  BaseVo& GetVo() const { return *vo; }
  SceneObjType GetType() const { return obj_type; }
  const std::string& GetName() const { return name; }
  int64_t GetObjId() const { return vo->obj_id; }
  int64_t GetObjKey() const { return vo->obj_key ? vo->obj_key : vo->obj_id; }
  int64_t GetRoleId() const { return GetAttr(OBJ_ATTR::ENTITY_ID); }
  virtual bool IsRole() const { return false; }
  virtual bool IsMainRole() const { return false; }
  virtual bool IsStand() const { return true; }
  virtual bool IsWait() const { return false; }
  virtual bool IsRealDead() const { return false; }

  template <class T = int64_t>
  T GetAttr(int key) const {
    return vo->GetAttr<T>(key);
  }
  virtual void SetAttr(int key, double value) { vo->SetAttr(key, value); }  // subclasses also show it
  // A text on its board; `key`: one of RoleApi::NameKey.
  virtual void SetNameValue(int key, const Value& value);

  // --- position ---
  Tile GetLogicPos() const { return logic_pos_; }
  Point GetRealPos() const { return real_pos_; }
  virtual void SetLogicPos(Tile tile);  // the middle of the tile
  void SetRealPos(Point at);
  int GetDirNumber() const { return vo->dir; }  // see GameMath::Dir
  void SetDirNumber(int dir) { vo->dir = dir; }
  bool IsInBlock() const;
  std::optional<int> GetZone() const;  // of its tile; nullopt without a map

  // --- appearance ---
  const Own<DrawObj>& GetModel() const { return model; }
  int GetLocalZOrder() const { return model->GetLocalZOrder(); }
  float GetHeight() const { return height; }  // of the model, above the point that it stands on
  void SetHeight(float value) { height = value; }
  float GetFixedHeight() const { return fixed_height; }  // of its boards
  const Own<NameBoard>& GetNameBoard() const { return name_board; }
  void SetNameBoard(Own<NameBoard> board);
  // The area of its texts in the scene; empty: none.
  virtual Rect GetNameBox() const;
  // The name fades out while another one is in its place.
  virtual void SetNameCovered(bool covered);
  bool IsNameCovered() const { return is_name_covered; }
  virtual void RefreshAnimation() {}
  virtual void UpdateUiPos() {}  // of its boards
  void SetOpacity(int opacity) { model->SetOpacity(opacity); }
  void SetScale(float scale, bool all_layers = false);
  void SetModelColor(uint32_t color);  // 0xAARRGGBB; a grey one drains all colour, 0 is none
  void CreateShadow();
  void SetShadowVisible(bool visible);
  // Half transparent while it is behind something tall.
  virtual void CheckShadow();
  void ShadowChange(bool in_shadow);

  // --- the player ---
  virtual bool CanClick() const { return true; }
  virtual bool IsClick(Point at, bool exact) const { return CanClick() && model->IsClick(at.x, at.y, exact); }
  virtual void OnClick() {}  // it is selected
  virtual void CancelSelect();

 protected:
  virtual void LoadInfoFromVo() { SetLogicPos({vo->pos_x, vo->pos_y}); }
  virtual void CreateBoard() {}
  virtual void InitAnimation() {}
  virtual void OnMainAnimateStart() { UpdateHeight(); }
  virtual void OnMainAnimateStop() {}
  virtual void OnLogicPosChange() {}
  virtual void UpdateHeight() { SetHeight(model->GetHeight()); }
  virtual bool IsNeedCheckShadow() const { return false; }

  SceneObjType obj_type = SceneObjType::Unknown;
  std::shared_ptr<BaseVo> vo;
  std::string name;
  Own<DrawObj> model;
  Own<NameBoard> name_board;
  float height = 0, fixed_height = COMMON_CONSTS::ROLE_FIXED_HEIGHT;
  bool is_name_covered = false;

 private:
  void OnMainAnimateCallback(AnimateSprite* sprite, AnimateEventType event, int extra);
  void Arrive(Tile tile);

  Tile logic_pos_;
  Point real_pos_;
  bool is_shadow_ = false;
};
