/*
 * Runs the start-up once: the record first, since the day and countdown sums need its values.
 */
#include "extension/io/uiData.h"

#include "extension/io/uiDataTime.h"
#include "extension/io/uiRms.h"

uiData& uiData::Ins() {
    static uiData instance;
    return instance;
}

uiData::uiData() {
    uiRms::readRMS();
    uiDataTime::initAfterReadRms();
}
