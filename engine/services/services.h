#pragma once

#include "engine/core/owner.h"

#include <memory>
#include <string>

namespace engine {

class Accounts;
class Ads;
class Analytics;
class AssetPacks;
class Leaderboards;
class Notifications;
class Pages;
class Reviews;
class SavedGames;
class SocialNetwork;
class Store;

/// What the device offers around the program: the<Services>().store. One that is not to be had here is none, so that
/// nobody waits for it.
///
/// These settings of the player's file count on a desktop:
///
///     playerName    who plays; without it nobody is signed in
///     saveCopies    a folder for second copies of saved games
///     analytics     a file that gets what analytics services would, line by line
struct Services : Owner
{
    Services();
    ~Services() override;

    std::unique_ptr<Accounts> accounts;
    std::unique_ptr<SavedGames> savedGames;
    std::unique_ptr<Leaderboards> leaderboards;
    std::unique_ptr<Notifications> notifications;
    std::unique_ptr<Pages> pages;
    std::unique_ptr<Analytics> analytics;
    std::unique_ptr<Store> store;
    std::unique_ptr<Ads> ads;
    std::unique_ptr<Reviews> reviews;
    std::unique_ptr<AssetPacks> assetPacks;
    std::unique_ptr<SocialNetwork> socialNetwork;

    /// Whether the player may be shown windows of other programs, such as a browser. Not while a script plays unseen.
    bool mayOpenWindows = false;

    /// Plays a store and advertisements from a file, for tests: see played.h.
    void play(const std::string& file);
};

} // namespace engine
