// The console's window: buttons along the upper edge, which features add to (DevWords::Buttons).
#include "game/chat/api.h"
#include "game/clientcmd/api.h"
#include "game/clientcmd/reload_script_manager.h"

// LoadCallBack makes one button for each entry of DevWords::Buttons, and FlushPanel colours them
// by their is_on. The two are matched by index alone: btn_node_list_[i] belongs to words[i], so
// the table must keep its order while the window exists.
class ClientCmdView : public BaseView {
  void InitSkin() override {
    config_tab = {{"clientcmd_ui_cfg", 1}};
    zorder = COMMON_CONSTS::ZORDER_AGENT_LOGIN;
    can_penetrate = true;
  }

  void LoadCallBack(int, int) override {
    constexpr int kInRow = 6;  // as many as the narrowest screen has room for
    constexpr float kWidth = 160, kHeight = 44, kGap = 4;
    // Drops the nodes of an earlier load; otherwise new buttons would be appended behind them and
    // the indexes would no longer match the table.
    btn_node_list_.clear();
    const Size size = N("layer_root").GetContentSize();
    const auto& words = DevWords::All(DevWords::Buttons);
    for (int i = 0; i < int(words.size()); ++i) {
      // Gives the middle of the button, counted from the upper left. Button 7 is in column 1 of
      // row 1: x = 164 * 1.5 = 246 and y = height - 48 * 1.5 = height - 72.
      const Point at{(kWidth + kGap) * (float(i % kInRow) + 0.5f),
                     size.height - (kHeight + kGap) * (float(i / kInRow) + 0.5f)};
      auto box = XUI::CreateLayout(at.x, at.y, kWidth, kHeight);
      box->setBackGroundColor({0, 0, 0});
      box->setBackGroundColorOpacity(180);
      const Node button = N("layer_root").Add(box);
      const std::string name = words[size_t(i)].word;
      button.Add(XUI::CreateText(kWidth / 2, kHeight / 2, 0, 0, HA_CENTER, name, 18)).As()->setName("text");
      // The word is looked up by its name at each click. All buttons are coloured again
      // afterwards, since one click can change the state of others, as among the hunts.
      button.AddClickEventListener(Tie([this, name] {
        DevWords::Run(DevWords::Buttons, name);
        FlushPanel();
      }));
      btn_node_list_.push_back(button);
      if (name == "SPID") AddChannelBox(button, {kWidth, kHeight});
    }
  }

  // Lays an edit box of the same size over the button, so that a touch there starts typing. The
  // channel is set by the box's listener, which is why the "SPID" word itself has an empty call.
  void AddChannelBox(const Node& button, Size size) {
    button["text"].SetText("SPID " + SPID);
    auto box = XUI::CreateEditBox(size.width / 2, size.height / 2, size.width, size.height,
                                  ResPath::img9_transparent("img9_transparent"));
    box->addEventListener(Tie([button](const std::string& event, XEditBox* edit) {
      // Other events, such as those while typing, are ignored; the channel changes when the input
      // has ended.
      if (event != "ended") return;
      const std::string channel = edit->getText();
      // Emptied after the text has been copied, so that the label below can be read again and the
      // next input starts afresh. An empty input changes nothing.
      edit->setText("");
      if (channel.empty() || !ReloadScriptManager::Instance) return;
      if (channel == "local") return ReloadScriptManager::Instance->UndoClientEnvironment();
      ReloadScriptManager::Instance->SetClientEnvironment(channel);
      button["text"].SetText("SPID " + channel);
    }));
    button.Add(box);
  }

  void FlushPanel() override {
    const auto& words = DevWords::All(DevWords::Buttons);
    for (size_t i = 0; i < btn_node_list_.size(); ++i) {
      auto* box = btn_node_list_[i].As<XLayout>();
      // A word without is_on stays black.
      const bool is_on = words[i].is_on && words[i].is_on();
      if (box) box->setBackGroundColor(is_on ? Color3B{200, 0, 0} : Color3B{0, 0, 0});
    }
  }

  std::vector<Node> btn_node_list_;
};
VIEW("ClientCmd", ClientCmdView);

namespace {

// These buttons all start auto-battle, and each is red if it has.
DevWords::Word MakeHunt(const char* name, const char* help, int kind) {
  // Used twice: for the colour, and by the call to decide between start and stop. It compares the
  // kind too, so pressing "ChuMo" while "YeWaiBoss" runs asks for kind 4 to start, not for a stop.
  // Without a ReloadScriptManager it is false.
  const auto is_on = [kind] {
    const auto* tool = ReloadScriptManager::Instance.get();
    return tool && tool->auto_kill_boss && tool->kill_boss_type == kind;
  };
  return {name, help, [=] { ReloadScriptManager::Instance->AutoKillBoss(!is_on(), kind); }, is_on};
}

// The order here is the order on the screen. LoadCallBack knows the "SPID" button by its name, so
// renaming the word would lose its edit box.
const DevWords buttons{DevWords::Buttons,
                       {{"Close", "closes the window", [] { Feature::CloseViewByDef("ClientCmd"); }},
                        {"AddChat", "a link in the chat",
                         [] { Chat::AddSystemMsg("{viewLink;Role#RoleInfoList#GodEquip;神装}"); }},
                        {"PlayRecord", "a line in the log", [] { Log("PlayRecord"); }},
                        MakeHunt("BossZhiJia", "fights here", 1),
                        MakeHunt("YeWaiBoss", "fights here", 2),
                        MakeHunt("WeiZhiAnDian", "fights here", 3),
                        MakeHunt("ChuMo", "fights here", 4),
                        MakeHunt("CaiLiao", "fights here", 5),
                        MakeHunt("PersonalBoss", "fights here", 7),
                        {"XunboaCount", "nothing", [] {}},
                        {"RecycleEquip", "nothing", [] {}},
                        {"SPID", "another channel, or \"local\" for the one before", [] {}}}};

}  // namespace
