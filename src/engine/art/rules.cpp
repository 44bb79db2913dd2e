// Chooses the painter by the picture's name. The first matching rule counts, so exact names come first, then
// parts of names, then folders. A pattern without a slash is compared with the file name only.
#include "engine/art/painters.h"
#include "engine/art/shapes.h"

namespace Painters {

namespace {

constexpr const char* kGoods = "剑甲盔靴戒链镯带符玉珠丹石卷令旗印羽";
// The same for skills. Both rules that use it, is/skill and the one with *skill*, pair it with
// SkillShape and 64 by 64.
constexpr const char* kSkills = "斩焰雷盾冰风影破御灵镇封";
// The same for menus, paired with MenuShape. The rule othereff_53_* has the same painter, size and
// kind, but names 靴 alone, so it counts as certain.
constexpr const char* kMenus = "角包锻技宠坐翼会友市榜福活寻";
// The lists that leave the choice open. A new list of this sort must be added here too, or
// pictures under its rules would pass as certain.
constexpr std::string_view kAnything[] = {kGoods, kSkills, kMenus};

const Rule kRules[] = {
    // Kinds for words.txt, in which features describe their pictures. The names of the other rules can be
    // used there, too.
    {"is/item", PaintIcon, {64, 64}, 0, kGoods},
    {"is/view", PaintView, {800, 450}, 1},
    {"is/words", PaintWords, {0, 30}, Words},
    {"is/title", PaintWords, {0, 40}, Title},
    {"is/digits", PaintWords, {0, 34}, GoldDigits, "#"},
    {"is/green_digits", PaintWords, {0, 34}, GreenDigits, "#"},
    {"is/red_digits", PaintWords, {0, 34}, RedDigits, "#"},
    {"is/round", PaintRoundButton, {58, 58}, MenuShape, kMenus},
    {"is/skill", PaintRoundButton, {64, 64}, SkillShape, kSkills},
    {"is/label", PaintLabel, {24, 56}, 4},
    {"is/person", PaintHead, {84, 84}, Role},
    {"is/monster", PaintHead, {84, 84}, Monster},
    {"is/creature", PaintPerson, {214, 322}, Monster},  // the whole body
    {"is/stage", PaintStage, {306, 420}},
    {"is/card", PaintGround, {420, 120}, Card},
    {"is/man", PaintHead, {84, 84}, Man},
    {"is/woman", PaintHead, {84, 84}, Woman},
    {"is/strip", PaintGround, {300, 36}, Strip},
    {"is/halo", PaintEffect, {100, 100}, Breath},  // around a cell, in the colour of its quality

    // The loader and the login.
    {"login/*bg*", PaintView, {1382, 768}, 0},
    {"login/orn_#", PaintBullet, {10, 10}, GoldStar},
    {"login/jz_progress_di", PaintBar, {884, 24}, BarGround},
    {"login/jz_progress_yellow", PaintBar, {880, 16}, GoldBar},
    {"login/loading", PaintBar, {884, 24}, BarGround},
    {"login/loading_progress", PaintBar, {880, 20}, GoldBar},

    // The scene.
    {"scene/#/small", PaintSmallMap, {700, 480}},
    {"role/*/big_*|effect_ui/rolecreate/*", PaintHero, {252, 370}, HeroBody},
    {"wuqi/*/big_*", PaintHero, {252, 370}, HeroWeapon},
    {"chibang/*/big_*", PaintHero, {252, 370}, HeroWings},
    {"stage/moon*", PaintStagePart, {480, 480}, StageMoon},
    {"stage/dais*", PaintStagePart, {250, 90}, StageDais},
    {"role/*|phantom/*", PaintPerson, {96, 140}, Role},
    {"monster/*/big_*", PaintPerson, {214, 322}, Monster},
    {"monster/*", PaintPerson, {100, 146}, Monster},
    {"npc/#/*", PaintPerson, {96, 140}, Npc},
    {"npc/#", PaintSpeaker, {150, 190}},
    {"wuqi/*", PaintWeapon, {96, 140}},
    {"chibang/*", PaintWings, {96, 140}},
    {"horse/190#/*", PaintIcon, {78, 78}, 0, "剑"},  // a flying sword, on which its master stands
    {"horse_190#_*", PaintIcon, {200, 200}, 0, "剑"},
    {"horse/*|truck/*", PaintHorse, {110, 150}},
    {"effect_ui/horse/*", PaintHero, {252, 370}, HeroMount},
    {"effect_ui/pet/*", PaintHero, {252, 370}, HeroPet},
    {"effect_ui/ringwraith/*", PaintHero, {252, 370}, HeroSpirit},
    {"effect_ui/skill/*", PaintShow, {252, 370}},
    {"effect_ui/monster/*", PaintPerson, {214, 322}, Monster},
    {"other/shadow|shadow/*", PaintGroundShadow, {66, 26}},
    {"other/shadow_boss", PaintGroundShadow, {250, 104}, Monster},
    {"fazhen/*|hoop/*|*_area_*", PaintEffect, {180, 120}, Circle},

    {"effect_ui/godweapon/*", PaintIcon, {180, 180}, 0, "剑刀杖"},
    {"effect_ui/defendring/*|effect_ui/swornring/*", PaintIcon, {150, 150}, 0, "戒"},
    {"effect_ui/swornflower/*", PaintIcon, {44, 44}, 0, "花"},
    {"effect_ui/*ring/*", PaintIcon, {180, 180}, 0, "戒"},
    {"vip/c_chzh_icon#", PaintIcon, {72, 72}, 0, "钻"},
    {"super_vip/code_*|appkey_code_*", PaintCode, {180, 180}},

    // Equipment that moves on its cell.
    {"sworn_10_*", PaintIcon, {120, 120}, 0, "戒"},
    {"effect_ui/sworn/*", PaintIcon, {60, 60}, 0, "佩"},
    {"effect_ui/samsara/*", PaintIcon, {60, 60}, 0, "轮"},
    {"effect_ui/dragon/*", PaintIcon, {60, 60}, 0, "龙"},
    {"effect_ui/goldenequip/*", PaintIcon, {60, 60}, 0, "金"},
    {"effect_ui/supreme_icon/*", PaintIcon, {60, 60}, 0, "尊"},

    // Effects that code plays by their numbers.
    {"title_79_*", PaintEffect, {360, 44}, Twinkle},  // below the tips of usual equipment
    {"effect_ui/title/*", PaintWords, {160, 44}, Title},
    {"effect_ui/officetitle/*", PaintWords, {120, 40}, Title, "官职"},
    {"effect_ui/50/*|effect_ui_50_*", PaintEffect, {180, 120}, Circle},  // below things that appear
    {"effect_ui/990*", PaintEffect, {90, 40}, Flare},
    {"effect_ui/911*", PaintEffect, {36, 36}, Burst},  // on a star in a text
    {"effect_ui/flamering/*", PaintEffect, {160, 160}, Blaze},
    {"othereff_106_*", PaintEffect, {160, 160}, Blaze},
    {"effect_ui/face/*", PaintFace, {50, 50}},
    {"othereff_1_*", PaintEffect, {80, 90}, Guide},
    {"othereff_6_*", PaintWords, {0, 44}, GoldDigits, "?"},  // quest marks over NPCs
    {"othereff_7_*", PaintWords, {0, 44}, GoldDigits, "!"},
    {"othereff_8_*", PaintWords, {0, 44}, WhiteDigits, "?"},
    {"othereff_9_*|othereff_10_*|othereff_22_*", PaintWords, {0, 40}, Title},
    {"othereff_15_*", PaintWords, {0, 72}, Title},
    {"othereff_40_*|othereff_69_*|othereff_80_*|othereff_117_*|othereff_233_*|othereff_234_*|itemcell_*",
     PaintEffect,
     {96, 96},
     Breath},
    {"othereff_96_*", PaintEffect, {100, 54}, Breath},                  // a small button
    {"othereff_120_*|othereff_121_*", PaintEffect, {180, 70}, Breath},  // a large one
    {"othereff_82_*", PaintEffect, {138, 56}, Breath},
    {"othereff_88_*|othereff_235_*", PaintEffect, {72, 72}, Twinkle},
    {"othereff_14_*", PaintEffect, {230, 50}, Twinkle},  // over the combat power
    {"othereff_62_*", PaintEffect, {180, 16}, Twinkle},  // within a bar
    {"othereff_64_*|othereff_65_*|othereff_81_*|othereff_127_*", PaintEffect, {120, 30}, Twinkle},
    {"othereff_44_*|othereff_45_*|othereff_453_*", PaintEffect, {400, 116}, Twinkle},
    {"othereff_258_*", PaintEffect, {560, 460}, Twinkle},            // the night sky
    {"othereff_63_*|othereff_249_*", PaintEffect, {36, 26}, Flare},  // the bright end of a bar
    {"othereff_255_*", PaintEffect, {480, 44}, Breath},              // around a full one
    {"othereff_116_*", PaintEffect, {430, 430}, Circle},
    {"othereff_246_*", PaintEffect, {300, 300}, Circle},
    {"othereff_92_*|othereff_93_*|othereff_212_*|othereff_415_*", PaintEffect, {260, 180}, Twinkle},
    {"othereff_247_*", PaintEffect, {260, 180}, Twinkle},  // around the skill of the sword formation
    {"othereff_94_*", PaintEffect, {200, 24}, Flare},      // the surface of the liquid in a bottle
    {"othereff_140_*", PaintEffect, {350, 130}, Circle},   // on the ground
    {"othereff_23#_*", PaintEffect, {380, 380}, Circle},   // behind feathers, a colour for each kind
    {"othereff_196_*", PaintEffect, {176, 66}, Breath},    // around a whole button
    {"itemtip_*", PaintEffect, {416, 480}, Breath},
    {"othereff_3_*|othereff_4_*", PaintEffect, {120, 66}, Chosen},
    {"othereff_2_*|othereff_47_*|othereff_73_*|othereff_122_*", PaintEffect, {110, 60}, Ring},
    {"effect_ui/drop/*", PaintDropLight, {90, 400}},
    {"othereff_53_*", PaintRoundButton, {58, 58}, MenuShape, "靴"},  // teleports to the quest's target
    {"othereff_5_*", PaintSkill, {180, 180}, LevelUp},
    {"othereff_13_*|othereff_119_*|othereff_259_*", PaintSkill, {96, 96}, Hit},
    {"effect_147_*|effect_149_*", PaintEffect, {540, 540}, Stream},
    {"effect_1010#_*", PaintSkill, {170, 170}, Slash},
    {"effect_1011#_*", PaintSkill, {170, 170}, Moon},
    {"effect_1012#_*", PaintSkill, {170, 170}, FireSlash},
    {"effect_148_*|effect_203_*", PaintSkill, {170, 170}, Fire},
    {"effect_201_*|effect_402_*|effect_403_*", PaintSkill, {170, 170}, Thunder},
    {"effect_202_*|effect_303_*", PaintSkill, {170, 170}, Bell},
    {"effect_204_*|effect_306_*|effect_401_*", PaintSkill, {210, 210}, Whirl},
    {"effect_205_*", PaintSkill, {180, 180}, Ice},
    {"effect_206_*", PaintSkill, {170, 170}, Cast},
    {"effect_301_*", PaintSkill, {170, 170}, CastGreen},
    {"effect_302_*", PaintSkill, {180, 180}, Summon},
    {"effect_304_*", PaintSkill, {170, 170}, Heal},
    {"effect_305_*", PaintSkill, {170, 170}, Poison},
    {"effect_307_*", PaintSkill, {70, 70}, Charm},
    {"othereff_501_*", PaintSkill, {150, 150}, Embers},
    {"effect/*|effect_ui/*|decoration/*|other/fire", PaintEffect, {160, 160}, Burst},

    // Items.
    {"ty_cauldron", PaintCauldron, {280, 160}},
    {"ty_anvil", PaintAnvil, {280, 160}},
    {"ty_star_#", PaintStar, {36, 36}, StarByNumber},
    {"ty_djk_suo", PaintSign, {18, 18}, Lock},
    {"ty_new|item_job_#|sz_label_txt3|sz_label_chsh|tm_txt_tm|athletics_tag|tt_bq_txt|fb_txt_#",
     PaintWords,
     {18, 18},
     Words},
    {"ty_djk_wz|ty_txt_jie_#", PaintWords, {0, 16}, CellDigits, "#"},
    {"common_num2/syhs_*|common_num2/zzsz_*", PaintWords, {0, 16}, WhiteDigits, "#"},
    {"ys_label_#", PaintLabel, {24, 56}, 5, "元#"},
    {"xm_wz2_#", PaintLabel, {24, 56}, 3, "魔#"},
    {"slot/*", PaintCell, {80, 80}, SlotCell},
    {"piece/done/*", PaintPiece, {58, 38}, PieceDone},
    {"piece/next/*", PaintPiece, {58, 38}, PieceNext},
    {"piece/lack/*", PaintPiece, {58, 38}, PieceLack},
    {"*cell_quality_#", PaintCell, {80, 80}, CellByNumber},
    {"ty_dk1_tips*", PaintTipHead, {400, 180}},
    {"ty_tip_#", PaintGround, {416, 500}, ItemTip},
    {"item_pack#/*", PaintIcon, {64, 64}, 0, kGoods},
    {"equipbg/*", PaintCell, {80, 80}, PlainCell, kGoods},
    {"*frame_icon*|*icon_frame*|*_frame_skill", PaintCell, {80, 80}, PlainCell},
    {"*circle_icon*|*frame_circle*|*_circle|*btn_di*", PaintRoundButton, {70, 70}},
    {"*icon_mini_jbs|*icon_mini_byb", PaintCoin, {26, 26}, Silver},
    {"*icon_mini_yb", PaintCoin, {26, 26}, Ingot},
    {"*icon_mini_lz|*icon2_zsh", PaintCoin, {26, 26}, Diamond},
    {"*icon_mini_slz", PaintCoin, {26, 26}, BoundDiamond},
    {"*hzgj_tb_hz|*token_icon*", PaintCoin, {26, 26}, RedDiamond},
    {"*icon_mini_exp|*_gd2", PaintCoin, {26, 26}, Experience, "经"},
    {"*icon_mini_wu", PaintCoin, {26, 26}, Experience, "武"},
    {"*icon_mini_*|*zjm_icon2*|*_mini", PaintCoin, {26, 26}, Gold},
    {"*star_half", PaintStar, {30, 30}, HalfStar},
    {"*star_slot|*star_void|*star_empty|*_lv_di", PaintStar, {30, 30}, NoStar},
    {"*star_#|*mh_lv_#|*zl_lv_#", PaintStar, {18, 18}, StarByNumber},
    {"*star*", PaintStar, {30, 30}, GoldStar},
    {"*mark_yi*|*stamp*|*done_txt|*_yjsh", PaintStamp, {120, 60}},

    // Marks and signs.
    {"*remind_flag|*red_dot*", PaintDot, {18, 18}},
    {"*spot_grey|*point_normal|*dian_normal|*_fy_normal", PaintBullet, {14, 14}, NoStar},
    {"*spot*|*point*|*_hw3|*_dian|*_fy_select", PaintBullet, {14, 14}, GoldStar},
    {"*close*|*guanbi*", PaintClose, {46, 46}},
    {"*ty_rules", PaintRules, {80, 36}},
    {"*joystick_bg*|*joystick_di*", PaintStick, {190, 190}},
    {"*joystick*", PaintBall, {74, 74}},
    {"*_xuank1_3|*gou*|*hook*|*tick*", PaintTick, {26, 26}},
    {"*_xuank1_2|*checkbox*|*check_box*", PaintCheckBox, {26, 26}},
    {"*lock*|*suo*", PaintSign, {26, 26}, Lock},
    {"*btn_jia|*js_add|*_jia|*_plus_btn", PaintSign, {32, 32}, Plus},
    {"*btn_j|*_minus_btn", PaintSign, {32, 32}, Minus},
    {"*_jt1", PaintSign, {22, 22}, Better},
    {"*arrow_up*", PaintSign, {22, 22}, Up},
    {"*tzh_btn5|*pulldown*|*fold*|*arrow_down*", PaintSign, {22, 22}, Fold},
    {"*arrow_l*|*btn_left*", PaintSign, {40, 40}, Left},
    {"*arrow*|*btn_right*|*jiant*", PaintSign, {40, 40}, Right},
    {"*help*", PaintSign, {34, 34}, Help},
    {"*search*", PaintSign, {30, 30}, Search},

    {"*ty_mid", PaintGround, {300, 200}, Shadow},
    {"*frame_input*|*num_frame|*input*|*num_di*", PaintGround, {200, 40}, Panel},

    // Labels before the names in the chat, and buttons in texts.
    {"chat/ll_channel_*|chat/#_mark", PaintLabel, {40, 20}, 3},
    {"chat/chat_title_*", PaintLabel, {46, 20}, 5, "称号#"},
    {"mainui/btn_12", PaintButton, {100, 30}, Blue},

    // Over the heads of people and monsters.
    {"fight/hp_bg", PaintBar, {70, 9}, BarGround},
    {"fight/hp_bar_green", PaintBar, {70, 9}, GreenBar},
    {"fight/hp_bar", PaintBar, {70, 9}, RedBar},
    {"fight/inner_bar", PaintBar, {70, 9}, BlueBar},
    {"zjm_txt_xhtl#", PaintWords, {0, 22}, Words, "消耗体力#"},

    {"*ring_droo_bg", PaintDoor, {146, 204}, 1},
    {"wuhun/side_bg", PaintDoor, {474, 768}},

    // The main interface.
    {"mainui/head_bg", PaintGround, {300, 92}, HeadFrame},
    {"mainui/skill_cools", PaintSkillMark, {74, 74}, Cooling},
    {"mainui/skill_hand", PaintSkillMark, {74, 74}, Hand},
    {"mainui/skill_ready", PaintSkillMark, {74, 74}, Ready},

    // Letters.
    {"*re_connect_bg", PaintMessage, {400, 290}},
    {"mainui/boss*", PaintWords, {0, 72}, Title},
    {"ui_title/*", PaintTitle, {0, 40}, Title},
    {"titleword/*", PaintWords, {0, 40}, Title},
    {"skillname/*", PaintWords, {0, 28}, Words},
    {"attrfly/txt_di", PaintGround, {360, 60}, Strip},
    {"fight/dusk", PaintDusk, {200, 130}},
    {"fight_txt_bg1|fight_txt_bg3", PaintClash, {170, 80}},
    {"scene_word_4|scene_word_5|scene_word_19", PaintSeal, {34, 56}},  // critical, deadly
    // Blows without effect.
    {"scene_word_7|scene_word_8|scene_word_9", PaintWords, {0, 30}, PaleWords},
    {"fight/*_bg*|*txt_bg*|*txt_di*", PaintGround, {160, 36}, Strip},
    {"*item_level_#", PaintWords, {0, 18}, WhiteDigits, "#级"},
    {"*reborn_tag_#", PaintWords, {0, 18}, WhiteDigits, "#转"},
    {"*yuhua_tag#", PaintWords, {0, 18}, WhiteDigits, "羽#"},
    {"vip/vip_#*", PaintWords, {0, 34}, GoldDigits, "V#"},
    {"*fight/*hxzhz_*", PaintWords, {0, 34}, GreenDigits, "#"},
    {"fight/*shz3_*|fight/sl_num#_*", PaintWords, {0, 56}, GoldDigits, "#"},
    {"fight/*shz2_*", PaintWords, {0, 34}, WhiteDigits, "#"},
    {"*label_num*|common_num2/*label_*|common_num2/ty_txt_*", PaintWords, {0, 16}, WhiteDigits, "#"},
    {"fight/*", PaintWords, {0, 34}, RedDigits, "#"},
    {"attrfly/*num*", PaintWords, {0, 24}, GoldDigits, "#"},
    {"common_num*/*|*_num_*|*_num#|*_shz*_*", PaintWords, {0, 34}, GoldDigits, "#"},
    {"common_level/plate_#", PaintGround, {640, 58}, RowOfMetal},
    {"common_level/rank_#", PaintMedal, {44, 44}, 0, "#"},
    {"*rank_#|*phb_list_#|*dice_#", PaintWords, {0, 34}, GoldDigits, "#"},
    {"*label*blue*", PaintLabel, {24, 56}, 2},
    {"*lab*purple*|*label_shen*", PaintLabel, {24, 56}, 3},
    {"*label*red*|*label_supreme*", PaintLabel, {24, 56}, 5},
    {"*_label|*label_*|*_label#|tt_bq_bg|fsxz_jb_js", PaintLabel, {24, 56}, 4},

    // Faces and rounds.
    {"face/*|expression/*", PaintFace, {32, 32}},
    {"head/*|*_head*|*_tx", PaintHead, {84, 84}, Role},
    {"boss_icon/*|npc/*", PaintHead, {84, 84}, Monster},
    {"*a_skill_icon_*|*skill*", PaintRoundButton, {64, 64}, SkillShape, kSkills},
    {"mainui/a_mainbtn_*|mainui/a_*_#|*_icon*|buff/*|*icon_*", PaintRoundButton, {58, 58}, MenuShape, kMenus},

    // Buttons and tabs.
    {"*underline", PaintSeparator, {300, 9}, HeadingLine},
    {"*_line#|*_fg#|*_fgx|*sheng_#", PaintSeparator, {300, 3}},
    {"*btn_select", PaintSelection, {92, 92}},
    {"*btn_107|*nav4_normal", PaintGround, {94, 47}, Row},
    {"*btn_107_select|*nav4_select", PaintGround, {94, 47}, RowChosen},
    {"*toggle_2_select", PaintTab, {146, 66}, InsetTabChosen},
    {"*toggle_2_*", PaintTab, {146, 66}, InsetTab},
    {"*toggle_5_select", PaintTab, {142, 88}, PennantChosen},
    {"*toggle_5_*", PaintTab, {142, 88}, Pennant},
    {"*toggle_6_select", PaintTab, {132, 62}, SideTabChosen},
    {"*toggle_6_*", PaintTab, {132, 62}, SideTab},
    {"*cz_tab_select", PaintTab, {148, 51}, TabChosen},
    {"*cz_tab_*", PaintTab, {148, 51}, Tab},
    {"*nav5_select", PaintTab, {92, 40}, TabChosen},
    {"*nav5_*", PaintTab, {92, 40}, Tab},
    {"*nav2_select", PaintTab, {132, 40}, TabChosen},
    {"*nav2_*", PaintTab, {132, 40}, Tab},
    {"*nav*select*|*tab*select*|*toggle*select*", PaintTab, {132, 50}, TabChosen},
    {"*btn_yq*select*|*select_brown*|*task_light", PaintTab, {132, 50}, TabChosen},
    {"*nav*|*tab_*|*toggle*|*btn_yq*|*normal_brown*|*task_normal", PaintTab, {132, 50}, Tab},
    {"*btn_slide_di|*_pill", PaintGround, {74, 34}, Pill},
    {"*btn_slide_blue", PaintButton, {35, 28}, Blue},
    {"*btn_slide_red", PaintButton, {35, 28}, Off},
    {"*btn_main*", PaintButton, {160, 50}, Main},
    {"*btn*red*|*btn*blue*", PaintButton, {160, 50}, Blue},
    {"*btn*grey*|*btn*gray*|*btn*disable*|*btn*off*", PaintButton, {160, 50}, Off},
    {"*btn*down*|*btn*press*", PaintButton, {160, 50}, Down},
    {"*btn_talk", PaintButton, {76, 30}, Yellow},
    {"common_btn/*|*btn*", PaintButton, {160, 50}, Yellow},

    // Bars.
    {"luck_ball|tm_ball", PaintOrb, {100, 100}},
    {"*slider_bar|*_ball", PaintBall, {34, 34}},
    {"*prog*_di|*hhdq|*jdt2_1|common_bar/prog_#|*bar_bg*", PaintBar, {300, 20}, BarGround},
    {"*prog*red*|hp_*", PaintBar, {300, 20}, RedBar},
    {"*prog*blue*|mp_*", PaintBar, {300, 20}, BlueBar},
    {"*prog*green*|*prgress*", PaintBar, {300, 20}, GreenBar},
    {"*prog_violet*", PaintBar, {300, 20}, VioletBar},
    {"*prog_pale*", PaintBar, {300, 20}, PaleBar},  // the part that was just lost
    {"common_bar/*|*prog*|*loading*", PaintBar, {300, 20}, GoldBar},

    // Grounds.
    {"*row_chosen*|*row_select*", PaintGround, {420, 56}, RowChosen},
    {"*xzhk*|*_select|*selected|*select_*|*xzh*|*_light", PaintSelection, {92, 92}},
    {"*banner*|painting/*|wechat/*", PaintView, {800, 450}, 1},
    {"ty_di_tips|ty_di_tips2", PaintGround, {416, 500}, Tip},
    {"*di_tips#|*bg_112|*title_bg*|*_di_txt*", PaintGround, {300, 36}, Strip},
    {"js_zl_di", PaintGround, {280, 56}, Nothing},  // its number is bright enough
    {"*_zl_di*", PaintGround, {280, 56}, Strip},
    {"*talk*|*yuyin*", PaintGround, {275, 90}, Bubble},
    {"*transparent*|*mask*", PaintGround, {10, 10}, Nothing},
    {"*win_plain", PaintGround, {480, 320}, PlainFrame},
    {"*window*|*win_bg*|*frame*", PaintGround, {1040, 700}, Frame},
    {"*_stage", PaintStage, {306, 420}},
    {"*_sky", PaintSky, {560, 590}},
    {"*_card", PaintGround, {420, 120}, Card},
    {"*row*|*list_bg*|*cell*", PaintGround, {420, 56}, Row},
    {"*panel_cover|ty_panel", PaintGround, {300, 200}, Cover},
    {"common_panel*/*|*_bg*|*bg_*|*_di|*_k|*panel*", PaintGround, {300, 200}, Panel},

    // Other texts, then all other pictures.
    {"word/*|*txt*|*_wz*|*word*|*title*|*name*|*_zl", PaintWords, {0, 30}, Words},
    {"*", PaintWords, {80, 30}, Words},
};

}  // namespace

// Tells whether the pattern covers the whole name, not just a part of it. The loop takes equal
// plain characters off both texts, and a wildcard hands the rest to a new call with a shorter
// pattern, so the recursion ends. For ty_star_# and ty_star_12 the loop removes ty_star_, the #
// takes 12, and the last call compares two empty texts: true. With ty_star_12a an "a" is left
// over: false. Upper and lower case differ.
bool Fits(std::string_view pattern, std::string_view name) {
  while (!pattern.empty() && pattern[0] != '*' && pattern[0] != '#') {
    // The test for an empty name must come first, since name[0] of an empty view is undefined. The
    // name ty_sta fails here against ty_star_#, because it ends too early.
    if (name.empty() || pattern[0] != name[0]) return false;
    pattern.remove_prefix(1);
    name.remove_prefix(1);
  }
  // Without this, login/loading would also take login/loading_progress, which has its own row with
  // another bar. For the same reason a name must not carry a file extension, or the exact patterns
  // would miss it.
  if (pattern.empty()) return name.empty();
  const char wild = pattern[0];
  pattern.remove_prefix(1);
  if (wild == '*') {
    // A star at the end accepts whatever is left, even nothing. This spares trying each length,
    // and it makes the lone star of the last rule fit any name.
    if (pattern.empty()) return true;
    // The star takes 0, 1, 2 and more characters until the rest fits. The bound is <= because it
    // may take the whole name; substr(size) is valid and empty. For *btn_j and ty_btn_j the first
    // three attempts fail and i = 3 succeeds. A further star repeats this within each attempt, so
    // patterns should have few of them.
    for (size_t i = 0; i <= name.size(); ++i)
      if (Fits(pattern, name.substr(i))) return true;
    return false;
  }
  // Unlike the star, a # takes the whole run of digits and never gives one back. A pattern must
  // not have a digit right after it: with #1, the name 21 would leave nothing for the 1.
  size_t digits = 0;
  while (digits < name.size() && name[digits] >= '0' && name[digits] <= '9') ++digits;
  // At least one digit is required. This keeps othereff_23#_* from taking othereff_23_1, where the
  // underscore follows at once, while othereff_231_1 fits. The name othereff_235_1 would fit as
  // well, but an earlier row has that number.
  return digits > 0 && Fits(pattern, name.substr(digits));
}

// Tells whether the picture's subject is still open after the rule was chosen. With are_told, the
// words must contain something that can be drawn; without it, the rule itself must settle the
// subject. In the second case words has no influence and may be empty.
bool IsGuess(const Rule& rule, const std::string& words, bool are_told) {
  // With words given, only PaintIcon can still be a guess, namely when no item word occurs
  // anywhere in them. If 剑 is such a word, 火剑 is no guess. A word known only for another kind of
  // shape doesn't help here.
  if (are_told) return rule.painter == PaintIcon && !FindShape(ItemShape, words);
  // A stamp is a guess by its painter alone, whatever its spare is. For the others the spare
  // decides, compared by its characters and not by its address. So item_pack1/5 is a guess, for
  // its row has kGoods, while sworn_10_1 with its 戒 isn't.
  return rule.painter == PaintStamp || std::ranges::find(kAnything, rule.spare) != std::end(kAnything);
}

// The exceptions are told by painter, not by size or folder: monster/7/big_1 goes to PaintPerson
// and counts as animated, while role/7/big_1 goes to PaintHero and doesn't. Buttons, bars and
// words give true as well, so true says only that the painter isn't one of these two. A new
// painter counts as animated until it is excluded here.
bool IsAnimated(const Rule& rule) { return rule.painter != PaintHero && rule.painter != PaintStagePart; }

// Tries the rows from top to bottom and the patterns of a row from left to right. The result
// refers to the static table, so it stays valid after the call. An empty name is allowed and gets
// the last row, since all the other patterns demand some character.
const Rule& FindRule(const std::string& name) {
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the file is then the whole name.
  // For scene/12/small it is small. A name that ends with a slash has an empty file, which is
  // valid, as substr accepts the position just behind the end.
  const std::string_view whole = name, file = whole.substr(whole.rfind('/') + 1);
  for (const Rule& rule : kRules) {
    for (std::string_view names = rule.names; !names.empty();) {
      // With no | left, find gives npos and substr takes all the rest, which is the last pattern.
      const std::string_view pattern = names.substr(0, names.find('|'));
      if (Fits(pattern, pattern.find('/') == pattern.npos ? file : whole)) return rule;
      // One more than the pattern also removes the | behind it. The last pattern has none, and
      // remove_prefix beyond the end is undefined, hence the minimum. In *prog*red*|hp_* the first
      // round removes 11 characters and the second 4 instead of 5, which leaves names empty and
      // ends the row.
      names.remove_prefix(std::min(pattern.size() + 1, names.size()));
    }
  }
  // The lone star in the last row makes the loop return before this. If a narrower row took its
  // place, names that fit nothing would still get that row.
  return kRules[std::size(kRules) - 1];
}

}  // namespace Painters
