// A field of bosses in layers, to which players go and fight for them: when each is back, and whether the player wants to hear of
// that. The handler describes its field once; the red dot, notices, the page, and the panel that opens in its scenes follow:
//
//   field = New<BossField>(BossField::Config{
//       .list = GoldTempleCmd::kBosses, .update = GoldTempleCmd::kBoss,  // to which it listens by itself
//       .layers = [] { return Cfg("GoldTempleCfg")["allGrade"]; },
//       .level = [] { return HolyEquip::GetBirdStage(); },
//       .range = [](const Value& layer) { return layer["needHolyTotalStage"]; },
//       .lack = [this](int layer, int) { return L("Boss.Tip82", {field->GetFrom(layer)}); },
//       .enter = GoldTempleCmd::kEnter,
//       .cond = ON(GetCond),
//       .page = "Boss#WildBoss#Gold", .panel = "GoldTempleFB", .remind = "GoldTemple"});
//   ...
//   VIEW("Boss#WildBoss#Gold", BossFieldPage);  // boss_field_page.h
//   VIEW("GoldTempleFB", BossFieldPanel);       // boss_field_panel.h
//
// Layers and bosses go by their places in the table, from 1. At the local server such a field is a BossLine (realm/boss.h), which has
// the same commands (net/boss_layers.h).
#pragma once
#include <map>
#include <optional>

#include "core/listed.h"
#include "net/boss_layers.h"
#include "ui/base_protocol.h"
#include "ui/notice/alert.h"

class BossField : public Listed<BossField, BaseProtocol> {
 public:
  using Layers = std::vector<int>;
  template <class T>
  using OfBoss = std::function<T(int layer, int boss)>;

  // What a list says of bosses that it leaves out: nothing, or that they are there; those of the layers that it names, or all.
  enum class Missing { Stays, ThereInLayer, There };
  enum class Begin { FirstUp, LastUp, First };  // with which boss of a layer the page begins
  struct Revive {                               // at the tomb of a boss, which is called back for a price
    std::function<Value()> price;               // {type, count}, diamonds
    std::function<int()> times;                 // that are left; none: there is no limit
    std::function<void(int monster)> send;
    bool told = false;  // the server tells of each boss whether it can be called
  };

  // Any command with Bosses.
  struct News {
    News() = default;
    template <std::derived_from<BossTimes> B>
    News(const FromServer<B>& cmd)
        : type(MsgType(cmd.sys_id, cmd.cmd_id)),
          listen([cmd](BossField& field, std::function<void(const BossTimes&)> take) {
            field.RegisterProtocol(cmd, std::move(take));
          }) {}
    int type = 0;
    std::function<void(BossField&, std::function<void(const BossTimes&)>)> listen;
  };
  // What sends a request: a call, or the command itself, which has as many of the numbers as it has fields.
  template <class... Number>
  struct Request : std::function<void(Number...)> {
    using Call = std::function<void(Number...)>;
    using Call::Call;
    Request() = default;
    template <class... F>
    Request(const FromClient<F...>& cmd)
        : Call([cmd](Number... number) {
            [&cmd]<size_t... I>(std::index_sequence<I...>, [[maybe_unused]] const auto& numbers) {
              SendProto(cmd, std::get<I>(numbers)...);
            }
            (std::index_sequence_for<F...>(), std::tuple(number...));
          }) {}
  };

  struct Config {
    // --- the messages that tell of it ---
    News list, update;  // of an update the player hears
    int zone = 0;       // of several fields that share them

    // --- what there is ---
    std::function<Value()> layers;  // rows of its table
    std::function<Value(const Value& layer)>
        stock;  // the row with a layer's bosses and drops, where that is another one
    std::function<std::string(int layer)> name;     // of a layer; else its layerName
    std::function<Layers(const BossField&)> shown;  // on the page: one of those below, or its own; none: all
    OfBoss<double> left;                            // seconds, where no message tells them
    OfBoss<double> rest;  // seconds, where an update doesn't tell them; HUGE_VAL: until the next one
    Missing missing = Missing::Stays;
    Request<int> ask;  // for news of a layer: once the page shows it, and when the role is there

    // --- who may go there ---
    std::function<int64_t()> level;                  // of the role, that `range` asks for
    std::function<Value(const Value& layer)> range;  // {from, to}, or the first alone
    OfBoss<bool> can;                                // else the level has reached the range's first

    // --- the way there: what is missing, in this order, is said ---
    bool only_up = true;        // nobody is let in while the boss rests
    OfBoss<std::string> lack;   // says that the role can't; without it the button is grey then
    OfBoss<Value> price;        // {type, id, count}, and the currency for which the rest of it is bought
    Request<int, int> enter;    // that layer, for that boss
    OfBoss<std::string> cond;   // what all that is, for the page; rich
    OBJ_ATTR::Key points = {};  // of the role, that each kill costs; page and panel count them
    // {type, id, count}: an item that the server takes there. They count that, too, and the red dot waits for it.
    OfBoss<Value> takes;

    // --- what the player hears ---
    int kind = 0;  // of the flags that the server keeps (Boss::Kind); 0: there are none
    std::function<void(int layer, int boss, bool on)>
        flag;                    // sends one, where they have messages of their own
    bool one_flag = false;       // a layer has one for all its bosses
    OfBoss<std::string> notice;  // in the chat: a boss is back; fields with flags have the usual one
    OfBoss<std::string>
        pop_up;  // the same beside the middle of the screen, with a button that leads there; "": not now
    OfBoss<bool> tells;  // else whenever the player waits for that boss
    OfBoss<bool> dots;   // what the red dot asks for besides, such as tries that are left

