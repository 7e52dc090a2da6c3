#include "Compiler.h"

#include "Backdrops.h"
#include "BattleLists.h"
#include "Clips.h"
#include "Files.h"
#include "Fonts.h"
#include "Forms.h"
#include "Layouts.h"
#include "LevelMap.h"
#include "Machines.h"
#include "MergeGame.h"
#include "Particles.h"
#include "Pictures.h"
#include "Scenes.h"
#include "Skeletons.h"
#include "Sounds.h"
#include "StageScripts.h"
#include "Texts.h"
#include "Weapons.h"
#include "Workbook.h"

namespace assetc {

std::vector<std::string> compile(const std::string& sources, const std::string& output,
                                 const std::vector<SheetForm>& sheets) {
    Workshop workshop(sources, output);
    makeSounds(workshop);
    makePictures(workshop);
    makeParticles(workshop);
    makeClips(workshop, makeLevelMap(workshop));
    makeSkeletons(workshop);
    makeBackdrops(workshop);
    makeBattleLists(workshop);

    Workbook workbook(workshop, sheets);
    makeWeapons(workshop);
    Waves waves(workshop.names, workshop.problems);
    makeScenes(workshop, waves);
    makeStageScripts(workshop);
    makeMachines(workshop);
    workbook.make(waves);
    makeMergeGame(workshop);

    makeTexts(workshop, workbook.shownTexts());
    makeFonts(workshop);
    makeLayouts(workshop);
    makeForms(workshop);
    makeFiles(workshop);
    checkRequired(workshop);

    if (workshop.problems.none()) workshop.output.finish();
    return workshop.problems.lines();
}

}  // namespace assetc
