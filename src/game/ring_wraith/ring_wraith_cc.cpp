/*
 * Mirrors the server's state of both wraiths on the client and answers what windows and tips ask
 * about it. Messages write list_ for the own role and otherList_ for a browsed one; OnChange then
 * refreshes the upgrade line and the reminder of the line concerned. Requests go out without
 * touching list_, which changes when the server answers. Init has to fill ups_ before a message
 * arrives, because OnChange dereferences it.
 */
#include "game/ring_wraith/ring_wraith_cc.h"

#include "core/set_first.h"
#include "game/popup/api.h"
#include "game/ring/api.h"
#include "game/ring_wraith/api.h"
#include "game/role/api.h"

void RingWraithCC::RegisterAllProtocols() {
  RegisterProtocol(RingWraithCmd::kAll, [this](const List<Line>& lines) {
    SetFirst(list_, lines);
    for (int line = 1; line <= int(lines.Count()); ++line) OnChange(line);
  });
  RegisterProtocol(RingWraithCmd::kOne, ON(OnResult));
  RegisterProtocol(RingWraithCmd::kOpened, [](bool is_new) {
    if (is_new) PopupApi::DelayShowSpecial("RingWraith");
  });
  RegisterProtocol(RingWraithCmd::kBrowsed, [this](int64_t role_id, const List<Line>& lines) {
    // An answer for a role other than the one asked for last is dropped, and then no event is
    // fired.
    if (otherList_.Answer(role_id, lines)) Fire(RingWraith::EventOther);
  });
}

void RingWraithCC::Init() {
  BaseProtocol::Init();
  for (int line = 1; line <= kLines; ++line) {
    const std::string key = GetKey(line);
    // Lines count from 1, so ups_ has kLines + 1 places and place 0 stays empty.
    ups_[line] = New<UpgradeLine>(
        UpgradeLine::Config{.next = [this, line](int) { return std::vector{GetUpgrade(line)}; },
                            .send = [this, line](const Upgrade&, bool) { SendUp(line); },
                            .views = {"RingWraith#Wraith#" + key},
                            .remind = "RingWraith" + key + "Up",
                            .raises = true});
    RegisterCheckRemind([this, line] { return CanActive(line); }, "RingWraith" + key + "Active");
  }
}

// --- messages ---

void RingWraithCC::OnResult(int line, const Line& wraith) {
  if (line < 1 || line > kLines) return;
  // The list is set before OnChange, since GetUpgrade and CanActive read it. The "raised" flag
  // then lets an open page celebrate.
  list_.Set(line, wraith);
  OnChange(line);
  FlushOpenByDef("RingWraith#Wraith#" + std::string(GetKey(line)), 0, "raised");
}

void RingWraithCC::OnChange(int line) {
  // The full list may hold more entries than there are lines here, and ups_ has no place for
  // those.
  if (line > kLines) return;
  ups_[line]->OnChange();
  DoRemindDelayTime("RingWraith" + std::string(GetKey(line)) + "Active");
}

// --- the role's wraiths ---

ItemPtr RingWraithCC::GetVo(int line, bool other) const {
  const Line& has = (other ? otherList_ : list_)[line];
  if (!has.active || !has.level) return nullptr;  // nothing to wear yet
  ItemPtr item = ItemData::ToItem(Cfg("RingwraithsCfg")["items"][line].Int());
  // The item carries the wraith's level in fuseLv, from which the tips read it.
  item->fuseLv = has.level;
  return item;
}

bool RingWraithCC::CanActive(int line) const {
  const Value parts = GetParts(line);
  // A line without parts is refused here, as the loop below would find no ring lacking and allow
  // it.
  if (IsActive(line) || parts.Empty()) return false;
  for (const Value& part : parts)
    if (GetRingStage(part) < GetNeed()) return false;
  return true;
}

// A wraith can be raised once it is active.
Upgrade RingWraithCC::GetUpgrade(int line) const {
  const int level = GetLevel(line);
  // Level 0 has no gains of its own, so the row of level 1 stands in, multiplied by 0: the window
  // can then show the same attributes growing from 0.
  const Value now = GetLvCfg(line, std::max(level, 1)), next = GetLvCfg(line, level + 1);
  Upgrade up{.slot = 1, .level = level + 1};
  up.attrs = level ? now["props"] : CommonDataManagerApi::MulAtt(now["props"], 0);
  up.next_attrs = next["props"];
  up.price = next["consume"];
  up.way = Value::List({125, 59, 113, 35});
  if (!IsActive(line)) up.lack = L("RingWraith.NotActive");
  return up;
}

Suit RingWraithCC::GetSuit(bool other) const {
  Suit suit{.rows = [] { return Cfg("RingwraithsCfg")["suitSkill"]; },
            .slots = {1, 2},
            .level =
                [this, other](int line) {
                  return GlobalFunc::GetStageStar((other ? otherList_ : list_)[line].level, true).stage;
                },
            .name = &GetStageName,
            .title = [](int stage) { return L("RingWraith.Suit", {stage}); }};
  suit.skill = [](const Value& row, int stage) {
    const Value cfg = Cfg("RingwraithsCfg");
    return SuitRow::Skill{cfg["suitSkillName"].Str(),
                          Format(cfg["suitSkillDesc"].Str(), {row["rate"], row["value"]}),
                          ResPath::GetCommon2("ring_wraith_skill"), stage};
  };
  return suit;
}

// --- tables ---

std::string RingWraithCC::GetStageName(int line, int stage) {
  const Value names = Cfg("RingwraithsCfg")["ringName"][line];
  // Stages past the end of the table keep the last name: with five names, stage 12 is called like
  // stage 5.
  return names ? names[std::min(stage, int(names.Count()))].Str()
               : Language("RingWraith")["Name"][line].Str();
}

std::string RingWraithCC::GetSkill(int line, int level) {
  return Format(Cfg("RingwraithsCfg")["skillDesc"][line].Str(),
                {GetLvCfg(line, std::max(level, 1))["propRate"]});
}

int RingWraithCC::GetRingStage(const Value& part) {
  return Ring::GetRingStage(int(part["type"].Int()), int(part["slot"].Int()));
}

PROVIDE(RingWraith::GetStageName, RingWraithCC::GetStageName);
PROVIDE(RingWraith::GetVo, RingWraithCC::GetVo);
PROVIDE(RingWraith::BrowsePlayer, RingWraithCC::BrowsePlayer);
