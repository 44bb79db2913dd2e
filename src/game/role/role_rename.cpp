// Renames the role, or the guild that it leads, for an item.
#include "engine/text/edit_box.h"
#include "game/bag/bag_data.h"
#include "game/chat/api.h"
#include "game/role/api.h"
#include "game/role/guild_rename.h"
#include "ui/common/role_name.h"
#include "ui/runtime/other_ctrl.h"

// {series}: the item for the role's name; without it the guild is renamed.
class ChangeNameView : public PopupView {
  void InitSkin() override { config_tab = {{"role_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    auto* edit = N("editName").As<XEditBox>();
    edit->addEventListener([](const std::string& event, XEditBox* box) {
      // Only tidies what the player sees. Pressing the button need not follow such an event, so
      // OnClickSure cleans the text again.
      if (event == "return") box->setText(RoleName::Clean(box->getText()));
    });
    Click("btnSure", ON(OnClickSure));
    Click("btnCancel", ON(CloseHelper));
  }
  void ShowIndexCallBack(int) override {
    N("editName").SetText("");
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    // Only a flush with "Open" brings an item. Opening the window by a plain link leaves the
    // series empty, and the guild is meant.
    if (t["Open"]) used_item_series_ = Series(t["Open"][1].Str());
    FlushPanel();
  }
  void FlushPanel() override {
    N("labAsk").SetText(used_item_series_ ? "请输入新的名字" : "请输入行会的新名字");
    N("editName").As<XEditBox>()->setPlaceHolder(GetHint());
  }
  // Forgets the item; otherwise the next opening without one would still rename the role.
  void CloseCallBack() override { used_item_series_ = {}; }

  std::string GetHint() const { return L(used_item_series_ ? "Login.EditName" : "Guild.EditName"); }
  // Checks in steps: an empty name gets the hint, a faulty one its reason, and then the guild goes
  // its own way. A role's name is checked by the platform, too, on the QQ client.
  void OnClickSure() {
    const std::string name = RoleName::Clean(N("editName").GetText()),
                      fault = name.empty() ? GetHint() : RoleName::FindFault(name);
    if (!fault.empty()) return ErrorRemind(fault);
    if (!used_item_series_) return RenameGuild(name);
    if (!IS_QQ_CLIENT) return Ask(name);
    // The answer comes through a callback. A refused name is replaced in the box by the text that
    // the check returned.
    Chat::CheckName(name, Tie([this, name](bool allowed, const std::string& shown) {
                      if (allowed) return Ask(name);
                      N("editName").SetText(shown);
                      ErrorRemind(L("Common.IllegalContent"));
                    }));
  }
  void Ask(const std::string& name) {
    // Takes the series by value, since closing the window clears the member.
    ShowCommon(alert_, L("Role.ReNameConfirm", {name}), [this, name, card = used_item_series_] {
      OtherCtrl::RenameReq(card, name);
      CloseHelper();
    });
  }
  // Needs the leader's position first and a card second; each failure ends with its own message
  // before any question is asked.
  void RenameGuild(const std::string& name) {
    if (!RoleData::Instance->IsSocialMask(SOCIAL_MASK_DEF::GUILD_LEADER))
      return ErrorRemind(L("Role.OnlyLeader"));
    const auto cards = BagData::Instance->GetBagItemDataListByType(ItemKinds::itGuildRename);
    if (cards.empty()) return ErrorRemind("背包中没有行会改名卡");
    // The first card found pays. Only its series is kept until the player confirms, and the server
    // looks the item up again by it.
    ShowCommon(alert_, L("Role.ReNameGuildConfirm", {name}), [this, name, card = cards[0]->series] {
      CSGuildRename request;
      request.item = card;
      request.name = name;
      request.EncodeAndSend();
      CloseHelper();
    });
  }

  // Empty means that the guild is renamed. Both the texts and the path of the request depend on
  // it.
  Series used_item_series_;
  Own<Alert> alert_;
};
VIEW("ChangeName", ChangeNameView);
