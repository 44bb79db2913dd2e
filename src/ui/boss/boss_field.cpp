/*
 * Tracks when the bosses of layered scenes respawn, and derives red dots, notices, entrance checks
 * and the scene's panel from that. Server messages pass through TakeList or TakeUpdate to Set,
 * which stores a respawn time on the game clock in states_; GetLeft compares it with the clock,
 * and other methods build on GetLeft. Only updates lead to notices, while both kinds of message
 * end in OnChange, which refreshes the dot and windows once per frame. What differs between fields
 * is asked from the functions in config_ at each use. A timer follows the role's level and
 * switches notice flags at the levels in the table.
 */
#include "ui/boss/boss_field.h"

#include "core/config_manager.h"
#include "core/format.h"
#include "core/global_events.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/status.h"
#include "core/time_util.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/login/api.h"
#include "game/mainui/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/tip/api.h"
#include "ui/common/common_ctrl.h"
#include "ui/cost/cost.h"
#include "ui/runtime/line_reminds.h"
#include "ui/view_def.h"
#include "ui/view_manager.h"

void BossField::Init() {
  Listed::Init();
  LineReminds::Add(this, config_.remind, config_.open_cond, ON(HasDot), config_.page);
  if (config_.remind && (config_.price || config_.item_cost))
    OnBagChange([this] { DoRemindDelayTime(config_.remind); });
  if (config_.points) OnRoleAttr({config_.points}, ON(OnChange));
  // These may open more layers.
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, ON(OnChange));
  Bind({OtherEventType::OPEN_DAY_CHANGE, OtherEventType::COMBINED_DAY_CHANGE}, ON(OnChange));
  // A value of 0 makes FollowLevel start its waiting time anew.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { level_known_at_ = 0; });  // no gained level
  constexpr double kStep = 0.2;  // seconds; short, so that SetAutoFlags sees each level
  AddRunQuest(
      [this] {
        FollowLevel();
        // GetLeftOf is 0 as well when the boss isn't in the current scene, so leaving the scene
        // also closes the question.
        if (ask_ && ask_->IsOpen() && GetLeftOf(asked_) <= 0) ask_->Close();
      },
      kStep);
  // Remembers a scene where the panel didn't open, so that OnChange can try again when more data
  // has come; 0 means nothing to retry.
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT,
       [this] { scene_without_panel_ = OpenPanel() ? 0 : SceneApi::GetSceneId(); });
}

BossField* BossField::OfKind(int kind) {
  // Kind 0 means no flags, so it must not match the fields that have none.
  return FindIf([kind](BossField* field) { return kind && field->config_.kind == kind; });
}
bool BossField::IsForBosses(int scene_id) {
  // The role's dungeon says something only about the scene it is in. For another scene 0 is
  // passed, as the default argument of AtScene would bring in the current dungeon.
  const int fuben_id = scene_id == SceneApi::GetSceneId() ? SceneApi::GetFubenId() : 0;
  return AtScene(scene_id, fuben_id) || Mainui::IsWildScene(scene_id);
}

static bool IsAt(int scene_id, int fuben_id, const Value& layer, const Value& boss) {
  // The dungeon counts only above 0; otherwise a role outside any dungeon could match a boss that
  // names none.
  const std::vector<int> scenes = BossLayers::GetScenes(layer, boss);
  return std::ranges::find(scenes, scene_id) != scenes.end() ||
         (fuben_id > 0 && boss["nFbId"].Int() == fuben_id);
}

// A field that has a boss there comes first.
BossField* BossField::AtScene(int scene_id, int fuben_id) {
  BossField* with_boss =
      FindIf([=](BossField* field) { return !field->GetSceneBosses(scene_id, fuben_id).Empty(); });
  return with_boss ? with_boss : FindIf([=](BossField* field) { return field->HasScene(scene_id); });
}

