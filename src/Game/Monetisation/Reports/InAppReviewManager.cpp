/*
 * Asks the player to review the game at certain level-ups until one request has gone through.
 * OnLevelUpSignal decides whether to ask and starts AskForReview without waiting for it; a setting
 * remembers success and _isAsking keeps two requests from overlapping.
 */
#include "Game/Monetisation/Reports/InAppReviewManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Signals/PlayerSignals.h"
#include "Utils/Logger.h"
#include "engine/core/enums.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/settings.h"
#include "engine/services/reviews.h"
#include "engine/services/services.h"

namespace nightlatch {

void InAppReviewManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.on<&InAppReviewManager::OnLevelUpSignal>();
}

void InAppReviewManager::OnLevelUpSignal(const LevelUpSignal& signal)
{
    const int levels = _config->Get<int>(ConfigKeys::ReviewEveryNLevelUps);
    // With 5 configured, levels 5, 10 and 15 qualify; 0 turns it off and must be tested before the
    // division. The exchange comes last, since it sets the flag, and only AskForReview clears it.
    if (the<Services>().reviews && levels != 0 && signal.NewLevel % levels == 0 &&
        the<Settings>().get(ReviewKey, 0) <= 0 && !std::exchange(_isAsking, true))
        AskForReview().detach();
}

Task<> InAppReviewManager::AskForReview()
{
    Reviews& reviews = *the<Services>().reviews;
    // Starts as an error so that an exception is not taken for success.
    Reviews::Error error = Reviews::Error::ErrorRequestingFlow;
    try {
        const Task<Reviews::Error> request = reviews.request();
        error = co_await request;
        if (error == Reviews::Error::NoError) {
            const Task<Reviews::Error> launch = reviews.launch();
            error = co_await launch;
        }
    } catch (...) {
        logException("the review");
    }
    // After a failure the setting stays as it was, so the next fitting level asks again.
    if (error == Reviews::Error::NoError)
        the<Settings>().set(ReviewKey, 1);
    else
        Logger::Log(Channel::Platform, "ReviewManager::LaunchReviewFlow " + textOf(error));
    // Reached after an exception too, or no later level-up could ask.
    _isAsking = false;
}

} // namespace nightlatch
