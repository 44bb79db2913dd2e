/*
 * Runs the client's side of two boss domains, one gated by nobility and one by the stage of a
 * magic treasure. Each class wraps a BossField whose callbacks read the layers of the current
 * period, so the period has to be known before bosses are requested. The first learns of it
 * through EventPeriod, the second through its own kTreasures message; both then ask for the bosses
 * of each layer.
 */
#include "game/god_equip_coming/dominion/dominion_cc.h"

#include "core/config_manager.h"
#include "game/clientcmd/api.h"
#include "game/fa_bao/api.h"
#include "game/god_equip_coming/god_equip_coming_cc.h"
#include "game/login/api.h"
#include "game/nobility/api.h"
#include "game/vip/api.h"

using OBJ_ATTR::ACTOR_DOMINION_POWER;

// The colour depends on the level alone; entry through a VIP quest does not change it.
static std::string GetCond(const BossField& field, int layer, const std::string& desc) {
  return L("GodEquipComing.Tip7",
           {GlobalFunc::GetColorStr(field.GetConfig().level() >= field.GetNeededLevel(layer)), desc});
}
// The key is spelled this way in the tables, and the realm reads the same one.
static Value GetRange(const Value& layer) { return layer["needLev"]["lebvel"]; }
static std::string GetName(int layer) { return GlobalFunc::GetChinese(layer) + L("GodEquipComing.Tip15"); }

// --- by nobility ---

void GodEquipDominionCC::RegisterAllProtocols() {
  RegisterProtocol(GodDomainCmd::kEntered, [](int) { CloseViewByDef("GodEquipComing"); });
}

Value GodEquipDominionCC::GetActCfg() {
  // Rows are matched by their nId, not by their position in the table.
  for (const Value& row : Cfg("GodDomainCfg")["allActivity"])
    if (row["nId"] == GodEquipComingCC::Instance->actId) return row;
  return {};
}

std::string GodEquipDominionCC::GetRequireDesc(int layer) const {
  return L("GodEquipComing.Require.1", {Nobility::GetBaronName(int(field_->GetNeededLevel(layer)))});
}

void GodEquipDominionCC::Init() {
  constexpr int kLeast = 12;  // no red dots below this stamina
  BaseProtocol::Init();
  field_ = New<BossField>(BossField::Config{
      .list = GodDomainCmd::kBosses,
      .update = GodDomainCmd::kBoss,
      .layers = [] { return GetActCfg()["allGrade"]; },
      .boss_row = [](const Value& layer) { return CombineRow(layer["combineslist"]); },
      .name = &GetName,
      .shown =
          [](const BossField& of) {
            constexpr int kAlways = 3;
            BossField::Layers layers;
            // The first 3 layers are always listed, later ones only up to one level ahead. At
            // level 5 a fourth layer that needs 6 is visible, while one that needs 7 is not.
            for (int layer = 1; layer <= of.GetCount(); ++layer)
              if (layer <= kAlways || of.GetNeededLevel(layer) <= of.GetConfig().level() + 1)
                layers.push_back(layer);
            return layers;
          },
      .missing = BossField::Missing::AliveInLayer,
      .level = [] { return Nobility::GetLevelCheckTemp(); },
      .range = &GetRange,
      .can_enter =
          [this](int layer, int) {
            // The quest opens layer 1 only; the realm applies the same exception, so both have to
            // change together.
            return field_->GetConfig().level() >= field_->GetNeededLevel(layer) ||
                   (layer == 1 && VipApi::HasOpenQuest(VipQuest::DominionBoss));
          },
      .only_alive = false,
      .lack = [this](int layer, int) { return GetRequireDesc(layer); },
      .enter = GodDomainCmd::kEnter,
      .cond = [this](int layer, int) { return GetCond(*field_, layer, GetRequireDesc(layer)); },
      .points = ACTOR_DOMINION_POWER,
      .dots =
          [this](int layer, int boss) {
            // Both limits must hold: a stamina of 15 gives no dot for a boss that costs 20, and a
            // stamina of 10 gives none even for one that costs 5. Nobility is not tested here.
            const int64_t power = RoleData::Instance->GetAttr<int64_t>(ACTOR_DOMINION_POWER);
            return power >= kLeast && power >= BossLayers::GetPoints(field_->GetBoss(layer, boss));
          },
      .page = "GodEquipComing#Dominion",
      .panel = "DominionFB",
      .remind = "DominionBoss"});
  Bind(GodEquipComingCC::EventPeriod, ON(AskAll));
}

