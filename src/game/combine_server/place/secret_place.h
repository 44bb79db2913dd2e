// The carnival's secret places: dungeons with a boss in each layer, to which the role may go a few times a day. They have their page
// in common; each says which bosses there are, and what it takes to fight them.
#pragma once
#include "core/listed.h"
#include "feature.h"

class SecretPlace : public Listed<SecretPlace, BaseProtocol> {
 public:
  struct Config {
    const char *view, *panel;  // its page; what stands at the left in its dungeon
    Name remind;
    std::string faces;  // the pictures of its bosses, which end with the layer
  };
  explicit SecretPlace(Config place) : place(std::move(place)) {}
  void Init() override;
  bool IsIn(const std::string& view) const { return view == place.view || view == place.panel; }
  const std::string& GetFaces() const { return place.faces; }
  int GetBossId() const { return bossId_; }  // to whom the role went last; 0: to nobody
  std::string GetBossName() const;

  virtual Value GetLayers() const = 0;        // {bossId, drops}
  virtual int GetCount(int layer) const = 0;  // challenges that are left
  virtual bool CanEnter(int layer) const { return GetCount(layer) > 0; }
  virtual void Enter(int layer) = 0;  // or says why not
  virtual std::string GetDesc() const = 0;
  virtual std::string GetCountText(int layer) const = 0;
  virtual std::string GetButton(int layer) const;
  virtual double GetLastTime() const = 0;

 protected:
  void OnChange();
  void SetBoss(int layer);
  const Config place;

 private:
  int bossId_ = 0;  // also after a lost link, and when others stand there since midnight
};
