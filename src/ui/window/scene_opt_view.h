// What stands at the left of the screen while the player is in a dungeon, a boss field or an activity: its name, the time
// left, its bosses, what is paid with there, and the way out. A feature says what is special about its own:
//
//   class BossVipFBView : public SceneOptBaseView {
//     void InitSkin() override { listenPower = true; }              // config_tab: another layout
//     Value GetBossList() override { return BossVipCC::Instance->GetFloorBosses(); }
//   };
//
// Layouts may have labTitle or labName, labTime, phList with phCell (labName, labTime), labPower, labCount, btnBuy, btnHelp,
// btnClose and btnExit, labDesc labDesc1 labDesc2. What they leave out isn't shown.
#pragma once
#include "core/listed.h"
#include "ui/base_view.h"
#include "ui/list/list_view.h"
#include "ui/notice/alert.h"

enum class SceneType;

class SceneOptBaseView : public Listed<SceneOptBaseView, BaseView> {
 public:
  void Init() override;
  void FlushList();                           // its feature has news of the bosses
  void AskExit(std::function<void()> leave);  // as the way out does; at once where it doesn't ask
  bool GuardsWays() const { return IsOpen() && guardsWays; }

 protected:
  // --- settings, for InitSkin ---
  bool listenPower = false;   // shows the power of the god domain
  bool listenTaoFa = false;   // the same place shows the points of crusades
  int listenItemID = 0;       // shows how many of an item the player has
  bool listenSelect = false;  // hears of the monster that the player chooses
  bool guardsWays = false;    // what it belongs to ends without the role: whatever leads elsewhere asks, too
  bool at_left = true;        // false: in the middle of the screen, over all else
  Point view_pos{160,
                 390};  // its middle, from the upper left corner; one up to 330 high covers nothing there

  // The dungeon that it belongs to, for this opening: it closes when the player leaves that. Without one it closes with each
  // change of the scene.
  int fbId = 0;

  // --- hooks ---
  // Rows {nBossId, endTime, freshPos}: the server's time at which the boss is there again, and its tile {x, y}. They may have texts
  // of their own: `rests` in place of the time that is left, and `alive`; and a `scene`, when they stand in another one.
  virtual Value GetBossList() { return {}; }
  virtual std::string GetTimeStr();  // of labTime, each second
  virtual void UpdateTime() {}       // each second
  virtual std::string GetExitDesc();
  virtual bool GetExitNeedAlert() { return true; }
  virtual void SureExit();
  virtual bool NeedHide(int scene_id, SceneType type, int fuben_id) { return !fbId || fbId != fuben_id; }
  // Without a monster, the player chooses none any more.
  virtual void SelectMonsterCallBack(Object* monster, const Value& cfg) {}
  // What a call for help tells the guild: where, and the window with its values that lead there.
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

  // A line of text, where the layout has it.
  void SetDesc(const NodeName& node, const std::string& text, std::optional<Color3B> color = {});

  Own<ListView> list;
  Object* curSelectObj = nullptr;  // only to compare it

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
  bool had_work_ = false;
  double help_after_ = 0;
  Own<Alert> alert_;
};

// The panel of a boss field.
class FBBossListView : public SceneOptBaseView {
 public:
  void Init() override;
};

// The panel of a fight for one boss: who owns it, and a way to contest that.
class FBFightView : public SceneOptBaseView {
 public:
  void Init() override;

 protected:
  struct Boss {
    int x = 0, y = 0, id = 0;
    double back = 0;  // the server's time at which he is there again
  };
  virtual Boss GetBossXY() { return {}; }  // to walk to when none is near
  void OnLoaded(int index) override;
  void OnShown(int index, bool has_just_loaded) override;
  void UpdateTime() override;

 private:
  void OnBoss();
};
