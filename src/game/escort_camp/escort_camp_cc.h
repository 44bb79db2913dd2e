// The escort of the camps: the player's cart, and how many carts each camp has brought.
#pragma once
#include "feature.h"
#include "game/escort_camp/commands.h"

class EscortCampCC : public BaseProtocol {
  SINGLETON(EscortCampCC)
  void Init() override;

  using enum EscortCampCmd::State;
  int state = None;
  int readTime = 0;        // seconds until the escort starts
  int64_t carHandler = 0;  // the own cart in the scene; 0: none
  bool isAuto = false;     // the role goes ahead of its cart, and waits for it
  List<int> balls;         // carts that each camp has brought

  static Value GetCfg() { return Cfg("CrossDartActCfg"); }
  static bool IsOwnScene(int scene_id) {
    return GetCfg()["nSceneId"] == scene_id || GetCfg()["destSceneId"] == scene_id;
  }
  bool IsAccept() const { return state == Accepted; }
  bool isAutoEscorting() const { return isAuto; }
  void SetAutoEscorting(bool on) { isAuto = on; }
  double GetLastTime() const { return ends_ - Status::NowTime; }  // seconds

  void SendEnter() { SendProto(EscortCampCmd::kEnter); }
  void SendQueryCar(int camp) { SendProto(EscortCampCmd::kAskCart, camp); }

  void CheckIsMyCampCar(int64_t obj_id);
  void HandCar();

 private:
  void RegisterAllProtocols() override;
  static void ShowPanel();
  void OnState(int now, int first_camp);
  void MoveToCar(int scene_id, int x, int y);

  double ends_ = 0;  // by the game's clock
  Own<Alert> alert_;
};
