/*
 * Turns questions about other players into requests, and each answer into a BrowsedVo for the
 * callbacks that wait for it. Ask sends a question and queues it; OnInfo takes out the questions
 * that an answer fits and has Read build a player for each. Only the callback of Show stores its
 * player in vo_, from which the getters, the equipment line and the window read. The callbacks
 * that Tell makes hand on a plain Value instead and leave vo_ alone.
 */
#include "game/browse/browse_cc.h"

#include "game/city/api.h"
#include "game/equip/api.h"

using enum OBJ_ATTR::Key;

void BrowseCC::RegisterAllProtocols() { RegisterProtocol(ON(OnInfo)); }

void BrowseCC::Init() {
  BaseProtocol::Init();
  // The line asks through these callbacks whenever it needs a piece, so it follows vo_ and needn't
  // be rebuilt for another player. Slots count from 0 but the names from 1, so slot 0 takes name
  // 1.
  line_ = New<EquipLine>(
      EquipLine::Config{.worn = ON(GetEquip),
                        .glows = ON(HasSuit),
                        .name = [](int slot) { return Language("Role")["EquipName"][slot + 1].Str(); },
                        .page = "Browse#Equip#Base"});
}

// --- questions ---

// Updates all open pages for another player.
static void FlushPages(ViewDef* window) {
  // Starts below the window on purpose: the window's own OnFlush takes a "player" key as a wish to
  // request somebody. A closed page is skipped together with the pages under it.
  for (const auto& page : window->child_group) {
    if (!page->open) continue;
    Feature::FlushOpenByDef(page.get(), 0, "player", {{"flushTime", 0.01}});
    FlushPages(page.get());
  }
}

void BrowseCC::Ask(Question question) {
  CSBrowse request;
  request.role_name = question.name;
  request.role_id = question.role_id;
  request.show_type = question.type;
  request.server_id = question.server_id;
  request.EncodeAndSend();
  // Moved only after the request has taken its fields. Two questions about the same player send
  // two requests, but the first answer settles both.
  questions_.push_back(std::move(question));
}

void BrowseCC::Show(const std::string& name, int64_t role_id, int server_id) {
  Ask({.name = name, .role_id = role_id, .server_id = server_id, .done = [this](const VoPtr& player) {
         // Must come first, as the listeners of the event and the pages read the new player
         // through the getters.
         vo_ = player;
         DispatchEvent(BrowseApi::EventBrowse, vo_->GetAttr(ENTITY_ID), vo_->server_id);
         // An open window stays open and just has its pages updated.
         IsOpenByDef("Browse") ? FlushPages(ViewKey("Browse")) : void(OpenViewByDef("Browse"));
       }});
}

void BrowseCC::BrowsePlayer(const std::string& name, int64_t role_id, int server_id,
                            Fn<void(const Value& player)> done) {
  Ask({.name = name, .role_id = role_id, .server_id = server_id, .done = Tell(std::move(done))});
}

void BrowseCC::BrowseOfficer(const std::string& name, int64_t role_id, Fn<void(const Value& player)> done) {
  // No server is given, so server_id is 0. The type travels as show_type and plays no part in
  // finding the answer's question.
  Ask({.name = name, .role_id = role_id, .done = Tell(std::move(done)), .type = Siege});
}

// Wraps a caller's callback so that it receives copied values under fixed keys rather than the
// shared BrowsedVo. Callers read these keys by name, so a renamed one breaks them.
std::function<void(const BrowseCC::VoPtr& player)> BrowseCC::Tell(Fn<void(const Value& player)> done) {
  return [done = std::move(done)](const VoPtr& player) {
    const BrowsedVo& who = *player;
    done({{"role_id", who.GetAttr(ENTITY_ID)},
          {"name", who.name},
          {"prof", who.GetAttr(ACTOR_PROF)},
          {"sex", who.GetAttr(ACTOR_SEX)},
          {"circle", who.GetAttr(ACTOR_CIRCLE)},
          {"level", who.GetAttr(CREATURE_LEVEL)},
          {"guild_name", who.guild_name},
          {"power", who.GetAttr(ACTOR_BATTLE_POWER)},
          {"model", who.GetAttr(ENTITY_MODEL_ID)},
          {"weapon", who.GetAttr(ACTOR_WEAPON_APPEARANCE)},
          {"wing", who.GetAttr(ACTOR_WING_APPEARANCE)},
          {"circle_look", who.GetAttr(ACTOR_ZHENFA_APPEARANCE)},
          {"hoop", who.GetAttr(ACTOR_HOOP_APPEARANCE)}});
  };
}

void BrowseCC::OnInfo(const SCBrowse& info) {
  // Moves the questions that stay to the front and the answered ones to the end, both in the order
  // they were asked. With questions for id 7, for the name Ann and for id 9, an answer about Ann
  // with id 7 leaves only id 9.
  const auto answered =
      std::stable_partition(questions_.begin(), questions_.end(), [&](const Question& asked) {
        // True for a question that this answer doesn't settle. The name counts only if no id was
        // given.
        return asked.role_id ? asked.role_id != info.role_id : asked.name != info.name;
      });
  const std::vector<Question> done(answered, questions_.end());
  questions_.erase(answered, questions_.end());  // before the calls, as these may add new questions
  for (const Question& question : done) {
    // Each question gets a player of its own, so that setting the server for one can't change the
    // player another callback has kept.
    const VoPtr player = Read(info);
    // The answer doesn't carry a server, so it comes from the question.
    player->server_id = question.server_id;
    question.done(player);
  }
}

