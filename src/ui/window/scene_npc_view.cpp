/*
 * Fills an NPC's window with texts and awards whenever it is shown or redrawn, and sends the
 * player's answer when the button is pressed. WriteTexts fetches the NPC's data first, then lets
 * InitCfg look up its row, and only then calls the text hooks, so these may read both. The
 * activity variant draws its fields from a config table, where later days of the server can
 * replace them.
 */
#include "ui/window/scene_npc_view.h"

#include "core/language.h"
#include "core/require.h"
#include "game/scene/api.h"

void SceneNpcBaseView::Init() {
  BaseView::Init();
  // A layout chosen before this point stays; only an empty config_tab gets the default.
  if (config_tab.empty()) config_tab = {{"scene_opt_ui_cfg", 3}};
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { CloseHelper(); });
}

void SceneNpcBaseView::OnLoaded(int index) {
  if (HasPh("phList")) {
    awards_ = CreateItemRow("phList");
  }
  if (Has("btnDo")) Click("btnDo", ON(OnDo));
  BaseView::OnLoaded(index);
}

// Its texts depend on the server's day, too.
void SceneNpcBaseView::Redraw() {
  if (IsOpen() && IsLoadedIndex(show_index)) WriteTexts();
  BaseView::Redraw();
}

void SceneNpcBaseView::OnShown(int index, bool has_just_loaded) {
  WriteTexts();
  BaseView::OnShown(index, has_just_loaded);
}

void SceneNpcBaseView::WriteTexts() {
  data = NpcTalk::GetDataByType(npcID);
  InitCfg();
  auto write = [this](const char* node, const std::string& text) {
    if (Has(node)) N(node).ParseRichText(text);
  };
  for (const auto& [node, text] :
       {std::pair{"labTitle", GetTitleStr()}, {"labSub1", GetSub1Str()}, {"labSub2", GetSub2Str()}})
    if (Has(node)) N(node).SetText(text);
  write("richDesc", GetDesc());
  write("richCond", GetCond());
  write("richCost", GetCost());
  ShowAwards();
}

void SceneNpcBaseView::ShowAwards() {
  if (awards_) awards_->SetData(GetShowAward());
}

void SceneNpcBaseView::OnDo() {
  NpcTalk::Answer(npcID, 0);
  CloseHelper();
}

// --- activities ---

std::string ActivityBaseNpcView::GetTitleStr() { return view_def ? view_def->name : ""; }
std::string ActivityBaseNpcView::GetSub1Str() { return L("SceneOpt.Awards"); }
std::string ActivityBaseNpcView::GetSub2Str() { return L("SceneOpt.Conditions"); }

Value ActivityBaseNpcView::GetShowAward() {
  const Value awards = GetField("showAwards");
  return awards ? awards : GetField("awards");
}

Value ActivityBaseNpcView::GetField(const std::string& name) const {
  const Value table = view_def ? view_def->row["table"] : Value(),
              cfg = table ? Cfg(table.GetName()) : Value();
  // sec_ is tried first and wins when both days are reached. With nOpenDay 3 and nDay 7, day 8
  // gives sec_awards if there is one, else cross_awards; day 2 gives plain awards.
  for (const auto& [day, prefix] : {std::pair{"nOpenDay", "sec_"}, std::pair{"nDay", "cross_"}})
    if (const Value later = cfg[prefix + name]; later && cfg[day] && GetOpenServerDays() >= cfg[day].Int())
      return later;
  return cfg[name];
}
