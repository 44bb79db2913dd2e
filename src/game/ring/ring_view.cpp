// The window of rings: all of them in a list, and a page for each, where it is made or raised.
#include "game/ring/ring_cc.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/rich_text/write_marks.h"
#include "ui/widget/small_door.h"
#include "ui/widget/stage_place.h"

class RingCtrl : public HandlersCtrl<RingCtrl, RingCC> {
  SINGLETON(RingCtrl)
};
MODULE(RingCtrl);

class RingView : public BigWindow {
  // A ring, with the red dot of its page.
  struct Cell : BaseRender {
    Own<ItemCell> cell;
    void CreateChildCallBack() override { cell = CreateItemPicture<BaseCell>("phItem"); }
    // A normal ring looks like the next one to be made, and those of cut and defence always like their first.
    Value GetPicture(int level) const {
      const int ring = index - RingCC::MaxPos - 1;
      if (ring < 0) return UpgradeLine::OfView(data["page"].Str())->GetNext(1)[0].to;
      const bool changes = ring != RingCC::CutPos && ring != RingCC::DefendPos;
      return RingCC::GetSpecialItem(ring, changes ? RingCC::GetStage(level) : 1);
    }
    // The picture may show the next stage, so the text names the one that the role has.
    std::string GetText(const RingCC::State& state) const {
      if (!state.active) return L("Ring.NotYet");
      if (state.level) return GlobalFunc::GetStageStarStrByLv(state.level, true);
      return L("Ring.Has",
               {GlobalFunc::GetChinese(EquipLine::GetStage(RingCC::Instance->GetSlotEquip(index)))});
    }
    void OnFlush() override {
      const RingCC::State state = RingCC::Instance->GetState(index);
      cell->SetData(GetPicture(state.level));
      N("labName").SetText(data["name"]);
      N("labState").SetText(GetText(state)).SetColor(GlobalFunc::GetColor3B(state.active));
      Node(view).SetRemindFlag(UpgradeLine::OfView(data["page"].Str())->CanDo());
    }
  };

  void InitTabbarData() override {
    InsertSkinTo({"ring_ui_cfg", 1});
    AddPages();
  }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OpenPage));
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    if (!GetOpenPage()) OpenPage(GetDefaultIndex());
    FlushPanel();
    constexpr int kShown = 5;
    list_->SetSelectItemToTop(GetOpenPage() > kShown ? GetOpenPage() : 1);
  }
  // {slot}: opens the page of that ring.
  void OnFlush(const Value& t, int) override {
    if (t["param"]) OpenPage(int(t["param"]["slot"].Int()));
    if (t["change"]) OpenPage(int(t["change"][1].Int()));
    FlushPanel();
  }
  void FlushPanel() override {
    std::vector<Value> rows;
    for (const auto& page : view_def->child_group)
      rows.push_back({{"name", page->name}, {"page", page->GetKeys()}});
    list_->SetDataList(rows);
    list_->ChangeToIndex(GetOpenPage());
  }

  int GetOpenPage() const {
    for (const auto& page : view_def->child_group)
      if (page->open) return page->index;
    return 0;
  }
  // The first ring that can be made or raised, else the first of all.
  int GetDefaultIndex() const {
    for (const auto& page : view_def->child_group)
      if (UpgradeLine::OfView(page->GetKeys())->CanDo()) return page->index;
    return 1;
  }
  void OpenPage(int place) {
    if (place >= 1 && place <= int(view_def->child_group.size()))
      OpenViewByDef(view_def->child_group[size_t(place) - 1].get());
  }

  Own<ListView> list_;
};
VIEW("Ring", RingView);

class RingBasePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"ring_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    const Placeholder& at = Ph("phDisplay");
    ring_anim_ = AnimateSprite::create();
    at.parent.Add(ring_anim_, 5).SetPosition(at.x, at.y);
    door_ = New<SmallDoor>(Point{at.x, at.y}, Size{at.w, at.h}, 10);
    Click("btnPreview", [] { OpenViewByDef("RingPreview"); });
  }

  void OnChoose(const Upgrade& up) override {
    const int ring = view_def->index - RingCC::MaxPos - 1;  // below 0: a normal one
    const bool has = bool(up.from);
    const ItemPtr item = has ? up.from : up.to;
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item ? int(item->item_id) : 0);
    // For normal rings and the flame ring the animation is only the fire behind the picture; for the others
    // it is the ring itself.
    N("imgRing")
        .SetImage(ResPath::GetItem(cfg->icon))
        .SetScale(2)
        .SetLocalZOrder(6)
        .SetVisible(ring <= RingCC::Flame);
    StagePlace(ring_anim_).Light({-70, -85, 140, 170});
    N("btnPreview").SetVisible(ring == RingCC::Flame);
    N("richWay").SetVisible(ring <= RingCC::Flame || RingCC::Instance->GetBuyState(ring));
    N("btnDo").SetText(L(ring < 0 ? "Ring.Make" : has ? "Ring.Raise" : "Ring.Activate"));
    has || ring < 0 ? door_->Open() : door_->Close(Ph("phDisplay").parent);
    if (ring < 0) {
      constexpr int kFirstSheet = 11;
      Play(ResPath::GetFlameRingAnimPath(kFirstSheet + view_def->index - 1));
      N("labName").SetText(up.name);
      N("richStar")
          .ParseRichText(L("Ring.Stage", {GlobalFunc::GetChinese(EquipLine::GetStage(up.from))}), 20);
      N("richSkill").ParseRichText(ItemData::GetItemDesc(up.to ? int(up.to->item_id) : 0), 18);
      return;
    }
    const auto [stage, star] = GlobalFunc::GetStageStar(RingCC::Instance->GetSpecialLv(ring));
    Play(RingCC::GetRingAnim(ring, stage));
    N("labName").SetText(up.name + " " + L("Ring.Stage", {GlobalFunc::GetChinese(stage)}));
    N("richStar").ParseRichText(Stars(star));
    std::string skill = RingCC::GetSpecialSkill(ring, stage);
    const std::string next = RingCC::GetSpecialSkill(ring, stage + 1);
    if (!up.IsTop() && has && !next.empty())
      skill += "\n" + WordColor(COLORSTR::GRAY, L("Ring.NextStage", {next}));
    N("richSkill").ParseRichText(skill, 18);
  }
  void Play(const ResPath::Anim& anim) { RenderUnit::UpdateAnimate(ring_anim_.get(), anim); }

  Ref<AnimateSprite> ring_anim_;
  Own<SmallDoor> door_;
};
VIEW("Ring#*", RingBasePage);

class RingPreviewView : public PopupView {
  void InitSkin() override { config_tab = {{"ring_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    constexpr int kThrow = 106;
    const Placeholder& at = Ph("phEffect");
    RenderUnit::CreateEffectNew(kThrow, at.parent, 100, FrameTime::Effect, RenderUnit::kEndless,
                                Point{at.x, at.y});
  }
};
VIEW("RingPreview", RingPreviewView);
