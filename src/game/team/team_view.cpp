// The window of teams: the player's team, nearby players and teams, applications, invitations, and the chat.
#include "game/friend/api.h"
#include "game/guild/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/team/team_cc.h"
#include "ui/chat/chat_input.h"
#include "ui/chat/chat_msg_panel.h"
#include "ui/people/person_row.h"
#include "ui/rich_text/rich_text_util.h"

// The first five pages are the regular ones; the last two are opened by name from elsewhere, and
// CheckPageOpen handles them apart.
class TeamView : public BigWindow {
  void InitTabbarData() override {
    InitPagesDef({"Team#MyTeam", "Team#NearbyPlayer", "Team#NearbyTeam", "Team#Sworn", "Team#Chat"});
    AddPage("Team#Apply");
    AddPage("Team#Invite");
  }
  // Applications and invitations belong to the first tab.
  int CheckPageOpen() override {
    if (!IsOpenByDef("Team#Apply") && !IsOpenByDef("Team#Invite")) return BigWindow::CheckPageOpen();
    // The tab bar may not exist yet when this is called; the answer is 1 in either case.
    if (tabbar) tabbar->ChangeToIndex(1);
    return 1;
  }
};
VIEW("Team", TeamView);

static std::string GetJobText(const PersonVo& person) {
  return L("Common.JobStr") + "：" + person.ProfText();
}

// The shared frame for lists of people. A derived page supplies the layout, the event that redraws
// it, the row class and GetList, and must call this LoadCallBack if it overrides it, since the
// list and the event are set up there. The boxes for answering invitations go through TeamCC, so a
// choice made on one page is shown by the others at their next flush.
class TeamBasePage : public SubView {
 protected:
  struct Cell : PersonRow {
    void OnFlush() override {
      PersonRow::OnFlush();
      // A row may be flushed without a person. Where someone is both a guild mate and a friend,
      // the guild's label wins.
      if (!person) return;
      const bool guild = Guild::IsMember(person->role_id);
      N("labFriend")
          .SetVisible(guild || FriendApi::IsFriend(person->name))
          .SetText(L(guild ? "Team.OfGuild" : "Team.OfFriends"));
    }
  };

  TeamBasePage(int layout, Event<> event, RenderClass render)
      : layout_(layout), event_(event), render_(render) {}
  virtual const std::vector<PersonPtr> GetList() const = 0;

  void InitSkin() override { config_tab = {{"team_ui_cfg", layout_}}; }
  void LoadCallBack(int, int) override {
    list = CreateListView("phList", "phCell", render_);
    list->SetItemsInterval(4);
    // The boxes run from 1 to 3, and the same numbers find their nodes. The handler copies box
    // because it runs long after the loop has ended.
    for (int box = TeamCC::Auto; box <= TeamCC::Refuse; ++box)
      Click({"opt", box}, [=, this] {
        TeamCC::SetType(TeamCC::CheckBox(box));
        FlushCheckBox();
      });
    Click("btnRefresh", ON(Refresh));
    Bind(event_, ON(FlushPanel));
  }
  // Makes the boxes work as one choice: a box is marked only if it equals the stored type, so
  // picking Refuse also clears Auto and Manual.
  void FlushCheckBox() {
    for (int box = TeamCC::Auto; box <= TeamCC::Refuse; ++box)
      UiInstanceMgr::SetCheckBoxState(N({"opt", box}), box == TeamCC::GetSetType());
  }
  void FlushPanel() override {
    const auto people = GetList();
    FlushCheckBox();
    N("labNone").SetVisible(people.empty());
    list->SetDataList(people);
  }
  // Redrawing is enough where GetList works from what the client already knows; a page whose list
  // comes from the server overrides this with a request.
  virtual void Refresh() { FlushPanel(); }

  TeamCC* cc = TeamCC::Instance;
  Own<ListView> list;

 private:
  const int layout_;
  const Event<> event_;
  const RenderClass render_;
};

// GetNearbyPlayer builds the list anew at each call, so the inherited Refresh already brings in
// players who have since entered the scene.
class NearbyPlayerPage : public TeamBasePage {
  struct Cell : TeamBasePage::Cell {
    void CreateChildCallBack() override {
      N("btnDo").SetText(L("Team.Invite"));
      Click("btnDo", [this] { TeamCC::Instance->SendInvite(person->name); });
    }
  };

