// Boards over scene objects: names, titles, marks and HP bars. The owner of a board attaches its root node to
// the object's model, moves it, and updates it after changes.
#pragma once
#include "core/color_def.h"
#include "core/object.h"
#include "core/port.h"
#include "engine/render/animate_sprite.h"
#include "game/scene/scene_def.h"
#include "game/sharedata/vo.h"
#include "ui/xui.h"

// A piece of a line of names: a text, a picture, a node that takes a certain width, or an animation.
struct NameElement {
  std::string text = {};
  Color3B color = {};
  float size = 18;  // of the text
  std::string img_path = {};
  Ref<XNode> img = {};
  ResPath::Anim anim = {};
  float w = 0, h = 0;  // of the node or the animation
};
using NameList = std::vector<NameElement>;

// Texts over players, by the rules of the current scene.
namespace SceneLogicApi {
inline Port<NameList(const RoleVo& vo)> GetRoleNameBoardText{"BaseSceneLogic.GetRoleNameBoardText"};
inline Port<NameList(const RoleVo& vo)> GetGuildNameBoardText{"BaseSceneLogic.GetGuildNameBoardText"};
// With marks of rich text.
inline Port<NameList(const RoleVo& vo)> GetShenWeiNameText{"BaseSceneLogic.GetShenWeiNameText"};
}  // namespace SceneLogicApi

class Board : public Object {
 public:
  XNode* GetRootNode() const { return root_node; }
  virtual void SetVisible(bool visible) { root_node->setVisible(visible); }
  void SetCovered(bool covered);  // fades out while another board is in its place

 protected:
  Ref<XNode> root_node = Make<XNode>();
};

// --- names ---

class NameBoard : public Board {
 public:
  NameBoard();
  void SetName(const std::string& text, Color3B color = {});
  void SetNameList(const NameList& list);
  void SetTopImg(const std::string& path, float y = 50);  // the first one stays until it is set to ""

 protected:
  Ref<XRichText> AddLine(float y, int z = -1);
  static void Write(XRichText& line, const NameList& list);

 private:
  Ref<XRichText> name_text_rich_;
  Ref<XImage> top_img_;
};

class PetNameBoard : public NameBoard {
 public:
  virtual void SetPet(const MonsterVo& vo);
  std::string showName;  // with the owner's name
};

class EscortCampNameBoard : public PetNameBoard {
 public:
  void SetPet(const MonsterVo&) override {}
};

class HeroNameBoard : public NameBoard {
 public:
  void SetHero(const MonsterVo& vo);

 private:
  Ref<XRichText> hero_name_text_rich_ = AddLine(24);
};

class FlagNameBoard : public NameBoard {
 public:
  void SetFlag(const MonsterVo& vo);

 private:
  Ref<XRichText> own_name_txt_ = AddLine(24);
};

class RoleNameBoard : public NameBoard {
 public:
  void SetRole(const RoleVo& vo);
  float GetCurHeight() const { return height_; }

 private:
  static constexpr float shift_y = 24;  // from line to line
  Ref<XRichText> guild_name_text_rich_ = AddLine(shift_y), shenwei_name_text_rich_ = AddLine(shift_y, 3);
  float height_ = shift_y;
};

// --- titles and marks of players ---

class RoleTitleBoard : public Board {
 public:
  void CreateTitleEffect(const RoleVo& vo);
  void SetTitle(int id);  // 0: none
  void SetTitleVisible(bool visible) { SetVisible(visible); }
  bool HasTitle() const { return bool(movie_); }

 private:
  Ref<AnimateSprite> movie_;
};

class RoleOfficeBoard : public Board {
 public:
  void CreateOfficeEffect(const RoleVo& vo);
  void SetTitle(int stage);  // 0: none
  float height = 0;

 private:
  Ref<AnimateSprite> movie_;
};

// Marks at both sides.
class RoleSideBoard : public Board {
 public:
  void CreateByVO(const RoleVo& vo);
  void SetSpecialBuff(int buff_id, bool clickable = false);
  void SetVisible(bool visible) override;  // of all but the escort's mark and the buff

 private:
  void SetFengShen(int level, int prof);
  void Show(Ref<XImage>& image, bool shown, Point at);
  void ClickBuff();

  Ref<XImage> fengShen_, fengShenTitle_, sp_buff_bg_, sp_buff_;
  Ref<AnimateSprite> shield_, guildFlag_, escort_;
  Value sp_buff_cfg_;
};

// --- HP ---

class HpMpBoard : public Board {
 public:
  explicit HpMpBoard(bool is_own);         // `is_own`: of the player's role
  virtual void SetHpPercent(float share);  // 1: all
  virtual void SetInnerPercent(float share);

 protected:
  HpMpBoard() = default;
  Ref<XLoadingBar> hp_board;

 private:
  Ref<XLoadingBar> inner_board_;  // null without inner force
};

class FlagHpBoard : public HpMpBoard {
 public:
  FlagHpBoard();
  void SetInnerPercent(float) override {}
  void SetVisible(bool) override {}  // a banner's HP is always shown
};
