#pragma once

#include "Database/AssetReferences.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// Explanations that the player is shown once, when he first comes across something.
class TutorialConfiguration : public AbstractGameConfiguration
{
public:
    struct Slide
    {
        std::string text; // "TABLE.KEY", as the title
        SpriteRef image;
        bool useVideo = false;
        AssetReference video;

        void describe(Description& d) { d.authored(NAMED(text, image, useVideo, video)); }
    };
    struct Tutorial
    {
        std::string key, title;
        std::vector<Slide> slides;

        void describe(Description& d) { d.authored(NAMED(key, title, slides)); }
    };
    std::vector<Tutorial> Tutorials;

    /// None for an unknown key.
    const Tutorial* GetTutorial(std::string_view key) const
    {
        const auto found = std::ranges::find(Tutorials, key, &Tutorial::key);
        return found == Tutorials.end() ? nullptr : &*found;
    }

    void describe(Description& d) { d.authored(NAMED(Tutorials)); }
};

} // namespace nightlatch
