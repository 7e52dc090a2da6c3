/*
 * Keeps what a battle's preparation has taken in saved fields until it is given back or used up.
 * The taking methods fill the fields, returnAll gives everything back, and spend gives back the
 * props alone and clears the rest. Each change of the stock shares a Hold with the change of its
 * field, so that the two are stored together.
 */
#include "player/Escrow.h"

#include "engine/base/Lists.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

void Escrow::load() {
    SavedRecord::load();
    returnAll();
}

void Escrow::addProp(int kind) {
    if (!engine::hasIndex(props_(), kind)) return;
    ++props_.unsaved()[size_t(kind)];
    props_.save();
}

void Escrow::takePiece(int plane) {
    const KeyValueStore::Hold together;
    // The field has room for one plane, so a piece still held would be lost if it were
    // overwritten.
    returnPiece();
    player().addPlaneShipCount(plane, -1);
    piece_ = plane;
}

void Escrow::takeFee(int coins, int jewels) {
    const KeyValueStore::Hold together;
    if (coins > 0) money().plusCoin(-coins);
    if (jewels > 0) money().plusJewel(-jewels);
    fee_ += coins;
    jewels_ += jewels;
}

void Escrow::returnProps() {
    if (props_() == props_.first()) return;
    const KeyValueStore::Hold together;
    for (int kind = 0; kind < int(props_().size()); ++kind) {
        if (props_()[size_t(kind)] > 0) player().setPropCount(kind, props_()[size_t(kind)]);
    }
    props_ = {};
}

void Escrow::returnPiece() {
    if (piece_() == 0) return;
    const KeyValueStore::Hold together;
    player().addPlaneShipCount(piece_(), 1);
    piece_ = 0;
}

void Escrow::returnAll() {
    const KeyValueStore::Hold together;
    returnProps();
    returnPiece();
    if (fee_() > 0) money().plusCoin(fee_());
    if (jewels_() > 0) money().plusJewel(jewels_());
    fee_ = 0;
    jewels_ = 0;
}

void Escrow::spend() {
    const KeyValueStore::Hold together;
    // Must come before forget, which clears the props without giving them back.
    returnProps();
    forget();
}

void Escrow::forget() {
    const KeyValueStore::Hold together;
    props_ = {};
    piece_ = 0;
    fee_ = 0;
    jewels_ = 0;
}

}  // namespace zok
