// The heavenly book: characters that are written on totems, six on each, as far as its grade has opened their places. Those of a word
// give more together, and three of one grade are mixed into another one.
#pragma once
#include "feature.h"
#include "game/greek/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/suit.h"

class GreekCC : public BaseProtocol {
  SINGLETON(GreekCC)
  static constexpr int SlotCount = GreekCmd::kSlots, kTotems = GreekCmd::kTotems, kMixed = 3;
  void Init() override;

  void SendTakeOn(int pos, int slot, const Series& item) {
    SendProto(GreekCmd::kPutOn, kTotem, pos, slot, item);
  }
  void SendTakeOff(int pos, int slot) { SendProto(GreekCmd::kTakeOff, kTotem, pos, slot); }
  void SendMix(const std::array<ItemPtr, kMixed>& items) {
    SendProto(GreekCmd::kMix, items[0]->series, items[1]->series, items[2]->series);
  }
  void SendOneKeyTakeOff(int pos) { SendProto(GreekCmd::kTakeAllOff, kTotem, pos); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(GreekCmd::kBrowse, inlayListOther_.Ask(role_id, server_id));
  }

  using Chars = List<int>;  // items, by places; 0: none
  const Chars& GetChars(int pos, bool other = false) const;
  int CountTotems() const { return int(inlayList_.Count()); }  // whose places the server has told
  static int GetOpenGrade(int slot) { return int(Cfg("TianShuCfg")["opendGridList"][slot].Int()); }
  static bool GetIsLock(int pos, int slot);
  static SuitRow MakeWord(const Value& grade, const Value& word, const Value& chars);
  static std::vector<SuitRow> GetSuitByCharList(const Chars& chars);  // words with at least one of them
  static std::optional<SuitRow> GetSuitCfgByID(int item_id);          // the word with that character

  // Characters in the bag that the role may use, the best first; 0: of all grades.
  static std::vector<ItemPtr> GetBagItemsByQuality(int grade = 0);
  bool GetPosRemind(int pos) const;         // another character can be written there
  static bool GetQualityRemind(int grade);  // enough characters of the grade to mix a new one

 private:
  void RegisterAllProtocols() override;
  static constexpr int kTotem = 1;  // the only kind of things to write on, so far
  static List<Chars> GetTotems(const GreekCmd::All& all);
  void OnChange();

  List<Chars> inlayList_;  // by totem
  Browsed<List<Chars>> inlayListOther_;
};
