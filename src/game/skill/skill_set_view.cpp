// Sets up the skill bar: skills and items are dragged onto it, from place to place, or off it. A thing is {type, id}, as in the settings.
#include "game/bag/api.h"
#include "game/misc/api.h"
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "game/skill/skill_data.h"
#include "ui/input/ui_drag.h"

// Fills the two bars by dragging: a BarSource offers a thing, and a BarPlace takes one, trades it
// or loses it. A drop does not change a cell directly: it goes through put into the store of that
// bar. FlushPanel, bound to the store's change event, then reads the places back. Both windows
// share these cells and differ in the put they install, the store behind it and the things they
// offer.
static bool IsSkill(const Value& thing) { return thing["type"].Int() == SKILL_BAR_TYPE::SKILL; }
static std::string GetThingIcon(const Value& thing) {
  const int id = int(thing["id"].Int());
  return IsSkill(thing) ? ResPath::GetSkillIcon(SkillData::Instance->GetSkillIconId(id))
                        : ResPath::GetItem(ItemApi::GetItemConfig(id)->icon);
}

// A copy of the picture follows the finger.
static Own<UiDrag> MakeDrag(BaseRender& cell) {
  auto drag = cell.New<UiDrag>();
  // Makes the picture at touch time, so it shows what the cell holds then. The reference to the
  // cell stays valid because the cell owns the drag in a member.
  drag->BindTouchBegan(
      [&cell]() -> Ref<XNode> { return XUI::CreateImageView(0, 0, GetThingIcon(cell.GetData())); });
  return drag;
}

// A skill or an item that can be put on the bar.
struct BarSource : BaseRender {
  void CreateChildCallBack() override { drag = MakeDrag(*this); }
  void OnFlush() override {
    const int id = int(data["id"].Int());
    N("imgIcon").SetImage(GetThingIcon(data));
    N("labName").SetText(IsSkill(data) ? SkillData::Instance->GetSkillName(id)
                                       : ItemApi::GetItemConfig(id)->name);
    if (Has("labCount")) N("labCount").SetText(BagApi::GetItemNumInBagById(id));
    drag->SetUi(N("imgIcon"), data, "source");
  }
  Node CreateSelectEffect() override { return {}; }
  Own<UiDrag> drag;
};

struct BarPlace : BaseRender {
  void CreateChildCallBack() override {
    drag = MakeDrag(*this);
    drag->BindOnHit([this](const UiDrag::Drop& from) {
      if (from.source) put(index, from.source);
    });
    // Runs before BindOnHit of the other place, so that two filled places swap their things.
    drag->BindDragComplete([this](const UiDrag::Drop& to) {
      // Runs on the place where the drag began; to.source is what the target holds. If place 1
      // with A is dropped on place 2 with B, 1 gets B here, then 2 gets A in BindOnHit. If 2 is
      // empty, 1 is cleared, so A has moved. A drop on a weak node leaves this place as it was.
      if (to.node || !to.weak) put(index, to.source);
    });
  }
  void OnFlush() override {
    N("labKey").SetText(index);
    N("imgIcon").SetVisible(bool(data));
    constexpr float kInFrame = 0.75f;  // a skill has a frame of its own
    // Skipped for an empty place, as GetThingIcon would take nil for an item. The scale is set for
    // skills too, so that one replacing an item returns to full size.
    if (data) N("imgIcon").SetImage(GetThingIcon(data)).SetScale(IsSkill(data) ? 1 : kInFrame);
    // The frame is registered, not the icon, because the icon is hidden while the place is empty
    // and the place must still take drops.
    drag->SetUi(N("imgFrame"), data, "place", false);
  }
  std::function<void(int place, const Value& thing)> put;  // nil clears the place
  Own<UiDrag> drag;
};

// Entries are ids, or records with an item_id.
static Value GetBarItems(Name list) {
  Value things = Value::NewTable();
  // The entry itself is the default: 305 gives the id 305, and so does a record whose item_id is
  // 305.
  for (const Value& item : Cfg("CLIENT_GAME_GLOBAL_CFG")[list])
    things.Push({{"type", SKILL_BAR_TYPE::ITEM}, {"id", item["item_id"].Int(item.Int())}});
  return things;
}

class SkillSetView : public SubView {
  void InitSkin() override { config_tab = {{"skill_ui_cfg", 4}}; }

  void LoadCallBack(int, int) override {
    skills_ = CreateGridScroll("phSkills", "phSource", ClassOf<BarSource>(), 4, 124);
    items_ = CreateGridScroll("phItems", "phSourceItem", ClassOf<BarSource>(), 5, 112);
    places_ = CreateCellGroup<BarPlace>(SkillApi::SKILL_BAR_COUNT, "phPlace");
    // Must be done before the first drop, since calling an empty std::function throws.
    for (auto& place : places_) place->put = &Put;
    Click("btnReset", [this] {
      for (auto& place : places_) Put(place->GetIndex(), {});
    });
    Click("btnMedicine", [] { OpenViewByDef("SkillMSet"); });
    Bind(SettingEventType::SKILL_BAR_CHANGE, ON(FlushPanel));
    Bind(OtherEventType::INIT_SKILL_LIST, ON(FlushPanel));
    OnBagChange(ON(FlushPanel));
  }
  static void Put(int place, const Value& thing) {
    SettingApi::SetOneShowSkill(place, int(thing["type"].Int()), int(thing["id"].Int()));
  }

  void FlushPanel() override {
    for (auto& place : places_) place->SetData(SettingApi::GetOneShowSkill(place->GetIndex()));
    Value rows = Value::NewTable();
    for (const Value& skill : SkillData::Instance->GetActSkillList())
      rows.Push({{"type", SKILL_BAR_TYPE::SKILL}, {"id", skill["skill_id"]}});
    skills_->SetDataList(rows);
    items_->SetDataList(GetBarItems("skill_bar_item"));
  }

  Own<GridScroll> skills_, items_;
  std::vector<Own<BarPlace>> places_;
};
VIEW("Skill#SkillSet", SkillSetView);

// The same for the bar of medicines.
class SkillMSetView : public PopupView {
  void InitSkin() override { config_tab = {{"skill_ui_cfg", 5}}; }

  void LoadCallBack(int, int) override {
    items_ = CreateGridScroll("phItems", "phSource", ClassOf<BarSource>(), 4, 112);
    places_ = CreateCellGroup<BarPlace>(Misc2::MEDICINE_BAR_COUNT, "phPlace");
    for (auto& place : places_)
      place->put = [](int index, const Value& thing) {
        // The type can be dropped, as this window offers only items.
        Misc2::SetOneShowMedicine(index, int(thing["id"].Int()));
      };
    Click("btnReset", [] { Misc2::ResetShowMedicine(); });
    Bind(SettingEventType::MEDICINE_BAR_CHANGE, ON(FlushPanel));
    OnBagChange(ON(FlushPanel));
  }

  void FlushPanel() override {
    for (auto& place : places_) {
      // 0 means an empty place and has to become nil, or the cell would look up an item 0.
      const int item = Misc2::GetMedicineByIndex(place->GetIndex());
      place->SetData(item ? Value{{"type", SKILL_BAR_TYPE::ITEM}, {"id", item}} : Value());
    }
    items_->SetDataList(GetBarItems("skill_bar_item_2"));
  }

  Own<GridScroll> items_;
  std::vector<Own<BarPlace>> places_;
};
VIEW("SkillMSet", SkillMSetView);
