// Registers protocol handlers that have files of their own, beside their pages. The controller creates them without naming them:
//
//   static const HandlerOf<class WingActCtrl, WingActLoginCC> login;                      in each file
//   class WingActCtrl : public HandlersCtrl<WingActCtrl> { SINGLETON(WingActCtrl) };      the whole controller
//
// A handler that others need is named, and created first: HandlersCtrl<BossCtrl, BossCC>.
#pragma once
#include "ui/base_controller.h"

template <class Controller>
struct HandlersOf {
  using Make = Own<Object> (*)(Object& owner);
  static std::vector<Make>& All() {
    static std::vector<Make> all;
    return all;
  }
};

template <class Controller, class T>
struct HandlerOf {
  HandlerOf() {
    HandlersOf<Controller>::All().push_back([](Object& owner) -> Own<Object> { return owner.New<T>(); });
  }
};

template <class Controller, class... First>
class HandlersCtrl : public BaseController {
 public:
  explicit HandlersCtrl(const char* file = __builtin_FILE()) : BaseController(file) {}
  void Init() override {
    BaseController::Init();
    (handlers_.push_back(New<First>()), ...);
    for (auto make : HandlersOf<Controller>::All()) handlers_.push_back(make(*this));
  }

 private:
  std::vector<Own<Object>> handlers_;
};
