// The chat window: a tab for each channel, its messages, and the input. It opens with the last tab.
#include "game/chat/chat_cc.h"
#include "game/mainui/api.h"
#include "ui/chat/chat_input.h"
#include "ui/chat/chat_msg_item_record.h"
#include "ui/chat/chat_msg_panel.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/widget/roll_txt_view.h"
#include "ui/window/habits.h"

namespace {

namespace ChatViewIndex {
// Tabs count from 1, and the rows of kTabs have the same order, so a tab's row is tab - 1: Guild
// is 3 and reads kTabs[2]. A new tab must be added at the same place in both.
enum : int { All = 1, World, Guild, Team, Near, System, MaxChannel = System };
}

struct ChatTab {
  // They differ only for the first tab, which shows everything but writes to the world.
  int shows, sends;  // channels
};
constexpr ChatTab kTabs[] = {
    {CHANNEL_TYPE::ALL, CHANNEL_TYPE::WORLD},   {CHANNEL_TYPE::WORLD, CHANNEL_TYPE::WORLD},
    {CHANNEL_TYPE::GUILD, CHANNEL_TYPE::GUILD}, {CHANNEL_TYPE::TEAM, CHANNEL_TYPE::TEAM},
    {CHANNEL_TYPE::NEAR, CHANNEL_TYPE::NEAR},   {CHANNEL_TYPE::SYSTEM, CHANNEL_TYPE::SYSTEM}};

// One message as a row whose height follows its text. Draw can be called again with another
// message, so it must set whatever the one before may have left.
class ChatItemRender : public ChatMsgRender {
  static constexpr float kEdge = 5, kLead = 6;  // gap between messages

  void CreateChildCallBack() override {
    text_ = Node(view).Add(XUI::CreateRichText(0, 0, GetWidth() - 2 * kEdge, 20));
    // Anchored at the top left, so that longer texts grow downwards from a fixed edge.
    text_.SetAnchorPoint(0, 1);
  }

  void Draw(const ChatMsgPtr& msg) override {
    text_.ParseRichText(GetChatLine(*msg), 18, GetChannelColor(msg->channel_type));
    auto& rich = *text_.As<XRichText>();
    // The layout must be done now, because the row's size is taken from it in the next step.
    rich.layoutNow();
    const Size size = rich.getLayoutSize();
    // A text 40 high gives a row of 46, one of 15 a row of 26, as 20 is the least. Half of the gap
    // stays above the text and half below.
    SetContentSize(GetWidth(), std::max(size.height, 20.f) + kLead);
    text_.SetPosition(kEdge, view->getContentSize().height - kLead / 2);
    const bool is_audio = msg->content_type == CHAT_CONTENT_TYPE::AUDIO;
    // The voice part is made with the first voice message of the row and then kept. For a text it
    // gets a null message, so that it doesn't go on showing the old one.
    if (is_audio && !record_) {
      record_ = New<ChatMsgItemRecord>();
      record_->SetAnchorPoint(0, 0);
      Node(view).Add(record_->GetView());
    }
    if (!record_) return;
    record_->SetMsg(is_audio ? msg : nullptr);
    record_->SetPosition(kEdge + size.width + kEdge, kLead / 2);
  }

  Node text_;
  Own<ChatMsgItemRecord> record_;
};

}  // namespace

// The current tab lives in ChatCC::lastChatIndex and not here, so it outlasts the window. Pressing
// a tab stores it and calls ShowTab, which sets up the input and fills the list; new messages
// arrive as an event and only refill the list.
class ChatView : public OpensWithSound<BaseView> {
  void InitRes() override { texture_path_list = {"res/xui/chat.png"}; }
  void InitSkin() override {
    is_any_click_close = true;
    config_tab = {{"chat_ui_cfg", 1}};
    constexpr Point kInTheCorner{354, -361};  // leaves the scene visible
    SetRootNodeOffPos(kInTheCorner, false, {0, 1});
  }

  void LoadCallBack(int, int) override {
    const Placeholder& at = Ph("phTabs");
    tabbar_ = New<Tabbar>();
    tabbar_->SetTabbtnInterV(10);
    tabbar_->CreateWithNameList(at.parent, at.x - at.w / 2, at.y + at.h / 2, ON(OnTabChange),
                                Tabbar::NamesOf(Language("Chat")["TabGroup"]), true);
    // The first tab stays in any case; the others are hidden where the player may not write at
    // all.
    for (int tab = ChatViewIndex::World; tab <= ChatViewIndex::MaxChannel; ++tab)
      tabbar_->SetToggleVisible(tab, ChatCC::WhyNoChat().empty());
    // Lists of an earlier load belong to its nodes. ShowList makes new ones when their tabs are
    // shown.
    lists_.clear();
    input_ = New<ChatInput>(*this);
    const Value notices = Language("Chat")["ChatRoll"];
    rollTop_ = New<RollTxtView>(Ph("phTop"));
    rollTop_->SetText(notices[1].Str(), {.color = COLOR3B::RED, .seconds = 5});
    rollDown_ = New<RollTxtView>(Ph("phDown"));
    rollDown_->SetText(notices[2].Str(), {.color = COLOR3B::RED});
    // Clears the channel that the tab shows, not the one it writes to: in the first tab that is
    // ALL, not WORLD.
    Click("btnClear", [this] { cc_->ClearMsg(kTabs[cc_->lastChatIndex - 1].shows); });
    Bind(MainUIEventType::CHAT_CHANGE, [this] {
      if (IsOpen()) Flush();  // many come at once
    });
  }

