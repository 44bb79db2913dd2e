// Marks for display: coloured words, names, faces, pictures.
#include "core/language.h"
#include "engine/engine.h"
#include "engine/scene/actions.h"
#include "engine/widgets/mosaic.h"
#include "game/bag/types.h"
#include "game/chat/api.h"
#include "game/role/api.h"
#include "game/title/api.h"
#include "ui/render_unit.h"
#include "ui/rich_text/mark.h"

namespace RichTextUtil {

// --- texts ---

void ParseNothing(const Mark&) {}
void ParseNewLine(const Mark& m) { m.AddText("\n"); }
void ParseGameName(const Mark& m) { m.AddText(CommonDataManagerApi::GetGameName()); }
void ParseRole(const Mark& m) { m.AddText(m[3], COLOR3B::YELLOW); }
void ParseTitle(const Mark& m) { m.AddText(TitleApi::GetCfgById(m.Int(2))["name"], COLOR3B::YELLOW); }
// Without a number the index is -1, so that a missing field isn't taken for entry 0.
void ParseProf(const Mark& m) { m.AddText(Language("Common")["ProfName"][m.Int(2, -1)], COLOR3B::YELLOW); }
void ParseCamp(const Mark& m) {
  m.AddText(Language("Common")["CampName"][m.Int(2, -1)], CAMP_COLOR3B[m.Int(2)]);
}
// The text is the last field, whatever stands between it and the colour: in {name;colour;text} it
// is field 3, in the variant with a size below it is field 4.
void ParseWordColor(const Mark& m) { m.AddText(m[m.Count()], m.GetColor(2, m.style.color)); }
void ParseWordColorAndSize(const Mark& m) {
  m.AddText(m[m.Count()], m.GetColor(2, m.style.color), m.GetLength(3, 20));
}
void ParseUnderLine(const Mark& m) { m.AddLink(m[2].Str(), m.GetColor(3, COLOR3B::GREEN)); }

// Words that stay on one line, of one colour or of several: {wordwrap;color;text;color;text}.
void ParseWordWrap(const Mark& m) {
  // Three fields are one colour and one text. A link without click and underline does for them, as
  // it is one element.
  if (m.Count() < 4) return void(m.AddLink(m[3], m.GetColor(2, m.style.color), nullptr, false));
  constexpr size_t kMostFields = 200;
  auto words = XUI::CreateRichText(0, 0);
  // Colour and text come in pairs: fields 2 and 3, then 4 and 5. `i` stays below the count, so
  // with 6 fields the last colour, which has no text, is left out.
  for (size_t i = 2; i < std::min(m.Count(), kMostFields); i += 2)
    XUI::RichTextAddText(*words, m[i + 1].Str(), m.style.size, m.GetColor(i, m.style.color), m.style.opacity,
                         m.style.outline_size);
  words->layoutNow();
  m.AddNode(words);
}

// --- buttons without a function ---

void ParseTeam(const Mark& m) { m.AddButton(m[2]); }
void ParseGuildInfo(const Mark& m) { m.AddButton(m[3]); }
void ParseGuildJoin(const Mark& m) { m.AddButton(L("Chat.JIARU") + m[3].Str()); }

// --- pictures ---

namespace {

// A box of that size with the node in its middle.
Node AddInBox(const Mark& m, Size box, Ref<XNode> node) {
  auto layout = XLayout::create(box.width, box.height);
  node->setPosition(box.width / 2, box.height / 2);
  layout->addChild(node);
  m.AddNode(layout);
  // Returns the picture, not the box, so that the caller can turn it grey or make it react to a
  // press.
  return node;
}

// {image;path;width,height;scale;grey}. Without a size the picture is an element itself, which can't be pressed.
Node AddImage(const Mark& m) {
  std::string path = m.GetPath(2);
  // The callers use the result without a check, so the methods of an empty Node have to accept the
  // call.
  if (path.empty() || !m[3]) return XUI::RichTextAddImage(m.rich, path), Node();
  auto image = XUI::CreateImageView(0, 0, path);
  image->setScale(m.GetLength(4, 1));
  return AddInBox(m, m.GetSize(3, {10, 10}), image);
}

}  // namespace

void ParseImage(const Mark& m) { AddImage(m).SetGrey(m[5].View() == "grey"); }

// The fields are those of ParseImage up to the scale, but field 5 is an item here, whose tip opens
// on a press. With 0 the picture doesn't react.
void ParseCostImage(const Mark& m) {
  Node image = AddImage(m);
  if (int item_id = m.Int(5))
    m.OnClick(
        image, [item_id] { OpenItemTip(item_id); }, false);
}

// With a box of 0 x 0 (the last two fields) it is a background for the text that follows.
void ParseImage9(const Mark& m) {
  std::string path = m.GetPath(2);
  if (path.empty()) return;
  float width = m.GetLength(3, 1), height = m.GetLength(4, 1);
  auto image =
      XUI::CreateImageViewScale9(m.GetLength(5, 0), m.GetLength(6, 0), width, height, path, {3, 3, 3, 3});
  image->setAnchorPoint(0, 0);
  // For the layout of the text only the box counts. Fields 7 and 8 are by default the size of the
  // picture, which then takes up its own room.
  auto box = XLayout::create(m.GetLength(7, width), m.GetLength(8, height));
  box->addChild(image);
  m.AddNode(box);
}

// The box is as large as a letter of the text, so the flag stands in the line like one.
void ParseFlag(const Mark& m) {
  AddInBox(m, {m.style.size, m.style.size}, XUI::CreateImageView(0, 0, ResPath::GetCommon1("gz_spot")));
}

void ParseChannelMark(const Mark& m) {
  if (m.Int(2) != CHANNEL_TYPE::GUILD) XUI::RichTextAddImage(m.rich, ResPath::GetChatMark(m.Int(2)));
}

// A badge before the speaker's name.
void ParseChat(const Mark& m) {
  constexpr float kHeight = 20;
  if (!m[2]) return;
  auto badge = XUI::CreateImageView(0, 0, ResPath::GetChat("chat_title_" + std::to_string(m.Int(2))));
  // Field 3 is the width, for badges that are wider or narrower than 95. The height is fixed.
  AddInBox(m, {m.GetLength(3, 95), kHeight}, badge);
}

void ParseFace(const Mark& m) {
  int face = m.Int(2);
  // Ids from 1 up to the last big face are shown, others add nothing. Below the first big face
  // they are still pictures, from there on animations.
  if (face < 1 || face > COMMON_CONSTS::BIGCHATFACE_ID_LAST) return;
  if (face < COMMON_CONSTS::BIGCHATFACE_ID_FIRST) {
    // Without a line height the picture keeps its own size. With one it is fitted into a square of
    // that height, so that it doesn't push the lines apart.
    if (m.style.line <= 0) return void(XUI::RichTextAddImage(m.rich, ResPath::GetFace(face)));
    auto image = XUI::CreateImageView(0, 0, ResPath::GetFace(face));
    image->setContentWH(m.style.line, m.style.line);
    return void(AddInBox(m, {m.style.line, m.style.line}, image));
  }
  constexpr Size kLarge{80, 50};
  // Large faces shrink to the line but never grow: a line of 25 gives 25 / 50 = 0.5 and a box of
  // 40 x 25, a line of 60 gives 1 and 80 x 50.
  const float scale = m.style.line > 0 ? std::min(m.style.line / kLarge.height, 1.f) : 1;
  auto sprite = RenderUnit::CreateAnimSprite(ResPath::GetFaceEffectAnimPath(face), FrameTime::Stand);
  sprite->setScale(scale);
  AddInBox(m, {kLarge.width * scale, kLarge.height * scale}, sprite);
}

void ParseStar(const Mark& m) {
  constexpr int kMost = 20, kMostShining = 10, kShine = 911;
  constexpr float kSide = 30;
  // The total is cut to 20 as the mark may contain any number. `lit` needs no limit: the loop ends
  // at the total, so 7 of 5 are simply five lit stars.
  int lit = m.Int(2), total = std::min(m.Int(3), kMost);
  if (total <= 0) return;
  constexpr int kMostStage = 6;
  const int stage = std::min(m.Int(4), kMostStage);  // 0: plain ones
  const std::string star = stage > 0 ? "ty_star_" + std::to_string(stage) : "ty_star";
  // No effects in texts with many stars.
  const bool shines = m.rich.getChildren().size() < size_t(kMostShining);
  auto row = XMosaic::create();
  row->setContentWH(total * kSide, kSide);
  for (int i = 1; i <= total; ++i) {
    const std::string picture = ResPath::GetCommon1(i <= lit ? star : "ty_star_slot");
    // Each star has a square of 30: the first middle is at 15, the third at 2.5 * 30 = 75.
    const Point middle{(i - 0.5f) * kSide, kSide / 2};
    // Empty slots and stars without an effect are only pictures of the one mosaic, which spares a
    // node for each.
    if (i > lit || !shines) {
      row->addPicture(picture, middle, {0.5f, 0.5f});
      continue;
    }
    // A shining star needs a node of its own, as the effect is attached to it and the action
    // scales it.
    auto star = XUI::CreateImageView(middle.x, middle.y, picture);
    row->addChild(star);
    RenderUnit::CreateEffect(kShine, star);
    star->runAction(Sequence({ScaleTo(0.4f, 1.3f), ScaleTo(0.3f, 1)}));
  }
  m.AddNode(row);
}

}  // namespace RichTextUtil
