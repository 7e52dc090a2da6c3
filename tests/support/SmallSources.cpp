/*
 * Keeps the sources of a very small game in memory, writes them to a temporary folder and has the
 * asset compiler work on them. reset() puts the whole set in place; after it a test can change or
 * remove single files or add a sheet, and compileAll() then takes the folder and the sheet forms
 * as they stand and returns the findings. Sources are in the folder "in", apart from "out", which
 * is given to the compiler as its second folder.
 */
#include "SmallSources.h"

#include <filesystem>

#include "tools/assetc/Compiler.h"

namespace {

using M = assetc::Meaning;
using R = assetc::Rule;

// Sheet 1 holds the waves, as in the game.
const std::vector<assetc::SheetForm> kSheets = {
    {"levels",
     "",
     1,
     9,
     {{"name", M::TextShown},
      {"power", M::Number},
      {"waves", M::TextLevel},
      {"endless", M::TextWaves}}},
    {"",
     "",
     0,
     99,
     {{"scene", M::Number},
      {"start", M::Number},
      {"hit points", M::TextNumber},
      {"fire", M::TextNumber},
      {"start speed", M::TextNumber},
      {"end speed", M::TextNumber}}},
    {"goods",
     "goods",
     1,
     9,
     {{"picture", M::Picture}, {"", M::SamePicture}, {"name", M::TextShown}}},
    {"boxes",
     "",
     1,
     9,
     {{"prize", M::Row, "goods"},
      {"money", M::Choice, "1 coins jewels"},
      {"weight", M::Number, "", R::AddsTo100},
      {"costs", M::TextNumbers}},
     "contents",
     "goods"},
    {"dives", "dive", 1, 9, {{"seconds", M::TextNumber}}},
    {"enemy-ai", "AI", 1, 9, {{"machine", M::Machine}}},
    {"caps", "cap", 2, 2, {{"number", M::Number}}},
};

// The files refer to each other by name, so a name has to be changed everywhere at once. The level
// "Second" has the waves "both@hard": "both" is a set in scenes/sets.csv made of "pair" and
// "boss", which are in scenes/belt.json, and "hard" is a row of scenes/strengths.csv. In the same
// way the shop form uses "dim" and "push" from kit.xml and the actions "in" and "out" from
// actions.xml, and its repeat from 1 to 2 makes the "bt1" and "bt2" that form-controls.csv lists
// as "bt1-2".
constexpr struct {
    // The path below "in", with its folder.
    const char* name;
    const char* text;
} kFiles[] = {
    {"pictures/colours.css", ".warm .body{fill:#ff0000} .cold .body{fill:#0000ff}"},
    {"pictures/shared.svg", "<svg><defs/></svg>"},
    {"pictures/shapes.svg",
     "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 10 10'>"
     "<g id='square'><rect class='body' width='10' height='10'/></g>"
     "<g id='dot' box='0 0 10 5'><rect class='body' x='4' y='4' width='2' height='2'/></g></svg>"},
    {"pictures/shapes.csv",
     "picture,layers,colours,width,as,action,like\n"
     "img/square.png,square,warm,8,,,\n"
     "img/both.png,,cold,6,both,,img/square.png\n"
     "bullets/shot.png,dot,warm,10,,,\n"
     "flag/US@2x.png,square,cold,6,,,\n"
     "actor/things/jewel,square dot:warm@50,cold,8,,1,\n"
     "actor/things/coin,square,warm,8,,0,\n"
     "effect/spark/light,square,warm,8,,,\n"},
    {"pictures/sky.svg",
     "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 48 1'><g id='sky'/></svg>"},
    {"pictures/sky.csv", "picture,layers,width\nmap/sky.png,sky,480\n"},
    {"battle/backdrops.csv", "map,picture,speed\n2,map/sky.png,1\n3,map/sky.png,2\n"},
    {"battle/bullet-boxes.csv", "pictures,width,height\n"},
    {"battle/particle-sets.csv", "set,lists\nhit,\ncleared,\n"},
    {"skeletons/spark.json",
     R"({"skeleton": {"width": 8, "height": 8}, "bones": [{"name": "root"}],
"slots": [{"name": "s", "bone": "root", "attachment": "light"}],
"skins": [{"name": "default", "attachments": {"s": {"light": {"width": 8, "height": 8}}}}],
"animations": {"glow": {}}, "actions": ["glow"]})"},
    {"scenes/start.json", R"({"start": "begin"})"},
    {"scenes/belt.json",
     R"({"waves": {
"pair": {"enemies": [{"enemy": "dart", "x": [100, 380], "at": 1, "every": 0.5, "hit points": 40}]},
"boss": {"enemies": [{"enemy": "queen", "x": 240}]}}})"},
    {"scenes/ending.json", R"({"waves": {"victory": {"script": "win"}}})"},
    {"scenes/enemies.csv",
     "enemy,explosion,drop,chance,jewels,scale,shoots,dive,dives,ai\n"
     "dart,small,fire,20,0,100,100,swoop,once,\n"
     "queen,large,,0,5,,,,,guns\n"},
    {"weapons/enemies.txt",
     "enemy dart: looks things/coin, 20 hit points\n  at 1: y to -300 in 400 frames\n"
     "enemy queen: looks things/jewel, 900 hit points\n"},
    {"scenes/strengths.csv", "strength,hit points,fire,start speed,end speed\nhard,50,10,3,4\n"},
    {"scenes/sets.csv", "set,waves\nboth,pair/boss\n"},
    {"sheets/levels.csv",
     "name,power,waves,endless\nFirst,100,pair,pair\nSecond,200,both@hard,pair\n"},
    {"sheets/goods.csv", "id,picture,name\ncoins,things/coin,Coins\njewels,things/jewel,Jewels\n"},
    {"sheets/boxes.csv",
     "prize,money,weight,costs,contents\n"
     "jewels,jewels,100,100/200\\5,coins*500 jewels*3 | coins*7:9\n"},
    {"sheets/dives.csv", "id,seconds\nswoop,0.5\n"},
    {"sheets/enemy-ai.csv", "id,machine\nguns,guns\n"},
    {"ai/bosses.txt", "ai guns\nstate calm\nwhen entering\nstart gun 0\n"},
    {"scripts/begin.txt", "once\nbegin the waves\n"},
    {"scripts/win.txt", "once\nwin\n"},
    {"sheets/caps.csv", "id,number\nfire,0\npower,1\n"},
    {"texts/words.csv", "en,cn,kr,jp\nCoins,金币,,\nStart,开始,,\nJewels,,,宝_石\n"},
    {"texts/files.csv", "en,cn,kr,jp\na.png,b.png,,\n"},
    {"fonts/fonts.csv", "file,family,style,characters\nfont.ttf,Play,Bold,\nnumbers.fnt,,,1 2\n"},
    {"fonts/numbers.svg",
     "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='12'>"
     "<text x='1' y='10' font-family='Play' font-weight='700' font-size='10'>0</text></svg>"},
    {"sounds/instruments.json", R"({"pipe": {"wave": "sine"}})"},
    {"sounds/beep.json",
     R"({"level": -20, "voices": [{"instrument": "pipe", "step": 0.1, "notes": "C4 - E4+G4"}]})"},
    {"layouts/sign.json",
     R"({"root": {"type": "node", "children": [{"type": "sprite", "name": "Ring", "picture": "img/square.png"}]},
"timeline": {"end": 9, "animations": {"turn": [0, 9]}, "tracks": [{"node": "Ring", "key": "opacity", "frames": []}]}})"},
    {"actions.xml",
     R"(<actions><action name="in" scale="0.5 0.5"><scaleTo duration="0.2"/></action>
<action name="out"><fadeOut duration="0.1"/><removePopUp/></action>
<action name="fly" number="3"><moveBy duration="1.5" by="20 -100"/></action></actions>)"},
    {"kit.xml",
     R"(<kit><colours gold="#ffd45a"/>
<dim is="animationBox" touchMode="modal"/>
<push is="button" text="" size="100 40" animation="things/coin"><label text="{text}" box="10 0 100%-20 100%"/></push></kit>)"},
    {"form-controls.csv", "form,control,names,text\nshop,button,bt1-2,\nshop,label,tb1,number\n"},
    {"forms/shop.xml",
     R"(<popUp><dim/><animationBox name="panel" at="240 400" size="400 300" enterAction="in" outAction="out">
<repeat from="1" to="2" columns="2" stepX="120"><push name="bt{n}" text="Buy {n}" at="80 60"/></repeat>
<label name="tb1" text="250" colour="gold" at="50% 100%-20" size="100 30" anchor="left"/></animationBox>
<templates><push name="buy" text="Buy" at="80 60"/></templates></popUp>)"},
    {"files/raw/default.json", "{}"},
    {"required.csv", "kind,name,first,last\nsound,beep,,\nfile,raw/default.json,,\n"},
};

