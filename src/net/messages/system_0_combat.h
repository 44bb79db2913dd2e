// Combat, effects, dialogs and tasks of the scene.
#pragma once
#include "core/debug.h"
#include "net/common_reader.h"
#include "net/protocol.h"

// --- from the client ---

struct CSSelectObjReq : Cs<0, 3, ObjId> {};

struct CSClickScenePosReq : Cs<0, 4> {
  UShort click_x, click_y;
  void Io(MsgIo& io) override { io(click_x, click_y); }
};

struct CSNpcTalkReq : Cs<0, 5> {
  LL obj_id;
  Str func_name;  // followed by "," and the index of an entry, if the dialog has some
  void Io(MsgIo& io) override { io(obj_id, func_name); }
};

struct CSClickNpcTalkReq : Cs<0, 6> {
  LL obj_id;
  UChar index;
  Int msg_id;
  void Io(MsgIo& io) override { io(obj_id, index, msg_id); }
};

struct CSShenDingUP : Cs<0, 10> {};

// The body of three requests that differ only in their command.
struct TaskRef {
  UChar task_type;
  void Io(MsgIo& io) { io(task_type); }
};
struct CSRecTimeLimitTaskReward : Cs<0, 11, TaskRef> {};
struct CSPrestigeTaskReq : Cs<0, 12, TaskRef> {};
struct CSPrestigeTaskAwardReq : Cs<0, 13, TaskRef> {};

struct CSInnerOneKeyUpReq : Cs<0, 21> {};
struct CSCivilizationReq : Cs<0, 57> {};

// --- from the server: fights ---

struct SCPerformSkill : Sc<0, 18> {
  LL obj_id;
  UShort skill_id;
  UChar skill_level, dir;
  UShort sound_id;
  void Io(MsgIo& io) override { io(obj_id, skill_id, skill_level, dir, sound_id); }
};

struct SCEntityBeHit : Sc<0, 20> {
  // The one that is hit comes first, then the attacker. Both are LL, so swapping them would still
  // read without an error.
  LL obj_id, atker_obj_id;
  UChar atk_type;
  Int hurt_value;
  void Io(MsgIo& io) override { io(obj_id, atker_obj_id, atk_type, hurt_value); }
};

struct SCChangeDir : Sc<0, 25> {
  LL obj_id;
  UChar dir;
  void Io(MsgIo& io) override { io(obj_id, dir); }
};

struct SCNearAtk : Sc<0, 26> {
  LL obj_id;
  // Unlike in SCPerformSkill, level and direction come straight after the object, as there is no
  // skill_id.
  UChar skill_level, dir;
  UShort atk_effect, sound_id;
  void Io(MsgIo& io) override { io(obj_id, skill_level, dir, atk_effect, sound_id); }
};

// Where the movement starts, then where it ends, then the direction. Three messages build on it.
struct ObjCharge {
  LL obj_id;
  UShort pos_x, pos_y, target_pos_x, target_pos_y;
  UChar dir;
  void Io(MsgIo& io) { io(obj_id, pos_x, pos_y, target_pos_x, target_pos_y, dir); }
};
struct SCChongFeng : Sc<0, 30, ObjCharge> {};
struct SCHitFly : Sc<0, 50, ObjCharge> {};
// The same movement with an interval behind it.
struct SCChongFeng2 : Sc<0, 61, ObjCharge> {
  Int interval;
  void Io(MsgIo& io) override {
    // Has to come first, because interval follows the fields of the base on the wire.
    ObjCharge::Io(io);
    io(interval);
  }
};

struct SCLoseTarget : Sc<0, 34, ObjId> {};

struct SCEntityDie : Sc<0, 35> {
  LL obj_id, killer_obj_id;
  UShort sound_id;
  // The tile is Int here, while other messages have UShort for it. The wider type is part of the
  // format.
  Int pos_x, pos_y;
  void Io(MsgIo& io) override { io(obj_id, killer_obj_id, sound_id, pos_x, pos_y); }
};

// Names no object, unlike SCHeadCD, which has the same cd_time.
struct SCChangeDoubleHitCD : Sc<0, 38> {
  Int cd_time;
  void Io(MsgIo& io) override { io(cd_time); }
};

struct SCPetChangeAtkType : Sc<0, 47> {
  LL obj_id;
  UChar atk_type;
  void Io(MsgIo& io) override { io(obj_id, atk_type); }
};

struct SCFindTargetSound : Sc<0, 58> {
  LL obj_id;
  UShort sound_id;
  void Io(MsgIo& io) override { io(obj_id, sound_id); }
};

struct SCDogDie : Sc<0, 59> {};  // the main role's pet

struct SCHeadCD : Sc<0, 60> {
  LL obj_id;
  Int cd_time;
  void Io(MsgIo& io) override { io(obj_id, cd_time); }
};

struct SCSuckBloodAtk : Sc<0, 63> {
  LL obj_id;
  UInt hp;
  void Io(MsgIo& io) override { io(obj_id, hp); }
};

// Nothing handles it.
struct SCTriggerSpecialAttr : Sc<0, 71> {
  UShort attr_type;
  void Io(MsgIo& io) override { io(attr_type); }
};

// --- effects, see EffectType ---

