/*
 * Draws the rank of a list entry as a medal or a number, with a plate behind the first three and
 * the player's own entry.
 */
#include "ui/people/rank_place.h"

void ShowRankPlace(BaseRender& entry, int rank, bool is_mine) {
  constexpr int kMedals = 3;
  constexpr float kEdges = 3;
  const bool has_medal = rank >= 1 && rank <= kMedals;
  const std::string number = std::to_string(rank);
  const Size size = entry.GetView()->getContentSize();
  entry.N("imgRank").SetVisible(has_medal);
  if (has_medal) entry.N("imgRank").SetImage(ResPath::GetCommonLevel("rank_" + number));
  // Ranks outside 1 to 3, including 0, appear as plain numbers.
  entry.N("labRank").SetText(has_medal ? "" : number);
  const Node plate = entry.N("imgPlate").SetVisible(has_medal || is_mine);
  // The medal's plate takes precedence: the player's own entry at rank 2 gets plate_2, not the
  // highlight.
  plate.SetImage(has_medal ? ResPath::GetCommonLevel("plate_" + number)
                           : ResPath::GetCommonPanel2("row_chosen"));
  plate.SetContentWH(size.width - kEdges, size.height - kEdges).SetPosition(size.width / 2, size.height / 2);
}
