/*
 * Runs the panel of a scene: fills it when it opens, then refreshes the times and the hint at the
 * exit once a second through OnSecond. In between, changes of the role's points, the bag and the
 * selected object update their own parts. The exit button and AskExit share one confirmation,
 * whose question depends on whether the role is digging. Hiding the panel stops the timer and
 * clears what belongs to this visit. The two derived panels set their own position, and the fight
 * panel adds the boss's owner to the refresh.
 */
#include "ui/window/scene_opt_view.h"

#include "core/global_events.h"
#include "core/language.h"
#include "core/process.h"
#include "core/require.h"
#include "core/status.h"
#include "core/time_util.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/cross_server/api.h"
#include "game/dig/api.h"
#include "game/dungeon/api.h"
#include "game/guaji/api.h"
#include "game/guild/api.h"
#include "game/holy_equip/api.h"
#include "game/mainui/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/tip/api.h"
#include "ui/busy.h"
#include "ui/common/scene_func.h"
#include "ui/media/avatar_manager.h"
#include "ui/render_unit.h"
#include "ui/widget/roll_txt_view.h"

using enum OBJ_ATTR::Key;

// --- a boss ---

void SceneOptBaseView::Cell::CreateChildCallBack() {
  Node(view).AddClickEventListener(Tie([this] {
    const Value at = data["freshPos"];
    // A row without a position ignores taps. The tile's x and y are at the indexes 1 and 2.
    if (!at) return;
    Guaji::MoveToSceneMonster(int(data["scene"].Int()), int(at[1].Int()), int(at[2].Int()),
                              int(data["nBossId"].Int()));
  }));
}

void SceneOptBaseView::Cell::OnFlush() {
  RollText(N("labName").SetText(Boss::GetMosterCfg(int(data["nBossId"].Int()))["name"].Str()));
  FlushTime();
}

void SceneOptBaseView::Cell::FlushTime() {
  // endTime is in server time, so the server's clock has to be subtracted, not the device's.
  // Rounding up shows 0.4 seconds as 1, so the countdown never reads zero before the boss counts
  // as alive.
  const double left = data["endTime"].Num() - GetServerTime();
  N("labTime")
      .SetText(left > 0 ? data["rests"].Str(TimeUtil::FormatSecond2HMS(std::ceil(left)))
                        : data["alive"].Str(L("SceneOpt.Alive")))
      .SetColor(left > 0 ? COLOR3B::RED : COLOR3B::GREEN);
}

// --- the panel ---

void SceneOptBaseView::Init() {
  Listed::Init();
  // FBFightView fills config_tab before it calls this, and the test keeps its choice.
  if (config_tab.empty()) config_tab = {{"scene_opt_ui_cfg", 1}};
  can_penetrate = !at_left;                      // at the left a tap beside a row mustn't move the role
  if (view_def) view_def->cannotbeclose = true;  // by CloseAllView when the scene has loaded
  if (at_left) {
    zorder = -1;  // below all windows
    // view_pos.y counts downward from the upper edge, the offset upward, hence the minus.
    SetRootNodeOffPos({view_pos.x, -view_pos.y}, false, {0, 1});
  }
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id, SceneType type, int fuben_id) {
    if (IsOpenByDef(view_def) && NeedHide(scene_id, type, fuben_id)) CloseHelper();
  });
}

void SceneOptBaseView::OnLoaded(int index) {
  if (HasPh("phList")) list = CreateListView("phList", "phCell", GetListRender());
  for (const char* out : {"btnClose", "btnExit"})
    if (Has(out)) Click(out, ON(OnClickExit));
  if (Has("btnBuy")) Click("btnBuy", ON(OnClickBuy));
  if (Has("btnHelp")) Click("btnHelp", ON(OnClickHelp));
  OnRoleAttr({ACTOR_DOMINION_POWER, ACTOR_TAO_FA_POINT}, ON(FlushPoints));
  // listenItemID and listenSelect are read once, here: switching them on after the layout has
  // loaded binds nothing.
  if (listenItemID) OnBagChange(ON(FlushPoints));
  if (listenSelect) {
    Bind(ObjectEventType::BE_SELECT, [this](Object* obj) {
      if (IsOpen()) OnSelectObj(obj);
    });
    // A deleted or dead object must not stay in curSelectObj, which is a plain pointer. Other
    // objects may vanish without any effect on the selection.
    auto forget = [this](Object* obj) {
      if (obj && obj == curSelectObj) OnSelectObj(nullptr);
    };
    Bind(ObjectEventType::OBJ_DELETE, forget);
    Bind(ObjectEventType::OBJ_DEAD, forget);
  }
  BaseView::OnLoaded(index);
}

