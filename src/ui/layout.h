// Builds nodes from layouts: data files "scripts/gameui/config/<name>.tbl" that hold trees of parts by
// number. They aren't written by hand: the build makes them of the short form that docs/layouts.md explains.
//
//   return {
//     [1] = {t = "layout", n = "layer_root", x = 0, y = 0, w = 1040, h = 640,
//       {t = "img9", n = "imgBg", x = 520, y = 320, w = 1000, h = 600, p = "res/xui/common_panel2/ty_di.png"},
//       {t = "text", n = "labName", x = 40, y = 600, w = 300, h = 24, txt = "爵位", tfs = 20, r = 229},
//       {t = "btn", n = "btnDo", x = 520, y = 60, pn = "res/xui/common_btn/ty_btn_1.png", txt = "领 取"},
//       {t = "ph", n = "phAward", x = 520, y = 160, w = 600, h = 80},  -- a place for what code makes
//     },
//   }
//
//   t        fields besides n (name), x and y; the point is the middle, but for the first three
//   layout   w h                          the point is the lower left corner
//   text     w h txt tfs ta r g b         the upper left corner; tfs: size, ta: 0 left, 1 centre, 2 right; also bold and outline
//   rich     w h ta                       the same
//   img      p sx sy                      in the size of the picture; sx and sy scale it
//   img9     p w h cx cy cw ch            stretched; cx to ch: the part that stretches
//   btn      pn txt tfs r g b             btn2 has ps too, the pressed picture; btn3 also pd, the disabled one
//   toggle   pn ps txt tfs
//   check    normal1 select1 disable1 normal2 disable2: the box, then its mark
//   prog     progress bg                  prog9: progress w h cx cy cw ch
//   slider   ball progress bar
//   scroll   w h dir                      dir: 1 vertical, 2 horizontal, 3 both
//   list, page, edit (p), ph              w h
//
// Parts draw in their order. Only the layer_... nodes of type "layout" should hold others.
#pragma once
#include "ui/panel.h"

namespace XUI {

// One widget, without what stands in it. None, and a line in the log, when there is no such type.
Ref<XNode> CreateControl(const Value& part);

// The whole tree, at once, with `tag` as its place among the parent's children too. The panel gets the names.
// When the top is a place, what stands in it is built into the parent.
Node GeneratorUI(const Value& part, Node parent, int tag = 0, Panel* names = nullptr);

// The same for all that stands in the part, built into a node that there is: for entries of lists.
void Parse(const Value& part, Node node, Panel* names);

// As GeneratorUI, over as many frames as it takes; one tree after the other. Ends with the panel.
void AsyncGeneratorUI(const Value& part, Node parent, int tag, Panel* names, Fn<void(Node top)> callback,
                      bool visible = true);
void cancelAsyncByKey(const Panel* names);
void Update();  // each frame builds some

// Paints the pictures and cuts the letters that the node shows, so that its first drawing takes no time. False: not all of
// them, as a worker paints some, or, when it is to end in time, as the frame has taken long enough.
bool Rehearse(XNode& node, bool in_time = false);
// Whether all pictures that show there are; asks for them, too.
bool IsPainted(XNode& node);

// Shows a picture that may have to be fetched first. The last one asked for counts.
void AsyncLoadTexture(Node image, const std::string& path, Fn<void()> callback = nullptr);

}  // namespace XUI
