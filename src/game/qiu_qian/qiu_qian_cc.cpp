/*
 * Keeps the client's state of the draws and runs one from request to payment. SendQiuQian asks for
 * a draw, OnResult plays two effects in turn, and ShowResult opens the window and sends the claim,
 * upon which the server pays and logs the draw. isDoing_ blocks new requests from the result's
 * arrival until it is shown.
 */
#include "game/qiu_qian/qiu_qian_cc.h"

#include "game/qiu_qian/api.h"
#include "ui/rich_text/rich_text_util.h"

void QiuQianCC::RegisterAllProtocols() {
  RegisterProtocol(QiuQianCmd::kLog, ON(OnLog));
  RegisterProtocol(QiuQianCmd::kInfo, ON(OnInfo));
  RegisterProtocol(QiuQianCmd::kResult, ON(OnResult));
}

void QiuQianCC::SendQiuQian() {
  if (!isDoing_) SendProto(QiuQianCmd::kDraw);
}

void QiuQianCC::OnLog(int mode, const List<QiuQianCmd::Drawn>& draws) {
  constexpr size_t kMost = 40;
  if (mode == QiuQianCmd::Anew) logList_.clear();
  // Entries come oldest first, so pushing each to the front leaves the newest there, and the
  // resize below drops the oldest.
  for (const auto& [name, stick] : draws) logList_.push_front({RichTextUtil::WithoutMarks(name), stick});
  if (logList_.size() > kMost) logList_.resize(kMost);
  FlushOpenByDef("QiuQian");
}

void QiuQianCC::OnInfo(int left, int made) {
  qiuQianCount_ = left;
  qiuQianFinishCount_ = made;
  FlushOpenByDef("QiuQian");
  DoRemindDelayTime("QiuQian");
  CheckCondType("QiuQianFinish");
}

// Shows the result after the sticks were shaken and one has fallen out.
void QiuQianCC::OnResult(int stick) {
  resultIndex_ = stick;
  isDoing_ = true;
  const Point at{GlobalData::screen_w / 2 - 128, GlobalData::screen_h / 2 + 40};
  auto fall = [this, at] {
    RenderUnit::PlayEffectOnceNew(110, at, {}, Tie(ON(ShowResult)), 200, FrameTime::Effect);
  };
  RenderUnit::PlayEffectOnceNew(109, at, {}, Tie(fall), 200, FrameTime::Effect, 2);
}

void QiuQianCC::ShowResult() {
  isDoing_ = false;
  OpenFlushByDef("QiuQianResult", 0, "result", {{"stick", resultIndex_}});
  SendGet();
}

PROVIDE(QiuQian::IsDone, QiuQianCC::IsDone);
