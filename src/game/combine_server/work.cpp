// Exchanges drops of monsters for awards, each row once.
#include "feature.h"
#include "game/bag/api.h"
#include "game/combine_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"

// Client side of the exchange. The server sends one mask of the exchanged rows, and the state, the
// button text and what is left of a row all come from it, so a claim changes nothing here until
// the answer arrives.
class CSWorkCC : public BaseProtocol {
  SINGLETON(CSWorkCC)
  void Init() override {
    BaseProtocol::Init();
    rows_ = New<Offer>(Offer::Config{
        .rows = &GetWorkCfg,
        .claim = [this](int row) { SendProto(CombineServerCmd::kExchangeWork, row); },
        .cost = [](int row) { return GetWorkCfg()[row]["consume"]; },
        .left =
            [this](int row) {
              // With work_ at 0b0110, row 1 has 0 of 1 exchanges left and row 3 has 1 of 1.
              return Offer::Left{!(work_ >> row & 1), 1};
            },
        .go =
            [](int row) {
              // Opens no other view: the player is just told which item is needed and how many.
              const Value price = GetWorkCfg()[row]["consume"];
              ErrorRemind(L("CombineServer.Tip21", {BagApi::GetConsumeName(price), price["count"]}));
            },
        .button =
            [this](int row) { return L(work_ >> row & 1 ? "CombineServer.Tip24" : "CombineServer.Tip25"); },
        .desc =
            [] {
              // Four merges leave the addition empty; the fifth brings it in.
              constexpr int kMore = 5;  // merges
              return L("CombineServer.Tip22", {GetCombindCount() >= kMore ? L("CombineServer.Tip128") : ""});
            },
        .ends = [] { return EventTime::Persists("CombineIndustryEnrichmentCfg"); },
        .in_order = true,
        .views = {"CombineServer#Work"},
        .remind = "CombineServerWork"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kWorks, rows_, [this](int64_t had) { work_ = uint32_t(had); });
  }

  // Looked up on each call and not kept, because the row depends on the merges of the server.
  static Value GetWorkCfg() { return CombineRow(Cfg("CombineIndustryEnrichmentCfg")["convGifts"])["gifts"]; }

  uint32_t work_ = 0;  // rows that were exchanged; row i is bit i
  Own<Offer> rows_;
};
static const HandlerOf<class CombineServerCtrl, CSWorkCC> work_handler;

class CSWorkPage : public RewardPage {
  void InitSkin() override { config_tab = {{"combine_server_ui_cfg", 3}}; }
};
VIEW("CombineServer#Work", CSWorkPage);
