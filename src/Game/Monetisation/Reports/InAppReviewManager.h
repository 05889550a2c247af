#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IConfigProvider;
struct LevelUpSignal;

/// Asks for a review every few levels, until the player has been through it once.
class InAppReviewManager final : public Owner, public ILifetime
{
public:
    static constexpr char ReviewKey[] = "in_app_review"; // a setting of the device

    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}
    void OnLevelUpSignal(const LevelUpSignal& signal);
    void describe(Description& d);

private:
    Task<> AskForReview();

    Inject<IConfigProvider> _config;
    bool _isAsking = false;
};

} // namespace nightlatch
