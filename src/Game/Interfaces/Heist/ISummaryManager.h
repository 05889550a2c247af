#pragma once

#include "Data/World/WorldEnums.h"
#include "Database/ModelPtr.h"
#include "engine/core/describe.h"

#include <vector>

namespace nightlatch {

class City;
class IDestroyedItemsManager;
class IStolenItemsManager;
class IStolenMoneyManager;
class SummaryEntry;

/// The record of the last heist, from the arrival in the city until the player has seen the summary at home.
class ISummaryManager
{
public:
    virtual ~ISummaryManager() = default;

    // As it was when the heist began. No city means that there is no record.
    virtual ModelPtr<nightlatch::City> City() const = 0;
    struct LevelProgress
    {
        int experience = 0, needed = 0; // within the level
        void describe(Description& d) { d.runtime(NAMED(experience, needed)); }
    };
    virtual LevelProgress BeginXP() const = 0;
    virtual int BeginLevel() const = 0;
    virtual FameRank BeginFameRank() const = 0;

    // What happened.
    virtual const std::vector<ModelPtr<SummaryEntry>>& Entries() const = 0;
    virtual int SumValue() const = 0;
    virtual int SumXP() const = 0;
    virtual int HighestAlert() const = 0; // from 0 to 100
    virtual int PoliceCalled() const = 0; // times
    virtual bool PoliceEscaped() const = 0;
    virtual bool Jailed() const = 0;

    // How well it was done.
    virtual int GetStealthRating() const = 0; // from 1 to 5, the best
    virtual int GetRovikRating() const = 0;   // from 1, the best, to 5

    /// Whether there is anything worth a summary.
    virtual bool ShouldShow() const = 0;

    // Recording.
    virtual void StartRecording(nightlatch::City& city) = 0;
    virtual void Fill(const IStolenItemsManager& stolen) = 0;
    virtual void Fill(const IStolenMoneyManager& stolen) = 0;
    virtual void Fill(const IDestroyedItemsManager& destroyed) = 0;
    virtual void RegisterHighestAlert(int alert) = 0;
    virtual void RegisterPoliceCalled() = 0;
    virtual void SetJailed() = 0;
    virtual void Clear() = 0;
};

} // namespace nightlatch
