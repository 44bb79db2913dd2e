// The secret area: a boss behind each of its doors, and rivals who fight for his ownership.
#include "core/time_util.h"
#include "game/activity/api.h"
#include "game/ad/api.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/secret/commands.h"
#include "game/cross_server/secret/secret.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/login/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"
#include "ui/api.h"
#include "ui/handlers.h"
#include "ui/media/avatar_manager.h"
#include "ui/widget/cell_group.h"
#include "ui/window/scene_opt_view.h"

using enum OBJ_ATTR::Key;

// Door states and the role's wait come from the server; the times are kept as points on the game's
// clock, so the page can count down between messages. GetMjIsOpen uses the same rule as the
// server, fed with the client's own day counts. The page consults all three before it calls
// SendEnterMJ.
class CrossServerMJCC : public BaseProtocol {
  SINGLETON(CrossServerMJCC)
  void Init() override {
    BaseProtocol::Init();
    GameCondMgr::Instance->ResgisterCheckFunc(
        "CrossSecret", Tie([this](const Value& wanted) { return GetMjIsOpen() == bool(wanted); }));
    // The events bound below cover what IsSecretOpen reads: circle, open days, cross days and
    // state. A further input to that rule would need its event here, or the condition would go
    // stale.
    auto check = [this] { CheckCondType("CrossSecret"); };
    OnRoleAttr({ACTOR_CIRCLE}, check);
    Bind(OtherEventType::OPEN_DAY_CHANGE, check);
    Bind(OtherEventType::CROSS_DAY_CHANGE, check);
    Bind(CrossServer::EventUpdateState, check);
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQueryMJ));
    CommonCtrl::Instance->RegistViewDefBySceneType(SceneType::CrossMiJing, "CrossServerMJOpt");
  }

 public:
  struct Door {
    int state = SecretAreaCmd::Close;
    double opens = 0;  // by the game's clock
  };
  // Doors count from 1, so index 1 is doors_[0]. The pointer holds until the next kDoors, which
  // clears the vector, so it mustn't be kept.
  const Door* GetMjBossByIndex(int index) const {  // null: not received yet
    return index >= 1 && index <= int(doors_.size()) ? &doors_[size_t(index) - 1] : nullptr;
  }
  double GetMjEnterNextTime() const { return enter_next_ - Status::NowTime; }  // seconds

  bool GetMjIsOpen() const {
    const OtherData& days = *OtherData::Instance;
    // With more than one join, circle 10 and more than 15 open days suffice; a first join needs 5
    // cross days as well.
    return IsSecretOpen(int(RoleData::Instance->GetRoleCircle()),
                        {days.GetOpenServerDays(), days.GetCrossDay(), days.GetCrossCount()},
                        IS_ON_CROSSSERVER);
  }

  void SendQueryMJ() { SendProto(SecretAreaCmd::kAskDoors); }
  void SendEnterMJ(int index) { SendProto(SecretAreaCmd::kEnter, index); }

 private:
  void RegisterAllProtocols() override {
    using namespace SecretAreaCmd;
    RegisterProtocol(kOpens, [this](bool opens) {
      if (opens) Ad::Show(Ad::CrossSecret, {});
      SendQueryMJ();
    });
    RegisterProtocol(kDoors, [this](const List<SecretAreaCmd::Door>& told) {
      doors_.clear();
      // Turns seconds left into a time: 90 left at 1000 opens at 1090. The new list replaces the
      // old one whole and keeps the server's order, on which the lookup by index rests.
      for (const auto& door : told) doors_.push_back({door.state, Status::NowTime + double(door.left)});
      FlushOpenByDef("CrossServer#Boss#MiJing");
    });
    RegisterProtocol(kWait, [this](int seconds) {
      enter_next_ = Status::NowTime + seconds;
      FlushOpenByDef("CrossServer#Boss#MiJing");
    });
  }

  std::vector<Door> doors_;
  double enter_next_ = 0;
};
static const HandlerOf<class CrossServerCtrl, CrossServerMJCC> secret;
PROVIDE(CrossServer::GetMjIsOpen, CrossServerMJCC::GetMjIsOpen);