bool BossField::HasScene(int scene_id) const {
  // The explicit list can hold scenes that no layer names. The layers are searched with an empty
  // boss and dungeon 0, so only their scenes decide.
  if (config_.scenes)
    for (const Value& scene : config_.scenes())
      if (scene == scene_id) return true;
  for (const Value& layer : config_.layers())
    if (IsAt(scene_id, 0, layer, {})) return true;
  return false;
}

// --- which layers show ---

BossField::Layers BossField::InRange(const BossField& field) {
  Layers layers;
  for (int layer = 1; layer <= field.GetCount(); ++layer)
    if (field.IsInRange(layer)) layers.push_back(layer);
  return layers.empty() ? Layers{1} : layers;
}

BossField::Layers BossField::Around(const BossField& field) {
  // InRange never returns an empty list, so back() is valid. But its 1 may be the fallback, hence
  // the second check. With five layers and 2 to 3 in range, last is 3 and the result 2, 3, 4; with
  // last 5 it is 4, 5.
  const int last = InRange(field).back();
  if (!field.IsInRange(last)) return {1};
  Layers layers;
  for (int layer : {last - 1, last, last + 1})
    if (layer >= 1 && layer <= field.GetCount()) layers.push_back(layer);
  return layers;
}

BossField::Layers BossField::Reached(const BossField& field) {
  const int count = field.GetCount();
  // Climbs while this layer and the next can be entered, so a gap ends the climb. With six layers
  // and 1 to 3 open, reached is 3 and the result 2, 3, 4; with all open it is 4, 5, 6. If not even
  // layer 1 is open, it shows 1 and 2.
  int reached = 1;
  while (reached < count && field.CanEnter(reached) && field.CanEnter(reached + 1)) ++reached;
  const int first = reached >= count ? std::max(count - 2, 1) : std::max(reached - 1, 1);
  Layers layers;
  for (int layer = first; layer <= std::min(reached + 1, count); ++layer) layers.push_back(layer);
  return layers;
}

BossField::Layers BossField::GetShown() const {
  Layers layers;
  if (config_.shown)
    layers = config_.shown(*this);
  else
    for (int layer = 1; layer <= GetCount(); ++layer) layers.push_back(layer);
  // Drops numbers without a row, such as the fallback 1 when the table is empty.
  std::erase_if(layers, [this](int layer) { return !GetLayer(layer); });
  return layers;
}

bool BossField::IsShown(int layer) const {
  const Layers shown = GetShown();
  return std::ranges::find(shown, layer) != shown.end();
}

// --- what the server says ---

void BossField::RegisterAllProtocols() {
  Listen(&Config::list, &BossField::TakeList);
  Listen(&Config::update, &BossField::TakeUpdate);
}

// If fields share a message, the first one listens for all.
void BossField::Listen(TimesCommand Config::*news, void (BossField::*take)(const BossTimes&)) {
  const int type = (config_.*news).type;
  // This field must not be in All() yet when it registers, or it would find itself here and not
  // listen.
  auto shares = [=](const BossField* field) { return (field->config_.*news).type == type; };
  if (!type || std::ranges::any_of(All(), shares)) return;
  (config_.*news).listen(*this, [=](const BossTimes& times) {
    // The fields are looked up when a message arrives, so those created after the listener get it,
    // too. The zone then picks the ones it is meant for.
    for (BossField* field : All())
      if (shares(field) && field->config_.zone == times.zone) (field->*take)(times);
  });
}

bool BossField::Set(BossTime& time) {
  // Some messages name only the monster; its first place in the layer then counts. The number is
  // written back into time, because TakeList and Update use it after this call.
  if (!time.boss) {
    const Value bosses = GetBosses(time.layer);
    int place = 0;
    for (const Value& boss : bosses)
      if (++place; !time.boss && BossLayers::GetMonster(boss) == time.monster) time.boss = place;
  }
  if (!time.boss) return false;
  if (time.is_dead && config_.respawn_time) time.left = config_.respawn_time(time.layer, time.boss);
  State& state = states_[{time.layer, time.boss}];
  // Kept as a point in time, so it needs no countdown: 60 seconds left at clock 1000 give 1060,
  // and at 1030 GetLeft returns 30. An unknown time, HUGE_VAL, stays infinite through both sums.
  state.back = time.left > 0 ? Status::NowTime + time.left : 0;
  state.can_revive = time.can_revive;
  return true;
}

