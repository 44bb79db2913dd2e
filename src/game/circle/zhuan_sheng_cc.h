// Rebirth: a role with enough levels pays for the next circle, and may lose some levels. Both are attributes of the role, so the request
// has no answer. The material is also sold: in two kinds of exchanges with a daily limit, and in the stores.
#pragma once
#include <optional>

#include "feature.h"
#include "game/circle/commands.h"
#include "ui/equip/upgrade_line.h"

class ZhuanShengCC : public BaseProtocol {
  SINGLETON(ZhuanShengCC)
  void Init() override;

  // Nil above the top.
  static Value GetRoleZhuanshengCfg(int circle);  // attributes for the role's profession
  static Value GetZhuanshengConsumeCfg(int circle) { return Cfg("Circle")["CircleConsumes"][circle]; }

  std::optional<int> GetLeftTime(int kind) const;  // exchanges left today; none: not known yet
  void ExchangeInfoReq() { SendProto(CircleCmd::kGetLeft); }
  void ExchangeDanReq(int kind) { SendProto(CircleCmd::kExchange, kind); }
  bool GetBuyRemindNum() const { return offers_->CanDo(); }  // the role has the gold for some goods

 private:
  void RegisterAllProtocols() override;
  enum Group { Exchanges = 1, Goods };  // ways to buy the material
  static Upgrade GetNext();
  std::vector<Upgrade> GetExchanges() const;
  static std::vector<Upgrade> GetBuyConsumeValData();
  Own<UpgradeLine> ups_, offers_;
  std::vector<int> left_times_;  // by kind
};
