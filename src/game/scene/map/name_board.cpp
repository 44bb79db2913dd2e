/*
 * Writes the lines of text and pictures over characters. The boards turn their data into lists of
 * elements, and Write rebuilds a whole rich text line from such a list, so an empty list clears
 * the line. Since a board can be filled again with other data, the setters also have to clear
 * lines that no longer apply. Names forced by GlobalFunc take precedence for pets and heroes.
 */
#include "game/scene/map/name_board.h"

#include "core/global_func.h"
#include "core/language.h"
#include "core/require.h"
#include "core/util.h"
#include "engine/scene/actions.h"
#include "engine/text/utf8.h"
#include "game/role/role_data.h"
#include "game/scene/role_parts.h"
#include "game/setting/api.h"
#include "ui/rich_text/rich_text_util.h"

static constexpr float kFontSize = 18;

// Cuts long names, which would cover other characters.
static std::string Shorten(const std::string& name) {
  // A count of 20 stays whole; 21 is cut to 19 plus the ellipsis, so the result doesn't exceed the
  // limit.
  constexpr int kLongest = 20;
  return utf8FontCount(name) <= kLongest ? name : utf8CutByFontCount(name, kLongest - 1) + "…";
}

void Board::SetCovered(bool covered) {
  constexpr float kTime = 0.15f;
  // A fade that is still running is stopped first, or it would work against the new one.
  Node(root_node).StopAllActions().RunAction(FadeTo(kTime, covered ? 0 : 255));
}

// AddLine hangs the line into root_node, which therefore has to exist before this member is set.
NameBoard::NameBoard() : name_text_rich_(AddLine(0, 0)) {}

Ref<XRichText> NameBoard::AddLine(float y, int z) {
  auto line = XUI::CreateRichText(0, y);
  line->setHorizontalAlignment(HA_CENTER);
  root_node->addChild(line, z);
  return line;
}

void NameBoard::Write(XRichText& line, const NameList& list) {
  line.removeAllElements();
  for (const NameElement& element : list) {
    // The first kind that is set wins: text, then image path, then node or animation. An element
    // with none of them is skipped. The length limit holds for one text, not for the whole line.
    if (!element.text.empty()) {
      XUI::RichTextAddText(line, Shorten(element.text), kFontSize, element.color, 255, 1);
    } else if (!element.img_path.empty()) {
      XUI::RichTextAddImage(line, element.img_path);
    } else if (element.img || element.anim) {
      // Reserves the room in the line. A node 40 wide gets a holder of 40 and stands at 20; an
      // animation of that width gets 20 and stands at 0.
      auto holder = XUI::CreateLayout(0, 0, element.anim ? element.w / 2 : element.w, kFontSize);
      Ref<XNode> node = element.img;
      if (!node) {
        node = AnimateSprite::create(element.anim.path, element.anim.name);
        node->setContentWH(element.w, element.h);
      }
      node->setPosition(element.img ? element.w / 2 : 0, kFontSize / 2);
      holder->addChild(node);
      XUI::RichTextAddElement(line, holder);
    }
  }
}

void NameBoard::SetName(const std::string& text, Color3B color) {
  SetNameList({{.text = text, .color = color}});
}
void NameBoard::SetNameList(const NameList& list) { Write(*name_text_rich_, list); }

void NameBoard::SetTopImg(const std::string& path, float y) {
  if (path.empty()) {
    if (top_img_) top_img_->removeFromParent();
    top_img_ = nullptr;
  } else if (!top_img_) {
    top_img_ = XUI::CreateImageView(0, y, path);
    root_node->addChild(top_img_);
  }
}

// --- companions and banners ---

void PetNameBoard::SetPet(const MonsterVo& vo) {
  // Returns before showName is set, so that keeps its last value while a name is forced.
  if (std::string forced = GlobalFunc::CheckEntourageNameNeedForce(); !forced.empty()) return SetName(forced);
  const std::string owner = RoleData::SubRoleName(vo.owner_name);
  showName = owner.empty() ? vo.name : owner + L("Common.De") + vo.name;
  SetName(showName);
}

void HeroNameBoard::SetHero(const MonsterVo& vo) {
  if (std::string forced = GlobalFunc::CheckEntourageNameNeedForce(); !forced.empty()) {
    // Clears the power line, which could still show the text of an earlier call.
    Write(*hero_name_text_rich_, {});
    return SetName(forced);
  }
  // The attribute holds hundredths, and dividing as double keeps the fraction: 1250 gives 12.5.
  const double power = vo.GetAttr<double>(OBJ_ATTR::CREATURE_MAX_MP) / 100;
  Write(*hero_name_text_rich_, {{.text = L("Pet.Tip1", {power}), .color = Str2C3b("f6e701")}});
  SetName(L("Pet.Tip2", {vo.owner_name}));
}

void FlagNameBoard::SetFlag(const MonsterVo& vo) {
  const bool owned = !vo.owner_name.empty();
  SetName(L("ActGuildFlag.Tip8", {owned ? vo.owner_name : L("Common.No")}), GlobalFunc::GetColor3B(owned));
  Write(*own_name_txt_, {{.text = vo.name, .color = UInt2C3b(vo.name_color)}});
}

// --- players: name, guild above it, prestige on top; or only the name, by a setting ---

void RoleNameBoard::SetRole(const RoleVo& vo) {
  const bool is_simple = SettingApi::GetOneSysSetting(SETTING_TYPE::SIMPLE_ROLE_NAME);
  SetNameList(SceneLogicApi::GetRoleNameBoardText(vo));
  Write(*guild_name_text_rich_, is_simple ? NameList() : SceneLogicApi::GetGuildNameBoardText(vo));
  // Cleared before the return for simple names, so that switching the setting leaves no old
  // prestige on the board.
  shenwei_name_text_rich_->removeAllElements();
  height_ = shift_y;
  if (is_simple) return;
  if (const NameList prestige = SceneLogicApi::GetShenWeiNameText(vo); !prestige.empty()) {
    const NameElement& first = prestige[0];
    RichTextUtil::ParseRichText(*shenwei_name_text_rich_, first.text,
                                {.size = first.size, .color = first.color, .outline_size = 1});
  }
  // Without a guild the prestige moves down into its row. With a shift_y of 20, a guild and a
  // prestige level, top is 40 and height_ 60; without the guild they are 20 and 40.
  const float top = vo.guild_name.empty() ? shift_y : 2 * shift_y;
  shenwei_name_text_rich_->setPosition(0, top);
  height_ = top + (vo.GetAttr(OBJ_ATTR::ACTOR_SHENWEI_LV) > 0 ? shift_y : 0);
}
