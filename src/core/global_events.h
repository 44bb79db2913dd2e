// The events that no single feature owns. Each line names the values that come with the event.
#pragma once
#include "core/event.h"

namespace AppEventType {
inline const EventId GAME_START_COMPLETE{"AppEventType.GAME_START_COMPLETE"};
inline const EventId ENTER_BACKGROUND{"AppEventType.ENTER_BACKGROUND"};
inline const EventId ENTER_FOREGROUND{"AppEventType.ENTER_FOREGROUND"};
}  // namespace AppEventType

namespace LoginEventType {
inline const EventId GAME_SERVER_CONNECTED{"LoginEventType.GAME_SERVER_CONNECTED"};        // succeeded
inline const EventId GAME_SERVER_DISCONNECTED{"LoginEventType.GAME_SERVER_DISCONNECTED"};  // reason, gave up
inline const EventId RECV_MAIN_ROLE_INFO{"LoginEventType.RECV_MAIN_ROLE_INFO"};
inline const EventId ENTER_GAME_SERVER_SUCC{"LoginEventType.ENTER_GAME_SERVER_SUCC"};
inline const EventId LOADING_COMPLETED{"LoginEventType.LOADING_COMPLETED"};  // the first scene is there
}  // namespace LoginEventType

namespace OtherEventType {
inline const EventId GAME_COND_CHANGE{"OtherEventType.GAME_COND_CHANGE"};  // condition, value
inline const EventId GAME_COND_REFRESH{"OtherEventType.GAME_COND_REFRESH"};
inline const EventId REMIND_CAHANGE{"OtherEventType.REMIND_CAHANGE"};            // reminder, value
inline const EventId REMINDGROUP_CAHANGE{"OtherEventType.REMINDGROUP_CAHANGE"};  // group, sum
inline const EventId PASS_DAY{"OtherEventType.PASS_DAY"};
inline const EventId OPEN_DAY_CHANGE{"OtherEventType.OPEN_DAY_CHANGE"};                      // day
inline const EventId COMBINED_DAY_CHANGE{"OtherEventType.COMBINED_DAY_CHANGE"};              // day
inline const EventId COMBINED_COUNT_CHANGE{"OtherEventType.COMBINED_COUNT_CHANGE"};          // count
inline const EventId CROSS_DAY_CHANGE{"OtherEventType.CROSS_DAY_CHANGE"};                    // day or count
inline const EventId TODAY_CHARGE_GOLD_CHANGE{"OtherEventType.TODAY_CHARGE_GOLD_CHANGE"};    // gold
inline const EventId TODAY_CONSUME_GOLD_CHANGE{"OtherEventType.TODAY_CONSUME_GOLD_CHANGE"};  // gold
inline const EventId TOTAL_CHARGE_DIAMOND_CHANGE{"OtherEventType.TOTAL_CHARGE_DIAMOND_CHANGE"};  // diamonds
inline const EventId MAIN_ROLE_LEVEL_CHANGE{"OtherEventType.MAIN_ROLE_LEVEL_CHANGE"};
inline const EventId MAIN_ROLE_CHANGE_NAME{"OtherEventType.MAIN_ROLE_CHANGE_NAME"};  // {change_name}
inline const EventId MAINUI_SHOW_ADD_LEVEL{"OtherEventType.MAINUI_SHOW_ADD_LEVEL"};  // levels
inline const EventId MAINUI_SHOW_ADD_POWER{"OtherEventType.MAINUI_SHOW_ADD_POWER"};  // power, gain
// Seconds (0 hides it), and a std::shared_ptr<Fn<void()>> for what then.
inline const EventId MAINUI_SHOW_CD{"OtherEventType.MAINUI_SHOW_CD"};
inline const EventId MAINUI_SHOW_MINING{"OtherEventType.MAINUI_SHOW_MINING"};
inline const EventId MAINUI_SHOW_COUNTDOWN{"OtherEventType.MAINUI_SHOW_COUNTDOWN"};  // seconds
inline const EventId MAINUI_SHOW_SPECIAL_ITEM_GET{"OtherEventType.MAINUI_SHOW_SPECIAL_ITEM_GET"};  // item
inline const EventId MAINUI_FUNCMENU_SWITCH{"OtherEventType.MAINUI_FUNCMENU_SWITCH"};  // open
inline const EventId CHANGE_TOP_ICON_STATE{"OtherEventType.CHANGE_TOP_ICON_STATE"};    // open
inline const EventId SHOW_BUFF_LIST_AND_TIP{"OtherEventType.SHOW_BUFF_LIST_AND_TIP"};  // buff
inline const EventId SHOW_CONNECT_SKILL_GUIDE{"OtherEventType.SHOW_CONNECT_SKILL_GUIDE"};  // false hides it
inline const EventId INIT_SKILL_LIST{"OtherEventType.INIT_SKILL_LIST"};
inline const EventId GUAJI_TYPE_CHANGE{"OtherEventType.GUAJI_TYPE_CHANGE"};                // mode
inline const EventId COMMON_LINK_CLICK{"OtherEventType.COMMON_LINK_CLICK"};  // fields of the mark
}  // namespace OtherEventType

