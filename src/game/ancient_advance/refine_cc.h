// Refining of what is worn, a handler for each line. The levels and rows are those of the worn pieces, whose handlers keep them.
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
  void SendLockAttr(int slot, int row, bool lock);  // the server keeps it

  ItemPtr GetPiece(int slot) const;                   // that is worn there
  bool IsOpen(const RefineLine::Group& group) const;  // it has a piece that is good enough
  std::string GetBigImage(int slot) const;
  static int CountLocks(const ItemPtr& piece);

  struct RowText {
    std::string name, value, color;
    int rating = 0;
  };
  static std::optional<RowText> GetJPInfo(const RefineLine& line, const RefineLine::Row& row,
                                          int level);  // none: nothing is known of it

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
