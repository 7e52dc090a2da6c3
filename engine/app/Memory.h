#pragma once

// Memory that comes fresh from the system costs more than decoding a picture into it. Where the C
// library does not let us keep it, these do nothing.

namespace engine {

// What is freed stays with the process. A frame of a software renderer takes some megabytes, and
// fetching them anew each time would be a third of its work.
void keepFreedMemory();

// Lets another thread fetch about as much as the game will come to use, so that no frame waits.
void fetchMemoryAhead();

}  // namespace engine
