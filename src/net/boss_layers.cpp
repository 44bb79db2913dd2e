/*
 * Finds bosses, drops and scenes in config tables, and turns respawn times into messages and back.
 * The getters go through First, which tries one spelling after another. ReadBossTimes and
 * WriteBossTimes walk the same form letter by letter and call themselves for what follows a count.
 * Each letter must take as many bytes in one as in the other, or all that comes after it shifts.
 */
#include "net/boss_layers.h"

#include <cmath>
#include <functional>
#include <map>

#include "net/obj_attr.h"

// --- tables ---

static Value First(const Value& row, std::initializer_list<const char*> names) {
  for (const char* name : names)
    if (Value value = row[name]) return value;
  return {};
}

Value BossLayers::GetBosses(const Value& layer) {
  const Value bosses = First(layer, {"bossList", "bossLists", "allBoss"});
  // A null layer stays null, rather than becoming a list with a null boss in it.
  return bosses || !layer ? bosses : Value::List({layer});
}

Value BossLayers::GetDrops(const Value& layer, const Value& boss) {
  for (const Value& of : {boss, layer})
    if (const Value drops =
            First(of, {"showDrop", "showDrops", "ShowDrop", "dropShow", "drops", "showAwards"}))
      return drops;
  return {};
}

int BossLayers::GetMonster(const Value& boss) { return int(First(boss, {"nBossId", "bossId"}).Int()); }

std::vector<int> BossLayers::GetScenes(const Value& layer, const Value& boss) {
  std::vector<int> scenes;
  // A scene list of the layer wins: the boss's own scene counts only without one.
  for (const Value& scene : layer["nSceneList"]) scenes.push_back(int(scene.Int()));
  if (!scenes.empty()) return scenes;
  for (const Value& of : {boss, layer})
    if (const Value scene = First(of, {"nSceneId", "nSecenId", "sceneId"})) return {int(scene.Int())};
  return {};
}

Value BossLayers::GetPlace(const Value& boss) {
  return boss["freshPos"] ? boss["freshPos"] : Value::List({boss["x"], boss["y"]});
}

int64_t BossLayers::GetPoints(const Value& boss) { return First(boss, {"killPower", "needCount"}).Int(); }

std::string BossLayers::GetPointsName(int attr) {
  return attr == OBJ_ATTR::ACTOR_DOMINION_POWER ? "神域体力" : "讨伐点数";
}

// --- messages ---

BossTimes ReadBossTimes(MsgReader& in, const char* form) {
  BossTimes times;
  BossTime now;
  // Reads the rest of the form for one layer or boss. `now` is shared by all calls, so a field
  // read before a count holds for every boss under it. With "#*pt", the values 1, 2, 5, 0, 6, 30
  // are one layer with two bosses: number 5 is alive and number 6 respawns in 30 seconds.
  std::function<void(const char*)> read = [&](const char* at) {
    for (; *at; ++at) switch (*at) {
        case '#':
          for (int layer = 1, count = in.UChar(); layer <= count; ++layer) now.layer = layer, read(at + 1);
          return;
        case '*':
          // Noted before the count is read, so that a layer with 0 bosses is known too.
          times.layers.insert(now.layer);
          for (int boss = 1, count = in.UChar(); boss <= count; ++boss) now.boss = boss, read(at + 1);
          return;
        case '?':
          if (!in.Left()) return;
          break;
        case 'z': times.zone = in.UChar(); break;
        case 'L': now.layer = in.UChar(); break;
        case 'p': now.boss = in.UChar(); break;
        case 'P': now.boss = in.UShort(); break;
        case 'm': now.monster = in.UShort(), now.boss = 0; break;
        case 't': now.left = in.Int(); break;
        case 's': now.is_dead = in.UChar() != 1; break;
        case 'f': now.flag = in.UChar() == 1, times.has_flags = true; break;
        case 'c': now.can_revive = in.UChar() == 1; break;
        // Skips the byte of `i` or `_`; the position counted by `*` stays.
        default: in.UChar();
      }
    times.layers.insert(now.layer);
    times.bosses.push_back(now);
  };
  read(form);
  return times;
}

void WriteBossTimes(Body& out, const BossTimes& times, const char* form) {
  const std::vector<BossTime>& bosses = times.bosses;
  // Without bosses, a form that has no count still writes a full message from the defaults: layer
  // 1, boss 1, alive.
  const BossTime first = bosses.empty() ? BossTime() : bosses[0];
  for (const char* at = form; *at; ++at) switch (*at) {
      case '#': {
        std::map<int, BossTimes> layers;
        // The map puts the layers in order of their numbers, but `#` sends only how many there
        // are. Without an `L` they must run from 1 with no gap: layers 1 and 3 would be read as 1
        // and 2.
        for (const BossTime& boss : bosses) layers[boss.layer].bosses.push_back(boss);
        out.Add(UChar(layers.size()));
        for (const auto& [layer, of] : layers) WriteBossTimes(out, of, at + 1);
        return;
      }
      case '*':
        out.Add(UChar(bosses.size()));
        // Each boss goes alone into the nested call, where it is `first`. The zone isn't handed
        // on, so `z` belongs before any count.
        for (const BossTime& boss : bosses) WriteBossTimes(out, {.bosses = {boss}}, at + 1);
        return;
      case '?': break;
      case 'z': out.Add(UChar(times.zone)); break;
      case 'L': out.Add(UChar(first.layer)); break;
      case 'i':
      case 'p': out.Add(UChar(first.boss)); break;
      case 'P': out.Add(UShort(first.boss)); break;
      case 'm': out.Add(UShort(first.monster)); break;
      // Rounded up: 0.2 seconds go out as 1, since 0 would mean that the boss is alive.
      case 't': out.Add(Int(int(std::ceil(std::max(first.left, 0.))))); break;
      case 's': out.Add(UChar(first.left <= 0)); break;
      case 'f': out.Add(UChar(first.flag)); break;
      case 'c': out.Add(UChar(first.can_revive)); break;
      default: out.Add(UChar(0));
    }
}