    // --- what shows it ---
    std::string page, panel;
    std::string npc;  // the card of who lets in (window/layer_npc_view.h): the page only leads to him
    Name remind, open_cond;
    bool dot_once = false;  // the red dot stays off once the player has seen the page
    Begin begin = Begin::FirstUp;
    OfBoss<std::string> about;           // a line of the panel; else what a kill costs; rich
    std::function<std::string()> rules;  // behind a "?" of the page, and on the card
    bool helps = false;                  // the panel can call the guild
    std::function<std::string(const Value& monster)>
        alive;                           // what it says of one that is there; else the usual
    bool counts = true;                  // false: it says who isn't there, but not for how long
    const char* leaving = "Boss.Tip24";  // the question before the way out
    std::function<void()> leaves;        // that way, when it isn't the usual one
    Revive revive = {};
  };
  explicit BossField(Config config) : config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }

  static std::string SayPrice(const Value& price);  // a line of `cond`; rich

  static Layers Around(
      const BossField& field);  // whose range holds the level, with its neighbours; or the first
  static Layers InRange(const BossField& field);  // all whose range holds it; or the first
  static Layers Reached(
      const BossField& field);  // three about the last that the role has reached without a gap

  bool IsIn(const std::string& view) const {
    return config_.page == view || config_.panel == view || config_.npc == view;
  }
  static BossField* OfKind(int kind);       // none: nobody has built it
  static BossField* AtScene(int scene_id);  // none: it is no boss field
  static bool IsForBosses(int scene_id);    // there, or in the wilds

  // --- what the server says ---
  void TakeList(const BossTimes& times);
  void TakeUpdate(const BossTimes& times);             // the player hears of a boss that is back
  void Update(BossTime time);                          // the same of one that was told in another way
  void TakeFlags(const List<bool>& flags, int layer);  // 0: those of all layers in a row
  void OnChange();                                     // what it is made of has changed in another way
  bool IsKnown() const { return is_known_; }           // the server has told of its bosses

  // --- what is known ---
  Value GetLayer(int layer) const { return config_.layers()[layer]; }
  Value GetBosses(int layer) const { return BossLayers::GetBosses(GetStock(GetLayer(layer))); }
  Value GetBoss(int layer, int boss) const { return GetBosses(layer)[boss]; }
  int GetCount() const { return int(config_.layers().Count()); }
  Layers GetShown() const;
  bool IsShown(int layer) const;
  int64_t GetFrom(int layer) const;  // the level that it takes
  // The same in words: L(text, {the color that says whether it is reached, the level}).
  std::string SayFrom(const char* text, int layer) const;
  bool IsInRange(int layer) const;
  bool CanEnter(int layer, int boss = 1) const;
  double GetLeft(int layer, int boss) const;  // seconds until it is back; 0 or less: it is there
  bool IsUp(int layer, int boss) const { return GetLeft(layer, boss) <= 0; }
  bool HasFlags() const { return config_.kind || config_.flag; }
  bool GetFlag(int layer, int boss) const;
  void SetFlag(int layer, int boss, bool on);
  bool CanCall(int layer, int boss) const;  // back, before its time
  bool Waits(int layer, int boss) const;    // it is there, and the player wants to know
  bool HasDot() const;                      // for such a one, where the role can go, and which the page shows
  bool HasDotIn(int layer) const;
  bool HasDotFor(int layer, int boss) const;
  std::string GetCond(int layer, int boss) const;  // what it takes, also of items; rich
  std::string GetMonsterName(int layer, int boss) const;
  std::string GetSceneName(int layer, int boss) const;
  std::string GetLink(int layer, int boss) const;  // to its page, for notices

  // For BossBasePage: the layers that show, {name, trueIndex, child = {{bossId, index, showDrop}...}}.
  Value GetLayers() const;
  std::pair<int, int> GetFirst() const;  // layer and boss with which the page begins
  // For SceneOptBaseView: {nBossId, endTime, freshPos, layer, index, can_call}.
  Value GetSceneBosses(int scene_id) const;
  Value FindHere(int monster) const;  // the same of one, where the role is; nothing: it belongs elsewhere
  double GetLeftOf(int monster) const;

  void AskRevive(int monster);  // whether the player pays for one who lies where the role is
  static void ShowHeld(const Node& label, const Value& price);  // how many of that item the bag has
  void Enter(int layer, int boss);                              // or says why not
  std::pair<int, int> GetEntered() const { return entered_; }   // for whom the role has gone in; 0: none

 private:
  struct State {
    double back = 0;                       // by the game's clock
    bool flag = false, is_chosen = false;  // the player has set it since it came into the game
    bool can_call = false;                 // says the server
  };
  Value GetStock(const Value& layer) const { return config_.stock ? config_.stock(layer) : layer; }
  std::pair<int, int> FlagKey(int layer, int boss) const { return {layer, config_.one_flag ? 0 : boss}; }
  void RegisterAllProtocols() override;
  void Listen(News Config::*news, void (BossField::*take)(const BossTimes&));
  bool Set(BossTime& time);  // false: there is no such boss
  void TakeFlag(int layer, int boss, bool on);
  void Tell(int layer, int boss);
  void FollowLevel();
  void SetAutoFlags(int64_t level);
  bool OpenPanel();  // false: the role is elsewhere, as far as anybody knows
  void FightEntered();

  Config config_;
  std::map<std::pair<int, int>, State> states_;
  std::optional<int64_t> level_;  // as it was last
  bool is_known_ = false;
  bool is_going_ = false;  // the role is on its way in
  double settled_ = 0;     // by the game's clock: from then on a new level is one that the role has gained
  std::pair<int, int> entered_;
  int elsewhere_ = 0;  // the scene that wasn't one of its own when the role came: news may tell otherwise
  int change_ = 0;     // the timer that tells of it
  Own<Alert> ask_, charge_;
};
