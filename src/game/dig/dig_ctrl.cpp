#include "game/dig/dig_ctrl.h"

#include "core/game_math.h"
#include "core/runner.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "ui/boss/boss_field.h"
#include "ui/busy.h"

MODULE(DigCtrl);

using enum OBJ_ATTR::Key;

static constexpr double kDigTime = 1;  // seconds between two digs
static constexpr double kRead = 3;     // seconds that the role stays, for the player to read the result
static constexpr double kOfferTime = 12;
static Value DigConfig() { return Cfg("DigDeadMonsterCfg"); }

void DigCtrl::Init() {
  BaseController::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id) {
    corpses_.clear();
    digBoss_ = offered_ = 0;
    waits_until_ = 0;
    CancelQuest(digTimer_);
    if (Alert* question = GetQuestion()) question->Close();
    if (!IsDigScene(scene_id)) CloseViewByDef("DigOpt");
  });
  Bind(ObjectEventType::OBJ_DELETE, [this](SceneObj* obj) {
    if (digTimer_ && obj->GetObjId() == digBoss_) Finish(true);  // dug up
    Alert* question = obj->GetObjId() == asked_ ? GetQuestion() : nullptr;
    if (!question) return;
    question->Close();
    SayTooLate();
  });
  Runner::Instance->AddRunObj(this, 2, "DigCtrl");  // before GuajiCtrl
}

bool DigCtrl::IsDigScene(int scene_id) {
  constexpr std::string_view kPanels[] = {"GoldTempleFB", "AncientZXFB", "WoLongFB"};  // of their boss fields
  const BossField* field = BossField::AtScene(scene_id);
  return field && std::ranges::find(kPanels, field->GetConfig().panel) != std::end(kPanels);
}

void DigCtrl::CanOpenOpt(int scene_id) {
  if (IsDigScene(scene_id) && GameCondMgr::Instance->GetValue("CondId291")) OpenViewByDef("DigOpt");
}

// --- price and conditions of a dig ---

DigPrice DigCtrl::GetPrice(const Value& cfg, int64_t digs) {
  return GetDigPrice(cfg, digs, BagApi::GetItemNumInBagById(int(DigConfig()["nItemId"].Int())));
}

bool DigCtrl::CheckCanDigAny() { return BagApi::GetEmptyNum() >= DigConfig()["needBag"].Int(); }

// For the player: either the items or the diamonds must be enough for the whole dig.
bool DigCtrl::CheckCanDigMonsterClick(const Value& cfg) {
  if (GetPrice(cfg).diamonds > 0 && cfg["needZs"].Int() > RoleData::Instance->GetAllDiamond())
    return ShowCharge(chargeAlert_, L("Dig.NeedDiamonds")), false;
  if (!CheckCanDigAny()) return FloatingTopRightText(L("Dig.BagFull", {DigConfig()["needBag"]})), false;
  return true;
}

// For auto-battle, which spends diamonds only if the settings allow it.
bool DigCtrl::CheckCanDigMonster(const Monster& corpse) const {
  const Value cfg = Boss::GetMosterDigCfg(corpse.GetAttr<int>(ACTOR_EQUIP_WEIGHT));
  const auto found = corpses_.find(corpse.GetObjId());
  const Corpse known = found == corpses_.end() ? Corpse() : found->second;
  if (!cfg || corpse.IsInBlock() || known.is_done || known.auto_digs >= SettingApi::GetDigCount())
    return false;
  const int64_t diamonds = GetPrice(cfg).diamonds;
  return !diamonds || (SettingApi::GetOneGuajiSetting(GUAJI_SETTING_TYPE::DIG_BY_ZS) &&
                       diamonds <= RoleData::Instance->GetAllDiamond());
}

// --- the offer to the player ---

