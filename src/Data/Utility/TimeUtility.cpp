/*
 * Keeps one shared count of freezes: each push stops the frame's time scale, and the pop that
 * brings the count to zero sets it to 1 again.
 */
#include "Data/Utility/TimeUtility.h"

#include "Utils/Engine.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

struct Freeze
{
    int counter = 0;
};

} // namespace

void TimeUtility::PushFreeze()
{
    ++the<Freeze>().counter;
    the<Frame>().timeScale = 0;
}

void TimeUtility::PopFreeze()
{
    if (--the<Freeze>().counter <= 0)
        the<Frame>().timeScale = 1;
}

void TimeUtility::ResetFreeze()
{
    the<Freeze>().counter = 0;
    the<Frame>().timeScale = 1;
}

} // namespace nightlatch
