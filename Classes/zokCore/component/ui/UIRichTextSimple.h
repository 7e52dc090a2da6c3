#pragma once

#include "zokCore/component/ui/UILabelBase.h"

namespace cc {

class CustomListView;

// A text with mark-up. One that may be longer than its box stands in a list, and the player scrolls
// it.
class UIRichTextSimple : public CreateT<UIRichTextSimple, UILabelBase> {
public:
    UIRichTextSimple(const std::string& formName, const std::string& elementName,
                     const UISourceControlData& record);
    // One that code makes. The place is in the editor's space; a text of one line may leave it.
    UIRichTextSimple(const std::string& markup, const Rect& place, bool oneLine,
                     float verticalSpace);

    // Adds the tags "aniplayer" and "netImage" to the mark-up of all rich texts.
    static void addAniPlayerTagDescription();

    using UILabelBase::setString;
    void setString(const std::string& markup) override { setString(markup, true); }
    void setString(const std::string& markup, bool translated);
    std::string getString() const override { return markup_; }

    // Of the text alone, without the rest of the box.
    Size getRealSize() const;
    Size getInnerLabelContentSize() const override { return getRealSize(); }
    int getRenderElementsRowCount() const;

protected:
    void fitContent(Size box) override;

private:
    void makeScrollable();

    std::string markup_;  // as it is shown
    RichText* text_;
    CustomListView* list_ = nullptr;
    bool oneLine_;
};

}  // namespace cc
