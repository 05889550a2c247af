#pragma once

#include "Utils/Engine.h"
#include "engine/core/owner.h"
#include "engine/ui/sprite.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace nightlatch {

/// The places of a popup or tooltip that code fills by their numbers. Each list begins with the first one; what comes
/// after its end stays as it is, and what there is no place for is logged.
class XSlots
{
public:
    std::vector<Ref<Text>> labels;
    std::vector<Ref<Image>> images;

    void SetLabelsTexts(const std::vector<std::string>& texts);
    void SetLabelsVisibility(const std::vector<bool>& visibility);
    void SetImagesSprites(const std::vector<Sprite>& sprites);
    void SetImagesVisibility(const std::vector<bool>& visibility);
};

} // namespace nightlatch
