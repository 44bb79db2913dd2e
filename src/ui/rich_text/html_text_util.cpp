#include "ui/rich_text/html_text_util.h"

#include "core/debug.h"
#include "ui/xui.h"

namespace {

constexpr std::string_view kOpening = "<font", kClosing = "</font>";

struct Tag {
  size_t begin, end;
  size_t element_end = 0;  // end of its closing tag; 0: it is one itself
};

// All tags of a text that is enclosed by a tag; none if they don't match.
std::vector<Tag> FindTags(std::string_view text) {
  std::vector<Tag> tags;
  std::vector<size_t> open;
  for (size_t at = 0; (at = text.find('<', at)) != text.npos;) {
    const size_t begin = at++;
    const bool opens = text.substr(begin).starts_with(kOpening);
    if (!opens && !text.substr(begin).starts_with(kClosing)) continue;
    at = text.find('>', begin) + 1;
    if (at == 0 || (open.empty() && !tags.empty())) return {};
    if (opens) {
      open.push_back(tags.size());
    } else {
      tags[open.back()].element_end = at;
      open.pop_back();
    }
    tags.push_back({begin, at});
  }
  return open.empty() ? tags : std::vector<Tag>();
}

// All values of an attribute in a text. A tag without it has the first value inside of it.
class Attribute {
 public:
  Attribute(std::string_view text, std::string_view form) : text_(text) {
    for (size_t at = text.find(form); at != text.npos; at = text.find(form, at + 1))
      values_.push_back(at + form.size());
  }
  std::string_view Read(const Tag& tag) const {
    auto value = std::lower_bound(values_.begin(), values_.end(), tag.begin);
    if (value == values_.end() || *value >= tag.element_end) return {};
    constexpr size_t kLongest = 16;
    const std::string_view begin = text_.substr(*value, kLongest);
    return begin.substr(0, begin.find('\''));
  }

 private:
  std::string_view text_;
  std::vector<size_t> values_;
};

}  // namespace

namespace HtmlTextUtil {

void SetString(XRichText& rich, std::string_view content) {
  rich.removeAllElements();
  if (content.empty()) return;
  const std::string text = "<font color='#ffffff' size='20'>" + std::string(content) + "</font>";
  const std::vector<Tag> tags = FindTags(text);
  if (tags.empty()) {
    Log("html格式错误，找不到对应的标签");
    XUI::RichTextAddText(rich, std::string(content));
    return;
  }
  const Attribute colors(text, " color='#"), sizes(text, " size='"), outlines(text, " outline_size='");
  Color3B color;
  float size = 20;
  std::vector<const Tag*> open;
  for (size_t i = 0; i + 1 < tags.size(); ++i) {
    tags[i].element_end ? open.push_back(&tags[i]) : open.pop_back();
    const size_t begin = tags[i].end, end = tags[i + 1].begin;
    if (begin == end) continue;
    // Without a value, colour and size stay as they were.
    if (auto digits = colors.Read(*open.back()); digits.size() >= 6) color = Str2C3b(digits.substr(0, 6));
    size = float(Value(sizes.Read(*open.back())).Num(size));
    const float outline = float(Value(outlines.Read(*open.back())).Num());
    XUI::RichTextAddText(rich, text.substr(begin, end - begin), size, color, 255, outline);
  }
}

}  // namespace HtmlTextUtil
