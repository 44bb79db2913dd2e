// Creates nodes that no layout has, with the client's font, sizes and colours. x and y are the middle, in the
// parent. Add each to a parent, or it is deleted: N("layTop").Add(XUI::CreateText(...)).
//
// A path names a picture of a sheet, or a file. Missing pictures are painted.
#pragma once
#include "engine/text/edit_box.h"
#include "engine/text/rich_text.h"
#include "engine/text/text.h"
#include "engine/widgets/bars.h"
#include "engine/widgets/button.h"
#include "engine/widgets/check_box.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout.h"
#include "engine/widgets/page_view.h"
#include "engine/widgets/shapes.h"
#include "ui/node.h"

namespace XUI {

// --- containers ---
Ref<XLayout> CreateLayout(float x, float y, float width, float height);
Ref<XScrollView> CreateScrollView(float x, float y, float width, float height,
                                  ScrollDir dir = ScrollDir::Vertical);
Ref<XListView> CreateListView(float x, float y, float width, float height,
                              ScrollDir dir = ScrollDir::Vertical);
Ref<XPageView> CreatePageView(float x, float y, float width, float height,
                              ScrollDir dir = ScrollDir::Horizontal);

// --- pictures and buttons. With a width they stretch to that size, else they are as large as the picture ---
Ref<XImage> CreateImageView(float x, float y, const std::string& path = "");
Ref<XImage> CreateImageViewScale9(float x, float y, float width, float height, const std::string& path,
                                  Rect cap = {});
Ref<XButton> CreateButton(float x, float y, float width, float height, const std::string& normal,
                          const std::string& selected = "", const std::string& disabled = "");
Ref<XButton> CreateToggleButton(float x, float y, float width, float height, const std::string& normal,
                                const std::string& selected = "", const std::string& disabled = "");
Ref<XCheckBox> CreateCheckBox(float x, float y, const std::string& box, const std::string& box_selected,
                              const std::string& box_disabled, const std::string& mark,
                              const std::string& mark_disabled);
Ref<XLoadingBar> CreateLoadingBar(float x, float y, const std::string& bar,
                                  const std::string& background = "", float width = 0, float height = 0,
                                  Rect cap = {});
Ref<XSlider> CreateSlider(float x, float y, const std::string& ball, const std::string& progress,
                          const std::string& bar);

// --- texts. A side that is 0 takes the size of the text ---
Ref<XText> CreateText(float x, float y, float width, float height, RichHAlignment horizontal,
                      const Value& text, float font_size = 20, Color3B color = {},
                      RichVAlignment vertical = VA_TOP);
Ref<XEditBox> CreateEditBox(float x, float y, float width, float height, const std::string& background,
                            Rect cap = {});

// --- texts of several styles and pictures. With no width it is as large as its content ---
Ref<XRichText> CreateRichText(float x, float y, float width = 0, float height = 0);
void RichTextSetCenter(XRichText& rich);
void RichTextAlignAndSpace(XRichText& rich, float space = 0, RichHAlignment horizontal = HA_CENTER,
                           RichVAlignment vertical = VA_CENTER);
bool RichTextAddText(XRichText& rich, const std::string& text, float font_size = 20, Color3B color = {},
                     int opacity = 255,
                     float outline = 0);  // false if the text is empty; the next two likewise
bool RichTextAddImage(XRichText& rich, const std::string& path);
bool RichTextAddElement(XRichText& rich, Ref<XNode> node);

// --- masks: their children show only inside the shape, `stencil`, which may move on its own. x and y are the lower left corner ---
Ref<XClippingNode> CreateRectMask(float x, float y, float width, float height);
Ref<XClippingNode> CreateImageMask(float x, float y, const std::string& path);

}  // namespace XUI
