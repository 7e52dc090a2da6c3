/*
 * Gives the asset compiler small sources with something wrong in them and checks the problems it
 * returns as texts, which name the file and often the line. The large table drives one loop: for
 * each row the sources are reset, one file is replaced or removed, sheets are added by name, and
 * the result is searched for the row's message. The later tests build sources of their own for
 * what a single file cannot show: waves taken over by other levels, layouts that must pass,
 * translations, and limits tried from both sides.
 */
#include <gmock/gmock.h>

#include "core/Constants.h"
#include "tests/support/SmallSources.h"

namespace {

// One mistake each: a file as somebody might write it, and what the compiler says to it.
constexpr struct {
    // The path within the small sources, which also steers the loop below: a path that begins with
    // "sheets/" is added as a sheet as well. The problem may name another file than this one,
    // because some mistakes come out where a thing is used. Renaming the AI to "gun" in
    // ai/bosses.txt is reported for enemy-ai.csv:2, and a picture='{text}' in kit.xml for
    // shop.xml:2, where the text is "Buy 1".
    const char* file;
    const char* text;
    // A part of the message, searched for as it stands, with the file's name but without its
    // folder. Some parts stop early on purpose: "shapes.svg:2: " leaves the rest of the sentence
    // open, and the one for "planeID" ends before the upper limit. Problems of a table as a whole,
    // such as weights that add to 90, have no line.
    const char* problem;
} kMistakes[] = {
    // Tables
    {"sheets/goods.csv", "id,picture,name\ncoins,things/coin\n",
     "goods.csv:2: the row has 2 fields, the table 3 columns"},
    {"sheets/goods.csv", "id,picture,name\ncoins,things/coin,\"Coins\n",
     "goods.csv:2: a double quote is never closed"},
    {"sheets/goods.csv", "id,name\ncoins,Coins\n",
     "goods.csv: the table has no column \"picture\""},
    {"sheets/goods.csv", "id,picture,name\ncoins,things/coin,a\ncoins,things/coin,b\n",
     "goods.csv:3: there are two of the goods \"coins\""},
    {"sheets/goods.csv", "id,picture,name,wieght\ncoins,things/coin,a,5\n",
     "goods.csv: nobody reads the column \"wieght\""},
    {"sheets/caps.csv", "id,number\nfire,0\n", "caps.csv: the sheet has 1 rows and needs 2"},
    {"sheets/dives.csv", "id,seconds\nswoop,soon\n",
     "dives.csv:2: \"seconds\" is no number: \"soon\""},

    // Backdrops, boxes and sets
    {"battle/backdrops.csv", "map,picture,speed\n2,map/sky.png,1\n", "there is no map 3"},
    {"battle/backdrops.csv", "map,picture,speed\n2,map/sky.png,1\n3,img/square.png,1\n",
     "backdrops.csv:3: there is no file \"img/square.png\""},
    {"battle/backdrops.csv", "map,picture,speed\n2,map/sky.png,1\n3,img/both.png,1\n",
     "backdrops.csv:3: the first layer must roll and be as wide as the screen"},
    {"battle/backdrops.csv", "map,picture,speed,overlap\n2,map/sky.png,1,\n3,map/sky.png,1,10\n",
     "backdrops.csv:3: the picture must be higher than its overlap"},
    {"battle/bullet-boxes.csv", "pictures,width,height\nbolt-*,7,4\n",
     "bullet-boxes.csv:2: there is no picture \"bullets/bolt-*.png\""},
    {"battle/particle-sets.csv", "set,lists\nhit,\n", "the game needs at least two sets"},
    {"battle/particle-sets.csv", "set,lists\nhit,\ncleared,glitter\n",
     "particle-sets.csv:3: there is no particle list \"glitter\""},

    // The level map
    {"level-map.xml", "<levelMap/>", "level-map.xml:1: the map needs its start and four pages"},
    {"level-map.xml", R"(<levelMap><page picture="map/sky.png"/></levelMap>)",
     "level-map.xml:1: the picture must be 480 x 230"},
    {"level-map.xml", R"(<levelMap><page/><page><level at="9 50"/></page></levelMap>)",
     "level-map.xml:1: a page has five levels, and the start has none"},
    {"level-map.xml",
     R"(<levelMap><page/><page><level at="9 50"/><level at="9 40"/></page></levelMap>)",
     "level-map.xml:1: the levels of a page go from the bottom up"},
    {"level-map.xml", R"(<levelMap><page/><page><level at="9 50" bent="5"/></page></levelMap>)",
     "level-map.xml:1: \"level\" has no \"bent\""},
    {"level-map.xml",
     R"(<levelMap><page><sight picture="map/sky.png" at="9 229"/></page></levelMap>)",
     "level-map.xml:1: the next page would cut off the picture's top"},

    // Tutorials
    {"tutorials/a.xml", R"(<tutorials><tutorial number="18"/></tutorials>)",
     "a.xml:1: a tutorial has a number from 0 to 17"},
    {"tutorials/a.xml", R"(<tutorials><tutorial number="7"/><tutorial number="7"/></tutorials>)",
     "a.xml:1: there are two of the tutorial \"7\""},
    {"tutorials/a.xml",
     R"(<tutorials><tutorial number="7"><tap form="shop" control="bt9"/></tutorial></tutorials>)",
     "a.xml:1: there is no control of \"shop\" \"bt9\""},
    {"tutorials/a.xml",
     R"(<tutorials><tutorial number="7"><wait frames="long"/></tutorial></tutorials>)",
     "a.xml:1: \"frames\" cannot be \"long\""},
    {"tutorials/a.xml",
     R"(<tutorials><tutorial number="7"><wait seconds="2"/></tutorial></tutorials>)",
     "a.xml:1: \"wait\" has no \"seconds\""},

    // Names
    {"sheets/goods.csv", "id,picture,name\ncoins,things/gold,Coins\n",
     "goods.csv:2: there is no action of \"things\" \"gold\""},
    {"sheets/goods.csv", "id,picture,name\ncoins,stuff/coin,Coins\n",
     "goods.csv:2: there is no animation \"stuff\""},
    {"sheets/boxes.csv", "prize,money,weight,costs,contents\nsilver,jewels,100,1,coins*5\n",
     "boxes.csv:2: there is no goods \"silver\""},
    {"sheets/boxes.csv", "prize,money,weight,costs,contents\ncoins,silver,100,1,coins*5\n",
     "boxes.csv:2: \"money\" knows no \"silver\": \"silver\""},
    {"sheets/boxes.csv", "prize,money,weight,costs,contents\ncoins,coins,100,1,silver*5\n",
     "boxes.csv:2: there is no goods \"silver\""},
    {"sheets/boxes.csv",
     "prize,money,weight,costs,contents\ncoins,coins,100,1,coins*5 | | coins*2\n",
     "boxes.csv:2: a group of links is empty"},

    {"sheets/boxes.csv", "prize,money,weight,costs,contents\ncoins,coins,100,1,coins*40000\n",
     "boxes.csv:2: the link \"coins*40000\" has no numbers up to 32767"},

    // Numbers that must fit together
    {"sheets/boxes.csv", "prize,money,weight,costs,contents\ncoins,coins,90,1,coins*5\n",
     "boxes.csv: \"weight\" adds to 90 instead of 100"},
    {"sheets/boxes.csv", "prize,money,weight,costs,contents\ncoins,coins,100,,coins*5\n",
     "boxes.csv:2: \"costs\" is empty"},
    {"sheets/endless.csv", "until,waves\n5,pair\n5,pair\n",
     "endless.csv:3: \"until\" must be greater than in the row before"},
    {"sheets/achievements.csv", "text\nPass many levels\n",
     "achievements.csv:2: \"text\" must have exactly one %d"},
    {"sheets/achievements.csv", "target 1\n0\n",
     "achievements.csv:2: \"target 1\" must be above 0"},
    {"sheets/achievements.csv", "jewels\n-2\n", "achievements.csv:2: \"jewels\" must be above 0"},
    {"sheets/achievements.csv", "target 1,target 2\n5,5\n",
     "achievements.csv:2: \"target 2\" must be greater than the one before"},
    {"sheets/achievements.csv", "target 6\n261\n",
     "achievements.csv:2: \"target 6\" can never be reached: 260 is the most"},
    {"sheets/achievements.csv", "number\n0\n2\n",
     "achievements.csv:3: \"2\" stands in the place of \"1\""},
    {"sheets/wingmen.csv", "id\nwingman-1\nwingman-0\n",
     "wingmen.csv:2: \"wingman-1\" stands in the place of \"wingman-0\""},
    {"sheets/planes.csv", "id\nplane-0\nplane-2\n",
     "planes.csv:3: \"plane-2\" stands in the place of \"plane-1\""},
    {"sheets/planes.csv", "fire costs,caps\n1/2/3,power*20:6\n",
     "planes.csv:2: \"fire costs\" needs 9 numbers"},
    {"sheets/planes.csv", "fire money,fire costs\ncoins,1/2\\3\n",
     "planes.csv:2: \"fire costs\" needs a money for each of its groups"},
    {"sheets/bosses.csv", "least cores,below cores\n3,3\n",
     "bosses.csv:2: \"below cores\" must be greater than \"least cores\""},
    {"sheets/planes.csv", "stars,caps\n4,power*20:6\n",
     "planes.csv:2: the plane has no cap for fire"},
    {"sheets/planes.csv", "stars\n4\n",
     "planes.csv:2: \"stars\" must be a multiple of 3, because stars come in threes"},
    {"sheets/planes.csv", "stars\n783\n",
     "planes.csv:2: the plane is never for sale: 780 stars are the most"},
    {"sheets/planes.csv", "price kind\ndebris\n",
     "planes.csv:2: the hangar can show a price in debris for the planes 9 and 12 alone"},
    {"sheets/planes.csv", "advanced look\nthings\n",
     "planes.csv:2: \"things\" lacks the 8 actions of a plane"},
    {"sheets/planes.csv", "advanced look\nthings\n",
     "planes.csv:2: \"effecting\" lacks the two actions of this plane's glow"},
    {"sheets/planes.csv", "fragment\nfrost\n",
     "planes.csv:2: the planes 0, 3 and 6 stand for the fragments 0, 1 and 2"},
    {"sheets/wingmen.csv", "id,pieces,coins\na,1/2,3/4\n",
     "wingmen.csv:2: \"pieces\" and \"coins\" need 10 numbers each"},
    {"sheets/wingmen.csv",
     "id\n0\n1\n2\n3\n4\n5\n6\n7\n8\n9\n10\n11\n12\n13\n14\n15\n16\n17\n18\n19\n20\n",
     "wingmen.csv:22: nobody can win this wingman"},
    {"sheets/wingman-box.csv", "weight 1,weight 2,weight 3\n100,0,100\n",
     "wingman-box.csv:2: the first prize needs a weight in all three columns"},
    {"sheets/bullet-pictures.csv", "id,picture,frames\na,bullets/shot.png,0\n",
     "bullet-pictures.csv:2: a bullet's picture is named \"PREFIX_01.png\""},
    {"sheets/bullet-pictures.csv", "id,picture,frames\na,bullets/shot_01.png,2\n",
     "bullet-pictures.csv:2: there is no picture \"bullets/shot_02.png\" that is both a frame and "
     "a "
     "file"},
    {"sheets/bullet-pictures.csv", "id,circles\na,1\n",
     "bullet-pictures.csv:2: a bullet that circles needs a radius"},
    {"sheets/live-waves.csv", "until,waves\n10,pair\n",
     "live-waves.csv:2: the last row must reach 30, the waves of a match"},
    {"sheets/emojis.csv", "picture,open\nthings/coin,1\n",
     "emojis.csv: at least one emoji must be locked at the start"},
    {"sheets/endless-boxes.csv", "waves,contents\n1/5,coins\n7/9,coins\n",
     "endless-boxes.csv:3: \"waves\" must be a range that begins with 6"},
    {"sheets/endless-boxes.csv", "waves,contents\n1/5,\n", "endless-boxes.csv:2: the box is empty"},
    {"sheets/endless-boxes.csv", "waves,contents\n1/5,coins\n",
     "endless-boxes.csv:2: \"contents\" need amounts, like \"coins*500\""},
    {"sheets/battle-pass.csv", "goods\ncoins\n",
     "battle-pass.csv:2: \"goods\" must be two, with a \"|\" between them"},
    {"sheets/chest-second.csv",
     "id,reward 1,reward 2,reward 3,reward 4\na,often,often,often,often\n",
     "chest-second.csv:2: the weights of the rewards add to 120, 100 is the most"},
    {"sheets/shop-box.csv", "weight\n0\n",
     "shop-box.csv:2: \"weight\" must be above 0, or a draw of several never ends"},
    {"sheets/star-rewards.csv", "stars\n700\n",
     "star-rewards.csv:2: the last reward must need as many stars as there are"},
    {"sheets/star-rewards.csv", "stars,goods\n21,new-plane-1\n36,jewels\n",
     "star-rewards.csv:3: this row grants \"new-wingman-0\""},
    {"sheets/star-rewards.csv", "stars,picture\n21,things/coin\n",
     "star-rewards.csv:2: this row grants \"new-plane-1\" and shows the \"picture\" of something"},

    // Waves and scenes
    {"sheets/levels.csv", "name,power,waves,endless\nFirst,1,,pair\n",
     "levels.csv:2: the list of waves is empty"},
    {"sheets/levels.csv", "name,power,waves,endless\nFirst,1,trio,pair\n",
     "levels.csv:2: there is no wave \"trio\""},
    {"sheets/levels.csv", "name,power,waves,endless\nFirst,1,pair@easy,pair\n",
     "levels.csv:2: there is no strength \"easy\""},
    {"sheets/levels.csv", "name,power,waves,endless\nFirst,1,pair,pair/victory\n",
     "levels.csv:2: \"endless\" has the closing wave, which ends a run"},
    {"sheets/levels.csv", "name,power,waves,endless\nFirst,1,pair,pair@hard\n",
     "levels.csv:2: \"endless\" has a strength, which counts in levels only"},
    {"scenes/sets.csv", "set,waves\nboth,pair/both\n", "a set of waves holds itself"},
    {"scenes/belt.json",
     "{\"waves\": {\n\"pair\": {\"enemies\": [\n{\"enemy\": \"bat\", \"x\": 1}]}}}",
     "belt.json:3: \"bat\" has no row in \"scenes/enemies.csv\""},
    {"scenes/belt.json", "{\"waves\": {\n\"pair\": {\"enemies\": []}}}",
     "belt.json:2: the wave \"pair\" has no enemies and would never end"},
    {"scenes/belt.json",
     "{\"waves\": {\n\"pair\": {\"enemies\": [{\"enemy\": \"dart\", \"x\": 1, \"at\": 300}]}}}",
     "belt.json:2: the scene has no room left for the wave \"pair\""},
    {"scenes/belt.json", "{\"waves\": {\n\"pair\": {\"enemies\": [{\"enemy\": \"dart\"}]}}}",
     "belt.json:2: the enemies have no \"x\""},
    {"scenes/belt.json",
     "{\"waves\": {\n\"pair\": {\"enemies\": [{\"enemy\": \"dart\", \"x\": [9, [8.5]]}]}}}",
     "belt.json:2: an \"x\" is no whole number"},
    {"scenes/belt.json",
     "{\"waves\": {\n\"pair\": {\"script\": \"boss-warning\", \"enemies\": [{\"enemy\": \"dart\", "
     "\"x\": 1}]}}}",
     "belt.json:2: the wave \"pair\" warns of a boss and has none"},
    {"scenes/belt.json", "{\"waves\": {\n\"pair\": \"darts\"}}",
     "belt.json:2: a wave is written in braces"},
    {"scenes/belt.json", "[]", "belt.json:1: the file is written in braces"},
    {"scenes/belt.json", "{\"waves\":\n}", "belt.json:2: Invalid value."},
    {"scenes/belt.json",
     "{\"waves\": {\"pair\": {\n\"scirpt\": \"win\", \"enemies\": [{\"enemy\": \"dart\", \"x\": "
     "9}]}}}",
     "belt.json:2: nobody reads \"scirpt\""},
    {"scenes/belt.json",
     "{\"waves\": {\"pair\": {\"enemies\": [{\"enemy\": \"dart\", \"x\": 9,\n\"at\": \"1.2\"}]}}}",
     "belt.json:2: \"at\" is no number"},
    {"scenes/reef.json",
     "{\"levels\": {\"5\": {\"a\": {\"enemies\": [{\"enemy\": \"dart\", \"x\": 9}]}},\n"
     "\"6\": {\"a\": {\"from level\": 5, \"script\": \"win\"}}}}",
     "reef.json:2: nobody reads \"script\""},
    {"scenes/belt.json",
     "{\"waves\": {\"pair\": {\"enemies\": [{\"enemy\": \"dart\", \"x\": 9,\n\"x\": 90}]}}}",
     "belt.json:2: there are two \"x\""},
    {"scenes/reef.json", "{\"colours\": {\n\"wram\": \"cold\"}, \"levels\": {}}",
     "reef.json:2: there are no colours \"wram\""},
    {"scenes/start.json", nullptr,
     "scenes: there is no \"start.json\", in which every battle begins"},
    {"scenes/enemies.csv", "enemy,explosion,drop,dive,ai\ndart,huge,,,\n",
     "enemies.csv:2: \"explosion\" cannot be \"huge\""},

    // Pictures, skeletons, fonts, sounds
    {"pictures/shapes.csv", "picture,layers,width\nimg/a.png,circle,8\n",
     "shapes.csv:2: the drawing has no layer \"circle\""},
    {"pictures/shapes.csv", "picture,layers,colours,width\nimg/a.png,square,hot,8\n",
     "shapes.csv:2: there are no colours \"hot\""},
    {"pictures/shapes.csv", "picture,layers,width,as\na.png,square,8,both\n",
     "shapes.csv:2: no atlas takes \"a.png\""},
    {"pictures/shapes.csv", "picture,layers,width\nimg/a.png,square,\n",
     "shapes.csv:2: the picture \"img/a.png\" has no size"},
    {"pictures/shapes.csv", "picture,layers,width\nimg/a.png,square,8\nimg/a.png,square,8\n",
     "shapes.csv:3: there are two pictures \"img/a.png\""},
    {"pictures/shapes.csv", "picture,layers,width\nimg/a.png,square,3000\n",
     "shapes.csv:2: this picture and its neighbours do not fit on one page"},
    {"pictures/shapes.csv", "picture,layers,width,action\nactor/a/b,square,8,1\n",
     "shapes.csv:2: the next free \"action\" of \"a\" is 0"},
    {"pictures/shapes.csv",
     "picture,layers,width,action\nactor/a/b,square,8,0\nactor/a/c,square,8,1\n"
     "actor/a/d,square,8,\n",
     "shapes.csv:4: the next free \"action\" of \"a\" is 2"},
    {"pictures/shapes.csv",
     "picture,layers,width,action\nactor/a/b,square,8,0\nactor/a/c,square,8,0\n"
     "actor/a/d,square,8,1\n",
     "shapes.csv:3: the next free \"action\" of \"a\" is 2"},
    {"pictures/shapes.svg", "<svg>\n<g></svg>", "shapes.svg:2: "},
    {"clips/things.json", "{\"actions\": {\n\"coin\": []}}",
     "things.json:2: the action \"coin\" has no key frames"},
    {"clips/things.json", "{\"actions\": {\"coin\": [\n{\"parts\": [\"gold\"]}]}}",
     "things.json:2: there is no picture \"actor/things/gold\""},
    {"clips/things.json", "{\"actions\": {\"coin\": [\n{\"steps\": 256}]}}",
     "things.json:2: \"steps\" must lie between 1 and 255"},
    {"clips/things.json", "{\"actions\": {\"coin\": [\n{\"attack\": [1, 2, 3]}]}}",
     "things.json:2: \"attack\" needs 4 numbers"},
    {"clips/things.json", "{\"actions\": {\"coin\": [\n{\"sound\": \"song\"}]}}",
     "things.json:2: there is no sound \"song\""},
    {"clips/things.json",
     "{\"actions\": {\"coin\": [{\"parts\": [\n{\"picture\": \"coin\", \"color\": \"red\"}]}]}}",
     "things.json:2: \"red\" is no colour like \"#ff8040\""},
    {"clips/things.json",
     "{\"actions\": {\"coin\": [{\"parts\": [{\"picture\": \"coin\",\n\"opacty\": 50}]}]}}",
     "things.json:2: nobody reads \"opacty\""},
    {"clips/things.json", "{\"actions\": {\"coin\": [\"coin\"]},\n\"looks\": [\"coin\"]}",
     "things.json:2: a look is written in braces"},
    {"clips/crowd.json", "{}", "crowd.json: there are no pictures \"actor/crowd/...\""},
    {"skeletons/spark.json",
     "{\"skeleton\": {}, \"skins\": [{\"attachments\": {\"s\": {\n\"flame\": {}}}}]}",
     "spark.json:2: there is no picture \"effect/spark/flame\""},
    {"skeletons/spark.json",
     "{\"skeleton\": {}, \"skins\": [{\"attachments\": {\"s\": {\"light\": {}}}}], \"animations\": "
     "{\"glow\": {\"slots\": {\"s\": {\"attachment\": [{\"name\": null},\n{\"name\": "
     "\"flame\"}]}}}}}",
     "spark.json:2: no skin has \"flame\" for the slot \"s\""},
    {"skeletons/spark.json", "{\"events\": {\n\"bang\": {\"audio\": \"sounds/bang.mp3\"}}}",
     "spark.json:2: there is no file \"sounds/bang.mp3\""},
    {"skeletons/spark.json", "{\"animations\": {\"glow\": {\n\"slots\": []}}, \"skins\": []}",
     "spark.json:2: \"slots\" is written in braces"},
    {"skeletons/spark.json", "{\"animations\": {\"glow\": {}},\n\"actions\": [\"glow\"]}",
     "spark.json:1: a picture needs the size of its \"skeleton\""},
    {"fonts/fonts.csv", "file,family,style\na.ttf,Nowhere Sans,Bold\n",
     "fonts.csv:2: the font \"Nowhere Sans Bold\" is not installed"},
    {"sounds/beep.json", "{\"voices\": [\n{\"instrument\": \"drum\", \"notes\": \"C4\"}]}",
     "beep.json:2: there is no instrument \"drum\""},
    {"sounds/beep.json", "{\"voices\": [\n{\"instrument\": \"pipe\", \"notes\": \"H4\"}]}",
     "beep.json:2: there is no note \"H4\""},
    {"sounds/beep.json",
     "{\"voices\": [\n{\"instrument\": \"pipe\", \"notes\": \"C4\"}], \"level\": 20}",
     "beep.json:1: a \"level\" above 0 would crackle"},
    {"sounds/beep.json",
     "{\"voices\": [{\"instrument\": \"pipe\", \"notes\": \"C4\"}],\n\"lop\": true}",
     "beep.json:2: nobody reads \"lop\""},
    {"sounds/beep.json",
     "{\"voices\": [{\"instrument\": \"pipe\", \"notes\": \"C4\"}], \"tempo\": 0}",
     "beep.json:1: a sound lasts longer than 0 seconds and up to 600"},
    {"sounds/instruments.json", "{\"pipe\": {\n\"wave\": \"sqare\"}}",
     "instruments.json:2: \"wave\" cannot be \"sqare\""},

    // Stage scripts and AIs
    {"scripts/win.txt", "# the end\nwin", "win.txt:2: a script begins with \"once\""},
    {"scripts/win.txt", "once\nwait long", "win.txt:2: a script cannot \"wait long\""},
    {"scripts/win.txt", "once\nwait 40000 frames", "win.txt:2: 40000 does not fit 16 bits"},
    {"scripts/win.txt", "when a = 1 or b = 1", "win.txt:1: a script knows \"and\", not \"or\""},
    {"scenes/start.json", R"({"start": "open"})", "start.json: there is no script \"open\""},
    {"ai/bosses.txt", "ai guns\nstate a\nalways\ngo to b", "bosses.txt:4: there is no state \"b\""},
    {"ai/bosses.txt", "ai guns\nstate a\nwhen entering and", "bosses.txt:3: an AI cannot ask \"\""},
    {"ai/bosses.txt", "ai guns\nstate a\nstart gun 1", "bosses.txt:3: a state begins with"},
    {"ai/bosses.txt", "ai guns\nstate a\nalways\nshow smoke",
     "bosses.txt:4: there is no particle group \"smoke\""},
    {"ai/bosses.txt", "ai gun\nstate a", "enemy-ai.csv:2: there is no AI machine \"guns\""},

    // Layouts
    {"layouts/sign.json", "{\"root\": {\"type\": \"sprite\",\n\"picture\": \"img/none.png\"}}",
     "sign.json:1: there is no picture \"img/none.png\""},
    {"layouts/sign.json", "{\"root\": {\"type\": \"layout\", \"file\": \"wqui/none.csb\"}}",
     "sign.json:1: there is no layout \"wqui/none.csb\""},
    {"layouts/sign.json", "{\"root\": {\"type\": \"node\"},\n\"timeline\": {\n\"end\": 0}}",
     "sign.json:3: the timeline has no last frame, and somebody waits for it"},
    {"layouts/sign.json",
     "{\"root\": {\"type\": \"node\"},\n\"timeline\": {\"end\": 9, \"animations\": {\n\"in\": [0, "
     "10]}}}",
     "sign.json:3: \"in\" lies outside the timeline"},
    {"layouts/sign.json",
     "{\"root\": {\"type\": \"node\"},\n\"timeline\": {\"end\": 9, \"tracks\": [\n{\"node\": "
     "\"Sun\"}]}}",
     "sign.json:3: there is no element \"Sun\""},
    {"layouts/sign.json", "{\"root\": {\"type\": \"node\",\n\"positon\": [9, 9]}}",
     "sign.json:2: nobody reads \"positon\""},
    {"layouts/sign.json", "{\"root\": {\"type\": \"sprite\",\n\"fontSize\": 20}}",
     "sign.json:2: nobody reads \"fontSize\""},
    {"layouts/sign.json",
     "{\"root\": {\"type\": \"node\"}, \"timeline\": {\"end\": 9, \"tracks\": [\n{\"node\": \"\", "
     "\"key\": \"opactiy\"}]}}",
     "sign.json:2: no track can change \"opactiy\""},
    {"layouts/sign.json",
     "{\"root\": {\"type\": \"node\"}, \"timeline\": {\"end\": 9, \"tracks\": [\n{\"node\": \"\", "
     "\"key\": \"opacity\", \"frames\": [[0, 9, \"sinOut\"]]}]}}",
     "sign.json:2: the way towards a frame is one like \"sineOut\""},

    // Forms
    {"forms/shop.xml", "<popUp><dim/>\n<buton/></popUp>",
     "shop.xml:2: there is no control \"buton\""},
    {"forms/shop.xml", "<popUp><dim/>\n<button colour='gold'/></popUp>",
     "shop.xml:2: \"button\" has no \"colour\""},
    {"forms/shop.xml", "<popUp><dim/>\n<label colour='pink'/></popUp>",
     "shop.xml:2: \"colour\" cannot be \"pink\""},
    {"forms/shop.xml", "<popUp><dim/>\n<label at='12'/></popUp>",
     "shop.xml:2: \"at\" needs 2 numbers with a blank between them"},
    {"forms/shop.xml", "<popUp><dim/>\n<button name='a'/>\n<label name='a'/></popUp>",
     "shop.xml:3: there are two of the control of \"shop\" \"a\""},
    {"forms/shop.xml", "<popUp><dim/>\n<button clickAction='0'/></popUp>",
     "shop.xml:2: there is no action \"0\""},
    {"forms/shop.xml", "<popUp><dim/>\n<button opens='gifts'/></popUp>",
     "shop.xml:2: there is no form \"gifts\""},
    {"forms/shop.xml", "<popUp><dim/>\n<button animation='things/coin' scale='0'/></popUp>",
     "shop.xml:2: the element would be too small to see"},
    {"forms/shop.xml", "<popUp><dim/>\n<nineSliceBox picture='a.png'/></popUp>",
     "shop.xml:2: there is no file \"a.png\""},
    {"forms/shop.xml", "<popUp><dim/>\n<checkBox animation='things/coin'/></popUp>",
     "shop.xml:2: a check box shows three animations: off, on and out of use"},
    {"forms/shop.xml",
     "<popUp><dim/>\n<checkBoxGroup boxes='a|b'><checkBox name='a'/></checkBoxGroup></popUp>",
     "shop.xml:2: no check box \"b\" stands in the group"},
    {"forms/shop.xml", "<popUp><label/><dim/></popUp>",
     "shop.xml:1: a pop-up needs a box over the whole screen that takes the touches, below all "
     "else"},
    {"forms/shop.xml", "<page><dim/></page>",
     "shop.xml:1: a page must leave touches to the others: \"#1\" takes them all"},
    {"forms/shop.xml", "<popUp><dim outAction='out'/><label outAction='out'/></popUp>",
     "shop.xml:1: one element of a pop-up must remove it with its out action; here it is 2"},
    {"forms/shop.xml", "<window/>", "shop.xml:1: a form is a screen, a popUp, a page or templates"},
    {"kit.xml", "<kit><a is='label'/>\n<b is='label'><b/></b></kit>",
     "kit.xml:2: there is no control \"b\" above"},
    {"kit.xml", "<kit><dim is='label'/>\n<push is='label' text='{word}'/></kit>",
     "kit.xml:2: nothing is known of \"{word}\""},
    {"kit.xml",
     "<kit><dim is='label'/>\n<push is='label'><nineSliceBox picture='a.png'/></push></kit>",
     "kit.xml:2: there is no file \"a.png\""},
    {"kit.xml",
     "<kit><dim is='label'/>\n<push is='label'><nineSliceBox picture='{text}'/></push></kit>",
     "shop.xml:2: there is no file \"Buy 1\""},
    {"form-controls.csv", "form,control,names,text\ngifts,,,\n",
     "form-controls.csv:2: there is no form \"gifts\""},
    {"form-controls.csv", "form,control,names,text\nshop,button,bt2-3,\n",
     "form-controls.csv:2: there is no \"bt3\" of \"shop\""},
    {"form-controls.csv", "form,control,names,text\nshop,button,bt1-wingmen,\n",
     "form-controls.csv:2: there is no \"bt3\" of \"shop\""},
    {"form-controls.csv", "form,control,names,text\nshop,checkBox,bt1,\n",
     "form-controls.csv:2: \"bt1\" of \"shop\" is a button, not a checkBox"},
    {"form-controls.csv", "form,control,names,text\nshop,label,tb1,%d\n",
     "form-controls.csv:2: the text of \"tb1\" of \"shop\" must be a %d"},

    // Actions
    {"actions.xml", "<actions>\n<action name='a'><moveBy duration='1'/></action></actions>",
     "actions.xml:2: \"moveBy\" needs \"by\""},
    {"actions.xml", "<actions>\n<action name='a'><fly/></action></actions>",
     "actions.xml:2: there is no action \"fly\""},
    {"actions.xml", "<actions>\n<action name='a'><wait duration='soon'/></action></actions>",
     "actions.xml:2: \"duration\" cannot be \"soon\""},
    {"actions.xml", "<actions>\n<action name='a'><sineIn/></action></actions>",
     "actions.xml:2: \"sineIn\" has nothing to do"},
    {"actions.xml",
     "<actions>\n<action name='a' number='0'><forever><wait duration='1'/></forever></action>"
     "</actions>",
     "actions.xml:2: an action with a number must end"},
    {"actions.xml", "<actions>\n<action", "actions.xml:2: "},

    // Texts and the rest
    {"texts/words.csv", "en,cn\nPass %d levels,通过关卡\n",
     "words.csv:2: the translation of \"Pass %d levels\" must keep its %d"},
    {"texts/words.csv", "en,cn,kr,jp,xx\nCoins,金币,,,Xoins\n",
     "words.csv: nobody reads the column \"xx\""},
    {"merge-game.csv", "growth,price\n1100,5\n",
     "merge-game.csv: the merge game has exactly 35 levels"},
    {"merge-game.csv", "growth,price\n1100,5.5\n", "merge-game.csv:2: \"price\" must be digits"},
    {"merge-game.csv", "shop\n36\n", "merge-game.csv:2: \"shop\" must lie between 1 and 35"},
    {"files/123.json", "{\"1\": {\n\"country\": \"XX\", \"planeID\": \"20\"}}",
     "123.json:2: \"planeID\" must be a text from \"0\" to "},
    {"files/123.json", "{\"1\": {\n\"country\": \"XX\"}}",
     "123.json:2: there is no sprite frame \"flag/XX@2x.png\""},
    {"files/resourceConfig.json", "{\"music\": [\n\"sounds/song.mp3\"]}",
     "resourceConfig.json:2: there is no file \"sounds/song.mp3\""},
    {"files/settings.json", "{\"rankKey\": \"a\",\n\"rankServise\": \"https://ranks.example/\"}",
     "settings.json:2: nobody reads \"rankServise\""},
    {"required.csv", "kind,name,first,last\nsprite frame,img/#.png,3,4\n",
     "required.csv:2: there is no sprite frame \"img/4.png\""},
};

TEST(ProblemsTest, EveryMistakeIsNamedWithItsFileAndLine) {
    SmallSources sources;
    // The untouched sources must compile without a problem, or a message found later could not be
    // put down to the row's mistake. The check is fatal, since the loop would prove nothing after
    // it failed.
    ASSERT_THAT(sources.compile(), testing::IsEmpty());
    for (const auto& mistake : kMistakes) {
        // Comes before the write, so that each row starts from the same sources. Without it, the
        // file that one row removes and the sheets that earlier rows added would still count for
        // the rows after them.
        sources.reset();
        const std::string file = mistake.file;
        // The null check is needed because a row may have no text at all. An empty string would be
        // something else: it would leave the file in place without content.
        if (mistake.text) {
            sources.write(file, mistake.text);
        } else {
            sources.remove(file);
        }
        // The 13 is the length of "sheets/chest-". Such a sheet names rewards from a second sheet,
        // which is supplied here. Its weight of 30 is part of the expected message: four times
        // "often" makes 120, above the most of 100. This write comes after that of the row, so a
        // row for chest-rewards.csv itself would lose its own text here.
        if (file.compare(0, 13, "sheets/chest-") == 0) {
            sources.write("sheets/chest-rewards.csv", "id,weight\noften,30\n");
            sources.addSheet("chest-rewards");
        }
        if (file.compare(0, 7, "sheets/") == 0) {
            // Cuts the bare name out of the path: 7 characters for "sheets/" in front and 4 for
            // ".csv" at the end make the 11. For "sheets/goods.csv", 16 - 11 = 5 characters from
            // position 7 on give "goods". An ending of another length would leave a wrong name.
            sources.addSheet(file.substr(7, file.size() - 11));
        }
        // One compile may return several problems, so the list has to contain the message but may
        // hold others. Two rows for planes.csv rely on this: they have the same text, "things" as
        // the advanced look, and each looks for a different complaint. The check is not fatal, so
        // the rows after a failed one still run.
        EXPECT_THAT(sources.compile(), testing::Contains(testing::HasSubstr(mistake.problem)));
    }
}

// Later regions copy it.
TEST(ProblemsTest, AMistakeInAWaveThatComesBackIsNamedOnceWhereItWasWritten) {
    SmallSources sources;
    sources.write("scenes/levels/001-reef.json",
                  "{\"levels\": {\"5\": {\"a\": {\"enemies\": [{\"enemy\": \"dart\",\n"
                  "\"x\": 9, \"hitpoints\": 50}]}}}}");
    // Level 11 takes its wave from level 5, and level 12 takes it from level 11. The same mistake
    // is thus reachable in three levels, once directly, once over one step and once over two.
    sources.write(
        "scenes/levels/011-gate.json",
        R"({"levels": {"11": {"a": {"from level": 5}}, "12": {"a": {"from level": 11}}}})");
    // ElementsAre asks for exactly one problem. A second report from level 11 or 12 would fail the
    // test, and so would any complaint that merely follows from the first.
    EXPECT_THAT(
        sources.compile(),
        testing::ElementsAre(testing::HasSubstr("001-reef.json:2: nobody reads \"hitpoints\"")));
}

// The counterpart to the layout rows of the table: there, misspelt or misplaced keys are refused,
// and here keys on the elements they belong to must pass. "fontSize" shows the difference, being
// refused on a sprite and accepted on a label.
TEST(ProblemsTest, ALayoutMaySayAllThatElementsKnow) {
    SmallSources sources;
    // Some keys appear in both of their forms: "scale" is one number on the panel and a pair on
    // the sprite inside it. The panel has children of its own, so nesting is covered too. The last
    // element refers to "wqui/sign.csb", and a layout that does not exist is a problem, so the
    // small sources must supply that one.
    sources.write("layouts/note.json", R"({"root": {"type": "node", "children": [
{"type": "panel", "name": "Box", "picture": "img/square.png", "insets": [1, 2, 3, 4], "clip": true,
 "position": [9, 8], "anchor": [0.5, 1], "size": [70, 60], "scale": 0.5, "rotation": 12.5,
 "opacity": 200, "color": "#ff8040", "visible": false, "z": -1, "children": [
  {"type": "sprite", "picture": "img/square.png", "scale": [0.5, 2]}, {"type": "node"}]},
{"type": "button", "normal": "img/square.png", "pressed": "img/square.png", "disabled": "img/square.png"},
{"type": "label", "text": "Coins", "font": "fonts/font.ttf", "fontSize": 20, "align": "right"},
{"type": "scroll", "size": [480, 700], "innerSize": [480, 2000], "direction": "both"},
{"type": "layout", "file": "wqui/sign.csb"}]}})");
    EXPECT_THAT(sources.compile(), testing::IsEmpty());
}

