// Holy equipment that comes in four lines of eight places each. Pieces are of several grades; a whole set counts by its lowest one.
#pragma once
#include "feature.h"
#include "game/holy_equip/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class HolyEquipCC : public BaseProtocol {
  SINGLETON(HolyEquipCC)
  using enum HolyEquipCmd::Line;
  static constexpr int MaxCount = HolyEquipCmd::kPlaces;
  void Init() override;

  void SendDress(int line, const Series& item) { SendProto(HolyEquipCmd::kWear, line, item); }
  void SendOff(int line, int pos) { SendProto(HolyEquipCmd::kTakeOff, line, pos); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(HolyEquipCmd::kBrowse, otherList_.Ask<HolyEquipCmd::Owner>(role_id, server_id));
  }

  int GetSuitLv() const { return GetSuit(Dragon, false).GetStage(); }
  ItemPtr GetVo(int type, int suit_id) const;  // worn where such a piece goes
  int GetStages(int line) const;             // of all its pieces together
  int GetBirdStage() const { return GetStages(Bird); }
  int GetTotalStar() const;                        // of all lines
  static Value GetTigerAttr(const ItemPtr& item);  // attributes that a piece of the tiger has learnt
  static int GetTigerUpStage();                    // the lowest grade that can learn them
  static Value GetBirdAttr(const ItemPtr& item);   // of its own level
  int GetTurtleLv() const { return GetSuit(Turtle, false).GetStage(); }

 private:
  void RegisterAllProtocols() override;
  using Pieces = List<ItemPtr>;  // by place
  EquipLine::Config Describe(int line, bool other) const;
  Suit GetSuit(int line, bool other) const;
  Suit GetPair(int pair, bool other) const;  // two places of the third line, which make a small set
  std::vector<Upgrade> GetNext(int pos) const;
  void OnList(int64_t role_id, const HolyEquipCmd::Pieces& worn);

  List<Pieces> list_;  // by line
  Browsed<List<Pieces>> otherList_;
  Own<EquipLine> lines_[kLines + 1], seen_[kLines + 1];
  Own<UpgradeLine> birds_;
};
