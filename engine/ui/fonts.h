#pragma once

#include "engine/core/values.h"

#include <string>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace engine {

class Atlas;

/// The glyphs of all texts: a normal and a bold face, each with others behind it for the letters that it lacks.
class Fonts
{
public:
    Fonts();
    Fonts(const Fonts&) = delete;
    ~Fonts();

    /// Font files, the preferred first. Throws std::runtime_error for one that can't be read.
    void open(const std::vector<std::string>& normal, const std::vector<std::string>& bold);

    // These are shares of the font size.
    float advance(char32_t letter, bool isBold);
    float capHeight() const { return capitals; }
    static constexpr float lineHeight = 1.2f;

    struct Glyph
    {
        Rect place;        // in the atlas; without a size for a space
        Vec2 offset, size; // in pixels, from the pen to the lower left corner
    };
    /// In the atlas there is one for each quarter of a pixel that it may stand off to the right: 0 to 3.
    const Glyph& glyph(char32_t letter, bool isBold, int pixels, int quarters, Atlas& atlas);

private:
    struct Found
    {
        FT_FaceRec_* face;
        std::uint32_t glyph;
        float advance;
    };
    const Found& find(char32_t letter, bool isBold);

    FT_LibraryRec_* library = nullptr;
    std::vector<FT_FaceRec_*> faces[2];
    std::unordered_map<std::uint32_t, Found> found[2];
    std::unordered_map<std::uint64_t, Glyph> glyphs;
    std::uint32_t atlasVersion = 0;
    float capitals = 0.7f;
};

} // namespace engine
