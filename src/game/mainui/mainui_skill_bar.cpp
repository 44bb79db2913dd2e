/*
 * Runs the buttons for skills, medicines, the function menu and auto-battle. A flush hands each
 * slot its {type, id} entry, from which the slot derives its picture and cooldown. A press on a
 * skill button goes through UsePlace, which reads the entry again and passes it to UseOne or
 * OnUseSkill; a medicine goes to UseOne directly. One timer polls the cooldowns: StartCool sets it
 * going, and Cool stops it once nothing is left to count. area_skill_ keeps the skill armed by a
 * long press until it is cast or a skill button is pressed.
 */
#include "game/mainui/mainui_skill_bar.h"

#include "engine/engine.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/view_manager.h"

namespace {

// The middle and the side length in the coordinates of this part; the negative x of the medicines
// puts them left of its origin.
struct SlotPlace {
  Point middle;
  float size;
};
// The order is that of the places in the settings: place 0 is the large main button.
constexpr SlotPlace kPlaces[] = {{{256, 96}, 120}, {{127, 55}, 74},  {{133, 147}, 74},
                                 {{193, 221}, 74}, {{287, 237}, 74}, {{44, 103}, 60},
                                 {{57, 168}, 60},  {{89, 226}, 60},  {{137, 272}, 60}};
// Places 0 to 4 stay visible when empty, the later ones only appear with an entry.
constexpr size_t kAlwaysShown = 5;
constexpr SlotPlace kMedicines[] = {{{-140, 276}, 50}, {{-84, 276}, 50}, {{-28, 276}, 50},
                                    {{-140, 222}, 50}, {{-84, 222}, 50}, {{-28, 222}, 50}};
// OnFlush asks for a medicine for each slot, so the table and the number of places in the settings
// must agree.
static_assert(std::size(kMedicines) == Misc2::MEDICINE_BAR_COUNT);

}  // namespace

// HalfAuto fights a single enemy, so the button still offers auto-battle.
static bool IsAuto(GuajiType type) { return type != GuajiType::None && type != GuajiType::HalfAuto; }

// Seconds until the item can be used again.
static double GetCoolDown(int item_id) {
  // Item 0, an empty place, counts as ready, and so does everything while there is no BagCtrl.
  return item_id && BagCtrl::Instance ? BagCtrl::Instance->GetCoolDown(*ItemData::GetItemConfig(item_id)) : 0;
}

// One button with its cooldown display, used for skills and items alike. The entry in data decides
// which of the two it is, so the same slot can change its kind with a flush.
struct MainuiSkillBar::Slot : BaseRender {
  void CreateChildCallBack() override {
    const float size = view->getContentSize().width;
    button_ = XUI::CreateButton(size / 2, size / 2, 0, 0, GetPath());
    Node(view).Add(button_);
    // The release after a long press also arrives as a click. It is swallowed once here, and the
    // flag is cleared for the next press.
    Node(button_).AddClickEventListener(Tie([this] {
                                          if (!std::exchange(was_held_, false)) OnClick();
                                        }),
                                        {}, 0);
    // While the button of a charge is held, enemies in its way are marked.
    button_->addTouchEventListener(Tie([this](XWidget*, XuiTouchEventType kind, const Touch&) {
      // Moves of the finger don't end a hold. Each event other than Began and Moved does, which
      // stops the timer and clears the marks with 0.
      if (kind == XuiTouchEventType::Moved || !IsSkill()) return;
      const bool begins = kind == XuiTouchEventType::Began;
      begins ? BeginHold() : CancelQuest(hold_timer_);
      SceneApi::OnUserTouchSkillCallBack(begins ? 1 : 0, begins ? GetId() : 0);
    }));
    auto add = [size](const Node& parent, const Ref<XNode>& mark) {
      mark->setContentWH(size, size);
      mark->setPosition(size / 2, size / 2);
      return parent.Add(mark);
    };
    mask_ = XRadialProgress::create(ResPath::GetMainui("skill_cools"));
    mask_->setReverse(true);
    add(view, mask_);
    // The hands are children of the mask and share its middle, so rotating one turns it like the
    // hand of a clock.
    for (Node& hand : hands_) hand = add(mask_, XUI::CreateImageView(0, 0, ResPath::GetMainui("skill_hand")));
    seconds_ = Node(view).Add(XUI::CreateText(size / 2, size / 2, 0, 0, HA_CENTER, "", size * 0.36f));
    seconds_.EnableOutline(COLOR4B::BLACK, 2).SetFontName("bold");
    ready_ = add(view, XUI::CreateImageView(0, 0, ResPath::GetMainui("skill_ready"))).SetOpacity(0);
  }

