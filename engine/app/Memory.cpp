/*
 * Tells glibc's malloc to keep freed memory, and touches 128 MiB on a detached thread before the
 * game needs it.
 */
#include "engine/app/Memory.h"

#include <cstdlib>
#include <thread>
#include <vector>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

// The sanitizer has an allocator of its own.
#if defined(__GLIBC__) && !defined(__SANITIZE_ADDRESS__)

void keepFreedMemory() {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
}

void fetchMemoryAhead() {
    keepFreedMemory();
    std::thread([] {
        constexpr size_t kBlocks = 8, kBlockSize = 16 << 20, kPageSize = 4096;
        std::vector<void*> blocks(kBlocks);
        for (void*& block : blocks) block = std::malloc(kBlockSize);
        for (void* block : blocks) {
            auto* bytes = static_cast<volatile char*>(block);
            // The system supplies a page only when it is first written, so one byte in each is
            // enough. Without volatile the compiler could drop these writes.
            for (size_t i = 0; bytes && i < kBlockSize; i += kPageSize) bytes[i] = 0;
            std::free(block);
        }
    }).detach();
}

#else

void keepFreedMemory() {}
void fetchMemoryAhead() {}

#endif

}  // namespace engine
