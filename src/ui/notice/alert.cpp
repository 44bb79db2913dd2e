/*
 * A dialog that asks a question and passes the answer to callbacks, and the ready-made questions
 * of Feature built on it. Texts and choices are stored in members, so they can be set before the
 * dialog is loaded: LoadCallBack applies them then, and later changes go straight to the nodes.
 * close_type_ tells how the dialog is being closed. Open resets it to None, which is how a click
 * handler notices that its callback has asked the next question in the same dialog.
 */
#include "ui/notice/alert.h"

#include "core/process.h"
#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "engine/text/rich_text.h"
#include "game/chongzhi/api.h"
#include "ui/common/links.h"
#include "ui/xui.h"

namespace {

constexpr Point kOk{380, 69}, kOkAlone{260, 69};
constexpr float kTextSize = 22, kSmallest = 18, kLine = 30, kLineGap = 5;
constexpr size_t kMostLines = 5;

// OnClickOk stores a value under this key, and IsRecordDontTip takes any text there as a tick.
std::string DontTipKey(int kind) { return "ALERT_DONT_TIP_" + std::to_string(kind); }

// Calls a copy, as the callback may open the same dialog with another question, and so replace itself.
template <class F, class... A>
auto Run(F call, A... arguments) {
  return call(arguments...);
}

}  // namespace

bool Alert::IsRecordDontTip(std::optional<int> kind) { return kind && !GetCache(DontTipKey(*kind)).empty(); }

void Alert::InitSkin() {
  config_tab = {{"dialog_ui_cfg", 2}};
  zorder = COMMON_CONSTS::PANEL_MAX_ZORDER;
  is_async_load = false;
}

// --- opening and closing ---

void Alert::Open(std::optional<int> index) {
  // Changes the tag of the button, so that a press meant for the previous question isn't taken as
  // an answer to this one.
  if (const XNode* ok = IsOpen() ? N("btn_OK").As() : nullptr)
    N("btn_OK").SetMeaning(ok->getTag() + 1);  // another question
  close_type_ = CloseType::None;
  // The player has ticked the box in this dialog before, so the question is answered with OK
  // instead of shown. has_checkbox_ is tested too, because the tick stays stored while the dialog
  // is used for a question without a box.
  if (!record_not_tip_ || !has_checkbox_) return BaseView::Open(index);
  if (IsOpen()) {  // with the last question
    // Set before closing, so that Close sees an answer and doesn't call close_func_.
    close_type_ = CloseType::Ok;
    BaseView::CloseHelper();
  }
  if (ok_func_) Run(ok_func_, true, data_);
}

void Alert::Close() {
  // Must be read before BaseView::Close, which changes what IsOpen returns. A dialog that isn't
  // open counts as answered, so closing it twice doesn't call close_func_ again.
  const bool was_answered = !IsOpen() || close_type_ != CloseType::None;
  BaseView::Close();
  close_type_ = CloseType::None;
  // Comes last, when the dialog is closed and its state reset, so the callback may open it again.
  if (!was_answered && close_func_) Guard([this] { Run(close_func_); });
}

void Alert::CloseCallBack() {
  // A timer left running would close the next question. The added lines belong to this question
  // only.
  CancelQuest(close_timer_);
  addition_.clear();
}

void Alert::SetAutoCloseTime(std::optional<double> seconds) {
  if (seconds) auto_close_time_ = *seconds;
  // While the dialog is closed, a new time is only stored.
  if (seconds && !IsOpen()) return;
  CancelQuest(close_timer_);
  // A time of 0 or less just stops the old timer. When the time is up close_type_ is still None,
  // so this counts as closing without an answer.
  if (auto_close_time_ > 0)
    close_timer_ = AddDelayTimer([this] { BaseView::CloseHelper(); }, auto_close_time_);
}

void Alert::OnClickOk() {
  if (Engine::Get<Presses>().IsTappingOn()) return;  // the player taps on, and hasn't read the question
  close_type_ = CloseType::Ok;
  if (!ok_func_) return CloseUnlessOpenedAgain(true);
  const bool ticked = has_checkbox_ && is_nolonger_tips_;
  // The tick is stored before the callback runs, as that may prepare the dialog for another
  // question, whose state mustn't be overwritten afterwards.
  if (has_checkbox_) record_not_tip_ = ticked;
  // Other kinds than ThisDialog also go to the cache, where every dialog that asks about the same
  // kind finds them.
  if (ticked && checkbox_type_.value_or(ThisDialog) != ThisDialog) SetCache(DontTipKey(*checkbox_type_), "1");
  // The callback decides with its result: false leaves the dialog open.
  CloseUnlessOpenedAgain(Run(ok_func_, ticked, data_));
}

