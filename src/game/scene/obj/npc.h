// An NPC. A mark over the head shows the state of his quest.
#pragma once
#include "game/scene/obj/character.h"

class Npc : public Character {
 public:
  explicit Npc(std::shared_ptr<NpcVo> vo);

  NpcVo& GetVo() const { return static_cast<NpcVo&>(*vo); }
  int GetNpcId() const { return GetVo().npc_id; }
  void SetTaskState(int state);

  void Update(double, double) override {}
  bool IsRealDead() const override { return false; }
  void OnClick() override {}
  void SetAttr(int key, double value) override;
  void UpdateNameBoard() override;

 protected:
  void LoadInfoFromVo() override;
  void CreateHpBoard() override {}
  void InitAnimation() override {}

 private:
  void UpdateAnimation();
  void FlushTaskState();
  bool has_tag_ = false;  // his job, over the name
};
