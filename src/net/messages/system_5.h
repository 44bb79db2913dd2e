// Skills.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

// --- from the client ---

struct CSSkillInfoReq : Cs<5, 1> {};

struct CSUseSkillReq : Cs<5, 2> {
  UShort skill_id;
  LL obj_id;
  UShort pos_x, pos_y;
  UChar dir;
  void Io(MsgIo& io) override { io(skill_id, obj_id, pos_x, pos_y, dir); }
};

// --- from the server ---

struct SCSkillListInfoAck : Sc<5, 1> {
  struct Skill {
    UShort skill_id, skill_level;
    MsCD skill_cd;
    Int skill_exp;
    std::vector<bool> attrs;  // which extra attributes are active
    void Io(MsgIo& io) {
      io(skill_id, skill_level, skill_cd, skill_exp);
      io.List<Char>(attrs);
    }
  };
  UChar count;
  std::vector<Skill> skill_list;
  void Io(MsgIo& io) override { io.List(count, skill_list); }
};

struct SCAttackOutput : Sc<5, 7> {
  LL target_id, value;  // the damage
  Char triggerType;     // 1: shown in the special style
  void Io(MsgIo& io) override { io(target_id, value, triggerType); }
};
