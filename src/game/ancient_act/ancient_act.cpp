// Three events with some targets, and one prize for reaching them all. The server only tells whether the prize was claimed; the client
// measures the targets itself.
#include "core/listed.h"
#include "feature.h"
#include "game/ancient_act/api.h"
#include "game/ancient_act/commands.h"
#include "game/ancient_act/targets.h"
#include "game/combine_target/api.h"
#include "game/equip/api.h"
#include "game/tip/api.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/widget/model_animate.h"
#include "ui/window/act_window.h"

using enum OBJ_ATTR::Key;

// Keeps nothing but the server's word on the prize. Targets are measured anew on each question,
// from today's phase, so the red dot, the window and Claim follow the same numbers. A subclass
// supplies the phase, how one target is measured and the time left.
class TargetEvent : public Listed<TargetEvent, BaseProtocol> {
 public:
  struct Config {
    const char* view;  // its window and its red dot
    Name done;         // the condition that asks whether the prize was claimed
    TargetCmd::Commands commands;
    const char* got = "";  // notice if it is claimed again
  };
  struct Target {
    std::string desc, icon;
    Value link;
    int64_t have = 0, need = 0;
    int day = 0;  // days since the merge from which it is open
    bool IsDone() const { return have >= need; }
  };
  explicit TargetEvent(Config config) : config_(config) {}

  void Init() override {
    Listed::Init();
    // The same test as in Claim: lit while all targets are met and the prize isn't claimed.
    RegistRemind(config_.view, config_.view, [this] { return !IsDone() && HasAward(); });
    // These attributes and the events below are what targets are measured by. A new source in a
    // GetTarget needs its event here, or the dot and an open window stay as they were.
    OnRoleAttr({ACTOR_CIRCLE, ACTOR_BATTLE_POWER, ACTOR_SWING_LEVEL, CREATURE_LEVEL}, ON(OnChange));
    Bind(ShenWei::EventQuest, ON(OnChange));
    Bind(CombineTarget::EventInfo, ON(OnChange));
    Bind(EquipApi::EQUIP_INFO_CHANGE, ON(OnChange));
    // A new day can end the phase, and so exchange the targets and the prize.
    Bind({OtherEventType::PASS_DAY, OtherEventType::COMBINED_DAY_CHANGE}, ON(OnChange));
  }
  bool IsIn(const std::string& view) const { return view == config_.view; }

  virtual Value GetCfg() const = 0;  // today's phase; nil: none
  // Leaves `need` at 0; GetTargets sets it from the row.
  virtual Target GetTarget(const Value& row) const = 0;
  virtual double GetLeftTime() const = 0;

  // Any other answer than 1 counts as unclaimed.
  bool IsDone() const { return state_ == 1; }
  std::vector<Target> GetTargets() const {
    std::vector<Target> targets;
    for (const Value& row : Targets::GetList(GetCfg())) {
      targets.push_back(GetTarget(row));
      targets.back().need = Targets::GetNeed(row);
    }
    return targets;
  }
  bool HasAward() const {
    const std::vector<Target> targets = GetTargets();
    // all_of is true for an empty list, so without the first test a day outside the phases would
    // seem to have a prize.
    return !targets.empty() && std::ranges::all_of(targets, &Target::IsDone);
  }
  // Gives a notice or sends the request, but doesn't touch state_: the prize counts as claimed
  // once the server answers. An event without a `got` text stays silent on a second claim.
  void Claim() {
    if (IsDone()) {
      if (*config_.got) ErrorRemind(L(config_.got));
    } else if (!HasAward()) {
      ErrorRemind(L("Artifact.Tip2"));
    } else {
      SendProto(config_.commands.claim);
    }
  }

 protected:
  void RegisterAllProtocols() override {
    RegisterProtocol(config_.commands.claimed, [this](int claimed) {
      // Stored first, because the condition, the red dot and the window all read it through
      // IsDone.
      state_ = claimed;
      CheckCondType(config_.done);
      OnChange();
    });
  }