void Alert::OnClickCancel() {
  close_type_ = CloseType::Cancel;
  CloseUnlessOpenedAgain(!cancel_func_ || Run(cancel_func_, is_nolonger_tips_, data_));
}

// The callback may have opened the same dialog with another question.
void Alert::CloseUnlessOpenedAgain(bool closes) {
  // If the callback has called Open, close_type_ is None again and the dialog stays, even when the
  // callback returned true.
  if (closes && close_type_ != CloseType::None) return BaseView::CloseHelper();
  // The dialog stays open, so closing it later must count as unanswered again.
  close_type_ = CloseType::None;
}

// --- content ---

void Alert::LoadCallBack(int, int) {
  N("rich_dialog").As<XRichText>()->setHorizontalAlignment(HA_CENTER);
  Click("btn_OK", ON(OnClickOk));
  Click("btn_cancel", ON(OnClickCancel));
  Click(
      "btn_nohint_checkbox", [this] { Tick(!is_nolonger_tips_); }, {}, 0);
  N("btn_OK").SetText(ok_btn_text_);
  N("btn_cancel").SetText(cancel_btn_text_);
  N("label_no_longer").SetText(L("Common.DontTip"));
  N("layout_nolonger_tips").SetVisible(has_checkbox_);
  LayOut();
}

void Alert::ShowIndexCallBack(int) {
  PlaceButtons();
  // Each showing starts without a tick; an earlier one is kept in record_not_tip_.
  Tick(false);
}

void Alert::PlaceButtons() {
  N("btn_OK").SetPosition(is_use_one_ ? kOkAlone : kOk);
  N("btn_cancel").SetVisible(!is_use_one_);
}

void Alert::SetTitle(std::string& title, const char* node, const std::string& text) {
  // An empty text keeps the present title.
  if (text.empty()) return;
  title = text;
  if (IsLoaded()) N(node).SetText(text);
}

void Alert::SetLableString(const std::string& text) {
  if (text.empty()) return;
  content_str_ = text;
  if (!IsLoaded()) return;
  // The lines belonged to the old text. So on a loaded dialog SetAddition has to come after this
  // call.
  addition_.clear();
  LayOut();
}

void Alert::SetAddition(std::vector<Addition> lines) {
  addition_ = std::move(lines);
  if (IsLoaded()) LayOut();
}

// Centres the text in its place, together with the lines that follow it.
void Alert::LayOut() {
  const Placeholder& place = Ph("phPos");
  const auto follow = std::count_if(addition_.begin(), addition_.end(), [](const Addition& line) {
    return line.pos == AlertAdditionPos::Follow;
  });
  // Room for the lines right after the text: two of them take 5 + 2 * 30 = 65.
  const float below = follow ? kLineGap + kLine * float(follow) : 0;
  Node text = N("rich_dialog");
  XRichText& rich = *text.As<XRichText>();
  float size = kTextSize, height = 0;
  // Tries the sizes 22, 20 and 18. The layout is forced each time, as the height is needed at
  // once.
  do {  // long texts get smaller letters, and are cut if that isn't enough
    text.ParseRichText(content_str_, size);
    rich.layoutNow();
    height = rich.getLayoutSize().height;
  } while (height + below > place.h && (size -= 2) >= kSmallest);
  // Leaves 5 lines at first, then one fewer each time until it fits, but at least one.
  for (size_t lines = kMostLines; height + below > place.h && lines > 0; --lines) {
    rich.cutLines(lines);
    height = rich.getLayoutSize().height;
  }
  // Text and following lines are centred as one block. With the place at 200, a text of 60 and one
  // line (35), the block is 95 high and starts at 247.5; the line's middle is at 247.5 - 60 - 5 -
  // 15 = 167.5, and the block ends at 152.5.
  const float top = place.y + (height + below) / 2;
  text.SetPosition(text.GetPosition().x, top);

  for (const Node& line : lines_) line.Remove();
  lines_.clear();
  // Middles of the first line of either kind. Bottom lines are stacked so that the last one ends
  // at the lower edge: of two, the first is 45 above it and the second 15.
  std::map<AlertAdditionPos, float> next{
      {AlertAdditionPos::Follow, top - height - kLineGap - kLine / 2},
      {AlertAdditionPos::Bottom,
       place.y - place.h / 2 + kLine * (float(addition_.size() - size_t(follow)) - 0.5f)}};
  for (const Addition& line : addition_) {
    // A reference, so that each kind moves down by its own lines only.
    float& y = next[line.pos];
    auto rich = XUI::CreateRichText(place.x, y, place.w, kLine - 1);
    rich->setHorizontalAlignment(HA_CENTER);
    const size_t begin = line.desc.starts_with('\n');  // each line has its own place
    lines_.push_back(place.parent.Add(rich, 9).ParseRichText(line.desc.substr(begin), line.size, line.color));
    y -= kLine;
  }
}

