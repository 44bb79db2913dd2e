// Lines whose pieces stay where they are put, and are raised there for materials: formations, flying swords, supreme equipment.
// The lowest piece of a line is its stage: it gives attributes, and from some stage on a skill. A handler says what is its own:
//
//   class ZhenFaCC : public PieceLines {
//     SINGLETON(ZhenFaCC)
//     ZhenFaCC() : PieceLines({.sys = ProtocolIDConst::Zodiac, .names = {"ZhuXian", "JiMie"}, .window = "ZhenFa", ...}) {}
//     Value GetCfg(int line) const override { ... }
//   };
//
// and has all requests and red dots, a page for each line, ZhenFa#Common#ZhuXian (piece_page.h), and one where its pieces are
// made and raised, ZhenFa#Mix#ZhuXian, which is a CompoundSubPage. The reminders are <remind><name>Dress and <remind><name>Mix.
#pragma once
#include "net/piece_commands.h"
#include "ui/base_protocol.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class PieceLines : public BaseProtocol {
 public:
  struct Config {
    std::vector<std::string> names;  // of the lines, in keys
    int places;
    ItemKinds::Set kinds;  // an item's stype is its line, its suitId the place
    std::string window, remind;
    std::string choose, suit, resolve;  // windows; "": there is none

    PieceCommands cmds;
    FromClient<Char> show{};  // the role shows a line; there may be none
    bool shows_new = false;   // as soon as its skill counts
  };
  void Init() override;

  void SendCompound(int line, int pos, int level) { SendProto(cfg_.cmds.raise, line, pos, level); }
  void SendDress(int line, int pos, const Series& item) { SendProto(cfg_.cmds.wear, line, pos, item); }
  void SendAppear(int line) { SendProto(cfg_.show, line); }  // 0: none

  // --- what there is; nothing above the top level ---
  int CountLines() const { return int(cfg_.names.size()); }
  // {name, skillStart, firstEquip, AllPos = {place = {level = {name, attr, consume}}}, SuitProp, getWay}
  virtual Value GetCfg(int line) const = 0;
  Value GetUpCfg(int line, int pos, int level) const { return GetCfg(line)["AllPos"][pos][level]; }
  std::string GetShowName(int line, int pos, int level) const {
    return GetUpCfg(line, pos, level)["name"].Str();
  }
  Value GetAttrCfg(int line, int pos, int level) const { return GetUpCfg(line, pos, level)["attr"]; }
  virtual std::string GetPlaceName(int line, int pos) const = 0;
  virtual std::string GetSkillIcon(int line) const = 0;
  int GetSkillStart(int line) const { return int(GetCfg(line)["skillStart"].Int(1)); }
  virtual SuitRow::Skill GetSkill(int line, int stage) const;  // none: it has none yet

  // --- what the role has ---
  int GetLevel(int line, int pos) const { return levels_[line][pos]; }  // 0: the place is empty
  ItemPtr GetVo(int line, int pos) const { return MakePiece(line, pos, GetLevel(line, pos)); }
  int GetSuitStage(int line) const { return GetSuit(line).GetStage(); }
  int GetAppear() const { return appear_; }  // the line that the role shows; 0: none
  Suit GetSuit(int line) const { return GetSuit(line, levels_); }

 protected:
  using Levels = List<List<int>>;  // by line and place

  explicit PieceLines(Config config) : cfg_(std::move(config)) {}
  void RegisterAllProtocols() override;
  bool IsLine(int line) const { return line >= 1 && line <= CountLines(); }
  virtual void OnChange(int line);

  // What the message of a feature says: the levels of a line, by place, and which line the role shows.
  void TakeLevels(int line, const List<int>& levels);
  void TakeAppear(int line);
  // What may be worn there; of the role, or of whoever has these levels.
  virtual EquipLine::Config Describe(int line, const Levels& levels);
  virtual std::vector<Upgrade> GetUpgrades(int line, int pos) const;
  virtual std::string GetMemberName(int line, int pos, int stage) const {  // where all of a stage are listed
    return GetShowName(line, pos, stage);
  }

  ItemPtr MakePiece(int line, int pos, int level) const;
  const Config cfg_;
  Levels levels_;

 private:
  Suit GetSuit(int line, const Levels& levels) const;
  void OnResult(int line, int pos, int level);
  void OnDone();
  void Compound(int line, const Upgrade& up);

  int appear_ = 0;
  std::vector<Own<EquipLine>> lines_;  // from 0
  std::vector<Own<UpgradeLine>> ups_;
  Own<Alert> alert_;
};
