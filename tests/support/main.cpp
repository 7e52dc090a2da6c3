#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>

#include "engine/service/Files.h"

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);

    // Each run writes to a folder of its own, never to the player's.
    const auto folder =
        std::filesystem::temp_directory_path() / ("quorva_" + std::to_string(getpid()));
    engine::Files::get().setWritablePath(folder);
    const int result = RUN_ALL_TESTS();
    std::filesystem::remove_all(folder);
    return result;
}
