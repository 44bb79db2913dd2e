/*
 * Joins a feature to its windows and reminders: Init gives the folder's window classes to their
 * records, and the AddRelated calls pass their lists on to CommonCtrl.
 */
#include "ui/base_controller.h"

#include "ui/base_view.h"
#include "ui/common/common_ctrl.h"

void BaseController::Init() {
  Feature::Init();
  ViewClass::PutOnRecords(file_);
  // An override calls the methods below, so CommonCtrl must exist before a controller's Init.
  InitRemindItem();
}

void BaseController::AddRelatedId(const std::vector<int>& item_ids, Name remind) {
  CommonCtrl::Instance->AddRelatedId(item_ids, remind);
}
void BaseController::AddRelatedType(const std::vector<int>& item_types, Name remind) {
  CommonCtrl::Instance->AddRelatedType(item_types, remind);
}
void BaseController::AddMultiRelatedType(int item_type, const std::vector<Name>& reminds) {
  CommonCtrl::Instance->AddMultiRelatedType(item_type, reminds);
}
void BaseController::AddRelatedAttr(const std::vector<int>& keys, Name remind) {
  CommonCtrl::Instance->AddRelatedAttr(keys, remind);
}
