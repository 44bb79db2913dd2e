// A board whose squares are the tasks of a day, and a last award for days on which it was cleared.
#include "game/activity/api.h"
#include "game/combine_server/cards/task_path.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

class CSChessCC : public BaseProtocol {
  SINGLETON(CSChessCC)
  void Init() override {
    BaseProtocol::Init();
    path.rows = [] {
      return GetCfg()["allActivity"][Activity::GetSysActivityCurDay(SysActivityType::CSChess)]["questList"];
    };
    Offer::Config config = path.Describe([this](int square) { SendGetAward(OfSquare, square); });
    config.desc = [] { return Cfg("ChessTaskCfg")["desc"].Str(); };
    config.ends = [] { return EventTime::Of(SysActivityType::CSChess); };
    config.views = {"CombineServer#Chess"};
    config.remind = "CombineServerChess";
    squares = New<Offer>(std::move(config));
    last = New<Offer>(Offer::Config{
        .rows =
            [] {
              return Value::List({{{"awards", GetCfg()["EndAwards"]}}});
            },
        .state = [this](int) { return totalIsGet                    ? GOT
                                      : totalFinish >= GetLastDay() ? ABLE
                                                                    : LATER; },
        .claim = [this](int) { SendGetAward(OfAll, 0); },
        .title = [](int) { return L("CombineServer.ChessLast", {GetLastDay()}); },
        .progress =
            [this](int) {
              return Offer::Progress{totalFinish, GetLastDay()};
            },
        .views = {"CombineServer#Chess"},
        .remind = "CombineServerChess"});
  }

 private:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Activity2;
    RegisterProtocol(116, [this](MsgReader& in) {
      constexpr int kCheers = 22;  // the effect
      const int square = in.UChar();
      if (square) {
        path.list.At(square).isGet = true;
        PlayEffectOnceNew(kCheers);
      } else {
        totalIsGet = true;
      }
      totalFinish = in.UChar();
      OnChange();
    });
    RegisterProtocol(117, [this](MsgReader& in) {
      totalFinish = in.UChar();
      for (int count = in.UChar(); count > 0; --count) {
        const int square = in.UChar();
        const int64_t progress = in.UInt();
        path.list.Set(square, {progress, in.UChar() == 1});
      }
      totalIsGet = in.UChar() == 1;
      OnChange();
    });
    RegisterProtocol(118, [this](MsgReader& in) {
      const int square = in.UChar();
      path.list.Set(square, {int64_t(in.UInt()), path.list[square].isGet});
      OnChange();
    });
  }

  enum Kind { OfSquare = 1, OfAll };

  static Value GetCfg() { return CombineRow(Cfg("ChessTaskCfg")["actLists"]); }
  static int64_t GetLastDay() { return Cfg("ChessTaskCfg")["lastDay"].Int(); }
  void SendGetAward(Kind kind, int square) { SendProto(81, Char(kind), Char(square)); }
  void OnChange() {
    squares->OnChange();
    last->OnChange();
  }

  TaskPath path;
  int totalFinish = 0;
  bool totalIsGet = false;
  Own<Offer> squares, last;
};
static const HandlerOf<class CombineServerCtrl, CSChessCC> chess_handler;

class CSChessPage : public TaskPathPage {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 2}}; }
};
VIEW("CombineServer#Chess", CSChessPage);
