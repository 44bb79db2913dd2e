#include "game/cross_match/handlers.h"

class CrossMatchCtrl : public BaseController {
  SINGLETON(CrossMatchCtrl)
  void Init() override {
    BaseController::Init();
    handlers = CrossMatchHandlers::MakeAll(*this);
  }

 private:
  std::vector<Own<Object>> handlers;
};