 public:
  NearbyPlayerPage() : TeamBasePage(2, TeamCC::TEAM_INFO_CHANGE, ClassOf<Cell>()) {}
  const std::vector<PersonPtr> GetList() const override { return cc->GetNearbyPlayer(); }
};
VIEW("Team#NearbyPlayer", NearbyPlayerPage);

class NearbyTeamPage : public TeamBasePage {
  struct Cell : TeamBasePage::Cell {
    void CreateChildCallBack() override {
      N("btnDo").SetText(L("Team.Apply"));
      Click("btnDo", [this] {
        // The count is the one from the last list received, so a team known to be full is turned
        // down without a request.
        if (GetCount() >= TeamCC::MaxMemberCount) return ErrorRemind(L("Team.Full"));
        // The row stands for a team but holds its captain, so the name sent is the captain's.
        TeamCC::Instance->SendApply(person->name);
      });
    }
    void OnFlush() override {
      TeamBasePage::Cell::OnFlush();
      // The early return in the base leaves only the base's OnFlush, so person has to be tested
      // again before GetCount dereferences it.
      if (person) N("labGuild").SetText(L("Team.Count", {GetCount(), TeamCC::MaxMemberCount}));
    }
    // The cast relies on GetNearbyList holding NearbyTeamVo objects; a row of this class must not
    // be given any other kind of person.
    int GetCount() const { return static_cast<NearbyTeamVo&>(*person).count; }
  };

 public:
  NearbyTeamPage() : TeamBasePage(2, TeamCC::NEARBY_LIST_CHANGE, ClassOf<Cell>()) {}
  const std::vector<PersonPtr> GetList() const override { return cc->GetNearbyList(); }

 private:
  // Nothing is drawn from here: the new list shows when NEARBY_LIST_CHANGE runs FlushPanel.
  void OpenCallBack() override { cc->SendGetNearby(); }
  void Refresh() override { cc->SendGetNearby(); }
  void LoadCallBack(int index, int times) override {
    TeamBasePage::LoadCallBack(index, times);
    // A player nearby has joined a team or left one.
    Bind(ObjectEventType::OBJ_ATTR_CHANGE, [this](SceneObj*, const Value& key) {
      // A change of any bit in the mask leads to a request. While the page is closed none is sent,
      // as opening it asks anyway.
      if (key.Int() == OBJ_ATTR::ACTOR_SOCIAL_MASK && IsOpen()) cc->SendGetNearby();
    });
    Bind(ObjectEventType::OBJ_DELETE, [this](SceneObj* gone) {
      // For an object that is not a role the cast gives null and the mask becomes 0, so neither
      // bit is found and no request follows. Only a role marked as a team's member or captain
      // matters when it disappears.
      const auto* role = dynamic_cast<const Role*>(gone);
      const int64_t mask = role ? role->GetVo().GetAttr<int64_t>(OBJ_ATTR::ACTOR_SOCIAL_MASK) : 0;
      auto is = [mask](SOCIAL_MASK_DEF bit) { return HasBit(uint64_t(mask), int(bit) + 1); };
      if (IsOpen() && (is(SOCIAL_MASK_DEF::TEAM_MEMBER) || is(SOCIAL_MASK_DEF::TEAM_CAPTIN)))
        cc->SendGetNearby();
    });
  }
};
VIEW("Team#NearbyTeam", NearbyTeamPage);

// Applications to the team, or with InvitePage invitations to other teams.
class ApplyPage : public TeamBasePage {
  // The getter is a template argument, so one row class serves both lists: the buttons answer in
  // whichever Requests kFrom returns.
  template <Requests& (TeamCC::*kFrom)()>
  struct Cell : TeamBasePage::Cell {
    void CreateChildCallBack() override {
      // The call would bind before the member pointer, hence the parentheses: Instance is
      // dereferenced, the getter is picked and called, and its result gets the answer.
      Click("btnYes", [this] { (*TeamCC::Instance.*kFrom)().Answer(person->role_id, true); });
      Click("btnNo", [this] { (*TeamCC::Instance.*kFrom)().Answer(person->role_id, false); });
    }
  };