void BossField::TakeList(const BossTimes& times) {
  listed_.insert(times.layers.begin(), times.layers.end());
  // Has to come before the bosses of the message are set, which then overwrite the 0 with their
  // real times. Bosses without a state need no reset, as GetLeft takes them for alive.
  if (config_.missing != Missing::Stays)
    for (auto& [place, state] : states_)
      if (config_.missing == Missing::Alive || times.layers.contains(place.first)) state.back = 0;
  for (BossTime time : times.bosses)
    if (Set(time) && times.has_flags) TakeFlag(time.layer, time.boss, time.flag);
  if (times.has_flags) OnFlags();
  is_known_ = true;
  OnChange();
}

void BossField::TakeUpdate(const BossTimes& times) {
  for (const BossTime& time : times.bosses) Update(time);
}

void BossField::Update(BossTime time) {
  // Until a list has named the layer, its updates are dropped altogether, without a notice or a
  // refresh.
  if (config_.needs_list && !listed_.contains(time.layer)) return;
  // Set before Notify, because ShouldNotify stays silent for a field without flags until something
  // is known. For the same reason the new time is stored first.
  is_known_ = true;
  if (Set(time)) Notify(time.layer, time.boss);
  OnChange();
}

// Once per frame, as many bosses may respawn together.
void BossField::OnChange() {
  if (change_) return;
  change_ = AddDelayTimer(
      [this] {
        // Cleared first, so that a change during the refresh can schedule another one.
        change_ = 0;
        // Retries only while the role is still in the scene that was remembered.
        if (scene_without_panel_ && scene_without_panel_ == SceneApi::GetSceneId() && OpenPanel())
          scene_without_panel_ = 0;
        if (config_.remind) DoRemindDelayTime(config_.remind);
        for (const std::string& view : {config_.page, config_.panel})
          if (!view.empty()) FlushOpenByDef(view);
      },
      0);
}

// --- respawns ---

double BossField::GetLeft(int layer, int boss) const {
  // A function in the config takes precedence over the stored times. Otherwise a boss that no
  // message has named gives 0 and counts as alive, and one that is back gives a negative number.
  if (config_.left) return config_.left(layer, boss);
  const auto state = states_.find({layer, boss});
  return state == states_.end() ? 0 : state->second.back - Status::NowTime;
}

bool BossField::ShouldNotify(int layer, int boss) const {
  // With flags, the player's choice decides. Without them is_known_ is needed, as all bosses look
  // alive before the first message.
  return IsAlive(layer, boss) &&
         (HasFlags() ? GetFlag(layer, boss) : is_known_ && (config_.for_all || CanEnter(layer, boss)));
}

bool BossField::HasDot() const {
  return std::ranges::any_of(GetShown(), [this](int layer) { return HasDotIn(layer); });
}

bool BossField::HasDotIn(int layer) const {
  for (int boss = 1, count = int(GetBosses(layer).Count()); boss <= count; ++boss)
    if (HasDotFor(layer, boss)) return true;
  return false;
}

bool BossField::HasDotFor(int layer, int boss) const {
  // CanEnter is asked again because a flag can be on for a boss that the role can't reach yet. The
  // items must suffice as well, so a change in the bag can switch the dot.
  return ShouldNotify(layer, boss) && (config_.for_all || CanEnter(layer, boss)) &&
         (!config_.dots || config_.dots(layer, boss)) &&
         (!config_.item_cost || Cost(config_.item_cost(layer, boss)).IsEnough());
}

// --- flags for notices ---

bool BossField::GetFlag(int layer, int boss) const {
  // With one flag per layer the key has boss 0, so the flag lies in an entry of its own, apart
  // from the respawn times of the bosses.
  const auto state = states_.find(FlagKey(layer, boss));
  return state != states_.end() && state->second.flag;
}

