/*
 * Shows on the minimap's ring how high the alert is and what the police are doing. Up to the
 * moment when they are called, the ring fills with the alert level; while they drive or search, it
 * is full and pulses between two colours. ShowPolice() picks the picture from the police state and
 * from whether the player is spotted, and onUpdate() keeps the pulse going.
 */
#include "Game/UI/HUD/MinimapAlertIndicatorHandler.h"

#include "Data/Variables/Global.h"
#include "Game/Interfaces/World/IAlertManager.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "engine/core/runtime.h"
#include "engine/ui/image.h"
#include "engine/ui/local_text.h"

namespace nightlatch {

void MinimapAlertIndicatorHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(minimapRingFill, spottedIndicator, spottedIndicatorText));
    d.runtime(NAMED(State, IsSpotted));
}

void MinimapAlertIndicatorHandler::onStarted()
{
    if (alertManager)
        alertManager->AlertLevel().observe(*this, [this](int) {
            // In the other states the ring keeps what ShowPolice() gave it, and a new alert level
            // must not overwrite that.
            const PoliceState state = State.get();
            if (state == PoliceState::None || state == PoliceState::Called || state == PoliceState::Patrol)
                ShowAlert();
        });
    Global().PoliceState.observe(*this, [this](PoliceState) { ShowPolice(); });
}

void MinimapAlertIndicatorHandler::onUpdate()
{
    const float now = float(the<Frame>().time());
    if (policeManager) {
        // A sighting counts for one second after it, unless the player is in constant view. A
        // change has to redraw, because the search has separate colours and text for it.
        const bool isSpotted =
            now - policeManager->LastSeenPlayerTime().get() < 1 || policeManager->ConstantSeeingPlayer().get();
        if (isSpotted != IsSpotted.get()) {
            IsSpotted.set(isSpotted);
            ShowPolice();
        }
    }
    if (_highlight) {
        // Runs from 0 to 2 within a second and is folded back: 0.25 seconds give 0.5, 0.5 seconds
        // the full ring2, and 0.75 seconds 0.5 again.
        const float passed = std::fmod(float(the<Frame>().time() - _highlightStart) * 2, 2.f);
        minimapRingFill->color = lerp(_highlight->ring1, _highlight->ring2, passed < 1 ? passed : 2 - passed);
    }
}

void MinimapAlertIndicatorHandler::ShowAlert()
{
    // A level of 35 becomes 0.35, both the place in the gradient and the filled share of the ring.
    const float alert = alertManager ? float(alertManager->AlertLevel().get()) / 100 : 0;
    minimapRingFill->color = ColorAt(minimapConfiguration->AlertGradient, alert);
    minimapRingFill->fillAmount = alert;
}

void MinimapAlertIndicatorHandler::ShowPolice()
{
    const PoliceState state = Global().PoliceState.get();
    State.set(state);
    const auto highlight = [this](const MinimapConfiguration::PoliceColor& colors, const char* text) {
        _highlight = colors;
        _highlightStart = the<Frame>().time();
        minimapRingFill->fillAmount = 1;
        ShowSign(text, colors.header);
    };
    switch (state) {
    case PoliceState::None:
    case PoliceState::Patrol:
        // Has to be cleared, or the next onUpdate() would paint the pulse over the alert colour.
        _highlight.reset();
        ShowAlert();
        spottedIndicator->object().setActive(false);
        break;
    case PoliceState::Called:
        _highlight.reset();
        ShowAlert();
        ShowSign("UI.minimap_spotted_call", minimapConfiguration->PoliceCalled.header);
        break;
    case PoliceState::Driving:
        highlight(minimapConfiguration->PoliceDriving, "UI.minimap_spotted_call");
        break;
    case PoliceState::Searching:
        if (IsSpotted.get())
            highlight(minimapConfiguration->PoliceSpotted, "UI.minimap_spotted_spotted");
        else
            highlight(minimapConfiguration->PoliceSearching, "UI.minimap_spotted_searching");
        break;
    // Ring, pulse and sign stay as the state before left them.
    case PoliceState::Leaving:
        break;
    }
}

void MinimapAlertIndicatorHandler::ShowSign(const char* text, Color color)
{
    spottedIndicator->object().setActive(true);
    spottedIndicator->color = color;
    // The key has to be in place before write() is called.
    spottedIndicatorText->key = text;
    spottedIndicatorText->write();
}

} // namespace nightlatch