BrowseCC::VoPtr BrowseCC::Read(const SCBrowse& info) {
  const auto player = std::make_shared<BrowsedVo>();
  player->entity_type = EntityType::Role;
  player->name = info.name;
  player->guild_name = info.guild_name;
  for (const ObjAttr& attr : info.attr.List()) player->SetAttr(attr.index, attr.value);
  // The id comes outside the attribute table, but Show and Tell look for it among the attributes.
  player->SetAttr(ENTITY_ID, info.role_id);
  player->mount_count = info.mount_count;
  player->special_rings = info.special_rings;
  player->rings = info.rings;
  player->stones = info.stones;

  // A list may be shorter than the number of slots; a level that wasn't sent counts as 0.
  auto level_of = [](const auto& levels, int slot) {
    return size_t(slot) < levels.size() ? int(levels[size_t(slot)]) : 0;
  };
  for (const ItemPtr& worn : info.equip_list) {
    // The message doesn't name the slot of a usual piece, so it follows from the item's type and
    // the hand it is worn on. A piece without a slot is left out below.
    const int slot =
        EquipApi::GetEquipSlotByType(ItemData::GetItemConfig(worn->item_id)->type, worn->hand_pos);
    if (slot < 0) continue;
    // A copy, since the levels are written into it and the same message may be read again for the
    // next question.
    const auto item = std::make_shared<ItemDataWrapper>(*worn);
    item->strengthen_level = level_of(info.strengthen_levels, slot);
    item->killDragon = level_of(info.kill_dragon, slot);
    item->dragonReborn = level_of(info.dragon_reborn, slot);
    player->equip_list[slot] = item;
  }
  for (const SCBrowse::Levels& levels : info.dragon_levels) player->dragon_levels[levels.type] = levels.list;
  for (const SCBrowse::GodEquip& god : info.god_equips) {
    // Only the id, fuse level and attributes are sent for these, so the rest of the item comes
    // from its config.
    const ItemPtr item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(god.item_id));
    item->fuseLv = god.fuse_level;
    for (const auto& attr : god.attrs) item->attr.push_back({.index = attr.index, .star = attr.star});
    player->ancient_list[god.slot] = item;
    player->rocks[god.slot] = god.rocks;
  }
  return player;
}

// --- the player shown in the window ---

ItemPtr BrowseCC::Find(const std::map<int, ItemPtr>& items, int slot) {
  // Null stands for an empty slot; the lookup adds no entry.
  const auto found = items.find(slot);
  return found == items.end() ? nullptr : found->second;
}

// Slots count from 0 but places from 1: slot 3, place 2 reads stones[3].list[1]. Anything out of
// range gives 0, like an empty place.
int BrowseCC::GetStone(int slot, int place) const {
  if (slot < 0 || size_t(slot) >= vo_->stones.size()) return 0;
  const auto& stones = vo_->stones[size_t(slot)].list;
  return place >= 1 && size_t(place) <= stones.size() ? int(stones[size_t(place) - 1].item_id) : 0;
}

// Slots count from 1 here, so slot 1 reads rings[0].
int BrowseCC::GetRing(int slot) const {
  return slot >= 1 && size_t(slot) <= vo_->rings.size() ? int(vo_->rings[size_t(slot) - 1].item_id) : 0;
}
int BrowseCC::GetSpecialRing(int slot) const {
  return slot >= 1 && size_t(slot) <= vo_->special_rings.size() ? int(vo_->special_rings[size_t(slot) - 1])
                                                                : 0;
}

// Looks for the matching piece among the usual equipment, by item id. The partner depends on the
// shown player's sex and base profession, and a partner of 0 means that the item has none.
bool BrowseCC::HasSuit(const ItemPtr& item) const {
  const int partner =
      EquipApi::GetSuitPartnerOf(item, vo_->GetAttr<int>(OBJ_ATTR::ACTOR_SEX),
                                 RoleData::GetRoleBaseProf(vo_->GetAttr<int>(OBJ_ATTR::ACTOR_PROF)));
  return partner && std::ranges::any_of(vo_->equip_list,
                                        [&](const auto& worn) { return worn.second->item_id == partner; });
}

PROVIDE(BrowseApi::Show, BrowseCC::Show);
PROVIDE(BrowseApi::BrowsePlayer, BrowseCC::BrowsePlayer);
PROVIDE(CityHegemony::BrowseOfficer, BrowseCC::BrowseOfficer);
PROVIDE(BrowseApi::GetName, BrowseCC::GetName);
PROVIDE(BrowseApi::GetGuildName, BrowseCC::GetGuildName);
PROVIDE(BrowseApi::GetAttr, BrowseCC::GetAttr);
PROVIDE(BrowseApi::GetServerId, BrowseCC::GetServerId);
PROVIDE(BrowseApi::GetEquip, BrowseCC::GetEquip);
PROVIDE(BrowseApi::GetSlotData, BrowseCC::GetSlotData);
PROVIDE(BrowseApi::GetStone, BrowseCC::GetStone);
PROVIDE(BrowseApi::GetRock, BrowseCC::GetRock);
PROVIDE(BrowseApi::GetZhuLongLv, BrowseCC::GetZhuLongLv);
PROVIDE(BrowseApi::GetRing, BrowseCC::GetRing);
PROVIDE(BrowseApi::GetSpecialRing, BrowseCC::GetSpecialRing);
