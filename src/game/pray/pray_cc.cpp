/*
 * Keeps the numbers of blessings left as the server reports them, and answers from them for the
 * view, the icon, the red dot and quests.
 */
#include "game/pray/pray_cc.h"

#include "game/pray/api.h"
#include "game/pray/types.h"
#include "game/quest/api.h"

void PrayCC::RegisterAllProtocols() {
  RegisterProtocol(PrayCmd::kLeft, [this](int exp, int gold) {
    // Stored first, as everything told below reads it. Kinds count from 1, so Exp finds the first
    // number.
    list_ = {exp, gold};
    CheckCondType("PrayDone");
    DispatchEvent(EventInfo);
    DoRemind("Pray");
  });
}

bool PrayCC::IsEarly() { return Blessing::IsEarly(GetOpenServerDays()); }

int PrayCC::GetMost(int kind) { return Blessing::GetMost(kind); }
Value PrayCC::GetNext(int kind) const { return Blessing::GetNext(kind, GetOpenServerDays(), GetTimes(kind)); }

// False until the server's first message. Later than the first days {2, 0} is done too, as
// experience no longer counts.
bool PrayCC::PrayDone() const { return list_.Count() && !list_[Gold] && (!IsEarly() || !list_[Exp]); }
bool PrayCC::CanGoldPray() const { return GameCondMgr::Instance->GetValue("CondId160") && list_[Gold] > 0; }
bool PrayCC::ShowIcon() const { return GameCondMgr::Instance->GetValue("CondId160") && !ExpPrayDone(); }

class PrayCtrl : public BaseController {
  SINGLETON(PrayCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<PrayCC>();
    RegistRemind("Pray", "Pray",
                 [this] { return cc->GetTimes(PrayCC::Gold) == PrayCC::GetMost(PrayCC::Gold); });
  }
  Own<PrayCC> cc;
};
MODULE(PrayCtrl);

PROVIDE(Pray::PrayDone, PrayCC::PrayDone);
// May be asked before the controller exists, hence the check.
static const QuestWay way{
    "isPray", [](const Value&, const Value&) { return PrayCC::Instance && PrayCC::Instance->ShowIcon(); }};
