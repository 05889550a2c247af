#pragma once

#include "Data/World/WorldEnums.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/dates.h"

namespace nightlatch {

struct HoursRange
{
    TimeSpan from, to;
    void describe(Description& d) { d.runtime(NAMED(from, to)); }
};

/// When it is day and when night.
class DayCycleConfiguration : public AbstractGameConfiguration
{
public:
    std::map<DayLapse, std::string> dayLapseHours; // "07:00-21:00"; may cross midnight

    // Hours that are missing or wrong raise GameException 125.
    HoursRange GetHoursRange(DayLapse lapse) const;
    /// Day when it is neither.
    DayLapse GetCurrentDayLapse(DateTime now) const;

    void describe(Description& d)
    {
        d.authored(NAMED(dayLapseHours));
        d.operation<&DayCycleConfiguration::GetHoursRange, &DayCycleConfiguration::GetCurrentDayLapse>();
    }
};

} // namespace nightlatch
