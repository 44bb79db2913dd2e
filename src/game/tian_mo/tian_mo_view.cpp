// The page of heavenly demons, in the window of heart demons, and where their pieces get stars.
#include "engine/scene/on_screen.h"
#include "game/tian_mo/tian_mo_cc.h"
#include "ui/api.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class TianMoCtrl : public HandlersCtrl<TianMoCtrl, TianMoCC> {
  SINGLETON(TianMoCtrl)
};
MODULE(TianMoCtrl);

// Adds the orbs, the button that raises them and the skill to the common page of a line.
// `LoadCallBack` builds the cells, `FlushPanel` redraws them from `TianMoCC`, and a flush with
// `lv` also plays the step that the server has confirmed.
class TianMoPage : public LinePage {
  // An orb, filled up to its level.
  struct Orb : BaseRender {
    // The grey picture is the empty orb. The fill is clipped to its group, so the height set in
    // `OnFlush` decides how much of it is seen.
    void CreateChildCallBack() override {
      N("imgOrb").SetGrey();
      N("grpFill").As<XLayout>()->setClippingEnabled(true);
    }
    void OnFlush() override {
      const int level = TianMoCC::Instance->GetLevel(index);
      N("labName").SetText(Language("TianMo")["SlotName"][index]);
      N("labValue").SetText(std::to_string(level) + "/" + std::to_string(TianMoCC::kTop));
      const Size size = N("imgOrb").GetContentSize();
      const Point middle = N("imgOrb").GetPosition();
      // The fill shrinks around its middle, so it's moved down by half of what is missing to keep
      // the bottom edges together. For a height of 100 and level 3 it is 30 high and sits (30 -
      // 100) / 2 = 35 lower, which puts both bottoms 50 below the middle.
      const float height = size.height * float(level) / TianMoCC::kTop;
      N("grpFill")
          .SetContentWH(size.width, height)
          .SetPosition(middle.x, middle.y + (height - size.height) / 2);
      Node(view).AddRemindEffect(level == TianMoCC::kTop,
                                 {.y = middle.y - Node(view).GetContentSize().height / 2, .id = 165});
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"tian_mo_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    // `ShowStep` finds an orb by its position in this list, so cells of an earlier load mustn't
    // stay in front of the new ones.
    orbs_.clear();
    for (int slot = 1; slot <= TianMoCC::SlotCount; ++slot) {
      orbs_.push_back(CreateCell<Orb>({"phOrb", slot}, "phOrbCell", slot));
      // The tip is made at the click, so it has the level of that moment.
      orbs_.back()->AddClickEventListener(
          [this, slot] { OpenFlushByDef("YuanShenTip", 0, "tip", cc_->GetTip(slot)); });
    }
    // Finds the line by the key of this view, which has to be among the `views` given in
    // `TianMoCC::Init`.
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()));
    Click("btnHelp", [] { RuleDescTipApi::Show(Join(Cfg("TianMoSystemConfig")["desc"], "\n\n")); });
  }
  void OnFlush(const Value& t, int index) override {
    if (const Value step = t["lv"]) ShowStep(int(step["slot"].Int()), int(step["lv"].Int()));
    LinePage::OnFlush(t, index);
  }
  // The material flies into the orb.
  void ShowStep(int slot, int level) {
    constexpr float kSeconds = 0.5f;
    // Slots count from 1, the list from 0. `TianMoCC` has already dropped slots out of range.
    XNode* orb = orbs_[size_t(slot) - 1]->GetView();
    const Upgrade* up = ups_->GetChosen();
    const int material = up ? int(up->price[1]["id"].Int()) : 0;
    const Point start = MiddleOnScreen(*N("btnDo").As());
    RenderUnit::flyToTarget({{.x = start.x,
                              .y = start.y,
                              .time = kSeconds,
                              .res = ResPath::GetItem(ItemData::GetItemConfig(material)->icon)}},
                            RenderUnit::Fly_Target_Custome, Tie([this, orb, level] {
                              // Runs when the material arrives. The server raises an orb before it
                              // sends the level, so 0 can only mean that the orbs were emptied for
                              // a new layer.
                              PlayEffectOnceNew(87, {}, orb);
                              if (!level) PlayEffectOnceNew(185);  // a new layer
                            }),
                            MiddleOnScreen(*orb));
  }

  void FlushPanel() override {
    LinePage::FlushPanel();
    for (auto& orb : orbs_) orb->Flush();
    for (int slot = 1; slot <= TianMoCC::EquipCount; ++slot) {
      const EquipSlotCell* cell = equip->GetCell(line, slot);
      // Only ever sets the flag, so a dot that `LinePage::FlushPanel` has put there for a better
      // piece stays. For the same reason the base must run first.
      if (UpgradeLine::OfView("TianMoUp")->CanDo(slot)) Node(cell->GetView()).SetRemindFlag(true);
    }
    ups_->Flush();
    // The layer is 0 until the server tells it, and the title then shows the first one. The check
    // of the skill below uses the real value.
    const int layer = std::max(cc_->GetLayer(), 1);
    N("labTitle").SetText(TianMoCC::GetLayerName(layer));
    const Value cfg = Cfg("TianMoSystemConfig"), skill = cfg["suitSkill"][1];
    const bool works = cc_->GetLayer() >= skill["nStage"].Int();
    N("imgSkillIcon").SetGrey(!works);
    N("labSkillState")
        .SetText(L(works ? "TianMo.SkillWorks" : "TianMo.SkillFrom",
                   {TianMoCC::GetLayerName(int(skill["nStage"].Int()))}))
        .SetColor(works ? COLOR3B::GREEN : COLOR3B::RED);
    N("richDesc")
        .ParseRichText(Format(cfg["skillDesc"].Str(), {skill["nRate"], skill["nValue"], skill["nCd"]}), 18);
  }

  TianMoCC* cc_ = TianMoCC::Instance;
  std::vector<Own<Orb>> orbs_;
  Own<UpgradePanel> ups_;
};
VIEW("XinMo#TianMo", TianMoPage);

VIEW("TianMoChoose", ChooseEquipView);

// Opened from the tip of a piece, it chooses that piece by `pos`. A flush without `slot` leaves
// the choice alone.
class TianMoUpView : public CommonUpView {
  void InitSkin() override { config_tab = {{"tian_mo_skin", 2}}; }
  void OnFlush(const Value& t, int index) override {
    CommonUpView::OnFlush(t, index);
    if (t["slot"]) ups->Choose(int(t["slot"]["pos"].Int()));
  }
};
VIEW("TianMoUp", TianMoUpView);
