// The titles of a role, what they give, and when they end.
#include "core/require.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

struct Titles {
  static constexpr double kForever = -1;
  std::map<int, double> left{{100, kForever}, {1, 60}};  // seconds
};

UInt Seconds(double left) { return UInt(std::max(left, 0.)); }

// What the role owned at first is part of its attributes anyway.
void Count(Player& player) {
  const Titles first;
  Value attrs = Value::NewTable();
  for (auto [id, left] : player.Get<Titles>().left)
    if (!first.left.contains(id))
      for (const Value& attr : Cfg("HeadTitle")[id]["staitcAttrs"]) attrs.Push(attr);
  Gives(player, "Title", attrs);
}

void TellAll(Player& player, MsgReader&) {
  const auto& titles = player.Get<Titles>().left;
  Body list(UChar(int(titles.size())));
  for (auto [id, left] : titles) list.Add(UChar(id)).Add(Seconds(left));
  player.Send(1, list);
}

void Wear(Player& player, MsgReader& in) {
  const int operation = in.UChar(), id = in.UChar();
  if (player.Get<Titles>().left.contains(id))
    player.SetAttr(ACTOR_CURRENT_HEAD_TITLE, operation == 1 ? id : 0);
}

// With its item, or else for diamonds. Those that end last longer.
void Activate(Player& player, MsgReader& in) {
  const int id = in.UChar();
  auto& titles = player.Get<Titles>().left;
  const Value title = Cfg("HeadTitle")[id];
  const double lasts = title["time"].Num();
  const auto owned = titles.find(id);
  if (!title["nItemId"] || titles.contains(int(title["mutex"].Int())) ||
      (owned != titles.end() && lasts <= 0))
    return;
  if (!Pay(player, {{"type", 0}, {"id", title["nItemId"]}, {"count", 1}}) &&
      !(title["consume"] && Pay(player, title["consume"])))
    return;
  const double left = lasts <= 0 ? Titles::kForever : lasts + (owned == titles.end() ? 0 : owned->second);
  titles[id] = left;
  player.Send(3, UChar(id), Seconds(left));
  Count(player);
}

void RunOut(Player& player, double elapsed) {
  auto& titles = player.Get<Titles>().left;
  const size_t before = titles.size();
  for (auto title = titles.begin(); title != titles.end();) {
    auto& [id, left] = *title;
    if (left == Titles::kForever || (left -= elapsed) > 0) {
      ++title;
      continue;
    }
    player.Send(4, UChar(id));
    if (int(player.attrs[ACTOR_CURRENT_HEAD_TITLE]) == id) player.SetAttr(ACTOR_CURRENT_HEAD_TITLE, 0);
    title = titles.erase(title);
  }
  if (titles.size() != before) Count(player);
}

// Some are given for deeds, and taken back when others have done better.
const WorldNews news =
    WorldNews(ProtocolIDConst::Title).Did([](Player& player, const std::string& deed, int id, int owns) {
      auto& titles = player.Get<Titles>().left;
      if (deed != "title" || titles.contains(id) == bool(owns)) return;
      titles[id] = owns ? Titles::kForever : 0;  // that one runs out at once
      if (!owns) return;
      player.Send(3, UChar(id), Seconds(titles[id]));
      Count(player);
    });

const Answers answers =
    Answers(ProtocolIDConst::Title).On(1, &TellAll).On(2, &Wear).On(3, &Activate).Live(&RunOut);

}  // namespace
