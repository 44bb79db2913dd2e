// Mount equipment: a page in the window of mounts, and the windows to make, raise and take apart a piece.
#include "game/mount/api.h"
#include "game/mount_equip/mount_equip_cc.h"
#include "game/role/api.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/item/item_list_view.h"

using namespace MountEquip;

class MountEquipCtrl : public HandlersCtrl<MountEquipCtrl, MountEquipCC> {
  SINGLETON(MountEquipCtrl)
};
MODULE(MountEquipCtrl);

// The set bonuses of a grade, a line for each number of pieces.
static std::string GetSuitText(int mount, int grade) {
  std::string text;
  // Counted once for all rows, since each row differs only in how many pieces it needs.
  const int count = MountEquipCC::Instance->CountOf(mount, grade);
  for (const Value& row : GetCfg()["suits"][grade]) {
    const bool counts = count >= row["needNum"].Int();
    std::string attrs;
    for (const Value& attr : RoleApi::FormatRoleAttrStr(row["property"], false))
      attrs += " " + attr["type_str"].Str() + attr["value_str"].Str();
    // Rows out of reach stay in the text, in grey. The line break goes before every row but the
    // first, so the text has no empty line at its end.
    text += (text.empty() ? "" : "\n") + WordColor(counts ? COLORSTR::GREEN : COLORSTR::GRAY2,
                                                   L("MountEquip.Tip17", {row["needNum"]}) + attrs);
  }
  return text;
}
// Gives the grade and the count, such as 4 of 6. The colour turns only when all six places reach
// the grade, even if smaller bonuses already count.
static std::string GetSuitTitle(int mount, int grade) {
  const int count = MountEquipCC::Instance->CountOf(mount, grade);
  return L("MountEquip.Tip3", {grade}) +
         WordColor(GlobalFunc::GetColorStr(count >= kPlaces), L("MountEquip.Count", {count, kPlaces}));
}

// Shows the six places of one mount beside the list of mounts. Choosing a mount changes `mount_`
// and flushes the page, which then derives slots, grade and texts from it.
class MountSaddlePage : public LinePage {
  struct Cell : BaseRender {
    Own<BaseCell> item;
    void CreateChildCallBack() override { item = CreateItemPicture<BaseCell>("phItem"); }
    void OnFlush() override {
      const Value cfg = Mount::GetCfg(index);
      // The same test by which `GetNext` offers upgrades, so a grey mount has no remind flag from
      // them.
      const bool is_there = Mount::GetLv(index) > 0;
      item->SetData(cfg["item"]);
      item->MakeGray(!is_there);
      N("labName").SetText(cfg["MountName"]);
      // Grade 1 is the lowest that `CountOf` is asked for here, so the label counts pieces of
      // whatever grade.
      N("labState")
          .SetText(is_there ? L("MountEquip.Worn", {MountEquipCC::Instance->CountOf(index, 1), kPlaces})
                            : L("MountEquip.NotYet", {cfg["needLev"]}));
      Node(view).SetRemindFlag(CanDo(index));
    }
  };
  // One place that can be made or raised is enough to flag the whole mount.
  static bool CanDo(int of) {
    for (int place = 1; place <= kPlaces; ++place)
      if (MountEquipCC::Instance->GetUps()->CanDo(SlotOf(of, place))) return true;
    return false;
  }

  void InitSkin() override { config_tab = {{"mount_equip_ui_cfg", 1}}; }
  std::vector<int> GetSlots() const override {
    std::vector<int> slots;
    // Mount 2 gives slots 7 to 12.
    for (int place = 1; place <= kPlaces; ++place) slots.push_back(SlotOf(mount_, place));
    return slots;
  }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    mounts_ = CreateListView("phList", "phMountCell", ClassOf<Cell>(), [this](int chosen, const Value&) {
      mount_ = chosen;
      FlushPanel();
    });
  }
  // A cell takes its position in this list for the number of its mount, and so does `mount_`.
  // Mounts with a level therefore have to stand first in the table, without gaps.
  void ShowIndexCallBack(int) override {
    std::vector<Value> rows;
    for (const Value& row : Cfg("MountCfg"))
      if (row["needLev"]) rows.push_back(row);  // the others only look different
    mounts_->SetDataList(rows);
    mounts_->ChangeToIndex(mount_);
    FlushPanel();
  }
  void FlushPanel() override {
    // The cells get the slots of the chosen mount before the base class fills them.
    equip->SetSlots(GetPlaces());
    LinePage::FlushPanel();
    // Finds the grade to strive for: the first that not all six places reach. If the weakest of
    // six pieces has grade 2, grades 1 and 2 are passed and grade 3 is shown. The search stops at
    // the last grade that has bonuses, so a full set of the best still has a text.
    int grade = 1;
    while (MountEquipCC::Instance->CountOf(mount_, grade) == kPlaces && GetCfg()["suits"][grade + 1]) ++grade;
    for (int slot : GetSlots())
      Node(equip->GetCell(line, slot)->GetView())
          .SetRemindFlag(MountEquipCC::Instance->GetUps()->CanDo(slot));
    N("labTitle").SetText(Mount::GetCfg(mount_)["MountName"]);
    N("richTotal").ParseRichText(GetSuitTitle(mount_, grade));
    N("richSuit").ParseRichText(GetSuitText(mount_, grade), 18);
    // The counts and flags in the list depend on the same pieces as the page.
    mounts_->RefreshCurItems();
  }

  // A reference, so the choice is written straight to the controller, where the tip's set section
  // reads it and where it outlasts the page.
  int& mount_ = MountEquipCC::Instance->shown_mount;
  Own<ListView> mounts_;
};
VIEW("Mount#Saddle", MountSaddlePage);

