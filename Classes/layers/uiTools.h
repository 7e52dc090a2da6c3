#pragma once

#include <functional>
#include <string>

#include "core/EngineNames.h"

// A moment of the local calendar.
struct MyDate {
    int year, month, day;  // month and day count from 1
    int hour, minute, second;
    int dayOfYear, dayOfWeek;  // both count from 0; 0 is Sunday
};

// The small helpers of the older screen kit.
class uiTools {
public:
    // --- layouts

    using NodeCallback = std::function<void(Node*)>;

    // With its labels, which are written in English, in the player's language. Null when the file
    // is missing.
    static Node* createLayout(const std::string& file);
    // Lets the node move as the layout's file says, from the first frame on. The node is that
    // layout, often as a part of another one. Null when the file says nothing.
    static Timeline* playTimeLineAni(Node* node, const std::string& file, bool loop);
    // The node grows to its full size, then hears of it.
    static void uiOpenEffect(Node* node, const NodeCallback& whenOpen, float seconds, float scaleX,
                             float scaleY);
    // The node gives way and springs back. One that is mirrored stays so.
    static void uiButtonPressedEffect(Node* node, const NodeCallback& whenOver, float seconds,
                                      float scaleX, float scaleY);

    // --- dates

    static MyDate getcurrTime();
    // Days since the first of January of the year 1.
    static int GetAbsDays(const MyDate& date);
    // Seconds since the day of the first start began. A date before that day, or more than 3599
    // days after it, counts as that day.
    static int GetAbsSecs(const MyDate& date);
};
