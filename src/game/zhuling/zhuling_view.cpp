// Infusing slots: a page of the window of forging.
#include "game/zhuling/zhuling_cc.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class ZhuLingCtrl : public HandlersCtrl<ZhuLingCtrl, ZhuLingCC> {
  SINGLETON(ZhuLingCtrl)
};
MODULE(ZhuLingCtrl);

// Shows the slot chosen in the inherited panel and the skills that its level brings. Each choice
// fills the skill list again, and a comparison with what was shown before tells a rise from a
// change of slot.
class ZhuLingPage : public CompoundSubPage {
  // A skill of the slot: {lv = level of the slot, cfg}.
  struct SkillCell : BaseRender {
    bool CanSelect() const override { return false; }
    void OnFlush() override {
      const int level = int(data["cfg"]["needLev"].Int());
      // `lv` is the level of the slot, so the cells share it, and each compares it with the level
      // that its own skill needs.
      const bool reached = data["lv"].Int() >= level;
      N("imgIcon").SetImage(ResPath::GetZhuLing("skill_" + std::to_string(index))).SetGrey(!reached);
      N("labName")
          .SetText(data["cfg"]["title"])
          .SetColor(reached ? Str2C3b(ZhuLingCC::GetLvColor(level)) : COLOR3B::GRAY);
      N("labLv").SetText(reached ? L("ZhuLing.Reached") : L("ZhuLing.Tip3", {ZhuLingCC::FormatLv(level)}));
      N("labLv").SetColor(GlobalFunc::GetColor3B(reached));
    }
  };

  void InitSkin() override { config_tab = {{"zhuling_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    skills_ = CreateListView(
        "phSkill", "phCell", ClassOf<SkillCell>(),
        [](int place, const Value& skill) {
          // The view gets the place and the level rather than the row, and looks the skill up
          // again itself.
          OpenFlushByDef("ZhuLingSkill", 0, "skill",
                         {{"flushTime", 0.01}, {"lv", skill["lv"]}, {"index", place}});
        },
        ScrollDir::Horizontal);
  }
  void OnChoose(const Upgrade& up) override {
    // The panel offers the next level; the slot has the one below.
    const int level = up.level - 1;
    N("labLevel").SetText(ZhuLingCC::FormatLv(level));
    const int stage = GlobalFunc::GetStageStar(level, false, ZhuLingCC::StarCount).stage;
    N("richStar")
        .ParseRichText(Format("{star;%d;%d;%d}", {ZhuLingCC::GetStar(level), ZhuLingCC::StarCount, stage}));
    std::vector<Value> rows;
    for (const Value& skill : Cfg("EquipZhuLingCfg")["ZhuLingSuitAttrs"])
      rows.push_back({{"lv", level}, {"cfg", skill}});
    skills_->SetDataList(rows);
    // Stores what is shown now and returns what was shown before. Raising slot 2 from 12 to 13
    // finds {2, 12}: the same slot and one level more, so ShowReached(13) runs. Another slot
    // scrolls the list back instead.
    const auto [slot, before] = std::exchange(shown_, {up.slot, level});
    if (slot != up.slot) skills_->JumpToLeft();
    if (slot == up.slot && level == before + 1) ShowReached(level);
  }
  // Scrolls to the skill that the new level has activated, and plays an effect on it.
  void ShowReached(int level) {
    // Searches the cells for a skill that needs exactly this level, so at other levels nothing
    // happens. The list must already have the new data.
    for (const auto& cell : skills_->GetAllItems())
      if (cell->GetData()["cfg"]["needLev"].Int() == level) {
        constexpr float kSeconds = 0.35f;
        skills_->MoveItemToLeft(cell->GetIndex(), kSeconds);
        const Size size = cell->GetView()->getContentSize();
        PlayEffectOnceNew(12, Point{size.width / 2, size.height / 2}, cell->GetView());
      }
  }

  std::pair<int, int> shown_;  // slot and level
  Own<ListView> skills_;
};
VIEW("Equipment#ZhuLing", ZhuLingPage);

class ZhuLingSkillView : public DetailView {
  void InitSkin() override { config_tab = {{"zhuling_skin", 2}}; }
  void LoadCallBack(int, int) override { attr_ = CreateAttrView1("phAttr"); }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    // `index` is the place of the clicked cell, and also picks the icon. A place without a row
    // leaves the view as it is.
    const Value skill = t["skill"], cfg = Cfg("EquipZhuLingCfg")["ZhuLingSuitAttrs"][skill["index"]];
    if (!cfg) return;
    const int level = int(cfg["needLev"].Int());
    const bool reached = skill["lv"].Int() >= level;
    N("labTitle").SetText(cfg["title"]).SetColor(Str2C3b(ZhuLingCC::GetLvColor(level)));
    N("imgIcon").SetImage(ResPath::GetZhuLing("skill_" + skill["index"].Str())).SetGrey(!reached);
    N("labDesc")
        .SetText(L("ZhuLing.Tip4", {ZhuLingCC::FormatLv(level)}))
        .SetColor(GlobalFunc::GetColor3B(reached));
    // The attributes show before the skill is reached, too, but in grey.
    attr_->SetColor(reached ? COLORSTR::BROWN4 : COLORSTR::GRAY,
                    reached ? COLORSTR::WHITE_1 : COLORSTR::GRAY);
    attr_->SetData(cfg["props"]);
  }

  Own<AttrView> attr_;
};
VIEW("ZhuLingSkill", ZhuLingSkillView);