void SceneOptBaseView::OnShown(int index, bool has_just_loaded) {
  Fit();
  for (const char* name : {"labTitle", "labName"}) SetDesc(name, SceneApi::GetSceneName());
  FlushPoints();
  FlushList();
  // OnShown can run again while the timer is going. A second timer would call OnSecond twice a
  // second, and PointOut would count too fast.
  if (!timer_) timer_ = AddRunQuest(ON(OnSecond), 1);
  BaseView::OnShown(index, has_just_loaded);
  // Fills the times at once; otherwise they would stay blank or old until the first tick.
  OnSecond();
}

void SceneOptBaseView::SetVisible(bool visible) {
  BaseView::SetVisible(visible);
  if (visible) return;
  CancelQuest(timer_);
  // Without this, the next dungeon could count as finished before its first monster has come.
  had_work_ = false;
  fbId = 0;
  curSelectObj = nullptr;
}

void SceneOptBaseView::SetDesc(const NodeName& node, const std::string& text, std::optional<Color3B> color) {
  if (!Has(node)) return;
  N(node).SetText(text);
  if (color) N(node).SetColor(*color);
}

void SceneOptBaseView::FlushList() {
  // list stays null until the layout has loaded, and for good if that has no phList.
  if (list) list->SetDataList(GetBossList());
}

// Below the buttons at the top, above the joystick, and no farther left than the quest panel.
void SceneOptBaseView::Fit() {
  constexpr float kLeft = 14, kTop = 198, kAboveJoystick = 240;
  const std::vector<Node> layouts = GetLayouts();
  if (layouts.empty() || !at_left) return;
  const Size size = layouts[0].GetContentSize();
  // The upper limit is applied last and wins if both can't be kept. A panel of 200 by 300 on a
  // screen 700 high, with view_pos {160, 390}: x stays 160, lowest is 310, but the upper limit
  // asks for 348, so y becomes 348.
  const float x = std::max(view_pos.x, kLeft + size.width / 2), half = size.height / 2,
              lowest = GlobalData::screen_h - kAboveJoystick - half;
  SetRootNodeOffPos({x, -std::max(std::min(view_pos.y, lowest), kTop + half)}, true, {0, 1});
}

void SceneOptBaseView::FlushPoints() {
  // listenPower goes before listenTaoFa, as in OnClickBuy, so the points shown are those the
  // button sells.
  if (listenPower || listenTaoFa)
    SetDesc("labPower", listenPower ? L("SceneOpt.Power", {RoleApi::GetAttr(ACTOR_DOMINION_POWER)})
                                    : L("SceneOpt.TaoFa", {RoleApi::GetAttr(ACTOR_TAO_FA_POINT)}));
  if (!listenItemID) return;
  const int count = BagApi::GetItemNumInBagById(listenItemID);
  SetDesc("labCount", std::to_string(count), count > 0 ? COLOR3B::GREEN : COLOR3B::RED);
}

void SceneOptBaseView::OnSecond() {
  SetDesc("labTime", GetTimeStr());
  // FlushTime writes into the row's nodes, so rows not yet created are passed over. The cast also
  // skips renders of another class, which GetListRender may supply.
  if (list)
    for (const auto& render : list->GetAllItems())
      if (auto* cell = dynamic_cast<Cell*>(render.get()); cell && cell->IsUiCreated()) cell->FlushTime();
  UpdateTime();
  PointOut();
  // The question must neither cover the result nor warn of a loss that can't happen any more.
  if (alert_ && alert_->IsOpen() && !(asks_for_dig_ ? Dig::IsInProgress() : GetExitNeedAlert()))
    alert_->CloseHelper();
}

