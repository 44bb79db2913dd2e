// Refining: a slot has five positions, which open with its level. Each refining has a price, gives the position experience, and finds an
// attribute. The player sets one of the found attributes on the position, and deletes the others.
#pragma once
#include "feature.h"
#include "game/shen_lian/shen_lian_line.h"

class ShenLianBaseCC : public BaseProtocol {
 public:
  explicit ShenLianBaseCC(const ShenLianLine& refined) : line(refined) {}
  void Init() override;

  struct Attr {
    int lv = 0, index = 0;
    explicit operator bool() const { return lv && index; }
  };
  struct Candidate : Attr {
    int id = 0;  // stays the same when others are deleted
    int crit = 0;
    bool add = false;  // the player hasn't seen it yet
  };
  struct Pos {
    int lv = 0, exp = 0;  // lv 0: the server told none; it costs as much as level 1 and has no red dot
    Attr attr;
    std::vector<Candidate> found;
  };

  const ShenLianLine& line;
  virtual int GetSlotLv(int slot) const = 0;         // opens positions; 0: there is nothing to refine
  virtual std::vector<int> GetShowList() const = 0;  // slots on the page

  Pos GetPosVo(int slot, int pos) const { return list_[slot][pos]; }
  Attr GetOther(int slot, int pos) const { return otherList_[slot][pos]; }  // of the browsed player
  bool IsOpen(int slot, int pos) const { return line.GetUnlockLv(pos) <= GetSlotLv(slot); }
  int CountSet(int slot) const;
  Value GetPrice(int slot, int pos) const {  // of one refining
    return line.GetConsume(std::max(GetPosVo(slot, pos).lv, 1));
  }
  bool CanRefine(int slot, int pos) const;  // the red dot
  bool CanRefine(int slot) const;

  // Ignored until the last request is answered, as found attributes are known only by their index.
  void SendShenLian(int slot, int pos);
  void SendReplace(int slot, int pos, int index) { Ask(line.cmd.set, slot, pos, index); }
  void SendDel(int slot, int pos, int index) { Ask(line.cmd.remove, slot, pos, index); }
  void SendClear(int slot, int pos) { Ask(line.cmd.clear, slot, pos); }
  void OnSeen(int slot, int pos);  // the player has seen its new attributes

 protected:
  void RegisterAllProtocols() override;
  void Check();

 private:
  template <class Command, class... F>
  void Ask(const Command& command, F... fields) {
    if (!due_.IsOpen()) due_.Watch([&] { SendProto(command, fields...); });
  }
  void OnInfo(const List<Lot<ShenLianCommands::Pos>>& all);
  void OnOther(int64_t role_id, const List<Lot<ShenLianCommands::Attr>>& all);
  Pos& At(int slot, int pos) { return list_.At(slot).At(pos); }
  void Tell();

  List<List<Pos>> list_;
  List<List<Attr>> otherList_;
  int last_id_ = 0;  // of a found attribute
  GameNet::Request due_;
};

class ShenLianCC : public ShenLianBaseCC {
  SINGLETON(ShenLianCC)
  ShenLianCC() : ShenLianBaseCC(ShenLianLine::Of(ShenLianLine::Supreme)) {}
  void Init() override;
  int GetSlotLv(int slot) const override;
  std::vector<int> GetShowList() const override;
  bool IsShenLianOpen() const { return !GetShowList().empty(); }

 private:
  void RegisterAllProtocols() override;
};

class MountShenLianCC : public ShenLianBaseCC {
  SINGLETON(MountShenLianCC)
  MountShenLianCC() : ShenLianBaseCC(ShenLianLine::Of(ShenLianLine::Mount)) {}
  void Init() override;
  int GetSlotLv(int slot) const override;
  std::vector<int> GetShowList() const override;
};
