#include <gmock/gmock.h>

#include "TempFolder.h"
#include "engine/service/Files.h"

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);

    // Each run writes to a folder of its own, never to the player's.
    const TempFolder folder;
    engine::Files::get().setWritablePath(folder.file(""));
    return RUN_ALL_TESTS();
}