struct SCAddEffect : Sc<0, 19> {
  LL deliverer_obj_id, obj_id;  // source and target
  UChar effect_type;
  // Together with effect_type it names the effect, and SCRemoveEffect gives the same pair to end
  // it.
  UShort effect_id;
  UInt remain_time;  // ms; a continuous effect with 0 plays once
  UShort sound_id;
  void Io(MsgIo& io) override {
    io(deliverer_obj_id, obj_id, effect_type, effect_id, remain_time, sound_id);
    // Only writes to the log. The message is complete by then and goes on with the id 0.
    if (io.IsReading() && effect_id == 0) Log("SCAddEffect.effect_id == 0 !");
  }
};

struct SCAddSceneEffect : Sc<0, 32> {
  LL obj_id;
  UChar effect_type;
  // The effect has a tile of its own besides the object.
  UShort effect_id, pos_x, pos_y;
  UInt remain_time;  // ms
  UChar is_multi_language;
  UShort sound_id;
  Int param;  // the amount that a floating text shows
  void Io(MsgIo& io) override {
    io(obj_id, effect_type, effect_id, pos_x, pos_y, remain_time, is_multi_language, sound_id, param);
  }
};

// Has no source, so it can't tell apart two effects of the same type and id on one object.
struct SCRemoveEffect : Sc<0, 39> {
  LL obj_id;
  UChar effect_type;
  UShort effect_id;
  void Io(MsgIo& io) override { io(obj_id, effect_type, effect_id); }
};

struct SCActScreenShake : Sc<0, 42> {
  UShort shake_val, keep_time;
  void Io(MsgIo& io) override { io(shake_val, keep_time); }
};

// --- dialogs and reminders ---

struct SCOpenDialog : Sc<0, 22> {
  LL npc_obj_id;
  Str title;
  // Precedes the texts on the wire, and Io hands both to List together.
  UChar btn_count;
  std::vector<Str> btn_text_list;
  UInt exist_time;
  Int message_id;
  UChar message_type;
  StrLines tip_text;
  UShort icon_id;
  UChar auto_index;  // the button that is chosen by itself
  RoleId role_id;
  UShort is_open_sys_dialog_id;
  void Io(MsgIo& io) override {
    // Done in three steps because the list of buttons stands in the middle of the plain fields.
    io(npc_obj_id, title);
    io.List(btn_count, btn_text_list);
    io(exist_time, message_id, message_type, tip_text, icon_id, auto_index, role_id, is_open_sys_dialog_id);
  }
};

struct SCCommonOperateAck : Sc<0, 24> {
  Char is_succ;
  UChar move_step;
  Char is_force, is_stat_delay;
  void Io(MsgIo& io) override { io(is_succ, move_step, is_force, is_stat_delay); }
};

// Can't be received: its command is SCPetChangeAtkType's.
struct SCVipRemind : Sc<0, 47> {
  Int vip_type;
  UChar is_show_btn;
  UInt remain_time;
  void Io(MsgIo& io) override { io(vip_type, is_show_btn, remain_time); }
};

struct SCCivilizationAck : Sc<0, 57> {
  Int world_civilizatio_level;
  UChar civilizatio_zhuang_times;
  Int cheng_zhu_revenue_limit, world_civilizatio_exp_additive;
  void Io(MsgIo& io) override {
    io(world_civilizatio_level, civilizatio_zhuang_times, cheng_zhu_revenue_limit,
       world_civilizatio_exp_additive);
  }
};

// --- tasks: in lists, the place is the type ---

struct SCNpcTaskState : Sc<0, 33> {
  LL obj_id;
  UChar task_state;
  void Io(MsgIo& io) override { io(obj_id, task_state); }
};

// task_type isn't part of this Io. In the full list the place of an entry stands for it, and a
// message about one task puts it in front.
struct TimeLimitTask {
  UChar task_type, done_times, rec_state;
  void Io(MsgIo& io) { io(done_times, rec_state); }
};
struct SCAllTimeLimitTaskData : Sc<0, 76> {
  std::vector<TimeLimitTask> task_data_list;
  void Io(MsgIo& io) override {
    // The number of entries goes ahead as a UChar and isn't kept in a member.
    io.List<UChar>(task_data_list);
    // Has to follow the list, since the entries must exist before their places can be stored in
    // task_type. So the server may not leave out a task: all behind it would get the wrong type.
    SetPlaces(io, task_data_list, &TimeLimitTask::task_type);
  }
};
struct SCOneTimeLimitTaskData : Sc<0, 77, TimeLimitTask> {
  void Io(MsgIo& io) override {
    // A single entry has no place in a list, so its type has to be sent, ahead of what the base
    // handles.
    io(task_type);
    TimeLimitTask::Io(io);
  }
};

// Works like TimeLimitTask: the type is left out here and comes from the place or from the message
// around it.
struct PrestigeTask {
  UChar task_type;
  Short complete_counts;
  UChar get_award_counts;
  void Io(MsgIo& io) { io(complete_counts, get_award_counts); }
};
struct SCPrestigeTaskData : Sc<0, 78> {
  // Unlike in SCAllTimeLimitTaskData, the number of entries is kept in a member.
  UChar task_counts;
  std::vector<PrestigeTask> task_list;
  void Io(MsgIo& io) override {
    io.List(task_counts, task_list);
    // Fills in the types, which List couldn't read because they aren't on the wire.
    SetPlaces(io, task_list, &PrestigeTask::task_type);
  }
};
// Replaces one entry of SCPrestigeTaskData; task_type says which.
struct SCPrestigeTaskDataChange : Sc<0, 79, PrestigeTask> {
  void Io(MsgIo& io) override {
    io(task_type);
    PrestigeTask::Io(io);
  }
};
