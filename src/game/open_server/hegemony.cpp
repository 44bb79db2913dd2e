// What guilds fight for in the royal city, and when.
#include "feature.h"
#include "game/city/api.h"

class OSHegemonyPage : public SubView {
  void InitSkin() override { config_tab = {{"open_server_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    const Value cfg = Cfg("YoyoHappyCfg")["hegemony"];
    N("richDesc").ParseRichText(cfg["desc"].Str(), 20);
    N("richNext").ParseRichText(CityHegemony::GetNextText(false), 20);
    awards = CreateItemRow("phAward");
    awards->SetData(cfg["awards"]);
  }
  Own<ItemListView> awards;
};
VIEW("OpenServer#Hegemony", OSHegemonyPage);
