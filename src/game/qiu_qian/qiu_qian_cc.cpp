#include "game/qiu_qian/qiu_qian_cc.h"

#include "game/qiu_qian/api.h"
#include "ui/rich_text/rich_text_util.h"

void QiuQianCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc;
  RegisterProtocol(220, ON(OnLog));
  RegisterProtocol(221, ON(OnInfo));
  RegisterProtocol(222, ON(OnResult));
}

void QiuQianCC::SendQiuQian() {
  if (!isDoing) SendBaseProto(221);
}

void QiuQianCC::OnLog(MsgReader& in) {
  constexpr int kAnew = 2;
  constexpr size_t kMost = 40;
  if (in.UChar() == kAnew) logList.clear();
  for (int count = in.UChar(); count > 0; --count) {
    std::string name = RichTextUtil::WithoutMarks(in.Str());
    logList.push_front({std::move(name), in.UChar()});
  }
  if (logList.size() > kMost) logList.resize(kMost);
  FlushOpenByDef("QiuQian");
}

void QiuQianCC::OnInfo(MsgReader& in) {
  qiuQianCount = in.UShort();
  qiuQianFinishCount = in.UShort();
  FlushOpenByDef("QiuQian");
  DoRemindDelayTime("QiuQian");
  CheckCondType("QiuQianFinish");
}

// The sticks are shaken, one falls out, and only then the player sees which.
void QiuQianCC::OnResult(MsgReader& in) {
  resultIndex = in.UChar();
  isDoing = true;
  const Point at{GlobalData::screen_w / 2 - 128, GlobalData::screen_h / 2 + 40};
  auto fall = [this, at] {
    RenderUnit::PlayEffectOnceNew(110, at, {}, Tie(ON(ShowResult)), 200, FrameTime::Effect);
  };
  RenderUnit::PlayEffectOnceNew(109, at, {}, Tie(fall), 200, FrameTime::Effect, 2);
}

void QiuQianCC::ShowResult() {
  isDoing = false;
  OpenFlushByDef("QiuQianResult", 0, "result", {{"stick", resultIndex}});
  SendGet();
}

PROVIDE(QiuQian::IsDone, QiuQianCC::IsDone);
