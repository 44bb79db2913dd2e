// The player's own role. It walks tile by tile: each step shows at once and is told to the server, which can
// put the role back. Ways begin at the tile where the server has it, a step ahead of what is seen.
//
//   Scene::Instance->GetMainRole()->DoMoveByPos({30, 12}, Tie(ON(OnArrive)));
#pragma once
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/obj/auto_state.h"
#include "game/scene/obj/role.h"

class MainRole : public Role {
 public:
  explicit MainRole(std::shared_ptr<MainRoleVo> vo);
  void Init() override;
  void Delete() override;
  void Update(double now, double elapsed) override;

  MainRoleVo& GetVo() const { return static_cast<MainRoleVo&>(*vo); }
  bool IsMainRole() const override { return true; }
  bool CanClick() const override { return false; }
  void SetNameValue(int key, const Value& value) override;

  // --- walking; false: it can't ---
  // `then` is called once, when it stops moving for whatever reason but another order of the player.
  bool DoMoveByPos(Tile to, Fn<void()> then = nullptr);
  bool DoMoveTowards(Tile to);  // where it can't be reached: as far as the ground leads
  bool DoMoveByDir(int dir);
  bool CanDoMove() const;
  // The player takes over from what the role does on its own. That needs a second tap soon after the first,
  // unless it is forced.
  bool SetMoveReady(bool force = false);
  void StopMove();
  void StopAll();  // attacks too

  Tile GetServerPos() const { return server_pos; }
  void SetServerPos(Tile tile) override { server_pos = tile; }
  void SetLogicPos(Tile tile) override;
  void PutBack(Tile tile);  // the server refuses a step
  const std::vector<Tile>& GetPathPosList() const { return path_pos_list; }
  size_t GetPathPosIndex() const { return path_pos_index; }
  void ClearPathInfo();

 protected:
  bool MoveEnd() override;
  void EnterStateStand() override;
  void EnterStateMove() override;
  void QuitStateMove() override;
  void EnterStateDead() override;
  void ReAlive() override;

 private:
  bool DoMoveHelper(Tile to);
  void UpdateAutoState();
  void PlayStep(Tile to) const;
  void DropOrders(ClearGuajiCacheReason reason);

  Tile server_pos;
  std::vector<Tile> path_pos_list;
  size_t path_pos_index = 0;  // the next one
  Fn<void()> move_end_func;
  std::vector<Tile> refused;  // by the server, of late
  double put_back_time;
  Tile last_logic_pos;  // as of the last frame, and so the next
  Point last_real_pos;
  double last_click_time;  // of a tap that was refused
  Own<AutoState> auto_state;
};
