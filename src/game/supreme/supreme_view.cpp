// The windows of supreme equipment: making it, the vein, and the worn pieces of the role or another player.
#include "game/supreme/supreme_cc.h"
#include "game/supreme/supreme_vein_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/mix_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/handlers.h"
#include "ui/widget/star_chart.h"
#include "ui/window/habits.h"

class SupremeCtrl : public HandlersCtrl<SupremeCtrl, SupremeCC, SupremeVeinCC> {
  SINGLETON(SupremeCtrl)
};
MODULE(SupremeCtrl);

VIEW("Supreme", StartsAtRedDot<BigWindow>);
class SupremeMixPage : public WornMixPage {
 public:
  // Both names must match views registered below, as the shared page knows its suit window and its
  // offers only by name.
  SupremeMixPage() : WornMixPage("SupremeSuit", "Supreme#Exchange") {}
};
VIEW("Supreme#Mix", SupremeMixPage);
VIEW("Supreme#Exchange", OffersPage);

// --- the vein ---

class SupremeVeinPage : public CompoundSubPage {
  // One row of the list, fed with an entry of attiveCfg. A point marked invisible keeps its row
  // but loses its name, need and button.
  struct Point : BaseRender {
    void CreateChildCallBack() override {
      Click("btnSee", [this] { OpenFlushByDef("SupremeVeinActive", 0, "param", {{"id", data["index"]}}); });
    }
    void OnFlush() override {
      const SupremeVeinCC& vein = *SupremeVeinCC::Instance;
      const int at = int(data["index"].Int());
      const bool is_hidden = bool(data["invisible"]);
      for (const char* node : {"labName", "labNeed", "btnSee"}) N(node).SetVisible(!is_hidden);
      const bool active = vein.IsActive(at);
      N("labName")
          .SetText(SupremeVeinCC::GetPointName(data))
          .SetColor(active ? COLOR3B::GOLD : COLOR3B::WHITE);
      N("labNeed")
          .SetText(GlobalFunc::GetStageStarStrByLv(int(data["needLev"].Int()), true))
          .SetColor(GlobalFunc::GetColor3B(vein.GetLevel() >= data["needLev"].Int()));
      // At most one row has the dot: with two points active, rows 1 and 2 fail the first test, and
      // row 4 is held back by GetLack until 3 is active.
      N("btnSee").SetRemindFlag(!active && vein.GetLack(at).empty());
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"supreme_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // The chart and the list are made before the base goes on loading, so a hook run from there
    // would find both.
    stars_ = New<StarChart>(this, "phPos", "phCell", SupremeVeinCC::OneGradeCount,
                            SupremeVeinCC::GetCfg()["posList"]);
    points_ = CreateListView("phPoints", "phPoint", ClassOf<Point>());
    CompoundSubPage::LoadCallBack(index, loaded_times);
  }
  void ShowIndexCallBack(int index) override {
    CompoundSubPage::ShowIndexCallBack(index);
    ShowNextPoint();
  }
  void OnFlush(const Value& t, int index) override {
    CompoundSubPage::OnFlush(t, index);
    const SupremeVeinCC& vein = *SupremeVeinCC::Instance;
    // The level is stored before this flush is sent, so the burst falls on the star just lit and
    // not on the one before it.
    if (t["star"]) stars_->Burst(GlobalFunc::GetStageStar(vein.GetLevel()).star);
    // After an activation the count has already grown, so the list moves on to the point that
    // follows the one just opened.
    if (t["active"] || (t["star"] && vein.getActiveRemind())) ShowNextPoint();
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    points_->SetDataList(SupremeVeinCC::GetCfg()["attiveCfg"]);
  }
  // Ignores the upgrade it is given and reads the vein's level instead, so the labels, the button
  // and the stars all show the same level.
  void OnChoose(const Upgrade&) override {
    const int level = SupremeVeinCC::Instance->GetLevel();
    const int star = GlobalFunc::GetStageStar(level).star;
    N("labGrade").SetText(GlobalFunc::GetStageStarStrByLv(level, true));
    // One rate belongs to the whole level, so the labels of the slots differ only in their names.
    const int64_t rate = SupremeVeinCC::GetCfg()["levCfg"][level]["addRate"].Int();
    for (int slot = 1; slot <= SupremeCC::kSlots; ++slot)
      N({"labRate", slot}).SetText(L("Supreme.Rate", {GetSlotName(slot), rate}));
    // Once all ten stars of a grade are lit, the next raise leads to a new grade and the button
    // says so. At level 0 it still offers a star.
    N("btnDo").SetText(star == SupremeVeinCC::OneGradeCount ? "升 阶" : "升 星");
    stars_->SetStars(star);
  }

