// The window of the event for returning players.
#include "core/global_events.h"
#include "engine/engine.h"
#include "engine/io/user_defaults.h"
#include "game/back/api.h"
#include "game/back/back.h"
#include "game/login/api.h"
#include "ui/handlers.h"

// Greets a player who comes back to this device after a long time, and holds the windows for the
// event and for that greeting. The time of each completed loading is stored on the device; Greet
// compares it with the clock and opens BackPop, at most once in the life of this controller.
// BackPop then connects through LoginApi to the server that was chosen.
class BackCtrl : public HandlersCtrl<BackCtrl> {
  SINGLETON(BackCtrl)
  void Init() override {
    HandlersCtrl::Init();
    Bind(LoginEventType::LOADING_COMPLETED,
         [] { Engine::Get<UserDefaults>().setText(kLastPlayed, std::to_string(std::time(nullptr))); });
  }

  void Greet() {
    constexpr double kLong = 30 * 86400;
    // A text without a number gives 0, so a device with no stored time is not greeted.
    const double last = std::atof(Engine::Get<UserDefaults>().getText(kLastPlayed).c_str());
    const bool is_newest = LoginApi::GetNewServer()["id"].Int() == LoginApi::GetLastServer()["id"].Int();
    // 30 days are 2592000 seconds: with 1000000 stored, the greeting is due from 3592000 on.
    // is_greeted_ is set only past this line, so a call that comes to nothing does not use up the
    // greeting.
    if (is_greeted_ || !last || double(std::time(nullptr)) < last + kLong || is_newest) return;
    is_greeted_ = true;
    OpenViewByDef("BackPop");
  }

 private:
  static constexpr const char* kLastPlayed = "last_played";  // on this device
  bool is_greeted_ = false;
};
MODULE(BackCtrl);
PROVIDE(BackPop::Greet, BackCtrl::Greet);

class BackView : public EventWindow {
 public:
  BackView() { condType = 2; }  // a press on a closed tab shows its condition
};
VIEW("Back", BackView);

// A choice over the server list: the newest server, or the player's last one.
class BackPopView : public BaseView {
  struct Cell : BaseRender {
    void OnFlush() override {
      N("labName").SetText(data["name"]);
      N("labTag").SetVisible(GetIndex() == kNewest);
    }
  };

  void InitSkin() override {
    config_tab = {{"back_ui_cfg", 3}};
    is_modal = true;
    zorder = COMMON_CONSTS::ZORDER_LOGIN + 10;
  }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnChoose));
    list_->SetItemsInterval(8);
    Value rows = Value::NewTable();
    for (const Value& name : Language("Back")["Tab"]) rows.Push({{"name", name}});
    list_->SetDataList(rows);
    Click("btnDo", ON(OnClickDo));
    N("btnDo").AddRemindEffect(true, {.id = 151});
  }
  void ShowIndexCallBack(int) override { list_->SelectIndex(kNewest); }
  void OnChoose(int row) { SetBtn("btnDo", L(row == kNewest ? "Back.Newest" : "Back.Last")); }

  void OnClickDo() {
    const int row = list_->GetSelectIndex();
    const Value server = row == kNewest ? LoginApi::GetNewServer() : LoginApi::GetLastServer();
    // Without data there is nothing to connect to, so the whole server list opens instead. This
    // window closes in both cases.
    if (server) {
      LoginApi::ConnectServer(server["ip"].Str(), int(server["port"].Int()), server);
    } else {
      Log("服务器信息为空,index:" + std::to_string(row));
      OpenViewByDef("ServerList");
    }
    CloseHelper();
  }

  // Row of the newest server in the list; the code takes another row as the last server.
  static constexpr int kNewest = 1;
  Own<ListView> list_;
};
VIEW("BackPop", BackPopView);