void BossField::SetFlag(int layer, int boss, bool on) {
  State& state = states_[FlagKey(layer, boss)];
  state.flag = on;
  // From now on TakeFlag leaves this flag alone. That holds for flags set by SetAutoFlags as well,
  // since it also goes through here.
  state.is_chosen = true;
  if (config_.flag)
    config_.flag(layer, boss, on);
  else
    config_.one_flag ? Boss::SendSetRemind(config_.kind, layer, 0, on)
                     : Boss::SendSetRemind(config_.kind, boss, layer, on);
  OnChange();
}

// The message may be older than the client's own change, which therefore stays.
void BossField::TakeFlag(int layer, int boss, bool on) {
  State& state = states_[FlagKey(layer, boss)];
  if (!state.is_chosen) state.flag = on;
}

// Those of one layer count before the client knows its bosses, which may depend on a later message.
void BossField::TakeFlags(const List<bool>& flags, int layer) {
  auto flag = flags.begin();
  // For a single layer this loop uses up all the flags, so the one below assigns nothing. For
  // layer 0 it is skipped and the flags are dealt out in table order: with layers of two and three
  // bosses, the first two go to layer 1 and the next three to layer 2. Flags beyond the end of the
  // list keep their state.
  for (int boss = 1; layer && flag != flags.end(); ++boss) TakeFlag(layer, boss, *flag++);
  for (int at = 1; at <= GetCount(); ++at) {
    const int bosses = config_.one_flag ? 1 : int(GetBosses(at).Count());
    for (int boss = 1; boss <= bosses && flag != flags.end(); ++boss) TakeFlag(at, boss, *flag++);
  }
  OnFlags();
  OnChange();
}

// The first flags come at login, together with the data that the level depends on.
void BossField::OnFlags() {
  if (!std::exchange(has_flags_, true)) level_known_at_ = 0;
}

// Sets the flags when the role reaches a level in remindLevS or remindLevE of the table, with flags_at_login
// also once after the login. Otherwise the player's choices stay.
void BossField::FollowLevel() {
  constexpr double kArrives = 3;  // seconds in which the first data of the role arrives
  if (!config_.level) return;
  const int64_t level = config_.level();
  // If the level is first seen at clock 10, changes before 13 count as data still arriving and
  // only refresh. A level reached at 14 also sets the flags.
  if (!level_known_at_) level_known_at_ = Status::NowTime + kArrives;
  const std::optional<int64_t> before = std::exchange(level_, level);
  const bool is_known = before && HasFlags() && Status::NowTime >= level_known_at_;
  // The exchange stands last, so the one chance after the login is used up only when all other
  // conditions hold.
  const bool is_first =
      config_.flags_at_login && is_known && has_flags_ && !std::exchange(has_set_flags_, true);
  if (before == level && !is_first) return;
  if (is_known) SetAutoFlags(level);
  OnChange();
}

void BossField::SetAutoFlags(int64_t level) {
  for (int layer = 1; layer <= GetCount(); ++layer) {
    const Value row = GetLayer(layer);
    int place = 0;
    for (const Value& boss : GetBosses(layer)) {
      // With one flag per layer, the first boss speaks for the whole layer.
      if (++place > 1 && config_.one_flag) break;
      // Levels of the boss itself replace those of its layer.
      const Value& of = boss["remindLevS"] || boss["remindLevE"] ? boss : row;
      const bool on = of["remindLevS"] == level, off = !on && of["remindLevE"] == level;
      // Sends only real changes. With remindLevS 100 and remindLevE 200, level 100 switches the
      // flag on, 200 switches it off, and 150 leaves the player's choice. If both are the same
      // level, on wins.
      if (on ? !GetFlag(layer, place) : off && GetFlag(layer, place)) SetFlag(layer, place, on);
    }
  }
}

