// Configuration that the server sends.
#pragma once
#include <set>

#include "net/common_reader.h"
#include "net/protocol.h"

// --- from the client ---

struct CSItemConfigReq : Cs<65, 1> {
  UChar count;
  std::vector<UShort> item_list;
  void Io(MsgIo& io) override { io.List(count, item_list); }
};

// Body of two requests. SCNpcConfig and SCSceneAreaInfo carry a scene_id as well, so their data
// can be matched to a scene.
struct SceneId {
  Int scene_id;
  void Io(MsgIo& io) { io(scene_id); }
};
struct CSNpcConfigReq : Cs<65, 3, SceneId> {};
struct CSSceneAreaInfoReq : Cs<65, 4, SceneId> {};

// --- from the server ---

struct ItemConfig {
  struct Cond {
    UChar cond;
    Int value;
    void Io(MsgIo& io) { io(cond, value); }
  };
  UShort item_id;
  Str name;
  StrLines desc;
  UInt color;
  UChar type;
  UShort icon, shape;
  UInt dura, useDurDrop;
  UShort dup;
  UChar dealType;
  Int dealPrice;
  UInt time;
  UChar suitId, colGroup;
  Int cdTime, dropBroadcast;
  UChar useType, sellBuyType;
  UShort contri;
  UChar flyType;
  UShort openUi, effectId;
  // Places count from 1. Io empties those whose value isn't positive after reading, so code that
  // walks the list must expect gaps.
  List<BuffAttr> staitcAttrs;  // places without an attribute are empty
  List<Cond> conds;
  // In the message this is one number with a bit for each name, so a name unknown to ITEM_FLAG
  // can't be sent.
  std::set<std::string> flags;  // names from ITEM_FLAG
  UChar batchStatus;
  // The order of the calls in its body, not that of the fields above, fixes the message. A new
  // field must be added there too, at the place where the other side has it.
  void Io(MsgIo& io);
};

struct SCItemConfig : Sc<65, 1> {
  UChar count;
  std::vector<ItemConfig> item_list;
  void Io(MsgIo& io) override { io.List(count, item_list); }
};

struct SCDoorConfig : Sc<65, 2> {
  // The first pair of coordinates belongs to the scene that holds the door, the second to the
  // scene it leads to.
  struct Door {
    UShort x, y;
    Int to_scene_id;
    Str to_scene_name;
    UShort to_x, to_y;
    void Io(MsgIo& io) { io(x, y, to_scene_id, to_scene_name, to_x, to_y); }
  };
  // Each scene has its own count and doors, so the start of the next scene is known only once
  // these doors have been read.
  struct Scene {
    Int scene_id;
    Str scene_name;
    UChar door_count;
    std::vector<Door> door_list;
    void Io(MsgIo& io) {
      io(scene_id, scene_name);
      io.List(door_count, door_list);
    }
  };
  UShort door_scene_count;
  // Keyed by the scene_id inside each entry, so a scene is found directly and the map runs by id,
  // not in the order of the message.
  std::map<int, Scene> door_scene_list;
  void Io(MsgIo& io) override { io.List(door_scene_count, door_scene_list, &Scene::scene_id); }
};

struct SCNpcConfig : Sc<65, 3> {
  struct Npc {
    Int npc_id;
    Str name;
    Int x, y;
    void Io(MsgIo& io) { io(npc_id, name, x, y); }
  };
  // Sent once, ahead of the list; the entries themselves don't say which scene they are in.
  Int scene_id;
  UShort npc_count;
  std::vector<Npc> npc_list;
  void Io(MsgIo& io) override {
    io(scene_id);
    io.List(npc_count, npc_list);
  }
};

struct SCSceneAreaInfo : Sc<65, 4> {
  struct Point {
    UShort x, y;
    void Io(MsgIo& io) { io(x, y); }
  };
  struct Area {
    Str area_name;
    std::vector<Point> point_list;  // its outline
    UShort center_x, center_y;
    // The centre follows the outline, whose length varies, so the points have to be read before
    // it.
    void Io(MsgIo& io) {
      io(area_name);
      io.List<UShort>(point_list);
      io(center_x, center_y);
    }
  };
  Int scene_id;
  UShort area_count;
  std::vector<Area> area_list;
  void Io(MsgIo& io) override {
    io(scene_id);
    io.List(area_count, area_list);
  }
};
