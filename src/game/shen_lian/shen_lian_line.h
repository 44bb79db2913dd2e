// The two lines of refining, supreme equipment and mounts: their differences and tables. Both use the same classes.
#pragma once
#include "core/growth.h"
#include "core/require.h"
#include "game/shen_lian/commands.h"
#include "net/obj_attr.h"

struct ShenLianLine {
  enum Kind { Supreme, Mount };
  static constexpr int kPositions = 5;

  ShenLianCommands cmd;
  int slots;
  int money;  // the attribute that pays; 0: items do
  const char *table, *page, *window, *remind, *cond;

  static const ShenLianLine& Of(int kind) {
    static const ShenLianLine lines[] = {{{ProtocolIDConst::Ancient, 34},
                                          10,
                                          0,
                                          "SupremeGodRefineCfg",
                                          "ShenLian#ShenLian",
                                          "ShenLianWin",
                                          "ShenLianRemind",
                                          "CondId575"},
                                         {{ProtocolIDConst::Mount, 23},
                                          4,
                                          OBJ_ATTR::ACTOR_MOUNT_EXP,
                                          "MountGodRefineCfg",
                                          "Mount#ShenLian",
                                          "MountShenLianWin",
                                          "MountShenLianRemind",
                                          "CondId189"}};
    return lines[kind];
  }

  Value GetCfg() const { return Cfg(table); }
  int GetMaxAttr() const { return int(GetCfg()["maxAttr"].Int()); }
  // By level, from 1: the experience to the next one (0 at the top), and the price of one refining.
  int GetNeedExp(int level) const {
    return level < GetCfg()["levels"].Int() ? int(GetCfg()["needExp"].Int()) * level : 0;
  }
  Value GetConsume(int level) const { return GrownLevel(GetCfg(), level)["consume"]; }
  int GetUnlockLv(int pos) const {
    constexpr int kNever = 999;
    return int(GetCfg()["activeCfg"][pos].Int(kNever));
  }
  // The library of a position: {type, value, job, color, showLev} of each attribute that it may get.
  Value GetPreviewAttr(int pos) const { return GetCfg()["probLib"][pos]; }
  // One of them at `level`, as a list; nil: there is none.
  Value GetAttrCfg(int pos, int level, int index) const {
    const Value row = GetPreviewAttr(pos)[index];
    if (!row || level < 1) return {};
    return Value::List({{{"type", row["type"]}, {"job", row["job"]}, {"value", row["value"].Int() * level}}});
  }
};
