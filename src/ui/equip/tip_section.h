// Texts and buttons in the tips of some kinds of items. They are defined in the folder of the feature for these items:
//
//   static TipSection method{58, ItemKinds::GetIsMethod, [](TipText& tip) {  // 58: its place in the tip
//     tip.Title(L("Method.Next")).Attrs(MethodCC::GetNext(tip.item));
//   }};
//   static TipAct inlay{{.place = 5, .name = "Equipment.BtnInlay", .kinds = ItemKinds::GetIsStone,
//                        .run = [](const TipItem&) { OpenViewByDef("Equipment#Stone"); }}};
//
// Pieces of a line of equipment need neither: EquipLine has their attributes and suits, and the buttons to wear and resolve them. Upgrades
// of a slot (stars, stones) are a section, which gets the slot by GetSlot.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/bag/types.h"
#include "game/tip/types.h"
#include "net/common_reader.h"
#include "net/item_type.h"
#include "ui/equip/suit.h"
#include "ui/res_path.h"

class EquipLine;

// An item as a tip shows it.
struct TipItem {
  ItemPtr item;
  ItemCfgPtr cfg;
  EquipTip::FromView from = EquipTip::FROM_NORMAL;
  Value param;   // from the caller
  ItemPtr worn;  // the worn piece that this one would replace

  TipItem(const ItemPtr& shown, EquipTip::FromView opened_from, const Value& parameters = {});
  bool IsOther() const;                // another player's, or a monster's
  EquipLine* GetLine() const;          // null: no line; for another player's piece the line that wears it
  std::optional<int> GetSlot() const;  // where a player wears it; none for slots of monsters
  int GetJob() const;                  // of the item, or of the player who wears it; 0: the role's
  int64_t GetPower() const;            // battle power, with the `bonus` of its line
};

// The text that sections write, one part below the other. It may have marks.
class TipText : public TipItem {
 public:
  struct Attr {
    std::string name, value, name_color, value_color;
    std::string more;  // behind the value
    std::string worn;  // value of the worn piece that this one would replace
    int gain = 0;      // compared with that: 1 is better, -1 worse
  };
  struct Part {
    enum Kind { Heading, Words, Table } kind;
    std::string text, more;  // "" for a table
    std::vector<Attr> attrs;
  };
  explicit TipText(const TipItem& shown) : TipItem(shown) {}
  const std::vector<Part>& GetParts() const { return parts_; }
  std::string GetText() const;  // all parts as lines, with their marks

  // A heading, with `more` behind it, such as "（3/6）".
  TipText& Title(const std::string& title, const std::string& more = "");
  TipText& Line(const std::string& line);
  // A table of a list of {type, value}. `color` is for all of it, such as GRAY if the attributes don't count yet; default: each has its
  // own.
  TipText& Attrs(const Value& attrs, std::string_view color = {});
  TipText& PetAttrs(const Value& attrs);  // of the battle pet: its life and attack have names of their own
  // With those of the worn piece.
  TipText& Compare(const Value& attrs, const Value& worn, std::string_view color = {});
  TipText& More(const std::string& words);              // behind the last attribute
  TipText& More(size_t row, const std::string& words);  // behind a row of the last table, from 0
  struct Hole {
    int item_id = 0;  // 0: it is empty
    bool is_open = true;
    int stage = 0;  // beside its picture; 0: none
  };
  TipText& Holes(const std::vector<Hole>& holes);  // items that are set into a piece
  TipText& Skill(const SuitRow::Skill& skill, bool works = true);
  // Title, members, attributes and skill. `greys`: the attributes are grey until the suit is complete.
  TipText& Draw(const SuitRow& suit, bool greys = true);

 private:
  Part& Last(Part::Kind kind);  // the last part if it is of that kind, else a new one
  std::vector<Part> parts_;
};

struct TipSection {
  using Write = std::function<void(TipText& tip)>;
  // Sections are in the order of their places. Those below 0 are beside the item's cell.
  TipSection(int place, ItemKinds::Set kinds, Write write);
  static std::string GetHead(const TipItem& item);
  static TipText Get(const TipItem& item);
};

// Attributes of a kind of items, instead of those in its configuration; nil: its sections have them.
struct TipBase {
  using Call = std::function<Value(const TipItem& tip)>;
  TipBase(ItemKinds::Set kinds, Call call);
  static std::optional<Value> Get(const TipItem& item);  // none: use the configuration
};

// A text at the end of the tip, instead of the item's description; "": none.
struct TipDesc {
  using Call = std::function<std::string(const TipItem& tip)>;
  TipDesc(ItemKinds::Set kinds, Call call);
  TipDesc(const char* setting, Call call);  // of the item that CLIENT_GAME_GLOBAL_CFG has there
  static std::string Get(const TipItem& item);
};

// A button of the tip.
struct TipAct {
  struct Config {
    int place;  // among the buttons: the first one glows, unless it takes the item away (40 and more); there is room for five
    const char* name;  // the key of its text
    EquipTip::FromView from = EquipTip::FROM_BAG;
    std::optional<ItemKinds::Set> kinds = {};          // default: all kinds
    std::function<bool(const TipItem&)> shows = {};    // default: always
    std::function<bool(const TipItem&)> reminds = {};  // shows a red dot
    std::function<bool(const TipItem&)> waits = {};    // can't be used yet, so it doesn't glow
    std::function<void(const TipItem&)> run;
    bool stays = false;  // the tip stays open, and shows the item's new state
  };
  explicit TipAct(Config config);

  struct Button {
    std::string name;
    std::function<void()> run;
    bool reminds = false, glows = false, stays = false;
  };
  static std::vector<Button> Get(const TipItem& item);
};

// Replaces the request to use items of a kind: mostly opens a window.
struct TipUse {
  using Call = std::function<void(const ItemPtr& item)>;
  TipUse(ItemKinds::Set kinds, Call call);
  static bool Run(const ItemPtr& item);  // false: no TipUse for its kind
  // For items that the server takes to open `window`: while that can't open, the item is kept, and the player is told why.
  static Call OpensWindow(const char* window, Call call);
};

// An animation beside the tip: how items of a kind look when they are worn or used.
struct TipLook {
  using Call = std::function<ResPath::Anim(const TipItem& tip)>;  // may return none
  TipLook(ItemKinds::Set kinds, Call call);
  static ResPath::Anim Get(const TipItem& item);
};
