/*
 * Hands lists of texts, sprites and flags to Fill(), with a small lambda that writes one field of
 * a slot. Setting a text or sprite does not activate its object; that takes the visibility calls.
 */
#include "XGUI/Utils/XSlots.h"

#include "XGUI/Utils/Fill.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace nightlatch {

void XSlots::SetLabelsTexts(const std::vector<std::string>& texts)
{
    Fill(labels, texts, [](Text& label, const std::string& text) { label.text = text; });
}

void XSlots::SetLabelsVisibility(const std::vector<bool>& visibility)
{
    // The text is left alone, so a label can be filled while it is hidden.
    FillVisibility(labels, visibility);
}

void XSlots::SetImagesSprites(const std::vector<Sprite>& sprites)
{
    Fill(images, sprites, [](Image& image, const Sprite& sprite) { image.sprite = sprite; });
}

void XSlots::SetImagesVisibility(const std::vector<bool>& visibility)
{
    FillVisibility(images, visibility);
}

} // namespace nightlatch
