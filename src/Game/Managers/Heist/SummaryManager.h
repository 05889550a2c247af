/*
 * Declares the record of one heist: a snapshot from its start, the entries and counters collected
 * on the way, and the results derived from them. Sums, ratings and flags are computed on each call
 * and not stored, so they follow every later Fill or Register call.
 */
#pragma once

#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IConfigProvider;
class IPlayerResourcesManager;
class ISavegameManager;

class SummaryManager final : public Owner, public ISummaryManager
{
public:
    // The type is written with its namespace because this method hides the name City inside the
    // class.
    ModelPtr<nightlatch::City> City() const override { return _city; }
    LevelProgress BeginXP() const override { return _beginXP; }
    int BeginLevel() const override { return _beginLevel; }
    FameRank BeginFameRank() const override { return _beginFameRank; }

    const std::vector<ModelPtr<SummaryEntry>>& Entries() const override { return _entries; }
    int SumValue() const override;
    int SumXP() const override;
    int HighestAlert() const override { return _highestAlert; }
    int PoliceCalled() const override { return _policeCalled; }
    // True only if the police came and SetJailed was not called; without a police call there was
    // nothing to escape from.
    bool PoliceEscaped() const override { return _policeCalled > 0 && !_jailed; }
    bool Jailed() const override { return _jailed; }

    int GetStealthRating() const override;
    int GetRovikRating() const override;
    bool ShouldShow() const override { return SumValue() > 0 || SumXP() > 0 || _highestAlert > 0; }

    void StartRecording(nightlatch::City& city) override;
    void Fill(const IStolenItemsManager& stolen) override;
    void Fill(const IStolenMoneyManager& stolen) override;
    void Fill(const IDestroyedItemsManager& destroyed) override;
    // Overwrites the old number without comparing, so the caller has to pass the peak itself.
    void RegisterHighestAlert(int alert) override { _highestAlert = alert; }
    void RegisterPoliceCalled() override { ++_policeCalled; }
    void SetJailed() override { _jailed = true; }
    void Clear() override;

    void describe(Description& d);

private:
    // Null until StartRecording and again after Clear.
    ModelPtr<nightlatch::City> _city;
    LevelProgress _beginXP;
    int _beginLevel = 0;
    FameRank _beginFameRank{};
    std::vector<ModelPtr<SummaryEntry>> _entries;
    int _highestAlert = 0, _policeCalled = 0;
    bool _jailed = false;

    Inject<IConfigProvider> _configProvider;
    Inject<IPlayerResourcesManager> _playerResourcesManager;
    Inject<ISavegameManager> _savegameManager;
};

} // namespace nightlatch
