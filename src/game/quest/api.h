#pragma once
#include "core/port.h"

// The entries of the quest panel, in display order.
enum class QuestType {
  Main = 1,
  Sub = 2,
  NewDailyFinish = 3,  // a finished daily task, reward not yet claimed
  ExpTemp = 4,         // urgent offers of features
  FengShenTemp = 5,
  DungeonTemp = 6,
  Vip = 10,
  Nobility = 11,
  Inner = 12,
  Pig = 13,
  Exp = 14,
  FengShen = 15,
  Cabinet = 16,
  Mining = 17,
  Dungeon = 18,
  Escort = 19,
  NewDaily = 100
};

// An entry that a feature adds to the quest panel. Define it in the feature's own folder, and fire EventUpdate when it has changed:
//
//   static const QuestOffer baron{{.type = QuestType::Nobility,
//                                  .can_show = [] { return NobilityCC::Instance->CanShowQuest(); },
//                                  .title = [] { return NobilityCC::Instance->GetQuestCfg()["name"].Str(); },
//                                  .go = [] { OpenViewByDef("Nobility#Baron"); }}};
struct QuestOfferCalls {
  QuestType type;
  std::function<bool()> can_show;
  std::function<std::string()> title, target = nullptr;  // rich text
  std::function<void()> go;
  std::function<QuestType()> place = nullptr;  // position in the panel, if it isn't `type`
};
struct QuestOffer : QuestOfferCalls {
  explicit QuestOffer(QuestOfferCalls calls) : QuestOfferCalls(std::move(calls)) { All().push_back(this); }
  QuestOffer(const QuestOffer&) = delete;
  static std::vector<const QuestOffer*>& All() {
    static std::vector<const QuestOffer*> all;
    return all;
  }
};

// Decides whether a row of quest_lv_way is shown, a way to progress. `field` is the field that the row needs for this check:
//
//   static const QuestWay blessing{"isPray", [](const Value&, const Value&) { return PrayCC::Instance->ShowIcon(); }};
//
// If a row has several of these fields, the first in the order of quest_hlp.cpp decides. `ways` is the record whose lvIndex lists the row.
struct QuestWay {
  using Check = std::function<bool(const Value& row, const Value& ways)>;
  QuestWay(const char* field, Check is_open) { All()[field] = std::move(is_open); }
  static std::map<std::string, Check, std::less<>>& All() {
    static std::map<std::string, Check, std::less<>> all;
    return all;
  }
};

// A notice at the left edge of the screen about something that the player is working towards. Only one is shown, the wanted one with the
// lowest `order`. Call Activity::CheckOtherNotice when `check` or the content has changed.
struct LeftNotice {
  LeftNotice(int order, const char* view, std::function<bool()> check)
      : window(view), is_wanted(std::move(check)) {
    All().emplace(order, this);
  }
  LeftNotice(const LeftNotice&) = delete;
  static std::multimap<int, const LeftNotice*>& All() {
    static std::multimap<int, const LeftNotice*> all;
    return all;
  }
  const char* window;
  std::function<bool()> is_wanted;
};

namespace Quest {
inline const Event<> EventUpdate{"QuestCC.EventUpdate"};  // the entries of the quest panel have changed
inline const Event<> EventUpdateFinishCount{"QuestCC.EventUpdateFinishCount"};
inline const Event<> EventFlagChange{"QuestCC.EventFlagChange"};  // weChatAwardFlag has changed
// A large window was closed: upgrades made there may count for a quest.
inline Port<void()> GoonQuest{"QuestCtrl.GoonQuest"};
// The main quest has changed: auto-quest continues it once the player is free and no activity runs.
inline Port<void()> CheckAutoQuest{"QuestCtrl.CheckAutoQuest"};
// For Guaji::ResumeQuestWhen: a function that returns true once the main quest has changed and can continue.
inline Port<std::function<bool()>()> NextChange{"QuestCtrl.NextChange"};
inline Port<bool()> IsAboutToMove{"QuestCtrl.IsAboutToMove"};  // auto-quest is about to move the role
// The reward for following the public account: -1 unknown yet, 0 claimable, 2 claimed.
inline Port<int()> weChatAwardFlag{"QuestCC.weChatAwardFlag"};
inline Port<int()> finishCount{"QuestCC.finishCount"};  // finished quests
inline Port<bool(int fuben_id)> IsQuestBossFuBen{"QuestCC.IsQuestBossFuBen"};
// The open ways to progress, from `list` or else from row `way` of other_way.
inline Port<Value(int way, const Value& list, const Value& extra)> GetLvWay{"QuestHlp.GetLvWay"};
inline Port<void(int64_t npc_obj_id, const std::string& function)> SendNpcTalkReq{"QuestCC.SendNpcTalkReq"};

inline Port<bool()> IsConnectSkillQuest{"QuestCC.IsConnectSkillQuest"};  // a quest asks to reorder the combo

// The entries of the quest panel in display order, each a record for the calls below.
inline Port<Value()> GetShowQuest{"QuestCC.GetShowQuest"};
inline Port<Value()> GetFirstMainQuest{"QuestCC.GetFirstMainQuest"};  // nil if there is none
inline Port<bool()> GetFirstMainQuestIsComplete{"QuestCC.GetFirstMainQuestIsComplete"};
inline Port<bool()> LacksRoom{"QuestCC.LacksRoom"};  // the main quest waits, as its reward doesn't fit into the bag
// The main quest's id if its bosses are in this scene, else 0.
inline Port<int()> GetBossQuest{"QuestCC.GetBossQuest"};
// The quest's dungeon, {bossSay, showSkillGuide, showPetAd, showChargeAd}; nil if it has none.
inline Port<Value(const Value& quest)> GetBossFuBenCfg{"QuestCC.IsBossFuBenQuest"};
inline Port<Value()> GetCurQuestExt{"QuestCC.GetCurQuestExt"};  // the main quest's row of quest_ext
inline Port<bool(const Value& quest)> IsClaimable{"QuestHlp.IsClaimable"};  // a tap claims its reward
inline Port<std::string(const Value& quest)> FormatQuestTitle{"QuestHlp.FormatQuestTitle"};
inline Port<std::string(const Value& quest)> FormatQuestTarget{"QuestHlp.FormatQuestTarget"};
inline Port<void(const Value& quest, bool chosen)> DoQuest{"QuestHlp.DoQuest"};  // `chosen`: by a tap
// Shows a story dialog, a row of PlotCfg; `end` is called after its last line.
inline Port<void(int plot, Fn<void()> end)> ShowPlot{"QuestCtrl.ShowPlot"};
}  // namespace Quest
