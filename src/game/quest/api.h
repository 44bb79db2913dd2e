// What other features ask of quests.
#pragma once
#include "core/port.h"

// What stands in the quest panel, in this order.
enum class QuestType {
  Main = 1,
  Sub = 2,
  NewDailyFinish = 3,  // a daily task whose award waits
  ExpTemp = 4,         // what features offer, while it shouldn't wait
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

// What a feature offers there beside the quests of the server. It says so in its own folder, and fires EventUpdate when
// something of it has changed:
//
//   static const QuestOffer baron{{.type = QuestType::Nobility,
//                                  .can_show = [] { return NobilityCC::Instance->CanShowQuest(); },
//                                  .title = [] { return NobilityCC::Instance->GetQuestCfg()["name"].Str(); },
//                                  .go = [] { OpenViewByDef("Nobility#Baron"); }}};
struct QuestOfferCalls {
  QuestType type;
  std::function<bool()> can_show;
  std::function<std::string()> title, target = nullptr;  // with marks
  std::function<void()> go;
  std::function<QuestType()> place = nullptr;  // in the panel, where it isn't always that of its type
};
struct QuestOffer : QuestOfferCalls {
  explicit QuestOffer(QuestOfferCalls calls) : QuestOfferCalls(std::move(calls)) { All().push_back(this); }
  QuestOffer(const QuestOffer&) = delete;
  static std::vector<const QuestOffer*>& All() {
    static std::vector<const QuestOffer*> all;
    return all;
  }
};

// Whether a way to get on shows. Its row has a field for that, and the feature that knows says so in its own folder:
//
//   static const QuestWay blessing{"isPray", [](const Value&, const Value&) { return PrayCC::Instance->ShowIcon(); }};
//
// Of several fields the first in the order of quest_hlp.cpp decides. `ways` is the record whose list the row stands in.
struct QuestWay {
  using Check = std::function<bool(const Value& row, const Value& ways)>;
  QuestWay(const char* field, Check is_open) { All()[field] = std::move(is_open); }
  static std::map<std::string, Check, std::less<>>& All() {
    static std::map<std::string, Check, std::less<>> all;
    return all;
  }
};

// A window that announces at the left side of the screen what the player is working towards. There is room for one: the
// first that is wanted, by `order`. Whoever is wanted no more, or has news, calls Activity::CheckOtherNotice.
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
inline const Event<> EventUpdate{"QuestCC.EventUpdate"};  // what the quest panel lists has changed
inline const Event<> EventUpdateFinishCount{"QuestCC.EventUpdateFinishCount"};
inline const Event<> EventFlagChange{"QuestCC.EventFlagChange"};
inline const Event<> EventShowAward{"QuestCC.EventShowAward"};
inline Port<void()> GoonQuest{
    "QuestCtrl.GoonQuest"};  // a window has closed: what was raised there may count for one
// The main quest has news: it goes on as soon as the player has time, and any activity is over.
inline Port<void()> CheckAutoQuest{"QuestCtrl.CheckAutoQuest"};
// For whom the player has sent to fight somewhere: once this is so it calls again.
inline Port<std::function<bool()>()> NextNews{"QuestCtrl.NextNews"};
inline Port<bool()> IsCalling{"QuestCtrl.IsCalling"};  // it is about to lead the role on
// Of the award for following the public account: -1 before the server has told, 0 it waits, 2 it was claimed.
inline Port<int()> weChatAwardFlag{"QuestCC.weChatAwardFlag"};
inline Port<int()> finishCount{"QuestCC.finishCount"};
inline Port<bool(int fuben_id)> IsQuestBossFuBen{"QuestCC.IsQuestBossFuBen"};
// The ways to get on that stand under an entry of other_way, or in a list, as far as they are open.
inline Port<Value(int way, const Value& list, const Value& extra)> GetLvWay{"QuestHlp.GetLvWay"};
inline Port<void(int64_t npc_obj_id, const std::string& function)> SendNpcTalkReq{"QuestCC.SendNpcTalkReq"};

inline Port<bool()> IsConnectSkillQuest{
    "QuestCC.IsConnectSkillQuest"};  // one asks for another order of the combo

// What the player has to do, the nearest first; each is a record for the calls below. Their texts have marks.
inline Port<Value()> GetShowQuest{"QuestCC.GetShowQuest"};
inline Port<Value()> GetFirstMainQuest{"QuestCC.GetFirstMainQuest"};  // nothing: there is none
inline Port<bool()> GetFirstMainQuestIsComplete{"QuestCC.GetFirstMainQuestIsComplete"};
// The main one, when it wants bosses of the scene where the role is; else 0.
inline Port<int()> GetBossQuest{"QuestCC.GetBossQuest"};
// The dungeon that the quest leads into: {bossSay, showSkillGuide, showPetAd, showChargeAd}; nothing: into none.
inline Port<Value(const Value& quest)> GetBossFuBenCfg{"QuestCC.IsBossFuBenQuest"};
inline Port<Value()> GetCurQuestExt{
    "QuestCC.GetCurQuestExt"};  // what the main quest changes elsewhere, by name
inline Port<bool(const Value& quest)> IsClaimable{
    "QuestHlp.IsClaimable"};  // a press fetches what it is worth
inline Port<std::string(const Value& quest)> FormatQuestTitle{"QuestHlp.FormatQuestTitle"};
inline Port<std::string(const Value& quest)> FormatQuestTarget{"QuestHlp.FormatQuestTarget"};
inline Port<void(const Value& quest, bool chosen)> DoQuest{"QuestHlp.DoQuest"};  // chosen by the player
// Lines of a talk, one after the other, with those who speak them; `end` is called after the last one.
inline Port<void(int plot, Fn<void()> end)> ShowPlot{"QuestCtrl.ShowPlot"};
}  // namespace Quest