void Alert::UseOne() {
  is_use_one_ = true;
  if (IsLoaded()) PlaceButtons();
}

// --- the checkbox ---

void Alert::SetShowCheckBox(std::optional<int> kind, bool show) {
  if (kind && kind != checkbox_type_) record_not_tip_ = false;  // the tick was for another question
  if (kind) checkbox_type_ = kind;
  // Without a kind there is nothing to store a tick under, so the box is hidden whatever `show`
  // says.
  has_checkbox_ = kind && show;
  if (IsLoaded()) N("layout_nolonger_tips").SetVisible(has_checkbox_);
}

void Alert::Tick(bool ticked) {
  is_nolonger_tips_ = ticked;
  if (IsLoaded()) N("img_nohint_hook").SetVisible(ticked);
}

// --- ready-made questions ---

Alert& Feature::PrepareAlert(Own<Alert>& alert, const std::string& text, AlertCall ok,
                             std::optional<int> dont_tip) {
  // The owner's dialog is made once and used again for later questions. Only text, OK callback and
  // checkbox are renewed here; whatever else a question needs is set by the caller.
  if (!alert) alert = New<Alert>();
  alert->SetLableString(text);
  alert->SetOkFunc(std::move(ok));
  alert->SetShowCheckBox(dont_tip);
  return *alert;
}

Alert* Feature::ShowCommon(Own<Alert>& alert, const std::string& text, AlertCall ok,
                           std::optional<int> dont_tip, const std::string& ok_text,
                           const std::string& cancel_text, AlertCall cancel) {
  // The player has ticked this kind before: the callback runs at once as if OK had been pressed
  // with the tick, and the result is null because no dialog was opened.
  if (Alert::IsRecordDontTip(dont_tip)) {
    if (ok.call) ok.call(true, {});
    return nullptr;
  }
  Alert& dialog = PrepareAlert(alert, text, std::move(ok), dont_tip);
  dialog.SetIsAnyClickClose(false);
  dialog.SetCancelFunc(std::move(cancel));
  dialog.SetOkString(ok_text.empty() ? L("Common.Confirm") : ok_text);
  dialog.SetCancelString(cancel_text.empty() ? L("Common.Cancel") : cancel_text);
  dialog.Open();
  return &dialog;
}

Alert* Feature::ShowJustSure(Own<Alert>& alert, const std::string& text, AlertCall ok,
                             std::optional<int> dont_tip) {
  Alert& dialog = PrepareAlert(alert, text, std::move(ok), dont_tip);
  dialog.SetIsAnyClickClose(false);
  dialog.UseOne();
  dialog.Open();
  return &dialog;
}

Alert* Feature::ShowCharge(Own<Alert>& alert, const std::string& text, bool skip_token) {
  const char* usual = ChongzhiUseToken ? "Common.ChargeAlert2" : "Common.ChargeAlert";
  return ShowGo(alert, text.empty() ? L(usual) : text,
                [=] { Chongzhi::GoToRechargeView(skip_token, "", true); });
}

Alert* Feature::ShowTokenCharge(Own<Alert>& alert, const std::string& text) {
  return ShowGo(alert, text.empty() ? L("Common.ChargeAlert1") : text,
                [] { Chongzhi::GoToRechargeView(false, "", true); });
}

Alert* Feature::ShowGo(Own<Alert>& alert, const std::string& text, AlertCall go) {
  // Nothing is shown here and `go` isn't called, so callers have to expect null.
  if (IS_AUDIT_VERSION) return nullptr;
  Alert& dialog = PrepareAlert(alert, text, std::move(go));
  dialog.SetOkString(L("Common.Go"));
  dialog.Open();
  return &dialog;
}

Alert* Feature::ShowSpecialTransfer(Own<Alert>& alert, const std::string& text, int point, int vip_level) {
  Alert* dialog = ShowGo(alert, text, [point] { GlobalFunc::TransferTo(point, true); });
  if (!dialog) return nullptr;
  // Cancel serves as a second offer here. These settings come after ShowGo has opened the dialog,
  // and replace the "Common.Go" that it put on the OK button.
  dialog->SetCancelFunc([] { OpenViewByDef("Vip#Vip"); });
  dialog->SetOkString(L("Vip.Tip6"));
  dialog->SetCancelString(L("Vip.Tip7", {vip_level}));
  return dialog;
}
