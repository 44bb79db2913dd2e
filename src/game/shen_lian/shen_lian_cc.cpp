#include "game/shen_lian/shen_lian_cc.h"

#include "game/browse/api.h"
#include "game/mount/api.h"
#include "game/popup/api.h"
#include "game/shen_lian/api.h"
#include "game/supreme/api.h"
#include "ui/cost/cost.h"

void ShenLianBaseCC::RegisterAllProtocols() {
  sys_id = line.sys;
  RegisterProtocol(32, ON(OnInfo));
  RegisterProtocol(33, [](MsgReader& in) { in.Char(), in.Char(); });  // positions open with the slot's level
  RegisterProtocol(34, [this](MsgReader& in) {
    Pos& pos = Read(in);
    const int level = in.Char();
    if (std::exchange(pos.lv, level) != level) PlayEffectOnceNew(33);
    pos.exp = in.Short();
    Tell();
  });
  RegisterProtocol(35, [this](MsgReader& in) {
    Pos& pos = Read(in);
    Candidate found;
    found.lv = in.Char();
    found.index = in.Char();
    found.crit = in.Char();
    found.add = true;
    pos.found.push_back(found);
    if (found.crit == 2) PlayEffectOnceNew(13);
    Tell();
  });
  RegisterProtocol(36, [this](MsgReader& in) {
    Pos& pos = Read(in);
    pos.attr.lv = in.Char();
    pos.attr.index = in.Char();
    Tell();
  });
  RegisterProtocol(37, [this](MsgReader& in) {
    Pos& pos = Read(in);
    const int index = in.Char();
    if (index >= 1 && index <= int(pos.found.size())) pos.found.erase(pos.found.begin() + index - 1);
    Tell();
  });
  RegisterProtocol(38, [this](MsgReader& in) {
    Read(in).found.clear();
    Tell();
  });
  RegisterProtocol(40, ON(OnOther));
}

void ShenLianBaseCC::Init() {
  BaseProtocol::Init();
  RegistRemind(
      line.remind, line.page,
      [this] { return std::ranges::any_of(GetShowList(), [this](int slot) { return CanRefine(slot); }); },
      line.cond);
  Bind(BrowseApi::EventBrowse, [this](int64_t role_id, int server_id) {
    otherList = {};
    if (!line.money && !GameCondMgr::Instance->GetValue("CondId576")) return;
    SendProto(line.requests + 5, UInt(role_id), Short(server_id));
  });
}

// --- what the server says ---

ShenLianBaseCC::Pos& ShenLianBaseCC::Read(MsgReader& in) {
  slot_ = in.Char();
  pos_ = in.Char();
  return list.At(slot_).At(pos_);
}

void ShenLianBaseCC::Tell() {
  due_.End();
  Check();
  for (const char* view : {line.window, line.page}) FlushOpenByDef(view, 0, "result");
}

void ShenLianBaseCC::Check() { DoRemindDelayTime(line.remind); }

void ShenLianBaseCC::OnInfo(MsgReader& in) {
  list = {};
  const int slots = in.UChar();
  for (int slot = 1; slot <= slots; ++slot) {
    const int positions = in.UChar();
    for (int place = 1; place <= positions; ++place) {
      Pos& pos = list.At(slot).At(place);
      pos.lv = in.Char();
      pos.exp = in.Short();
      pos.attr.lv = in.Char();
      pos.attr.index = in.Char();
      for (int count = in.Char(); count > 0; --count) {
        Candidate& found = pos.found.emplace_back();
        found.lv = in.Char();
        found.index = in.Char();
      }
    }
  }
  Tell();
}

void ShenLianBaseCC::OnOther(MsgReader& in) {
  const int64_t role_id = in.UInt();
  List<List<Attr>> other;
  const int slots = in.UChar();
  for (int slot = 1; slot <= slots; ++slot) {
    const int positions = in.UChar();
    for (int pos = 1; pos <= positions; ++pos) {
      const int level = in.UChar();
      other.At(slot).Set(pos, {level, in.UChar()});
    }
  }
  if (role_id != BrowseApi::GetAttr(OBJ_ATTR::ENTITY_ID)) return;
  otherList = other;
  FlushOpenByDef("Browse#Mount");
}

void ShenLianBaseCC::OnSeen(int slot, int pos) {
  for (Candidate& found : list.At(slot).At(pos).found) found.add = false;
}

// --- what there is to refine ---

std::vector<int> ShenLianBaseCC::GetShowList() const {
  std::vector<int> slots;
  for (int slot = 1; slot <= line.slots; ++slot)
    if (GetSlotLv(slot) >= std::max<int64_t>(line.GetCfg()["nStartLv"].Int(), 1)) slots.push_back(slot);
  return slots;
}

int ShenLianBaseCC::CountSet(int slot) const {
  int count = 0;
  for (int pos = 1; pos <= ShenLianLine::kPositions; ++pos)
    count += IsOpen(slot, pos) && GetPosVo(slot, pos).attr;
  return count;
}

Value ShenLianBaseCC::GetPrice(int slot, int pos) const {
  const Value price = line.GetConsume(GetPosVo(slot, pos).lv);
  if (!line.money || !price) return price;
  constexpr int kMountExp = 22;  // the item with its picture
  return {{"name", L("ShenLian.Money")},
          {"id", kMountExp},
          {"type", tagAwardType::qatMountExp},
          {"have", RoleData::Instance->GetAttr<int64_t>(line.money)},
          {"count", price[1]["count"]}};
}

bool ShenLianBaseCC::CanRefine(int slot, int pos) const {
  const Pos vo = GetPosVo(slot, pos);
  return IsOpen(slot, pos) && line.GetNeedExp(vo.lv) && int(vo.found.size()) < line.GetMaxAttr() &&
         Cost(GetPrice(slot, pos)).IsEnough();
}
bool ShenLianBaseCC::CanRefine(int slot) const {
  for (int pos = 1; pos <= ShenLianLine::kPositions; ++pos)
    if (CanRefine(slot, pos)) return true;
  return false;
}

void ShenLianBaseCC::SendShenLian(int slot, int pos) { Ask(1, slot, pos); }

// --- supreme equipment ---

void ShenLianCC::RegisterAllProtocols() {
  ShenLianBaseCC::RegisterAllProtocols();
  RegisterProtocol(39, [](MsgReader&) { PopupApi::DelayShowSpecial("ShenLian"); });
}

void ShenLianCC::Init() {
  ShenLianBaseCC::Init();
  OnBagChange(ON(Check));
  Bind(SupremeApi::EventEquip, [this] {
    CheckCondType("ShenLianOpen");
    Check();
  });
}

int ShenLianCC::GetSlotLv(int slot) const {
  const ItemPtr piece = SupremeApi::GetSlotData.HasAnswer() ? SupremeApi::GetSlotData(slot) : nullptr;
  return piece ? ItemData::GetItemConfig(piece->item_id)->stype : 0;
}

PROVIDE(ShenLian::IsShenLianOpen, ShenLianCC::IsShenLianOpen);

// --- mounts ---

void MountShenLianCC::Init() {
  ShenLianBaseCC::Init();
  OnRoleAttr({OBJ_ATTR::ACTOR_MOUNT_EXP, OBJ_ATTR::CREATURE_LEVEL}, ON(Check));
}

int MountShenLianCC::GetSlotLv(int slot) const { return Mount::GetLv(slot); }