// Notices lead to the field's page, so there are none until the player can open it, nor of layers that it doesn't list.
static bool IsOpenTo(const std::string& page) {
  // A name without a view, such as an empty one, doesn't hold notices back.
  ViewDef* def = GetDefByStr(page);
  return !def || (ViewManager::CanOpen(def) && ViewManager::CanOpen(def->GetRoot()));
}

void BossField::Notify(int layer, int boss) {
  const bool speaks = (HasFlags() || config_.notice) && IsOpenTo(config_.page);
  // Set accepts a boss number from the message without looking it up, so the table is asked here.
  if (!speaks || !GetBoss(layer, boss) || !IsShown(layer) || !ShouldNotify(layer, boss) ||
      (config_.notifies && !config_.notifies(layer, boss)))
    return;
  if (const std::string text = config_.pop_up ? config_.pop_up(layer, boss) : ""; !text.empty())
    Boss::ShowRemindView({.monster = BossLayers::GetMonster(GetBoss(layer, boss)),
                          .desc = text,
                          .go = Tie([this, layer, boss] {
                            OpenFlushByDef(config_.page, 0, "select", Value::List({layer, boss}));
                          }),
                          .is_over = Tie([this, layer, boss] { return !IsAlive(layer, boss); })});
  // The chat line comes in addition to the popup, not instead of it.
  Chat::AddSystemMsg(config_.notice ? config_.notice(layer, boss) : GetNotice(layer, boss));
}

// --- access ---

static std::pair<int64_t, int64_t> Read(const Value& range) {
  // A plain number is a lower bound without an upper one, and so is a table that lacks its second
  // entry: 30 means 30 and above, {30, 50} means 30 to 50.
  if (!range.IsTable()) return {range.Int(), INT64_MAX};
  return {range[1].Int(), range[2].Int(INT64_MAX)};
}

int64_t BossField::GetNeededLevel(int layer) const {
  return config_.range ? Read(config_.range(GetLayer(layer))).first : 0;
}

std::string BossField::GetLevelText(const char* text, int layer) const {
  const int64_t from = GetNeededLevel(layer);
  return from ? L(text, {GlobalFunc::GetColorStr(CanEnter(layer)), from}) : L("CrossServer.Open");
}

bool BossField::IsInRange(int layer) const {
  // Without a range, every layer that exists is in range. A config with a range must also have
  // level, which is called below without a check.
  if (!config_.range || !GetLayer(layer)) return bool(GetLayer(layer));
  const auto [from, to] = Read(config_.range(GetLayer(layer)));
  const int64_t level = config_.level();
  return from <= level && level <= to;
}

bool BossField::CanEnter(int layer, int boss) const {
  if (!GetLayer(layer)) return false;
  if (config_.can_enter) return config_.can_enter(layer, boss);
  // Only the lower bound counts here. With {30, 50} and level 60 the role can enter although
  // IsInRange is false.
  return !config_.level || config_.level() >= GetNeededLevel(layer);
}

void BossField::Enter(int layer, int boss) {
  // With an NPC, the checks below are skipped and the request goes out directly.
  if (!config_.npc.empty()) return config_.enter(layer, boss);
  if (config_.only_alive && !IsAlive(layer, boss)) return ErrorRemind(L("Boss.Tip9"));
  if (!CanEnter(layer, boss)) {
    if (config_.lack) ErrorRemind(config_.lack(layer, boss));
    return;
  }
  auto go = [this, layer, boss] {
    // Stored only when the request is sent, so a refused or unpaid attempt leaves the last entry
    // as it was.
    entered_ = {layer, boss};
    config_.enter(layer, boss);
  };
  const Value price = config_.price ? config_.price(layer, boss) : Value();
  const Cost cost(price);
  if (price && !cost.IsEnough()) return cost.OfferMissing();
  // Too few points only bring a warning; the role still enters.
  if (config_.points && RoleApi::GetAttr(config_.points) < BossLayers::GetPoints(GetBoss(layer, boss)))
    FloatingTopRightText(L("Boss.NoLoot", {BossLayers::GetPointsName(config_.points)}));
  Activity::GoElsewhere([=] { price ? cost.Send(go) : go(); });
}

