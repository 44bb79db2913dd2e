// A page of the window "Browse": another player's pieces of one line, around the player. An EquipLine without `wear` describes them
// (browsed.h), and the handler's BrowsePlayer requests them each time the page shows:
//
//   seen = New<EquipLine>(EquipLine::Config{
//       .worn = [this](int slot) { return others[slot]; }, .name = ..., .page = "Browse#Equip#FlyUp"});
//   VIEW("Browse#Equip#FlyUp", BrowsePageOf<FlyUpCC>);
//
// Browsing<ThatPage> does the same for a page with its own looks.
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
    if (t["player"]) AskAgain();  // another player
    Page::OnFlush(t, index);
  }
  virtual void Ask(int64_t role_id, int server_id) {}  // default: the data has come with the player

 private:
  void AskAgain() {
    if (const int64_t role_id = BrowseApi::GetAttr(OBJ_ATTR::ENTITY_ID))
      Ask(role_id, BrowseApi::GetServerId());
  }
};

RoleLook GetBrowsedLook();  // of the player in the window "Browse"

class BrowsePage : public Browsing<RolePage> {
 protected:
  Wearer GetWearer() const override;
};

template <class CC>
class BrowsePageOf : public BrowsePage {
  void Ask(int64_t role_id, int server_id) override { CC::Instance->BrowsePlayer(role_id, server_id); }
};
