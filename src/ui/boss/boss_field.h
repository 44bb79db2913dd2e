// A boss field: layers of scenes with bosses that respawn. Knows when each boss is back, and for which ones the player wants a notice. The
// handler describes its field once, and gets the red dot, notices, the page, and the panel that opens in its scenes:
//
//   field = New<BossField>(BossField::Config{
//       .list = GoldTempleCmd::kBosses, .update = GoldTempleCmd::kBoss,  // to which it listens by itself
//       .layers = [] { return Cfg("GoldTempleCfg")["allGrade"]; },
//       .level = [] { return HolyEquip::GetBirdStage(); },
//       .range = [](const Value& layer) { return layer["needHolyTotalStage"]; },
//       .lack = [this](int layer, int) { return L("Boss.Tip82", {field->GetNeededLevel(layer)}); },
//       .enter = GoldTempleCmd::kEnter,
//       .cond = ON(GetCond),
//       .page = "Boss#WildBoss#Gold", .panel = "GoldTempleFB", .remind = "GoldTemple"});
//   ...
//   VIEW("Boss#WildBoss#Gold", BossFieldPage);  // boss_field_page.h
//   VIEW("GoldTempleFB", BossFieldPanel);       // boss_field_panel.h
//
// Layers and bosses are numbered by their places in the table, from 1. At the local server such a field is a BossLine (realm/boss.h), with
// the same commands (net/boss_layers.h).
#pragma once
#include <map>
#include <optional>

#include "core/listed.h"
#include "game/scene/api.h"
#include "net/boss_layers.h"
#include "ui/base_protocol.h"
#include "ui/notice/alert.h"

class BossField : public Listed<BossField, BaseProtocol> {
 public:
  using Layers = std::vector<int>;
  template <class T>
  using OfBoss = std::function<T(int layer, int boss)>;

  // What it means if `list` leaves out a boss: nothing new, alive if the message names its layer, or alive in any case.
  enum class Missing { Stays, AliveInLayer, Alive };
  struct Revive {                  // revives a dead boss at its tomb, for a price
    std::function<Value()> price;  // {type, count}, diamonds
    std::function<int()> times;    // revivals left; default: no limit
    std::function<void(int monster)> send;
  };

  // Any command with BossTimes.
  struct TimesCommand {
    TimesCommand() = default;
    template <std::derived_from<BossTimes> B>
    TimesCommand(const FromServer<B>& cmd)
        : type(MsgType(cmd.sys_id, cmd.cmd_id)),
          listen([cmd](BossField& field, std::function<void(const BossTimes&)> take) {
            field.RegisterProtocol(cmd, std::move(take));
          }) {}
    int type = 0;
    std::function<void(BossField&, std::function<void(const BossTimes&)>)> listen;
  };
  // Sends a request: a function, or a command, which gets as many of the numbers as it has fields.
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

  // What the field is, and what its windows usually show. What one page or panel shows otherwise is a method that its class overrides.
  struct Config {
    // --- messages ---
    TimesCommand list, update;  // `update` also notifies the player
    int zone = 0;               // BossTimes::zone of this field, if several share the messages

    // --- layers and bosses ---
    std::function<Value()> layers;                      // rows of its table
    std::function<Value(const Value& layer)> boss_row;  // the row with its bosses and drops, if not `layer`
    std::function<std::string(int layer)> name;         // of a layer; default: its layerName
    std::function<Layers(const BossField&)> shown;      // layers on the page, such as Around; default: all
    OfBoss<double> left;                                // seconds until the respawn, if no message has them
    OfBoss<double> respawn_time;  // seconds from death to respawn, if `update` lacks them; HUGE_VAL: unknown
    Missing missing = Missing::Stays;
    Request<int> ask;  // requests the bosses of a layer, when the page or its scene opens

    // --- access ---
    std::function<int64_t()> level;                  // the role's level, to compare with `range`
    std::function<Value(const Value& layer)> range;  // {from, to}, or only the first level
    OfBoss<bool> can_enter;                          // default: the role has the first level of `range`

