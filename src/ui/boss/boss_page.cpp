/*
 * Runs a page of bosses grouped by layer, as an accordion if the layout has phMenu and else as a
 * plain list, with details of the selected boss. Subclasses supply the rows and the answers about
 * them, and select_data holds the chosen row, from which the details are drawn. OnChoose stores a
 * row and calls FlushPanel. If the rows no longer match listed_, that hands over to FlushMenu,
 * which rebuilds the list and chooses again. Between flushes a timer calls FlushTime to keep the
 * countdown and the button current.
 */
#include "ui/boss/boss_page.h"

#include "core/json.h"
#include "core/language.h"
#include "core/time_util.h"
#include "engine/widgets/check_box.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "ui/widget/roll_txt_view.h"

void BossTab::OnFlush() {
  RollText(N("labName").SetText(data["name"]));
  Node(view).SetRemindFlag(bool(data["dot"]));
}

// Serves layers and bosses alike, with IsChild telling them apart. The page arrives boxed as the
// menu's param; if it can't be unboxed, the colours stay as they are and there is no dot.
struct BossBasePage::Cell : AccordionTxtRender {
  const BossBasePage* GetPage() const { return dynamic_cast<BossBasePage*>(detail::UnboxObject(param)); }

  void OnFlush() override {
    const BossBasePage* page = GetPage();
    if (IsChild() && page) {
      const bool is_there = page->IsAvailable(data);
      secondNormal = is_there ? COLOR3B::GREEN : COLOR3B::GRAY;
      secondSelect = is_there ? COLOR3B::GREEN : COLOR3B::TU1;
    }
    AccordionTxtRender::OnFlush();
    OnSelectChange(IsSelect());
  }
  int GetRemind() override {
    const BossBasePage* page = GetPage();
    if (!page || !data) return 0;
    if (IsChild()) return page->HasDot(data);
    // A layer has a dot as soon as one of its bosses has one.
    for (const Value& boss : data["child"])
      if (page->HasDot(boss)) return 1;
    return 0;
  }
};

// An entry of the plain list.
struct BossBasePage::Row : BaseRender {
  void OnFlush() override {
    // Each row carries its page, which FlushMenu puts there.
    const auto* page = dynamic_cast<BossBasePage*>(detail::UnboxObject(data["page"]));
    if (!page) return;
    RollText(N("labName")
                 .SetText(data["name"])
                 .SetColor(page->IsAvailable(data) ? COLOR3B::GREEN : COLOR3B::GRAY));
    Node(view).SetRemindFlag(page->HasDot(data));
  }
};

void BossBasePage::LoadCallBack(int, int) {
  if (HasPh("phMenu")) {
    menu_ = CreateAccordion("phMenu", ClassOf<Cell>(), [this](int, const Value& boss) { OnChoose(boss); });
    menu_->SetParam(Box(this));
    menu_->SetSelectType(AccordionSelect::First);
  } else {
    list_ = CreateListView("phList", "phCell", ClassOf<Row>(),
                           [this](int, const Value& boss) { OnChoose(boss); });
  }
  model_ = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
  drops_ = CreateItemListView("phDrop");
  Click("btnEnter", [this] {
    if (select_data) OnEnter();
  });
  if (Has("checkRemind"))
    Click("checkRemind", [this] {
      // Flips the stored state, not that of the box. The flush then sets the box from GetRemind,
      // so it shows what was really stored.
      if (select_data) SetRemind(select_data, !GetRemind(select_data));
      FlushPanel();
    });
  if (Has("richWay")) Click("richWay", [this] { OnClickLink(); });
  AddRunQuest([this] { FlushTime(); }, 1);
}

Value BossBasePage::GetFullRows() const {
  Value layers = Value::NewTable();
  for (const Value& layer : GetShowList()) {
    // Layers and bosses are copied before fields are added, which leaves the tables of GetShowList
    // as they were for the comparison with listed_. A boss gets its layer's trueIndex, so that a
    // row alone tells where it belongs, and the layer's showDrop only if it has none.
    Value shown = layer.Copy(), bosses = Value::NewTable();
    for (const Value& row : layer["child"]) {
      Value boss = row.Copy();
      boss.Set("trueIndex", layer["trueIndex"]);
      boss.Set("name", Boss::GetMosterCfg(int(row["bossId"].Int()))["name"]);
      if (!boss["showDrop"]) boss.Set("showDrop", layer["showDrop"]);
      bosses.Push(boss);
    }
    shown.Set("child", bosses);
    layers.Push(shown);
  }
  return layers;
}

void BossBasePage::FlushMenu() {
  const Value chosen = select_data, layers = GetFullRows();
  select_data = {};
  // Must be stored before Choose: choosing leads to FlushPanel, which would find an outdated
  // listed_ and come back here without end.
  listed_ = WriteJson(GetShowList());
  if (menu_) {
    menu_->SetData(layers);
  } else {
    Value rows = Value::NewTable();
    for (const Value& layer : layers)
      for (Value boss : layer["child"]) {
        boss.Set("page", Box(this));
        rows.Push(boss);
      }
    list_->SetDataList(rows);
  }
  // The previous selection wins if its layer is still listed. Its boss may be gone, as Choose then
  // falls back to the layer's first.
  Value first = GetTreeChild();
  for (const Value& layer : layers)
    if (layer["trueIndex"] == chosen["trueIndex"]) first = chosen;
  Choose(first["trueIndex"].Int(), first["index"].Int());
}

