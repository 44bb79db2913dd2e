#include "ui/base_controller.h"

void BaseController::Init() {
  Feature::Init();
  InitRemindItem();
}
