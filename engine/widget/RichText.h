#pragma once

#include "engine/text/TextLayout.h"
#include "engine/widget/MyXMLVisitor.h"
#include "engine/widget/Widget.h"

namespace engine {

class Label;

// A text with mark-up: runs of different looks, pictures and links. Its size is that of the text,
// and right as soon as anything has been set.
class RichText : public Widget {
public:
    using Attributes = MyXMLVisitor::Attributes;
    using TagDescription = MyXMLVisitor::TagDescription;

    static RichText* create(const std::string& markup = "");
    RichText();

    // --- what holds outside all tags, for mark-up that is read afterwards

    void setFontFace(const std::string& face) { outside_.face = face; }
    void setFontSize(float size) { outside_.size = size; }
    // As in the mark-up.
    void setFontColor(const std::string& color);

    // --- content

    // Replaces what was there.
    void initWithXML(const std::string& markup);
    void removeAllElements();
    // A tag that all rich texts know from now on.
    static void setTagDescription(const std::string& tag, TagDescription description);

    // --- layout

    // Lines are broken at this width; with 0, the default, only where the text says so.
    void setWrapWidth(float width);
    // Whether broken lines are made even; off by default.
    void setBalance(bool balance);
    void setVerticalSpace(float space);  // between two lines
    void formatText();
    Size getRealSize() const { return getContentSize(); }
    int getRowCount() const { return rowCount_; }

    // Only links take touches.
    bool containsPoint(Vec2 worldPoint) const override { return !getLinkAt(worldPoint).empty(); }

protected:
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    // Neighbours in `characters` that come from one element. A node counts as one character.
    struct Run {
        const RichElement* element;
        size_t begin, end;
    };
    struct Content {
        std::u32string characters;
        std::vector<float> advances;
        std::vector<Run> runs;
    };
    struct Link {
        Rect area;
        std::string address;
    };
    struct Line;

    Content measure() const;
    Line makeLine(const Content& content, const TextLine& range);
    static float heightOfEmptyLine(const Content& content, size_t character);
    void place(const Line& line, float baseline);
    std::string getLinkAt(Vec2 worldPoint) const;

    RichStyle outside_;
    std::vector<RichElement> elements_;
    float wrapWidth_ = 0;
    bool balance_ = false;
    float verticalSpace_ = 0;

    std::vector<RefPtr<Label>> labels_;
    std::vector<Link> links_;
    int rowCount_ = 0;
};

}  // namespace engine
