/*
 * Turns an entry of the quest panel into action and into text. DoQuest tells offers, quests and
 * daily tasks apart; for an open quest DoTarget picks a window, a dungeon or monsters by the first
 * target, and DoNpcTarget walks to the NPC. GetPage finds the window of that target for the checks
 * on open windows, tabs and red dots. The Format functions write the panel's texts, and GetLvWay
 * filters configured rows through QuestWay conditions such as those defined here.
 */
#include "game/quest/quest_hlp.h"

#include "game/ad/api.h"
#include "game/bag/bag_data.h"
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/pet/api.h"
#include "game/quest/quest_ctrl.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"
#include "ui/busy.h"
#include "ui/window/scene_opt_view.h"

using enum QuestTarget;

namespace QuestHlp {

namespace {

// Only the first target of a quest counts here. DoTarget and DoMonsterTarget use the result
// without a null check, so DoQuest has to test it before it calls them.
const TaskInfo::Target* GetFirstTarget(const TaskInfo& quest) {
  return quest.targets.empty() ? nullptr : &quest.targets.front();
}

// --- on foot ---

void DoNpcTarget(const TaskInfo& quest) {
  if (QuestCC::Instance->IsAnswered(quest)) return;
  const TaskInfo::Npc& npc = *quest.npc;
  QuestCC::Instance->sent_to_npc = npc.id;
  GuajiCtrl::Instance->MoveToSceneNPC(npc.scene_id, npc.x, npc.y, npc.id, quest.task_id);
}

void DoMonsterTarget(const TaskInfo& quest, bool chosen) {
  constexpr int kSight = 20;  // tiles; auto-battle finds nothing farther away
  const TaskInfo::Target& target = *GetFirstTarget(quest);
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  const int monster_id = target.id;
  // Quest and monster must both match: if another quest wants the same monster, the hunt has to be
  // started again under the new id. A tap by the player goes on even then and selects the nearest
  // monster afresh.
  const bool is_at_it = guaji.GetQuest() == int(quest.task_id) && guaji.IsHunting(monster_id);
  if (is_at_it && !chosen) return;
  const bool is_here = int(target.scene_id) == SceneApi::GetSceneId();
  // A monster in sight is attacked at once. In another scene, or with none within kSight, the role
  // first travels to the coordinates of the target.
  Monster* monster = is_here ? Scene::Instance->SelectMinDisMonster(monster_id, kSight) : nullptr;
  if (!monster)
    return guaji.MoveToSceneMonster(target.scene_id, target.x, target.y, monster_id, quest.task_id);
  Object::Fire(ObjectEventType::BE_SELECT, monster, "task");
  guaji.Hunt(monster_id, quest.task_id);
}

// --- in a window ---

void OpenWays(int task_id) {
  if (GetLvWay(QuestCC::GetQuestExtById(task_id)))
    Feature::OpenFlushByDef("QuestWay", 0, "param", Value::List({task_id}));
}

// QuestViewCfg has one window for a kind of target, or one for each target id.
Value GetTargetView(const TaskInfo::Target& target) {
  // A table means one window per target id. An id that the table lacks gives nil, and then
  // OpenTargetView opens nothing and GetPage returns null.
  const Value view = Cfg("QuestViewCfg")[int(target.target_type)];
  return view.IsTable() ? view[int(target.id)] : view;
}
void OpenTargetView(const TaskInfo::Target& target) {
  if (const Value view = GetTargetView(target)) Feature::OpenViewByDef(view.Str());
}

// The quest must have a target. `chosen` matters for the kinds that only a tap may start, and for
// monsters, where it restarts a running hunt.
void DoTarget(const TaskPtr& quest, bool chosen) {
  const TaskInfo::Target& target = *GetFirstTarget(*quest);
  const int id = target.id;
  switch (GetKind(target)) {
    case KillBoss:
      // Index 0 means that the quest has no boss dungeon, so its window opens instead. With an
      // index, nothing is sent while the role is already in a dungeon.
      if (const int index = QuestCC::GetBossFuBen(quest->task_id).index) {
        if (SceneApi::GetFubenId() <= 0) QuestCC::Instance->SendEnterBossFB(index);
        return;
      }
      return OpenTargetView(target);
    case ActorLevel:
    case PutOnEquip: return OpenWays(quest->task_id);
    case UpLevel:
      // Without a pet there is nothing to level up, so the quest's row of quest_ext is applied
      // again, which can offer the pet through ShowPet.
      if (id == 1 && Pet::pet_level() <= 0) return DoQuestExt(quest);
      return OpenTargetView(target);
    case Complete: {
      constexpr const char* kPoints[] = {"pigPointIndex", "expQuestPointIndex"};
      // The ids start at 1 and the array at 0. The test keeps the index in range; other ids do
      // nothing.
      if (id == 1 || id == 2) GlobalFunc::TransferTo(int(QuestCfg(kPoints[id - 1]).Int()));
      return;
    }
    case UserItem:
      Feature::OpenFlushByDef("Bag#Bag", 0, "tab", {{"kind", BagData::GetItemBagType(id)}});
      return;
    case FinishMCopy: return Feature::OpenFlushByDef("Dungeon", 0, "param", Value::List({id}));
    case KillGradeMonster: {  // for bosses only the player sets out
      if (!chosen) return;
      const Value ext = QuestCC::GetQuestExtById(quest->task_id);
      if (!ext["seachQuality"] || !IsInTable(SceneApi::GetSceneId(), ext["seachScene"]))
        return OpenTargetView(target);
      // The search request is sent if the target names no boss or GoToWildBoss returns false.
      return id && Boss::GoToWildBoss(id) ? void() : Misc::SendFindMonster(true);
    }
    case qtKillPersonBoss:
      if (chosen) Feature::OpenFlushByDef("Boss#WildBoss#Personal", 0, "boss", {{"level", id}});
      return;
    case WeaponWake: {
      const char* lines[] = {"GodWeaponWake", "EpicWake", "MemoryWake"};
      // Each comparison that holds adds 1 to the index: id 5 gives 0, id 6 gives 1 and id 20 gives
      // 2, the last line.
      Feature::OpenViewByDef(lines[(id >= 6) + (id >= 20)]);
      return;
    }
    case ShopBuy:
    case GetLevelAward:
    case ConnectSkillUse: return;
    case EnterGuild:
    case Operation:
    case Achieve:
    case LevelSkill:
    case ConnectSkill:
    case TrainingRoom:
    case qtLearnConSkill:
    case qtPriReaward: return OpenTargetView(target);
    default: DoMonsterTarget(*quest, chosen);
  }
}

// The main quest waits until this side quest is complete.
void StayAt(int task_id) {
  // DoTarget or DoNpcTarget has run before this, so the quest id in GuajiCtrl tells whether the
  // role was sent out for this side quest.
  if (GuajiCtrl::Instance->GetQuest() != task_id) return;  // it is done in a window
  GuajiCtrl::Instance->ResumeQuestWhen([=] {
    // Looks the quest up by id at every check instead of keeping the pointer, so the wait also
    // ends when the quest has left the list.
    const TaskPtr quest = QuestCC::Instance->GetQuestInfo(task_id);
    return !quest || quest->task_state == QuestState::Complete;
  });
}

void DoDaily(const Value& task) {
  if (QuestDailyCC::IsDone(task)) return QuestDailyCC::Instance->SendGetAward(int(task["id"].Int()));
  GlobalFunc::HandleLink(task["Link"]);
}

}  // namespace

// A completed main quest doesn't count, as it may still need a walk to its NPC. Of the other
// entries, only a finished daily task does.
bool IsClaimable(const Value& entry) {
  const TaskPtr quest = entry.As<TaskInfo>();
  return quest ? IsSideQuest(*quest) && quest->task_state == QuestState::Complete
               : entry.IsTable() && QuestDailyCC::IsDone(entry);
}

void DoQuest(const Value& entry, bool chosen) {
  const TaskPtr quest = entry.As<TaskInfo>();
  const bool is_side = quest && IsSideQuest(*quest);
  // Side quests are accepted and handed in without stopping the role.
  const bool is_claimed = is_side ? quest->task_state != QuestState::NotComplete : IsClaimable(entry);
  // Read before anything below changes the movement. It is true only for a tap that interrupts a
  // role on its way without just claiming something.
  const bool was_on_way = chosen && !is_claimed && Guaji::GetMoveTask();
  if (chosen && is_claimed) QuestCtrl::Instance->OnClaim();
  // The main quest sets a new course, so the old one is dropped. Side quests, daily tasks and
  // offers only pause it for as long as a window is open.
  if (was_on_way)  // a window may open
    quest && !is_side ? SceneApi::StopMove() : GuajiCtrl::Instance->Pause([] { return IsInWindow(); });
  // Offers end here, before the code that needs a TaskInfo or a daily table. One without a `go`
  // function does nothing.
  if (const auto offer = entry.As<QuestOffer>()) return offer->go ? offer->go() : void();
  if (!quest) return entry.IsTable() ? DoDaily(entry) : void();
  if (chosen && !is_side) QuestCtrl::Instance->GoBack(quest);
  // An open quest with a target goes by that target even if it also has an NPC; the NPC is the
  // goal only when there is no target.
  if (quest->task_state == QuestState::NotComplete) {
    if (GetFirstTarget(*quest))
      DoTarget(quest, chosen);
    else if (quest->npc)
      DoNpcTarget(*quest);
    // Has to follow DoTarget, which may set the quest id that StayAt compares.
    return is_side ? StayAt(quest->task_id) : void();
  }
  if (is_side) return QuestCC::Instance->SendConmitSubQuest(quest->task_id);
  if (chosen) QuestCtrl::Instance->RunExt(quest);  // unless auto-quest has done so
  // A main quest with an NPC is not finished from here: the role is sent to the NPC. Without one
  // the request goes out directly.
  if (quest->npc) return DoNpcTarget(*quest);
  QuestCC::Instance->SendFinishQuest(quest);
}

// Null if the quest isn't done in a window.
static ViewDef* GetPage(const TaskInfo& quest) {
  // Null also results if the quest has no target or its kind has no row in QuestViewCfg. The
  // callers therefore test the page before using it.
  const TaskInfo::Target* target = GetFirstTarget(quest);
  const Value view = target ? GetTargetView(*target) : Value();
  return view ? GetDefByStr(view.Str()) : nullptr;
}

bool IsInItsWindow(const TaskInfo& quest) {
  ViewDef* page = GetPage(quest);
  return page && Feature::IsOpenByDef(page->GetRoot());
}

bool IsOnItsPage(const TaskInfo& quest) {
  ViewDef* page = GetPage(quest);
  return page && Feature::IsOpenByDef(page);
}

Node GetTab(const TaskInfo& quest) {
  ViewDef* page = GetPage(quest);
  // A page that is its own root has no tab to point at, so the result is an empty Node.
  return page && page != page->GetRoot() ? ViewManager::Instance->GetUiNode(page->GetRoot(), page->GetKeys())
                                         : Node();
}

bool HasWay(const TaskInfo& quest) {
  const TaskInfo::Target* target =
      quest.task_state == QuestState::NotComplete ? GetFirstTarget(quest) : nullptr;
  // Three cases: an open quest for monsters or gathering needs the scene of its target; one with
  // any other target needs no scene; without an open target the scene of the NPC counts, if there
  // is one. Scene 0 stands for no place and gives true.
  const bool is_place = target && (GetKind(*target) == KillMonster || GetKind(*target) == Collect);
  const int scene_id = is_place ? int(target->scene_id) : !target && quest.npc ? int(quest.npc->scene_id) : 0;
  return !scene_id || GuajiCtrl::HasWayTo(scene_id);
}

bool HasDot(const TaskInfo& quest) {
  ViewDef* page = GetPage(quest);
  return page && RemindManager::Instance->GetRemindGroup(page->remind_group_name) > 0;
}

bool HasScenePanel() {
  return SceneOptBaseView::FindIf([](const auto* panel) { return panel->IsOpen(); });
}

// Waits for the announcement of new functions and for open windows.
static void ShowPet() {
  constexpr double kAgain = 1;
  // Tested again at each retry, so the wait ends without opening anything if a pet window or a
  // main hero has appeared meanwhile.
  if (Feature::IsOpenByDef("PetOpen") || Feature::IsOpenByDef("PetOpen2") || Scene::Instance->GetMainHero())
    return;
  if (Feature::IsOpenByDef("SysOpen") || IsInWindow())
    QuestCtrl::Instance->AddDelayTimer(&ShowPet, kAgain);
  else
    Feature::OpenViewByDef("PetOpen2");
}

void DoQuestExt(const TaskPtr& quest) {
  const Value ext = quest ? QuestCC::GetQuestExtById(quest->task_id) : Value();
  if (!ext) return;
  const bool is_complete = quest->task_state == QuestState::Complete,
             is_open = quest->task_state == QuestState::NotComplete;
  if (is_open && ext["sendFB"]) QuestCC::Instance->SendQuestFB();
  // Closes the windows before the ads below are shown; the other way round it could close them
  // too.
  if (is_complete && ext["closeWin"]) ViewManager::Instance->CloseAllView();
  if (is_open && ext["isPet"]) ShowPet();
  for (const char* ad : {"acceptAd", "completeAd"})
    if (ext[ad].Int() == 1) Ad::ShowAdNobility();
  if (is_complete && ext["closeExpWayView"]) Feature::CloseViewByDef("QuestWay");
}

// --- texts of the quest panel ---

std::string FormatQuestTitle(const Value& entry) {
  if (const auto offer = entry.As<QuestOffer>()) return offer->title();
  const TaskPtr quest = entry.As<TaskInfo>();
  if (!quest)
    return L("Task.Daily", {entry["name"]}) +
           (QuestDailyCC::IsDone(entry) ? " " + L("Task.State." + std::to_string(int(QuestState::Complete)))
                                        : "");
  const std::string state = "Task.State." + std::to_string(int(quest->task_state));
  // Only the text for Unacceptable takes a value, the level from which the quest can be accepted.
  const bool has_level = quest->task_state == QuestState::Unacceptable;
  return std::string(quest->title) + " " + (has_level ? L(state, {quest->can_accept_level}) : L(state));
}

std::string FormatQuestTarget(const Value& entry) {
  if (const auto offer = entry.As<QuestOffer>()) return offer->target ? offer->target() : "";
  const TaskPtr quest = entry.As<TaskInfo>();
  if (!quest && !entry.IsTable()) return "";
  if (!quest)
    return L("Task.DailyTarget", {entry["desc"], GlobalFunc::GetColorStr(QuestDailyCC::IsDone(entry)),
                                  entry["value"], entry["count"]});
  const TaskInfo::Target* target = GetFirstTarget(*quest);
  if (!target) return quest->npc ? L("Task.Target.Dialog", {quest->npc->name}) : "";
  const int id = target->id;
  const Value now = target->cur_value, goal = target->target_value, name = target->name;
  // The colour depends on whether the goal is reached: 3 of 5 passes false, 5 of 5 and 6 of 5 pass
  // true.
  const Value color = GlobalFunc::GetColorStr(now.Int() >= goal.Int());
  const QuestTarget kind = GetKind(*target);
  // Keys are built from numbers: kind 8 with id 2 gives Task.Target.Type8 and Task.Target.Type8.2.
  // Renumbering QuestTarget would therefore break the texts.
  const std::string text = "Task.Target.Type" + std::to_string(int(kind)),
                    text_of_id = text + "." + std::to_string(id);
  // Values are passed by position, and their order differs between kinds, so a case and its text
  // must be changed together. Kinds not listed get the text for monsters.
  switch (kind) {
    case Collect: return L("Task.Target.Collect", {name, color, now, goal});
    case ActorLevel: return L("Task.Target.Level", {goal, color, now, goal});
    case EnterGuild: return L("Task.Target.JoinGuild");
    case UpLevel:
    case Achieve: return L(text_of_id, {goal});
    case Operation: return L(text_of_id, {color, now, goal});
    case Complete: return L(text_of_id);
    case ShopBuy: return "";
    case UserItem: return L(text, {goal, ItemData::GetItemNameRich(id)});
    case FinishMCopy: return L(text, {goal, Dungeon::GetMaterialListCfg()[id]["fbname"].Str()});
    case GetLevelAward:
    case TrainingRoom: return L(text, {goal});
    case LevelSkill: return L(text, {goal, SkillApi::GetSkillCfg(id)["name"]});
    case ConnectSkill:
    case ConnectSkillUse:
    case qtLearnConSkill: return L(text);
    case qtKillPersonBoss: return L(text, {id, color, now, goal});
    case WeaponWake:
    case qtWakeAwardQuest: return L("Task.Target.Type32", {now, goal});
    case PutOnEquip: return L(text, {goal, id, color, now, goal});
    case qtPriReaward: return L(text_of_id, {now});
    default: return L("Task.Target.Monster", {name, color, now, goal});
  }
}

// --- ways to progress ---

namespace {

// A copy of the row with `fields` set.
Value With(const Value& row, const Value& fields) {
  // Works on a copy, since setting fields in the row itself would change it for later lookups as
  // well.
  Value way = row.Copy();
  for (const auto& [key, value] : fields.Pairs()) way.Set(key, value);
  return way;
}

// Both ends belong to the span, and its indices start at 1: {10, 20} holds 10 and 20 but not 21.
bool Holds(const Value& span, int64_t value) { return value >= span[1].Int() && value <= span[2].Int(); }

const QuestWay below{"lvLess", [](const Value& row, const Value&) {
                       return RoleData::Instance->GetRoleLevel() < row["lvLess"].Int();
                     }};
// Includes the limit, while lvLess excludes it. Two rows with the limit 50 thus take turns: level
// 49 shows the first, level 50 the second, and never both.
const QuestWay above{"lvMore", [](const Value& row, const Value&) {
                       return RoleData::Instance->GetRoleLevel() >= row["lvMore"].Int();
                     }};
const QuestWay merged{"checkCombineCount", [](const Value& row, const Value& ways) {
                        const int merges = OtherData::Instance->GetCombindCount();
                        // Without cCount the default is the current number of merges, so the
                        // comparison holds and cond_def alone decides. With cCount 2 the row shows
                        // only after exactly two merges.
                        return ways["cCount"].Int(merges) == merges &&
                               GameCondMgr::Instance->Holds(row["cond_def"]);
                      }};
const QuestWay cond{
    "cond_def", [](const Value& row, const Value&) { return GameCondMgr::Instance->Holds(row["cond_def"]); }};

// The first of these fields that the row has decides whether it shows. None: it has none of them.
std::optional<bool> IsWayOpen(const Value& row, const Value& ways) {
  // The order matters, as later fields are not tested: a row with lvLess and cond_def goes by its
  // level alone. checkCombineCount stands before cond_def because its condition tests both. A
  // field without a registered QuestWay is passed over.
  for (const char* field :
       {"isPig", "isExpQuest", "isEquipGift", "isOpenServerGift", "isPray", "lvLess", "lvMore", "equipGift",
        "isDirectPurchase", "checkCombineCount", "cond_def", "index", "isVipBuy"})
    if (row[field])
      if (const auto way = QuestWay::All().find(field); way != QuestWay::All().end())
        return way->second(row, ways);
  return {};
}

void AddWays(const Value& row, const Value& ways, Value& list) {
  if (const auto is_open = IsWayOpen(row, ways)) {
    if (*is_open) list.Push(row);
  } else if (row["range"]) {  // one for each range of rebirths
    // Matching spans are laid over each other, and later ones win, so overlapping ranges still
    // give a single row. If none matches, the row is left out.
    Value fields;
    for (const Value& span : QuestCfg("other_way_range")[row["range"]]["lvRange"])
      if (Holds(span["circle"], RoleData::Instance->GetRoleCircle()))
        fields = With(fields ? fields : row, span);
    if (fields) list.Push(fields);
  } else if (row["rangeList"]) {  // several for each range of levels
    // Unlike above, each entry in the list of a matching span becomes a row of its own, with the
    // fields of the base row filled in.
    for (const Value& span : QuestCfg("other_way_range_list")[row["rangeList"]]["lvRange"])
      if (Holds(span["lv"], RoleData::Instance->GetRoleLevel()))
        for (const Value& fields : span["list"]) list.Push(With(row, fields));
  } else {
    list.Push(row);
  }
}

}  // namespace

Value GetLvWay(const Value& record, const Value& extra) {
  if (!record["lvIndex"]) return {};
  // `extra` is laid over a copy of the record, which is how cCount reaches the condition for
  // merges. lvIndex must be in the record itself, as it is tested before this.
  const Value ways = extra ? With(record, extra) : record;
  Value all = Value::NewTable(), list = Value::NewTable();
  for (const Value& index : ways["lvIndex"])
    if (const Value row = QuestCfg("quest_lv_way")[index]) AddWays(row, ways, all);
  // Windows that aren't built are left out.
  for (const Value& way : all) {
    const ViewKey window(way["viewLink"].Str());
    // A way without a link stays, as it needs no window. One with a link stays only if the link
    // can be resolved and the module of its root window is registered.
    if (!way["viewLink"] || (window && ViewClass::Has(window->GetRoot()->mod_path))) list.Push(way);
  }
  return list;
}

}  // namespace QuestHlp

// A list given by the caller takes precedence; `way` is only used to look up a row of other_way
// when there is none.
static Value GetOtherWay(int way, const Value& list, const Value& extra) {
  return QuestHlp::GetLvWay(list ? list : QuestCfg("other_way")[way], extra);
}
PROVIDE(Quest::GetLvWay, GetOtherWay);
PROVIDE(Quest::IsClaimable, QuestHlp::IsClaimable);
PROVIDE(Quest::FormatQuestTitle, QuestHlp::FormatQuestTitle);
PROVIDE(Quest::FormatQuestTarget, QuestHlp::FormatQuestTarget);
PROVIDE(Quest::DoQuest, QuestHlp::DoQuest);
