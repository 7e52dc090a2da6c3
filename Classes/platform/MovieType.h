#pragma once

// What a video is watched for. Each kind has a placement name, see `videoADManager`.
enum MovieType : int {
    kCoinVideo,
    kDoubleCoinVideo,
    kWinWheelVideo,
    kFreeLotteryVideo,
    kLoseJewelVideo,
    kReviveVideo,
    kShopGiftVideo,
    kMergeCoinVideo,
    kMergeSpeedVideo,
    kMergeShopVideo,
    kKingBoxVideo,
    kCoinRainVideo,
    kOfflineDoubleVideo,
    kWinLotteryVideo,
    kDayWithoutAdsVideo,
    kPvpShopVideo,
    kUpgradeVideo,
    kUfoJewelVideo,
    kChristmasShopVideo,
    kSupportVideo,
    kBoxSpeedVideo,
    kFreeBoxVideo,
    kNoVideo
};
