// Stones in the equipment of gods: each of the ten base pieces has four holes, which open with its grade. Every hole is a slot of one
// line of equipment, so choosers, tips and red dots follow.
#pragma once
#include "feature.h"
#include "game/ancient_rock/commands.h"
#include "game/ancient_rock/types.h"
#include "ui/equip/equip_line.h"

class AncientRockCC : public BaseProtocol {
  SINGLETON(AncientRockCC)
  void Init() override;

  void SendDress(RockHole hole, const Series& item) {
    SendProto(AncientRockCmd::kPutIn, hole.piece, hole.pos, item);
  }
  void SendOff(RockHole hole) { SendProto(AncientRockCmd::kTakeOut, hole.piece, hole.pos); }
  void SendMix(const Series& item) { SendProto(AncientRockCmd::kMix, item); }

  static Value GetCfg() { return Cfg("GodEquipStoneCfg"); }
  static Value GetMixCfg(int item_id);  // {needItemId, needCount, nItemId}; nothing: nothing is made of it
  static ItemPtr GetPiece(int piece);   // that has the holes; none: it isn't worn
  static std::optional<int> GetPieceOf(int god_slot);
  static std::vector<int> GetShowList();  // the pieces that are worn, in the order of the window
  static bool IsRockOpen() { return !GetShowList().empty(); }

  // Of the role, or of the player whom it looks at.
  ItemPtr GetStone(RockHole hole, bool other = false) const;  // none: it is empty
  Value GetAttrs(int piece, bool other = false) const;        // of its stones
  Suit GetSuit(int piece, bool other = false) const;

 private:
  void RegisterAllProtocols() override;
  static ItemPtr MakeStone(int item_id);
  std::optional<EquipLine::Lock> GetLock(RockHole hole) const;
  void OnPieces();

  std::map<int, ItemPtr> list_;  // by the slots of the line
  Own<EquipLine> line_;
};
