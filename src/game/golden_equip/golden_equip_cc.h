// Golden equipment: ten slots whose pieces are raised to the next one for materials. They, and the pieces of reincarnation, have
// holes for soul stones; the higher a piece, the more of them are open.
#pragma once
#include "feature.h"
#include "game/golden_equip/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class GoldenEquipCC : public BaseProtocol {
  SINGLETON(GoldenEquipCC)
  static constexpr int EquipCount = GoldenEquipCmd::kSlots, SlotCount = GoldenEquipCmd::kHoles;
  void Init() override;

  static Value GetCfg() { return Cfg("GoldenEquipSystemCfg"); }

  // --- the pieces ---
  ItemPtr GetVo(int slot) const { return list_[slot]; }
  int GetMinStype() const;             // 0: a slot is empty
  static ItemPtr GetFirst(int slot) {  // the lowest piece, for an empty slot
    return ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(GetCfg()["firstItem"][slot].Int())));
  }
  static std::vector<int> GetSlotByType(int item_type);  // empty: no golden equipment
  enum SuitType { Skill, Attack, Defence };
  Suit GetSuit(SuitType type, bool other = false) const;  // `other`: of the browsed player

  // --- soul stones ---
  using SoulType = SoulStoneCmd::PieceType;
  using enum SoulStoneCmd::PieceType;
  struct Piece {  // a piece with holes
    SoulType type;
    int slot;
    ItemPtr item;
  };
  struct Soul {
    int item_id = 0;  // 0: the hole is empty
    int need = 0;     // the stage of the piece that opens the hole
    bool is_open = false;
  };
  std::vector<Piece> GetShowList() const;  // all worn ones
  std::vector<Soul> GetSouls(const Piece& piece, bool of_other = false) const;
  static int GetBestInBag();                         // its stage; 0: there is none
  static bool IsWorse(const Soul& soul, int stage);  // than a stone of that stage
  bool HasWorse(const Piece& piece, int stage) const;
  static Value GetMixCfg(int item_id);  // the recipe for the next stone: {needItemId, needCount, nItemId}

  void SendInlay(SoulType type, int slot, int hole, const Series& stone) {  // zero: takes the stone out
    SendProto(SoulStoneCmd::kInlay, type, slot, hole, stone);
  }
  void SendSoulMix(const Series& stone) { SendProto(SoulStoneCmd::kMix, stone); }

  void BrowsePlayer(int64_t role_id, int server_id);
  void BrowsePlayerSoul(int64_t role_id, int server_id) {
    SendProto(SoulStoneCmd::kBrowse, otherSoulList_.Ask(role_id, server_id));
  }

 private:
  void RegisterAllProtocols() override;
  using Souls =
      std::map<std::pair<int, int>, List<int>>;  // items in the holes, by the kind of piece and its slot
  static void Keep(const List<SoulStoneCmd::Piece>& pieces, Souls& souls);
  void OnSoulsChange();
  void OnChange();
  std::vector<Upgrade> GetNext(int slot) const;
  static std::vector<Upgrade> GetMixes();
  Value GetGains(const ItemCfg& cfg) const;

  List<ItemPtr> list_;
  Browsed<List<ItemPtr>> otherList_;
  Souls soulList_;
  Browsed<Souls> otherSoulList_;
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> ups_, mixes_;
};
