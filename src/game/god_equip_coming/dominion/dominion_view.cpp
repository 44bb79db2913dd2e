/*
 * Shows the two domain pages and the boss list inside the scene. The second page inherits
 * everything but the request for a layer's bosses, which has to go to its own controller. The
 * panel reorders the base class's list at each time update, because the role's position and the
 * bosses' state keep changing.
 */
#include "core/game_math.h"
#include "game/god_equip_coming/dominion/dominion_cc.h"
#include "game/scene/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"

using OBJ_ATTR::ACTOR_DOMINION_POWER;

class DominionPage : public BossMapPage {
 protected:
  void InitSkin() override { config_tab = {{"god_domain_skin", 1}}; }
  void OnLayer(int layer) override { GodEquipDominionCC::Instance->SendInfo(layer); }
  void LoadCallBack(int index, int loaded_times) override {
    BossMapPage::LoadCallBack(index, loaded_times);
    N("richDesc").ParseRichText(L("GodEquipComing.Tip4", {Cfg("GodDomainCfg")["rareDesc"]}), 18);
    N("labTakes").SetText(L("GodEquipComing.Tip6"));
    power_ = CreateProgressBar("bar", 0);
  }
  void FlushPanel() override {
    // The base draws first, so that the button set below is not overwritten by it.
    BossMapPage::FlushPanel();
    const int64_t now = RoleData::Instance->GetAttr<int64_t>(ACTOR_DOMINION_POWER),
                  most = std::max<int64_t>(Cfg("GodDomainCfg")["maxPower"].Int(), 1);
    power_->SetPercent(float(now * 100 / most), false);
    N("labBar").SetText(now);
    // A VIP quest opens the first layer early.
    const int layer = GetLayer();
    // Being allowed in with too low a level leaves the quest as the only reason. The button then
    // gets another text and a click guide.
    const bool by_quest = field->CanEnter(layer) && field->GetConfig().level() < field->GetNeededLevel(layer);
    // The dot also needs a remind name, which GodEquipDominion2CC does not set in its config.
    SetBtn("btnEnter", by_quest ? L("Vip.Tip10") : "挑 战", true,
           field->GetConfig().remind && field->HasDotIn(layer));
    N("btnEnter").AddClickGuide(by_quest);
  }

 private:
  Own<ProgressBar> power_;
};
VIEW("GodEquipComing#Dominion", DominionPage);

class Dominion2Page : public DominionPage {
  void OnLayer(int layer) override { GodEquipDominion2CC::Instance->SendInfo(layer); }
};
VIEW("GodEquipComing2#Dominion2", Dominion2Page);

// Living bosses come first, by distance, then the others by their respawn; equal ones by the `index` of their row.
class DominionPanel : public BossFieldPanel {
  Value GetBossList() override {
    // The order of the members is the sort order. The field by holds a squared distance for the
    // living and a respawn time for the resting; the two are never weighed against each other,
    // because rests decides first.
    struct Place {
      bool rests;
      double by;
      int64_t index;
      auto operator<=>(const Place&) const = default;
    };
    const SceneApi::Place me = SceneApi::GetMainRolePlace();
    std::vector<std::pair<Place, Value>> order;
    for (const Value& boss : BossFieldPanel::GetBossList()) {
      const Value at = boss["freshPos"];
      // Squares suffice for ordering, so no root is taken: offsets of 3 and 4 give 25.
      const double dx = at[1].Num() - me.x, dy = at[2].Num() - me.y, back = boss["endTime"].Num();
      const bool rests = back > GetServerTime();
      const int64_t place = boss["index"].Int();
      const Value row = field->GetBoss(int(boss["layer"].Int()), int(place));
      order.push_back({{rests, rests ? back : dx * dx + dy * dy, row["index"].Int(place)}, boss});
    }
    // Sorting by the key alone avoids comparing the rows themselves.
    std::ranges::sort(order, {}, &std::pair<Place, Value>::first);
    Value list = Value::NewTable();
    for (const auto& [place, boss] : order) list.Push(boss);
    return list;
  }
  void UpdateTime() override { FlushList(); }
};
VIEW("DominionFB", DominionPanel);