  static std::string GetSlotName(int slot) {
    // Only slot 2 depends on the role, and only for sex 1; otherwise the table's name is used.
    const bool is_robe = slot == 2 && RoleData::Instance->GetRoleSex() == 1;
    return is_robe ? L("Supreme.Robe") : Language("Supreme")["SlotName"][slot].Str();
  }
  void ShowNextPoint() { points_->SetSelectItemToTop(SupremeVeinCC::Instance->GetNextPoint()); }

  Own<StarChart> stars_;
  Own<ListView> points_;
};
VIEW("Supreme#Vein", SupremeVeinPage);

// Shows one point and lets the player activate it. The param flush chooses the point; a flush
// without it, such as the update after an activation, draws the same point again with its new
// state.
class SupremeVeinActiveView : public DetailView {
  void InitSkin() override { config_tab = {{"supreme_skin", 2}}; }
  void LoadCallBack(int, int) override { Click("btnDo", ON(OnDo)); }
  void OnFlush(const Value& t, int) override {
    if (t["param"]) index_ = int(t["param"]["id"].Int());
    FlushPanel();
  }
  void FlushPanel() override {
    const SupremeVeinCC& vein = *SupremeVeinCC::Instance;
    const Value point = SupremeVeinCC::GetPoint(index_);
    const int needs = int(point["needLev"].Int());
    N("labTarget").SetText(SupremeVeinCC::GetPointName(point));
    N("richNeeds")
        .ParseRichText(WordColor(GlobalFunc::GetColorStr(vein.GetLevel() >= needs),
                                 L("Supreme.Needs", {GlobalFunc::GetStageStarStrByLv(needs, true)})));
    const bool active = vein.IsActive(index_);
    // The button has two meanings, split by the same test as in OnDo: it closes the window of an
    // active point and activates any other.
    N("btnDo").SetText(active ? "关 闭" : "激 活").SetRemindFlag(!active && vein.GetLack(index_).empty());
  }
  void OnDo() {
    SupremeVeinCC& vein = *SupremeVeinCC::Instance;
    // This must come before GetLack, which finds nothing lacking in an active point; without it a
    // second press would send the request again.
    if (vein.IsActive(index_)) return CloseHelper();
    const std::string lack = vein.GetLack(index_);
    // Nothing is marked active here. The window changes when the server's answer has been stored
    // and flushed.
    lack.empty() ? vein.SendActive(index_) : ErrorRemind(lack);
  }

  // The point shown until a param flush names another.
  int index_ = 1;
};
VIEW("SupremeVeinActive", SupremeVeinActiveView);

// --- worn pieces ---

template <class Page>
class SupremePieces : public Page {
  // Each slot from 1 to 10 stands here once, though not in numeric order: the two hands, 5 and 6,
  // fall into different halves of the list.
  std::vector<int> GetSlots() const override { return {1, 2, 5, 7, 9, 3, 4, 6, 8, 10}; }
};
VIEW("Role#RoleInfoList#Supreme", SupremePieces<RolePage>);
VIEW("Browse#Equip#Supreme", SupremePieces<BrowsePageOf<SupremeCC>>);
VIEW("SupremeChoose", ChooseEquipView);
class SupremeResolveView : public ResolveGridView {
  Value GetMaterials() const override { return Cfg("RefineSupremeGodEquipCfg")["resolveItem"]; }
};
VIEW("SupremeAdvanceResolve", SupremeResolveView);

VIEW("SupremeSuit", FullSuitView);
