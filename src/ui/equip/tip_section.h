// What an item's tip says of a kind of items, and what can be done with them there. Both stand in the folder of the feature
// that knows them:
//
//   static TipSection method{58, ItemKinds::GetIsMethod, [](TipText& tip) {  // 58: its place in the tip
//     tip.Title(L("Method.Next")).Attrs(MethodCC::GetNext(tip.item), COLORSTR::GRAY2);
//   }};
//   static TipAct inlay{{.place = 5, .name = "Equipment.BtnInlay", .kinds = ItemKinds::GetIsStone,
//                        .run = [](const TipItem&) { OpenViewByDef("Equipment#Stone"); }}};
//
// Pieces of a line of equipment need neither: EquipLine says what they give, what their suit gives, how to wear them, and to
// what they can be melted. What the line of a slot adds (stars, stones) stands in a section, which asks its handler by GetSlot.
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
  Value param;   // of whoever opened the tip
  ItemPtr worn;  // which this one would replace

  TipItem(const ItemPtr& shown, EquipTip::FromView opened_from, const Value& parameters = {});
  bool IsOther() const;  // another player's, or a monster's
  EquipLine* GetLine()
      const;  // none: it belongs to no line. Another one's piece has the line that it is worn in
  std::optional<int> GetSlot() const;  // that a player wears it in; slots of monsters add nothing
  int GetJob() const;                  // whom it is for, or who wears it; 0: the role
};

// What sections write, one thing below the other. What they add may have marks.
class TipText : public TipItem {
 public:
  struct Attr {
    std::string name, value, name_color, value_color;
    std::string more;  // behind the value
    std::string worn;  // the same of the piece that this one would replace
    int gain = 0;      // against that: above 0 is better
  };
  struct Part {
    enum Kind { Heading, Words, Table } kind;
    std::string text, more;  // of a table: none
    std::vector<Attr> attrs;
  };
  explicit TipText(const TipItem& shown) : TipItem(shown) {}
  const std::vector<Part>& GetParts() const { return parts_; }
  std::string GetText() const;  // all of it as lines, with their marks

  // A heading; behind it "（3/6）", or what else is to be known at once.
  TipText& Title(const std::string& title, const std::string& more = "");
  TipText& Line(const std::string& line);
  // A table of a list of {type, value}. All in one colour: GRAY what doesn't count yet, RED what is supreme; else each in its own.
  TipText& Attrs(const Value& attrs, std::string_view color = {});
  TipText& Compare(const Value& attrs, const Value& worn);  // with those of the piece that it would replace
  TipText& More(const std::string& words);                  // behind the last attribute
  TipText& More(size_t row, const std::string& words);      // behind one of the last table, from 0
  struct Hole {
    int item_id = 0;  // 0: it is empty
    bool is_open = true;
  };
  TipText& Holes(const std::vector<Hole>& holes);  // what is set into a piece
  TipText& Skill(const SuitRow::Skill& skill, bool works = true);
  // Title, members, attributes and skill. `greys`: the attributes too, until the set is whole.
  TipText& Draw(const SuitRow& suit, bool greys = true);

 private:
  Part& Last(Part::Kind kind);  // the last part, when it is of that kind, or a new one
  std::vector<Part> parts_;
};

struct TipSection {
  using Write = std::function<void(TipText& tip)>;
  // In the order of their places. What has one below 0 stands beside the item's cell.
  TipSection(int place, ItemKinds::Set kinds, Write write);
  static std::string GetHead(const TipItem& item);
  static TipText Get(const TipItem& item);
};

// What a kind of items gives, in place of the attributes of its configuration; nothing: its sections say it.
struct TipBase {
  using Call = std::function<Value(const TipItem& tip)>;
  TipBase(ItemKinds::Set kinds, Call call);
  static std::optional<Value> Get(const TipItem& item);  // none: nobody says it
};

// What stands below, set apart, in place of the description that an item has; "": nothing.
struct TipDesc {
  using Call = std::function<std::string(const TipItem& tip)>;
  TipDesc(ItemKinds::Set kinds, Call call);
  static std::string Get(const TipItem& item);
};

// A button of the tip.
struct TipAct {
  struct Config {
    int place;  // among the buttons: the first one glows, unless it takes the item away (40 and more); there is room for five
    const char* name;  // the key of its text
    EquipTip::FromView from = EquipTip::FROM_BAG;
    std::optional<ItemKinds::Set> kinds = {};          // else of all
    std::function<bool(const TipItem&)> shows = {};    // else always
    std::function<bool(const TipItem&)> reminds = {};  // of a red dot on it
    std::function<bool(const TipItem&)> waits = {};    // for a level, say: then it doesn't glow
    std::function<void(const TipItem&)> run;
  };
  explicit TipAct(Config config);

  struct Button {
    std::string name;
    std::function<void()> run;
    bool reminds = false, glows = false;
  };
  static std::vector<Button> Get(const TipItem& item);
};

// What using items of a kind does, in place of asking the server to: it opens a window, mostly.
struct TipUse {
  using Call = std::function<void(const ItemPtr& item)>;
  TipUse(ItemKinds::Set kinds, Call call);
  static bool Run(const ItemPtr& item);  // false: of no such kind
  // The server takes the item and has this window opened for it: while that can't be, the player keeps it, and hears why.
  static Call In(const char* window, Call call);
};

// What items of a kind look like when they are worn or used: it stands beside the tip.
struct TipLook {
  using Call = std::function<ResPath::Anim(const TipItem& tip)>;  // may answer none
  TipLook(ItemKinds::Set kinds, Call call);
  static ResPath::Anim Get(const TipItem& item);
};
