#include "game/eternal_field/eternal_field_cc.h"

#include "game/boss/api.h"
#include "game/fly_up/api.h"
#include "game/login/api.h"
#include "game/scene/api.h"

void EternalFieldCC::Init() {
  BaseProtocol::Init();
  field = New<BossField>(
      BossField::Config{.layers = [this] { return GetRootCfg()["allGrade"]; },
                        .shown = line_.shown,
                        .level = line_.level,
                        .range = [](const Value& layer) { return layer["needLevel"]; },
                        .only_up = false,
                        .lack = [this](int layer, int) { return L(line_.refuses, {field->GetFrom(layer)}); },
                        .enter = [this](int layer, int) { SendEnter(layer); },
                        .cond = ON(GetCond),
                        .kind = line_.kind,
                        .dots = [this](int, int) { return challengeTimes > 0; },
                        .page = line_.page,
                        .panel = line_.panel,
                        .remind = line_.remind,
                        .open_cond = line_.cond,
                        .counts = line_.counts,
                        .revive = {.price = [this] { return GetRootCfg()["reliveConsumes"][1]; },
                                   .times = ON(GetReviveTimes),
                                   .send = ON(SendReviveBoss)}});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQuery));
}

void EternalFieldCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::CrossServer;
  RegisterProtocol(line_.tells, [this](MsgReader& in) { field->ReadList(in, "#*tc"); });
  RegisterProtocol(line_.tells + 1, [this](MsgReader& in) { field->ReadUpdate(in, "Lptc"); });
  RegisterProtocol(line_.tells + 2, [this](MsgReader& in) {
    challengeTimes = std::max<int>(in.Char(), 0);
    reviveTimes = in.Char();
    boughtTimes = in.Char();
    field->OnChange();
  });
  if (line_.falls) RegisterProtocol(line_.falls, ON(OnDropTime));
}

void EternalFieldCC::OnDropTime(MsgReader& in) {
  enum { King = 1 };
  const int kind = in.UChar(), layer = in.UChar();
  const int seconds = int(std::ceil(in.UInt() / 1000.));
  const Value bosses = field->GetBosses(layer), at = BossLayers::GetPlace(bosses[int(bosses.Count())]);
  if (seconds && (kind != King || at[1]))
    SceneApi::ShowDropCountDown(seconds, kind == King ? int(at[1].Int()) : 0,
                                kind == King ? int(at[2].Int()) : 0);
}

std::string EternalFieldCC::GetCond(int layer, int) const {
  return field->GetFrom(layer) ? field->SayFrom(line_.needs, layer) : L("EternalField.Open");
}

// --- both fields ---

// The layer that is for the role, and the one above it.
static BossField::Layers WithNext(const BossField& field) {
  const int first = BossField::InRange(field).front();
  if (!field.IsInRange(first) || first == field.GetCount()) return {first};
  return {first, first + 1};
}

void EternalFieldCtrl::Init() {
  BaseController::Init();
  fields.push_back(New<EternalFieldCC>(EternalFieldCC::Line{.table = "EternalFieldCfg",
                                                            .asks = 86,
                                                            .tells = 131,
                                                            .page = "EternalField#Field#Totem",
                                                            .panel = "EternalFieldOpt",
                                                            .level = [] { return int64_t(1); },
                                                            .needs = "EternalField.Tip1",
                                                            .refuses = "EternalField.Tip2",
                                                            .shown = BossField::InRange,
                                                            .remind = "EternalFieldFieldRemind",
                                                            .cond = "CondId102",
                                                            .kind = Boss::Totem,
                                                            .counts = false}));
  fields.push_back(New<EternalFieldCC>(EternalFieldCC::Line{.table = "FeiShengJinDiCfg",
                                                            .asks = 93,
                                                            .tells = 137,
                                                            .page = "EternalField#Fly#Fly",
                                                            .panel = "EternalFieldFlyOpt",
                                                            .level = [] { return int64_t(FlyUp::GetLv()); },
                                                            .needs = "EternalField.Tip11",
                                                            .refuses = "EternalField.Tip10",
                                                            .shown = WithNext,
                                                            .remind = "EternalFieldFlyRemind",
                                                            .cond = "CondId603",
                                                            .falls = 140}));
}

EternalFieldCC* EternalFieldCtrl::Find(const BossField* field) const {
  const auto found = std::ranges::find(fields, field, &EternalFieldCC::GetField);
  return found == fields.end() ? nullptr : found->get();
}
