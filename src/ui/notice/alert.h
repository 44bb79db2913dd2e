// A dialog with a question, before something is spent, destroyed or left. Features mostly write a line; the
// dialog is a member that is created when it is first needed:
//
//   Own<Alert> alert;
//   ShowCommon(alert, text, [this] { cc->SendReset(); });
//   ShowCommon(alert, text, ON(OnSure), Alert::Escort);      // with a box "don't ask again"
//   ShowCharge(alert);                                       // offers to recharge
//
// It closes with the window whose member it is. All methods work while the dialog is open or closed. Empty texts keep the last ones.
#pragma once
#include "core/language.h"
#include "ui/base_view.h"
#include "ui/notice/alert_call.h"

// Further lines are below the text, or at the bottom of its place.
enum class AlertAdditionPos { Follow = 1, Bottom = 2 };

class Alert : public PopupView {
 public:
  // Kinds of questions. After the player has ticked the box, questions of that kind aren't asked again until
  // the program ends; ThisDialog is for this object alone.
  // clang-format off
  enum DontTipType {
    ThisDialog = -1, Server, ActExpQuestNpc, Escort, AncientQuench, DestroyDrop, DropBoardRefresh, CSBalloon,
    CMPointRace, CMPointLower, NewYearKMYF, ThousandQZFD, ChildrenHoodle, AnniversaryShopping, ChristmasSnow,
    NewYearGWC, TurnBoxSwitch, ShenLianReplace, ShenLianClear, MountSLClear, XianYuEnter, SupremeQuench
  };
  // clang-format on
  static bool IsRecordDontTip(std::optional<int> kind);

  // --- texts ---
  void SetLableString(const std::string& text);
  void SetOkString(const std::string& text) { SetTitle(ok_btn_text_, "btn_OK", text); }
  void SetCancelString(const std::string& text) { SetTitle(cancel_btn_text_, "btn_cancel", text); }
  struct Addition {
    std::string desc;
    AlertAdditionPos pos = AlertAdditionPos::Follow;
    Color3B color = COLOR3B::RED;
    float size = 22;
  };
  void SetAddition(std::vector<Addition> lines);  // until it closes
  void SetAdditionStr(const std::string& text, AlertAdditionPos pos = AlertAdditionPos::Follow,
                      Color3B color = COLOR3B::RED) {
    SetAddition({{text, pos, color}});
  }
  Node GetOkBtn() const { return N("btn_OK"); }

  // --- callbacks; they end with the dialog, so its owner may capture itself ---
  void SetOkFunc(AlertCall call) { ok_func_ = std::move(call.call); }
  void SetCancelFunc(AlertCall call) { cancel_func_ = std::move(call.call); }
  void SetCloseFunc(std::function<void()> call) { close_func_ = std::move(call); }  // closed without a button
  void SetData(const Value& value) { data_ = value; }                               // for the callbacks
  // Whether a touch beside the dialog closes it; call it before the nodes are created.
  void SetIsAnyClickClose(bool closes) { is_any_click_close = closes; }
  void SetAutoCloseTime(std::optional<double> seconds = {});  // 0: it stays
  void UseOne();                                              // only an OK button from then on

  // --- the checkbox ---
  void SetShowCheckBox(std::optional<int> kind, bool show = true);  // no kind: no checkbox

  void Open(std::optional<int> index = {}) override;
  void Close() override;

 protected:
  void InitSkin() override;
  void OpenCallBack() override { SetAutoCloseTime(); }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void CloseCallBack() override;
  void ReleaseCallBack() override { lines_.clear(); }

 private:
  enum class CloseType { None = -1, Ok, Cancel };
  void PlaceButtons();
  void SetTitle(std::string& title, const char* node, const std::string& text);
  void Tick(bool ticked);
  void OnClickOk();
  void OnClickCancel();
  void CloseUnlessOpenedAgain(bool closes);
  void LayOut();

  std::string content_str_, ok_btn_text_ = L("Common.Confirm"), cancel_btn_text_ = L("Common.Cancel");
  std::function<bool(bool, const Value&)> ok_func_, cancel_func_;
  std::function<void()> close_func_;
  Value data_;
  std::optional<int> checkbox_type_;
  bool has_checkbox_ = false, is_nolonger_tips_ = false;
  bool record_not_tip_ = false, is_use_one_ = false;
  CloseType close_type_ = CloseType::None;
  double auto_close_time_ = 0;
  int close_timer_ = 0;
  std::vector<Addition> addition_;
  std::vector<Node> lines_;  // of `addition_`
};
