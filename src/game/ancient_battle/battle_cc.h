// Two battlefields, the ancient one and that of reincarnation, which differ only in their Config. Each has bosses for all players, and
// bosses for guilds in dungeons. Bosses are in categories, which open with the progress of the role.
#pragma once
#include "game/ancient_battle/commands.h"
#include "ui/boss/boss_field.h"

class BattleCC : public BaseProtocol {
 public:
  enum Kind { Family = 1, Common, kKinds = Common };
  struct Config {
    const char* texts;  // section of the language
    const char *page, *panel;
    const char* about;  // text of the panel
    Name cond;          // condition for its notices
    BattlefieldCmd::Battlefield cmds;
    Name tables[kKinds + 1], reminds[kKinds + 1];
  };
  explicit BattleCC(Config battle) : config_(std::move(battle)) {}
  void Init() override;
  static BattleCC* OfView(const std::string& keys);  // page or panel

  const Config& GetConfig() const { return config_; }
  BossField* GetField(Kind kind) const { return fields_[kind].get(); }
  std::string GetText(const char* name) const { return L(std::string(config_.texts) + "." + name); }

  Value GetCategories(Kind kind) const;            // visible ones
  Value GetCategoryOf(Kind kind, int boss) const;  // nil: it is hidden
  Value GetPrice(Kind kind, int boss) const;

 private:
  BossField::Config Describe(Kind kind);
  bool Shows(Kind kind, int boss) const;  // the page lists it
  std::string GetCond(Kind kind, int boss) const;

  Config config_;
  Own<BossField> fields_[kKinds + 1];
};

struct ReinBattleCC : BattleCC {
  SINGLETON(ReinBattleCC)
  ReinBattleCC();
};
struct AncientBattleCC : BattleCC {
  SINGLETON(AncientBattleCC)
  AncientBattleCC();
};
