/*
 * Shows one animated title in a box and replaces it when the id changes. GetAnim also tells Art
 * the title's name and quality, before the animation is created from its path.
 */
#include "ui/widget/title.h"

#include "engine/art/art.h"
#include "engine/engine.h"
#include "game/title/api.h"
#include "ui/render_unit.h"

void Title::Delete() {
  view_->removeFromParent();
  Object::Delete();
}

ResPath::Anim Title::GetAnim(int id) {
  const ResPath::Anim anim = ResPath::GetTitleAnimPath(id);
  const Value row = TitleApi::GetCfgById(id);
  Engine::Get<Art>().DescribeAnimation(anim.path, anim.name, row["name"].Str("称号"),
                                       int(row["quality"].Int()));
  return anim;
}

void Title::SetTitleId(int id) {
  // The same id leaves the running animation alone. As title_id_ starts at -1, a first call with 0
  // still gets past this and hides the box.
  if (id == title_id_) return;
  title_id_ = id;
  view_->removeAllChildren();
  view_->setVisible(id > 0);
  if (id <= 0) return;
  const Size size = view_->getContentSize();
  auto movie = RenderUnit::CreateAnimSprite(GetAnim(id));
  movie->setPosition(size.width / 2, size.height / 2);
  view_->addChild(movie, 10);
}

void Title::MakeGray(bool grey) {
  // Acts on the children that are there now; the next SetTitleId creates a new one without this
  // mode.
  for (const auto& part : view_->getChildren()) part->setDrawMode(grey ? DrawMode::Grey : DrawMode::Normal);
}