bool BossField::CanRevive(int layer, int boss) const {
  const auto state = states_.find({layer, boss});
  // The server's flag is as old as the last message, so the clock decides whether the boss is
  // still dead.
  return state != states_.end() && state->second.can_revive && !IsAlive(layer, boss);
}

void BossField::AskRevive(int monster) {
  const Revive& revive = config_.revive;
  const Value price = revive.price();
  if (!price) return;
  // The -1 stands for no limit: it passes the check for 0 and shows no number in the dialog.
  const int times = revive.times ? revive.times() : -1;
  if (times == 0) return ErrorRemind(L("Scene.NoReviveLeft"));
  // The timer from Init watches this monster and closes the dialog once it is back.
  asked_ = monster;
  Alert* dialog = ShowCommon(ask_, L("Scene.AskReviveBoss", {price["count"]}), [=, this] {
    if (GetLeftOf(monster) <= 0) return;  // it has respawned in the meantime
    // Diamonds are checked on confirming, not on asking, so the player may get more while the
    // dialog is open.
    if (RoleApi::GetAllDiamond() >= price["count"].Int())
      config_.revive.send(monster);
    else
      ShowCharge(charge_);
  });
  if (dialog && times > 0) dialog->SetAdditionStr(L("Scene.RevivesLeft", {times}));
}

// --- texts ---

std::string BossField::GetPriceText(const Value& price) {
  return L("Boss.Takes", {price["id"], GlobalFunc::GetColorStr(Cost(price).IsEnough()), price["count"]});
}

std::string BossField::GetPointsText(int layer, int boss) const {
  const int64_t costs = BossLayers::GetPoints(GetBoss(layer, boss));
  if (!config_.points || !costs) return "";
  const bool is_enough = RoleApi::GetAttr(config_.points) >= costs;
  return L("Boss.Tip38",
           {GlobalFunc::GetColorStr(is_enough), costs, BossLayers::GetPointsName(config_.points)});
}

void BossField::ShowHeld(const Node& label, const Value& price) {
  const int count = BagApi::GetItemNumInBagById(int(price["id"].Int()));
  label.SetText(L("Boss.Holds", {BagApi::GetConsumeName(price), count}))
      .SetColor(count > 0 ? COLOR3B::GREEN : COLOR3B::RED);
}

std::string BossField::GetCond(int layer, int boss) const {
  std::string cond = config_.cond ? config_.cond(layer, boss) : "";
  if (!config_.item_cost) return cond;
  return cond + (cond.empty() ? "" : "\n") + GetPriceText(config_.item_cost(layer, boss));
}

std::string BossField::GetMonsterName(int layer, int boss) const {
  return Boss::GetMosterCfg(BossLayers::GetMonster(GetBoss(layer, boss)))["name"].Str();
}

std::string BossField::GetSceneName(int layer, int boss) const {
  const std::vector<int> scenes = BossLayers::GetScenes(GetLayer(layer), GetBoss(layer, boss));
  if (scenes.empty()) return "";
  return ConfigManager::Instance->GetSceneConfig(scenes[0])["name"].Str();
}

std::string BossField::GetLink(int layer, int boss) const {
  // Gives "3;2" for boss 2 of layer 3, and "3" if no boss is named.
  const std::string place = std::to_string(layer) + (boss ? ";" + std::to_string(boss) : "");
  return Format("{viewLink;%s;%s;%s}", {config_.page, L("Boss.Tip16"), place});
}

std::string BossField::GetNotice(int layer, int boss, bool links_boss) const {
  return L("Boss.Tip14",
           {GetMonsterName(layer, boss), GetSceneName(layer, boss), GetLink(layer, links_boss ? boss : 0)});
}

