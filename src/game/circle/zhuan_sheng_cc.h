// Rebirth: a role of enough levels pays for the next circle, and may lose some of those levels. Circle and level are attributes
// of the role, so no message answers the request. What it costs can be had for money: by exchanges of two kinds, so many a day, and
// from the stores.
#pragma once
#include <optional>

#include "feature.h"
#include "game/circle/commands.h"
#include "ui/equip/upgrade_line.h"

class ZhuanShengCC : public BaseProtocol {
  SINGLETON(ZhuanShengCC)
  void Init() override;

  // Nothing above the top.
  static Value GetRoleZhuanshengCfg(int circle);  // what the circle gives to the role's profession
  static Value GetZhuanshengConsumeCfg(int circle) { return Cfg("Circle")["CircleConsumes"][circle]; }

  std::optional<int> GetLeftTime(int kind) const;  // today; none: the server hasn't told yet
  void ExchangeInfoReq() { SendProto(CircleCmd::kGetLeft); }
  void ExchangeDanReq(int kind) { SendProto(CircleCmd::kExchange, kind); }
  bool GetBuyRemindNum() const { return offers_->CanDo(); }  // goods that the role has the gold for

 private:
  void RegisterAllProtocols() override;
  enum Group { Exchanges = 1, Goods };  // of what it costs
  static Upgrade GetNext();
  std::vector<Upgrade> GetExchanges() const;
  static std::vector<Upgrade> GetBuyConsumeValData();
  Own<UpgradeLine> ups_, offers_;
  std::vector<int> left_times_;  // by kind
};
