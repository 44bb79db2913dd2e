/*
 * Selects the old text when editing begins and, on Return, replaces the text by what `clean` makes
 * of it; without `clean` it stays as typed.
 */
#include "ui/input/code_box.h"

#include "engine/engine.h"
#include "engine/text/edit_box.h"

void SetUpCodeBox(const Node& box, const std::string& hint,
                  std::function<std::string(const std::string&)> clean) {
  auto* edit = box.As<XEditBox>();
  edit->setPlaceHolder(hint);
  edit->addEventListener([clean = std::move(clean)](const std::string& event, XEditBox* edited) {
    if (event == "began") Engine::Get<TextInput>().Key(EditKey::SelectAll);
    if (event == "return" && clean) edited->setText(clean(edited->getText()));
  });
}
