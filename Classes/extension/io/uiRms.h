#pragma once

// The record file of the older screen kit: the values of `uiData` and `uiDataTime` packed one
// behind the other. It holds the acceptance of the privacy policy, so a write replaces it whole.
class uiRms {
public:
    // Without a file, or with an empty one, all values stay as they are; what a short one lacks
    // becomes 0.
    static void readRMS();
    static void writeRMS();
};
