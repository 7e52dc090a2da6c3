#include "engine/app/TypingEvents.h"

#include <SDL.h>

#include "engine/input/TextInput.h"

namespace engine {

namespace {

void pressKey(TextInput& writer, const SDL_Keysym& key) {
    static constexpr struct {
        int systemKey;
        TextInput::Key key;
    } kKeys[] = {
        {SDLK_BACKSPACE, TextInput::Key::Backspace}, {SDLK_DELETE, TextInput::Key::Delete},
        {SDLK_LEFT, TextInput::Key::Left},           {SDLK_RIGHT, TextInput::Key::Right},
        {SDLK_HOME, TextInput::Key::Home},           {SDLK_END, TextInput::Key::End},
        {SDLK_RETURN, TextInput::Key::Done},         {SDLK_KP_ENTER, TextInput::Key::Done},
        {SDLK_ESCAPE, TextInput::Key::Done},         {SDLK_AC_BACK, TextInput::Key::Done},
    };
    for (const auto& row : kKeys) {
        if (row.systemKey == key.sym) {
            writer.pressKey(row.key);
            return;
        }
    }
    if (key.sym == SDLK_v && (key.mod & KMOD_CTRL)) {
        char* pasted = SDL_GetClipboardText();
        writer.insertText(pasted);
        SDL_free(pasted);
    }
}

}  // namespace

void TypingEvents::followFocus() {
    const bool wanted = TextInput::getFocused();
    if (wanted == bool(SDL_IsTextInputActive())) return;
    wanted ? SDL_StartTextInput() : SDL_StopTextInput();
}

bool TypingEvents::take(const SDL_Event& event) {
    TextInput* writer = TextInput::getFocused();
    switch (event.type) {
        case SDL_TEXTINPUT:
            if (writer) writer->insertText(event.text.text);
            return true;
        case SDL_TEXTEDITING:
            if (writer) writer->setComposition(event.edit.text);
            return true;
        case SDL_KEYDOWN:
            if (!writer) return false;
            keysDown_.insert(event.key.keysym.sym);
            pressKey(*writer, event.key.keysym);
            return true;
        case SDL_KEYUP:
            return keysDown_.erase(event.key.keysym.sym) > 0;
    }
    return false;
}

}  // namespace engine
