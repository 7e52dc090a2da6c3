#include "tools/assetc/stages/Supplies.h"

#include <algorithm>

namespace assetc {

namespace {

constexpr int kFireDrop = 1;
constexpr int kCertain = 200;  // percent, also for a plane that is too weak for its level
constexpr int kTougher = 30;   // percent more hit points, for each fire that is left behind ...
constexpr int kSpared = 2;     // ... but the first ones: not everybody has upgrades

int rowOf(const SceneObject& enemy) {
    return enemy[kY] - enemy[kOffset];
}

// From the first to come to the last; the scene scrolls upwards.
std::vector<SceneObject*> findEnemies(std::vector<SceneObject>& level) {
    std::vector<SceneObject*> enemies;
    for (SceneObject& object : level) {
        if (object[kClass] == kEnemyClass) enemies.push_back(&object);
    }
    std::stable_sort(enemies.begin(), enemies.end(), [](const auto* one, const auto* other) {
        return rowOf(*one) > rowOf(*other);
    });
    return enemies;
}

// The number of the wave that is flown in the super form.
size_t findClimax(const std::vector<SceneObject>& level, const std::vector<size_t>& waves,
                  const std::map<int, int>& hitPoints) {
    size_t climax = waves.size() * 2 / 3;
    int most = 0;
    for (size_t wave = climax; wave + 1 < waves.size(); ++wave) {
        int sum = 0;
        for (size_t i = waves[wave]; i < waves[wave + 1]; ++i) {
            const auto found = hitPoints.find(level[i][kGroup]);
            if (found != hitPoints.end()) {
                sum += found->second * (100 + level[i][kExtraHitPoints]) / 100;
            }
        }
        if (sum <= most) continue;
        most = sum;
        climax = wave;
    }
    return climax;
}

}  // namespace

void addSupplies(std::vector<SceneObject>& level, const std::vector<size_t>& waves, int fire,
                 const SceneObject& reactor, const std::map<int, int>& hitPoints) {
    const SceneObject* climax = &level[waves[findClimax(level, waves, hitPoints)]];
    const std::vector<SceneObject*> enemies = findEnemies(level);
    const auto before = std::count_if(enemies.begin(), enemies.end(),
                                      [&](const SceneObject* enemy) { return enemy < climax; });
    if (before == 0) return;

    int count = 0, left = 0;
    SceneObject last{};
    for (SceneObject* enemy : enemies) {
        (*enemy)[kExtraHitPoints] += kTougher * std::max(std::min(left, fire) - kSpared, 0);
        if (++count > before) continue;
        last = *enemy;
        const bool isCourier = (*enemy)[kDropChance] >= kCertain;
        const bool isDue = left < fire * count / before && !(*enemy)[kLair];
        if (isDue && !isCourier) {
            (*enemy)[kDrop] = kFireDrop;
            (*enemy)[kDropChance] = kCertain;
        }
        left += isDue || isCourier;
    }

    SceneObject& freighter = level.emplace_back(reactor);
    freighter[kY] = rowOf(last) + freighter[kOffset];
    freighter[kCamera] = last[kCamera];
}

}  // namespace assetc