 private:
  void OnChange() {
    DoRemindDelayTime(config_.view);
    FlushOpenByDef(config_.view);
  }
  const Config config_;
  // Stays 0 until the first answer, so the prize counts as unclaimed before it.
  int state_ = 0;
};

// Some texts have a place for the value.
static std::string Fill(const Value& text, const Value& value) {
  const std::string format = text.Str();
  // A text without a percent sign is returned as it stands and never goes through Format.
  return format.find('%') == format.npos ? format : Format(format, {value});
}

template <class CC>
static bool IsClaimed() {
  // False while the event's object doesn't exist, so the port can be asked at that time too.
  return CC::Instance && CC::Instance->IsDone();
}

// --- events of merged servers ---

class MergedTargetEvent : public TargetEvent {
 public:
  MergedTargetEvent(Config config, Value (*table)(int merges)) : TargetEvent(config), table_(table) {}
  // The number of merges goes to the table, the days since the merge choose the phase in it: one
  // with the dayList {3, 4} holds on the third and fourth day.
  Value GetCfg() const override { return Targets::GetPhase(table_(GetCombindCount()), GetCombineDays()); }
  Target GetTarget(const Value& row) const override {
    // The phase's row has only the id and the need. Text, icon, link and day come from the entry
    // with this id in the table's Target list.
    const Value target = table_(GetCombindCount())["Target"][row["nId"]];
    // The day of the merged server's goals that this target counts. With 0 there is no such day
    // and `have` stays 0, unless a subclass measures it.
    const int day = int(target["targetIndex"].Int());
    return {.desc = Fill(target["desc"], Targets::GetNeed(row)),
            .icon = GetIcon(target),
            .link = target,
            .have = day ? CombineTarget::GetCount(day) : 0,
            .day = day};
  }
  // Goes by dayList[2], the phase's last day.
  double GetLeftTime() const override { return EventTime::MergedDay(int(GetCfg()["dayList"][2].Int())); }

 protected:
  virtual std::string GetIcon(const Value& target) const {
    // An icon named by the target goes before that of its item.
    if (target["icon"]) return ResPath::GetStandard("db_icon_" + target["icon"].Str());
    return ResPath::GetItem(int(ItemData::GetItemConfig(int(target["item"].Int()))->icon));
  }

 private:
  Value (*const table_)(int merges);
};

class AncientActCC : public MergedTargetEvent {
  SINGLETON(AncientActCC)
  AncientActCC()
      : MergedTargetEvent({"AncientAct", "AncientActDone", TargetCmd::kAncient, "Artifact.Tip4"},
                          &Targets::GetAncient) {}
  Target GetTarget(const Value& row) const override {
    Target target = MergedTargetEvent::GetTarget(row);
    // Rebirths are read from the role itself, in place of the count that the base took from the
    // goals.
    if (row["nId"] == Targets::kCircle) target.have = RoleData::Instance->GetRoleCircle();
    return target;
  }
};
PROVIDE(AncientAct::IsDone, IsClaimed<AncientActCC>);

class GodEquipActCC : public MergedTargetEvent {
  SINGLETON(GodEquipActCC)
  GodEquipActCC()
      : MergedTargetEvent({"GodEquipAct", "GodEquipActDone", TargetCmd::kGods, "Artifact.Tip4"},
                          &Targets::GetGods) {}

 protected:
  std::string GetIcon(const Value& target) const override {
    // The base is called only if the target names no icon, so it ends at the item's icon.
    return target["icon"] ? ResPath::GetGodEquipAct("artifact_" + target["icon"].Str())
                          : MergedTargetEvent::GetIcon(target);
  }
};
PROVIDE(GodEquipAct::IsDone, IsClaimed<GodEquipActCC>);

// --- the event of new servers ---

