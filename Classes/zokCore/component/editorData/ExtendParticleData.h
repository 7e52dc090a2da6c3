#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace cc {

// Something that an effect does beside showing particles.
struct EventData {
    enum Kind { Sound = 0, SpawnGroup = 1 };

    float kind = Sound;
    float time = 0;    // percent of the emitter's loop or of the particle's life
    std::string name;  // the group
    int intValue = 0;
    float floatValue = 0;
    std::string stringValue;  // the sound file
};

// The settings of one emitter of the particle editor.
struct ExtendParticleData {
    enum EmitterMode { Gravity = 0, Radius = 1 };
    enum ZoneType { Rectangle = 0, Ellipse = 1, CustomZone = 2 };
    // What the particles move with once they are born: nothing, the emitter's parent, the emitter.
    enum PositionType { Free = 0, Relative = 1, Grouped = 2 };
    // Which channels change during a particle's life.
    enum EndColorMode { AllChannels = 0, NoChannel = 1, AlphaOnly = 2, ColorOnly = 3 };

    // Lines run over the emitter's loop, those "OverLife" over each particle's life. Every
    // variance follows its value; colours are four lines: red, green, blue, alpha, 0 to 255.
    enum TimeLineType {
        Count = 0,
        Life = 1,
        Angle = 3,
        GravityX = 5,
        GravityY = 6,
        Speed = 7,
        SpeedOverLife = 9,  // percent, as all factors
        AreaWidth = 10,
        AreaHeight = 11,
        RadialAcceleration = 12,
        TangentialAcceleration = 14,
        RadialFactor = 16,
        TangentialFactor = 17,
        StartRadius = 18,
        EndRadius = 20,  // -1 keeps the start, as for the end size
        RotatePerSecond = 22,
        StartSize = 24,
        EndSize = 26,
        SizeOverLife = 28,
        StartWidth = 29,
        EndWidth = 31,
        WidthOverLife = 33,
        StartHeight = 34,
        EndHeight = 36,
        HeightOverLife = 38,
        StartSpin = 39,
        EndSpin = 41,
        StartColor = 43,
        StartColorVariance = 47,
        EndColor = 51,
        EndColorVariance = 55,
        InitialRotation = 59,
        AlphaOverLife = 61,  // holds where it is not negative
        FanHalfAngle = 62,
        FanJitter = 63,
        TurnOverLife = 64,  // degrees clockwise in each update
        BurstInterval = 65,
        TimeLineTypeCount = 66
    };

    struct TimeLinePropertyData {
        float time;  // percent
        float value;
    };
    struct TimeLine {
        std::vector<TimeLinePropertyData> points;  // by time, from 0 to 100
        float editorValues[2] = {};                // playback does not read them
    };

    // Reads a line, and remembers where it was last.
    struct TimeLineChecker {
        // Without a line, or one without points, 0; a single point holds everywhere.
        float getTimeLineValue(float time, float total);
        void refreshCheckIndex(float time, float total);
        // Whether time makes no difference.
        bool isConstant() const;

        int index = -1;  // of the point that ends the stretch
        const TimeLine* srcTimeLinePtr_ = nullptr;
    };

    // More than this would only come from a damaged file.
    static constexpr int kMostParticles = 16384;

    ExtendParticleData() = default;
    ExtendParticleData(ExtendParticleData&&) = default;
    ExtendParticleData& operator=(ExtendParticleData&&) = default;

    const TimeLine* getTimeLineByType(TimeLineType type) const;

    std::string name;
    std::string namePath;  // group\layer\emitter

    // --- emission
    int maxParticles = 20;
    float duration = 1;  // of a loop
    bool loopForever = true;
    int loopCount = 1;
    bool removeOnFinish = false;
    bool continuousEmission = true;  // or in bursts
    bool fanEmission = false;
    int createZoneType = Rectangle;
    bool zoneBorderOnly = false;
    std::string createZoneName;

    // --- movement
    int emitterMode = Gravity;
    int positionType = Free;
    bool rotationIsDir = false;
    std::string movePathName;

    // --- looks. A batch is what is born in one update.
    std::string texturePath;  // in a packed texture, the name of the frame
    std::string packedTextureName;
    std::string dynamicTextureName;
    int blendSource = 1, blendDestination = 0x0303;
    int endColorMode = AllChannels;
    bool batchStartColor = false;
    bool batchStartSize = false;
    bool constantSize = false;
    bool separateXYSize = false;

    // --- as a sub-emitter, from the particle that it follows
    bool inheritAngle = false;
    bool inheritSpeed = false;
    bool inheritColor = false;

    std::string deathGroupName;
    std::map<TimeLineType, TimeLine> timeLines;
    std::vector<EventData> emitterEvents;  // both by time
    std::vector<EventData> particleEvents;
};

// An atlas of particle pictures.
struct PackedInfo {
    std::string name;
    std::string texturePath;
    std::map<std::string, std::vector<engine::Rect>> frames;  // pixels
};

// The pixels of a drawn shape in which particles are born.
struct ParticleCustomCreateZoneData {
    std::string name;
    engine::Vec2 centre;
    std::vector<uint32_t> points;  // x in the upper half; y counts downwards
};

// A picture that is a grid of frames, numbered row by row from the top left.
struct ParticleClipTextureData {
    std::string name;
    std::string texturePath;
    int columns = 1, rows = 1;
};

struct ParticleDynamicSequenceData {
    int frame = 0;
    int holdCount = 1;  // updates
};

// The frames that each particle goes through.
struct ParticleDynamicTextrueData {
    enum PlayMode { Loop = 0, Once = 1 };  // with any other a particle keeps its first frame

    std::string name;
    int playMode = Loop;
    bool randomStart = false;
    std::string clipTextureName;
    std::vector<ParticleDynamicSequenceData> sequence;
};

}  // namespace cc