// Makes the piece of a place, or raises it.
class MountEquipView : public CommonUpView {
 public:
  MountEquipView() { needs_data = true; }

 private:
  void InitSkin() override { config_tab = {{"mount_equip_ui_cfg", 2}}; }
  void OnFlush(const Value& t, int) override {
    // A flush without a param keeps the slot chosen before.
    if (t["param"]) slot_ = int(t["param"]["slot"].Int());
    FlushPanel();
  }
  void FlushPanel() override {
    ups->Flush();
    ups->Choose(slot_);
  }
  void OnChoose(const Upgrade& up) override {
    // Without a piece to start from, the upgrade makes the first one.
    N("btnDo").SetText(L(up.from ? "MountEquip.Raise" : "MountEquip.Make"));
  }

  int slot_ = 1;
};
VIEW("MountEquip", MountEquipView);

// Shows the materials from a piece before it is taken apart.
class MountSplitView : public DetailView {
  void InitSkin() override { config_tab = {{"mount_equip_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    piece_ = CreateItemCell<BaseCell>("phItem");
    gains_ = CreateItemListView("phAward");
    // Reads the slot at the press, so one handler serves whichever piece was shown last. The
    // window stays open until the server's list shows the place empty.
    Click("btnDo", [this] { MountEquipCC::Instance->SendSplit(slot_); });
  }
  void OnFlush(const Value& t, int) override {
    const Value param = t["param"];
    if (!param) {  // the equipment has changed
      if (!MountEquipCC::Instance->GetVo(slot_)) CloseHelper();
      return;
    }
    slot_ = int(param["slot"].Int());
    const ItemPtr shown = ItemData::ToItem(param["item_id"]);
    piece_->SetData(shown);
    N("labName").SetText(ItemData::GetItemShowName(shown, nullptr));
    // Chosen by the stage of the piece, as the server does when it pays out.
    gains_->SetData(GetCfg()["gains"][EquipLine::GetStage(shown)]);
  }

  int slot_ = 0;
  Own<BaseCell> piece_;
  Own<ItemListView> gains_;
};
VIEW("MountSplit", MountSplitView);

// --- tips ---

static int SlotOf(const TipItem& tip) {
  // 0 when the tip wasn't opened from the page of mount equipment, such as for a piece in the bag.
  return tip.param["page"].Str() == "Mount#Saddle" ? int(tip.param["slot"].Int()) : 0;
}

static const TipSection suit{
    46, ItemKinds::GetIsMountEquip, [](TipText& tip) {
      const int slot = SlotOf(tip), grade = tip.cfg->stype;
      // A piece without a slot belongs to no mount yet, so it is compared with the mount shown
      // last on the page.
      const int mount = slot ? MountOf(slot) : MountEquipCC::Instance->shown_mount;
      SuitRow pieces;
      for (int place = 1; place <= kPlaces; ++place) {
        const int of = SlotOf(mount, place);
        // A place is lit only if its piece has at least the grade of the tip's item, which is also
        // how the title counts.
        pieces.members.push_back(
            {MountEquipCC::GetName(of), EquipLine::GetStage(MountEquipCC::Instance->GetVo(of)) >= grade});
      }
      tip.Title(GetSuitTitle(mount, grade))
          .Line(pieces.GetMembers(kPlaces / 2))
          .Line(GetSuitText(mount, grade));
    }};

// Shown only for a piece at its place, so `run` has a real slot to pass on. `window` is kept as a
// bare pointer and has to outlive the action, as a string literal does.
static TipAct::Config Open(int place, const char* name, const char* window) {
  return {
      .place = place,
      .name = name,
      .from = EquipTip::FROM_NORMAL,
      .kinds = ItemKinds::GetIsMountEquip,
      .shows = [](const TipItem& tip) { return SlotOf(tip) > 0; },
      .run =
          [window](const TipItem& tip) {
            // The window that raises a piece reads only the slot; the one that splits it needs the
            // item as well.
            Feature::OpenFlushByDef(window, 0, "param", {{"slot", SlotOf(tip)}, {"item_id", tip.cfg->id}});
          }};
}
static const TipAct raise{Open(10, "MountEquip.BtnRaise", "MountEquip")},
    split{Open(11, "MountEquip.BtnSplit", "MountSplit")};