// Points at the exit button once nothing is left to do in a dungeon.
void SceneOptBaseView::PointOut() {
  constexpr int kQuiet = 4;  // seconds, as more monsters may come
  // The default GetExitNeedAlert is constantly true, so there is work all the time and the hint
  // never appears. A panel that wants it has to override that method and return false once the
  // goal is reached.
  const bool has_work = GetExitNeedAlert() || GlobalFunc::HasMonsterNow();
  had_work_ |= has_work;
  // had_work_ keeps a dungeon that hasn't begun from looking finished. Loot that can still be
  // picked up delays the hint, too.
  const bool rests = had_work_ && !has_work && !SceneApi::CanPickFallItem() && !IsBusy();
  quiet_ = rests ? quiet_ + 1 : 0;
  // The hint goes on at the fourth quiet second in a row. From 5 on nothing is touched, so it
  // isn't started anew each second; new work sets quiet_ to 0, which takes it away.
  if (fbId > 0 && (quiet_ == 0 || quiet_ == kQuiet))
    for (const char* out : {"btnClose", "btnExit"})
      if (Has(out)) N(out).AddClickGuide(quiet_ == kQuiet, Node::From::Right);
}

// Outside of dungeons GetLeftTime still counts for the last one.
std::string SceneOptBaseView::GetTimeStr() {
  const double left = SceneApi::GetFubenId() > 0 ? Fuben::GetLeftTime() : 0;
  return left > 0 ? L("SceneOpt.RemainTime", {TimeUtil::FormatSecond2HMS(left)}) : "";
}

// --- input ---

std::string SceneOptBaseView::GetExitDesc() { return L("SceneOpt.Exit"); }

void SceneOptBaseView::AskExit(std::function<void()> leave) {
  // Kept as a member because OnSecond later needs the reason for the question: it closes the one
  // about digging when the digging ends, the other when GetExitNeedAlert turns false. Digging goes
  // first if both apply.
  asks_for_dig_ = Dig::IsInProgress();
  if (!GetExitNeedAlert() && !asks_for_dig_) return leave();
  ShowCommon(alert_, asks_for_dig_ ? L("Dig.Leave") : GetExitDesc(), std::move(leave));
}

void SceneOptBaseView::OnClickExit() {
  AskExit([this] { SureExit(); });
}

void SceneOptBaseView::SureExit() {
  IS_ON_CROSSSERVER ? CrossServer::SendOut() : FubenMulti::SendExitReq(fbId);
}

void SceneOptBaseView::OnClickBuy() {
  const Value ids = Cfg("CLIENT_GAME_GLOBAL_CFG");
  const Value points = listenPower ? ids["shen_yu_ti_li"] : listenTaoFa ? ids["tao_fa_token_id"] : Value();
  // Points go before listenItemID: the item is offered only if no points are configured. With
  // neither, the button does nothing.
  if (points)
    TipApi::OpenQuickBuyItem({{"item", points}, {"button", "购买并使用"}});
  else if (listenItemID)
    TipApi::OpenQuickBuyItem({{"item", listenItemID}});
}

void SceneOptBaseView::OnSelectObj(Object* obj) {
  // During this call curSelectObj still holds the former object, so an override can undo what it
  // did to it.
  SelectMonsterCallBack(nullptr, {});
  curSelectObj = obj;
  const int monster_id = SceneApi::GetMonsterId(obj);
  // An object without a monster id stays in curSelectObj, but the hook gets no second call for it.
  if (!monster_id) return;
  const Value cfg = Cfg("CLIENT_GAME_GLOBAL_CFG")["MonsterBeSelect"][monster_id];
  // With type 1 and lv 30, the tip opens at a suitLv of 29 and no longer at 30. The hook is called
  // in both cases.
  if (cfg["type"].Int() == 1 && HolyEquip::suitLv() < cfg["lv"].Int())
    OpenFlushByDef("SkyDungeonTip", 0, "param",
                   {{"flushTime", 0.01}, {"cfg", cfg}, {"target_obj", Box(obj)}});
  SelectMonsterCallBack(obj, cfg);
}

