// Refining of worn pieces, a handler for each line. Levels and rows are stored in the pieces, which other handlers own.
#pragma once
#include "core/listed.h"
#include "feature.h"
#include "game/ancient_advance/refine_line.h"
#include "ui/equip/upgrade_line.h"

class RefineCC : public Listed<RefineCC, BaseProtocol> {
 public:
  explicit RefineCC(const RefineLine& line) : cfg(line) {}
  void Init() override;
  bool IsIn(const std::string& view) const { return view.substr(0, view.find('#')) == cfg.name; }

  const RefineLine& cfg;

  void SendPsychic(int slot) { SendProto(cfg.cmds.raise, GetIndex(slot)); }
  void SendQuench(int slot);
  void SendLockAttr(int slot, int row, bool lock);  // stored by the server

  ItemPtr GetPiece(int slot) const;                   // worn there; null: none
  bool IsOpen(const RefineLine::Group& group) const;  // the role wears a piece that is good enough
  std::string GetBigImage(int slot) const;
  static int CountLocks(const ItemPtr& piece);

  struct RowText {
    std::string name, value, color;
    int rating = 0;
  };
  // None if the tables lack the row.
  static std::optional<RowText> GetJPInfo(const RefineLine& line, const RefineLine::Row& row, int level);

 private:
  void RegisterAllProtocols() override;
  void OnState(int slot, int level, const List<AttrRow>& now);
  void OnPieces();
  int GetIndex(int slot) const { return cfg.GetPlace(slot) - 1 + cfg.first; }
  std::vector<Upgrade> GetNext(int group, bool raises) const;
  Upgrade GetLevelUp(int slot, const ItemPtr& piece) const;
  Upgrade GetQuench(int slot, const ItemPtr& piece) const;

  Own<UpgradeLine> ups_, quenches_;
};