class ArtifactCC : public TargetEvent {
  SINGLETON(ArtifactCC)
  ArtifactCC() : TargetEvent({"Artifact", "ArtifactDone", TargetCmd::kArtifact}) {}
  // Here the days since the server's opening choose the phase. GetArtifact ignores its argument.
  Value GetCfg() const override { return Targets::GetPhase(Targets::GetArtifact(0), GetOpenServerDays()); }
  Target GetTarget(const Value& row) const override {
    const Value table = Targets::GetArtifact(0);
    // Desc, Icon and Link are lists by kind: the nId 3 reads the third entry of each.
    const int kind = int(row["nId"].Int()), quest = Targets::GetQuest(kind);
    // A kind that neither a quest nor the power measures has -1, which falls short even of a need
    // of 0. `day` stays 0, as these targets don't wait for a day after the merge.
    return {.desc = Fill(table["Desc"][kind], row["value"]),
            .icon = ResPath::GetStandard("db_icon_" + table["Icon"][kind].Str()),
            .link = table["Link"][kind],
            .have = quest                     ? ShenWeiQuest::Get(quest)
                    : kind == Targets::kPower ? RoleData::Instance->GetAttr(ACTOR_BATTLE_POWER)
                                              : -1};
  }
  double GetLeftTime() const override { return EventTime::OpenDay(int(GetCfg()["openDay"][2].Int())); }
};
PROVIDE(Artifact::IsDone, IsClaimed<ArtifactCC>);

class AncientActCtrl : public HandlersCtrl<AncientActCtrl, AncientActCC, GodEquipActCC> {
  SINGLETON(AncientActCtrl)
};
MODULE(AncientActCtrl);

class ArtifactCtrl : public HandlersCtrl<ArtifactCtrl, ArtifactCC> {
  SINGLETON(ArtifactCtrl)
};
MODULE(ArtifactCtrl);

// --- the window ---

