// A guide against fraud: three cases, each of which the player has to read for a moment. Reading all of them brings an award, once.
#include <bitset>

#include "feature.h"
#include "game/misc/api.h"

// Page by page, a timer counts the seconds and marks the page in read_, and the marks decide which
// buttons can be used. Whether the award is still open comes from Misc, so this view keeps no
// record of the claim.
class AvoidCheatView : public BigWindow {
  static constexpr int kPages = 3, kReadMaxTime = 3;  // seconds

  void InitSkin() override {
    config_tab = {{"func_preview_skin", 3}};
    root_node_off_pos = {};
  }
  void LoadCallBack(int, int) override {
    award_ = CreateItemCell("ph_cell");
    award_->SetData(Cfg("FangPianZhiNanCfg")["reward"]);
    Click("btnDo", ON(OnClickDo));
    Click("btnLeft", [this] { Turn(-1); });
    Click("btnRight", [this] { Turn(1); });
  }
  void ShowIndexCallBack(int) override {
    page_ = 1;
    // With no award to claim there is nothing to wait for, so all pages count as read and no timer
    // starts.
    if (!Misc::CanRecAvoidCheatReward()) read_.set();
    FlushPanel();
  }
  void CloseCallBack() override {
    read_.set(size_t(page_));
    CancelQuest(timer_);
  }

  // Starts the count of an unread page from 0. The old timer is cancelled first, or two would
  // count at once.
  void FlushPanel() override {
    const Value text = Language("FuncPreview")["Cheat"][page_];
    N("case_title").SetText(text["title"]);
    N("case_img").SetImage(ResPath::GetAvoidCheat("fpzn_al" + std::to_string(page_)));
    N("case_text").ParseRichText(text["text"], 20, COLOR3B::OLIVE);
    CancelQuest(timer_);
    readSeconds_ = 0;
    if (!read_[size_t(page_)]) timer_ = AddRunQuest(ON(Tick), 1);
    FlushButton();
  }
  void FlushButton() {
    const bool is_read = read_[size_t(page_)], can_claim = Misc::CanRecAvoidCheatReward();
    std::string title = L("FuncPreview.CheatBtn." + std::to_string(page_));
    if (page_ == kPages && !can_claim) title = L("FuncPreview.Claimed");
    // After one tick of three this adds "(2s)".
    if (!is_read) title += "(" + std::to_string(kReadMaxTime - readSeconds_) + "s)";
    N("btnLeft").SetVisible(is_read && page_ > 1);
    N("btnRight").SetVisible(is_read && page_ < kPages);
    // On the last page the button works while the award is open; before that it turns the page.
    SetBtn("btnDo", title, is_read && (page_ < kPages || can_claim), can_claim);
  }
  void Tick() {
    if (++readSeconds_ >= kReadMaxTime) {
      // Marked before FlushButton runs, so the third tick already frees the buttons.
      read_.set(size_t(page_));
      CancelQuest(timer_);
    }
    FlushButton();
  }

  void Turn(int by) {
    page_ = std::clamp(page_ + by, 1, kPages);
    FlushPanel();
  }
  void OnClickDo() {
    if (page_ < kPages) return Turn(1);
    // The last page can stand for all, because the buttons lead on from a page once it is read.
    if (read_[kPages] && Misc::CanRecAvoidCheatReward()) Misc::SendQuestAvoidCheatReward();
  }

  int page_ = 1, readSeconds_ = 0, timer_ = 0;
  // Pages count from 1, so bit 0 is unused and the set needs one more bit than there are pages.
  std::bitset<kPages + 1> read_;  // by page
  Own<ItemCell> award_;
};
VIEW("AvoidCheat", AvoidCheatView);