  void OnFlush() override {
    const float size = view->getContentSize().width;
    button_->loadTexture(GetPath());
    // Set after the texture, so that pictures of other sizes still fill the slot.
    button_->setContentWH(size, size);
    item_.Remove();
    if (GetId() && !IsSkill()) {
      item_ = Node(button_).Add(
          XUI::CreateImageView(size / 2, size / 2, ResPath::GetItem(ItemApi::GetItemConfig(GetId())->icon)));
      item_.SetContentWH(size * 0.72f, size * 0.72f);
    }
    // Forgets the cooldown of the previous entry. Otherwise a new one with less time left would be
    // measured against the old total. After a flush with 8 seconds left the total is 8, and the
    // mask starts full.
    cool_left_ = 0;
    Cool();
  }

  std::string GetPath() const {
    if (IsSkill()) return ResPath::GetSkillIcon(GetId() ? SkillApi::GetSkillIconId(GetId()) : 0);
    return ResPath::GetMainui("frame_circle");
  }

  bool IsSkill() const { return data["type"].Int() == SKILL_BAR_TYPE::SKILL; }
  int GetId() const { return int(data["id"].Int()); }

  // Only a skill that burns the ground and the plain attack (id 0) react to a long press; for
  // other skills no timer starts.
  void BeginHold() {
    constexpr double kLong = 0.5;
    // A hold whose release brought no click leaves the flag set, which would swallow the next
    // press.
    was_held_ = false;
    CancelQuest(hold_timer_);
    // A skill of level 0 is looked up as level 1, so that there is a row to read.
    const Value row = SkillApi::GetSkillLvCfg(GetId(), std::max(SkillApi::GetSkillLevel(GetId()), 1));
    const bool burns = row["area"].Int() && row["lasts"].Int();  // sets the ground on fire
    if (!on_hold || (!burns && GetId())) return;
    hold_timer_ = AddDelayTimer(
        [this, burns] {
          // The timer has fired, so its id is dropped before the callbacks run.
          hold_timer_ = 0;
          was_held_ = true;
          burns ? on_hold(GetId()) : OnClick();  // the plain attack needs no release
        },
        kLong);
  }

  // True while the skill or item cools down. Cooldowns of skills up to kShort aren't shown, as they would only flicker.
  bool Cool() {
    constexpr double kShort = 1.5, kFlash = 0.3;
    // For a skill the end of the cooldown is given as a time, for an item the seconds left.
    const double left = IsSkill() ? SkillApi::GetSkillCD(GetId()) - NOW_TIME : GetCoolDown(GetId());
    // Time left only grows when a new cooldown begins, so a rise marks its total. With 10 seconds
    // the first look stores 10; at 4 seconds left the share is 0.4, the mask stands at 40 and the
    // hand at -144 degrees.
    if (left > cool_left_) cool_time_ = left;
    cool_left_ = left;
    const bool shows = left > 0 && (cool_time_ > kShort || !IsSkill());
    // The mask still has the percentage of the last look. It is above 0 only at the first look
    // after a shown cooldown, so the flash plays once.
    if (!shows && mask_->getPercent() > 0)
      ready_.StopAllActions().SetOpacity(255).RunAction(FadeTo(float(kFlash), 0));
    const float share = shows ? float(left / cool_time_) : 0;
    mask_->setPercent(100 * share);
    for (Node& hand : hands_) hand.SetVisible(shows);
    hands_[1].SetRotation(-360 * share);
    // Rounded up: 1.2 seconds left reads 2. The last second has no number.
    seconds_.SetText(shows && left > 1 ? Value(std::ceil(left)) : Value(""));
    // Counts hidden short cooldowns too, so the timer of the bar runs on until they end.
    return left > 0;
  }

