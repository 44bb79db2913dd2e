// The servers by areas, with the one where the player was last as the first choice.
#include "game/back/api.h"
#include "game/login/login_ctrl.h"

// Lets the player pick a server by area and connects to it. FlushServers redraws from the list
// that LoginCC holds and settles chosen_; FetchServers asks for a fresh list and runs FlushServers
// again when it arrives, so the window can open before there is a list. Selecting an area fills
// the grid through OnClickArea, and a tap there goes to Choose. OnClickEnter fetches, refuses or
// connects, depending on chosen_ and its state.
class ServerListView : public BaseView {
  struct AreaCell : BaseRender {
    void OnFlush() override { N("labArea").SetText(data["areaName"]); }
  };
  struct ServerCell : BaseRender {
    void OnFlush() override {
      N("labServer").SetText(data["name"]);
      const bool defends = LoginApi::ServerFlag(data["flag"].Int()) == LoginApi::ServerFlag::Defend;
      // WhyClosed decides first; the flag only tells a closed server under Defend from one that
      // opens later.
      const bool open = LoginCC::WhyClosed(data).empty();
      N("labState")
          .SetText(L(open      ? "Login.ServerFine"
                     : defends ? "Login.ServerDefend"
                               : "Login.ServerSoon"));
      N("labState").SetColor(open ? COLOR3B::GREEN : defends ? COLOR3B::GRAY : COLOR3B::YELLOW);
    }
  };

  Own<ListView> areas_;
  Own<GridScroll> servers_;
  Value chosen_;

  void InitSkin() override {
    texture_path_list = {"res/xui/login.png"};
    config_tab = {{"login_ui_cfg", 1}};
    zorder = COMMON_CONSTS::ZORDER_LOGIN;
  }

  void LoadCallBack(int, int) override {
    areas_ = CreateListView("phArea", "phAreaCell", ClassOf<AreaCell>(), ON(OnClickArea));
    areas_->SetItemsInterval(8);
    servers_ = CreateGridScroll("phServer", "phServerCell", ClassOf<ServerCell>(), 2, 80, ON(OnClickServer));
    Click("btnEnter", ON(OnClickEnter));
    Click("btnNotice", [] { OpenViewByDef("Notice"); });
    Click("btnAccount", [] { LoginCtrl::Instance->ChangeAccount(); });
  }

  void ShowIndexCallBack(int) override {
    FlushServers();
    // Replaces the "no server" text that Choose has just written.
    if (!chosen_) N("labChosen").SetText("");  // the list is on its way
    SetBtn("btnEnter", L("Login.Enter"), bool(chosen_));
    FetchServers();
  }

  void FetchServers() {
    LoginCC::Instance->UpdateServerList(Tie([this] {
      // Taken before FlushServers, which may set chosen_. If a server was chosen already, the
      // button stays as it is, so a late list doesn't enable it again while the client is
      // connecting.
      const bool had_none = !chosen_;
      FlushServers();
      if (had_none) SetBtn("btnEnter", L(chosen_ ? "Login.Enter" : "Login.Fetch"));
      BackPop::Greet();
    }));
  }

  void FlushServers() {
    // Looks the chosen server up by id in the new list, since chosen_ still holds the flag and
    // open time of the old one.
    const Value last = LoginCC::GetLastServer(), same = LoginCC::GetServer(int(chosen_["id"].Int()));
    Choose(same ? same : last ? last : LoginCC::GetNewServer());
    Value list = LoginCC::GetServerList();
    if (last) {
      Value recent = Value::List({{{"areaName", L("Login.Recent")}, {"list", Value::List({last})}}});
      for (const Value& area : list) recent.Push(area);
      list = recent;
    }
    areas_->SetDataList(list);
    // Keeps the selected area over a refresh, or takes the first, as rows count from 1.
    areas_->SelectIndex(std::max(areas_->GetSelectIndex(), 1));
  }

  void OnClickArea(int, const Value& area) {
    const Value list = area["list"];
    servers_->SetDataList(list);
    // The chosen server may be in another area, and then nothing stays marked.
    servers_->CancelSelect();
    for (size_t i = 1; i <= list.Count(); ++i)
      if (list[i]["id"].Int() == chosen_["id"].Int()) servers_->ChangeToIndex(int(i));
  }
  void OnClickServer(int, const Value& server) { Choose(server); }
  void Choose(const Value& server) {
    chosen_ = server;
    N("labChosen").SetText(server ? server["name"] : Value(L("Login.NoServer")));
  }

  void OnClickEnter() {
    if (!chosen_) {
      SetBtn("btnEnter", L("Login.Fetch"), false);
      return FetchServers();
    }
    if (const std::string why = LoginCC::WhyClosed(chosen_); !why.empty()) {
      FetchServers();  // it may be open by the next press
      return LoginCtrl::Tell(why);
    }
    SetBtn("btnEnter", L("Login.Connecting"), false);
    LoginCtrl::Instance->ConnectServer(chosen_["ip"].Str(), int(chosen_["port"].Int()), chosen_);
  }
};
VIEW("ServerList", ServerListView);
