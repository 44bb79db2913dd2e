// The window of guilds: a list of them for a role without one, else its members, chat, store and shop.
#include "engine/text/edit_box.h"
#include "game/bag/bag_data.h"
#include "game/guild/guild_cc.h"
#include "ui/buy/shop_base_page.h"
#include "ui/chat/chat_input.h"
#include "ui/chat/chat_msg_panel.h"
#include "ui/common/role_name.h"
#include "ui/item/kind_grid.h"
#include "ui/people/person_row.h"

VIEW("Guild", BigWindow);
VIEW("Guild#Total", SubTabView);

// --- without a guild ---

class JoinPage : public SubView {
  // One guild of the list. Its data is a row made by FlushPanel, so the keys used here must match
  // the ones pushed there.
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      // The id is read at the click, so it belongs to the row the cell has at that moment.
      Click("btnDo", [this] { GuildCC::Instance->SendApply(data["id"].Int()); });
    }
    void OnFlush() override {
      N("labName").SetText(data["name"].Str());
      N("labLeader").SetText(data["leader"].Str());
      N("labCount").SetText(data["count"].Str() + "/" + std::to_string(GuildCC::MaxMemberCount));
      // An open application goes before a full guild: if both hold, the button says that the role
      // has asked. It can be pressed only if neither holds.
      const bool asked = bool(data["asked"]), full = data["count"].Int() >= GuildCC::MaxMemberCount;
      SetBtn("btnDo", L(asked ? "Guild.Asked" : full ? "Guild.Full" : "Guild.Ask"), !asked && !full);
    }
    // An empty node, so a chosen row gets no highlight.
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"guild_ui_cfg", 1}}; }
  // Asks anew at each opening. The answer fires EventList, which redraws the page.
  void OpenCallBack() override { cc_->SendList(); }
  void LoadCallBack(int, int) override {
    guilds_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    guilds_->SetItemsInterval(4);
    auto* edit = N("editName").As<XEditBox>();
    edit->setPlaceHolder(L("Guild.EditName"));
    edit->addEventListener([](const std::string& event, XEditBox* box) {
      // Puts the cleaned name back into the box, so the player sees what will be used.
      if (event == "return") box->setText(RoleName::Clean(box->getText()));
    });
    Click("btnFound", ON(OnClickFound));
    Bind(GuildCC::EventList, ON(FlushPanel));
  }
  void FlushPanel() override {
    Value rows = Value::NewTable();
    for (const GuildBrief& guild : cc_->GetGuildList())
      rows.Push({{"id", guild.id},
                 {"name", guild.name},
                 {"leader", guild.leader},
                 {"count", guild.count},
                 {"asked", guild.asked}});
    N("labNone").SetVisible(rows.Empty());
    guilds_->SetDataList(rows);
  }
  void OnClickFound() {
    // Cleaned again, since the button can be pressed without return in the box.
    const std::string name = RoleName::Clean(N("editName").GetText());
    // Either a text to show or empty if the name will do. An empty name gets the same text as the
    // placeholder and is not passed to FindFault.
    const std::string fault = name.empty() ? L("Guild.EditName") : RoleName::FindFault(name);
    if (!fault.empty()) return ErrorRemind(fault);
    // The name is copied into the answer, so typing on while the question is open does not change
    // what is sent.
    ShowCommon(alert_, L("Guild.AskFound", {name}), [this, name] { cc_->SendFound(name); });
  }

  GuildCC* cc_ = GuildCC::Instance;
  Own<ListView> guilds_;
  Own<Alert> alert_;
};
VIEW("Guild#Join", JoinPage);

// --- members ---

class MembersPage : public SubView {
  // A row for one member. The base puts in what is common to people; colour, position and state
  // are added here.
  struct Cell : PersonRow {
    void OnFlush() override {
      PersonRow::OnFlush();
      // A row may be without a person; nothing below may be touched then.
      if (!person) return;
      N("labName").SetColor(person->IsMe() ? COLOR3B::GREEN : COLOR3B::WHITE_1);
      N("labPosition").SetText(GuildCC::GetGuildPosition(person->position));
      N("labState").SetText(GetState()).SetColor(GlobalFunc::GetColor3B(person->is_online));
    }
    std::string GetState() const {
      constexpr int64_t kHour = 3600, kDay = 24 * kHour;
      // Seconds since login_time. Less than a day gives hours, and at least 1: 600 seconds make 0
      // hours and show as 1, 5400 make 1. From a day on it gives whole days, so 200000 seconds are
      // 2 days. A slightly negative value, from clocks that differ, also shows as 1 hour.
      const int64_t away = int64_t(GetServerTime()) - person->login_time;
      if (person->is_online) return L("Guild.Online");
      return away < kDay ? L("Guild.HoursAgo", {std::max<int64_t>(away / kHour, 1)})
                         : L("Guild.DaysAgo", {away / kDay});
    }
  };