 public:
  ApplyPage() : TeamBasePage(3, TeamCC::APPLY_LIST_CHANGE, ClassOf<Cell<&TeamCC::GetApplies>>()) {}
  const std::vector<PersonPtr> GetList() const override { return cc->GetApplies().List(); }

 protected:
  ApplyPage(Event<> event, RenderClass render) : TeamBasePage(3, event, render) {}
  // Cell is private to ApplyPage, so InvitePage can't name it and gets the row class through this
  // function.
  static RenderClass InviteCell() { return ClassOf<Cell<&TeamCC::GetInvites>>(); }
  void LoadCallBack(int index, int times) override {
    TeamBasePage::LoadCallBack(index, times);
    Click("btnAllYes", [this] { cc->GetApplies().AnswerAll(true); });
    Click("btnAllNo", [this] { cc->GetApplies().AnswerAll(false); });
    Click("btnMyTeam", [] { OpenViewByDef("Team#MyTeam"); });
  }
};
VIEW("Team#Apply", ApplyPage);

class InvitePage : public ApplyPage {
 public:
  InvitePage() : ApplyPage(TeamCC::INVITE_LIST_CHANGE, InviteCell()) {}
  const std::vector<PersonPtr> GetList() const override { return cc->GetInvites().List(); }

 private:
  void LoadCallBack(int index, int times) override {
    ApplyPage::LoadCallBack(index, times);
    // The inherited handlers of the first two buttons answer applications, not invitations, so
    // they must stay out of reach here.
    for (const char* button : {"btnAllYes", "btnAllNo", "btnMyTeam"}) N(button).SetVisible(false);
    Bind(TeamCC::TEAM_INFO_CHANGE, [this] {
      // Leaves for the team's page only when a team exists and no invitation is left; with one
      // still waiting the page stays. The IsOpen test keeps a hidden page from switching the view
      // under the player.
      if (IsOpen() && cc->HasTeam() && GetList().empty()) OpenViewByDef("Team#MyTeam");
    });
  }
};
VIEW("Team#Invite", InvitePage);

// The grid is filled up to MaxMemberCount, so with two members the remaining rows have no person.
// Those show grpNone, and a press on one founds a team or, if there is one, leads to the nearby
// players.
class MyTeamPage : public SubView {
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      Click("btn", [this] {
        auto& cc = *TeamCC::Instance;
        // One button has two meanings: on the player's own row it dismisses the team, on another's
        // it hands over the lead. OnFlush sets the matching text and shows it to the leader only.
        person->IsMe() ? cc.SendDismiss() : cc.SendSetLeader(person->role_id);
      });
      Click("btnKick", [this] { TeamCC::Instance->SendKick(person->role_id); });
      N("imgHead").SetTouchEnabled(true).AddClickEventListener(
          Tie([this] { OpenMenu(TeamCC::GetMenu(*person), N("imgHead")); }));
    }
    void OnFlush() override {
      const auto& cc = TeamCC::Instance;
      N("grpInfo").SetVisible(bool(person));
      N("grpNone").SetVisible(!person);
      if (!person) return void(N("labDesc").SetText(L(cc->HasTeam() ? "Team.Wait" : "Team.Create")));
      const bool me = person->IsMe(), leads = cc->IsLeader();
      PersonRow::OnFlush();
      N("labName")
          .SetText(me ? L("Common.Me") : person->name)
          .SetColor(me ? COLOR3B::GREEN : COLOR3B::YELLOW);
      N("labJob").SetText(GetJobText(*person));
      // The cast holds only as long as the member list is made of MemberVo objects.
      N("labSworn")
          .SetText(L("Team.PrayStr0") + "：" + std::to_string(static_cast<MemberVo&>(*person).sworn));
      N("labLeader").SetVisible(cc->IsLeader(person->role_id));
      N("btn").SetVisible(leads).SetText(L(me ? "Team.Dismiss" : "Team.SetLeader"));
      N("btnKick").SetVisible(leads && !me);
    }
    bool CanSelect() const override { return true; }
  };

  void InitSkin() override { config_tab = {{"team_ui_cfg", 1}}; }
  void OpenCallBack() override { cc_->SendGetMember(); }
  void LoadCallBack(int, int) override {
    members_ =
        CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 5, 258, [this](int, const Value& member) {
          if (member) return;
          // SendCreate returns void, so the other branch is cast to give both the same type.
          cc_->HasTeam() ? void(OpenViewByDef("Team#NearbyPlayer")) : cc_->SendCreate();
        });
    members_->SetMinCount(TeamCC::MaxMemberCount);
    Click("btnQuit", [this] { cc_->SendQuit(); });
    Click("btnApply", [] { OpenViewByDef("Team#Apply"); });
    Bind(TeamCC::TEAM_INFO_CHANGE, ON(FlushPanel));
  }
  void FlushPanel() override {
    N("btnQuit").SetVisible(cc_->HasTeam());
    N("btnApply").SetVisible(cc_->IsLeader());
    members_->SetDataList(cc_->GetMemberList());
  }

  TeamCC* cc_ = TeamCC::Instance;
  Own<GridScroll> members_;
};
VIEW("Team#MyTeam", MyTeamPage);