  // A skill is grey while the role lacks the mana for it.
  void CheckMana() {
    // Items and empty places give false, which also removes the grey left by a skill that was here
    // before.
    const bool lacks = IsSkill() && GetId() && !SkillApi::CanUseSkill(GetId(), true).why.empty();
    Node(button_).SetGrey(lacks);
  }

  Ref<XButton> button_;
  Ref<XRadialProgress> mask_;
  Node item_, seconds_, hands_[2], ready_;  // the first hand marks the start, the second the time left
  double cool_left_ = 0, cool_time_ = 0;    // seconds, at the last look and in total
  std::function<void(int skill)> on_hold;
  int hold_timer_ = 0;
  bool was_held_ = false;  // then the release is no press
};

// Ignores presses during the cooldown, which the button shows, and further ones until the server has answered.
static void UseOne(int item_id) {
  if (GetCoolDown(item_id) > 0) return;
  const auto cfg = ItemData::GetItemConfig(item_id);
  const bool heals = cfg && ItemKinds::GetIsPotion(cfg->type);
  // While the maximum is 0 the check is skipped, as 0 of 0 would pass for full health and refuse
  // every potion.
  const int64_t most = RoleData::Instance->GetMaxHp();
  if (heals && most && RoleData::Instance->GetHp() >= most)
    return SysMsgApi::ErrorRemind(L("Mainui.Healthy"));
  auto use = [item_id] {
    Cost({{"id", item_id}, {"count", 1}}).Send([item_id] { BagApi::UseItem(item_id); });
  };
  // This one item has to pass through GoElsewhere, which receives the use as a callback; the
  // others are used at once.
  item_id == SettingApi::DELIVERY_T[0] ? Activity::GoElsewhere(use) : use();
}

// The timer of a press that came shortly before the end of a cooldown. It lies outside the bar
// because OnUseSkill is static and shares it with the handler of Guaji::EventSteer.
struct EarlyPress {
  int timer = 0;
};

void MainuiSkillBar::MakeSlots() {
  auto add = [this](std::vector<Slot*>& bar, const SlotPlace& place) {
    // Release gives up ownership, so the vectors hold plain pointers and don't delete the slots.
    Slot* slot = bar.emplace_back(New<Slot>().Release());
    slot->SetContentSize(place.size, place.size);
    slot->SetPosition(place.middle.x, place.middle.y);
    Node(view).Add(slot->GetView());
    return slot;
  };
  for (int place = 0; place < int(std::size(kPlaces)); ++place) {
    Slot* slot = add(slots_, kPlaces[place]);
    slot->on_hold = [this](int skill) { Arm(skill); };
    slot->SetClickCallBack([this, place, slot] {
      // A press on a skill button, the armed one included, gives up the skill that waits for a tap
      // on the ground.
      Arm(0);
      const float middle = slot->GetView()->getContentSize().width / 2;
      // AttackBossBehind gets the middle of the button in world coordinates, not in those of the
      // slot. It is called before the skill is used.
      const Point at = slot->GetView()->convertToWorldSpace({middle, middle});
      const bool strikes = slot->IsSkill() && !SkillApi::GetSkillDisConds(slot->GetId()).isNone;
      if (strikes) SceneApi::AttackBossBehind(at.x, at.y);
      UsePlace(place);
    });
  }
  for (const SlotPlace& place : kMedicines) {
    Slot* slot = add(medicines_, place);
    // on_hold stays unset here: medicines have no long press.
    slot->SetClickCallBack([slot] {
      if (!SceneApi::IsWatching()) UseOne(slot->GetId());
    });
  }
}