// Offers a corpse for kOfferTime seconds from when the role is near it. The time starts anew while a window is open, and
// kOfferAfterPress seconds remain after other presses. After a dig it stays offered while the player reads the result.
void DigCtrl::Update(double, double) {
  constexpr double kOfferAfterPress = 8;
  offered_ = 0;
  const MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr;
  if (!role || IsOpenByDef("BossVIPGuaJi")) return;  // the player is away
  const double now = Status::NowTime;
  const GuajiCtrl& guaji = *GuajiCtrl::Instance;
  if (!guaji.IsInAuto() && !guaji.IsOnErrand())  // the next auto-battle digs anew
    for (auto& [id, corpse] : corpses_)
      if (now >= corpse.until) corpse.is_done = false, corpse.auto_digs = 0;
  for (const auto& [id, corpse] : corpses_)
    if (corpse.is_done && now < corpse.until) offered_ = id;
  const bool is_at_it = IsInProgress(), is_busy = is_at_it || IsInWindow(),
             does_other = !Engine::Get<Presses>().IsIdle() && GuajiCtrl::Instance->IsNotInAuto();
  for (const Monster* monster : Scene::Instance->GetMonsterList()) {
    if (!monster->GetDigPanel() || !monster->GetDigPanel()->IsNear()) continue;
    const int64_t id = monster->GetObjId();
    Corpse& corpse = corpses_.try_emplace(id, Corpse{.until = now + kOfferTime}).first->second;
    const bool is_meant = is_at_it && (id == digBoss_ || id == asked_);
    if (corpse.is_done || (now >= corpse.until && !is_meant)) continue;
    if (is_busy) corpse.until = now + kOfferTime;
    if (does_other) corpse.until = std::max(corpse.until, now + kOfferAfterPress);
    offered_ = id;
  }
}

Alert* DigCtrl::GetQuestion() const { return alert_ && alert_->IsOpen() ? alert_.get() : nullptr; }

bool DigCtrl::IsInProgress() const {
  return GetQuestion() || (digBoss_ && digCfg_ && (IsDigging() || GuajiCtrl::Instance->IsOnWayTo(dig_pos_)));
}

// Survives a lost link, as the corpse does.
static std::string GetFindsKey(int64_t corpse) { return "DIG_FINDS_" + std::to_string(corpse); }
static int64_t CountFinds(int64_t corpse) { return Value(GetCache(GetFindsKey(corpse))).Int(); }

// What is left by the table. Another server may allow more digs: then the player is asked before each.
int64_t DigCtrl::CountLeft(int64_t corpse, const Value& cfg) {
  return std::max<int64_t>(int64_t(cfg["showDrop"].Count()) - CountFinds(corpse), 1);
}

// Pauses the role, which would go on fighting elsewhere.
void DigCtrl::Ask(int64_t corpse, const Value& cfg) {
  if (corpse == digBoss_ && digCfg_ && IsInProgress()) return;
  const int64_t need = cfg["needZs"].Int(), items = CountDigItems(cfg);
  GuajiCtrl::Instance->Pause(ON(IsInProgress));
  dig_next_time_ = 0;
  asked_ = corpse;
  const int64_t left = CountLeft(corpse, cfg);
  const DigPrice whole = GetPrice(cfg, left);
  const std::string price = (whole.items ? L("Dig.Items", {whole.items}) : "") +
                            (whole.items && whole.diamonds ? L("Dig.And") : "") +
                            (whole.diamonds ? L("Dig.Diamonds", {whole.diamonds}) : "");
  ShowCommon(
      alert_, L(whole.diamonds ? "Dig.AskDiamonds" : "Dig.Ask", {items, need, left, price}),
      [=, this] {
        const bool is_dearer = GetPrice(cfg, CountLeft(corpse, cfg)).diamonds > whole.diamonds;
        if (is_dearer) return Ask(corpse, cfg);  // auto-battle has just used the last items
        if (CheckCanDigMonsterClick(cfg)) GoAndDig(corpse, cfg);
      },
      {}, "", "", [=, this] { corpses_[corpse].until = 0; });
}