TEST(ProblemsTest, EveryShownTextHasOneWholeRowAndEveryRowAText) {
    SmallSources sources;
    // The same word in every language.
    const auto table = [](std::initializer_list<const char*> words) {
        // Builds the table as text: first the header with all language tags, then one line for
        // each word. The comma goes in front of a tag and is left out while the text is still
        // empty, so the header does not begin with an empty column.
        std::string text;
        for (const char* tag : zok::kLanguageTags)
            text += (text.empty() ? "" : ",") + std::string(tag);
        for (const char* word : words) {
            text += std::string("\n") + word;
            // Starts at 1 because the word itself already fills the first column. Each row so gets
            // as many fields as there are tags, and no language is missing that the compiler could
            // complain about.
            for (size_t i = 1; i < std::size(zok::kLanguageTags); ++i)
                text += std::string(",") + word;
        }
        return text + "\n";
    };
    sources.write("texts/more.csv", table({"Buy", "Buy", "Old"}));
    // Nothing written in this test shows "/sec", just as nothing shows "Old". Yet a row of
    // code.csv must not be reported for that, while one of more.csv must be.
    sources.write("texts/code.csv", table({"/sec"}));
    sources.write("layouts/note.json", R"({"root": {"type": "label", "text": "Hello"}})");
    sources.write("tutorials/a.xml", R"(<tutorials><tutorial number="7">
<tap form="shop" control="bt1" bubble="tb1" text="Tap here"/></tutorial></tutorials>)");

    // Problems of translation come in a list of their own and are not among those that compile()
    // returns. The small sources themselves show it: their "Coins" lacks "kr", as checked below,
    // and still the other tests get an empty list from compile() for them.
    const std::vector<std::string> problems = sources.compileAll().translations;
    const auto names = [](const char* problem) {
        return testing::Contains(testing::HasSubstr(problem));
    };
    // Covers the ways a text can fail: a second row, a row without use, a missing language, and a
    // shown text without a row. The last is tried for a form, a layout and a tutorial, because
    // each kind of source has to report its texts with its own file and line. The entries for
    // words.csv and shop.xml come from the small sources as they are.
    for (const char* problem : {
             R"(more.csv:3: "Buy" has another row)",
             R"(more.csv:4: "Old" is shown nowhere)",
             R"(words.csv:2: "Coins" lacks "kr")",
             R"(shop.xml:2: "Buy 2" has no row)",
             R"(note.json:1: "Hello" has no row)",
             R"(a.xml:2: "Tap here" has no row)",
         }) {
        EXPECT_THAT(problems, names(problem));
    }
    // What must not be reported. "/sec" is given without quotes, so any mention of it fails the
    // test. "Coins" is a finer case: it has a problem, the missing language, but it is in use, so
    // the complaint that it is shown nowhere must not appear.
    for (const char* sound : {"/sec", "\"250\"", "more.csv:2", "\"Coins\" is shown"}) {
        EXPECT_THAT(problems, testing::Not(names(sound)));
    }
}