  void ShowIndexCallBack(int) override {
    tabbar_->ChangeToIndex(cc_->lastChatIndex);
    ShowTab();
  }
  // A call can carry "team", to set a red dot unless that tab is the current one, or "item", to
  // insert an item. In both cases the list is filled again afterwards.
  void OnFlush(const Value& t, int) override {
    if (t["team"] && cc_->lastChatIndex != ChatViewIndex::Team) Remind(ChatViewIndex::Team, true);
    if (t["item"]) {
      if (!WhyNotHere(cc_->lastChatIndex).empty()) {  // changes to a tab with an input
        cc_->lastChatIndex = ChatViewIndex::All;
        ShowIndexCallBack(0);
      }
      input_->AddItem(t["item"]["item"]);
    }
    FlushPanel();
  }
  void FlushPanel() override {
    const int tab = cc_->lastChatIndex;
    // A channel named in kTabs must be known to ChatCC, as GetChannel gives null for others.
    ShowList(tab).SetData(cc_->GetChannel(kTabs[tab - 1].shows)->log, true);
  }

  // Each tab has a list of its own, which keeps its scroll position, and in which a voice message goes on.
  ChatMsgPanel& ShowList(int tab) {
    // Made when the tab is first shown. The others are only hidden, and "phList" is pointed at the
    // visible one, so that code asking for that node finds the current list.
    if (!lists_[tab]) lists_[tab] = New<ChatMsgPanel>(*this, "phList", ClassOf<ChatItemRender>(), 22.f);
    for (auto& [other, list] : lists_) list->GetList().SetVisible(other == tab);
    node_t_list["phList"] = lists_[tab]->GetList().GetView();
    return *lists_[tab];
  }

  void OnTabChange(int index) {
    cc_->lastChatIndex = index;
    ShowTab();
  }

  void ShowTab() {
    const int tab = cc_->lastChatIndex;
    // Showing a tab counts as reading it, so its dot goes out.
    Remind(tab, false);
    const std::string why = WhyNotHere(tab);
    N("grpInput").SetVisible(why.empty());
    N("grpCant").SetVisible(!why.empty());
    N("labTip").SetText(why);
    input_->SetChannel(kTabs[tab - 1].sends);
    if (!why.empty()) N("btnVoice").SetVisible(false);
    FlushPanel();
  }

  // ChatCC keeps the dots, and the tabs are drawn from it as a whole. This also brings up dots
  // that were set while the window was closed.
  void Remind(int tab, bool on) {
    cc_->Remind(tab, on);
    for (int each = 1; each <= ChatViewIndex::MaxChannel; ++each)
      tabbar_->SetRemindByIndex(each, cc_->HasDot(each));
  }

  // Empty if the player may write in this tab. Guild and Team need a membership, System never has
  // an input, and CondId290 closes the other tabs while it is true. BAN_CHAT goes before all of
  // these.
  static std::string WhyNotHere(int tab) {
    const auto& role = *RoleData::Instance;
    const bool may = tab == ChatViewIndex::Guild ? role.GetAttr(OBJ_ATTR::ACTOR_GUILD_ID) > 0
                     : tab == ChatViewIndex::Team
                         ? role.GetAttr(OBJ_ATTR::ACTOR_TEAM_ID) > 0
                         : tab != ChatViewIndex::System && !GameCondMgr::Instance->GetValue("CondId290");
    if (BAN_CHAT) return L("Chat.ChatLimit2");
    if (may) return "";
    const bool has_own = tab == ChatViewIndex::Guild || tab == ChatViewIndex::Team;
    // Guild and Team have texts under their own numbers, 3 and 4. The rest share the text of
    // System, number 6.
    return Language("Chat")["ChatLimit"][has_own ? tab : int(ChatViewIndex::System)].Str();
  }

  // Taken when the view is made, so ChatCtrl must have created ChatCC before.
  ChatCC* cc_ = ChatCC::Instance;
  Own<Tabbar> tabbar_;
  std::map<int, Own<ChatMsgPanel>> lists_;  // by tab
  Own<ChatInput> input_;
  Own<RollTxtView> rollTop_, rollDown_;
};
VIEW("Chat", ChatView);
