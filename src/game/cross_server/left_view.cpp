// The panels at the left in the city and in the temple hall: NPCs and generals, with links to them.
#include "game/cross_server/cross_server_cc.h"
#include "game/cross_server/generals/generals_cc.h"
#include "ui/window/scene_opt_view.h"

// Fills a list at the left of one scene from a table of CLIENT_CROSS_SERVER_CFG and hides itself
// in other scenes. GetBossList filters the rows through Shows and adds the general's number, which
// Row then reads to choose the link's text. A derived view names the table, the text of the exit
// and the scene; it overrides GetGeneral if its rows can be generals. The two names are kept as
// bare pointers, so pass string literals.
class CrossLeftBaseView : public SceneOptBaseView {
 protected:
  CrossLeftBaseView(const char* list, const char* exit, int scene_id)
      : list_(list), exit_(exit), scene_id_(scene_id) {}
  virtual int GetGeneral(const Value& row) const { return 0; }  // 0: an NPC

 private:
  struct Row : BaseRender {
    void OnFlush() override {
      N("labName").SetText(data["name"]);
      const int general = int(data["general"].Int());
      // An NPC, with general 0, counts as present; only a general can be shown as gone.
      const bool is_there = !general || CrossServerBGCC::Instance->IsAlive(general);
      N("richLink")
          .ParseRichText(L(is_there ? "CrossServer.Tip1" : "CrossServer.Tip2",
                           {data["x"], data["y"], data["data"], data["opt"]}),
                         20);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  // Generals of today, and NPCs, except those whose window isn't built yet.
  bool Shows(const Value& row) const {
    // Must come before GetGeneral, which may return the type itself: a negative one would pass for
    // a general.
    if (row["type"].Int() < 0) return false;
    // For a general the day alone decides; card and vis_cond aren't looked at.
    if (const int general = GetGeneral(row)) return CrossServerBGCC::Instance->IsToday(general);
    const ViewDef* card = row["card"] ? GetDefByStr(row["card"].Str()) : nullptr;
    const Value cond = row["vis_cond"];
    return (!row["card"] || (card && ViewClass::Has(card->mod_path))) &&
           (!cond || GameCondMgr::Instance->GetValue(cond.Str()));
  }

  void InitSkin() override {
    config_tab = {{"cross_server_opt_ui_cfg", 1}};
    view_pos = {150, 390};
  }
  RenderClass GetListRender() override { return ClassOf<Row>(); }
  Value GetBossList() override {
    Value rows = Value::NewTable();
    for (const Value& row : Cfg("CLIENT_CROSS_SERVER_CFG")[list_]) {
      if (!Shows(row)) continue;
      // Set would otherwise write the number into the shared configuration.
      Value shown = row.Copy();
      shown.Set("general", GetGeneral(row));
      rows.Push(shown);
    }
    return rows;
  }
  void FlushPanel() override { FlushList(); }
  std::string GetExitDesc() override { return L(exit_); }
  void SureExit() override { CrossServerCC::Instance->SendOut(); }
  bool NeedHide(int scene_id, SceneType, int) override { return scene_id != scene_id_; }

  const char *const list_, *const exit_;
  const int scene_id_;
};

struct CrossServerLeftView : CrossLeftBaseView {
  CrossServerLeftView()
      : CrossLeftBaseView("main_left_info", "CrossServer.Tip4", CrossServerCC::GetCityId()) {}
  int GetGeneral(const Value& row) const override { return int(row["type"].Int()); }
  // Asks the server about the generals each time the panel is shown, since the rows depend on who
  // is alive and whose day it is.
  void ShowIndexCallBack(int index) override {
    CrossServerBGCC::Instance->SendQueryBG();
    CrossLeftBaseView::ShowIndexCallBack(index);
  }
};
VIEW("CrossServerLeft", CrossServerLeftView);

// Keeps the base's GetGeneral, so all its rows are NPCs and it needs no query.
struct CrossZZLeftView : CrossLeftBaseView {
  CrossZZLeftView()
      : CrossLeftBaseView("zz_left_info", "CrossServer.Tip9", CrossServerCC::GetTempleHallId()) {}
};
VIEW("CrossZZLeft", CrossZZLeftView);