namespace MainUIEventType {
inline const EventId UPDATE_LEFT_STATE{"MainUIEventType.UPDATE_LEFT_STATE"};
inline const EventId CHAT_CHANGE{"MainUIEventType.CHAT_CHANGE"};
inline const EventId CHAT_REMIND_CHANGE{"MainUIEventType.CHAT_REMIND_CHANGE"};  // channel or tab, on
}  // namespace MainUIEventType

namespace SceneEventType {
inline const EventId SCENE_LOADING_STATE_ENTER{"SceneEventType.SCENE_LOADING_STATE_ENTER"};
inline const EventId SCENE_LOADING_STATE_QUIT{"SceneEventType.SCENE_LOADING_STATE_QUIT"};
inline const EventId SCENE_CHANGE_COMPLETE{"SceneEventType.SCENE_CHANGE_COMPLETE"};  // old type, new type
inline const EventId SCENE_HAS_FPS_SHIELD{"SceneEventType.SCENE_HAS_FPS_SHIELD"};    // somebody is hidden
inline const EventId SCENE_FPS_SHIELD{"SceneEventType.SCENE_FPS_SHIELD"};            // on
}  // namespace SceneEventType

namespace ObjectEventType {
inline const EventId OBJ_CREATE{"ObjectEventType.OBJ_CREATE"};            // object
inline const EventId OBJ_DELETE{"ObjectEventType.OBJ_DELETE"};            // object
inline const EventId OBJ_DEAD{"ObjectEventType.OBJ_DEAD"};                // character
inline const EventId OBJ_ATTR_CHANGE{"ObjectEventType.OBJ_ATTR_CHANGE"};  // object, key, value, role id
inline const EventId OBJ_BUFF_CHANGE{"ObjectEventType.OBJ_BUFF_CHANGE"};  // character
inline const EventId BE_SELECT{"ObjectEventType.BE_SELECT"};  // object, origin; nothing and "select": none
inline const EventId MAIN_ROLE_POS_CHANGE{"ObjectEventType.MAIN_ROLE_POS_CHANGE"};  // tile x, tile y
inline const EventId MAIN_ROLE_MOVE_START{"ObjectEventType.MAIN_ROLE_MOVE_START"};
inline const EventId MAIN_ROLE_MOVE_END{"ObjectEventType.MAIN_ROLE_MOVE_END"};
inline const EventId MAIN_ROLE_BE_ATTACK{"ObjectEventType.MAIN_ROLE_BE_ATTACK"};
inline const EventId MAIN_ROLE_USE_SKILL{"ObjectEventType.MAIN_ROLE_USE_SKILL"};  // skill; 0: a plain attack
inline const EventId MAIN_ROLE_DEAD{"ObjectEventType.MAIN_ROLE_DEAD"};            // role
inline const EventId MAIN_ROLE_REALIVE{"ObjectEventType.MAIN_ROLE_REALIVE"};
}  // namespace ObjectEventType

namespace LayerEventType {                                                   // what no widget took
inline const EventId TOUCH_BEGAN{"LayerEventType.TOUCH_BEGAN"};              // touch
inline const EventId TOUCH_MOVED{"LayerEventType.TOUCH_MOVED"};              // touch
inline const EventId TOUCH_ENDED{"LayerEventType.TOUCH_ENDED"};              // touch
inline const EventId TOUCH_CANCELLED{"LayerEventType.TOUCH_CANCELLED"};      // touch
inline const EventId MOUSE_MOVED{"LayerEventType.MOUSE_MOVED"};              // mouse
inline const EventId MOUSE_RIGHT_DOWN{"LayerEventType.MOUSE_RIGHT_DOWN"};    // mouse
inline const EventId MOUSE_RIGHT_UP{"LayerEventType.MOUSE_RIGHT_UP"};        // mouse
inline const EventId KEYBOARD_RELEASED{"LayerEventType.KEYBOARD_RELEASED"};  // key, kind; presses too
inline const EventId ACCELEROMETER{"LayerEventType.ACCELEROMETER"};          // x, y, z
}  // namespace LayerEventType

namespace SettingEventType {
inline const EventId SYSTEM_SETTING_CHANGE{"SettingEventType.SYSTEM_SETTING_CHANGE"};  // setting, on
inline const EventId GUAJI_SETTING_CHANGE{"SettingEventType.GUAJI_SETTING_CHANGE"};    // setting, on
inline const EventId AUTO_SKILL_CHANGE{"SettingEventType.AUTO_SKILL_CHANGE"};          // skill index, on
inline const EventId SKILL_BAR_CHANGE{"SettingEventType.SKILL_BAR_CHANGE"};
inline const EventId SKILL_CONNECT_ORDER{"SettingEventType.SKILL_CONNECT_ORDER"};
inline const EventId SKILL_CONNECT_CD{"SettingEventType.SKILL_CONNECT_CD"};
inline const EventId MEDICINE_BAR_CHANGE{"SettingEventType.MEDICINE_BAR_CHANGE"};
}  // namespace SettingEventType

namespace KnapsackEventType {
inline const EventId KNAPSACK_LECK_ITEM{"KnapsackEventType.KNAPSACK_LECK_ITEM"};  // virtual item
}  // namespace KnapsackEventType
