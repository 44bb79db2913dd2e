// The scene panel: at the left of the screen in a dungeon, a boss field or an activity. It shows the name, the time left, bosses, the
// currency used there, and the exit button. A feature overrides what is different:
//
//   class MiningFBView : public SceneOptBaseView {
//     void InitSkin() override { config_tab = {{"mining_ui_cfg", 1}}; }  // another layout
//     void OpenCallBack() override { fbId = FubenID::MINING; }
//   };
//
// Layouts may have labTitle or labName, labTime, phList with phCell (labName, labTime), labPower, labCount, btnBuy, btnHelp,
// btnClose and btnExit. What they leave out isn't shown. All other nodes are filled by the feature.
#pragma once
#include "core/listed.h"
#include "ui/base_view.h"
#include "ui/list/list_view.h"
#include "ui/notice/alert.h"

enum class SceneType;

class SceneOptBaseView : public Listed<SceneOptBaseView, BaseView> {
 public:
  void Init() override;
  void FlushList();  // the bosses have changed
  // Confirms like the exit button; calls `leave` at once if GetExitNeedAlert is false and the role doesn't dig.
  void AskExit(std::function<void()> leave);
  bool ConfirmsExits() const { return IsOpen() && confirmsExits; }

 protected:
  // --- settings, for InitSkin ---
  bool listenPower = false;    // shows the power of the god domain
  bool listenTaoFa = false;    // shows the points of crusades instead
  int listenItemID = 0;        // shows how many of an item the player has
  bool listenSelect = false;   // calls SelectMonsterCallBack
  bool confirmsExits = false;  // other ways out of the scene ask for confirmation, too
  bool at_left = true;         // false: in the middle of the screen, among the other windows
  Point view_pos{160, 390};    // centre, from the upper left corner; high panels are moved

  // Its dungeon: it closes when the player leaves that. 0: it closes with each change of the scene. Closing resets it: set it in OpenCallBack.
  int fbId = 0;

  // --- hooks ---
  // Rows {nBossId, endTime, freshPos}: server time of the respawn, and tile {x, y}. Optional: `rests` and `alive`, texts instead of the
  // time left and of "alive"; `scene`, if it is another one.
  virtual Value GetBossList() { return {}; }
  virtual std::string GetTimeStr();  // text of labTime, each second
  virtual void UpdateTime() {}       // each second
  virtual std::string GetExitDesc();
  virtual bool GetExitNeedAlert() { return true; }
  virtual void SureExit();
  virtual bool NeedHide(int scene_id, SceneType type, int fuben_id) { return !fbId || fbId != fuben_id; }
  // `cfg` is the monster's row of MonsterBeSelect. Also called with null: after a deselection, and before each new selection.
  virtual void SelectMonsterCallBack(Object* monster, const Value& cfg) {}
  // For a call for help in the guild chat: the place, and the window (with its parameters) that leads there.
  virtual std::string GetHelpMap();
  virtual std::string GetHelpOpenView() { return ""; }
  virtual std::string GetHelpData() { return ""; }

  struct Cell : BaseRender {
    void CreateChildCallBack() override;
    void OnFlush() override;
    void FlushTime();
    Node CreateSelectEffect() override { return {}; }
  };
  virtual RenderClass GetListRender() { return ClassOf<Cell>(); }

  // If the layout has that node.
  void SetDesc(const NodeName& node, const std::string& text, std::optional<Color3B> color = {});

  Own<ListView> list;
  Object* curSelectObj = nullptr;  // with listenSelect: the selected monster or player

  void OnLoaded(int index) override;
  void OnShown(int index, bool has_just_loaded) override;
  void SetVisible(bool visible) override;

 private:
  void Fit();
  void FlushPoints();
  void OnSecond();
  void PointOut();
  void OnClickExit();
  void OnClickBuy();
  void OnClickHelp();
  void OnSelectObj(Object* obj);

  int timer_ = 0, quiet_ = 0;
  bool had_work_ = false, asks_for_dig_ = false;
  double help_after_ = 0;
  Own<Alert> alert_;
};

// The base of BossFieldPanel (ui/boss).
class FBBossListView : public SceneOptBaseView {
 public:
  void Init() override;
};

// The panel of a fight for one boss. It shows the boss's owner, and has buttons to attack the owner or the boss.
class FBFightView : public SceneOptBaseView {
 public:
  void Init() override;

 protected:
  struct Boss {
    int x = 0, y = 0, id = 0;
    double back = 0;  // server time of the respawn
  };
  virtual Boss GetBossXY() { return {}; }  // to walk to when none is near
  void OnLoaded(int index) override;
  void OnShown(int index, bool has_just_loaded) override;
  void UpdateTime() override;

 private:
  void OnBoss();
};
