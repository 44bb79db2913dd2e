#include "game/role/role_rename.h"

#include "engine/text/edit_box.h"
#include "game/role/guild_rename.h"
#include "ui/common/role_name.h"
#include "ui/runtime/other_ctrl.h"

void RoleRename::Init() {
  is_modal = is_any_click_close = true;
  XuiBaseView::Init();
}

void RoleRename::OpenFor(const Series& card) {
  item = card;
  Open();
}

void RoleRename::LoadCallBack(int, int) {
  auto* edit = N("editName").As<XEditBox>();
  edit->setPlaceHolder(L("Login.EditName"));
  edit->setMaxLength(RoleName::kMostTyped);
  edit->addEventListener([](const std::string& event, XEditBox* box) {
    if (event == "return") box->setText(RoleName::Clean(box->getText()));
  });
  Click("btnSure", ON(OnClickSure));
  Click("btnCancel", ON(CloseHelper));
}

void RoleRename::OnClickSure() {
  const std::string name = RoleName::Clean(N("editName").GetText());
  if (const std::string fault = RoleName::FindFault(name); !fault.empty()) return ErrorRemind(fault);
  ShowCommon(alert, GetQuestion(name), [this, name] {
    Send(name);
    Close();
  });
}

void RoleRename::Send(const std::string& name) const { OtherCtrl::RenameReq(item, name); }

void RoleRenameGuildView::Send(const std::string& name) const {
  CSGuildRename request;
  request.item = item;
  request.name = name;
  request.EncodeAndSend();
}