class CrossServerBossMJPage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      model = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
      TimerTxt("richTime", ON(GetTimeStr));
    }
    void OnFlush() override {
      const Value monster = Boss::GetMosterCfg(int(data["nBossId"].Int()));
      N("labName").SetText(monster["name"]);
      model->Show(int(monster["modelid"].Int()));
      N("richTime").ParseRichText(GetTimeStr(), 18);
    }
    Node CreateSelectEffect() override { return {}; }

    // The door's state comes first, and the role's own wait shows only for an open door. A door
    // not received yet gets an empty text, as does one whose boss is due back but not yet reported
    // alive.
    std::string GetTimeStr() const {
      const CrossServerMJCC& cc = *CrossServerMJCC::Instance;
      const CrossServerMJCC::Door* door = cc.GetMjBossByIndex(index);
      if (!door) return "";
      if (door->state == SecretAreaCmd::DoorClose) return L("CrossServer.Mj11");
      const bool waits = door->state == SecretAreaCmd::Close;
      const double left = waits ? door->opens - Status::NowTime : cc.GetMjEnterNextTime();
      const std::string time = TimeUtil::FormatSecond2Str(std::max(left, 0.));
      if (waits) return left > 0 ? L("CrossServer.Mj6", {time}) : "";
      // The time is added above 1 second, the same bound as in Enter, so no count shows when a
      // click would pass.
      return L("CrossServer.Mj7", {left > 1 ? "(" + time + ")" : ""});
    }

    Own<ModelAnimate> model;
  };

  void InitSkin() override { config_tab = {{"cross_secret_skin", 1}}; }
  void LoadCallBack(int, int) override {
    doors_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(Enter), ScrollDir::Horizontal);
    doors_->SetItemsInterval(8);
    drops_ = CreateItemListView("phDrop");
    drops_->SetData(ItemApi::GetMyAwards(Cfg("SecretAreaBossCfg")["showAwards"]));
    Click("btnHelp", [] { RuleDescTipApi::Show(L("CrossServer.Mj1")); });
  }
  void ShowIndexCallBack(int index) override {
    SubView::ShowIndexCallBack(index);
    CrossServerMJCC::Instance->SendQueryMJ();
  }
  // The list holds config rows, not door states; each cell looks its state up by index when it
  // makes its text.
  void FlushPanel() override { doors_->SetDataList(Cfg("SecretAreaBossCfg")["BossList"]); }
  // Checks run from the whole area down to the role: area closed, door unknown or boss dead, door
  // shut, own wait. The second ends without a message and has to precede the later reads through
  // door, which may be null. The server tests again in EnterSecret.
  void Enter(int index, const Value&) {
    CrossServerMJCC& cc = *CrossServerMJCC::Instance;
    const CrossServerMJCC::Door* door = cc.GetMjBossByIndex(index);
    if (!cc.GetMjIsOpen()) return ErrorRemind(GameCondMgr::Instance->GetTip("CondId104"));
    if (!door || door->state == SecretAreaCmd::Close) return;
    if (door->state == SecretAreaCmd::DoorClose) return FloatingTopRightText(L("CrossServer.Mj11"));
    if (const double left = cc.GetMjEnterNextTime(); left > 1)
      return FloatingTopRightText(L("CrossServer.Mj12", {int(std::ceil(left))}));
    // The callback copies index and reaches the controller through Instance, so it holds nothing
    // of the page even if it runs later.
    Activity::GoElsewhere([index] {
      CrossServerMJCC::Instance->SendEnterMJ(index);
      CloseViewByDef("CrossServer");
    });
  }

  Own<ListView> doors_;
  Own<ItemListView> drops_;
};
VIEW("CrossServer#Boss#MiJing", CrossServerBossMJPage);

// The boss's owner, and all roles there, sorted by how long they have owned him.
class CrossMJOptView : public SceneOptBaseView {
  // Serves both the list and the owner's cell. It looks the role up again for each use, as the
  // role may leave the scene in between; the cell then keeps what it last showed.
  struct Rival : BaseRender {  // data: its role id
    void CreateChildCallBack() override {
      N("imgFlash").SetColor(COLOR3B::RED).SetVisible(false);
      Click("btnAtk", [this] {
        Role* role = GetRole();
        if (role && !role->IsMainRole()) Fire(ObjectEventType::BE_SELECT, role, "scene");
      });
    }
    Node CreateSelectEffect() override { return {}; }
    Role* GetRole() const { return Scene::Instance->GetRoleByRoleId(data.Int()); }

    void OnFlush() override {
      const Role* role = GetRole();
      if (!role) return;
      auto percent = [](int64_t value, int64_t most) {
        return most > 0 ? 100 * float(value) / float(most) : 0;
      };
      N("labName").SetText(role->GetName());
      N("labTime").SetText(
          L("CrossServer.Mj4", {TimeUtil::FormatSecond2Str(role->GetAttr<double>(ACTOR_BOSS_BELONG_TIME))}));
      N("imgHead").SetImage(
          AvatarManager::GetDefAvatar(role->GetAttr<int>(ACTOR_PROF), false, role->GetAttr<int>(ACTOR_SEX)));
      N("barHp").SetPercent(percent(role->GetHp(), role->GetMaxHp()));
      N("barNg").SetPercent(percent(role->GetInner(), role->GetMaxInner()));
      FlushAttack(*role);
    }