void DigCtrl::SayTooLate() { FloatingTopRightText(L("Dig.TooLate")); }

// --- going there ---

bool DigCtrl::DigNext() {
  if (IsInProgress() || !IsOpenByDef("DigOpt") ||
      !SettingApi::GetOneGuajiSetting(GUAJI_SETTING_TYPE::AUTO_DIG) || !CheckCanDigAny())
    return false;
  if (IsDigging()) return true;
  if (std::exchange(waits_until_, 0) > 0) Finish(false);  // no answer has come
  const Monster* next = nullptr;
  for (const Monster* corpse : Scene::Instance->GetMonsterList())
    if ((!next || corpse->GetObjId() == digBoss_) && CheckCanDigMonster(*corpse)) next = corpse;
  if (next) GoAndDig(next->GetObjId(), {});
  return next;
}

static bool IsBeside(Tile at, const Monster& corpse) {
  const Tile there = corpse.GetLogicPos();
  return std::max(std::abs(at.x - there.x), std::abs(at.y - there.y)) <= 1;
}

// A free tile beside the corpse, else its own.
static Tile FindPos(Tile corpse) {
  constexpr GameMath::Offset DigPos[] = {{-1, 1}, {0, 1},   {1, 1},  {-1, 0},
                                         {1, 0},  {-1, -1}, {0, -1}, {1, -1}};
  for (const auto [dx, dy] : DigPos) {
    const Tile at{corpse.x + dx, corpse.y + dy};
    if (!SceneApi::IsBlock(at.x, at.y) && !Scene::Instance->CheckHasObjByPos(at)) return at;
  }
  return corpse;
}

// On the player's order the role gets there even if it is interrupted, such as by a blow, and auto-battle ends.
void DigCtrl::GoAndDig(int64_t corpse_id, const Value& cfg) {
  const Monster* corpse = Scene::Instance->GetObj<Monster>(corpse_id);
  MainRole* role = Scene::Instance->GetMainRole();
  if (!corpse && cfg) return SayTooLate();
  if (!corpse || !role || Status::NowTime < dig_next_time_) return;
  dig_next_time_ = Status::NowTime + kDigTime;
  CancelQuest(digTimer_);
  if (digBoss_ != corpse_id) late_until_ = std::max(late_until_, std::exchange(waits_until_, 0));
  digBoss_ = corpse_id;
  digCfg_ = cfg;
  digs_left_ = CountLeft(corpse_id, cfg);
  most_diamonds_ = GetPrice(cfg, digs_left_).diamonds;
  corpses_[corpse_id].is_done = false;
  const Tile at = role->GetServerPos();
  dig_pos_ = IsBeside(at, *corpse) ? at : FindPos(corpse->GetLogicPos());
  if (cfg) {
    GuajiCtrl::Instance->SetGuajiType(GuajiType::None);
    GuajiCtrl::Instance->First(
        {.lasts = ON(IsInProgress), .way = Errand::Way{.to = dig_pos_}, .then = ON(OnArrive)});
  } else if (at == dig_pos_)
    OnArrive();
  else
    role->DoMoveByPos(dig_pos_, Tie(ON(OnArrive)));
}

// Also called when the walk was interrupted.
void DigCtrl::OnArrive() {
  const Monster* corpse = Scene::Instance->GetObj<Monster>(digBoss_);
  const MainRole* role = Scene::Instance->GetMainRole();
  if (!corpse && digCfg_) SayTooLate();
  if (!corpse || !role || !IsBeside(role->GetServerPos(), *corpse)) return;
  if (!IsAgreed()) return Finish(false);
  SendDig();
  Fire(ObjectEventType::BE_SELECT, nullptr, "select");
  const Tile at = role->GetServerPos(), there = corpse->GetLogicPos();
  if (!(there == at)) Misc2::SendSetRoleDir(GameMath::GetDirectionNumber(there.x - at.x, there.y - at.y));
}

