// What stands over dead monsters and shows what a monster carries.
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
  virtual void Update(double now, double elapsed);

 protected:
  void CreateChildCallBack() override;
  virtual std::string GetTimeStr() = 0;
  virtual bool IsNear() const;  // then it finds its place
  Monster& GetMonster() const { return *monster_; }
  void Hang();  // over the dead, without a place
  void Move(Point way);

 private:
  bool LiesUnderAnother() const;
  void Place();

  Monster* monster_ = nullptr;
  Point place_;  // on the ground
  bool is_placed_ = false;
  double waited_ = 0;       // for its pictures: it comes with all of them
  Weak<Character> target_;  // whom the player has chosen since
};

// When a boss comes back, and what it costs to call it at once.
class MonsterReviveBoard : public MonsterBoard {
 public:
  void SetReviveInfo(Monster& tomb);
  void OnClick() override;

 protected:
  std::string GetTimeStr() override;
};

// What can be dug out of a corpse, and how long.
class MonsterDigBoard : public MonsterBoard {
 public:
  void SetDigInfo(Monster& corpse);
  void OnClick() override;
  void Update(double now, double elapsed) override;
  bool IsNear() const override;  // the role may go there

 protected:
  void CreateChildCallBack() override;
  std::string GetTimeStr() override;

 private:
  Own<ItemListView> rewards_;
  std::optional<Point> stands_;  // on the screen
  double seen_at_ = -1e9;        // the corpse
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
  void SetData(int seconds, int x, int y);  // the tile

 private:
  void Tick();
  int starSecond_ = 0, timer_ = 0;
  Own<NumberBar> num_;
};
