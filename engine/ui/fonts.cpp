/*
 * Looks up letters in a list of FreeType faces, measures them in shares of the font size and
 * renders them into an atlas on demand. open() has to come first, since find() falls back to the
 * first face of the weight asked for. Two caches save work: `found` holds face and advance for a
 * letter whatever its size, while `glyphs` holds rendered places and is emptied whenever the atlas
 * has another version.
 */
#include "engine/ui/fonts.h"

#include "engine/ui/atlas.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <stdexcept>

namespace engine {

Fonts::Fonts()
{
    if (FT_Init_FreeType(&library) != 0)
        throw std::runtime_error("no fonts: FreeType does not start");
}

Fonts::~Fonts()
{
    // This closes the faces that are still open as well, so they need no loop of their own.
    FT_Done_FreeType(library);
}

void Fonts::open(const std::vector<std::string>& normal, const std::vector<std::string>& bold)
{
    for (const bool isBold : {false, true}) {
        for (FT_Face face : faces[isBold])
            FT_Done_Face(face);
        faces[isBold].clear();
        found[isBold].clear();
        for (const std::string& file : isBold ? bold : normal) {
            FT_Face face = nullptr;
            if (FT_New_Face(library, file.c_str(), 0, &face) != 0)
                throw std::runtime_error("no font in " + file);
            faces[isBold].push_back(face);
        }
        if (faces[isBold].empty())
            throw std::runtime_error("no fonts are named");
    }
    // What was rendered so far came from the faces closed above.
    glyphs.clear();
    const FT_Face first = faces[0][0];
    const float em = first->units_per_EM;
    if (FT_Load_Char(first, 'H', FT_LOAD_NO_SCALE) == 0)
        capitals = float(first->glyph->metrics.horiBearingY) / em;
}

const Fonts::Found& Fonts::find(char32_t letter, bool isBold)
{
    const auto known = found[isBold].find(letter);
    if (known != found[isBold].end())
        return known->second;
    // A letter that no face has keeps glyph 0 of the preferred face, which is the font's sign for
    // a missing character.
    Found result{faces[isBold].at(0), 0, 0};
    for (FT_Face face : faces[isBold])
        if (const auto glyph = FT_Get_Char_Index(face, letter)) {
            result = {face, glyph, 0};
            break;
        }
    if (FT_Load_Glyph(result.face, result.glyph, FT_LOAD_NO_SCALE) == 0)
        result.advance = float(result.face->glyph->metrics.horiAdvance) / float(result.face->units_per_EM);
    return found[isBold][letter] = result;
}

float Fonts::advance(char32_t letter, bool isBold)
{
    return find(letter, isBold).advance;
}

const Fonts::Glyph& Fonts::glyph(char32_t letter, bool isBold, int pixels, int quarters, Atlas& atlas)
{
    if (atlasVersion != atlas.version()) {
        glyphs.clear();
        atlasVersion = atlas.version();
    }
    // The letter fills the upper half. Below it, 20 pixels, 2 quarters and bold give 160 | 4 | 1 =
    // 165.
    const std::uint64_t key =
        std::uint64_t(letter) << 32 | std::uint64_t(pixels) << 3 | std::uint64_t(quarters) << 1 | std::uint64_t(isBold);
    const auto known = glyphs.find(key);
    if (known != glyphs.end())
        return known->second;

    const Found& wanted = find(letter, isBold);
    Glyph result;
    FT_Set_Pixel_Sizes(wanted.face, 0, FT_UInt(pixels));
    const FT_GlyphSlot slot = wanted.face->glyph;
    if (FT_Load_Glyph(wanted.face, wanted.glyph, FT_LOAD_TARGET_LIGHT) == 0 &&
        slot->format == FT_GLYPH_FORMAT_OUTLINE) {
        // Outlines are measured in 64ths of a pixel, so a quarter is 16.
        FT_Outline_Translate(&slot->outline, quarters * 16, 0);
        FT_Render_Glyph(slot, FT_RENDER_MODE_LIGHT);
        const int width = int(slot->bitmap.width), height = int(slot->bitmap.rows);
        std::vector<Color32> colors;
        for (int row = 0; row < height; ++row)
            for (int column = 0; column < width; ++column) {
                const std::uint8_t cover = slot->bitmap.buffer[row * slot->bitmap.pitch + column];
                colors.push_back({cover, cover, cover, cover});
            }
        result.place = atlas.add(width, height, colors.data());
        result.size = {float(width), float(height)};
        // bitmap_top is the height of the top row above the baseline: with 14 and 18 rows the
        // lower edge lies at -4.
        result.offset = {float(slot->bitmap_left), float(slot->bitmap_top - height)};
    }
    // Adding to the atlas may itself have changed its version. The older places go first, then the
    // new glyph is stored.
    if (atlasVersion != atlas.version()) {
        glyphs.clear();
        atlasVersion = atlas.version();
    }
    return glyphs[key] = result;
}

} // namespace engine
