// Treasure-seizing: a boss guards a box. The player who holds it when it can be opened gets its contents.
#include "game/activity/api.h"
#include "game/drop/api.h"
#include "game/duo_bao/commands.h"
#include "game/duo_bao/types.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/shop/api.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

// The client's picture of one round, which the panel reads and never changes. The details of the
// activity set the times, the owner and the state of the box; later messages update the owner and
// state, or the awards gained. The result shows its window and then clears the round.
class ActivityDuoBaoCC : public ActivityHandler {
  SINGLETON(ActivityDuoBaoCC)
  std::string belongName;  // owner of the box; "": none
  // Kept as the number that the server sent, which needn't be one of the known states; the panel
  // deals with others.
  int btnShow = DuoBaoCmd::Guarded;

  static Value GetCfg() { return Cfg("DuoBaoQbCfg"); }
  static Value GetAwards30() { return GetDuoBaoAwards(GetCfg()["awardList"], GetOpenServerDays()); }
  // Zero or less once the time is reached, and also before any details have come, since
  // `boxOpens_` is 0 then. The panel shows no time in both cases.
  double GetOpenLastTime() const { return boxOpens_ - Status::NowTime; }  // seconds until the box opens
  void SendDuoBaoOpen() { SendProto(DuoBaoCmd::kOpen); }

  // --- the box ---
  bool IsMyBox() const { return belongName == RoleData::Instance->GetRoleName(); }
  Role* GetBelong() const {  // null if the owner isn't near
    return belongName.empty() || !Scene::Instance ? nullptr : Scene::Instance->GetRoleByName(belongName);
  }
  // One's own box counts as the guild's, and a box without an owner doesn't. Membership is read
  // from the role in the scene, so an owner who isn't near gives false even if he is a member.
  bool IsSameGuild() const {
    if (belongName.empty() || IsMyBox()) return !belongName.empty();
    const Role* owner = GetBelong();
    return owner && Scene::Instance->IsGuildMember(*owner);
  }

  // What the player has gained so far: none of each award before the first message.
  Value GetMyAward() {
    if (myAwards_) return myAwards_;
    // Copied because the zeros are written into the rows, and would otherwise end up in the table
    // that everyone reads.
    myAwards_ = GetAwards30()["commonAwards"].Copy();
    for (Value award : myAwards_) award.Set("count", 0);
    return myAwards_;
  }

  void OnInfo(const DuoBaoCmd::Info& info) {
    SetLastTime(info.left);
    // Stored as a point in time, so the countdown needs no further messages: 90 seconds received
    // at 1000 give 1090, and at 1030 there are 60 left.
    boxOpens_ = Status::NowTime + info.opens;
    belongName = info.owner;
    btnShow = info.box;
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(DuoBaoCmd::kBox, [this](const std::string& owner, int box) {
      belongName = owner;
      btnShow = box;
      FlushOpenByDef("ActDuoBaoOpt");
    });
    RegisterProtocol(DuoBaoCmd::kGained, [this](const List<SentAward>& awards) {
      // An empty list is passed over, so the panel keeps its rows with their counts instead of
      // going blank.
      if (awards.Count()) myAwards_ = Value::ListOf(awards);
      FlushOpenByDef("ActDuoBaoOpt");
    });
    RegisterProtocol(DuoBaoCmd::kResult, ON(OnResult));
  }

  // An empty winner means that nobody got the box, and selects another text. Only the first prize
  // in the box is named, and with an empty box that line is left out, as there is no first prize
  // to read.
  void OnResult(const std::string& winner, const List<SentAward>& in_box, const List<SentAward>& gained) {
    const Value prizes = Value::ListOf(in_box), mine = Value::ListOf(gained);
    ActivityBaseResultView::Show(
        "ActDuoBaoResult",
        {.lines = {winner.empty() ? L("ActDuoBao.Tip8")
                                  : L("ActDuoBao.Tip5", {RichTextUtil::WithoutMarks(winner)})},
         .mine = prizes.Empty() ? "" : L("ActDuoBao.Tip6", {ShopApi::GetAwardStr(prizes[1], "")}),
         .awards = mine});
    ClearData();
  }
  void ClearData() {
    boxOpens_ = 0;
    belongName.clear();
    btnShow = DuoBaoCmd::Guarded;
    myAwards_ = {};
  }

  double boxOpens_ = 0;
  Value myAwards_;
};
MODULE(ActivityDuoBaoCC);

static const DailyActivity seizing{
    DAILY_ACTIVITY_TYPE::DUO_BAO_QI_BING,
    [](const DuoBaoCmd::Info& info) { ActivityDuoBaoCC::Instance->OnInfo(info); },
    {"ActDuoBaoOpt"}};

