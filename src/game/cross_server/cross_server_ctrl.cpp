/*
 * Joins the controller with CrossServerCC and registers the left panels of city and temple hall
 * under the scene ids from the config.
 */
#include "game/cross_server/cross_server_cc.h"
#include "ui/handlers.h"

class CrossServerCtrl : public HandlersCtrl<CrossServerCtrl, CrossServerCC> {
  SINGLETON(CrossServerCtrl)
  void Init() override {
    HandlersCtrl::Init();
    CommonCtrl::Instance->RegistViewDefByScene(CrossServerCC::GetCityId(), "CrossServerLeft");
    CommonCtrl::Instance->RegistViewDefByScene(CrossServerCC::GetTempleHallId(), "CrossZZLeft");
  }
};
MODULE(CrossServerCtrl);
