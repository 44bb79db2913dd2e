// Lines of equipment whose pieces stay in their slots and are upgraded there: formations, flying swords, supreme equipment. The lowest
// level in a line is its stage: it gives attributes, and from some stage on a skill. A handler adds the rest:
//
//   class ZhenFaCC : public PieceLines {
//     SINGLETON(ZhenFaCC)
//     ZhenFaCC() : PieceLines({.names = {"ZhuXian", "JiMie"}, .places = ZhenFaCmd::kPlaces, .window = "ZhenFa", ...}) {}
//     Value GetCfg(int line) const override { ... }
//   };
//
// It gets all requests and red dots, a page for each line, ZhenFa#Common#ZhuXian (piece_page.h), and one to craft and upgrade pieces,
// ZhenFa#Mix#ZhuXian, which is a CompoundSubPage. The reminders are <remind><name>Dress and <remind><name>Mix.
#pragma once
#include "net/piece_commands.h"
#include "ui/base_protocol.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class PieceLines : public BaseProtocol {
 public:
  struct Config {
    std::vector<std::string> names;  // of the lines, as in the keys of their pages
    int places;
    ItemKinds::Set kinds;  // an item's stype is its line, its suitId the place
    std::string window, remind;
    std::string choose, suit, resolve;  // windows; "": there is none

    PieceCommands cmds;
    FromClient<Char> show{};  // shows a line on the role; optional
    bool shows_new = false;   // shows a line as soon as it has its skill
  };
  void Init() override;

  void SendCompound(int line, int pos, int level) { SendProto(cfg_.cmds.raise, line, pos, level); }
  void SendDress(int line, int pos, const Series& item) { SendProto(cfg_.cmds.wear, line, pos, item); }
  void SendAppear(int line) { SendProto(cfg_.show, line); }  // 0: none

  // --- configuration; nil above the top level ---
  int CountLines() const { return int(cfg_.names.size()); }
  virtual Value GetCfg(int line) const = 0;  // {name, skillStart, firstEquip, getWay}
  virtual std::string GetLineName(int line) const { return GetCfg(line)["name"].Str(); }
  virtual Value GetPieces(int line) const {  // {place = {level = {name, attr, consume}}}
    return GetCfg(line)["AllPos"];
  }
  virtual Value GetSuitRows(int line) const { return GetCfg(line)["SuitProp"]; }  // {needLev, props}
  virtual std::vector<int> GetSuitPlaces() const { return GetAllPlaces(); }
  // Places where pieces are made, in the order of the page.
  virtual std::vector<int> GetMixPlaces(int line) const { return GetAllPlaces(); }
  Value GetUpCfg(int line, int pos, int level) const { return GetPieces(line)[pos][level]; }
  std::string GetShowName(int line, int pos, int level) const {
    return GetUpCfg(line, pos, level)["name"].Str();
  }
  Value GetAttrCfg(int line, int pos, int level) const { return GetUpCfg(line, pos, level)["attr"]; }
  virtual std::string GetPlaceName(int line, int pos) const = 0;
  virtual std::string GetSkillIcon(int line) const = 0;
  int GetSkillStart(int line) const { return int(GetCfg(line)["skillStart"].Int(1)); }
  virtual SuitRow::Skill GetSkill(int line, int stage) const;  // empty below the first stage with a skill

  // --- the role's pieces ---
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

  // For the messages of a feature: the levels of a line, by place, and the line that the role shows.
  void TakeLevels(int line, const List<int>& levels);
  void TakeAppear(int line);
  // The pieces of a line with these levels, which are the role's or another player's.
  virtual EquipLine::Config Describe(int line, const Levels& levels);
  Own<EquipLine> MakeLine(EquipLine::Config pieces);  // of the role's pieces
  virtual std::vector<Upgrade> GetUpgrades(int line, int pos) const;
  virtual std::string GetMemberName(int line, int pos, int stage) const {  // in the list of a suit
    return GetShowName(line, pos, stage);
  }

  ItemPtr MakePiece(int line, int pos, int level) const;
  std::vector<int> GetAllPlaces() const;
  const Config cfg_;
  Levels levels_;

 private:
  Suit GetSuit(int line, const Levels& levels) const;
  void OnResult(int line, int pos, int level);
  void OnDone();

  int appear_ = 0;
  std::vector<Own<EquipLine>> lines_;  // from 0
  std::vector<Own<UpgradeLine>> ups_;
};
