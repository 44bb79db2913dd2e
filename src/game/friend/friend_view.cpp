// The page of friends, foes and letters, and the small windows around it.
#include "game/chat/api.h"
#include "game/friend/friend_cc.h"
#include "ui/chat/chat_input.h"
#include "ui/chat/chat_msg_panel.h"
#include "ui/people/person_row.h"
#include "ui/window/list_window.h"

VIEW("Mail", BigWindow);

// A request for friendship.
struct FriendApplyCell : PersonRow {
  // The handlers capture the cell and read `person` at the click, so a cell that has since been
  // given another player answers for the one it holds now.
  void CreateChildCallBack() override {
    Click("btnAgree", [this] { FriendCC::Instance->GetApplies().Answer(person->role_id, true); });
    Click("btnIgnore", [this] { FriendCC::Instance->GetApplies().Answer(person->role_id, false); });
  }
};

// Events from FriendCC and the player's clicks both lead to Choose(), which sets whom the input
// writes to, shows the log and marks its letters as read. FlushPanel() rebuilds the whole tree
// from the lists and then finds the chosen player again. Meanwhile `rebuilds_` keeps the
// accordion's callbacks from changing the choice. Groups and places count from 1; an open group of
// 0 means that all are folded.
class FriendPage : public SubView {
  // The groups, in their order on the page.
  static constexpr FriendType kGroups[] = {FriendType::Friend, FriendType::Stranger, FriendType::Enemy,
                                           FriendType::BlackList, FriendType::ApplyList};
  // The place of ApplyList in kGroups, counted from 1; it has to move with that entry.
  static constexpr int kApplies = 5;

  struct TreeCell : AccordionTxtRender {
    int GetRemind() override {
      // This group counts open requests, the others add up the unread letters of their members.
      // Somebody who is both friend and foe counts in both groups.
      if (index == kApplies) return int(FriendCC::Instance->GetApplies().List().size());
      int unread = 0;
      for (const Value& who : data["child"])
        unread += FriendCC::Instance->GetMsgCount(who.As<PersonVo>()->role_id);
      return unread;
    }
  };

  struct ChildCell : AccordionItemRender {
    void CreateChildCallBack() override {
      N("imgHead").SetTouchEnabled(true).AddClickEventListener(Tie([this] {
        // The cast is unchecked, so each entry that GetRelationShip() returns for a group has to
        // be a FriendVo. Its `type` decides which list's menu opens.
        const auto who = std::static_pointer_cast<FriendVo>(data.As<PersonVo>());
        PersonMenu::OpenBeside(N("imgHead"), FriendCC::GetMenu(who->type), *who);
      }));
    }
    void OnFlush() override {
      const auto who = std::static_pointer_cast<FriendVo>(data.As<PersonVo>());
      who->Show(*this);
      N("labJob").SetText(L("Common.JobStr") + "：" + who->ProfText());
      N("labVip").SetText(who->vip ? "VIP" + std::to_string(who->vip) : "");
      Node(view).SetRemindNum(GetRemind());
    }
    int GetRemind() override { return FriendCC::Instance->GetMsgCount(data.As<PersonVo>()->role_id); }
  };

  void InitRes() override { texture_path_list = {"res/xui/friend.png"}; }
  void InitSkin() override { config_tab = {{"friend_ui_cfg", 1}}; }

  void OpenCallBack() override {
    cc_->SendGetRelationShip();
    Mainui::InvateTip(MAINUI_TIP_TYPE::FRIEND_CHAT, 0, nullptr);
  }
  void LoadCallBack(int, int) override {
    const Placeholder at = Ph("phFriends");
    friends_ = New<Accordion>();
    PutAt("phFriends", friends_->CreateView({.width = at.w,
                                             .height = at.h,
                                             .itemRender = ClassOf<TreeCell>(),
                                             .child_render = ClassOf<ChildCell>(),
                                             .child_skin = Ph("phFriendCell").part}));
    friends_->SetIsTween(false);
    friends_->SetSelectType(AccordionSelect::Last);
    // Selections made by the code can arrive here too. They are skipped while `rebuilds_` is set,
    // because ChooseWhere() calls Choose() itself.
    friends_->SetSelectCallBack([this](int, const Value& who) {
      if (!rebuilds_) Choose(who.As<PersonVo>());
    });
    friends_->SetExpandCallBack([this](int group) { ShowGroup(group); });
    letters_ = New<ChatMsgPanel>(*this, "phChatList");
    input_ = New<ChatInput>(*this);
    applies_ = CreateListView("phApplyList", "phApplyCell", ClassOf<FriendApplyCell>());
    Click("btnAdd", [] { OpenViewByDef("FriendAdd"); });
    Click("btnDel", [] { OpenViewByDef("FriendDel"); });
    // The events can come while the loaded page is closed. FlushPanel() would then choose somebody
    // and mark letters as read that the player has not seen.
    Bind(FriendCC::EventUpdate, ON(FlushIfOpen));
    Bind(FriendCC::EventFriendChat, ON(FlushIfOpen));
    Bind(FriendCC::EventApplyUpdate, ON(FlushIfOpen));
    AddRunQuest(ON(FlushLetters), 1);
  }
  void FlushIfOpen() {
    if (IsOpen()) FlushPanel();
  }