void MainuiSkillBar::CreateChildCallBack() {
  MakeSlots();
  Click("btnMenu", [] { OpenViewByDef("MainUiBottom"); });
  // Rows of other areas give null and are skipped, as are windows without a definition.
  for (const auto& [window, row] : Cfg("MainuiIcons").Pairs())
    if (ViewDef* def = row["area"].View() == "bottom_right" ? GetDefByStr(window.Str()) : nullptr) {
      menu_.push_back(def);
      menu_reminds_.Add(*def);
    }
  Bind(OtherEventType::REMINDGROUP_CAHANGE, [this](Name group) {
    if (menu_reminds_.Has(group)) N("btnMenu").SetRemindFlag(menu_reminds_.IsOn(), -4, -4);
  });
  Click("btnAuto", OnClickAutoFight);
  // These change what the slots contain, so all are filled again. The next group only starts
  // cooldowns, for which polling is enough.
  Bind({SettingEventType::SKILL_BAR_CHANGE, SettingEventType::SKILL_CONNECT_ORDER,
        SettingEventType::MEDICINE_BAR_CHANGE, OtherEventType::INIT_SKILL_LIST,
        OtherEventType::GAME_COND_REFRESH},
       ON(Flush));
  Bind({SettingEventType::SKILL_CONNECT_CD, ObjectEventType::MAIN_ROLE_USE_SKILL, BagApi::KNAPSACK_ITEM_USE},
       ON(StartCool));
  // Once the armed skill has been cast, the glow on its button goes out.
  Bind(ObjectEventType::MAIN_ROLE_USE_SKILL, [this](int skill) {
    if (skill == area_skill_) Arm(0);
  });
  OnRoleAttr({OBJ_ATTR::CREATURE_MP}, ON(CheckMana));
  Bind(OtherEventType::SHOW_CONNECT_SKILL_GUIDE, [this](const Value& on) {
    // An event without a value switches the guide on; only an explicit false removes it.
    for (int skill : SkillApi::CONNECT_SKILL_LIST)
      Node(GetSkillIconById(skill)).AddClickGuide(on || on.IsNil());
  });
  Bind(OtherEventType::GUAJI_TYPE_CHANGE, [this](GuajiType type) {
    N("btnAuto").SetImage(ResPath::GetCommonBtn(IsAuto(type) ? "btn_main_66x36" : "btn_blue_66x36"));
  });
  // Steering the role drops a press that still waits for its cooldown.
  Bind(Guaji::EventSteer, [] { ViewManager::Instance->CancelQuest(Engine::Get<EarlyPress>().timer); });
}

void MainuiSkillBar::OnFlush() {
  for (size_t i = 0; i < slots_.size(); ++i) {
    const Value entry = GetEntry(int(i));
    slots_[i]->SetVisible(entry || i < kAlwaysShown);
    slots_[i]->SetData(entry);
  }
  for (size_t i = 0; i < medicines_.size(); ++i) {
    // Medicines are counted from 1 in the settings, slots from 0.
    const int item_id = Misc2::GetMedicineByIndex(int(i) + 1);
    medicines_[i]->SetVisible(item_id > 0);
    medicines_[i]->SetData({{"type", SKILL_BAR_TYPE::ITEM}, {"id", item_id}});
  }
  auto is_built = [](const ViewDef* def) { return ViewClass::Has(def->mod_path); };
  // The menu button is hidden while none of its windows has a class to open.
  N("btnMenu").SetVisible(std::any_of(menu_.begin(), menu_.end(), is_built));
  N("btnMenu").SetRemindFlag(menu_reminds_.IsOn(), -4, -4);
  // The new entries may be cooling already. If none is, the first tick stops the timer and checks
  // the mana, so the grey is renewed as well.
  StartCool();
}

