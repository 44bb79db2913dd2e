// What another player wears of a line, around them: a page of the window "Browse". The line describes their pieces (browsed.h) as it
// does the role's, without `wear`, and whenever the page shows the handler asks the server for them, in BrowsePlayer:
//
//   seen = New<EquipLine>(EquipLine::Config{
//       .worn = [this](int slot) { return others[slot]; }, .name = ..., .page = "Browse#Equip#FlyUp"});
//   VIEW("Browse#Equip#FlyUp", BrowsePageOf<FlyUpCC>);
//
// A page that shows them in its own way is a Browsing<ThatPage>.
#pragma once
#include "game/browse/api.h"
#include "ui/equip/role_page.h"

template <class Page>
class Browsing : public Page {
 protected:
  void ShowIndexCallBack(int index) override {
    AskAgain();
    Page::ShowIndexCallBack(index);
  }
  void OnFlush(const Value& t, int index) override {
    if (t["player"]) AskAgain();  // another one
    Page::OnFlush(t, index);
  }
  virtual void Ask(int64_t role_id, int server_id) {}  // else all of it has come with the player

 private:
  void AskAgain() {
    if (const int64_t role_id = BrowseApi::GetAttr(OBJ_ATTR::ENTITY_ID))
      Ask(role_id, BrowseApi::GetServerId());
  }
};

RoleLook GetBrowsedLook();  // of whom the player looks at

class BrowsePage : public Browsing<RolePage> {
 protected:
  Wearer GetWearer() const override;
};

template <class CC>
class BrowsePageOf : public BrowsePage {
  void Ask(int64_t role_id, int server_id) override { CC::Instance->BrowsePlayer(role_id, server_id); }
};
