// Boards over dead monsters, and the items that a monster carries.
#pragma once
#include "ui/list/base_render.h"
#include "ui/widget/number_bar.h"

class Character;
class DrawObj;
class ItemListView;
class Monster;
struct DropEntry;

// Over a corpse or a tomb: a time, and a button that asks before it does something.
class MonsterBoard : public BaseRender {
 public:
  void Attach(Monster& owner, int layout);
  void Update(double now, double elapsed);

 protected:
  void CreateChildCallBack() override;
  virtual std::string GetTimeStr() = 0;
  Monster& GetMonster() const { return *monster_; }

 private:
  bool LiesUnderAnother() const;
  void Place();
  Point Avoid(const std::vector<Rect>& taken);  // moves it on the screen, and returns the way

  Monster* monster_ = nullptr;
  Point place_;  // in the scene
  Point shown_;  // where the buttons of the main interface let it be now
  bool is_placed_ = false;
  double waited_ = 0;       // seconds, for its pictures to be painted
  Weak<Character> target_;  // selected while the board is there
};

// Over a tomb: the time until the boss respawns, and a button to call it back at once.
class MonsterReviveBoard : public MonsterBoard {
 public:
  void SetReviveInfo(Monster& tomb);
  void OnClick() override;

 protected:
  std::string GetTimeStr() override;
};

// Over a corpse: the items to dig for, and the time left.
class MonsterDigBoard : public MonsterBoard {
 public:
  void SetDigInfo(Monster& corpse);
  void OnClick() override;
  bool IsNear() const;  // the role

 protected:
  void CreateChildCallBack() override;
  std::string GetTimeStr() override;

 private:
  Own<ItemListView> rewards_;
};

// A glow under a monster, and around it the things that it carries.
class MonsterDropBoard : public Object {
 public:
  explicit MonsterDropBoard(DrawObj& owner) : model_(owner) {}
  void Delete() override;
  void SetDropInfo(const std::vector<DropEntry>& drops);
  void ClearAll();

 private:
  static Ref<XNode> CreateFallItem(const DropEntry& entry);
  DrawObj& model_;
  Ref<XNode> glow_;
  std::vector<Ref<XNode>> fallList_;
};

// Large digits in the scene that count down to a drop.
class DropCountDownBoard : public BaseRender {
 public:
  void Init() override;
  using BaseRender::SetData;
  void SetData(int seconds, int x, int y);  // the tile

 private:
  void Tick();
  int starSecond_ = 0, timer_ = 0;
  Own<NumberBar> num_;
};
