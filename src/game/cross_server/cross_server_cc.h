// Takes the role to the cross server's city and temple hall and back, and carries out its plan on arrival. The places there are in the
// subfolders.
#pragma once
#include "game/cross_server/api.h"
#include "game/cross_server/commands.h"
#include "net/cross_commands.h"

class CrossServerCC : public BaseProtocol {
  SINGLETON(CrossServerCC)
 public:
  void SendEnter(int move_type = 0);
  void SendEnterZZ(int move_type = 0);
  void SendOut() { SendProto(CrossCmd::kGoHome); }

  void SetEnterSceneOpt(int x, int y, int opt, int data);  // in the next scene
  void CheckNeedMove();                                    // called when a scene has loaded

  static int GetCityId() { return int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int()); }
  static int GetTempleHallId() { return int(Cfg("SupremeTempleConfig")["TempleSceneId"].Int()); }
  bool isCrossState() const { return is_cross_state_; }
  bool isOpenCross() const { return is_open_cross_; }
  int myCamp() const { return my_camp_; }

 private:
  void RegisterAllProtocols() override;
  struct Plan {
    int opt = CrossServer::None, x = 0, y = 0, data = 0;
    std::string viewLink;
    int scene_id = 0;  // the only scene where it is valid; 0: any
    double ends = 0;   // by the game's clock
  };
  std::optional<Plan> CreateMoveInfoByType(int move_type, const char* list, int scene_id) const;
  void LaterToMove();
  void DoCrossState(bool is_there);
  void DoMJResult(int type, const std::string& name, int job, int sex, const List<SentAward>& awards);

  bool is_cross_state_ = false, is_open_cross_ = false;
  int my_camp_ = 2;  // a valid one, until the server sends it
  std::optional<Plan> plan_;
  int move_timer_ = 0;
};
