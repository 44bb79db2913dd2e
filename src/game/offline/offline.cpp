// Shows after the login what the training tower earned while the role was offline, if that is at least ExpMore.
#include "game/bag/bag_data.h"
#include "game/shop/api.h"
#include "game/training_room/api.h"
#include "game/welfare/api.h"

// A login raises three flags and asks for the earnings. Each awaited message lowers its own flag,
// stores its value and calls CheckShow, which opens the window once enough is known.
class OfflineCtrl : public BaseController {
  SINGLETON(OfflineCtrl)
  void Init() override {
    BaseController::Init();
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(OnRecvMainRoleInfo));
    Bind(TrainingRoom::EventOfflineProfit, [this](const Value& profit) {
      // The exchange lets one message through per login. Later news of earnings, such as after a
      // claim, finds the flag lowered and is ignored.
      if (std::exchange(waits_profit_, false)) profitVo_ = profit, CheckShow();
    });
    Bind(TrainingRoom::EventUpdate, [this] {
      if (std::exchange(waits_layer_, false)) layer_ = TrainingRoom::curLayer(), CheckShow();
    });
    Bind(Explore::EXPLORE_DATA, [this] {
      if (std::exchange(waits_time_, false)) time_ = double(Explore::offlineTime()), CheckShow();
    });
  }

 private:
  void OnRecvMainRoleInfo() {
    // On a cross server no flag is raised, so messages arriving there don't start a new wait.
    if (IS_ON_CROSSSERVER) return;
    waits_profit_ = waits_layer_ = waits_time_ = true;
    TrainingRoom::SendQueryProfit();
  }

  // The three messages arrive in any order.
  void CheckShow() {
    // The earnings are judged by their flag, because profitVo_ may still hold those of an earlier
    // login. Layer and time need only have been received once.
    if (IS_AUDIT_VERSION || waits_profit_ || !layer_ || !time_) return;
    const Value least = Cfg("TrainingRoomCfg")["ExpMore"];
    for (const Value& profit : profitVo_)
      if (profit["type"] == least["type"]) {
        // Just the first entry of ExpMore's type decides, and an amount equal to the least is
        // enough. Without such an entry nothing opens.
        if (profit["count"].Int() >= least["count"].Int())
          OpenFlushByDef("ExpAward", 0, "away",
                         {{"profit", profitVo_}, {"layer", *layer_}, {"time", *time_}});
        return;
      }
  }

  Value profitVo_;              // {type, id, count, privilegeCount} each
  std::optional<int> layer_;    // of the tower
  std::optional<double> time_;  // seconds
  bool waits_profit_ = false, waits_layer_ = false, waits_time_ = false;
};
MODULE(OfflineCtrl);

class ExpAwardView : public DetailView {
  void InitSkin() override { config_tab = {{"offline_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    Click("btnDo", [this] {
      // The window closes without waiting for the server's answer.
      TrainingRoom::SendGetProfit();
      CloseHelper();
    });
  }
  void OnFlush(const Value& t, int) override {
    const Value away = t["away"];
    // Without the earnings there is nothing to fill in, so the labels stay as they are.
    if (!away) return;
    // The configured limit is in seconds and the text wants whole hours: 43200 would read 12.
    const int64_t hours = Cfg("TrainingRoomCfg")["maxTime"].Int() / 3600;
    N("labLayer").SetText(L("Offline.Tip2", {away["layer"]}));
    N("richTime").ParseRichText(L("Offline.Tip1", {TimeUtil::FormatSecond2Str(away["time"].Num()), hours}));
    std::string gain, more;
    for (const Value& profit : away["profit"]) {
      // The count includes the privilege's part, so it is split: 1440000 with 240000 by privilege
      // shows 1200000 in the first text and 240000 in the second.
      const int64_t by_privilege = profit["privilegeCount"].Int();
      gain += FormatGain(profit, profit["count"].Int() - by_privilege);
      more += FormatGain(profit, by_privilege);
    }
    N("richGain").ParseRichText(gain, 20);
    N("richGainP").ParseRichText(more, 20);
  }
  static std::string FormatGain(const Value& profit, int64_t count) {
    const std::string icon = ShopApi::GetAwardTypeIcon(int(profit["type"].Int()), false);
    return Format("%s：  {image;%s;37,21} %s\n", {BagData::GetConsumeName(profit), icon, count});
  }
};
VIEW("ExpAward", ExpAwardView);
