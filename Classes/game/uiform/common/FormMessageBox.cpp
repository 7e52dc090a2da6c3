/*
 * Shows a text and runs one chain of actions on the body "or1", whose last step closes the form.
 */
#include "game/uiform/common/FormMessageBox.h"

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"

namespace zok {

FormMessageBox::FormMessageBox(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormMessageBox::onInit(const std::string& text) {
    setText("tb1", text);
    UIBase* body = findChildByName("or1");
    // Without a body no action could close the form, so it closes at once.
    if (!body) return close();

    body->setOpacity(0);
    // Takes 0.5 + 1.5 + 0.5 = 2.5 seconds in all.
    body->runAction(
        Sequence::create({FadeIn::create(0.5f), DelayTime::create(1.5f),
                          Spawn::create({MoveBy::create(0.5f, {0, 20}), FadeOut::create(0.5f)}),
                          CallFunc::create([this] { close(); })}));
}

}  // namespace zok
