// The siege of the royal city: its awards and the next date.
#include "feature.h"
#include "game/city/api.h"

class OSHegemonyPage : public SubView {
  void InitSkin() override { config_tab = {{"open_server_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    const Value cfg = Cfg("YoyoHappyCfg")["hegemony"];
    N("richDesc").ParseRichText(cfg["desc"].Str(), 20);
    const std::string next = CityHegemony::GetNextText(false);
    N("richNext").ParseRichText(next.empty() ? "" : "下次攻城：" + next, 20);
    awards_ = CreateItemRow("phAward");
    awards_->SetData(cfg["awards"]);
  }
  Own<ItemListView> awards_;
};
VIEW("OpenServer#Hegemony", OSHegemonyPage);
