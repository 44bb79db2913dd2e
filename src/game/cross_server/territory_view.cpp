// Awards for a won territory, from {update = {awards}}.
#include "core/language.h"
#include "ui/window/result_view.h"

class GuildWarTerrVictoryView : public VictoryView {
  // The awards come only with the data.
  void InitSkin() override { needs_data = true; }
  void LoadCallBack(int, int) override { N("richDesc").ParseRichText(L("CrossServer.Territory")); }
  void OnFlush(const Value& t, int) override {
    // A flush without "update" leaves the list as it is.
    if (const Value news = t["update"]) awardList->SetData(news["awards"]);
  }
  std::vector<ResultBtn> GetBtnListData() override {
    // The button brings no action of its own, as there is nothing to send.
    return {{L("Common.Confirm"), Tie([] {})}};
  }
};
VIEW("GuildWarTerrVictory", GuildWarTerrVictoryView);
