// Ascension: a level of ten stars a stage, and ten pieces that its stages allow. They stay in their places and are raised there. Five
// of them are a suit for attack and five one for defence, which give attributes and a skill each.
#pragma once
#include "feature.h"
#include "game/fly_up/commands.h"
#include "game/fly_up/types.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class FlyUpCC : public BaseProtocol {
  SINGLETON(FlyUpCC)
  static constexpr int kPlaces = FlyUpCmd::kPlaces, kOfSuit = FlyUpCmd::kOfSuit;
  static constexpr int kSword = FlyUpCmd::kSword, kRobe = FlyUpCmd::kRobe;
  void Init() override;

  void SendUp() { SendProto(FlyUpCmd::kRaise); }
  void SendEquipUp(int pos) { SendProto(FlyUpCmd::kRaisePiece, pos); }
  void SendExchange(int item_id) { SendProto(FlyUpCmd::kExchange, item_id); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(FlyUpCmd::kBrowse, otherList_.Ask(role_id, server_id));
  }

  // --- the level ---
  int GetLv() const { return lv_; }
  static Value GetUpCfg(int level) { return Cfg("FeiShengCfg")["AllLevel"][level]; }  // nil above the top
  static std::string GetName(int stage) { return Cfg("FeiShengCfg")["StageName"][stage].Str(); }

  // --- the pieces ---
  ItemPtr GetVo(int pos) const { return list_[pos]; }  // null: the place is empty
  int GetEquipCount(int stage) const;                  // of that stage or a higher one
  static Value GetEquipUpCfg(int pos, int stage) { return Cfg("FeiShengEquipCfg")["allPos"][pos][stage]; }
  static int GetPosEquip(int pos, int sex);           // the item of that place
  static int GetSlotById(int item_id);                // 0: in no place
  static int GetModel(int pos, int sex, int stage);   // how the role shows it; 0: not at all
  static constexpr ResPath::EffectKind GetAnim{"flyup"};  // other pieces, by FlyUpPiece::GetIcon
  static std::string GetStageName(int pos, int stage, int sex);

 private:
  using Pieces = List<ItemPtr>;  // by place
  void RegisterAllProtocols() override;
  void MakeLines();
  void OnUp(int level, bool has_risen);
  static ItemPtr MakePiece(int pos, int stage, int sex);
  static Pieces MakePieces(const List<int>& stages, int sex);
  void OnEquipChange();
  static Suit GetSuit(const Pieces& pieces, int suit);
  Upgrade GetUpgrade() const;
  Upgrade GetEquipUp(int pos) const;
  static std::vector<Value> GetExchangeCfg();  // offers for the role's sex
  static Upgrade GetExchange(int offer);

  int lv_ = 0;
  Pieces list_;
  Browsed<Pieces> otherList_;
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> ups_, equips_, exchange_;
};
