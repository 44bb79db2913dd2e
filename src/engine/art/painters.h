// All painters. A painter gets an order and returns the picture; rules.cpp chooses it by the picture's name.
#pragma once
#include <memory>
#include <string>

#include "engine/art/art.h"
#include "engine/art/brush.h"

struct Land;

namespace Painters {

struct Order {
  std::string name;  // "common_btn/ty_btn_red": without "res/", "xui/" and the extension
  Size size;
  int kind = 0;       // from the rule
  int number = -1;    // the last one in the name
  std::string words;  // text on the picture, or the name of the thing that is shown
  int quality = 0;
  float scale = 1;
  std::shared_ptr<const Land> land;  // of a small map; files are read before another thread paints

  Brush Begin(float margin = 0) const { return Brush(size, margin, scale); }
};

using Painter = Image (*)(const Order& order);

// Buttons, tabs and other controls.
enum ButtonKind { Yellow, Blue, Off, Down, Main };
enum TabKind {  // pennants and their titles aren't centred
  Tab,
  TabChosen,
  SideTab,
  SideTabChosen,
  InsetTab,
  InsetTabChosen,
  Pennant,
  PennantChosen
};
enum SignKind { Plus, Minus, Left, Right, Up, Fold, Better, Lock, Help, Search, Talk };
Image PaintButton(const Order& order);
Art::Letters LettersOn(const std::string& button);
Image PaintTab(const Order& order);
Image PaintRoundButton(const Order& order);
enum SkillMark { Cooling, Hand, Ready };
Image PaintSkillMark(const Order& order);
Image PaintClose(const Order& order);
Image PaintRules(const Order& order);  // in the head of a window: opens its rules
Image PaintCheckBox(const Order& order);
Image PaintTick(const Order& order);
Image PaintSign(const Order& order);

// Backgrounds, bars and separators.
enum GroundKind {
  Frame,       // has room for a title in its head
  PlainFrame,  // without one
  HeadFrame,
  Panel,
  Cover,  // a darker panel, over the scene
  Shadow,
  Strip,
  Pill,
  Tip,
  Bubble,
  Dim,
  Nothing,
  Card,
  Row,
  RowChosen,
  RowOfMetal,
  ItemTip  // its edge has the colour of the item
};
enum LineKind { Between, HeadingLine };
enum BarKind { GoldBar, RedBar, BlueBar, GreenBar, VioletBar, PaleBar, BarGround };
Image PaintGround(const Order& order);
Image PaintStage(const Order& order);
Image PaintSky(const Order& order);
Image PaintCauldron(const Order& order);  // between ingredients and product
Image PaintAnvil(const Order& order);     // below the forged item
enum StagePart { StageMoon, StageDais };
Image PaintStagePart(const Order& order);  // the moon behind a figure, or the dais below it
Image PaintDoor(const Order& order);       // left wing; kind 1 has a lock
Image PaintMessage(const Order& order);    // with room for moving dots after its words
Image PaintCode(const Order& order);       // a QR code
Image PaintSelection(const Order& order);
Image PaintSeparator(const Order& order);
Image PaintBar(const Order& order);
Image PaintBall(const Order& order);
Image PaintOrb(const Order& order);    // a glass ball that fills
Image PaintStick(const Order& order);  // the circle in which the ball of a joystick moves

// Items, and marks on them. Labels take a quality as their kind.
enum CellKind { PlainCell, CellByNumber, SlotCell };
enum CoinKind { Gold, Silver, Diamond, BoundDiamond, RedDiamond, Experience, Ingot };
enum StarKind { GoldStar, StarByNumber, HalfStar, NoStar };
Ink ColorOf(int quality);  // also of item names
Image PaintCell(const Order& order);
enum PieceKind { PieceDone, PieceNext, PieceLack };
Image PaintPiece(const Order& order);    // of a set, on a small plate
Image PaintTipHead(const Order& order);  // behind an item's name, in the colour of its quality
Image PaintIcon(const Order& order);
Image PaintCoin(const Order& order);
Image PaintStar(const Order& order);
Image PaintLabel(const Order& order);
Image PaintMedal(const Order& order);  // of the first three in a ranking
Image PaintStamp(const Order& order);
Image PaintDot(const Order& order);
Image PaintBullet(const Order& order);

enum WordKind { Title, Words, GoldDigits, RedDigits, GreenDigits, CellDigits, WhiteDigits, PaleWords };
Image PaintTitle(const Order& order);
Image PaintWords(const Order& order);
Image PaintSeal(const Order& order);
Image PaintClash(const Order& order);
float MeasureWords(const Order& order);  // width at the order's height

// Large pictures. Kind 0 is the background of the loader and the login.
Image PaintView(const Order& order);
Image PaintSmallMap(const Order& order);  // of a whole scene; its ground is painted in engine/map

// People and monsters in the scene, such as "role/1203/stand_2/role_1203_stand_2_0". Weapons and wings are
// separate layers.
enum PersonKind { Role, Monster, Npc, Man, Woman };
enum HeroKind { HeroBody, HeroWeapon, HeroWings, HeroPet, HeroMount, HeroSpirit };
Image PaintHero(const Order& order);  // a hero on a stage, or a weapon, wings, a pet, a mount or a spirit
Image PaintShow(const Order& order);  // a hero shows a skill
Image PaintPerson(const Order& order);
Image PaintWeapon(const Order& order);
Image PaintWings(const Order& order);
Image PaintHorse(const Order& order);
Image PaintHead(const Order& order);
Image PaintSpeaker(const Order& order);  // down to the belt
Image PaintFace(const Order& order);
Image PaintGroundShadow(const Order& order);

enum EffectKind { Breath, Ring, Burst, Guide, Flare, Circle, Chosen, Blaze, Stream, Twinkle };
Image PaintEffect(const Order& order);
enum SkillKind {
  Hit,
  Slash,  // this and the next two have a direction, the last digit of their effect
  Moon,
  FireSlash,
  Whirl,
  Thunder,
  Fire,
  Ice,
  Poison,
  Heal,
  Bell,
  Summon,
  LevelUp,
  Cast,
  CastGreen,
  Charm,
  Embers
};
Image PaintSkill(const Order& order);
void DrawSkill(Brush& brush, const Order& order);  // on the middle of the order's size
Image PaintDusk(const Order& order);               // over the scene
Image PaintDropLight(const Order& order);          // "drop_2_0": by what it is worth

struct Rule {
  const char* names;  // "common_btn/*red*|*_blue": any of them; * stands for anything, # for a number
  Painter painter;
  Size size = {};  // by default; a width of 0 is that of its words
  int kind = 0;
  // Text of pictures without words: one of these characters, or with # the number in the name.
  const char* spare = "";
};
bool IsAnimated(const Rule& rule);              // false: all frames of an animation are the same
const Rule& FindRule(const std::string& name);  // the first that fits; the last one fits all
bool Fits(std::string_view pattern, std::string_view name);
// True if the picture shows a random thing, as it has no words or no shape fits them.
bool IsGuess(const Rule& rule, const std::string& words, bool are_told);

}  // namespace Painters