bool DigCtrl::IsAgreed() const {
  return !digCfg_ || (digs_left_ > 0 && GetPrice(digCfg_, digs_left_).diamonds <= most_diamonds_);
}

void DigCtrl::SendDig() {
  constexpr double kTimeout = 5;
  request_.Watch([this] { Misc2::SendDigBoss(digBoss_); });
  waits_until_ = Status::NowTime + kTimeout;
}

// After kTimeout seconds without an answer the role may fight on. If the link is silent, the answer is only late, and a second dig would
// cost twice.
bool DigCtrl::IsDigging() const {
  const bool awaits_result = waits_until_ > 0 && (Status::NowTime < waits_until_ || request_.IsOpen());
  return digBoss_ && (digTimer_ || awaits_result);
}

// --- the next digs ---

void DigCtrl::DoDigResult(int code) {
  if (Status::NowTime < std::exchange(late_until_, 0)) return;
  waits_until_ = 0;
  if (!digBoss_) return;
  Corpse& dug = corpses_[digBoss_];
  if (code == Dug) SetCache(GetFindsKey(digBoss_), std::to_string(CountFinds(digBoss_) + 1)), --digs_left_;
  if (code == Dug && !digCfg_) ++dug.auto_digs;
  if (code == Refused)
    Finish(!Scene::Instance->GetObj<Monster>(digBoss_));
  else if (!digTimer_)
    digTimer_ = AddDelayTimer(ON(DigOn), kDigTime);
}

// Called late enough for the bag to know what the last dig has cost.
void DigCtrl::DigOn() {
  digTimer_ = 0;
  const Monster* corpse = Scene::Instance->GetObj<Monster>(digBoss_);
  if (corpse && IsAgreed() && (digCfg_ ? CheckCanDigMonsterClick(digCfg_) : CheckCanDigMonster(*corpse))) {
    if (RoleData::Instance->IsEntityState(EntityState::StateDig)) SendDig();
    return;
  }
  const bool is_dearer = corpse && digCfg_ && digs_left_ > 0 && !IsAgreed();  // the items were used elsewhere
  const int64_t id = digBoss_;
  Finish(false);
  if (is_dearer) Ask(id, digCfg_);
}

// If the player can't go on now, such as with a full bag, the corpse is offered again.
void DigCtrl::Finish(bool is_gone) {
  CancelQuest(digTimer_);
  const int64_t id = std::exchange(digBoss_, 0);
  const bool has_dug = digCfg_ && CountFinds(id), has_all = is_gone || digs_left_ <= 0;
  const double stays = !has_dug ? 0 : has_all ? kRead : kOfferTime;
  corpses_[id] = {.until = Status::NowTime + stays, .is_done = has_all || !has_dug};
  if (has_dug && has_all)
    FloatingTopRightText(L("Dig.Done"));
  else if (digCfg_ && is_gone)
    SayTooLate();
  if (is_gone) SetCache(GetFindsKey(id), "");
  ResetMain();
}

// The role puts its tool away without waiting for the server.
void DigCtrl::ResetMain() {
  const int64_t state = RoleData::Instance->GetAttr(CREATURE_STATE);
  SceneApi::SetMainRoleAttr(CREATURE_STATE, double(state & ~(int64_t(1) << int(EntityState::StateDig))));
}

PROVIDE(Dig::CanOpenOpt, DigCtrl::CanOpenOpt);
PROVIDE(Dig::DigNext, DigCtrl::DigNext);
PROVIDE(Dig::Ask, DigCtrl::Ask);
PROVIDE(Dig::GoAndDig, DigCtrl::GoAndDig);
PROVIDE(Dig::DoDigResult, DigCtrl::DoDigResult);
PROVIDE(Dig::GetOffered, DigCtrl::GetOffered);
PROVIDE(Dig::IsInProgress, DigCtrl::IsInProgress);
