/*
 * Keeps the client's state of the beauties' bosses and sends its commands. The temple is described
 * to a BossField through callbacks, which look up layers, prices and conditions when asked.
 * Personal bosses are handled here instead: the server's list of remaining fights decides the red
 * dot and whether a boss can be attacked. The temple's wins arrive through a second protocol
 * class, which stores them in the first one.
 */
#include "game/boss/beauty/beauty_cc.h"

#include "game/boss/api.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

void BossBeautyCC::RegisterAllProtocols() {
  using namespace BeautyBossCmd;
  // Each message replaces the whole list, so a boss that it doesn't name has no fights left.
  RegisterProtocol(kLeft, field_, [this](const List<Left>& bosses) {
    left_ = bosses;
    DoRemindDelayTime("BossBeautyPersonal");
  });
  RegisterProtocol(kWon, ON(OnWon));
}

void BossBeautyCC::Init() {
  BaseProtocol::Init();
  // Several callbacks use field_ itself, which is set only once New has returned. They must not be
  // called while the field is being built.
  field_ = New<BossField>(BossField::Config{
      .list = BeautyBossCmd::kBosses,
      .update = BeautyBossCmd::kBoss,
      .layers = [] { return GetCfg()["allBoss"]; },
      .name = [](int layer) { return L("Boss.Tip42", {GlobalFunc::GetChinese(layer)}); },
      .shown = BossField::InRange,
      .level = [] { return RoleData::Instance->GetRoleCircle(); },
      .range = [](const Value& layer) { return layer["showCircle"]; },
      .can_enter =
          [this](int layer, int) {
            return field_->IsShown(layer) &&
                   RoleData::Instance->GetRoleCircle() >= field_->GetLayer(layer)["nCircle"].Int();
          },
      .lack = [](int, int) { return L("Boss.Tip8"); },
      .price = [this](int layer, int) { return GetTicket(field_->GetLayer(layer)); },
      .enter = BeautyBossCmd::kEnter,
      .cond = [this](int layer, int) { return GetCond(field_->GetLayer(layer)); },
      .has_daily_limit = true,
      .kind = Boss::Beauty,
      .pop_up =
          [](int, int) {
            constexpr int kCircle = 5;
            return RoleData::Instance->GetRoleCircle() >= kCircle ? L("Boss.Tip44") : "";
          },
      .dots = [this](int, int) { return tries.HasAny(); },
      .page = "Boss#BeautyBoss",
      .panel = "BossBeautyFB",
      .scenes =  // not those of personal bosses, which are dungeons with their own panel
      [] { return SceneApi::GetFubenId() ? Value() : GetCfg()["showFbScene"]; },
      .remind = "BossBeauty",
      .dot_once = true,
      .about = [this](int, int) { return tries.GetRules(); },
      .rules = [] { return Join(GetCfg()["desc"], "\n"); }});
  RegistRemind("BossBeautyPersonal", "Boss#BeautyBoss", [this] {
    // With too few rebirths the layer is 0. It has no row, so IsCanAttack refuses each boss and no
    // dot shows.
    const int layer = GetPersonalLayer();
    for (const auto& of : left_)
      if (tries.HasAny() && IsCanAttack(layer, of.boss)) return true;
    return false;
  });
}

// --- prices and conditions ---

Value BossBeautyCC::GetTicket(const Value& layer) {
  // The item is the one of the personal bosses, while its count comes from the given temple layer.
  return {{"type", tagAwardType::qatEquipment},
          {"id", GetPersonalCfg()["needItemId"]},
          {"count", layer["consume"][1]["count"]},
          {"currency", tagAwardType::qatBindGold}};
}

// A layer that needs no rebirths shows only its price. Otherwise the condition stands on a line
// above it, coloured by whether the role has reached it.
std::string BossBeautyCC::GetCond(const Value& layer) {
  const std::string price = BossField::GetPriceText(GetTicket(layer));
  const int64_t circle = layer["nCircle"].Int();
  if (!circle) return price;
  const bool is_reached = RoleData::Instance->GetRoleCircle() >= circle;
  return L("Boss.Tip6", {GlobalFunc::GetColorStr(is_reached), circle}) + "\n" + price;
}

// --- personal bosses ---

BeautyBossCmd::Left BossBeautyCC::GetLeft(int boss) const {
  for (const auto& of : left_)
    if (of.boss == boss) return of;
  // An empty entry stands for a boss that isn't listed, so callers needn't check for one.
  return {};
}

// Takes the last row that the role has reached, so the rows have to be in rising order. With rows
// for 1, 3 and 5 rebirths, 4 rebirths give layer 2 and none give 0.
int BossBeautyCC::GetPersonalLayer() const {
  int found = 0, layer = 0;
  for (const Value& row : GetPersonalCfg()["allBoss"])
    if (++layer; row["nCircle"].Int() <= RoleData::Instance->GetRoleCircle()) found = layer;
  return found;
}

bool BossBeautyCC::IsCanAttack(int layer, int boss) const {
  const Value row = GetPersonalCfg()["allBoss"][layer];
  return row && row["nCircle"].Int() <= RoleData::Instance->GetRoleCircle() && GetChallengeCount(boss) > 0;
}

// Checks nothing itself; IsCanAttack tells beforehand whether the fight is possible.
void BossBeautyCC::SendChallenge(int layer, int boss) {
  constexpr int kPersonal = 1;
  SendProto(BeautyBossCmd::kFight, layer, boss, kPersonal);
}

// The message brings only the awards, so the winner's name, job and sex are filled in from the own
// role.
void BossBeautyCC::OnWon(const List<SentAward>& awards) {
  const RoleData& me = *RoleData::Instance;
  OpenFlushByDef("CrossServerMJResult2", 0, "update",
                 {{"name", me.GetRoleName()},
                  {"job", me.GetRoleBaseProf()},
                  {"sex", me.GetRoleSex()},
                  {"awards", Value::ListOf(awards)}});
}

// --- wins in the temple ---

void BossBeauty2CC::RegisterAllProtocols() {
  RegisterProtocol(BeautyBossCmd::kTries, [](int wins, int helps) {
    BossBeautyCC::Instance->tries.Set(wins, helps);
    // Storing the wins redraws nothing by itself, so the field has to be told after the new
    // numbers are set.
    BossField::OfView("Boss#BeautyBoss")->OnChange();
  });
}

static const HandlerOf<class BossCtrl, BossBeautyCC> beauty;
static const HandlerOf<class BossCtrl, BossBeauty2CC> beauty2;