// Builds a header of eleven columns and 35 equal rows, one for each level. The level itself is not
// written, so a row is known only by its position, and a new column needs a value in the row as
// well.
std::string mergeGame() {
    std::string text =
        "growth,price,income,selling price,speed,green gift,yellow gift,shop,quick buy,"
        "video,reward\n";
    for (int level = 1; level <= 35; ++level) text += "1100,90,5,40,100,1,2,3,4,5,60\n";
    return text;
}

}  // namespace

// Undoes what write(), remove() and addSheet() have done, as the sheets are copied anew and "in"
// is deleted before it is filled. Without the deletion, files that a test has added would stay
// among the sources. A folder that is not there yet is no error for remove_all(), so the first
// call works like later ones. "out" is left as it is.
void SmallSources::reset() {
    sheets_ = kSheets;
    std::filesystem::remove_all(folder_.file("in"));
    for (const auto& file : kFiles) write(file.name, file.text);
    // Apart from the table, because its text is put together at run time.
    write("merge-game.csv", mergeGame());
}

void SmallSources::write(const std::string& name, const std::string& text) {
    folder_.write("in/" + name, text);
}

// A file that is not there is passed over in silence, so a misspelt name leaves the sources
// unchanged. A folder can be removed this way only when it is empty.
void SmallSources::remove(const std::string& name) {
    std::filesystem::remove(folder_.file("in/" + name));
}

// Takes the form from the compiler's own list, for a test that needs a sheet which the small game
// lacks. It goes to the end, so the sheets before it keep their numbers, and the waves stay in
// sheet 1. An unknown name adds nothing, and a second call with the same name adds the form again.
// The sheet's text has to be written separately.
void SmallSources::addSheet(const std::string& file) {
    for (const assetc::SheetForm& form : assetc::sheetForms()) {
        if (file == form.file) sheets_.push_back(form);
    }
}

// Can be called again after a change, since it passes the current folder and sheets each time.
assetc::Findings SmallSources::compileAll() {
    return assetc::compile(folder_.file("in"), folder_.file("out"), sheets_);
}
