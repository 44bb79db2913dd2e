/*
 * Runs two boss fields with one class. EternalFieldCtrl makes an EternalFieldCC for each Line,
 * which holds the config table, messages, texts and rules that differ, and each of these owns a
 * BossField that works through the callbacks given to it. The server's counts are stored in plain
 * members, which the callbacks read whenever they are asked. Pages and panels know only their
 * BossField and get back to its owner through Find.
 */
#include "game/eternal_field/eternal_field_cc.h"

#include "game/boss/api.h"
#include "game/fly_up/api.h"
#include "game/login/api.h"
#include "game/scene/api.h"

MODULE(EternalFieldCtrl);

void EternalFieldCC::Init() {
  BaseProtocol::Init();
  // The callbacks for lack and conditions use field_, which is set only once New has returned, so
  // they must not run while the BossField is being constructed. Most others read the config or the
  // counts at the time of the call and so need no refresh.
  field_ = New<BossField>(BossField::Config{
      .list = line_.cmds.bosses,
      .update = line_.cmds.boss,
      .layers = [this] { return GetRootCfg()["allGrade"]; },
      .shown = line_.shown,
      .level = line_.level,
      .range = [](const Value& layer) { return layer["needLevel"]; },
      .only_alive = false,
      .lack = [this](int layer, int) { return L(line_.refuses, {field_->GetNeededLevel(layer)}); },
      .enter = line_.cmds.enter,
      .cond = ON(GetCond),
      .has_daily_limit = true,
      .kind = line_.kind,
      .notifies = [](int, int) { return false; },  // the flags only light the red dot
      .dots = [this](int, int) { return challengeTimes_ > 0; },
      .page = line_.page,
      .panel = line_.panel,
      .scenes = [this] { return GetRootCfg()["showFbScene"]; },
      .remind = line_.remind,
      .open_cond = line_.cond,
      .rules = GetRootCfg()["desc"] ? [this] { return GetRootCfg()["desc"].Str(); }
                                    : std::function<std::string()>(),
      .shows_time = line_.shows_time,
      .revive = {.price = [this] { return GetRootCfg()["reliveConsumes"][1]; },
                 .times = ON(GetReviveTimes),
                 .send = ON(SendReviveBoss)}});
  // The query waits for the data of the main role instead of going out from Init.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQuery));
}

void EternalFieldCC::RegisterAllProtocols() {
  // The first number is what is left, the other two are what has been used today. GetLeft
  // subtracts those from the config: a limit of 3 with 1 used leaves 2, and it never goes below 0.
  RegisterProtocol(line_.cmds.counts, field_, [this](int kills, int revived, int bought) {
    challengeTimes_ = std::max(kills, 0);
    reviveTimes_ = revived;
    boughtTimes_ = bought;
  });
  // This message is not part of Field and exists once for both, so only the field whose Line has
  // falls listens to it.
  if (line_.falls) RegisterProtocol(EternalFieldCmd::kFalls, ON(OnDropTime));
}

void EternalFieldCC::OnDropTime(int kind, int layer, int64_t left) {
  enum { King = 1 };
  // Rounded up, so 1500 ms show as 2 seconds and the last fraction still counts as 1. Only when no
  // time is left does it give 0, which shows no countdown.
  const int seconds = int(std::ceil(double(left) / 1000));
  // The king is taken to be the last boss in the layer's list, and his place is where the loot
  // falls.
  const Value bosses = field_->GetBosses(layer), at = BossLayers::GetPlace(bosses[int(bosses.Count())]);
  // The loot of a king is announced only if his place is known. Other kinds pass 0 for both
  // coordinates.
  if (seconds && (kind != King || at[1]))
    SceneApi::ShowDropCountDown(seconds, kind == King ? int(at[1].Int()) : 0,
                                kind == King ? int(at[2].Int()) : 0);
}

// A layer without a needed level gives an empty text, by which the page can tell that it has no
// condition.
std::string EternalFieldCC::GetCond(int layer, int) const {
  return field_->GetNeededLevel(layer) ? field_->GetLevelText(line_.needs, layer) : "";
}

// --- both fields ---

static constexpr int64_t kLevel = 1;  // of each role in the field of totems

// The layer that is for the role, and the one above it.
static BossField::Layers WithNext(const BossField& field) {
  // Takes the first entry unchecked, so InRange must not return an empty list.
  const int first = BossField::InRange(field).front();
  // The next layer is added only if the role is really in range of this one and there is a next:
  // layer 3 of 5 gives 3 and 4, layer 5 gives 5 alone.
  if (!field.IsInRange(first) || first == field.GetCount()) return {first};
  return {first, first + 1};
}

// All roles have the same level here.
static BossField::Layers ShownToAll(const BossField& field) {
  BossField::Layers layers;
  // Both ends of showLevel are included. With kLevel at 1, a range from 1 to 5 is shown and one
  // from 2 to 9 is not.
  for (int layer = 1; layer <= field.GetCount(); ++layer)
    if (const Value range = field.GetLayer(layer)["showLevel"];
        range[1].Int() <= kLevel && kLevel <= range[2].Int())
      layers.push_back(layer);
  // Falls back to the first layer, so the result has at least one entry.
  return layers.empty() ? BossField::Layers{1} : layers;
}

void EternalFieldCtrl::Init() {
  BaseController::Init();
  // With shows_time off, the panel of this field offers revival instead of a countdown. The field
  // for the ascended keeps the default and counts down.
  fields_.push_back(New<EternalFieldCC>(EternalFieldCC::Line{.table = "EternalFieldCfg",
                                                             .cmds = EternalFieldCmd::kTotems,
                                                             .page = "EternalField#Field#Totem",
                                                             .panel = "EternalFieldOpt",
                                                             .level = [] { return kLevel; },
                                                             .needs = "EternalField.Tip1",
                                                             .refuses = "EternalField.Tip2",
                                                             .shown = ShownToAll,
                                                             .remind = "EternalFieldFieldRemind",
                                                             .cond = "CondId102",
                                                             .kind = Boss::Totem,
                                                             .shows_time = false}));
  // The level is a function and not a stored number, so a role that rises is seen at the next
  // call. This is the only Line with falls, which also turns on the rules for kings in the views.
  fields_.push_back(New<EternalFieldCC>(EternalFieldCC::Line{.table = "FeiShengJinDiCfg",
                                                             .cmds = EternalFieldCmd::kAscended,
                                                             .page = "EternalField#Fly#Fly",
                                                             .panel = "EternalFieldFlyOpt",
                                                             .level = [] { return int64_t(FlyUp::GetLv()); },
                                                             .needs = "EternalField.Tip11",
                                                             .refuses = "EternalField.Tip10",
                                                             .shown = WithNext,
                                                             .remind = "EternalFieldFlyRemind",
                                                             .cond = "CondId603",
                                                             .falls = true}));
}

// Compares addresses, so it finds the owner of exactly this field object and gives null for a
// field of another feature. The pointer stays owned by fields_.
EternalFieldCC* EternalFieldCtrl::Find(const BossField* field) const {
  const auto found = std::ranges::find(fields_, field, &EternalFieldCC::GetField);
  return found == fields_.end() ? nullptr : found->get();
}