  // The chosen player stays selected wherever he has moved in the lists. Without one the first friend is.
  void FlushPanel() override {
    const bool is_new = friends_->GetData().Empty();
    // The first fill opens the friends; later ones keep the open group, even if it is 0.
    const int open = is_new ? 1 : friends_->GetExpandIndex();
    XScrollView& view = *friends_->GetView();
    // The height of the content's upper edge within the view. With a content of 1000 at y = -500
    // it is 500; if the rebuilt content is 1100 high, y becomes 500 - 1100 = -600, and the upper
    // edge is at 500 again.
    const float top = view.getInnerSize().height + view.getInnerPosition().y;
    rebuilds_ = true;
    friends_->SetData(GetGroups());
    friends_->SetExpandByIndex(open);
    rebuilds_ = false;
    applies_->SetDataList(cc_->GetApplies().List());
    const std::string wanted = Chat::TakePrivateSelectName();
    // A name handed over by the chat goes before the earlier choice. If it is on no list, the
    // earlier choice is looked for instead.
    if (!wanted.empty() && ChooseWhere([&](const PersonVo& who) { return who.name == wanted; })) return;
    const PersonPtr last = chosen_;
    // Compares role ids, not pointers, as an update may have put another object for the same
    // player into the lists.
    if (last && ChooseWhere([&](const PersonVo& who) { return who.role_id == last->role_id; })) {
      if (!open) friends_->SetExpandByIndex(0);  // the player has folded the groups
      // The offset was measured on the group that was open before, so it means nothing if the
      // selection has opened another one.
      if (friends_->GetExpandIndex() == open)
        view.setInnerPosition({0, top - view.getInnerSize().height});  // keeps the scroll position
      return;
    }
    const auto is_friend = [this](const PersonVo& who) { return cc_->Find(FriendType::Friend, who.role_id); };
    // Not while the player writes: the text is for somebody who has just left the lists.
    const bool is_free = open == 1 && input_->GetText().empty();
    // If the chosen one has gone while the foes are open (group 3), nobody is chosen: the log is
    // empty and the target is role 0.
    if (!is_free || !ChooseWhere(is_friend)) Choose(nullptr);
  }

  // The server can withdraw letters at any time.
  void FlushLetters() {
    if (IsOpen()) letters_->SetData(chosen_ ? cc_->GetChatMsg(chosen_->role_id) : nobody_);
  }

  Value GetGroups() const {
    Value groups = Value::NewTable();
    for (FriendType kind : kGroups) {
      // With `true` whoever wrote last and is still unread moves to the top of the group at the
      // next rebuild.
      const auto people = cc_->GetRelationShip(kind, true);
      const auto online = std::ranges::count_if(people, &PersonVo::is_online);
      const std::string title = "Friend.TabGroup." + std::to_string(int(kind));
      // Requests put one number into the title, the other groups two: with 2 of 5 friends online
      // these are 2 and 5.
      groups.Push({{"name", kind == FriendType::ApplyList ? L(title, {cc_->GetApplies().List().size()})
                                                          : L(title, {online, people.size()})},
                   {"child", Value::ListOf(people)}});
    }
    return groups;
  }

  // Selects the first player for whom `is_meant` returns true, in the open group if possible.
  template <class F>
  bool ChooseWhere(F is_meant) {
    // The open group goes first, so a friend who is also a foe is found where the player is
    // looking. With group 3 open the order is 3, 1, 2, 3, 4, 5; the second look at 3 does no harm.
    std::vector<int> groups{friends_->GetExpandIndex(), 1, 2, 3, 4, 5};
    for (int group : groups) {
      int place = 0;
      for (const Value& entry : friends_->GetData()[group]["child"]) {
        ++place;
        const PersonPtr who = entry.As<PersonVo>();
        if (!is_meant(*who)) continue;
        // The flag goes back to false, not to its former value, so ChooseWhere() must not be
        // called while FlushPanel() has it set.
        rebuilds_ = true;
        friends_->SetSelectItemToTop(place, group, false);
        rebuilds_ = false;
        Choose(who);
        return true;
      }
    }
    return false;
  }

  // Null means nobody: the input gets role 0 and an empty name, and no letters are marked as read.
  void Choose(const PersonPtr& who) {
    chosen_ = who;
    input_->SetTarget(who ? who->role_id : 0, who ? who->name : "");
    if (!who) return letters_->SetData(nobody_);
    cc_->ClearMsgCount(who->role_id);
    letters_->SetData(cc_->GetChatMsg(who->role_id));
    // Has to follow ClearMsgCount(), as the cells and groups read their numbers from the unread
    // letters when they redraw.
    friends_->FlushExpandItems();
    friends_->OnCheckRemind();
  }