void MainuiSkillBar::Arm(int skill) {
  // Arming the same skill again changes nothing and repeats no notice.
  if (std::exchange(area_skill_, skill) == skill) return;
  for (Slot* slot : slots_)
    Node(slot->GetView()).AddRemindEffect(skill && slot->IsSkill() && slot->GetId() == skill);
  if (skill) FloatingTopRightText(Format("点击地面，施放%s", {SkillApi::GetSkillName(skill)}));
}

void MainuiSkillBar::StartCool() {
  // One timer serves both bars; a second call while it runs must not start another.
  if (!cool_timer_) cool_timer_ = AddRunQuest(ON(Cool), 0.05);
}

void MainuiSkillBar::Cool() {
  bool cools = false;
  for (const auto* bar : {&slots_, &medicines_})
    for (Slot* slot : *bar) cools |= slot->Cool();
  if (cools) return;
  CancelQuest(cool_timer_);
  // While something cools, the grey is only renewed by a change of mana; this catches up at the
  // end.
  CheckMana();
}

void MainuiSkillBar::CheckMana() {
  for (Slot* slot : slots_) slot->CheckMana();
}

Value MainuiSkillBar::GetEntry(int place) {
  const Value entry = SettingApi::GetOneShowSkill(place);
  // An empty place 0 becomes {SKILL, 0}, the plain attack, while an empty place 3 stays empty.
  return entry || place ? entry : Value{{"type", SKILL_BAR_TYPE::SKILL}, {"id", 0}};
}

void MainuiSkillBar::UsePlace(int place) {
  if (SceneApi::IsWatching()) return;  // spectators of a match do nothing
  const Value entry = GetEntry(place);
  const int id = int(entry["id"].Int());
  // An empty place does nothing.
  if (entry) entry["type"].Int() == SKILL_BAR_TYPE::ITEM ? UseOne(id) : OnUseSkill(id);
}

// A press up to kSoon seconds before the end of the cooldown takes effect at its end; the last press counts.
void MainuiSkillBar::OnUseSkill(int skill) {
  constexpr double kSoon = 1;
  int& timer = Engine::Get<EarlyPress>().timer;
  // Done first, so that an earlier press on another skill can't fire as well.
  ViewManager::Instance->CancelQuest(timer);
  const double left = skill ? SkillApi::GetSkillCD(skill) - NOW_TIME : 0;
  // With 3 seconds left the press goes out at once, like that of a ready skill; with 0.6 left it
  // waits 0.65. The extra 0.05 makes sure that the cooldown is over when the timer fires.
  if (left <= 0 || left > kSoon) return Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, skill, 0, 0);
  timer = ViewManager::Instance->AddDelayTimer(
      [skill] { Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, skill, 0, 0); }, left + 0.05);
}

// Null if the skill isn't on the bar. Items are left out, as their ids could equal that of a
// skill.
XNode* MainuiSkillBar::GetSkillIconById(int skill) const {
  for (const Slot* slot : slots_)
    if (slot->IsSkill() && slot->GetId() == skill) return slot->GetView();
  return nullptr;
}

void MainuiSkillBar::OnClickAutoFight() {
  // In HalfAuto this is false, so a press there changes to full auto-battle instead of turning it
  // off.
  if (IsAuto(Guaji::GetGuajiType())) return Guaji::TurnOff();
  SceneApi::StopMove();  // auto-battle begins here
  Guaji::SetGuajiType(GuajiType::Auto);
  // Ends once the main quest can continue, and in a safe area at once.
  const bool is_safe = SceneApi::IsSafe();
  // In a safe area the condition holds from the start; elsewhere it waits for the next change of
  // the quests.
  Guaji::ResumeQuestWhen(is_safe ? [] { return true; } : Quest::NextChange(), nullptr);
  if (is_safe && !(Quest::GetFirstMainQuest() && GlobalFunc::CheckInNormalPlay()))
    SysMsgApi::ErrorRemind("安全区内不会自动寻找敌人");
  else if (is_safe && Quest::LacksRoom())
    SysMsgApi::ErrorRemind("背包空间不足，放不下任务奖励");
}

PROVIDE(Mainui::OnClickAutoFight, MainuiSkillBar::OnClickAutoFight);