class ChatPage : public SubView {
  struct Cell : PersonRow {
    void OnFlush() override {
      PersonRow::OnFlush();
      if (!person) return;
      N("labJob").SetText(GetJobText(*person));
      const int nobility = static_cast<const MemberVo&>(*person).nobi_lv;
      // Nobility 3 gives {chat;103;46}. Level 0 sets an empty text, so a row used again keeps no
      // badge from the member before.
      N("richBadge").ParseRichText(nobility ? Format("{chat;%d;46}", {100 + nobility}) : "");
    }
  };

  void InitSkin() override { config_tab = {{"team_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    // The callback reads memberList_ through this, as the list is still being created here and is
    // assigned before anyone can press a row.
    memberList_ = CreateListView("phMember", "phMemberCell", ClassOf<Cell>(), [this](int place) {
      auto* row = static_cast<Cell*>(memberList_->GetItemAt(place));
      if (const auto who = row->GetData().As<PersonVo>()) row->OpenMenu(TeamCC::GetMenu(*who));
    });
    memberList_->SetItemsInterval(4);
    chatPanel_ = New<ChatMsgPanel>(*this, "phChatList");
    input_ = New<ChatInput>(*this);
    input_->SetChannel(CHANNEL_TYPE::TEAM);
    // Sending and dice share one pause, so either holds back the other.
    for (const char* button : {"btnSend", "btnDice"}) input_->AddCoolingButton(N(button));
    Click("btnDice", ON(OnClickDice));
    Bind(TeamCC::TEAM_INFO_CHANGE, ON(FlushPanel));
    Bind(TeamCC::EventTeamChat, ON(FlushPanel));
    AddRunQuest([this] { chatPanel_->SetData(cc_->GetChatMsg()); }, 1);  // the server may withdraw lines
  }
  // The pause starts only after a throw is sent; a press refused for want of a team or by the
  // condition costs no waiting. It is started by hand because a throw doesn't go through the
  // input.
  void OnClickDice() {
    if (!cc_->HasTeam()) return ErrorRemind(L("Team.NoTeam"));
    if (!GameCondMgr::Instance->GetValue("CondId113"))
      return ErrorRemind(GameCondMgr::Instance->GetTip("CondId113"));
    cc_->SendDice();
    input_->SetCdTime();
  }
  void FlushPanel() override {
    N("labBanned").SetVisible(BAN_CHAT).SetText(L("Chat.ChatLimit2"));
    // This must be a copy: the offline members are erased from it, and TeamCC's own list has to
    // keep them. The full size is taken first, so five members with two offline show 3 and 5.
    auto online = cc_->GetMemberList();
    const size_t all = online.size();
    std::erase_if(online, [](const PersonPtr& member) { return !member->is_online; });
    N("labNumber").SetText(all ? L("Team.ChatNumber", {online.size(), all}) : L("Team.NoTeam"));
    memberList_->SetDataList(online);
    chatPanel_->SetData(cc_->GetChatMsg());
  }

  TeamCC* cc_ = TeamCC::Instance;
  Own<ListView> memberList_;
  Own<ChatMsgPanel> chatPanel_;
  Own<ChatInput> input_;
};
VIEW("Team#Chat", ChatPage);
