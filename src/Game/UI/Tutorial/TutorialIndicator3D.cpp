/*
 * Marks an object in the world with a nametag that carries a picture and the distance to the
 * player. The indicator requests the nametag for its anchor and passes its settings to the handler
 * on it. The handler then measures the distance each frame, from the occupied car if there is one.
 * Both showing and hiding use the same anchor, so it must not change in between.
 */
#include "Game/UI/Tutorial/TutorialIndicator3D.h"

#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "XGUI/Names/XNametagNames.h"
#include "XGUI/Nametags/XNametag.h"
#include "XGUI/Nametags/XNametagManager.h"
#include "engine/core/formats.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/text/texts.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "engine/ui/tween_animation.h"

namespace nightlatch {

void TutorialIndicator3D::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(optionalAnchor, indicator, isOptional, customTutorial));
    d.operation<&TutorialIndicator3D::ShowIndicator>();
    d.operation<&TutorialIndicator3D::HideIndicator>();
}

Object& TutorialIndicator3D::Anchor() const
{
    return optionalAnchor ? *optionalAnchor : object();
}

Task<> TutorialIndicator3D::Show()
{
    const Ref<XNametag> nametag = co_await the<XNametagManager>().Get(Anchor(), XNametagNames::IndicatorNametag);
    if (!nametag)
        co_return;
    auto* const handler = nametag->object().find<TutorialIndicator3DHandler>();
    if (!handler)
        co_return logError("Unable to get 3DHandler", object().name);
    // Set before SetUp, which reads it to show or hide the distance label.
    handler->shouldDisplayDistance = !customTutorial;
    handler->SetUp(Anchor(), _playerController ? &_playerController->object() : nullptr, isOptional,
                   isOptional || customTutorial ? &indicator : nullptr);
}

void TutorialIndicator3D::HideIndicator()
{
    the<XNametagManager>().Clear(Anchor(), XNametagNames::IndicatorNametag);
}

void TutorialIndicator3DHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(distanceText, indicatorImage, arrowGroup, tween));
}

void TutorialIndicator3DHandler::onStarted()
{
    the<Texts>().changed.connect(*this, [this] { _shownDistance = -1; });
}

void TutorialIndicator3DHandler::SetUp(Object& thing, Object* player, bool isOptional, const SpriteRef* sprite)
{
    objectTransform = &thing;
    playerTransform = player;
    // Kept from the first call, since a later one would find the picture of an earlier setup here.
    if (!_defaultSprite)
        _defaultSprite = indicatorImage->sprite;
    // An optional sign changes only the picture and keeps the arrow and the small size. With both
    // flags set the optional look wins, but the distance stays hidden.
    const bool isCustom = sprite && !isOptional;
    const Sprite own = sprite ? sprite->Get() : Sprite();
    indicatorImage->sprite = own ? own : _defaultSprite;
    arrowGroup->setActive(!isCustom);
    indicatorImage->find<RectTransform>()->setSizeDelta(isCustom ? Vec2{40, 46} : Vec2{24, 24});
    if (tween)
        tween->setEnabled(isCustom);
    distanceText->object().parent()->setActive(shouldDisplayDistance);
    // No distance is negative, so -1 forces the text to be written again.
    _shownDistance = -1;
    onUpdate(); // it may be drawn before its first one
}

void TutorialIndicator3DHandler::onUpdate()
{
    const Ref<ICarController> car = carManager ? carManager->OccupiedCar().get() : nullptr;
    const Object* const from = car ? &car->object() : playerTransform.get();
    if (!shouldDisplayDistance || !objectTransform || !from)
        return;
    // 12.34 metres become 123 tenths, shown as 12.3 with the unit. The text is rewritten only when
    // this whole number changes.
    const int tenths = int(std::lround(length(objectTransform->position() - from->position()) * 10));
    if (std::exchange(_shownDistance, tenths) == tenths)
        return;
    distanceText->text = numberText(tenths / 10., 1) + 'm';
}

} // namespace nightlatch
