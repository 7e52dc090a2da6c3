/*
 * Runs all the makers over one Workshop, which carries the names, drawings, problems and output
 * from step to step. The order matters, since later steps use what earlier ones return or fill in.
 * Problems are collected to the end, so one run can tell many of them.
 */
#include "tools/assetc/Compiler.h"

#include "tools/assetc/Files.h"
#include "tools/assetc/animations/Clips.h"
#include "tools/assetc/animations/Skeletons.h"
#include "tools/assetc/forms/Forms.h"
#include "tools/assetc/forms/Layouts.h"
#include "tools/assetc/forms/LevelMap.h"
#include "tools/assetc/forms/Texts.h"
#include "tools/assetc/particles/Particles.h"
#include "tools/assetc/pictures/Fonts.h"
#include "tools/assetc/pictures/Pictures.h"
#include "tools/assetc/sounds/Sounds.h"
#include "tools/assetc/stages/Backdrops.h"
#include "tools/assetc/stages/Machines.h"
#include "tools/assetc/stages/SceneSources.h"
#include "tools/assetc/stages/Scenes.h"
#include "tools/assetc/stages/StageScripts.h"
#include "tools/assetc/tables/MergeGame.h"
#include "tools/assetc/tables/Workbook.h"
#include "tools/assetc/weapons/BattleLists.h"
#include "tools/assetc/weapons/Weapons.h"

namespace assetc {

Findings compile(const std::string& sources, const std::string& output,
                 const std::vector<SheetForm>& sheets) {
    Workshop workshop(sources, output);
    makeSounds(workshop);
    makePictures(workshop);
    makeParticles(workshop);
    const SceneSources scenes(workshop);
    for (const Flight& flight : scenes.flights) {
        // Has to come before makeClips(), which takes its pictures from these drawings.
        if (!flight.colours.empty()) workshop.drawings.paint(flight.enemy, flight.colours);
    }
    makeClips(workshop, makeLevelMap(workshop));
    makeSkeletons(workshop);
    makeBackdrops(workshop);
    makeBattleLists(workshop);

    Workbook workbook(workshop, sheets);
    // The hit points found here go into the scenes below.
    const std::map<int, int> hitPoints = makeWeapons(workshop, scenes.flights);
    // Handed to makeScenes() first and only then to workbook.make(), so the workbook, though
    // opened earlier, is made after the scenes.
    Waves waves(workshop.names, workshop.problems);
    makeScenes(workshop, scenes, hitPoints, waves);
    makeStageScripts(workshop, scenes);
    makeMachines(workshop);
    workbook.make(waves);
    makeMergeGame(workshop);

    makeTexts(workshop, workbook.shownTexts());
    makeFonts(workshop);
    makeLayouts(workshop);
    makeForms(workshop);
    makeFiles(workshop);
    checkRequired(workshop);

    // The output is finished only when neither list holds a problem. The output's own problems
    // join the others afterwards, so the caller gets one list.
    if (workshop.problems.none() && workshop.output.problems().none()) workshop.output.finish();
    workshop.problems.add(workshop.output.problems());
    // Findings about translations are kept apart and do not stop the output.
    return {workshop.problems.lines(), checkTexts(workshop, workbook.shownTexts())};
}

}  // namespace assetc
