/*
 * Downloads a picture, decodes it and lays it over a control as a sprite. The request carries the
 * control as a raw pointer together with a weak token for its life, so the reply checks the token
 * before it does anything with the control. A reply that fails or cannot be decoded ends the path
 * early, before a sprite is made.
 */
#include "fightServer/paraUrlPic.h"

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Settings.h"
#include "zokCore/component/ui/UIBase.h"

// The address may come from any other player.
static constexpr int kLargestSide = 1024;

void paraUrlPic::paraPicrl(std::string url, cc::UIBase* control, std::weak_ptr<void> token) {
    HttpClient::get().send({std::move(url), HttpRequest::Method::Get, "", "test",
                            [this, control, token](HttpClient* client, HttpResponse* response) {
                                requestCallback(client, response, control, token);
                            },
                            HttpRequest::kLongestPicture, engine::hostsInSettings()});
}

void paraUrlPic::requestCallback(HttpClient*, HttpResponse* response, cc::UIBase* control,
                                 const std::weak_ptr<void>& token) {
    // A token that was never set counts as expired too, so a caller without one gets no picture.
    if (token.expired() || !response || response->tag.empty()) return;
    engine::log("%s completed", response->tag.c_str());
    if (!response->succeeded) {
        engine::log("response failed");
        engine::log("error buffer: %s", response->errorText.c_str());
        return;
    }

    const std::string& bytes = response->body;
    engine::Image image = engine::Image::decode(bytes.data(), bytes.size(), kLargestSide);
    if (image.empty()) return;
    if (Texture* texture = Texture::create(std::move(image))) {
        scalPicrl(control, Sprite::createWithTexture(texture));
    }
}

void paraUrlPic::scalPicrl(cc::UIBase* control, Sprite* sprite) {
    if (!control || !sprite) return;
    const Size room = control->getContentSize();
    // Each axis has its own scale, so the picture fills the control but may be distorted: 50 x 100
    // in a control of 100 x 100 is scaled by 2 and 1.
    sprite->setScaleX(room.width / sprite->getContentSize().width);
    sprite->setScaleY(room.height / sprite->getContentSize().height);
    // The origin of a control is its anchor, most often its middle.
    sprite->setPosition(control->getTouchRect().midX(), control->getTouchRect().midY());
    control->addChild(sprite, 100);
}