class TargetEventView : public ActWindow5 {
  // One target, drawn from the row that FlushPanel packs for it. It measures nothing itself.
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      for (const char* way : {"btnGo", "imgIcon"}) Click(way, ON(OnLink));
    }
    void OnFlush() override {
      N("labTitle").SetText(L("Artifact.Target", {GlobalFunc::GetChinese(index)}));
      N("labRequire").SetText(data["desc"]);
      N("imgIcon").SetImage(data["icon"].Str());
      N("btnGo").SetVisible(!data["done"]);
      N("labDone").SetVisible(bool(data["done"]));
    }
    void OnLink() {
      const int day = int(data["day"].Int());
      // Meeting the target hides the button, but the icon still takes clicks.
      if (data["done"]) return;
      // On the second day after the merge a goal of day 3 gives the notice; from the third day on
      // its link opens.
      if (day > GetCombineDays()) return ErrorRemind(L("Artifact.Tip3", {day}));
      // The link goes first, so that the window it leads to is there for the two messages below:
      // one selects the day among the goals, the other hands on the link's parameter.
      GlobalFunc::HandleLink(data["link"], N("btnGo"));
      const Value view = data["link"]["viewLink"], param = data["link"]["param"];
      if (day) FlushViewByDef("CombineTarget#Goals", 0, "select", Value::List({day}));
      if (view && param) FlushViewByDef(view.Str(), 0, "param", Value::List({param}));
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override {
    ActWindow5::InitSkin();
    InsertSkinTo({"ancient_act_skin", 1});
  }
  void LoadCallBack(int index, int loaded_times) override {
    ActWindow5::LoadCallBack(index, loaded_times);
    targets_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    targets_->SetItemsInterval(8);
    // Needs no test here: Claim answers a press that comes too early or too late with its own
    // notice.
    Click("btnDo", [this] { cc_->Claim(); });
    Click("layerClick", [this] {
      if (const Value prize = GetPrize())
        TipApi::OpenItem(ItemData::ToItem(int(prize["id"].Int())), EquipTip::FROM_NORMAL);
    });
    TimerTxt("richTime", [this] { return TimeUtil::FormatColorTime(cc_->GetLeftTime()); });
    // Makes ShowModel build the model again on the placeholder of this load.
    model_ = nullptr;
  }
  // Only the first award is shown, though a claim may give more. Callers test the result, as there
  // may be none.
  Value GetPrize() const { return ItemData::GetSexAwards2(cc_->GetCfg()["awards"])[1]; }

  void FlushPanel() override {
    Value rows = Value::NewTable();
    int done = 0;
    for (const TargetEvent::Target& target : cc_->GetTargets()) {
      // A bool adds 0 or 1. With two of three targets met, the text below gets 2 and 3.
      done += target.IsDone();
      rows.Push({{"desc", target.desc},
                 {"icon", target.icon},
                 {"link", target.link},
                 {"day", target.day},
                 {"done", target.IsDone()}});
    }
    targets_->SetDataList(rows);
    N("richDone").ParseRichText(L("Artifact.Tip1", {done, rows.Count()}), 20);
    // The same test as for the red dot in Init, so both go out together after the claim.
    N("btnDo").SetRemindFlag(!cc_->IsDone() && cc_->HasAward());
    if (const Value prize = GetPrize()) ItemData::SetItemColorName(int(prize["id"].Int()), N("labName"));
    const Value phase = cc_->GetCfg(), days = Targets::GetDays(phase);
    // Only phases of merged servers have a dayList, so its presence chooses between days since the
    // merge and days since the opening. Without a phase the label is emptied.
    N("labDays").SetText(
        days ? L(phase["dayList"] ? "Artifact.Merged" : "Artifact.Opened", {days[1], days[2]}) : "");
    ShowModel();
  }

  // The type chooses the kind of animation path for the id. A type not listed is taken as an
  // effect of the interface.
  static ResPath::Anim GetModel(int type, int id) {
    switch (type) {
      case 2: return ResPath::GetChibangBigAnimPath(id);
      case 3:
      case 13: return ResPath::GetWuqiBigAnimPath(id);
      case 4:
      case 14: return ResPath::GetRoleBigAnimPath(id);
      case 5: return ResPath::GetGodJinZanAnim(id);
      case 6: return ResPath::GetGodHuangGuanAnim(id);
      case 7: return ResPath::GetGodDrumAnim(id);
      case 8: return ResPath::GetRealAncientAnimPath(id);
      case 9: return ResPath::GetGodHatAnim(id);
      case 10: return ResPath::GetGodShieldAnim(id);
      case 11: return ResPath::GetSupremeAnim(id);
      default: return ResPath::GetEffectUiAnimPath(id);
    }
  }
  // `model` has a row for each sex, or one for both.
  void ShowModel() {
    // Rows count from 1 and sexes from 0: sex 1 reads row 2, and falls back to row 1 if there is
    // no second.
    const Value models = cc_->GetCfg()["model"], own = models[RoleData::Instance->GetRoleSex() + 1],
                look = own ? own : models[1];
    // Without a model in today's phase, one that was shown before stays.
    if (!look["id"].Int()) return;
    // The path function below is bound to one type, so another type needs a new model object;
    // another id only needs Show.
    if (!model_ || type_ != look["type"].Int()) {
      type_ = int(look["type"].Int());
      model_ = CreateModel("phModel", [type = type_](int id) { return GetModel(type, id); });
    }
    const Placeholder& at = Ph("phModel");
    // x and y of the table are offsets from the placeholder.
    Node(model_->GetAnimNode()).SetPosition(at.x + float(look["x"].Num()), at.y + float(look["y"].Num()));
    model_->Show(int(look["id"].Int()));
  }

  // One class serves three windows; the keys of the window's definition find its event.
  TargetEvent* cc_ = TargetEvent::OfView(view_def->GetKeys());
  // The type for which model_ was made.
  int type_ = 0;
  Own<ListView> targets_;
  Own<ModelAnimate> model_;
};
VIEW("AncientAct GodEquipAct Artifact", TargetEventView);