std::string SceneOptBaseView::GetHelpMap() { return SceneApi::GetSceneName(); }

void SceneOptBaseView::OnClickHelp() {
  constexpr double kPause = 8;
  // help_after_ is the moment from which the next call is allowed. After a call at 100 it is 108,
  // and a tap at 102.5 is told to wait 6 seconds, 5.5 rounded up.
  if (help_after_ > Status::NowTime)
    return FloatingTopRightText(L("SceneOpt.HelpWait", {int(std::ceil(help_after_ - Status::NowTime))}));
  if (!Guild::HaveGuild()) return FloatingTopRightText(L("Guild.Tip33"));
  // Set only after the guild test, so a refused call costs no waiting time.
  help_after_ = Status::NowTime + kPause;
  Chat::SendChatMsg(
      CHANNEL_TYPE::GUILD,
      L("SceneOpt.Help", {RoleApi::GetRoleName(), GetHelpMap(), GetHelpOpenView(), GetHelpData()}),
      {.cond = "CondId2", .allow_repeat = true, .record_type = CHAT_RECORD_TYPE::DONT_RECORD});
}

// --- boss fields ---

void FBBossListView::Init() {
  // Has to precede the base's Init, which places the root node by it.
  view_pos = {150, 370};
  SceneOptBaseView::Init();
}

// --- fights for a boss ---

void FBFightView::Init() {
  // Both settings have to precede the base's Init: it puts its own layout into an empty config_tab
  // and reads view_pos.
  config_tab = {{"scene_opt_ui_cfg", 2}};
  view_pos = {150, 390};
  SceneOptBaseView::Init();
}

void FBFightView::OnLoaded(int index) {
  // These nodes are used without asking Has, and so are those in UpdateTime: a layout for this
  // panel must contain them.
  Click("grpOwner", [] { SceneApi::AttackBossOwner(); });
  Click("btnBoss", ON(OnBoss));
  SceneOptBaseView::OnLoaded(index);
}

void FBFightView::OnShown(int index, bool has_just_loaded) {
  SceneOptBaseView::OnShown(index, has_just_loaded);
  Mainui::ShowNear();
}

void FBFightView::UpdateTime() {
  const SceneApi::BossOwner owner = SceneApi::GetBossOwner();
  const auto bosses = SceneApi::GetMonsters();
  const bool has_boss =
      std::ranges::any_of(bosses, [](const auto& monster) { return monster.is_boss && monster.hp > 0; });
  N("grpOwner").SetVisible(!owner.name.empty());
  // A living boss nearby sets left to 0, so an old respawn time can't announce it again. With the
  // default GetBossXY, back is 0, left is negative, and the text says that there is no boss.
  const double left = has_boss ? 0 : GetBossXY().back - GetServerTime();
  N("labNobody")
      .SetVisible(owner.name.empty())
      .SetText(left > 0 ? L("SceneOpt.BossIn", {TimeUtil::FormatSecond2HMS(std::ceil(left))})
                        : L(has_boss ? "SceneOpt.Nobody" : "SceneOpt.NoBoss"));
  // Nothing below is needed without an owner, as grpOwner is hidden by then.
  if (owner.name.empty()) return;
  N("labOwner").SetText(owner.name);
  N("imgHead").SetImage(AvatarManager::GetDefAvatar(owner.prof, false, owner.sex));
  N("barHp").SetPercent(owner.hp);
  N("barNg").SetPercent(owner.inner);
  N("imgFriend")
      .SetVisible(!owner.is_me)
      .SetImage(ResPath::GetCommon2(owner.is_guild_member ? "mj_icon_yf" : "mj_icon_df"));
  N("labState")
      .SetText(L(owner.is_me       ? "SceneOpt.Me"
                 : owner.is_target ? "SceneOpt.Fighting"
                                   : "SceneOpt.Fight"));
}

void FBFightView::OnBoss() {
  if (SceneApi::AttackFirstBoss()) return;
  // An x of 0, the default, means that no place is known; the button then does nothing.
  if (const Boss boss = GetBossXY(); boss.x) Guaji::MoveToSceneMonster(0, boss.x, boss.y, boss.id);
}
