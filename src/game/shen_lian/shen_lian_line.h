// The two lines of refining, supreme equipment and mounts: their differences and tables. Both use the same classes.
#pragma once
#include "core/require.h"
#include "game/mount/types.h"
#include "game/shen_lian/commands.h"
#include "net/obj_attr.h"

struct ShenLianLine {
  enum Kind { Supreme, Mount };
  static constexpr int kPositions = 5;

  ShenLianCommands cmd;
  int pieces;  // 0: as many as there are mounts
  const char *table, *page, *window, *remind, *cond;

  static const ShenLianLine& Of(int kind) {
    static const ShenLianLine lines[] = {{{ProtocolIDConst::Ancient, 34},
                                          10,
                                          "SupremeGodRefineCfg",
                                          "ShenLian#ShenLian",
                                          "ShenLianWin",
                                          "ShenLianRemind",
                                          "CondId575"},
                                         {{ProtocolIDConst::Mount, 23},
                                          0,
                                          "MountGodRefineCfg",
                                          "Mount#ShenLian",
                                          "MountShenLianWin",
                                          "MountShenLianRemind",
                                          "CondId189"}};
    return lines[kind];
  }

  int CountSlots() const {
    constexpr int kAnyLevel = 9999;
    return pieces ? pieces : CountMounts(kAnyLevel);
  }
  Value GetCfg() const { return Cfg(table); }
  int GetMaxAttr() const { return int(GetCfg()["maxAttr"].Int()); }
  // The attribute that pays; 0: items do.
  OBJ_ATTR::Key GetMoney() const { return OBJ_ATTR::Key(GetCfg()["nRemindAttr"].Int()); }
  // By level, from 1: the experience to the next one (0 at the top), and the price of one refining.
  int GetNeedExp(int level) const {
    const Value levels = GetCfg()["allLev"];
    return levels[level + 1] ? int(levels[level]["needExp"].Int()) : 0;
  }
  Value GetConsume(int level) const { return GetCfg()["allLev"][level]["consume"][1]; }
  int GetUnlockLv(int pos) const {
    constexpr int kNever = 999;
    return int(GetCfg()["activeCfg"][pos].Int(kNever));
  }
  // {type, showLev, job} of each attribute that a position may get.
  Value GetPreviewAttr(int pos) const { return GetCfg()["preview"][pos]; }
  // One of its attributes, as a list; nil: there is none.
  Value GetAttrCfg(int pos, int level, int index) const {
    return GetCfg()["probLib"][pos][level]["allLib"][index]["props"];
  }
  std::string GetColor(int type) const { return GetCfg()["attrColor"][type]["color"].Str("00dd2a"); }
};
