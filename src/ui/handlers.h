// Protocol handlers that stand in files of their own, beside their pages. Their controller makes them without naming them:
//
//   static const HandlerOf<class CrossServerCtrl, CrossServerBossLHCC> samsara;   in each file
//   handlers = HandlersOf<CrossServerCtrl>::MakeAll(*this);                       in the controller's Init
//
// One that does nothing else is a line: class WingActCtrl : public HandlersCtrl<WingActCtrl> { SINGLETON(WingActCtrl) };
#pragma once
#include "ui/base_controller.h"

template <class Controller>
struct HandlersOf {
  using Make = Own<Object> (*)(Object& owner);
  static std::vector<Make>& All() {
    static std::vector<Make> all;
    return all;
  }
  static std::vector<Own<Object>> MakeAll(Object& owner) {
    std::vector<Own<Object>> made;
    for (Make make : All()) made.push_back(make(owner));
    return made;
  }
};

template <class Controller, class T>
struct HandlerOf {
  HandlerOf() {
    HandlersOf<Controller>::All().push_back([](Object& owner) -> Own<Object> { return owner.New<T>(); });
  }
};

template <class Controller>
class HandlersCtrl : public BaseController {
 public:
  explicit HandlersCtrl(const char* file = __builtin_FILE()) : BaseController(file) {}
  void Init() override {
    BaseController::Init();
    handlers_ = HandlersOf<Controller>::MakeAll(*this);
  }

 private:
  std::vector<Own<Object>> handlers_;
};