  void InitSkin() override { config_tab = {{"guild_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    members_ = CreateListView("phList", "phCell", ClassOf<Cell>(), [this](int place) {
      // The cast holds because this list is created with Cell as its only class of rows.
      auto* row = static_cast<Cell*>(members_->GetItemAt(place));
      const auto who = row->GetData().As<PersonVo>();
      // The leader's menu has seven entries and that of others four or five, so the two are shown
      // in different styles.
      if (who)
        row->OpenMenu(GuildCC::GetMenu(*who), {}, cc_->IsLeader() ? PersonMenu::List : PersonMenu::Six);
    });
    members_->SetItemsInterval(4);
    // Only sends the request after a yes. The page stays as it is until the server changes the
    // role's guild.
    Click("btnQuit", [this] { ShowCommon(alert_, L("Guild.AskQuit"), [this] { cc_->SendQuit(); }); });
    Bind(GuildCC::GuildInfoChange, ON(FlushPanel));
  }
  void FlushPanel() override {
    const auto& list = cc_->GetMemberList();
    // The name comes from the role and the rest from the member list. Both fire GuildInfoChange,
    // so one binding covers them.
    N("labGuild").SetText(RoleData::Instance->GetGuildName());
    N("labCount").SetText(L("Guild.Count", {list.size(), GuildCC::MaxMemberCount}));
    members_->SetDataList(list);
  }

  GuildCC* cc_ = GuildCC::Instance;
  Own<ListView> members_;
  Own<Alert> alert_;
};
VIEW("Guild#Total#Members", MembersPage);

