#pragma once

#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// Numbers that the game shares with the graphs that designers write, which know them as
/// {Constants.Items.LightWeightMaxValue}. No rule of the game itself reads those marked as for graphs.
class Constants : public AbstractGameConfiguration
{
public:
    static const Constants& Get() { return GetInstance<Constants>(); }

    int MaxTipsCount = 0;          // that the loading screen chooses from
    int OutOfUsablesTimeLimit = 0; // for graphs

    struct TutorialGroup
    {
        int MinimumRequiredMoneyToProceed = 0; // for graphs
        void describe(Description& d) { d.authored(NAMED(MinimumRequiredMoneyToProceed)); }
    } Tutorial;

    struct ConfigsGroup
    {
        std::string PawnShopDailyLimitKey, DailyRewardsKey; // for graphs: names of tuning values
        void describe(Description& d) { d.authored(NAMED(PawnShopDailyLimitKey, DailyRewardsKey)); }
    } Configs;

    struct PlayerGroup
    {
        float CrouchingNoiseMultiplier = 0, SprintingNoiseMultiplier = 0, MovementNoiseMultiplier = 0; // for graphs
        void describe(Description& d)
        {
            d.authored(NAMED(CrouchingNoiseMultiplier, SprintingNoiseMultiplier, MovementNoiseMultiplier));
        }
    } Player;

    struct SkillsGroup
    {
        float ItemChanceMultipiler = 0; // by which each level of luck helps with what is worth most
        void describe(Description& d) { d.authored(NAMED(ItemChanceMultipiler)); }
    } Skills;

    struct ItemsGroup
    {
        int LightWeightMaxValue = 0, AverageWeightMaxValue = 0; // the first weight that is no longer light, or average
        void describe(Description& d) { d.authored(NAMED(LightWeightMaxValue, AverageWeightMaxValue)); }
    } Items;

    struct LockpickingGroup
    {
        // For each layer of a lock: degrees below which a turn is only a tremble, and the share by which the right
        // place becomes narrower.
        float Layer1Threshold = 0, Layer2Threshold = 0, Layer3Threshold = 0;
        float Layer1TolerancyDecrease = 0, Layer2TolerancyDecrease = 0, Layer3TolerancyDecrease = 0;
        void describe(Description& d)
        {
            d.authored(NAMED(Layer1Threshold, Layer2Threshold, Layer3Threshold));
            d.authored(NAMED(Layer1TolerancyDecrease, Layer2TolerancyDecrease, Layer3TolerancyDecrease));
        }
    } Lockpicking;

    struct SafeCrackingGroup
    {
        float Level1SpinningSpeed = 1, Level2SpinningSpeed = 1, Level3SpinningSpeed = 1; // of the dial, by the finger's
        int Level1and2Notches = 0, Level3Notches = 0, Level1TopBarNotches = 0,
            Level2and3TopBarNotches = 0; // for graphs
        int DownTolerance = 0;           // numbers that the dial may be off
        int UpTolerance = 0;             // for graphs
        float HintCooldown = 0;          // seconds without a move until the hint comes; for lock picking too
        // The lines above the dial: how high they jump by how near the number is, and seconds for one jump.
        float TopBarCorrectNotchSizeMin = 0, TopBarCorrectNotchSizeMax = 0;
        float TopBarCloseNotchSizeMin = 0, TopBarCloseNotchSizeMax = 0;
        float TopBarNormalNotchSizeMin = 0, TopBarNormalNotchSizeMax = 0;
        float TopBarNotchJiggleTime = 0;
        void describe(Description& d)
        {
            d.authored(NAMED(Level1SpinningSpeed, Level2SpinningSpeed, Level3SpinningSpeed, DownTolerance, UpTolerance,
                             HintCooldown));
            d.authored(NAMED(Level1and2Notches, Level3Notches, Level1TopBarNotches, Level2and3TopBarNotches));
            d.authored(NAMED(TopBarCorrectNotchSizeMin, TopBarCorrectNotchSizeMax, TopBarCloseNotchSizeMin,
                             TopBarCloseNotchSizeMax, TopBarNormalNotchSizeMin, TopBarNormalNotchSizeMax,
                             TopBarNotchJiggleTime));
        }
    } SafeCracking;

    void describe(Description& d)
    {
        d.authored(NAMED(MaxTipsCount, OutOfUsablesTimeLimit));
        d.authored(NAMED(Tutorial, Configs, Player, Skills, Items, Lockpicking, SafeCracking));
    }
};

} // namespace nightlatch
