// Inner power: points from the trial raise its level, and with that the role's maximum.
#include "game/role/api.h"
#include "game/shen_wei/api.h"
#include "net/messages/system_0_combat.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/role_display.h"

// Keeps no level or points of its own: both are read from the role's attributes, and a change of
// either refreshes the upgrade line.
class InnerCC : public Feature {
  SINGLETON(InnerCC)
  void Init() override {
    Feature::Init();
    // The request names no level. The realm works out how many it can raise, and GetNext foretells
    // the same result for display.
    ups_ = New<UpgradeLine>(
        UpgradeLine::Config{.next = [](int) { return std::vector{GetNext()}; },
                            .send = [](const Upgrade&, bool) { CSInnerOneKeyUpReq().EncodeAndSend(); },
                            .views = {"Role#Inner"},
                            .remind = "InnerUpgrade"});
    OnRoleAttr({OBJ_ATTR::ACTOR_INNER_LEVEL, OBJ_ATTR::ACTOR_INNER_VALUE}, [this] { ups_->OnChange(); });
  }
  static int GetLevel() { return int(RoleApi::GetAttr(OBJ_ATTR::ACTOR_INNER_LEVEL)); }
  static int64_t GetMost(int level) { return Cfg("InnerCfg")["allLev"][level]["most"].Int(); }
  // One request raises as many levels as the points allow.
  static Upgrade GetNext() {
    const Value levels = Cfg("InnerCfg")["allLev"];
    Upgrade up = Upgrade::OfLevel(Cfg("InnerCfg"), GetLevel());
    auto price_of = [&](int level) { return levels[level]["consume"][1]["count"].Int(); };
    // The next level is priced even if it is too dear, and left is then negative. With 330 points
    // and two levels that cost 320 together, price ends at 320 and left at 10.
    int64_t price = price_of(up.level), left = RoleApi::GetAttr(OBJ_ATTR::ACTOR_INNER_VALUE) - price;
    // A level without a row costs 0, which ends the loop at the end of the table.
    while (price_of(up.level + 1) && left >= price_of(up.level + 1)) {
      const int64_t next = price_of(++up.level);
      price += next, left -= next;
    }
    // At the top there is no further row to take attributes or a price from.
    if (up.IsTop()) return up;
    up.next_attrs = levels[up.level]["props"];
    up.price = {{"type", tagAwardType::qatInnerValue}, {"count", price}};
    return up;
  }

 private:
  Own<UpgradeLine> ups_;
};

static const ShenWeiQuest prestige{ShenWeiQuest::Inner, [](int64_t) { return InnerCC::GetLevel(); }};

class InnerCtrl : public HandlersCtrl<InnerCtrl, InnerCC> {
  SINGLETON(InnerCtrl)
};
MODULE(InnerCtrl);

class InnerPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"inner_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    role_ = New<RoleDisplay>(this, "phDisplay");
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    const int level = InnerCC::GetLevel();
    // The second value is for the level that one press would reach, which may be several ahead. If
    // that level has no row it is 0, and the arrow is left out.
    const int64_t most = InnerCC::GetMost(level), next = InnerCC::GetMost(InnerCC::GetNext().level);
    role_->Show(RoleLook::Mine());
    N("labLevel").SetText(level ? Format("内功·%d重", {level}) : "尚未修炼内功");
    std::string text = Format("内力上限：{wordcolor;48eb00;%d}", {most});
    if (next) text += Format(" → {wordcolor;48eb00;%d}", {next});
    N("richMost").ParseRichText(text);
  }

  Own<RoleDisplay> role_;
};
VIEW("Role#Inner", InnerPage);