    void FlushAttack(const Role& role) {
      // The player himself never counts as an attacker. Being the target outranks attacking: a
      // role that is both gets the target's text on the button, though it still flashes red.
      const bool is_me = role.IsMainRole(), is_target = GuajiCtrl::Instance->GetTargetObj() == &role,
                 attacks = !is_me && SkillApi::GetIsAttackMeNow(role.GetObjId());
      // Roles without a guild count as friends, too.
      const bool is_friend = role.GetAttr(ACTOR_GUILD_ID) == RoleData::Instance->GetAttr(ACTOR_GUILD_ID);
      N("imgFriend")
          .SetVisible(!is_me)
          .SetImage(ResPath::GetCommon2(is_friend ? "mj_icon_yf" : "mj_icon_df"));
      N("btnAtk").SetVisible(!is_me).SetText(L(is_target ? "CrossServer.Mj8"
                                               : attacks ? "CrossServer.Mj9"
                                                         : "CrossServer.Mj10"));
      N("imgSelect").SetVisible(is_target);
      ShowRedFlash(attacks);
    }
    void ShowRedFlash(bool on) {
      // exchange stores the new state and yields the old one. Without the early return, each flush
      // during an attack would start the fade from 0 again.
      if (on == std::exchange(flashes, on)) return;
      constexpr float kFade = 0.5f;
      N("imgFlash").SetVisible(on).SetOpacity(0);
      // The fade repeats forever, so it has to be stopped both when flashing ends and before a new
      // one starts.
      N("imgFlash").As()->stopAllActions();
      if (on) N("imgFlash").As()->runAction(RepeatForever(Sequence({FadeTo(kFade, 255), FadeTo(kFade, 0)})));
    }
    bool flashes = false;
  };

  void InitSkin() override {
    config_tab = {{"cross_secret_skin", 2}};
    view_pos = {165, 385};
  }
  RenderClass GetListRender() override { return ClassOf<Rival>(); }
  void LoadCallBack(int, int) override {
    belongCell_ = CreateCell<Rival>("phOwner", "phCell", 1);
    Click("btnBoss", [] { SceneApi::AttackFirstBoss(); });
  }
  std::string GetExitDesc() override { return L("CrossServer.Mj5", {Cfg("SecretAreaBossCfg")["enterCd"]}); }
  void SureExit() override {
    CrossServer::SendEnter(0);
    CrossServerMJCC::Instance->SendQueryMJ();
  }
  bool NeedHide(int, SceneType type, int) override { return type != SceneType::CrossMiJing; }

  // The dead aren't in the list, but one of them may own the boss.
  void UpdateTime() override {
    std::vector<Role*> roles = Scene::Instance->GetRoleList();
    std::erase_if(roles, [](const Role* role) { return role->IsRealDead(); });
    // The player is put in after the dead are removed, so he stays listed even when dead. As he
    // goes in front, the stable sort keeps him first among equals: times 10 and 20 with his own 10
    // give 20, his, 10.
    if (Role* me = Scene::Instance->GetMainRole()) roles.insert(roles.begin(), me);
    std::ranges::stable_sort(roles, std::greater(),
                             [](const Role* role) { return role->GetAttr(ACTOR_BOSS_BELONG_TIME); });
    Value rivals = Value::NewTable();
    for (const Role* role : roles) rivals.Push(role->GetRoleId());
    list->SetDataList(rivals);

    int64_t owner = 0;
    // Takes the owner of the first boss that has one; 0 means none.
    for (const Monster* monster : Scene::Instance->GetMonsterList())
      if (monster->IsBoss() && !owner) owner = monster->GetVo().ascriptionID;
    // The owner is sought in the scene, not in roles, from which the dead were removed. If he
    // isn't there, rivals[1], who has the longest time, is shown; an empty list gives a null value
    // and hides the cell.
    const bool is_here = owner && Scene::Instance->GetRoleByRoleId(owner);
    const Value shown = is_here ? Value(owner) : rivals[1];
    belongCell_->SetVisible(bool(shown));
    if (shown) belongCell_->SetData(shown);
  }

  Own<Rival> belongCell_;
};
VIEW("CrossServerMJOpt", CrossMJOptView);
