// A board whose squares are the tasks of the day, and a last award for clearing it on several days.
#include "game/activity/api.h"
#include "game/combine_server/cards/commands.h"
#include "game/combine_server/cards/task_path.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

// path_ holds the progress of the squares, and two offers show it: squares_ with a row for each
// task of the day, last_ with the single award for cleared boards. Both belong to the same view
// and reminder. Claims are sent to the server, and the state changes with its answer.
class CSChessCC : public BaseProtocol {
  SINGLETON(CSChessCC)
  void Init() override {
    BaseProtocol::Init();
    // Looked up at each call, so the squares follow the current day of the activity. GetText uses
    // the same rows, which keeps texts and awards in step.
    path_.rows = [] {
      return GetCfg()["allActivity"][Activity::GetSysActivityCurDay(SysActivityType::CSChess)]["questList"];
    };
    // Describe supplies the base of the offer and gets the action for claiming a square. The
    // fields below complete it before it is moved into squares_, after which `config` must not be
    // used.
    Offer::Config config = path_.Describe([this](int square) { SendGetAward(OfSquare, square); });
    config.title = ON(GetText);
    config.desc = [] { return Cfg("ChessTaskCfg")["desc"].Str(); };
    config.ends = [] { return EventTime::Of(SysActivityType::CSChess); };
    config.views = {"CombineServer#Chess"};
    config.remind = "CombineServerChess";
    squares_ = New<Offer>(std::move(config));
    // In `state`, the claimed flag comes first, since enough cleared boards remain counted after
    // the claim.
    last_ = New<Offer>(Offer::Config{
        .rows =
            [] {
              return Value::List({{{"awards", GetCfg()["EndAwards"]}}});
            },
        .state = [this](int) { return totalIsGet_                    ? GOT
                                      : totalFinish_ >= GetLastDay() ? ABLE
                                                                     : LATER; },
        .claim = [this](int) { SendGetAward(OfAll, 0); },
        .title = [this](int) { return Format(Cfg("ChessTaskCfg")["endDesc"].Str(), {totalFinish_}); },
        .progress =
            [this](int) {
              return Offer::Progress{totalFinish_, GetLastDay()};
            },
        .views = {"CombineServer#Chess"},
        .remind = "CombineServerChess"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineCardsCmd::kSquareClaimed, [this](int square, int boards) {
      constexpr int kCheers = 22;  // the effect
      // Square 0 stands for the last award, which has no square to mark and plays no effect here.
      // The number of boards is taken over in both cases.
      if (square) {
        path_.list.At(square).isGet = true;
        PlayEffectOnceNew(kCheers);
      } else {
        totalIsGet_ = true;
      }
      totalFinish_ = boards;
      OnChange();
    });
    RegisterProtocol(CombineCardsCmd::kSquares,
                     [this](int boards, const List<CombineCardsCmd::Square>& all, bool is_claimed) {
                       totalFinish_ = boards;
                       // Sets just the squares in the message; a square that is not listed keeps
                       // what it had.
                       for (const auto& [square, progress, is_got] : all)
                         path_.list.Set(square, {progress, is_got});
                       totalIsGet_ = is_claimed;
                       OnChange();
                     });
    RegisterProtocol(CombineCardsCmd::kSquare, [this](int square, int64_t progress) {
      // This message carries progress alone, so the claimed flag is read back and kept. Setting
      // the progress by itself would make a claimed square claimable again.
      path_.list.Set(square, {progress, path_.list[square].isGet});
      OnChange();
    });
  }

  // The values 1 and 2 go to the server in kClaimSquare, so their order must stay.
  enum Kind { OfSquare = 1, OfAll };

  static Value GetCfg() { return CombineRow(Cfg("ChessTaskCfg")["actLists"]); }
  static int64_t GetLastDay() { return Cfg("ChessTaskCfg")["lastDay"].Int(); }
  // Builds the text of a square from up to two lines. `replace` says which line holds the places
  // for the counts: 1 means `desc`, anything else `desc2`. `type` 1 shows both lines, any other
  // type just the first.
  std::string GetText(int square) const {
    const Value kind = Cfg("ChessTaskCfg")["Target"][path_.rows()[square]["nId"]];
    std::string lines[] = {kind["desc"].Str(), kind["desc2"].Str()};
    // A reference, so formatting it changes the line in the array. An empty line is left as it is.
    std::string& counts = lines[kind["replace"] == 1 ? 0 : 1];
    if (!counts.empty()) counts = Format(counts, path_.GetCount(square));
    return kind["type"] == 1 ? lines[0] + "\n" + lines[1] : lines[0];
  }
  void SendGetAward(Kind kind, int square) { SendProto(CombineCardsCmd::kClaimSquare, kind, square); }
  // Both offers are refreshed, because one message can change squares and the number of boards at
  // once.
  void OnChange() {
    squares_->OnChange();
    last_->OnChange();
  }

  TaskPath path_;
  int totalFinish_ = 0;
  bool totalIsGet_ = false;
  Own<Offer> squares_, last_;
};
static const HandlerOf<class CombineServerCtrl, CSChessCC> chess_handler;

class CSChessPage : public TaskPathPage {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 2}}; }
};
VIEW("CombineServer#Chess", CSChessPage);
