// The window of dragon slaying, which has a page for the rebirth of such pieces, too.
#include "game/kill_dragon/kill_dragon_cc.h"
#include "ui/equip/mix_page.h"
#include "ui/equip/suit_view.h"

class KillDragonCtrl : public BaseController {
  SINGLETON(KillDragonCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<KillDragonCC>();
    AddRequire("scripts/game/kill_dragon/kill_dragon_view", "KillDragon");
    AddRequire("scripts/game/kill_dragon/kill_dragon_suit_view", "KillDragonSuit");
  }

 private:
  Own<KillDragonCC> cc;
};

class KillDragonView : public BigWindow {
  void InitTabbarData() override {
    InitPagesDef(
        {{"scripts/game/kill_dragon/kill_dragon_mix_page", "KillDragon#Mix"},
         {"scripts/game/dragon_equip/dragon_equip_mix_page", "KillDragon#Reborn"},
         {"scripts/game/athletics_equip/page/athletics_equip_mix_page", "KillDragon#AthleticsEquip"}});
  }
};
VIEW("scripts/game/kill_dragon/kill_dragon_view", KillDragonView);

class KillDragonMixPage : public Mix1Page {
  std::string GetSuitView() const override { return "KillDragonSuit"; }
  std::string GetRules() const override { return Cfg("KillDragonCfg")["desc"].Str(); }
};
VIEW("scripts/game/kill_dragon/kill_dragon_mix_page", KillDragonMixPage);

class KillDragonSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    std::vector<SuitRow> rows;
    for (const Suit& suit : KillDragonCC::GetSuits())
      for (SuitRow& row : suit.GetShown()) {
        row.JoinAttrs();
        rows.push_back(std::move(row));
      }
    return rows;
  }
  int GetPosRowCount() const override { return 2; }
};
VIEW("scripts/game/kill_dragon/kill_dragon_suit_view", KillDragonSuitView);
