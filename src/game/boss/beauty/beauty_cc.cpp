#include "game/boss/beauty/beauty_cc.h"

#include "game/boss/api.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

void BossBeautyCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc2;
  RegisterProtocol(132, [this](MsgReader& in) { field->ReadList(in, "#*pt"); });
  RegisterProtocol(133, [this](MsgReader& in) { field->ReadUpdate(in, "Lpt"); });
  RegisterProtocol(156, ON(OnCounts));
  RegisterProtocol(159, ON(OnResult));
}

void BossBeautyCC::Init() {
  BaseProtocol::Init();
  field = New<BossField>(BossField::Config{
      .layers = [] { return GetCfg()["allBoss"]; },
      .name = [](int layer) { return L("Boss.Tip42", {GlobalFunc::GetChinese(layer)}); },
      .shown = BossField::InRange,
      .level = [] { return RoleData::Instance->GetRoleCircle(); },
      .range = [](const Value& layer) { return layer["showCircle"]; },
      .can =
          [this](int layer, int) {
            return field->IsInRange(layer) &&
                   RoleData::Instance->GetRoleCircle() >= field->GetLayer(layer)["nCircle"].Int();
          },
      .lack = [](int, int) { return L("Boss.Tip8"); },
      .price = [this](int layer, int) { return GetTicket(field->GetLayer(layer)); },
      .enter = [](int layer, int) { BossBeauty2CC::Instance->SendEnter(layer); },
      .cond = [this](int layer, int) { return GetCond(field->GetLayer(layer)); },
      .kind = Boss::Beauty,
      .pop_up =
          [](int, int) {
            constexpr int kCircle = 5;
            return RoleData::Instance->GetRoleCircle() >= kCircle ? L("Boss.Tip44") : "";
          },
      .dots = [this](int, int) { return tries.HasAny(); },
      .page = "Boss#BeautyBoss",
      .panel = "BossBeautyFB",
      .remind = "BossBeauty",
      .dot_once = true,
      .about = [this](int, int) { return tries.GetText(); },
      .helps = true});
  RegistRemind("BossBeautyPersonal", "Boss#BeautyBoss", [this] {
    const int layer = GetPersonalLayer();
    for (const auto& [boss, counts] : numData)
      if (tries.HasAny() && IsCanAttack(layer, boss)) return true;
    return false;
  });
}

// --- what it takes ---

Value BossBeautyCC::GetTicket(const Value& layer) {
  return {{"type", tagAwardType::qatEquipment},
          {"id", GetPersonalCfg()["needItemId"]},
          {"count", layer["consume"][1]["count"]},
          {"currency", tagAwardType::qatBindGold}};
}

std::string BossBeautyCC::GetCond(const Value& layer) {
  const std::string price = BossField::SayPrice(GetTicket(layer));
  const int64_t circle = layer["nCircle"].Int();
  if (!circle) return price;
  const bool is_reached = RoleData::Instance->GetRoleCircle() >= circle;
  return L("Boss.Tip6", {GlobalFunc::GetColorStr(is_reached), circle}) + "\n" + price;
}

// --- those that one fights alone ---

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

void BossBeautyCC::SendChallenge(int layer, int boss) {
  constexpr int kPersonal = 1;
  SendProto(115, UChar(layer), UChar(boss), UChar(kPersonal));
}

void BossBeautyCC::OnCounts(MsgReader& in) {
  numData.clear();
  for (int count = in.UChar(); count > 0; --count) {
    const int boss = in.UChar(), fights = in.UChar();
    numData[boss] = {fights, in.UChar()};
  }
  field->OnChange();
  DoRemindDelayTime("BossBeautyPersonal");
}

void BossBeautyCC::OnResult(MsgReader& in) {
  Value awards = Value::NewTable();
  for (int count = in.Char(); count > 0; --count) {
    const int type = in.UChar(), id = in.Int();
    awards.Push({{"type", type}, {"id", id}, {"count", in.Int()}});
  }
  const RoleData& me = *RoleData::Instance;
  OpenFlushByDef("CrossServerMJResult2", 0, "update",
                 {{"name", me.GetRoleName()},
                  {"job", me.GetRoleBaseProf()},
                  {"sex", me.GetRoleSex()},
                  {"awards", awards}});
}

// --- the tries of the temple ---

void BossBeauty2CC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc3;
  RegisterProtocol(1, [](MsgReader& in) {
    BossBeautyCC::Instance->tries.Read(in);
    BossField::OfView("Boss#BeautyBoss")->OnChange();
  });
}

static const HandlerOf<class BossCtrl, BossBeautyCC> beauty;
static const HandlerOf<class BossCtrl, BossBeauty2CC> beauty2;