struct ActivityDuoBaoNpcView : ActivityNpcView<NPC_DIALOG_TYPE::DUO_BAO> {
  Value GetShowAward() override { return ActivityDuoBaoCC::GetAwards30()["showAwards"]; }
};
VIEW("ActDuoBaoNpc", ActivityDuoBaoNpcView);
VIEW("ActDuoBaoResult", ActivityBaseResultView);

class ActivityDuoBaoOptView : public ActivityPanel {
  using CC = ActivityDuoBaoCC;

  void InitSkin() override { config_tab = {{"duo_bao_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    awards_ = CreateItemRow("phAward");
    Click("btnBoss", [] {
      const Value cfg = CC::GetCfg(), at = cfg["freshPos"];
      // A boss that can be attacked from here comes first; the configured place is only walked to
      // if there is none.
      if (!SceneApi::AttackFirstBoss())
        Guaji::MoveToSceneMonster(int(cfg["nSceneId"].Int()), int(at[1].Int()), int(at[2].Int()),
                                  int(cfg["nBossId"].Int()));
    });
    Click("btnOpenBox", [this] { cc_->SendDuoBaoOpen(); });
    Click("btnRobBox", ON(OnRob));
    Click("btnPickupBox", [] { Drop::MoveToPickItem(kDuoBaoBox); });
  }
  void ShowIndexCallBack(int) override {
    // Each showing of the panel allows the stops in UpdateTime anew.
    stops_ = 0;
    FlushPanel();
  }

  void FlushPanel() override {
    N("richBelong")
        .ParseRichText(
            L("ActDuoBao.Tip2",
              {GlobalFunc::GetColorStr(cc_->IsSameGuild()),
               cc_->belongName.empty() ? L("Common.No") : RichTextUtil::WithoutMarks(cc_->belongName)}));
    const Value each = CC::GetAwards30()[cc_->IsMyBox() ? "masterAwards" : "commonAwards"];
    N("labAward").SetText(L("ActDuoBao.Tip1", {each[1]["count"], each[2]["count"]}));
    using namespace DuoBaoCmd;
    // An unknown state is treated as Owned. If 7 came, only the button for robbing would be
    // visible, so there is exactly one button in every case.
    const bool is_known = cc_->btnShow == Guarded || cc_->btnShow == CanOpen || cc_->btnShow == OnGround;
    for (const auto& [state, button] : {std::pair{Guarded, "btnBoss"},
                                        {Owned, "btnRobBox"},
                                        {CanOpen, "btnOpenBox"},
                                        {OnGround, "btnPickupBox"}})
      N(button).SetVisible(state == (is_known ? cc_->btnShow : Owned));
    awards_->SetData(cc_->GetMyAward());
  }

  void OnRob() {
    Role* owner = cc_->GetBelong();
    const bool spares_guild =
        RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_PK_MODE) == GameEnum::ATTACK_MODE_GUILD;
    // The order matters. IsSameGuild is also true for one's own box, so that case has to be
    // answered before the guild's. The test for a missing owner has to precede the selection,
    // which uses the pointer.
    if (cc_->IsMyBox()) return FloatingTopRightText(L("ActDuoBao.Tip7"));
    if (cc_->IsSameGuild() && spares_guild) return FloatingTopRightText(L("ActDuoBao.Tip3"));
    if (!owner) return FloatingTopRightText(L("ActDuoBao.Tip4"));
    owner->is_select = true;
    Fire(ObjectEventType::BE_SELECT, owner, "scene");
  }

  double GetLastTime() override { return cc_->GetLastTime(); }
  // Auto-battle stands still at first when the role can open the box.
  void UpdateTime() override {
    constexpr int kStops = 2;
    const double left = cc_->GetOpenLastTime();
    N("labOpenTime").SetText(left > 0 ? L("ActDuoBao.Tip9", {TimeUtil::FormatSecond2HMS(left)}) : "");
    // The counter stands last, so it only rises while the box can be opened and auto-battle is on.
    // The first two such updates stop the role; at the third it is 3, above the limit, and
    // auto-battle goes on undisturbed.
    if (cc_->btnShow == DuoBaoCmd::CanOpen && GuajiCtrl::Instance->IsInAuto() && ++stops_ <= kStops)
      SceneApi::StandStill();
  }

  CC* cc_ = CC::Instance;
  int stops_ = 0;
  Own<ItemListView> awards_;
};
VIEW("ActDuoBaoOpt", ActivityDuoBaoOptView);
