#include "tools/assetc/stages/Supplies.h"

#include <algorithm>
#include <iterator>

namespace assetc {

namespace {

constexpr int kCertain = 200;  // percent, also for a plane that is too weak for its level
// Percent more hit points for each fire that has been left behind by then, but for the first ones:
// not everybody has bought the guns that could take more.
constexpr int kTougher = 30;
constexpr int kSpared = 3;
// Percent that the strength of a late level adds to all its waves, more or less. Written hit points
// weigh the less, the stronger it is.
constexpr int kUsualStrength = 120;

using Wave = std::vector<SceneObject*>;  // its enemies, from the first to come to the last

int rowOf(const SceneObject& enemy) {
    return enemy[kY] - enemy[kOffset];
}

bool leaves(const SceneObject& enemy, Drop drop) {
    return enemy[kDrop] == drop && enemy[kDropChance] >= kCertain;
}

std::vector<Wave> findEnemies(std::vector<SceneObject>& level, const std::vector<size_t>& firsts) {
    std::vector<Wave> waves;
    for (size_t number = 0; number < firsts.size(); ++number) {
        Wave& wave = waves.emplace_back();
        const size_t end = number + 1 < firsts.size() ? firsts[number + 1] : level.size();
        for (size_t i = firsts[number]; i < end; ++i) {
            if (level[i][kClass] == kEnemyClass) wave.push_back(&level[i]);
        }
        // The scene scrolls upwards.
        std::stable_sort(wave.begin(), wave.end(), [](const auto* one, const auto* other) {
            return rowOf(*one) > rowOf(*other);
        });
    }
    return waves;
}

// The enemies of the first `count` waves.
Wave join(const std::vector<Wave>& waves, size_t count) {
    Wave enemies;
    for (size_t i = 0; i < count; ++i) {
        enemies.insert(enemies.end(), waves[i].begin(), waves[i].end());
    }
    return enemies;
}

// Evenly among those who leave nothing else for certain. A lair's monsters would all leave it.
bool leaveFire(const Wave& enemies, int fire) {
    Wave carriers;
    std::copy_if(enemies.begin(), enemies.end(), std::back_inserter(carriers), [](auto* enemy) {
        const bool isFree = (*enemy)[kDropChance] < kCertain || leaves(*enemy, kFire);
        return isFree && !(*enemy)[kLair];
    });
    const int count = static_cast<int>(carriers.size());
    if (count < fire) return false;
    int left = 0, passed = 0;
    for (SceneObject* carrier : carriers) {
        if (left < fire * ++passed / count) {
            (*carrier)[kDrop] = kFire;
            (*carrier)[kDropChance] = kCertain;
        }
        left += leaves(*carrier, kFire);
    }
    return true;
}

// All but those whose freight the player is to get.
void toughen(const Wave& enemies, int fire) {
    int left = 0;
    for (SceneObject* enemy : enemies) {
        if ((*enemy)[kDropChance] < kCertain) {
            (*enemy)[kExtraHitPoints] += kTougher * std::max(std::min(left, fire) - kSpared, 0);
        }
        left += leaves(*enemy, kFire);
    }
}

int sumHitPoints(const Wave& wave, const std::map<int, int>& hitPoints) {
    int sum = 0;
    for (const SceneObject* enemy : wave) {
        const bool isLair = (*enemy)[kLair] != 0;
        const int count = isLair ? (*enemy)[kLairCount] * (*enemy)[kLairWaves] : 1;
        const auto one = hitPoints.find((*enemy)[isLair ? kLairGroup : kGroup]);
        if (one == hitPoints.end()) continue;  // an unknown enemy, which has been told
        sum += one->second * (100 + kUsualStrength + (*enemy)[kExtraHitPoints]) / 100 * count;
    }
    return sum;
}

bool hasReactor(const Wave& wave) {
    return std::any_of(wave.begin(), wave.end(), [](const SceneObject* enemy) {
        const bool isBoss = (*enemy)[kMonster] == 0;
        return leaves(*enemy, kFullFire) && !isBoss;
    });
}

// The number of the wave that is flown in the super form.
size_t findClimax(const std::vector<Wave>& waves, size_t first,
                  const std::map<int, int>& hitPoints) {
    size_t climax = first;
    int most = 0;
    for (size_t number = first; number < waves.size(); ++number) {
        const int sum = hasReactor(waves[number]) ? 0 : sumHitPoints(waves[number], hitPoints);
        if (sum <= most) continue;
        most = sum;
        climax = number;
    }
    return climax;
}

}  // namespace

bool addSupplies(std::vector<SceneObject>& level, const std::vector<size_t>& firsts, int fire,
                 const SceneObject& reactor, const std::map<int, int>& hitPoints) {
    const std::vector<Wave> waves = findEnemies(level, firsts);
    const size_t growing = waves.size() * 2 / 3;
    if (!leaveFire(join(waves, growing), fire)) return false;
    toughen(join(waves, waves.size()), fire);

    const size_t climax = findClimax(waves, growing, hitPoints);
    if (hasReactor(waves[climax])) return true;  // so has each that is left
    const SceneObject last = *join(waves, climax).back();
    SceneObject& freighter = level.emplace_back(reactor);
    freighter[kY] = rowOf(last) + freighter[kOffset];
    freighter[kCamera] = last[kCamera];
    return true;
}

}  // namespace assetc
