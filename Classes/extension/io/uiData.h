#pragma once

#include <atomic>

// The values that the older screen kit shares. Those in the first part are kept in its record
// file, `uiRms`; the others live as long as the process.
class uiData {
public:
    // The first call reads the record and takes note of the start.
    static uiData& Ins();

    static bool getMusic() { return _musicOn; }
    static bool getSound() { return _soundOn; }

    inline static int Version = 1;
    inline static bool _musicOn = true;
    inline static bool _soundOn = true;
    inline static int privacyShowCount = 0;  // 1 once the privacy policy was accepted
    inline static int teachIndex = 30;
    inline static bool firstRate = false;
    inline static int winCount = 0;
    inline static int curCoin = 9999;
    inline static int curZuan = 100;
    // 1 for what was reported to the analytics and is not to be again.
    inline static int eventOnce[20] = {};

    // How the screen differs from the design, set at launch.
    inline static int mobile_Screen_Width = 480;
    inline static int mobile_Screen_Height = 854;
    inline static bool mobile_NeedUpUI = false;
    inline static bool mobile_NeedRightUI = false;
    inline static int mobileOffX = 0;
    inline static int mobileOffY = 0;

    // Seconds until the next interstitial may show. The timer thread counts them down.
    inline static std::atomic<int> inter_intervalTime{0};

private:
    uiData();
};