// The layers depend on the period, so bosses that were received before it must be asked for again.
void GodEquipDominionCC::AskAll() {
  // Hidden layers are asked for too, as the loop runs over the full count.
  for (int layer = 1; layer <= field_->GetCount(); ++layer) SendInfo(layer);
}

void GodEquipDominionCC::TellForTest(int layer, double seconds) {
  // Creates 8 bosses with consecutive monster ids that return 10 seconds apart: 30 seconds gives
  // 30, 40 and so on up to 100.
  constexpr int kFirst = 2869, kCount = 8, kStep = 10;
  BossTimes times{.layers = {layer}};
  for (int i = 0; i < kCount; ++i)
    times.bosses.push_back({.layer = layer, .monster = kFirst + i, .left = seconds + kStep * i});
  field_->TakeList(times);
}

// The layer is clamped to 1 to 20 and negative seconds become 0 before the bosses are made.
static const DevWords words{
    DevWords::At, {{"@test", "[LAYER] [SECONDS] until its bosses are back", [](const DevWords::Arguments& a) {
                      GodEquipDominionCC::Instance->TellForTest(int(std::clamp(a.Num(1, 1), 1., 20.)),
                                                                std::max(0., a.Num(2)));
                    }}}};

// --- by magic treasures ---

void GodEquipDominion2CC::RegisterAllProtocols() {
  RegisterProtocol(GodDomainCmd::kTreasuresEntered, [](int) {});
  RegisterProtocol(GodDomainCmd::kTreasures, field_, [this](int period, int64_t left) {
    // The period must be stored before the loop, because GetCount depends on layers that GetActCfg
    // looks up by actId_.
    actId_ = period;
    // A remaining time of 0 is stored as 0, not as the present moment, so GetLeftTime turns
    // clearly negative when there is no period.
    endTime_ = left ? double(left) + GetServerTime() : 0;
    for (int layer = 1; layer <= field_->GetCount(); ++layer) SendInfo(layer);
  });
}

Value GodEquipDominion2CC::GetActCfg() const {
  // The period number is part of the config's name: 1 reads JewelPavilion/CrossGod1.
  return ConfigManager::Instance->GetServerConfig("JewelPavilion/CrossGod" + std::to_string(actId_))[1];
}

std::string GodEquipDominion2CC::GetRequireDesc(int layer) const {
  const int64_t stage = field_->GetNeededLevel(layer);
  // A needed stage of 0 means no requirement, so a general text replaces the one that names a
  // treasure.
  if (!stage) return L("CrossServer.Open");
  return Format(Cfg("CrossGodDomainCfg")["Target"][GetActCfg()["needType"]]["desc"].View(), {stage});
}

void GodEquipDominion2CC::Init() {
  BaseProtocol::Init();
  field_ = New<BossField>(BossField::Config{
      .list = GodDomainCmd::kTreasureBosses,
      .update = GodDomainCmd::kTreasureBoss,
      .layers = [this] { return GetActCfg()["allGrade"]; },
      .name = &GetName,
      .shown = BossField::Around,
      .missing = BossField::Missing::AliveInLayer,
      .level =
          [this] {
            // The period's needType picks the treasure. Its level is reduced to the stage, since
            // the layers' requirements are compared in stages and stars do not count.
            const int level = FaBao::GetLevel(int(GetActCfg()["needType"].Int()));
            return GlobalFunc::GetStageStar(level, true).stage;
          },
      .range = &GetRange,
      .only_alive = false,
      .lack = [this](int layer, int) { return GetRequireDesc(layer); },
      .enter = GodDomainCmd::kEnterTreasures,
      .cond = [this](int layer, int) { return GetCond(*field_, layer, GetRequireDesc(layer)); },
      .points = ACTOR_DOMINION_POWER,
      .page = "GodEquipComing2#Dominion2",
      .panel = "DominionFB",
      .revive = {.price = [] { return Cfg("CrossGodDomainCfg")["reliveConsumes"][1]; },
                 .send =
                     [this](int monster) {
                       // The layer is looked up from the monster and sent ahead of its id; the
                       // realm's handler takes them in this order.
                       SendProto(GodDomainCmd::kCallBack, field_->FindHere(monster)["layer"].Int(), monster);
                     }}});
  // Nothing is known of the period until the answer arrives, so it is requested once the role's
  // data is there.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendProto(GodDomainCmd::kAskTreasures); });
}
