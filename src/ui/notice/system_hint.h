// Draws the notices: tips, labels, banners and lines that come and go by themselves, above all windows. Each
// kind has its place. Features reach it through SysMsgCtrl.
//
// Texts may have marks (ui/rich_text). Links work where the notice stands still.
#pragma once
#include "core/object.h"
#include "ui/notice/hint_column.h"
#include "ui/notice/hint_strip.h"

// Priorities of banners: a smaller one is shown first.
namespace GUNDONGYOUXIAN {
constexpr int ACTIVITY_TYPE = 0, SYSTEM_TYPE = 1000, HEARSAY_TYPE = 2000, CFG_TYPE = 3000;
constexpr size_t TRUNCATION = 5, EXPLORE_CATION = 5;  // longest queues; further banners are dropped
}  // namespace GUNDONGYOUXIAN

// Kinds of banners.
namespace SYS_MSG_TYPE {
enum : int { SYS_MSG_COMMON, SYS_MSG_SPECIAL_SCENE_CENTER_AND_ROLL };  // the second ends with its scene
}

class SystemHint : public Object {
  SINGLETON(SystemHint)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

  // --- rising notices, the newest at the bottom ---
  void FloatingText(const Node& parent, const std::string& text, float x, float y);
  void FloatingLabelByNode(const Node& node, const std::string& text, float dx = 0, float dy = 25);
  void FloatingLabel(const std::string& text);  // in the lower left corner
  void FloatingLayoutText(const std::string& text, std::optional<Point> at = {},
                          Color3B color = COLOR3B::YELLOW);
  void FloatingTopRightText(const std::string& text) { FloatingLayoutText(text, {}, COLOR3B::TU1); }
  bool HasTips() const { return top_center_list_.GetHeight() > 0; }
  // Two pictures: the name of a value, and its change.
  void FloatingRichText(int64_t number, const std::string& label, const std::string& number_folder,
                        const std::string& label_folder);

  // --- queued notices; they begin once a scene has loaded ---
  void RollingEffect(const std::string& text, int priority, int kind = 0);
  void AboveChatWindowRollingEffect(const std::string& text, int priority, int kind = 0);
  void ExploreAllServerBroadcast(const std::string& text, int priority = 0, int kind = 0);

  // --- single notices ---
  void CenterNoticeEffect(const std::string& text);  // "": hides the last one
  void BarrageEffect(const std::string& text);       // crosses the screen
  void textEffect(const std::string& image);         // a picture of the main interface, as a title
  void ShowNetUnstableTips();  // over everything, for as long as it is called once a second

 private:
  struct BannerQueue {
    struct Banner {
      std::string text;
      int priority, kind;
    };
    std::vector<Banner> banners;
    bool is_rolling = false;
    Node strip;  // none: no banner is visible
  };
  struct Lane {  // for lines that cross the screen
    float offset = 0, speed = 0;
    int weight = 0;
    Node last;
  };
  void Queue(BannerQueue& queue, BannerQueue::Banner banner, size_t most);
  void ShowNext(BannerQueue& queue);
  void Roll(BannerQueue& queue, const std::string& text, Ref<XAction> then);   // scrolls it to the left
  void Slide(BannerQueue& queue, const std::string& text, Ref<XAction> then);  // slides it up, and later out
  void AddBar(const Ref<XNode>& bar, float y);
  float FindRoom(float y, float height) const;
  float GetTipsY(float new_tip) const;
  void IsLodingFinish();
  void OnSceneChangeComplete();

  HintColumn bottom_right_list_{5}, top_center_list_{3}, layout_rich_quene_{3};
  BannerQueue layout_str_, aboveChat_layout_str_, xb_layout_str_;
  bool is_loading_ = true;  // banners wait
  std::vector<Node> bars_;  // notices in the middle of the screen, which must not overlap
  Node center_notice_, title_image_;
  std::vector<Lane> lanes_;
  Node net_mask_;
  std::vector<Node> net_dots_;
  size_t net_step_ = 0;
};
