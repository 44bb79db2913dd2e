// Hides names that would overlap others in a crowd. The player's own role comes first, then the selected character, whose name moves up if
// necessary, then bosses and NPCs, all other characters, and loot last.
#include "game/scene/scene.h"

namespace {

// In order of priority.
enum Rank { OwnRole, Selected, Important, Other, Follower, ShiningLoot, Loot };

Rank RankOf(const SceneObj& obj) {
  if (auto* item = dynamic_cast<const FallItem*>(&obj)) return item->HasLight() ? ShiningLoot : Loot;
  const auto& character = static_cast<const Character&>(obj);
  if (character.IsMainRole()) return OwnRole;
  if (character.is_select) return Selected;
  if (obj.GetType() == SceneObjType::Npc) return Important;
  auto* monster = dynamic_cast<const Monster*>(&obj);
  if (!monster) return Other;
  return monster->IsPet() || monster->IsHero() ? Follower : monster->IsBoss() ? Important : Other;
}

struct Entry {
  SceneObj* obj;
  Rank rank;
  bool is_covered;  // shown names come first, or they would flicker while characters move
  Rect box;
};

class SceneNames : public Feature {
 public:
  void Init() override {
    Feature::Init();
    AddRunQuest(ON(Arrange), 0.1);
  }

 private:
  void Arrange() {
    constexpr float kMargin = 5;  // free space that a hidden name needs to appear again
    entries_.clear();
    taken_.clear();
    kept_free_.clear();
    const Scene& scene = *Scene::Instance;
    if (scene.GetMainRole()) Add(*scene.GetMainRole());
    for (SceneObj* obj : scene.GetNpcList()) Add(*obj);
    for (SceneObj* obj : scene.GetMonsterList()) Add(*obj);
    for (SceneObj* obj : scene.GetRoleList()) Add(*obj);
    for (SceneObj* obj : scene.GetFallItemList()) Add(*obj);
    std::ranges::stable_sort(entries_, {},
                             [](const Entry& entry) { return std::pair(entry.rank, entry.is_covered); });
    for (Entry& entry : entries_) {
      if (entry.rank == Selected) Lift(entry);
      Rect room = entry.box;
      if (entry.is_covered)
        room = {room.x - kMargin, room.y - kMargin, room.width + 2 * kMargin, room.height + 2 * kMargin};
      const bool is_covered = FindTaken(room);
      entry.obj->SetNameCovered(is_covered);
      if (!is_covered) taken_.push_back(entry.box);
      if (auto* character = dynamic_cast<Character*>(entry.obj)) ArrangeBar(*character, entry.rank);
    }
  }

  // Bars may overlap, but not the bars and names of the player's role and the selected character.
  void ArrangeBar(Character& who, Rank rank) {
    const Rect bar = who.GetBarBox();
    who.SetBarCovered(
        std::ranges::any_of(kept_free_, [&](const Rect& other) { return other.Overlaps(bar); }));
    if (rank > Selected) return;
    kept_free_.push_back(bar);
    kept_free_.push_back(who.SceneObj::GetNameBox());
  }

  void Add(SceneObj& obj) {
    const Rank rank = RankOf(obj);
    if (auto* character = dynamic_cast<Character*>(&obj); character && rank != Selected)
      character->LiftBoards(0);
    if (const Rect box = obj.GetNameBox(); !box.Empty())
      entries_.push_back({&obj, rank, obj.IsNameCovered(), box});
  }

  const Rect* FindTaken(const Rect& box) const {
    const auto found = std::ranges::find_if(taken_, [&](const Rect& other) { return other.Overlaps(box); });
    return found == taken_.end() ? nullptr : &*found;
  }

  void Lift(Entry& entry) {
    auto& character = static_cast<Character&>(*entry.obj);
    const float low = entry.box.y -= character.GetBoardLift();
    while (const Rect* other = FindTaken(entry.box)) entry.box.y = other->y + other->height + 1;
    character.LiftBoards(entry.box.y - low);
    entry.is_covered = false;
  }

  std::vector<Entry> entries_;
  std::vector<Rect> taken_, kept_free_;
};

}  // namespace

Own<Object> NewSceneNames() { return ::New<SceneNames>(); }
