/*
 * Asks the server for rankings and keeps its latest answers, one list and one own place for each
 * ranking type. A request returns at once; its answer comes later as a message, which replaces the
 * stored data and then fires an event, so listeners read new values from the getters. Until then a
 * getter finds place 0 or an empty list.
 */
#include "game/rank/rank_cc.h"

#include "game/rank/api.h"
#include "net/messages/system_26.h"
#include "ui/handlers.h"

void RankCC::RegisterAllProtocols() {
  RegisterProtocol(RankCmd::kMine, [this](int type, int place) {
    // Negative places become 0, so readers need to test for 0 alone.
    myRank_[type] = std::max(place, 0);
    Fire(EventUpdateMy);
  });
  RegisterProtocol(RankCmd::kList, ON(OnList));
}

void RankCC::SendQueryMy(int type) {
  CSMyselfRankingListDataReq request;
  request.rankinglist_type = type;
  request.EncodeAndSend();
}

void RankCC::OnList(int type, const List<RankCmd::Entry>& entries) {
  std::vector<PersonPtr> list;
  for (const RankCmd::Entry& entry : entries) {
    auto who = std::make_shared<RankVo>();
    who->type = type;
    who->role_id = entry.role_id;
    who->name = entry.name;
    who->prof = entry.prof;
    who->sex = entry.sex;
    who->value = entry.value;
    who->level = entry.level;
    who->circle = entry.circle;
    who->guild_name = entry.guild;
    who->yuanShen = entry.spirit;
    list.push_back(who);
    // Set after the push, so the first entry gets place 1, not 0.
    who->rank = int(list.size());
  }
  rankList_[type] = std::move(list);
  Fire(EventUpdateRank);
}

Value RankCC::GetFirst(int type) {
  Value list = Value::NewTable();
  for (const PersonPtr& who : GetRank(type))
    list.Push({{"name", who->name},
               {"prof", who->BaseProf()},
               {"sex", who->sex},
               {"value", static_cast<const RankVo&>(*who).value}});
  return list;
}

PROVIDE(RankApi::Query, RankCC::Query);
PROVIDE(RankApi::GetFirst, RankCC::GetFirst);
PROVIDE(RankApi::GetMyRank, RankCC::GetMyRank);

class RankCtrl : public HandlersCtrl<RankCtrl, RankCC> {
  SINGLETON(RankCtrl)
};
MODULE(RankCtrl);
