// Stones in the equipment of gods: each of the ten base pieces has four holes, which open with its grade. Every hole is a slot of an
// EquipLine, which brings choosers, tips and red dots.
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
  static Value GetMixCfg(int item_id);  // {needItemId, needCount, nItemId}; nil: it makes nothing
  static ItemPtr GetPiece(int piece);   // the piece with these holes; null: not worn
  static std::optional<int> GetPieceOf(int god_slot);
  static std::vector<int> GetShowList();  // worn pieces, in the order of the window
  static bool IsRockOpen() { return !GetShowList().empty(); }
  static bool IsOpen(RockHole hole);  // the piece has the grade for it

  // `other`: of the browsed player.
  ItemPtr GetStone(RockHole hole, bool other = false) const;  // null: empty
  Suit GetSuit(int piece, bool other = false) const;

  Value GetAttrs(int piece) const;  // of its stones

 private:
  void RegisterAllProtocols() override;
  static ItemPtr MakeStone(int item_id);
  std::optional<EquipLine::Lock> GetLock(RockHole hole) const;
  void OnPieces();

  std::map<int, ItemPtr> list_;  // stones by slot of the line
  Own<EquipLine> line_;
};
