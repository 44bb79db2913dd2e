// The sword tomb: layers of bosses, which need levels of flying swords, from the server's first merges on.
#include "game/sword/api.h"
#include "game/sword_burial_battle/commands.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

static Value GetCfg() { return Cfg("HeroSwordTombCfg"); }
static Value GetLayerCfg(int layer) { return GetCfg()["allGrade"][layer]; }
static bool HasSwords(int layer) { return Sword::GetTotalLv() >= GetLayerCfg(layer)["needLev"].Int(); }

class SwordBurialBattleCC : public BaseProtocol {
  SINGLETON(SwordBurialBattleCC)
  void Init() override {
    BaseProtocol::Init();
    // The config is read inside the lambdas, when BossField asks, and not stored here. notice and
    // notifies go through field_, which is set only after New returns, so they must not be called
    // while the field is being built.
    field_ = New<BossField>(BossField::Config{
        .list = SwordTombCmd::kBosses,
        .update = SwordTombCmd::kBoss,
        .layers = [] { return GetCfg()["allGrade"]; },
        .shown = &GetShowList,
        .level = [] { return Sword::GetTotalLv(); },
        .range = [](const Value& layer) { return layer["showLev"]; },
        .can_enter = [](int layer, int) { return GetNeed(layer).IsMet(); },
        .only_alive = false,
        .lack = [](int, int) { return L("SwordBurialBattle.Tip5"); },
        .enter = SwordTombCmd::kEnter,
        .cond =
            [](int layer, int) {
              const Need need = GetNeed(layer);
              // The color comes from the same IsMet as can_enter, so text and entry agree. With 20
              // needed and 12 held, the arguments are the color for false, 20, 12 and 20.
              return L(need.text, {GlobalFunc::GetColorStr(need.IsMet()), need.least, need.have, need.least});
            },
        .item_cost = [](int layer, int) -> Value {
          return {{"type", tagAwardType::qatEquipment},
                  {"id", GetCfg()["needItem"]},
                  {"count", GetLayerCfg(layer)["needCount"]}};
        },
        .is_ticket = true,
        .for_all = true,
        .notice = [this](int layer, int boss) { return field_->GetNotice(layer, boss); },
        .notifies =
            [this](int layer, int) {
              // A layer outside the player's range stays silent even if the condition holds.
              return field_->IsInRange(layer) && GameCondMgr::Instance->GetValue("CondId367");
            },
        .dots = [](int layer, int) { return HasOpened(GetLayerCfg(layer)) && HasSwords(layer); },
        .page = "AncientBattle#SwordBurial",
        .panel = "SwordBurialBattleFB",
        .scenes = [] { return GetCfg()["showScene"]; },
        .remind = "SwordBurialBattle",
        .shows_time = false});
    // GetNeed and the ranges read the role's levels and circles, so the request waits for the
    // role's info.
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [] { SendProto(SwordTombCmd::kAskBosses); });
  }

 private:
  // One entry condition, in levels or in circles, used by both the entry test and its text.
  // GetNeed fills it by position, so the order of the fields matters: text, least, have.
  struct Need {
    const char* text;
    int64_t least, have;
    bool IsMet() const { return have >= least; }
  };
  // Layers without needLev need circles of rebirth instead.
  static Need GetNeed(int layer) {
    if (const int64_t level = GetLayerCfg(layer)["needLev"].Int())
      return {"SwordBurialBattle.Tip1", level, Sword::GetTotalLv()};
    return {"SwordBurialBattle.Tip4", GetCfg()["nCircle"].Int(), RoleData::Instance->GetRoleCircle()};
  }

  // Layers open some days after the merge `combineTimes`. A later merge opens all.
  static bool HasOpened(const Value& layer) {
    const OtherData& server = *OtherData::Instance;
    // With combineTimes 1, no merge opens nothing, the first opens layers by the days since it,
    // such as needDay 2 on day 2, and the second opens them whatever needDay says.
    const int64_t merges = server.GetCombindCount(), from = GetCfg()["combineTimes"].Int();
    return merges > from || (merges == from && server.GetCombineDays() >= layer["needDay"].Int());
  }

  // Layers are added in rising order from 1. One must be in the player's range and also open by
  // merges; if none is, layer 1 is listed, so the result is never empty.
  static BossField::Layers GetShowList(const BossField& field) {
    BossField::Layers layers;
    for (int layer = 1; layer <= field.GetCount(); ++layer)
      if (field.IsInRange(layer) && HasOpened(field.GetLayer(layer))) layers.push_back(layer);
    return layers.empty() ? BossField::Layers{1} : layers;
  }

  Own<BossField> field_;
};

class SwordBurialBattleCtrl : public HandlersCtrl<SwordBurialBattleCtrl, SwordBurialBattleCC> {
  SINGLETON(SwordBurialBattleCtrl)
};
MODULE(SwordBurialBattleCtrl);

// Its bosses have red dots before the merge, too, when its tab has none yet.
class SwordBurialBattlePage : public BossFieldPage {
  bool HasDot(const Value& boss) const override {
    const int layer = LayerOf(boss);
    // The ticket is tested with the field's own item_cost, so the dot follows the price that the
    // field is configured with.
    return field->IsAlive(layer, BossOf(boss)) && HasSwords(layer) &&
           Cost(field->GetConfig().item_cost(layer, BossOf(boss))).IsEnough();
  }
};
VIEW("AncientBattle#SwordBurial", SwordBurialBattlePage);
VIEW("SwordBurialBattleFB", BossFieldPanel);
