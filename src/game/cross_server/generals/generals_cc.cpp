// Generals of beasts, who fight in the city itself. The server says which of them are there today.
#include "game/ad/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/generals/generals.h"
#include "game/cross_server/handlers.h"
#include "ui/boss/boss_field_page.h"

class CrossServerBGCC : public BaseProtocol {
  SINGLETON(CrossServerBGCC)
  void Init() override {
    BaseProtocol::Init();
    field = New<BossField>(
        BossField::Config{.layers = [] { return GetGenerals(OtherData::Instance->GetCombindCount()); },
                          .shown =
                              [this](const BossField&) {
                                return today.empty() ? BossField::Layers{1, 2, 3, 4} : today;
                              },
                          .rest = [](int, int) { return 60; },
                          .only_up = false,
                          .enter = [](int, int) { CrossServer::SendEnter(0); },
                          .cond = ON(GetCond),
                          .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
                          .page = "CrossServer#Boss#BianGuan"});
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQueryBG));
    Bind(CrossServer::EventUpdateState, ON(WaitWithAd));
  }

 public:
  void SendQueryBG() {
    WaitWithAd();
    SendBaseProto(4);
    SendBaseProto(10);
  }

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::CrossServer;
    RegisterProtocol(5, [this](MsgReader& in) {
      field->ReadList(in, "#ms");
      if (!IS_ON_CROSSSERVER && Status::NowTime > ad_after) ShowAd();
    });
    RegisterProtocol(9, [this](MsgReader& in) {
      const int monster = in.UShort();
      const bool is_there = in.UChar() == 1;
      for (int place = 1; place <= field->GetCount(); ++place)
        if (BossLayers::GetMonster(field->GetLayer(place)) == monster)
          field->Update({.layer = place, .boss = 1, .rests = !is_there});
      if (is_there) ShowAd();
    });
    RegisterProtocol(16, [this](MsgReader& in) {
      today.clear();
      for (int count = in.UChar(); count > 0; --count) today.push_back(in.UChar());
      field->OnChange();
    });
  }

 private:
  void WaitWithAd() { ad_after = Status::NowTime + 5; }

  void ShowAd() {
    for (int place : field->GetShown())
      if (field->IsUp(place, 1))
        return Ad::Show(Ad::CrossBeast,
                        {{"name", field->GetMonsterName(place, 1)}, {"move", CrossServer::BG1 + place - 1}});
  }

  std::string GetCond(int place, int) const {
    const Value row = field->GetLayer(place);
    if (today.empty()) return row["freshDesc3"].Str();
    return field->IsUp(place, 1) ? L("CrossServer.BgThere") : row["freshDesc"].Str();
  }

  BossField::Layers today;
  double ad_after = 0;
  Own<BossField> field;
};
static const CrossServerHandler<CrossServerBGCC> generals;

class CrossServerBossBGPage : public BossFieldListPage {
  void ShowIndexCallBack(int index) override {
    BossFieldListPage::ShowIndexCallBack(index);
    CrossServerBGCC::Instance->SendQueryBG();
  }
  bool CanPress(const Value&) const override { return true; }
};
VIEW("CrossServer#Boss#BianGuan", CrossServerBossBGPage);