TEST(ProblemsTest, ABoxPromisesOnlyWhatTheGameGrants) {
    SmallSources sources;
    std::string goods = "id,picture,name\n";
    // Makes 27 goods, "g0" to "g26", each with the picture of an existing action and an empty
    // name. Replacing the whole sheet gives each of the goods a known position, and the limit
    // tested below depends on that position.
    for (int i = 0; i < 27; ++i) goods += "g" + std::to_string(i) + ",things/coin,\n";
    sources.write("sheets/goods.csv", goods);
    sources.write("sheets/endless-boxes.csv", "waves,contents\n1/5,g25*1\n6/9,g26*1\n");
    sources.addSheet("endless-boxes");

    const auto names = [](const char* line) {
        // The caller passes the place with its closing colon, and the blank and the start of the
        // message are added here. The joined string is a temporary, which is fine because
        // HasSubstr keeps its own copy.
        return testing::Contains(testing::HasSubstr(std::string(line) + " has goods that"));
    };
    // The result is not compared as a whole: the new goods no longer include "coins", so other
    // sheets may well have complaints of their own.
    const std::vector<std::string> problems = sources.compile();
    // Together the two checks fix the limit from both sides: the last goods that a box may promise
    // are "g25", and the next ones are refused.
    EXPECT_THAT(problems, names("endless-boxes.csv:3:"));
    EXPECT_THAT(problems, testing::Not(names("endless-boxes.csv:2:")));
}

// The third and the seventh reward are the planes 3 and 4.
TEST(ProblemsTest, APlaneIsForSaleBeforeTheStarsGiveItAway) {
    SmallSources sources;
    // The third row needs 42 stars and the seventh 66; these are the two that matter here. The
    // last row has 780 because the final reward must need as many stars as there are, and a
    // smaller number would bring up that rule instead.
    sources.write("sheets/star-rewards.csv", "stars\n3\n6\n42\n45\n48\n51\n66\n780\n");
    sources.write("sheets/planes.csv", "stars\n0\n21\n21\n36\n57\n");
    sources.addSheet("star-rewards");
    sources.addSheet("planes");

    const auto names = [](const char* line) {
        return testing::Contains(testing::HasSubstr(std::string(line) + " the plane must be for"));
    };
    const std::vector<std::string> problems = sources.compile();
    // Both checks look at the same compile. Whoever changes the rule about the distance should
    // move the stars of the two planes together, so that one still falls just short of it and the
    // other still meets it.
    EXPECT_THAT(problems, names("planes.csv:5:"));
    EXPECT_THAT(problems, testing::Not(names("planes.csv:6:")));
}

}  // namespace
