#include "ui/handlers.h"

class CrossMatchCtrl : public BaseController {
  SINGLETON(CrossMatchCtrl)
  void Init() override {
    BaseController::Init();
    handlers = HandlersOf<CrossMatchCtrl>::MakeAll(*this);
  }

 private:
  std::vector<Own<Object>> handlers;
};