    // --- entrance: checked in this order, and a notice names the first one that fails ---
    bool only_alive = true;
    OfBoss<std::string> lack;  // notice if the role can't enter; default: the button is disabled
    OfBoss<Value> price;       // {type, id, count}, with the `currency` that buys missing items
    Request<int, int> enter;   // layer, boss

    // --- requirements that the client only shows ---
    OfBoss<std::string> cond;   // those of the entrance, as rich text for the page
    OBJ_ATTR::Key points = {};  // the role's points that each kill costs; a notice warns if it lacks them
    // {type, id, count}: an item that the server takes for each kill, or for entering. The page shows this price, the panel how many
    // the bag has, and the red dot needs enough of them.
    OfBoss<Value> item_cost;
    bool is_ticket = false;        // `item_cost` is taken for entering, and kills are free
    bool has_daily_limit = false;  // only so many kills a day bring loot

    // --- notices ---
    int kind = 0;  // of the flags on the server (Boss::Kind); 0: none
    std::function<void(int layer, int boss, bool on)> flag;  // sends a flag, if they have their own message
    bool one_flag = false;                                   // one flag for all bosses of a layer
    bool flags_at_login = false;  // the login sets the flags for the role's level, too, not only a new level
    bool for_all = false;         // notices and red dots also for bosses that the role can't enter for
    bool needs_list = false;      // `update` counts only for layers that were in `list`
    OfBoss<std::string> notice;   // chat text when a boss is back; fields with flags have a default
    OfBoss<std::string> pop_up;   // text of a popup that leads to the page; "": no popup
    OfBoss<bool> notifies;        // further condition for a notice
    OfBoss<bool> dots;            // condition for the red dot, such as tries left

