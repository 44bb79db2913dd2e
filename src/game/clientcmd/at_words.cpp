// Commands of the command line. Features add more.
#include "core/game_math.h"
#include "core/platform_adapter.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "game/ad/api.h"
#include "game/chat/api.h"
#include "game/clientcmd/api.h"
#include "game/fight/api.h"
#include "game/guide/api.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/popup/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"
#include "net/game_net.h"
#include "net/messages/system_26.h"
#include "ui/api.h"
#include "ui/runtime/time_ctrl.h"

namespace {

using Arguments = DevWords::Arguments;

// Scene::Instance may be null, so it is tested before the role is asked for. Commands get a
// reference and need no check of their own: without a role the ScriptError ends the command at
// this call, and whatever the command did before it stays done.
MainRole& GetRole() {
  MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr;
  if (!role) throw ScriptError("there is no role in the scene");
  return *role;
}

// Like a change from the server.
void SetRoleAttr(int key, double value) {
  // Has to be read before SetMainRoleAttr and SetAttr, since OnChangeAttr takes the new and the
  // old value side by side.
  const int64_t old_value = RoleData::Instance->GetAttr(key);
  // When the scene doesn't take the value, it is just stored in RoleData and OnChangeAttr isn't
  // called.
  if (!SceneApi::SetMainRoleAttr(key, value)) return RoleData::Instance->SetAttr(key, value);
  RoleData::Instance->OnChangeAttr(key, value, old_value);
}

// The level ends up in 1..1000 and the circle in 0..100, both whole: "@lev 5000 2.7" gives level
// 1000 and circle 2. The present circle is read first and serves as the default, so that "@lev 80"
// sets it to what it already was.
void SetLevel(const Arguments& a) {
  constexpr double kMostLevel = 1000, kMostCircle = 100;
  if (!a.HasNum(1)) return;
  const int circle = RoleData::Instance->GetRoleCircle();
  SetRoleAttr(OBJ_ATTR::CREATURE_LEVEL, std::floor(std::max(1., a.Num(1, 1, kMostLevel))));
  SetRoleAttr(OBJ_ATTR::ACTOR_CIRCLE, std::floor(std::max(0., a.Num(2, circle, kMostCircle))));
}

// Cuts the number to 0..65535, the range of uint16_t, and drops fractions: -5 becomes 0 and 70000
// becomes 65535.
int GetEffect(const Arguments& a, size_t place, int otherwise = 0) {
  return int(std::max(0., a.Num(place, otherwise, UINT16_MAX)));
}

// Reads the words in pairs, an effect and its place. "@effect2 12 0 34" adds 12 at the feet,
// because the word after it is "0", and 34 as a plain Continue effect, because Text(4) finds no
// word and returns "".
bool ShowEffects(const Arguments& a) {
  MainRole& role = GetRole();
  role.RemoveAllEffect();
  for (size_t i = 1; i <= a.words.size(); i += 2)
    role.AddEffect(GetEffect(a, i, 3), a.Text(i + 1) == "0" ? EffectType::FootContinue : EffectType::Continue,
                   3);
  // Without words the old effects are gone all the same, but the false passes the line on to the
  // server.
  return !a.words.empty();
}

// Fills the message that SetOpenServerDays takes. It carries both days and both times at once, so
// what a command doesn't change must be copied from OtherData: the times here, the other day by
// the caller.
void SetDays(int open_day, int merged_day) {
  const auto& other = *OtherData::Instance;
  SCOpenServerDays days;
  days.open_server_day = open_day;
  days.combined_server_day = merged_day;
  days.combined_server_time = uint32_t(other.GetCombindTime());
  days.open_server_time = uint32_t(other.GetOpenServerTime());
  OtherData::Instance->SetOpenServerDays(days);
}
// First word as a whole number in 0..10000, or 0 if there is none. "@combinecount" uses it too and
// lowers the limit to 100.
int GetDay(const Arguments& a) { return int(std::max(0., a.Num(1, 0, 10000))); }

// Needs the year at least. Each part left out takes its least value, so "@servertime 2030 5" means
// 1 May 2030, 00:00.
void SetTime(const Arguments& a) {
  if (!a.HasNum(1)) return;
  const auto part = [&](size_t place, int least, int most) {
    // Clamped as double, before the conversion, so that the int is in range whatever was typed.
    return int(std::clamp(a.Num(place, least), double(least), double(most)));
  };
  TimeCtrl::Instance->SetServerTime(TimeUtil::GetTime({.year = part(1, 1971, 2100),
                                                       .month = part(2, 1, 12),
                                                       .day = part(3, 1, 31),
                                                       .hour = part(4, 0, 23),
                                                       .min = part(5, 0, 59)}));
}

// Without a number it tells the present server time. The result goes both to the log and to the
// chat.
void TellDate(const Arguments& a) {
  // Num stops at 1e6 by default, which in seconds is less than twelve days, so a date needs a
  // limit of its own.
  constexpr double kMost = 4102444800;  // 2100
  const auto date = TimeUtil::GetCalendar(std::max(0., a.Num(1, GetServerTime(), kMost)));
  const std::string text =
      Format("%d/%02d/%02d %02d:%02d:%02d", {date.year, date.month, date.day, date.hour, date.min, date.sec});
  Print(text);
  Chat::AddSystemMsg("当前时间 " + text);
}

// Takes the first entry in the list's own order, not the nearest one, and does nothing if the list
// is empty.
void SelectGather() {
  const auto all = Scene::Instance->GetGatherList();
  if (!all.empty()) Object::Fire(ObjectEventType::BE_SELECT, all[0], "scene");
}

// Lives as long as the role is to wander; Wander stops the walk by deleting this object. A timer
// picks a new goal each time, x in 13..26 and y in 13..24, and asks GetRole anew instead of
// keeping a reference to a role that may be gone by then.
class Walk : public Object {
 public:
  void Init() override {
    Object::Init();
    AddRunQuest([] { GetRole().DoMoveByPos({GameMath::Rand(13, 26), GameMath::Rand(13, 24)}); }, 2);
  }
};

// Starts or stops walking to and fro.
void Wander() {
  // The engine keeps this one pointer between calls, which makes "@move" a switch. It is weak and
  // doesn't own the walk, and Release gives up the ownership that would otherwise delete the new
  // object at the end of the statement.
  auto& walk = Engine::Get<Weak<Walk>>();
  if (walk)
    walk->DeleteMe();
  else
    walk = GetRole().New<Walk>().Release();
}

// Only inside the client's data folder.
void RemoveFile(const Arguments& a) {
  // An empty name would mean the data folder itself, so it is refused before IsInside checks the
  // rest. The whole text is the name, which lets it contain blanks.
  const std::string folder = UtilEx::getDataPath();
  if (!a.text.empty() && IsInside(folder, a.text)) UtilEx::removeFile(folder + a.text);
}

// A name without a definition is ignored, so callers can pass on what was typed.
void OpenWindow(const std::string& window) {
  if (GetDefByStr(window)) Feature::OpenViewByDef(window);
}

// Constructing this object adds the words to the table. DevWords::All creates the table on first
// use, so the order in which files are initialized doesn't matter. A call that returns nothing
// counts as done: "@lev" without a number has no effect, yet the line isn't sent to the server.
// ShowEffects is the one here that can return false.
const DevWords at_words{
    DevWords::At,
    {{"@ft", "VALUE floats over the role",
      [](const Arguments& a) {
        if (!a.HasNum(1)) return;
        const Point at = GetRole().GetRealPos();
        // The first number is an int64_t and may go up to 1e12. The second is an int, so it keeps
        // Num's default limit of 1e6.
        FightApi::OnChangeHp(at.x, at.y + GetRole().GetFixedHeight(), int64_t(a.Num(1, 0, 1e12)),
                             int(a.Num(1)), true);
      }},
     {"@lev", "LEVEL [circle]", &SetLevel},
     {"@effect", "EFFECT that bursts on the role",
      [](const Arguments& a) {
        if (a.HasNum(1)) GetRole().AddEffect(GetEffect(a, 1), EffectType::Explode);
      }},
     {"@effect2", "[EFFECT [0: at its feet]]... in place of all that it has", &ShowEffects},
     {"@effui", "EFFECT in the middle of the screen",
      [](const Arguments& a) {
        if (a.HasNum(1)) RenderUnit::PlayEffectOnceNew(GetEffect(a, 1));
      }},
     {"@attr", "ATTRIBUTE of the role",
      [](const Arguments& a) { Print("主角属性: ", RoleData::Instance->GetAttr(int(a.Num(1)))); }},
     {"@bar", "HEIGHT [side] of the status bar",
      [](const Arguments& a) {
        if (!a.HasNum(1)) return;
        // Both globals are set before AdapterStatusBar is called to apply them. Without a second
        // word the side is false.
        STATUS_BAR_HEIGHT = int(std::clamp(a.Num(1), 0., 500.));
        STATUS_BAR_DIR = a.Num(2) != 0;
        GlobalFuncApi::AdapterStatusBar(STATUS_BAR_DIR);
      }},
     {"@crv", "makes all closed windows anew", [] { ViewManager::Instance->CheckAllRequireList(); }},
     {"@rwl", "forgets who has logged in here",
      [] { PlatformAdapter::SaveShareValue("win_logined_roles", ""); }},
     {"@cro", "as if on the server that all share, or back",
      [] {
        IS_ON_CROSSSERVER = !IS_ON_CROSSSERVER;
        // Conditions may depend on the flag just switched, so they are all checked again.
        GameCondMgr::Instance->CheckAllCond();
      }},
     {"@cut", "ends the link to the game server", [] { GameNet::Instance->DisconnectGameServer(); }},
     {"@guide", "GUIDE for beginners",
      [](const Arguments& a) {
        if (a.HasNum(1)) Guide::Start(int(a.Num(1)));
      }},
     {"@open", "WINDOW, whatever conditions say",
      [](const Arguments& a) {
        // Must be set before the window is opened. The command leaves it on afterwards.
        GameCondMgr::Instance->IgnoreCond = true;
        OpenWindow(a.Text(1));
      }},
     {"@close", "WINDOW",
      [](const Arguments& a) {
        if (ViewDef* def = GetDefByStr(a.Text(1))) Feature::CloseViewByDef(def);
      }},
     {"@fall", "picks up what lies near", [] { SceneApi::PickAllItemByFly(); }},
     {"@skillc", "raises the skills of the combo",
      [] {
        for (int skill : SkillApi::GetConnectSkillSub()) SkillApi::SendLevelupSkill(skill);
      }},
     {"@gath", "selects what can be gathered", &SelectGather},
     {"@bcd", "SECONDS are counted down",
      [](const Arguments& a) {
        // At most 86400 seconds, one day.
        if (a.HasNum(1))
          Object::Fire(OtherEventType::MAINUI_SHOW_COUNTDOWN, int(std::clamp(a.Num(1), 0., 86400.)));
      }},
     {"@openday", "[DAY] of the server",
      [](const Arguments& a) { SetDays(GetDay(a), OtherData::Instance->GetCombineDays()); }},
     {"@combine", "[DAY] since it was merged",
      [](const Arguments& a) { SetDays(OtherData::Instance->GetOpenServerDays(), GetDay(a)); }},
     {"@combinecount", "[TIMES] that it was merged",
      [](const Arguments& a) { OtherData::Instance->SetCombindCount(std::min(GetDay(a), 100)); }},
     {"@servertime", "YEAR MONTH DAY HOUR MINUTE", &SetTime},
     {"@date", "[TIME] as a date", &TellDate},
     {"@showwin", "WINDOW [id] that it is about",
      [](const Arguments& a) {
        OpenWindow(a.Text(1));
        // The id is passed on only if a second word was typed; with the window's name alone, def
        // stays null. The window is opened first, so that the flush with the id finds it.
        ViewDef* def = a.words.size() > 1 ? GetDefByStr(a.Text(1)) : nullptr;
        if (def) Feature::FlushViewByDef(def, 0, "param", {{"id", a.Text(2)}});
      }},
     {"@sysopen", "FUNCTION has opened",
      [](const Arguments& a) {
        if (!a.Text(1).empty()) PopupApi::DelayShowSpecial(a.Text(1));
      }},
     {"@ios", "[TYPE] of the recharge, as on other devices",
      [](const Arguments& a) {
        // Switches between 2 and 0; any value other than 2 becomes 2. SendRechargeType comes last,
        // after both globals have their new values.
        CHARGE_SHOW_TYPE = CHARGE_SHOW_TYPE == 2 ? 0 : 2;
        CHARGE_DIFFERENT_TYPE = int(a.Num(1));
        Misc2::SendRechargeType();
      }},
     {"@token", "prices in tokens, or back",
      [] {
        ChongzhiUseToken = !ChongzhiUseToken;
        // Checks just the conditions of this type, unlike "@cro", which checks them all.
        GameCondMgr::Instance->CheckCondType("OpenToken");
      }},
     {"@spid", "[CHANNEL]", [](const Arguments& a) { SPID = OR_SPID = a.Text(1, "dev"); }},
     {"@rm", "[MONSTER] that the role is changed into; 0: none",
      [](const Arguments& a) {
        // Goes to the role in the scene alone and leaves RoleData as it is, unlike SetRoleAttr.
        // Without a word it uses 10000; negative numbers become 0, which takes the change back.
        SceneApi::SetMainRoleAttr(OBJ_ATTR::ACTOR_MONSTER_ID, std::floor(std::max(0., a.Num(1, 10000))));
      }},
     {"@move", "the role wanders, or stops", &Wander},
     {"@skill", "[EFFECT] around the role",
      [](const Arguments& a) {
        // The effect is placed by tile, hence the logical position and not the real one that "@ft"
        // uses.
        const Tile at = GetRole().GetLogicPos();
        SceneApi::PlaySceneExplodeEffect(int(a.Num(1, 20140)), at.x, at.y);
      }},
     {"@snow", "snow falls",
      [] {
        CommonCtrl::Instance->StartFlyByType(CommonCtrl::Snow1);
        CommonCtrl::Instance->StartFlyByType(CommonCtrl::Snow2);
      }},
     {"@ad", "the bubble of a boss",
      [] {
        Ad::Show(Ad::NationalBoss, {{"name", "国庆首领"}});
      }},
     {"@lowres", "1: roles have few pictures", [](const Arguments& a) { IS_LOW_RES_ROLE = a.Num(1) == 1; }},
     {"@view", "all windows", [] { Feature::OpenViewByDef("AllView"); }},
     {"@rf", "FILE or folder of the client's data is removed", &RemoveFile},
     // Accepted, but without effect.
     {"@fm", "nothing", [] {}},
     {"@ce", "nothing", [] {}},
     {"@ce2", "nothing", [] {}},
     {"@man", "nothing", [] {}},
     {"@pas", "nothing", [] {}},
     {"@shake", "nothing", [] {}},
     {"@qq", "nothing", [] {}},
     {"@qa", "nothing", [] {}}}};

}  // namespace
