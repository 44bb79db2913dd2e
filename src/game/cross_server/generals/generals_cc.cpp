/*
 * Keeps the client's view of the generals in a BossField with one boss per layer, plus the list of
 * places that come today. Once the main role's data has arrived, two questions go to the server.
 * The answers fill the field and the list, and each one refreshes the "CrossServerLeft" window.
 * Later news about single generals changes the field and may raise an ad for one who is alive.
 */
#include "game/cross_server/generals/generals_cc.h"

#include "game/ad/api.h"
#include "game/cross_server/generals/commands.h"
#include "game/cross_server/generals/generals.h"
#include "ui/boss/boss_field_page.h"
#include "ui/handlers.h"

void CrossServerBGCC::Init() {
  BaseProtocol::Init();
  field_ = New<BossField>(
      BossField::Config{.layers = [] { return GetGenerals(OtherData::Instance->GetCombindCount()); },
                        .shown =
                            [this](const BossField&) {
                              // Until the server has told today's places, 1 to 4 are shown.
                              return today_.empty() ? BossField::Layers{1, 2, 3, 4} : today_;
                            },
                        .respawn_time = [](int, int) { return HUGE_VAL; },
                        .ask = [this](int) { SendQueryBG(); },
                        .only_alive = false,
                        .enter = [](int, int) { CrossServer::SendEnter(0); },
                        .cond = ON(GetCond),
                        .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
                        .page = "CrossServer#Boss#BianGuan"});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQueryBG));
  Bind(CrossServer::EventUpdateState, ON(WaitWithAd));
}

void CrossServerBGCC::SendQueryBG() {
  WaitWithAd();
  SendProto(GeneralsCmd::kAskBosses);
  SendProto(GeneralsCmd::kAskToday);
}

void CrossServerBGCC::RegisterAllProtocols() {
  using namespace GeneralsCmd;
  // ad_after_ lies five seconds after the last query or state change, so a list that arrives
  // sooner raises no ad.
  RegisterProtocol(kBosses, [this](const BossTimes& times) {
    field_->TakeList(times);
    FlushOpenByDef("CrossServerLeft");
    if (!IS_ON_CROSSSERVER && Status::NowTime > ad_after_) ShowAd();
  });
  RegisterProtocol(kBoss, ON(OnUpdate));
  RegisterProtocol(kToday, field_, [this](const List<int>& places) {
    today_.assign(places.begin(), places.end());
    std::ranges::sort(today_);
    FlushOpenByDef("CrossServerLeft");
  });
}

// Each general is a layer of its own. The message only has his monster id.
void CrossServerBGCC::OnUpdate(const BossTimes& news) {
  // The place has to be found by comparing monster ids with every layer. It becomes the layer, and
  // the boss is always number 1 in it.
  for (const BossTime& general : news.bosses) {
    for (int place = 1; place <= field_->GetCount(); ++place)
      if (BossLayers::GetMonster(field_->GetLayer(place)) == general.monster) {
        field_->Update({.layer = place, .boss = 1, .is_dead = general.is_dead});
        if (!general.is_dead) ShowAd();
      }
  }
  FlushOpenByDef("CrossServerLeft");
}

// Shows one ad at most, for the first named general who is alive. Place 3, for example, leads to
// BG1 + 2.
void CrossServerBGCC::ShowAd() {
  for (int place = 1; place <= field_->GetCount(); ++place)
    if (field_->IsNamed(place, 1) && IsAlive(place))
      return Ad::Show(Ad::CrossBeast,
                      {{"name", field_->GetMonsterName(place, 1)}, {"move", CrossServer::BG1 + place - 1}});
}

// A general counts as present only when today's list is known. Before that the row's freshDesc3 is
// shown instead of freshDesc.
std::string CrossServerBGCC::GetCond(int place, int) const {
  const Value row = field_->GetLayer(place);
  if (!today_.empty() && IsAlive(place)) return L("CrossServer.BgThere");
  return row[today_.empty() ? "freshDesc3" : "freshDesc"].Str() + "\n" + row["freshDesc2"].Str();
}

static const HandlerOf<class CrossServerCtrl, CrossServerBGCC> generals;

class CrossServerBossBGPage : public BossFieldListPage {
  bool CanPress(const Value&) const override { return true; }
  Value GetTreeChild() const override { return {}; }
};
VIEW("CrossServer#Boss#BianGuan", CrossServerBossBGPage);
