// Skills and fights.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

// Body of five messages in both directions that need nothing but a skill, so a field added here
// would appear in all of them.
struct SkillId {
  UShort skill_id;
  void Io(MsgIo& io) { io(skill_id); }
};

// --- from the client ---

struct CSSkillInfoReq : Cs<5, 1> {};

struct CSUseSkillReq : Cs<5, 2> {
  UShort skill_id;
  LL obj_id;
  UShort pos_x, pos_y;
  UChar dir;
  void Io(MsgIo& io) override { io(skill_id, obj_id, pos_x, pos_y, dir); }
};

struct CSUpSkillReq : Cs<5, 3, SkillId> {};
struct CSSynSkillCDReq : Cs<5, 4, SkillId> {};
struct CSDelSkillBookReq : Cs<5, 9, SkillId> {};

struct CSNearAttackReq : Cs<5, 6, ObjId> {};

// Has the same layout as CSUseSkillReq but declares it separately, so a change to one doesn't
// reach the other.
struct CSSkillReadingReq : Cs<5, 7> {
  UShort skill_id;
  LL target_id;
  UShort pos_x, pos_y;
  UChar dir;
  void Io(MsgIo& io) override { io(skill_id, target_id, pos_x, pos_y, dir); }
};

// The tail of CSSkillReadingReq: a target, a tile and a direction, without a skill.
struct CSCollectingReq : Cs<5, 8> {
  LL target_id;
  UShort pos_x, pos_y;
  UChar dir;
  void Io(MsgIo& io) override { io(target_id, pos_x, pos_y, dir); }
};

// skill_id is a UChar here and a Char in SCActiveAttr, but a UShort in the other skill messages of
// this header. The types fix the layout, so they can't be exchanged.
struct CSActiveAttrReq : Cs<5, 23> {
  UChar skill_id, index;
  void Io(MsgIo& io) override { io(skill_id, index); }
};

struct CSChangeConnectOrderReq : Cs<5, 24> {};

// --- from the server ---

struct SCSkillListInfoAck : Sc<5, 1> {
  struct Skill {
    UShort skill_id, skill_level;
    MsCD skill_cd;
    Int skill_exp;
    // Entries are told apart by position alone, so inactive attributes must keep their place as
    // false.
    std::vector<bool> attrs;  // which extra attributes are active
    // Io leaves it out, so a skill that was just read counts as enabled. The message with a state
    // for it is SCSkillSwitch.
    bool is_disable = false;
    void Io(MsgIo& io) {
      io(skill_id, skill_level, skill_cd, skill_exp);
      // The template argument is the type of the count before the entries. No field holds this
      // count, unlike that of skill_list.
      io.List<Char>(attrs);
    }
  };
  UChar count;
  std::vector<Skill> skill_list;
  void Io(MsgIo& io) override { io.List(count, skill_list); }
};

struct SCUpSkillResult : Sc<5, 2> {
  UShort skill_id, skill_level;
  void Io(MsgIo& io) override { io(skill_id, skill_level); }
};

struct SCLearnSkillResult : Sc<5, 3> {
  UShort skill_id, book_id;
  UInt end_time;
  void Io(MsgIo& io) override { io(skill_id, book_id, end_time); }
};

struct SCSkillExpChange : Sc<5, 4> {
  UShort skill_id;
  UInt skill_exp;
  void Io(MsgIo& io) override { io(skill_id, skill_exp); }
};

// Differs from SCSetSkillCD, which has a skill_level between the skill and its cooldown.
struct SCTemporaryDelSkillCD : Sc<5, 5> {
  UShort skill_id;
  MsCD skill_cd;
  void Io(MsgIo& io) override { io(skill_id, skill_cd); }
};

// The main role was hit.
struct SCBeAttacked : Sc<5, 6> {
  LL target_id;  // the attacker
  LL value;      // the damage
  bool needFly = false;
  void Io(MsgIo& io) override {
    // The message holds the opposite of needFly: true is sent as 0 and false as 1.
    UChar hidden(!needFly);
    io(target_id, value, hidden);
    // After reading, 0 gives true and any other number gives false. After writing, this restores
    // the value needFly already had.
    needFly = !hidden;
  }
};

// The main role hit something.
struct SCAttackOutput : Sc<5, 7> {
  LL target_id, value;
  Char triggerType;  // 1: shown in the special style
  void Io(MsgIo& io) override { io(target_id, value, triggerType); }
};

struct SCSkillSwitch : Sc<5, 9> {
  UShort skill_id;
  UChar switch_;  // not 0: disabled
  void Io(MsgIo& io) override { io(skill_id, switch_); }
};

struct SCDelSkillBook : Sc<5, 10, SkillId> {};
struct SCForgetSkill : Sc<5, 11, SkillId> {};

struct SCSetSkillCD : Sc<5, 12> {
  UShort skill_id;
  UChar skill_level;
  MsCD skill_cd;
  void Io(MsgIo& io) override { io(skill_id, skill_level, skill_cd); }
};

struct SCCollectingPer : Sc<5, 14> {
  UChar dir;
  Int time;  // milliseconds; 0: it is over
  void Io(MsgIo& io) override { io(dir, time); }
};

struct SCOpenSkillReadingEff : Sc<5, 15> {
  UInt id, value;
  void Io(MsgIo& io) override { io(id, value); }
};

// The attacker comes before the one attacked. Both are LL, so the compiler wouldn't notice if they
// were swapped.
struct SCPerformFireSkill : Sc<5, 16> {
  LL atker_obj_id, beatker_obj_id;
  UShort skill_id;
  UChar skill_level;
  void Io(MsgIo& io) override { io(atker_obj_id, beatker_obj_id, skill_id, skill_level); }
};

struct SCFightText : Sc<5, 22> {
  LL obj_id;
  UShort text_type;
  LL hurt_value;
  void Io(MsgIo& io) override { io(obj_id, text_type, hurt_value); }
};

struct SCActiveAttr : Sc<5, 24> {
  Char skill_id, index;
  void Io(MsgIo& io) override { io(skill_id, index); }
};