// Applications.
class GuildApplyPage : public SubView {
  // One applicant with two buttons. Requests passes the answer to the send function given in
  // GuildCC::Init.
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      Click("btnYes", [this] { GuildCC::Instance->GetApplies().Answer(person->role_id, true); });
      Click("btnNo", [this] { GuildCC::Instance->GetApplies().Answer(person->role_id, false); });
    }
  };

  void InitSkin() override { config_tab = {{"guild_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    people_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    people_->SetItemsInterval(4);
    // Answers everyone in the list at once, through the same object as the buttons of a row.
    Click("btnAllYes", [this] { cc_->GetApplies().AnswerAll(true); });
    Click("btnAllNo", [this] { cc_->GetApplies().AnswerAll(false); });
    // EventApply is fired for each change of the requests, also when they are cleared because the
    // role no longer leads.
    Bind(GuildCC::EventApply, ON(FlushPanel));
  }
  void FlushPanel() override {
    const auto& list = cc_->GetApplies().List();
    N("labNone").SetVisible(list.empty());
    people_->SetDataList(list);
  }

  GuildCC* cc_ = GuildCC::Instance;
  Own<ListView> people_;
};
VIEW("Guild#Total#Apply", GuildApplyPage);

// --- chat ---

class GuildChatPage : public SubView {
  // A member beside the chat, with his position below what the base shows.
  struct Cell : PersonRow {
    void OnFlush() override {
      PersonRow::OnFlush();
      if (person) N("labPosition").SetText(GuildCC::GetGuildPosition(person->position));
    }
  };

  void InitSkin() override { config_tab = {{"guild_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    members_ = CreateListView("phMember", "phMemberCell", ClassOf<Cell>(), [this](int place) {
      // The usual menu for people; appointing and expelling are offered on the page of members
      // only.
      static_cast<Cell*>(members_->GetItemAt(place))->OpenMenu(PersonMenu::Usual());
    });
    members_->SetItemsInterval(4);
    chat_ = New<ChatMsgPanel>(*this, "phChatList");
    input_ = New<ChatInput>(*this);
    input_->SetChannel(CHANNEL_TYPE::GUILD);
    // Both halves are redrawn by any of these events: the first is for the people, the others for
    // the lines.
    Bind(GuildCC::GuildInfoChange, ON(FlushPanel));
    Bind(GuildCC::EventGuildChat, ON(FlushPanel));
    Bind(MainUIEventType::CHAT_CHANGE, ON(FlushPanel));  // the server may withdraw lines
  }
  void FlushPanel() override {
    // A copy, as the members who are offline are removed from it and the list of GuildCC must keep
    // them.
    auto online = cc_->GetMemberList();
    // Taken before the removal. With 12 members, 5 of them online, the label gets 5 and 12.
    const size_t all = online.size();
    std::erase_if(online, [](const PersonPtr& member) { return !member->is_online; });
    N("labNumber").SetText(L("Guild.ChatNumber", {online.size(), all}));
    members_->SetDataList(online);
    chat_->SetData(cc_->GetChatMsg());
  }

  GuildCC* cc_ = GuildCC::Instance;
  Own<ListView> members_;
  Own<ChatMsgPanel> chat_;
  Own<ChatInput> input_;
};
VIEW("Guild#Total#Chat", GuildChatPage);

// --- store ---

class GuildStorePage : public SubView {
  // A cell of the store: a double click takes the item out. An empty cell does nothing.
  struct StoreCell : OwnCell {
    StoreCell() : OwnCell(GRID_TYPE_GUILD, EquipTip::FROM_STORAGE_ON_GUILD_STORAGE) {}
    void DoDoubleClick() override {
      if (GetItem()) GuildCC::Instance->SendOutStorage(GetItem()->series);
    }
  };
  // The opposite direction: a double click in the bag puts the item into the store.
  struct StoreBagCell : OwnCell {
    StoreBagCell() : OwnCell(GRID_TYPE_BAG, EquipTip::FROM_BAG_ON_GUILD_STORAGE) {}
    void DoDoubleClick() override {
      if (GetItem()) GuildCC::Instance->SendInStorage(GetItem()->series);
    }
  };

  void InitSkin() override { config_tab = {{"guild_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    // Items and free room are given as functions, so the grid can ask again after each change. The
    // free room is the limit less all stored items, whatever kind is chosen.
    store_ =
        New<KindGrid>(this, KindGrid::Config{.tabs = "phStoreTab",
                                             .grid = "phStoreGrid",
                                             .cell = ClassOf<CellIn<StoreCell>>(),
                                             .columns = 5,
                                             .items = [this](int kind) { return cc_->GetStoreList(kind); },
                                             .free = [this] { return GuildCC::MaxStoreCount - Stored(); }});
    // The same grid for the bag, whose free room comes from BagData.
    items_ = New<KindGrid>(
        this, KindGrid::Config{.tabs = "phBagTab",
                               .grid = "phBagGrid",
                               .cell = ClassOf<CellIn<StoreBagCell>>(),
                               .columns = 5,
                               .items = [this](int kind) { return bag_->CopyBagListByType(kind); },
                               .free = [this] { return bag_->GetEmptyNum(); }});
    // Moving an item changes both sides, and the news of the bag and of the store come separately,
    // so either one redraws the page.
    OnBagChange(ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::ACTOR_VIP_GRADE}, ON(FlushPanel));  // adds cells
    Bind(GuildCC::EventStore, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    // Each opening goes back to all kinds in both grids, then fills in the numbers.
    store_->ShowAll();
    items_->ShowAll();
    FlushPanel();
  }
  void FlushPanel() override {
    store_->Flush();
    items_->Flush();
    N("richStore").ParseRichText(L("Bag.StorageStr", {Stored(), GuildCC::MaxStoreCount}), 20);
    N("richBag").ParseRichText(L("Bag.BagStr", {bag_->GetBagItemCount(), bag_->GetBagGridNum()}), 20);
  }
  // Counts with kind 0, so the result does not depend on the chosen tab.
  int Stored() const { return int(cc_->GetStoreList(0).size()); }

  GuildCC* cc_ = GuildCC::Instance;
  BagData* bag_ = BagData::Instance;
  Own<KindGrid> store_, items_;
};
VIEW("Guild#Store", GuildStorePage);

// --- the shop ---

class GuildActivityPage : public SubView {
  // The page has no content of its own; it only holds the shop as its one page.
  void Init() override {
    SubView::Init();
    AddPage("Guild#Activity#Shop");
  }
};
VIEW("Guild#Activity", GuildActivityPage);

class GuildShopPage : public ShopBasePage {
  struct Cell : ShopBaseRender {
    std::string GetLimitStr() const override {
      // An item without a count is treated as one with a count of 0.
      return GetLeftStr(ShopApi::GetLimitCount(data["id"].Int()).value_or(0), data["dayLimit"].Int());
    }
  };
  void LoadCallBack(int index, int loaded_times) override {
    // The base goes first, because the nodes moved below have to be loaded.
    ShopBasePage::LoadCallBack(index, loaded_times);
    constexpr float kFrames = 20;          // pages of the shop's window are so much further to the right
    for (const Skin& skin : config_tab) {  // also while they are hidden
      // The move is relative: a node at x 320 ends at 300. Running it twice on the same nodes
      // would move them twice.
      const Point at = skin.node.GetPosition();
      skin.node.SetPosition(at.x - kFrames, at.y);
    }
  }

 public:
  GuildShopPage()
      : ShopBasePage(SHOP_TYPE::GX,
                     {.render = ClassOf<Cell>(), .cell = "ph_item_1", .col = 2, .height = 139}) {}
};
VIEW("Guild#Activity#Shop", GuildShopPage);