  // `group` counts from 1, kGroups from 0. Exactly one kind of content is shown: requests, the
  // black list's notice, the notice for a player without friends, or the conversation.
  void ShowGroup(int group) {
    const FriendType kind = kGroups[group - 1];
    N("grpApplyLayout").SetVisible(kind == FriendType::ApplyList);
    N("grpForbid").SetVisible(kind == FriendType::BlackList);
    const bool is_lonely = kind == FriendType::Friend && friends_->GetData()[group]["child"].Empty();
    N("friForbid").SetVisible(is_lonely);
    N("grpMessage").SetVisible(kind != FriendType::ApplyList && kind != FriendType::BlackList && !is_lonely);
    // When the player opens a group, the former choice is dropped, so that no text goes to
    // somebody from the group he has left.
    if (!rebuilds_) Choose(nullptr);
  }

  FriendCC* cc_ = FriendCC::Instance;
  Own<Accordion> friends_;
  Own<ListView> applies_;
  Own<ChatMsgPanel> letters_;
  Own<ChatInput> input_;
  // A member rather than a temporary: both branches in FlushLetters() are then const lvalues, and
  // the log is passed by reference without a copy.
  const ChatLog nobody_;
  // Null if nobody is chosen. It can outlive its entry in the lists, which is how FlushPanel()
  // notices that the player has gone.
  PersonPtr chosen_;
  bool rebuilds_ = false;  // selections come from FlushPanel, not from the player
};
VIEW("Mail#Friend", FriendPage);

constexpr float kGap = 2;  // between rows

class FriendApplyView : public ListWindow {
  void InitSkin() override { config_tab = {{"friend_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<FriendApplyCell>());
    list_->SetItemsInterval(kGap);
    Bind(FriendCC::EventApplyUpdate, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    rows_ = 0;
    FlushPanel();
  }
  // With two requests, the first answer leaves rows_ at 2 and thus the height unchanged; the
  // second empties the list and closes the window. A window opened without requests has rows_ at
  // 0, so it stays and shows `labNone`.
  void FlushPanel() override {
    const auto& people = FriendCC::Instance->GetApplies().List();
    if (people.empty() && rows_) return CloseHelper();  // all requests are answered
    rows_ = std::max(rows_, people.size());             // so that no row moves under the player's finger
    FitRows(rows_, kGap);
    list_->SetDataList(people);
    N("labNone").SetVisible(people.empty());
  }
  Own<ListView> list_;
  size_t rows_ = 0;  // the most since the window opened
};
VIEW("FriendApply", FriendApplyView);

class FriendAddView : public PopupView {
  void InitSkin() override { config_tab = {{"friend_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    N("inputText").As<XEditBox>()->setPlaceHolder(L("Friend.EditDefaultStr"));
    Click("btnDo", [this] {
      // Role 0 makes the server look the player up by name. The window stays open for further
      // names.
      FriendCC::Instance->SendAddOrDelete(FriendOperate::Add, FriendType::Friend, 0,
                                          N("inputText").GetText());
    });
  }
};
VIEW("FriendAdd", FriendAddView);

class FriendDelView : public ListWindow {
  using Ticked = std::set<int64_t>;  // by role: rows move
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      Click("grpOpt", [this] {
        // The ticks belong to the window, not to the cell, which may show another player after an
        // update. The name has to match the VIEW line below.
        Ticked& ticked = static_cast<FriendDelView&>(*ViewManager::GetView("FriendDel")).ticked_;
        // A toggle: erase() returns 0 if the role was not ticked, and it is added then.
        if (!ticked.erase(person->role_id)) ticked.insert(person->role_id);
        Flush();
      });
    }
    void OnFlush() override {
      PersonRow::OnFlush();
      if (!person) return;
      // The bool picks the text: offline is 0 + 1, state 1; online is 1 + 1, state 2.
      N("labState")
          .SetText(L("Friend.OnlineState." + std::to_string(person->is_online + 1)))
          .SetColor(person->is_online ? COLOR3B::GREEN : COLOR3B::GRAY);
      const Ticked& ticked = static_cast<FriendDelView&>(*ViewManager::GetView("FriendDel")).ticked_;
      UiInstanceMgr::SetCheckBoxState(N("grpOpt"), ticked.contains(person->role_id));
    }
  };

  void InitSkin() override { config_tab = {{"friend_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetItemsInterval(kGap);
    Click("btnDo", [this] {
      // Goes through the present friends, so a ticked player who has meanwhile left the list is
      // skipped. The list is a copy, which the changes caused by sending cannot disturb.
      for (const PersonPtr& who : cc_->GetRelationShip(FriendType::Friend))
        if (ticked_.contains(who->role_id))
          cc_->SendAddOrDelete(FriendOperate::Del, FriendType::Friend, who->role_id, who->name);
      CloseHelper();
    });
    Bind(FriendCC::EventUpdate, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    // Ticks from an earlier opening must not delete anybody now. FlushPanel() leaves them alone,
    // so they survive updates while the window is open.
    ticked_.clear();
    FlushPanel();
  }
  void FlushPanel() override {
    const auto people = cc_->GetRelationShip(FriendType::Friend);
    FitRows(people.size(), kGap);
    list_->SetDataList(people);
    N("labNone").SetVisible(people.empty());
  }

  FriendCC* cc_ = FriendCC::Instance;
  Own<ListView> list_;
  Ticked ticked_;
};
VIEW("FriendDel", FriendDelView);
