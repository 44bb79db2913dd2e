// Dialogs with NPCs: each kind opens its window, which sends the player's answer.
#include "feature.h"
#include "game/cross_server/api.h"
#include "game/escort_camp/api.h"
#include "game/npc/api.h"
#include "game/quest/api.h"
#include "net/messages/system_0_combat.h"
#include "net/messages/system_146.h"

namespace {

using enum NPC_DIALOG_TYPE;

// What the client does for one kind of dialog: open a window, call a function, or both. WANG_ZHE
// does both, and its waiting time is set first so that the window finds it when it opens.
struct Dialog {
  const char* view = nullptr;        // null: `act` does everything
  void (*act)(int extra) = nullptr;  // called before `view` opens
};

// The index is a template argument because `act` is a plain function pointer and can't capture
// anything. Each instance ignores the extra value that it is handed.
template <int index>
void OpenEnter(int) {
  Feature::OpenFlushByDef("CrossZZEnterNpc", 0, "open", {{"flushTime", 0.01}, {"index", index}});
}

// Built on the first call and shared from then on. A new kind needs an entry here to open
// anything; without one its data is still kept for GetDataByType.
const std::map<NPC_DIALOG_TYPE, Dialog>& Dialogs() {
  static const std::map<NPC_DIALOG_TYPE, Dialog> dialogs = {
      {COMMON, {"NpcDialog"}},
      {BOSS_SECRET, {"BossMo"}},
      {ESCORT_END, {"EscortEnd"}},
      {SHEN_WEI, {"ActShenWeiNpc"}},
      {SHEN_WEI_NEXT, {"ActShenWeiNpc2"}},
      {WU_LIN, {"ActWuLinNpc"}},
      {DUO_BAO, {"ActDuoBaoNpc"}},
      {HANG_HUI, {"ActHangHuiNpc"}},
      {BA_ZHEN, {"ActBaZhenNpc"}},
      {BA_ZHEN_NEXT, {"ActBaZhenNpc2"}},
      {XIAN_ZONG, {"ActXianZongNpc"}},
      {DOCTOR, {"ActDoctorNpc"}},
      {ENTRANCE,
       {nullptr,
        [](int index) {
          Feature::OpenFlushByDef("NpcEntrance", 0, "param", {{"index", index}});
        }}},
      {WORLD_BOSS, {"ActWorldBossNpc"}},
      {DUNGEON, {"Dungeon"}},
      {INNER, {"ActInnerNpc"}},
      {INNER_EXCHANGE, {"ActInnerNpc2"}},
      {INNER_SHIELD, {"ActInnerShield"}},
      {EXP_QUEST, {"ActExpQuestNpc"}},
      {WORSHIP, {"ActWorshipNpc"}},
      {GUILD_FLAG, {"ActGuildFlagNpc"}},
      {MINING, {"Mining"}},
      {Prison, {"PrisonNpc"}},
      {SHENG_YU, {"CrossServerSYNpc"}},
      {FU_LI_BOSS, {"CrossServerFLNpc"}},
      {WANG_ZHE, {"CrossServerWZNpc", [](int seconds) { CrossServer::SetWZEnterCD(seconds); }}},
      {INVITATION, {"ActInvitationNpc"}},
      {TERRITORY_BOSS, {"CrossServerThreeNpc"}},
      {LUN_HUI, {"CrossServerLHNpc"}},
      {MYSD_1, {"CrossServerMYSD1Npc"}},
      {MYSD_2, {"CrossServerMYSD2Npc"}},
      {WU_DAO, {"ActWuDaoNpc"}},
      {LUN_HUI_TOWER, {"CrossServerTowerNpc"}},
      {WO_LONG, {"WoLongNpc"}},
      {XM_TOWER, {"XMTowerNpc"}},
      {ESCORT_CAMP_START, {"EscortCampAccept"}},
      {ESCORT_CAMP_END, {nullptr, [](int) { EscortCamp::HandCar(); }}},
      {ZZ_QL, {"CrossZZQLNpc"}},
      {ZZ_BH, {nullptr, [](int) { CrossServer::CheckOpenBHNpc(); }}},
      {ZZ_ZQ, {nullptr, [](int) { CrossServer::CheckOpenZQNpc(); }}},
      {ZZ_TU, {nullptr, &OpenEnter<2>}},
      {ZZ_ENTER, {nullptr, &OpenEnter<1>}},
      {STORAGE, {"Bag#Storage"}},
      {RECYCLE, {"Bag#Recycle"}},
      {WILD_BOSS, {"BossWildNpc"}}};
  return dialogs;
}

}  // namespace

// Takes a dialog from the server's message to the player's answer. DoOpen stores it by kind and
// opens the window; the window reads it through NpcTalk::GetDataByType and replies through
// NpcTalk::Answer, which ends in SendNpcTalkReq.
class NPCCC : public BaseProtocol {
  SINGLETON(NPCCC)
  void Init() override {
    BaseProtocol::Init();
    ViewClass::PutOnRecords(__FILE__);  // as a controller would do
  }
  void RegisterAllProtocols() override { RegisterProtocol(ON(DoOpen)); }

  // A kind that was never received gets an empty entry here, which reads as nil.
  Value GetDataByType(NPC_DIALOG_TYPE kind) { return dialogData_[kind]; }

  void Answer(NPC_DIALOG_TYPE kind, int choice) {
    const Value dialog = GetDataByType(kind);
    // Only the first offered function is ever answered with, and it is read before the dialog is
    // tested, so indexing a nil Value has to give nil. For "enter;leave", choice 3 sends "enter,3"
    // and choice 0 sends "enter".
    const std::string function = dialog[2][1].Str();
    if (dialog) SendNpcTalkReq(dialog[1].Int(), choice ? function + "," + std::to_string(choice) : function);
  }

  // Needs no stored dialog, so quests can talk to an NPC by its object id without one having been
  // opened.
  static void SendNpcTalkReq(int64_t npc, const std::string& function) {
    CSNpcTalkReq request;
    request.obj_id = npc;
    request.func_name = function;
    request.EncodeAndSend();
  }

 private:
  void DoOpen(const SCNpcOpen& msg) {
    const auto kind = msg.kind.As<NPC_DIALOG_TYPE>();
    Value names = Value::NewTable();
    // An empty name between two separators is kept and one at the end is not: "a;;b;" gives "a",
    // "" and "b".
    for (const std::string& function : Split(msg.functions, ";")) names.Push(function);
    // Replaces the whole previous dialog of this kind, so no old extra values remain. It must
    // happen before the window opens, since the window reads from here. The extras follow from
    // index 3 on.
    Value& dialog = dialogData_[kind] = Value::List({msg.npc, names});
    for (int64_t extra : msg.extras) dialog.Push(extra);
    const auto found = Dialogs().find(kind);
    if (found == Dialogs().end()) return;
    const auto [view, act] = found->second;
    // Passes on the last extra value, or 0 if there are none: the single extra 1 of an ENTRANCE
    // opens row 1.
    if (act) act(msg.extras.empty() ? 0 : int(msg.extras.back()));
    if (view) OpenViewByDef(view);
  }

  std::map<NPC_DIALOG_TYPE, Value> dialogData_;
};
MODULE(NPCCC);

PROVIDE(NpcTalk::GetDataByType, NPCCC::GetDataByType);
PROVIDE(NpcTalk::Answer, NPCCC::Answer);
PROVIDE(Quest::SendNpcTalkReq, NPCCC::SendNpcTalkReq);
