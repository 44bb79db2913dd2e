// The animated title that players wear above their names, in a box of 160 x 70:
//
//   title = New<Title>();
//   N("layTitle").Add(title->GetView(), 100).SetPosition(80, 35);
//   title->SetTitleId(row["title"].Int());
#pragma once
#include "core/object.h"
#include "engine/widgets/layout.h"
#include "ui/res_path.h"

class Title : public Object {
 public:
  void Delete() override;
  XLayout* GetView() const { return view_; }
  static ResPath::Anim GetAnim(int id);  // the title's name is painted if it has no picture
  void SetTitleId(int id);               // 0: none
  void MakeGray(bool grey);              // only the current title
  void SetVisible(bool visible) { view_->setVisible(visible); }
  void SetPosition(float x, float y) { view_->setPosition(x, y); }
  void SetScale(float scale) { view_->setScale(scale); }

 private:
  Ref<XLayout> view_ = XLayout::create(160, 70);
  int title_id_ = -1;
};