    // --- windows ---
    std::string page, panel;
    std::function<Value()> scenes;  // list of all its scenes, for the panel; default: those of the layers
    std::string npc;  // window of its NPC (window/layer_npc_view.h); then btnEnter only leads to him
    Name remind, open_cond;
    bool dot_once = false;               // the red dot stays off once the player has seen the page
    OfBoss<std::string> about;           // rich text in the panel; default: the cost of a kill
    std::function<std::string()> rules;  // behind a "?" on the page and in the NPC's window
    bool shows_time = true;              // until the respawn
    std::function<void()> leave;         // leaves the scene; default: by the usual request
    Revive revive = {};
  };
  explicit BossField(Config config) : config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }

  static std::string GetPriceText(const Value& price);  // of an entry, as a line for `cond`; rich text

  static Layers Around(const BossField& field);   // last layer in range, with its neighbours; or {1}
  static Layers InRange(const BossField& field);  // layers whose range holds the role's level; or {1}
  static Layers Reached(const BossField& field);  // three around the last that the role can enter

  bool IsIn(const std::string& view) const {
    return config_.page == view || config_.panel == view || config_.npc == view;
  }
  static BossField* OfKind(int kind);  // null: no such field
  // Null: not a boss field. Some bosses are known only by their dungeon, by default that of the role.
  static BossField* AtScene(int scene_id, int fuben_id = SceneApi::GetFubenId());
  static bool IsForBosses(int scene_id);  // a boss field, or the wilds

  // --- what the server says ---
  void TakeList(const BossTimes& times);
  void TakeUpdate(const BossTimes& times);             // also notifies the player of respawned bosses
  void Update(BossTime time);                          // the same for a boss from another message
  void TakeFlags(const List<bool>& flags, int layer);  // layer 0: of all layers in a row
  void OnChange();                            // call it when a function of Config would return something else
  bool IsKnown() const { return is_known_; }  // a message about its bosses has arrived

  // --- what is known ---
  Value GetLayer(int layer) const { return config_.layers()[layer]; }
  Value GetBosses(int layer) const { return BossLayers::GetBosses(GetBossRow(GetLayer(layer))); }
  Value GetBoss(int layer, int boss) const { return GetBosses(layer)[boss]; }
  int GetCount() const { return int(config_.layers().Count()); }
  Layers GetShown() const;
  bool IsShown(int layer) const;
  int64_t GetNeededLevel(int layer) const;
  // L(text, {color, level}); the color says whether the role has reached the level.
  std::string GetLevelText(const char* text, int layer) const;
  bool IsInRange(int layer) const;
  bool CanEnter(int layer, int boss = 1) const;
  double GetLeft(int layer, int boss) const;  // seconds until the respawn; <= 0: alive, HUGE_VAL: unknown
  bool IsAlive(int layer, int boss) const { return GetLeft(layer, boss) <= 0; }
  bool IsNamed(int layer, int boss) const { return states_.contains({layer, boss}); }  // by a message
  bool HasFlags() const { return config_.kind || config_.flag; }
  bool GetFlag(int layer, int boss) const;
  void SetFlag(int layer, int boss, bool on);
  bool CanRevive(int layer, int boss) const;     // it can be revived now
  bool ShouldNotify(int layer, int boss) const;  // it is alive, and the player wants to be notified
  bool HasDot() const;                           // a boss on the page has a red dot, see HasDotFor
  bool HasDotIn(int layer) const;
  bool HasDotFor(int layer, int boss) const;
  std::string GetCond(int layer, int boss) const;        // all conditions, with the items needed; rich text
  std::string GetPointsText(int layer, int boss) const;  // that a kill costs; "": none; rich text
  std::string GetMonsterName(int layer, int boss) const;
  std::string GetSceneName(int layer, int boss) const;
  std::string GetLink(int layer, int boss = 0) const;  // to its page, for notices; 0: names no boss
  // That the boss is back, with a link to its layer, or to the boss itself.
  std::string GetNotice(int layer, int boss, bool links_boss = false) const;

  // For BossBasePage: layers, by default those that show, {name, trueIndex, child = {{bossId, index, showDrop}...}}.
  Value GetLayers() const { return GetLayers(GetShown()); }
  Value GetLayers(const Layers& which) const;
  // The highest layer on the page that the role can enter, and there the first living boss, or else the first one.
  std::pair<int, int> GetFirst() const;
  int GetFirstBoss(int layer) const;
  // Rows of SceneOptBaseView::GetBossList, which also have layer, index and can_revive.
  Value GetSceneBosses(int scene_id, int fuben_id = SceneApi::GetFubenId()) const;
  Value FindHere(int monster) const;  // the same for one boss of the current scene; nil: none
  double GetLeftOf(int monster) const;

  void AskRevive(int monster);  // asks the player to pay for reviving a boss of the current scene
  static void ShowHeld(const Node& label, const Value& price);  // shows how many of that item the bag has
  void Enter(int layer, int boss);                              // or tells the player why not
  std::pair<int, int> GetEntered() const { return entered_; }   // layer and boss that the role entered for

 private:
  struct State {
    double back = 0;                       // time of the respawn, on the game clock
    bool flag = false, is_chosen = false;  // is_chosen: the client has set the flag in this session
    bool can_revive = false;               // from the server
  };
  Value GetBossRow(const Value& layer) const { return config_.boss_row ? config_.boss_row(layer) : layer; }
  std::pair<int, int> FlagKey(int layer, int boss) const { return {layer, config_.one_flag ? 0 : boss}; }
  void RegisterAllProtocols() override;
  void Listen(TimesCommand Config::*news, void (BossField::*take)(const BossTimes&));
  bool Set(BossTime& time);  // false: there is no such boss
  void TakeFlag(int layer, int boss, bool on);
  void OnFlags();
  void Notify(int layer, int boss);
  void FollowLevel();
  void SetAutoFlags(int64_t level);
  bool HasScene(int scene_id) const;
  bool OpenPanel();  // false: the scene isn't known as one of the field

  Config config_;
  std::map<std::pair<int, int>, State> states_;
  std::optional<int64_t> level_;  // last seen
  bool is_known_ = false;
  std::set<int> listed_;        // layers that were in `list`
  bool has_flags_ = false;      // from the server
  bool has_set_flags_ = false;  // for the level at the login
  double level_known_at_ = 0;   // game clock; later changes of the level are gained levels, see FollowLevel
  std::pair<int, int> entered_;
  int scene_without_panel_ = 0;  // tried again in OnChange, as new data may add the scene
  int change_ = 0;               // timer of OnChange
  Own<Alert> ask_, charge_;
  int asked_ = 0;  // the monster that `ask_` offers to revive
};
