// The primordial spirit: eight positions, which experience raises one after another, ten levels in each stage; and ten pieces of equipment,
// which material turns into those of the next grade. A piece needs a certain level of its position.
#pragma once
#include "feature.h"
#include "game/yuanshen/commands.h"
#include "game/yuanshen/types.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class YuanShenCC : public BaseProtocol {
  SINGLETON(YuanShenCC)
  static constexpr int SlotCount = YuanShen::kPositions, EquipCount = YuanShenCmd::kSlots,
                       kTop = YuanShen::kTop;
  void Init() override;

  void SendUp(int position) { SendProto(YuanShenCmd::kRaise, position); }
  void SendBreak() { SendProto(YuanShenCmd::kBreak); }
  void SendExp() { SendProto(YuanShenCmd::kExchange); }
  void SendDress(const Series& item, int slot) { SendProto(YuanShenCmd::kWear, slot, item); }
  void SendOff(int slot) { SendProto(YuanShenCmd::kTakeOff, slot); }
  void SendMix(int slot, int recipe) { SendProto(YuanShenCmd::kMix, slot, recipe); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(YuanShenCmd::kBrowse, otherEquip_.Ask(role_id, server_id));
  }

  // --- the spirit ---
  int GetStage() const { return std::max(currStage_, 1); }
  int GetShowStage() const { return currStage_ == 1 && !levels_.Count() ? 0 : currStage_; }
  int GetLevel(int position) const { return levels_[position]; }  // within the stage
  int GetSlotLv(int position) const { return (GetStage() - 1) * kTop + levels_[position]; }
  enum class UpState { Level, Break, Top };
  UpState GetUpState() const;
  int GetNextPosition() const;  // that rises next; 0: all are full
  int64_t GetExp() const { return exp_; }
  int64_t GetNeedExp() const;        // for the next level; 0: none is left in this stage
  Value GetTip(int position) const;  // its attributes now and at the next level: {name, attrs, next}

  // Gives up levels of the role for experience of the spirit.
  struct Exchange {
    Value cfg;
    std::string need;  // its level, also once the role has it
    std::string lack;  // the condition that isn't met
  };
  Exchange GetExchange() const;

  // --- equipment, by slot from 0 ---
  ItemPtr GetEquipVo(int slot) const { return equip_[size_t(slot)]; }  // null: empty

  // --- tables ---
  static std::string GetStageName(int stage);
  static std::string GetColorName(int stage);
  static std::string GetPositionName(int position) {
    return Language("YuanShen")["Position"][position].Str();
  }

 private:
  void RegisterAllProtocols() override;
  using Pieces = std::array<ItemPtr, EquipCount>;
  Value GetTotalAttr(int raised = 0) const;  // with one more level of that position
  Upgrade GetUpgrade() const;
  std::vector<Upgrade> GetMix(int slot) const;
  static Suit GetSuit(const Pieces& pieces, bool attacks);
  void OnSpirit(int stage, const List<int>& now);
  static void Put(const YuanShenCmd::Piece& piece, Pieces& pieces);
  void OnChange();

  int currStage_ = 0;  // 0: the server hasn't told yet
  int64_t exp_ = 0;
  List<int> levels_;
  Pieces equip_;
  Browsed<Pieces> otherEquip_;
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> ups_, mix_;
};
