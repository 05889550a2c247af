#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Writes the Text beside it in the player's language: "LocalText": { "key": "Menu.play" }.
class LocalText final : public Component
{
public:
    std::string key; // the table and the text's name in it; what names no table is the text itself
    /// After another key.
    void write();

    void describe(Description& d);

protected:
    void onCreated() override;
};

} // namespace engine
