#include "game/rank/rank_cc.h"

#include "game/rank/api.h"
#include "ui/handlers.h"

void RankCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Fuben;
  RegisterProtocol(81, ON(OnMy));
  RegisterProtocol(82, ON(OnList));
}

void RankCC::OnMy(MsgReader& in) {
  const int type = in.UChar();
  myRank[type] = std::max(in.Int(), 0);
  Fire(EventUpdateMy);
}

void RankCC::OnList(MsgReader& in) {
  const int type = in.UChar();
  std::vector<PersonPtr> list;
  for (int left = in.UChar(); left > 0; --left) {
    auto who = std::make_shared<RankVo>();
    who->type = type;
    who->role_id = in.UInt();
    who->name = in.Str();
    who->prof = in.UChar();
    who->sex = in.UChar();
    who->value = in.UInt();
    who->level = in.Short();
    who->circle = in.Short();
    who->guild_name = in.Str();
    who->yuanShen = in.UChar();
    in.UInt();  // signs of the desktop client
    list.push_back(who);
    who->rank = int(list.size());
  }
  rankList[type] = std::move(list);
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
