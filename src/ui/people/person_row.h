// An entry in a list of players. PersonVo::Show fills the nodes of its layout, and the feature adds the rest.
//
//   struct Cell : PersonRow {
//     void CreateChildCallBack() override { Click("btnDo", [this] { TeamCC::Instance->SendInvite(person->name); }); }
//   };
//   list = CreateListView("phList", "phCell", ClassOf<Cell>());
//   list->SetDataList(cc->GetFriendList());  // std::vector<PersonPtr>
#pragma once
#include "ui/list/base_render.h"
#include "ui/people/person_menu.h"

struct PersonRow : BaseRender {
  void SetData(const Value& row) override {
    person = row.As<PersonVo>();
    BaseRender::SetData(row);
  }
  void OnFlush() override {
    if (person) person->Show(*this);
  }
  Node CreateSelectEffect() override { return {}; }

  // Beside the entry, or beside a node of it.
  void OpenMenu(const std::vector<int>& entries, Node beside = {},
                PersonMenu::Kind kind = PersonMenu::Six) const {
    if (person && !person->IsMe())
      PersonMenu::OpenBeside(beside ? beside : Node(view), entries, *person, kind, Node(view));
  }

 protected:
  PersonPtr person;  // none: an empty entry
};
