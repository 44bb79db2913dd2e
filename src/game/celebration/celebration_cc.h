// The four celebrations: offerings give points, and points give awards, for the whole event and for each day. They share a window, its
// popups and the order of their messages. In the first one the player offers items, and the guild's points give the second award of a day.
// In the others deeds count, and recharging gives awards, too.
#pragma once
#include <set>

#include "core/list.h"
#include "core/listed.h"
#include "feature.h"
#include "game/celebration/commands.h"
#include "ui/reward/offer.h"

class CelebrationBaseCC : public Listed<CelebrationBaseCC, BaseProtocol> {
 public:
  struct Config {
    const char* view;  // its window; popups and red dots are named after it
    CelebrationCmd::Commands commands;
    std::string desc;
  };
  struct Prize {
    bool is_wing = true;
    int model = 0, item = 0;  // item for its tip; 0: none
  };
  explicit CelebrationBaseCC(Config config) : config_(std::move(config)) {}
  void Init() override;
  static CelebrationBaseCC* OfView(const std::string& keys);  // of its window, a page or a popup
  const Config& GetConfig() const { return config_; }
  std::string Named(const char* what) const { return std::string(config_.view) + what; }

  virtual Prize GetPrize() const = 0;
  virtual std::string GetCountText(int quest) const = 0;  // offers left
  virtual std::string GetRankName() const { return ""; }  // a link below the day's awards
  virtual void OnClickRank() {}
  virtual double GetLeftTime() const = 0;
  void SendQuerySacrifice() { SendProto(config_.commands.ask); }

  int64_t mySacrificeTotal = 0, mySacrificeToday = 0;
  enum Day { Mine = 1, OfGuild };  // the awards of a day
  Own<Offer> quests, tiers, today;

  struct DayAward {
    std::string title, points;  // `points`: the name of what it needs
    int64_t have, need;
    Value awards;
  };
  virtual DayAward GetDay(int day) const = 0;

 protected:
  void RegisterAllProtocols() override;

  virtual Offer::Config GetQuests() = 0;
  virtual Value GetTiers() const = 0;  // {giftName, needValue}
  virtual Value GetTierAwards(int tier) const = 0;
  void SetPoints(int total, int of_today, bool is_mine_claimed, bool is_guilds_claimed);

 private:
  Offer::Config OfTiers();
  Offer::Config OfDay();
  Config config_;
  std::set<int> gifts_;  // tiers that were claimed
  bool myGiftGet_ = false, guildGiftGet_ = false;
};

class CelebrationCC : public CelebrationBaseCC {
  SINGLETON(CelebrationCC)
  CelebrationCC();
  void Init() override;

  struct Ranked {
    std::string name;
    int position;
    int64_t points;
  };
  bool isOpen = false;
  std::vector<Ranked> rankList;  // the best first

  static Value GetQuest(int row);
  static std::vector<ItemPtr> GetOfferings(const Value& quest);  // matching items in the bag
  int64_t GetSacrificeCount(const Value& quest) const;           // offers left
  void SendSacrifice(int type, const std::vector<ItemPtr>& items);

  Prize GetPrize() const override;
  std::string GetCountText(int quest) const override;
  std::string GetRankName() const override { return "查看详情>>"; }
  void OnClickRank() override;
  double GetLeftTime() const override;

 protected:
  void RegisterAllProtocols() override;
  Offer::Config GetQuests() override;
  Value GetTiers() const override;
  Value GetTierAwards(int tier) const override;
  DayAward GetDay(int day) const override;

 private:
  void OfferUp(int row);
  List<int> left_ = List<int>(6, -1);  // by type; below 0: not known yet
  int64_t guildSacrificeToday_ = 0;
};

class RechargeCelebrationCC : public CelebrationBaseCC {
 public:
  enum Deed { Recharging = 1, Spending, Hunting, Bosses, Mining, Activities };  // deeds that give points
  struct Event {
    int id;  // SysActivityType
    const char* table;
    bool is_wing;
    CelebrationCmd::LaterCommands commands;
  };
  RechargeCelebrationCC(const char* view, std::string desc, const Event& event)
      : CelebrationBaseCC({view, event.commands, std::move(desc)}), event_(event) {}
  void Init() override;

  Prize GetPrize() const override;
  std::string GetCountText(int quest) const override;
  double GetLeftTime() const override;

 protected:
  void RegisterAllProtocols() override;
  Offer::Config GetQuests() override;
  Value GetTiers() const override { return GetCfg()["totalAward"]; }
  Value GetTierAwards(int tier) const override;
  DayAward GetDay(int day) const override;

 private:
  struct Count {
    int64_t done = 0, got = 0;
  };
  Value GetCfg() const { return Cfg(event_.table); }
  Count GetCountInfo(const Value& quest) const;
  REWARD_STATE GetState(const Value& quest) const;
  Offer::Config GetRecharge();
  void Go(const Value& quest);

  Event event_;
  List<Count> counts_;  // by type
  uint32_t rechargeFlag_ = 0;
  Own<Offer> recharge_;
};

class CelebrationWingCC : public RechargeCelebrationCC {
  SINGLETON(CelebrationWingCC)
  CelebrationWingCC();
};
class CelebrationWing2CC : public RechargeCelebrationCC {
  SINGLETON(CelebrationWing2CC)
  CelebrationWing2CC();
};
class CelebrationMount2CC : public RechargeCelebrationCC {
  SINGLETON(CelebrationMount2CC)
  CelebrationMount2CC();
};