void BossBasePage::ShowIndexCallBack(int) {
  // With no selection to restore, GetTreeChild decides where the page opens.
  select_data = {};
  FlushMenu();
}

void BossBasePage::OnFlush(const Value& t, int) {
  FlushPanel();
  const Value wanted = t["select"];
  if (wanted[1]) Select(int(wanted[1].Int()), int(wanted[2].Int()));  // tickets in the bag select no boss
}

void BossBasePage::Choose(int64_t layer, int64_t boss) {
  if (list_) {
    // Take rows with layers 1, 1, 2, 2 and bosses 1, 2, 1, 2. For layer 2, boss 2, the third row
    // sets chosen to 3 and the fourth to 4. An unknown boss of layer 2 leaves it at 3, an unknown
    // layer at 1.
    int place = 0, chosen = 1, of_layer = 0;
    for (const Value& row : list_->GetDataList()) {
      ++place;
      if (row["trueIndex"] != layer) continue;
      if (!of_layer) chosen = of_layer = place;
      if (row["index"] == boss) chosen = place;
    }
    list_->SetSelectItemToTop(chosen);
    return list_->SelectIndex(chosen);
  }
  // The same fallbacks apply in the menu: the first layer, and the first boss of the layer found.
  int tree = 1, child = 1, place = 0;
  for (const Value& one : menu_->GetData()) {
    ++place;
    if (one["trueIndex"] != layer) continue;
    tree = place;
    int row = 0;
    for (const Value& candidate : one["child"])
      if (++row; candidate["index"] == boss) child = row;
  }
  menu_->SetSelectItemToTop(child, tree, false);
  // Without an item at that place nothing is chosen, and select_data stays empty after a rebuild.
  if (AccordionItemRender* chosen = menu_->GetItem(tree, child)) OnChoose(chosen->GetData());
}

// Only for the plain list, as list_ is null in a page with a menu. Gives the layer's first row, or
// an empty node if the layer isn't listed or the row has no item.
Node BossBasePage::GetRowOf(int64_t layer) const {
  int place = 0;
  for (const Value& row : list_->GetDataList())
    if (++place; row["trueIndex"] == layer) {
      const BaseRender* shown = list_->GetItemAt(place);
      return shown ? Node(shown->GetView()) : Node();
    }
  return {};
}

void BossBasePage::OnChoose(const Value& boss) {
  // A row with a child table is a layer, which can't be selected.
  if (!boss || boss["child"]) return;
  select_data = boss;
  FlushPanel();
}

void BossBasePage::FlushPanel() {
  // Comparing the text finds a change in any field of the rows. An unchanged list keeps its items,
  // which are only refreshed.
  if (WriteJson(GetShowList()) != listed_) return FlushMenu();  // selects a boss, which flushes again
  if (menu_) {
    menu_->FlushAll();
    menu_->OnCheckRemind();
  } else {
    list_->RefreshCurItems();
  }
  if (!select_data) return;
  const Value monster = Boss::GetMosterCfg(int(select_data["bossId"].Int()));
  model_->Show(int(monster["modelid"].Int()));
  N("labName").SetText(monster["name"]);
  // A new list may have selected another boss.
  const std::string place = select_data["trueIndex"].Str() + "/" + select_data["index"].Str();
  // Layer 2, boss 3 and monster 40 are hashed as "2/3/40", so the number follows the boss behind
  // the button. The slashes keep layer 1, boss 23 apart from layer 12, boss 3.
  N("btnEnter").SetMeaning(int64_t(std::hash<std::string>()(place + "/" + select_data["bossId"].Str())));
  N("labLevel").SetText(monster["level"].Str() + L("Common.Ji"));
  drops_->SetData(ItemApi::GetMyAwards(select_data["showDrop"]));
  if (Has("checkRemind")) {
    N("grpRemind").SetVisible(CanRemind(select_data));
    if (auto* box = N("checkRemind").As<XCheckBox>()) box->setSelected(GetRemind(select_data));
  }
  UpdateCondCost();
  FlushTime();
}

std::string BossBasePage::FormatLeft(double seconds) const { return TimeUtil::FormatSecond2Str(seconds); }

void BossBasePage::FlushTime() {
  // The timer also fires with nothing selected or the page closed.
  if (!select_data || !IsOpen()) return;
  const double left = GetBossTime(select_data);
  // HUGE_VAL marks a boss that rests, so it has to be caught before FormatLeft, which needs a
  // finite time.
  N("labTime")
      .SetText(left <= 0          ? GetAliveText()
               : left == HUGE_VAL ? L("Boss.Rests")
                                  : L("Boss.BackIn", {FormatLeft(left)}))
      .SetColor(left <= 0 ? COLOR3B::GREEN : COLOR3B::RED);
  // Set on each tick, so the button and its dot follow the countdown without waiting for a flush.
  N("btnEnter").SetEnabled(CanPress(select_data)).SetRemindFlag(HasDot(select_data));
}
