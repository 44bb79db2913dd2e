#include "game/cross_server/generals/generals_cc.h"

#include "game/ad/api.h"
#include "game/cross_server/generals/generals.h"
#include "ui/boss/boss_field_page.h"
#include "ui/handlers.h"

void CrossServerBGCC::Init() {
  BaseProtocol::Init();
  field = New<BossField>(
      BossField::Config{.layers = [] { return GetGenerals(OtherData::Instance->GetCombindCount()); },
                        .shown =
                            [this](const BossField&) {
                              return today.empty() ? BossField::Layers{1, 2, 3, 4} : today;
                            },
                        .rest = [](int, int) { return HUGE_VAL; },
                        .ask = [this](int) { SendQueryBG(); },
                        .only_up = false,
                        .enter = [](int, int) { CrossServer::SendEnter(0); },
                        .cond = ON(GetCond),
                        .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
                        .page = "CrossServer#Boss#BianGuan"});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQueryBG));
  Bind(CrossServer::EventUpdateState, ON(WaitWithAd));
}

void CrossServerBGCC::SendQueryBG() {
  WaitWithAd();
  SendBaseProto(4);
  SendBaseProto(10);
}

void CrossServerBGCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::CrossServer;
  RegisterProtocol(5, [this](MsgReader& in) {
    field->ReadList(in, "#ms");
    FlushOpenByDef("CrossServerLeft");
    if (!IS_ON_CROSSSERVER && Status::NowTime > ad_after) ShowAd();
  });
  RegisterProtocol(9, ON(OnUpdate));
  RegisterProtocol(16, ON(OnToday));
}

void CrossServerBGCC::OnUpdate(MsgReader& in) {
  const int monster = in.UShort();
  const bool is_there = in.UChar() == 1;
  for (int place = 1; place <= field->GetCount(); ++place)
    if (BossLayers::GetMonster(field->GetLayer(place)) == monster)
      field->Update({.layer = place, .boss = 1, .rests = !is_there});
  if (is_there) ShowAd();
  FlushOpenByDef("CrossServerLeft");
}

void CrossServerBGCC::OnToday(MsgReader& in) {
  today.clear();
  for (int count = in.UChar(); count > 0; --count) today.push_back(in.UChar());
  std::ranges::sort(today);
  field->OnChange();
  FlushOpenByDef("CrossServerLeft");
}

void CrossServerBGCC::ShowAd() {
  for (int place = 1; place <= field->GetCount(); ++place)
    if (IsUp(place))
      return Ad::Show(Ad::CrossBeast,
                      {{"name", field->GetMonsterName(place, 1)}, {"move", CrossServer::BG1 + place - 1}});
}

std::string CrossServerBGCC::GetCond(int place, int) const {
  const Value row = field->GetLayer(place);
  if (today.empty()) return row["freshDesc3"].Str();
  return IsUp(place) ? L("CrossServer.BgThere") : row["freshDesc"].Str();
}

static const HandlerOf<class CrossServerCtrl, CrossServerBGCC> generals;

class CrossServerBossBGPage : public BossFieldListPage {
  bool CanPress(const Value&) const override { return true; }
  Value GetTreeChild() const override { return {}; }
};
VIEW("CrossServer#Boss#BianGuan", CrossServerBossBGPage);
