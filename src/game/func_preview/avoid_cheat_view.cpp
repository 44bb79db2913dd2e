// Three cases of fraud, each of which the player has to read for a moment. Who knows them all gets an award, once.
#include <bitset>

#include "feature.h"
#include "game/misc/api.h"

class AvoidCheatView : public PopupView {
  static constexpr int kPages = 3, kReadMaxTime = 3;  // seconds

  void InitSkin() override { config_tab = {{"func_preview_skin", 3}}; }
  void LoadCallBack(int, int) override {
    award = CreateItemCell("ph_cell");
    award->SetData(Cfg("FangPianZhiNanCfg")["reward"]);
    Click("btnDo", ON(OnClickDo));
    Click("btnLeft", [this] { Turn(-1); });
    Click("btnRight", [this] { Turn(1); });
  }
  void ShowIndexCallBack(int) override {
    page = 1;
    if (!Misc::CanRecAvoidCheatReward()) read.set();
    FlushPanel();
  }
  void CloseCallBack() override {
    read.set(size_t(page));
    CancelQuest(timer);
  }

  void FlushPanel() override {
    const Value text = Language("FuncPreview")["Cheat"][page];
    N("case_title").SetText(text["title"]);
    N("case_img").SetImage(ResPath::GetAvoidCheat("fpzn_al" + std::to_string(page)));
    N("case_text").ParseRichText(text["text"], 20, COLOR3B::OLIVE);
    CancelQuest(timer);
    readSeconds = 0;
    if (!read[size_t(page)]) timer = AddRunQuest(ON(Tick), 1);
    FlushButton();
  }
  void FlushButton() {
    const bool is_read = read[size_t(page)], can_claim = Misc::CanRecAvoidCheatReward();
    std::string title = L("FuncPreview.CheatBtn." + std::to_string(page));
    if (page == kPages && !can_claim) title = L("FuncPreview.Claimed");
    if (!is_read) title += "(" + std::to_string(kReadMaxTime - readSeconds) + "s)";
    N("btnLeft").SetVisible(is_read && page > 1);
    N("btnRight").SetVisible(is_read && page < kPages);
    SetBtn("btnDo", title, is_read && (page < kPages || can_claim), can_claim);
  }
  void Tick() {
    if (++readSeconds >= kReadMaxTime) {
      read.set(size_t(page));
      CancelQuest(timer);
    }
    FlushButton();
  }

  void Turn(int by) {
    page = std::clamp(page + by, 1, kPages);
    FlushPanel();
  }
  void OnClickDo() {
    if (page < kPages) return Turn(1);
    if (read[kPages] && Misc::CanRecAvoidCheatReward()) Misc::SendQuestAvoidCheatReward();
  }

  int page = 1, readSeconds = 0, timer = 0;
  std::bitset<kPages + 1> read;  // by page
  Own<ItemCell> award;
};
VIEW("AvoidCheat", AvoidCheatView);
