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
//   rich     w h txt tfs ta r g b         the same, without bold and outline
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

// One widget, without its children. Null, with an error in the log, for an unknown type.
Ref<XNode> CreateControl(const Value& part);

// Builds the whole tree at once; `tag` is also its z-order in the parent. `names` gets the nodes by name. If
// the top is a place ("ph"), its children are added to the parent.
Node GeneratorUI(const Value& part, Node parent, int tag = 0, Panel* names = nullptr);

// Builds only the children of `part`, into `node`: for entries of lists.
void Parse(const Value& part, Node node, Panel* names);

// Like GeneratorUI, but over several frames, one tree after the other. Stops when the panel is deleted.
void AsyncGeneratorUI(const Value& part, Node parent, int tag, Panel* names, Fn<void(Node top)> callback,
                      bool visible = true);
void cancelAsyncByKey(const Panel* names);
void Update();  // builds some nodes, once per frame

// Paints the pictures and cuts the letters of a node, so that its first frame is fast. False if some are missing: a worker is still
// painting, or, with `in_time`, the frame has no time left.
bool Prepare(XNode& node, bool in_time = false);
// Whether all visible pictures are painted; requests the missing ones.
bool IsPainted(XNode& node);

// Shows a picture, which may have to be loaded first. A later call replaces an earlier one.
void AsyncLoadTexture(Node image, const std::string& path, Fn<void()> callback = nullptr);

}  // namespace XUI
