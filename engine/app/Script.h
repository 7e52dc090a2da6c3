#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

class MainLoop;
struct Image;

// Plays the application as a text says: one step a line, in frames of 1/60 s that follow each
// other as fast as the machine can. '#' begins a comment.
class Script {
public:
    // What a line may begin with, one word or two. `arguments` names what must follow, for example
    // "X Y"; the last may come any number of times when it ends with "...". `run` does the step's
    // work and runs the frames that it takes.
    struct Step {
        std::string name;
        std::string arguments;
        std::function<void(Script&)> run;
    };
    // Every run begins at the same moment and its clock follows the frames, because the game seeds
    // and plans by it. Seconds since 1970.
    static constexpr double kFirstMoment = 1717416000.001;

    // A step of the game's own; scripts that are loaded later know it.
    static void addStep(Step step);
    // What must hold after each step, whatever that was; else it fails the step.
    static void addCheck(std::function<void(Script&)> check);

    // Checks every line. False, with a log line, when the file is missing or a line is no step.
    bool load(const std::string& file);
    // A script that begins with "size" launches the application in a frame of that size.
    Size getFrameSize(Size otherwise) const;
    // The steps in order, up to the first that fails.
    bool play(MainLoop& loop);

    // --- for steps that run

    MainLoop& getLoop() { return *loop_; }
    // For a step that is made of others: runs that line, unless the script has failed.
    void perform(const std::string& line);
    // They are drawn only when the next step asks for a picture.
    void runFrames(int count);
    // Not even then: for steps that run many, one by one.
    void runFramesUnseen(int count) { runFrames(count, false); }
    void runFrameDrawn() { runFrames(1, true); }
    // Seconds by which the wall clock is ahead of the first moment.
    double getTime() const { return skipped_ + frames_ / 60.0; }
    // Puts the wall clock forward between two frames.
    void skipTime(double seconds);
    // Which finger touches from now on; 0 is the first, and the only one that presses most buttons.
    void chooseFinger(int finger) { finger_ = finger; }
    int getFinger() const { return finger_; }
    // In view coordinates.
    void press(Vec2 point);
    void slide(Vec2 to, int frames);
    void lift();
    void tap(Vec2 point);
    // Of the last frame, or of one more when that was not drawn.
    Image takePicture();
    // As NAME.png, into the folder of the shots.
    void savePicture(const std::string& name, const Image& picture);
    void saveShot(const std::string& name);
    const std::string& getFile() const { return file_; }
    int getLineNumber() const { return current_->number; }
    size_t getArgumentCount() const { return current_->arguments.size(); }
    const std::string& getText(size_t argument) const;
    // All words from this one on, with one space between them.
    std::string getTextFrom(size_t argument) const;
    // Fails the step when the argument is no number.
    float getNumber(size_t argument);
    // The first reason counts, and the script ends with this step.
    void fail(const std::string& reason);
    bool hasFailed() const { return failed_; }

private:
    struct Line {
        int number = 0;
        Step step;
        std::vector<std::string> arguments;
    };

    // Nothing, with a log line, when the text is no step.
    std::optional<Line> parse(int number, const std::string& text) const;
    void runFrames(int count, bool drawsLast);

    std::string file_;
    std::vector<Line> lines_;
    MainLoop* loop_ = nullptr;
    const Line* current_ = nullptr;
    int finger_ = 0;
    std::map<int, Vec2> fingerPlaces_;
    int frames_ = 0;
    double skipped_ = 0;
    bool shotFollows_ = false;
    bool isDrawn_ = false;
    bool failed_ = false;
};

}  // namespace engine
