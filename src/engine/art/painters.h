// Everything that can be painted. A painter gets an order and answers with the picture; rules.cpp says which
// name asks for which painter.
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
  std::string words;  // what is written on it
  int quality = 0;
  float scale = 1;
  std::shared_ptr<const Land> land;  // of a small map; files are read before another thread paints

  Brush Begin(float margin = 0) const { return Brush(size, margin, scale); }
};

using Painter = Image (*)(const Order& order);

// Buttons, tabs and what else answers a touch.
enum ButtonKind { Yellow, Blue, Off, Down, Main };
enum TabKind {  // the last two have their body beside the middle, as their titles do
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
Image PaintRules(const Order& order);  // in the head of a window: leads to what it says
Image PaintCheckBox(const Order& order);
Image PaintTick(const Order& order);
Image PaintSign(const Order& order);

// What things lie on, and lines between them.
enum GroundKind {
  Frame,       // has room for a title in its head
  PlainFrame,  // hasn't
  HeadFrame,
  Panel,
  PanelOfScene,  // over the scene, which mustn't be read through it
  Shadow,
  Strip,
  Pill,
  Plate,  // behind a number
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
Image PaintCauldron(const Order& order);  // between what goes into it and what comes out
Image PaintAnvil(const Order& order);     // below what is forged
enum StagePart { StageMoon, StageDais };
Image PaintStagePart(const Order& order);  // the moon behind what stands there, and what it stands on
Image PaintDoor(const Order& order);       // its left wing; of kind 1 with a lock
Image PaintMessage(const Order& order);    // with room for dots behind its words
Image PaintCode(const Order& order);       // for phones to read
Image PaintSelection(const Order& order);
Image PaintSeparator(const Order& order);
Image PaintBar(const Order& order);
Image PaintBall(const Order& order);
Image PaintOrb(const Order& order);    // of glass, which fills
Image PaintStick(const Order& order);  // the round that the ball of a joystick moves in

// Items and what hangs on them. Labels take a quality as their kind.
enum CellKind { PlainCell, CellByNumber, SlotCell };
enum CoinKind { Gold, Silver, Diamond, BoundDiamond, RedDiamond, Experience, Ingot };
enum StarKind { GoldStar, StarByNumber, HalfStar, NoStar };
Ink ColorOf(int quality);  // names have it too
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

enum WordKind {
  Title,
  Words,
  GoldDigits,
  RedDigits,
  GreenDigits,
  VioletDigits,
  CellDigits,
  WhiteDigits,
  PaleWords
};
Image PaintTitle(const Order& order);
Image PaintWords(const Order& order);
Image PaintSeal(const Order& order);
Image PaintClash(const Order& order);
float MeasureWords(const Order& order);  // how wide they are at the order's height

// Large pictures. A view of kind 0 is the first that a person sees.
Image PaintView(const Order& order);
Image PaintSmallMap(const Order& order);  // of a whole scene; its ground is painted in engine/map

// Who lives in the scene, from "role/1203/stand_2/role_1203_stand_2_0"; weapons and wings are layers of their
// own.
enum PersonKind { Role, Monster, Npc, Man, Woman };
enum HeroKind { HeroBody, HeroWeapon, HeroWings, HeroPet, HeroMount, HeroSpirit };
Image PaintHero(const Order& order);  // who stands on a stage, or what is worn there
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
  Slash,  // this and the next two have a way, by the last digit of their effect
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
  Size size = {};  // when nobody asks for another; a width of 0 is that of its words
  int kind = 0;
  // What stands there when no words are known: one of these characters, or with a # the number in the name.
  const char* spare = "";
};
bool Moves(const Rule& rule);                   // else all pictures of an animation would be the same
const Rule& FindRule(const std::string& name);  // the first that fits; the last one fits all
bool Fits(std::string_view pattern, std::string_view name);
// Whether such a picture shows just anything: nobody has told its words, or no shape knows them.
bool IsGuess(const Rule& rule, const std::string& words, bool are_told);

}  // namespace Painters
