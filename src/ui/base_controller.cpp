#include "ui/base_controller.h"

#include "ui/api.h"

void BaseController::Init() {
  Feature::Init();
  InitRemindItem();
}

void BaseController::AddRequire(const std::string& path, const std::string& view_def, bool force) {
  ViewManagerApi::AddRequire(path, view_def, force);
}
