#include "ui/widget/title.h"

#include "ui/render_unit.h"

void Title::Delete() {
  view->removeFromParent();
  Object::Delete();
}

void Title::SetTitleId(int id) {
  if (id == title_id) return;
  title_id = id;
  view->removeAllChildren();
  view->setVisible(id > 0);
  if (id <= 0) return;
  const Size size = view->getContentSize();
  auto movie = RenderUnit::CreateAnimSprite(ResPath::GetTitleAnimPath(id));
  movie->setPosition(size.width / 2, size.height / 2);
  view->addChild(movie, 10);
}

void Title::MakeGray(bool grey) {
  for (const auto& part : view->getChildren()) part->setDrawMode(grey ? DrawMode::Grey : DrawMode::Normal);
}