Value BossField::GetLayers(const Layers& which) const {
  Value layers = Value::NewTable();
  for (int layer : which) {
    // The name comes from the layer's own row, but bosses and drops from the row that boss_row may
    // put in its place.
    const Value row = GetLayer(layer), stock = GetBossRow(row);
    Value bosses = Value::NewTable();
    for (const Value& boss : BossLayers::GetBosses(stock))
      bosses.Push({{"index", bosses.Count() + 1},
                   {"bossId", BossLayers::GetMonster(boss)},
                   {"showDrop", BossLayers::GetDrops(stock, boss)},
                   {"cfg", boss}});
    // trueIndex keeps the number in the table, which differs from the place in this list: if
    // layers 2 to 4 show, the first entry has 2.
    layers.Push({{"trueIndex", layer},
                 {"name", config_.name ? config_.name(layer) : row["layerName"].Str()},
                 {"child", bosses}});
  }
  return layers;
}

std::pair<int, int> BossField::GetFirst() const {
  const Layers shown = GetShown();
  if (shown.empty()) return {1, 1};
  // Starts with the first one shown, which stays if the role can enter none. In the loop the last
  // match wins, so the layers must be in ascending order.
  int layer = shown.front();
  for (int one : shown)
    if (CanEnter(one)) layer = one;
  return {layer, GetFirstBoss(layer)};
}

int BossField::GetFirstBoss(int layer) const {
  for (int boss = 1, count = int(GetBosses(layer).Count()); boss <= count; ++boss)
    if (IsAlive(layer, boss)) return boss;
  return 1;
}

Value BossField::GetSceneBosses(int scene_id, int fuben_id) const {
  Value found = Value::NewTable();
  for (int layer = 1; layer <= GetCount(); ++layer) {
    const Value row = GetLayer(layer);
    int place = 0;
    for (const Value& boss : GetBosses(layer)) {
      ++place;
      if (!IsAt(scene_id, fuben_id, row, boss)) continue;
      const int monster = BossLayers::GetMonster(boss);
      const double left = GetLeft(layer, place);
      // For an unknown time endTime is infinite, so the row carries a text in "rests" instead.
      const bool has_time = config_.shows_time && left != HUGE_VAL;
      found.Push({{"nBossId", monster},
                  {"freshPos", BossLayers::GetPlace(boss)},
                  {"endTime", GetServerTime() + left},
                  {"rests", has_time ? Value() : Value(L("Boss.Rests"))},
                  {"layer", layer},
                  {"index", place},
                  {"can_revive", CanRevive(layer, place)}});
    }
  }
  return found;
}

Value BossField::FindHere(int monster) const {
  // If a monster stands in the scene more than once, the first row in table order counts.
  for (const Value& boss : GetSceneBosses(SceneApi::GetSceneId()))
    if (boss["nBossId"] == monster) return boss;
  return {};
}

double BossField::GetLeftOf(int monster) const {
  const Value boss = FindHere(monster);
  // A monster that isn't here gives 0, the same as a living one; callers that must tell them apart
  // need FindHere.
  return boss ? GetLeft(int(boss["layer"].Int()), int(boss["index"].Int())) : 0;
}

// Opens the panel in place of the tasks at the left of the main interface, and closes all other windows, also after a change of the layer.
bool BossField::OpenPanel() {
  const int scene_id = SceneApi::GetSceneId();
  if (config_.panel.empty()) return false;
  const Value here = GetSceneBosses(scene_id);
  // AtScene searches all fields, which takes long.
  if ((here.Empty() && !HasScene(scene_id)) || AtScene(scene_id) != this) return false;
  // Rows count from 1, so this asks for the layer of the first boss found here.
  if (!here.Empty() && config_.ask) config_.ask(int(here[1]["layer"].Int()));
  CommonCtrl::Instance->inSpec = true;
  Fire(MainUIEventType::UPDATE_LEFT_STATE);
  // Comes before the panel is opened, which would otherwise be closed along with the rest.
  ViewManager::Instance->CloseAllView();
  OpenViewByDef(config_.panel);
  return true;
}
