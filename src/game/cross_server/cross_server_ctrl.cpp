#include "game/cross_server/cross_server_cc.h"
#include "ui/handlers.h"

class CrossServerCtrl : public BaseController {
  SINGLETON(CrossServerCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<CrossServerCC>();
    handlers = HandlersOf<CrossServerCtrl>::MakeAll(*this);
    CommonCtrl::Instance->RegistViewDefByScene(CrossServerCC::GetCityId(), "CrossServerLeft");
    CommonCtrl::Instance->RegistViewDefByScene(CrossServerCC::GetHallId(), "CrossZZLeft");
  }

 private:
  Own<CrossServerCC> cc;
  std::vector<Own<Object>> handlers;
};
