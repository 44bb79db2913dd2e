// A round button with all that may be on it: a number that reminds, a caption or a picture below, a frame behind, effects.
//
//   icon = New<BaseIcon>(N("layTop"), Point{60, 60});
//   icon->SetIconPath(ResPath::GetMainui("a_mainbtn_61"));
//   icon->GetView().AddClickEventListener(Tie(ON(OnClickIcon)));
#pragma once
#include "core/object.h"
#include "ui/render_unit.h"

class BaseIcon : public Object {
 public:
  BaseIcon(const Node& parent, Point middle, int z = 0);
  void Delete() override;
  const Node& GetView() const { return view_; }
  const Node& GetUiImage() const { return icon_; }

  void SetIconPath(const std::string& path);  // it becomes as large as the picture
  void MakeGrey(bool grey);
  void SetRemindNum(int number);  // 0 hides it
  void SetBottomContent(const std::string& text);
  void SetBottomImg(const std::string& path);
  void SetBottomImgFrame(const std::string& path);

  void SetViewTouchEnabled(bool enabled);  // false: only the picture can be pressed
  void SetOpacity(int opacity);            // what can't be seen can't be pressed

  // Around its middle, unless there is a place.
  void PlayIconEffect(int effect, std::optional<Point> at = {}, int loops = RenderUnit::kEndless);
  void RemoveIconEffect() { effect_.Remove(); }
  void SetPEVisible(bool visible, std::optional<Point> at = {}, int loops = RenderUnit::kEndless);  // a gleam

  Value data;  // its owner's

 private:
  Point Middle() const;
  void SetPicture(Node& image, const std::string& path, Point at, int z);
  void Play(Node& sprite, int effect, std::optional<Point> at, int loops);

  Node view_, icon_, caption_, bottom_, frame_, effect_, gleam_;
  bool view_touch_enabled_ = true;
};
