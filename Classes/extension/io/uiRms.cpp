#include "extension/io/uiRms.h"

#include <string>

#include "core/ByteReader.h"
#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "extension/io/uiData.h"
#include "extension/io/uiDataTime.h"

namespace {

// Behind the fields there is room for 420 more numbers, which are 0.
constexpr size_t kRecordSize = 1847;

std::string recordPath() {
    return engine::Files::get().writablePath() + "quorva_x_rms_db";
}

// The fields in the order of the file.
template <class Field>
void forEachField(Field field) {
    field(uiData::_musicOn);
    field(uiData::_soundOn);
    field(uiData::privacyShowCount);
    field(uiData::teachIndex);
    field(uiData::firstRate);
    field(uiData::winCount);
    field(uiData::curCoin);
    field(uiData::curZuan);
    for (int& reported : uiData::eventOnce) field(reported);
    field(uiDataTime::installDays);
    field(uiDataTime::lastLoginAllDays);
    field(uiDataTime::curdayLoginCount);
    field(uiDataTime::curdayWinCount);
    field(uiDataTime::curdayFailCount);
    field(uiDataTime::rateShowAllCount);
    field(uiDataTime::curdayShowRateCount);
    field(uiDataTime::loginDays7);
    field(uiDataTime::firstLoginAllDays);
    field(uiDataTime::last7AllDays);
    field(uiDataTime::loginDays28);
    field(uiDataTime::last28AllDays);
    field(uiDataTime::lastOnlineSecs);
    field(uiDataTime::onLineSecond);
    field(uiDataTime::onLineAccSecond);
}

struct Reading {
    zok::ByteReader& in;

    void operator()(bool& value) { value = next<uint8_t>() != 0; }
    template <class Number>
    void operator()(Number& value) {
        value = next<int32_t>();
    }
    // Once a field did not fit, the bytes that it left belong to no other one.
    template <class Number>
    Number next() {
        return in.ranOut() ? Number(0) : in.littleEndianNumber<Number>();
    }
};

struct Writing {
    std::string& out;

    void operator()(bool value) { out += value ? '\1' : '\0'; }
    void operator()(int value) {
        for (int shift = 0; shift < 32; shift += 8) out += static_cast<char>(value >> shift);
    }
};

}  // namespace

void uiRms::readRMS() {
    zok::ByteReader in(recordPath());
    // An empty one says no more than a missing one, and must not switch the sound off.
    if (in.size() == 0) {
        engine::log("file isNULL");
        return;
    }
    engine::log("file isOK");
    Reading reading{in};
    int versionOfFile = 0;
    reading(versionOfFile);
    forEachField(reading);
}

void uiRms::writeRMS() {
    uiDataTime::recordTimeData();

    std::string record;
    Writing writing{record};
    writing(uiData::Version);
    forEachField(writing);
    record.resize(kRecordSize);
    const bool written =
        engine::Files::get().writeSafely(recordPath(), record.data(), record.size());
    engine::log(written ? "file isOK" : "file isNULL");
}
