/*
 * Builds a label out of pictures: kLooks holds ground, number and icon by kind, while JieBottom
 * and Common have branches of their own. SetData clears the old pictures, adds the new ones and
 * ends with PinTo, which gives the label its size and its corner of the cell.
 */
#include "ui/item/item_cell_tag.h"

#include "core/require.h"
#include "ui/item/item_cell.h"
#include "ui/res_path.h"

using ResPath::GetCommon1, ResPath::GetCommonLevel;

namespace {

// With `end` the picture depends on the tag: YuanShen with number 3 gives "ys_label_3", and
// Fabao's icon goes by `variant`.
struct Art {
  ResPath::Folder folder{};
  const char* name = nullptr;
  int ItemTag::*end = nullptr;  // its value is added to the name
  std::string Path(const ItemTag& tag) const { return folder(end ? name + std::to_string(tag.*end) : name); }
};

struct Look {
  ItemTag::Kind kind;
  Art bg;  // gives the label its size
  struct {
    const char* root = nullptr;
    float x = 0, y = 0;  // x from the label's middle, y from below
    float space = -3;
  } num;
  Art icon;
  Point icon_at{};     // its middle
  Point anchor{0, 1};  // corner of the cell where the label is
};

// clang-format off
constexpr Look kLooks[] = {
    {ItemTag::God, {GetCommon1, "ty_label_shen"}, {"ty_label_shen_", -2, 8}},
    {ItemTag::Jie, {GetCommon1, "ty_label_jie"}, {"ty_label_jie_", -2, 32}},
    {ItemTag::DragonMat, {GetCommon1, "sz_label_dragon"}},
    {ItemTag::Bird, {GetCommon1, "sz_zhq_label1"}, {"ty_label_jie_", -2, 26}, {}, {}, {1, 1}},
    {ItemTag::Mount, {GetCommon1, "sz_label_blue"}, {"sz_label_num", -2, 12}, {GetCommon1, "sz_label_txt3"}, {13, 45}},
    {ItemTag::RealAncient, {GetCommon1, "mr_lable_purple"}, {"sz_label_num", -2, 12}, {GetCommon1, "sz_label_chsh"}, {13, 45}},
    {ItemTag::AncientRock, {GetCommon1, "rxbs_label_rx"}, {"syhs_shz1_", -2, 6}},
    {ItemTag::TianMo, {GetCommon1, "sz_label_red"}, {"sz_label_num", -2, 8}, {GetCommon1, "tm_txt_tm"}, {13, 42}},
    {ItemTag::Athletics, {GetCommon1, "sz_label_org"}, {"sz_label_num", -2, 8}, {GetCommon1, "athletics_tag"}, {12, 42}},
    {ItemTag::Supreme, {GetCommon1, "ty_label_supreme"}, {"zzsz_icon_bq_", 0, 6, 0}},
    {ItemTag::Totem, {GetCommon1, "tt_bq_bg"}, {"sz_label_num", -2, 4}, {GetCommon1, "tt_bq_txt"}, {11, 30}},
    {ItemTag::Glove, {GetCommon1, "wx_label_wx"}, {"wx_label_num_", -2, 8}},
    {ItemTag::FlyUp, {GetCommon1, "fsxz_jb_js"}, {"ty_label_jie_", -2, 2, -4}},
    {ItemTag::DressPart1, {GetCommonLevel, "sy_label_hw"}},
    {ItemTag::DressPart2, {GetCommonLevel, "sy_label_sz"}},
    {ItemTag::IllusionPart1, {GetCommonLevel, "sy_label_zq"}},
    {ItemTag::IllusionPart2, {GetCommonLevel, "sy_label_cb"}},
    {ItemTag::YuanShen, {GetCommonLevel, "ys_label_", &ItemTag::number}},
    {ItemTag::XinMo, {GetCommonLevel, "xm_wz2_", &ItemTag::number}},
    {ItemTag::Fabao, {GetCommon1, "sz_label_red"}, {"sz_label_num", -3, 12}, {GetCommonLevel, "fb_txt_", &ItemTag::variant}, {13, 45}},
    {ItemTag::ZZEquip, {GetCommonLevel, "zzql_label_", &ItemTag::variant}, {"ty_label_shen_", -2, 6}},
};
// clang-format on

std::vector<std::string> Digits(const char* root, int number) {
  std::vector<std::string> paths;
  for (char digit : std::to_string(number))
    paths.push_back(ResPath::GetCommonNum2(root + std::string(1, digit)));
  return paths;
}

Point ToPoint(const Value& value) { return {float(value["x"].Num()), float(value["y"].Num())}; }

}  // namespace

void ItemCellTag::SetData(const ItemTag& tag) {
  // JieBottom and Common have no row and return before `look` is read; None is hidden, and
  // ItemCell draws Level without this label. A new kind needs a row or a branch of its own.
  const auto* look =
      std::find_if(std::begin(kLooks), std::end(kLooks), [&](auto& l) { return l.kind == tag.kind; });
  // Kinds that print no number, such as DressPart1, still need one above 0; only DragonMat shows
  // without it.
  const bool shows = tag.kind != ItemTag::None && (tag.number > 0 || tag.kind == ItemTag::DragonMat);
  setVisible(shows);
  if (!shows) return;
  clearPictures();
  if (tag.kind == ItemTag::JieBottom) {  // "3阶"
    // The word goes 3 pixels behind the digits, however many there are.
    const float end = 3 + addRow(Digits("ty_txt_jie_", tag.number), {3, 1}, -3);
    addPicture(GetCommon1("ty_djk_wz"), {end + 3, 1});
    return PinTo({0, 0}, {60, 15}, {5, 3});  // beside the stud of the frame
  }
  if (tag.kind == ItemTag::Common) {
    const Value row = Cfg("ItemTagCfg")[tag.variant];
    return PinTo(ToPoint(row["anchor"]), addPicture(GetCommonLevel(row["res"]), {}), ToPoint(row["offset"]));
  }
  // Comes first because the number's x counts from the middle of this picture: a ground 40 wide
  // and num.x = -2 give 18.
  const Size size = addPicture(look->bg.Path(tag), {});
  if (auto& num = look->num; num.root)
    addRow(Digits(num.root, tag.number), {num.x + size.width / 2, num.y}, num.space, 0.5f);
  if (look->icon.name) addPicture(look->icon.Path(tag), look->icon_at, {0.5f, 0.5f});
  PinTo(look->anchor, size);
}

// The label's corner lies on the same corner of the cell, so it reaches inwards at any size: {1,
// 1} puts its upper right corner at (80, 80), before the offset.
void ItemCellTag::PinTo(Point corner, Size size, Point offset) {
  setContentWH(size.width, size.height);
  setAnchorPoint(corner);
  setPosition(corner * ItemCell::SIZE + offset);
}
