// Special rings for money: two to choose from, and from the third merge on the greatest of them alone.
#include "feature.h"
#include "game/combine_server/api.h"
#include "game/combine_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"

// Offers the rings, with their prices and awards, and shows the state of each. The server's marks
// replace marks_ as a whole and decide the states, while names, prices and awards are read from
// the config row for the current merges. A claim only sends the ring's number, and the new state
// comes with the next kRings message. From this number of merges on, listed channels get their own
// price and awards, and the page changes its layout.
constexpr int kOneRing = 3;  // merges, from which on there is only one

class CSRingCC : public BaseProtocol {
  SINGLETON(CSRingCC)
  void Init() override {
    BaseProtocol::Init();
    rings_ = New<Offer>(Offer::Config{
        .rows = [] { return CombineRow(Cfg("CombineSpecialRingDirPurCfg")["buySpeRinCfg"])["sperin"]; },
        .state = [this](int ring) { return marks_.GetState(ring); },
        .claim = [this](int ring) { SendProto(CombineServerCmd::kClaimRing, ring); },
        .price = ON(GetPrice),
        .awards =
            [this](int ring) {
              // rings_ is assigned only after New has returned, so this closure relies on not
              // being called while the offer is still being built.
              const Value row = rings_->Rows()[ring];
              return row[HasOwnPrice(row) ? "iosAwards" : "awards"];
            },
        .title = [this](int ring) { return rings_->Rows()[ring]["skillName"].Str(); },
        .desc = [] { return L("CombineServer.Ring"); },
        .ends = [] { return EventTime::OpenDays("CondId34"); },
        .in_order = true,
        .views = {"CombineServer#Ring"},
        .remind = "CombineServerRing",
        .done = "CombineServer_Ring"});
  }
  bool IsRingDone() const { return rings_->IsDone(); }
  int GetRingState(int ring) const { return int(marks_.GetState(ring)); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kRings, rings_, [this](const RewardMarks& now) { marks_ = now; });
  }

  static bool HasOwnPrice(const Value& row) {  // the single ring, for some channels
    // Below three merges the channel list is ignored: at 2 merges even a listed channel gets the
    // common price, at 3 it gets its own.
    if (GetCombindCount() < kOneRing) return false;
    for (const Value& channel : row["spid"])
      if (channel.Str() == SPID) return true;
    return false;
  }
  // Price and awards are chosen by the same HasOwnPrice test. If only one of them changed, a ring
  // would be offered with the awards of one variant at the price of the other.
  Offer::Price GetPrice(int ring) const {
    const Value row = rings_->Rows()[ring];
    return {row[HasOwnPrice(row) ? "iosNeedRech" : "needRech"].Int(), int(row["rechargeType"].Int())};
  }

  RewardMarks marks_;
  Own<Offer> rings_;
};
static const HandlerOf<class CombineServerCtrl, CSRingCC> ring_handler;
PROVIDE(CombineServer::IsRingDone, CSRingCC::IsRingDone);
PROVIDE(CombineServer::GetRingState, CSRingCC::GetRingState);

class CSRingPage : public RewardPage {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      N("richSkill").ParseRichText(GetCfg()["skillDesc"].Str(), 18);
    }
  };
  // Uses the same limit as HasOwnPrice, so the layout switches at the very merge from which
  // channel prices can apply.
  void InitSkin() override { config_tab = {{"combine_server_ui_cfg", GetCombindCount() < kOneRing ? 1 : 2}}; }
  // Returns no text whatever it is given, so the page shows no time, though the offer itself still
  // has an end.
  std::string FormatTime(const std::string&) const override { return ""; }
  RenderClass GetRender() const override { return ClassOf<Cell>(); }
  ScrollDir GetDirection() const override { return ScrollDir::Horizontal; }
};
VIEW("CombineServer#Ring", CSRingPage);
