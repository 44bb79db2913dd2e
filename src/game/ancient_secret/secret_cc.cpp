/*
 * Keeps the client's picture of which bosses live and when the others return, and checks entry to
 * both realms. Server messages go through Set into the state of the derived class, then through
 * OnList or OnUpdate to the boss field, the reminder and the notices. Set has to come first,
 * because those two lead to code that reads the new state. The shared code learns about a boss
 * through GetBossTime, where 0 or less means alive.
 */
#include "game/ancient_secret/secret_cc.h"

#include <limits>

#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/role/api.h"

using namespace SecretRealm;

// Greater than 0, so it counts as dead, and it stays infinite when the current time is subtracted.
constexpr double kUnknown = std::numeric_limits<double>::infinity();

// --- both realms ---

void SecretRealmCC::Init() {
  BaseProtocol::Init();
  bosses_ = GetBosses(GetCfg());
  field_ = New<BossField>(BossField::Config{
      .layers = [this] { return bosses_; },
      .left = [this](int place, int) { return GetBossTime(place); },
      .enter = [this](int place, int) { SendEnter(GetType(place), std::min<int>(place, Big)); },
      .page = config_.page,
      .panel = config_.panel,
      .scenes = [this] { return GetCfg()["showFbScene"]; }});
  RegistRemind(config_.remind, config_.page, [this] {
    for (int place = 1; place <= HighBig; ++place)
      if (IsAlive(place)) return true;
    return false;
  });
}

// Any keys but those of the sword page lead to the ancient realm.
SecretRealmCC* SecretRealmCC::OfView(const std::string& keys) {
  SecretRealmCC* sword = AncientSwordCC::Instance.get();
  return sword && keys == sword->config_.page ? sword : AncientSecretCC::Instance.get();
}

int SecretRealmCC::GetFristClickCell() const {
  // Big is right even if the high boss alone is alive, since both share that cell.
  if (GetBigAlive()) return Big;
  for (int place = 1; place < Big; ++place)
    if (IsAlive(place)) return place;
  return 1;
}

int SecretRealmCC::GetShown(int place) const {
  // With both big bosses dead, the shared cell falls back to the middle one.
  return place < Big ? place : IsAlive(HighBig) ? HighBig : Big;
}
Value SecretRealmCC::GetBossByIndex(int place) const { return bosses_[GetShown(place)]; }
int64_t SecretRealmCC::GetCost(int place) const { return GetCost(GetBossByIndex(place)); }

void SecretRealmCC::Enter(int place) {
  const int boss = GetShown(place);
  // For the shared cell, boss is 6 while the high one lives. GetCost maps place the same way, so
  // the price checked belongs to the boss that is entered.
  if (!IsAlive(boss)) return RefuseAway(L("AncientSecret.Tip7"));
  if (GetCost(place) > GetPurse()) return RefusePoor();
  field_->Enter(boss, 1);
}

void SecretRealmCC::OnList() {
  field_->OnChange();
  DoRemindDelayTime(config_.remind);
}

void SecretRealmCC::OnUpdate(int place) {
  OnList();
  // Place 0 comes from a common number of 5 or more and names no boss.
  if (!place || !IsAlive(place) || !GameCondMgr::Instance->GetValue(config_.cond)) return;
  Chat::AddSystemMsg(GetText(place < Big ? "Tip3" : place == Big ? "Tip4" : "Tip5"));
  // The chat line appears on a cross server too, but the popup does not. Its is_over turns true
  // once the boss is dead again.
  if (!IS_ON_CROSSSERVER)
    Boss::ShowRemindView({.monster = BossLayers::GetMonster(bosses_[place]),
                          .desc = L(config_.call),
                          .go = Tie([this] { OpenViewByDef(config_.page); }),
                          .is_over = Tie([this, place] { return !IsAlive(place); })});
}

// --- the ancient realm ---

AncientSecretCC::AncientSecretCC()
    : SecretRealmCC({.texts = "AncientSecret",
                     .page = "AncientBattle#SecretMain#Secret",
                     .panel = "AncientSecretFB",
                     .call = "AncientSecret.Call",
                     .table = "YuanGuMiJingConfig",
                     .remind = "AncientSecretMain",
                     .cond = "CondId282",
                     .enter = AncientSecretCmd::kEnter}) {}

void AncientSecretCC::RegisterAllProtocols() {
  using namespace AncientSecretCmd;
  RegisterProtocol(kThere, [this](const There& news) {
    // Counts the entries of this message: the first common one is place 1, while for the big types
    // GetPlace ignores the count and gives 5 or 6.
    int place = 0;
    for (bool alive : news.alive) Set(GetPlace(news.type, ++place), alive);
    OnList();
  });
  RegisterProtocol(kOne, [this](int type, int common, bool alive) {
    const int place = GetPlace(type, common);
    Set(place, alive);
    OnUpdate(place);
  });
}

void AncientSecretCC::Set(int place, bool alive) {
  alive ? void(alive_.insert(place)) : void(alive_.erase(place));
}

double AncientSecretCC::GetBossTime(int place) const {
  if (alive_.contains(place)) return 0;
  if (place >= Big) return kUnknown;
  constexpr double kHour = 3600, kDay = 86400;
  const double today = GetServerTime() - TimeUtil::NowDayTimeStart(GetServerTime());
  const Value hours = GetCfg()["refreshTime"];
  // Relies on hours in ascending order: with 12 and 18, at 13:00 the result is 5 hours, or 18000
  // seconds.
  for (const Value& hour : hours)
    if (hour.Num() * kHour >= today) return hour.Num() * kHour - today;
  // Past the last hour, the first one of tomorrow counts: at 20:00, 12 + 24 - 20 gives 16 hours.
  return hours[1].Num() * kHour + kDay - today;
}

int64_t AncientSecretCC::GetPurse() const { return RoleApi::GetAllDiamond(); }

// --- the realm of swords ---

AncientSwordCC::AncientSwordCC()
    : SecretRealmCC({.texts = "AncientSword",
                     .page = "AncientBattle#SecretMain#Sword",
                     .panel = "AncientSwordFB",
                     .call = "AncientSword.Call",
                     .table = "JianZhenMiJingCfg",
                     .remind = "AncientSword",
                     .cond = "CondId390",
                     .enter = AncientSwordCmd::kEnter}) {}

void AncientSwordCC::RegisterAllProtocols() {
  using namespace AncientSwordCmd;
  RegisterProtocol(kAway, [this](const List<int>& common, int64_t middle, int high) {
    int place = 0;
    for (int left : common) Set(GetPlace(Common, ++place), left);
    Set(Big, int(middle));
    Set(HighBig, high);
    OnList();
  });
  RegisterProtocol(kOne, [this](int type, int common, int left) {
    const int place = GetPlace(type, common);
    Set(place, left);
    OnUpdate(place);
  });
}

// For the high boss `value` is no time, but only says whether it is dead.
void AncientSwordCC::Set(int place, int value) {
  // Stored as a point in time, so the countdown runs on without messages: 90 at time 1000 is kept
  // as 1090 and reads as 60 at 1030. A plain 0 lies in the past and so reads as alive.
  back_[place] = !value ? 0 : place == HighBig ? kUnknown : Status::NowTime + value;
}

double AncientSwordCC::GetBossTime(int place) const {
  const auto back = back_.find(place);
  return back == back_.end() ? 0 : back->second - Status::NowTime;
}

int64_t AncientSwordCC::GetPurse() const { return RoleApi::GetAttr(OBJ_ATTR::ACTOR_TAO_FA_POINT); }
