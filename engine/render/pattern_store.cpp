/*
 * Paints patterns on the processor and keeps them as layers of an array texture, where a pattern's
 * index in the catalogue is also its layer. Binding the texture first paints and uploads whatever
 * has come into use since the last call, so later calls are cheap. The soft forms stand apart from
 * this: they are computed from formulas into one strip of pixels and returned without touching a
 * texture.
 */
#include "engine/render/pattern_store.h"

#include "engine/core/runtime.h"
#include "engine/core/workers.h"

namespace engine {

void PatternStore::bind(const Tableau& tableau)
{
    constexpr int size = 256, levels = 9;
    const int count = tableau.catalogue.patternCount();
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    // An empty list also means that the texture has no storage yet. glTexStorage3D fixes the
    // number of layers for good, so the catalogue has to be complete by then.
    if (painted.empty()) {
        glTexStorage3D(GL_TEXTURE_2D_ARRAY, levels, GL_RGBA8, size, size, count);
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
        painted.resize(std::size_t(count));
    }
    std::vector<int> wanted;
    for (int i = 0; i < count; ++i)
        if (tableau.patternsInUse[std::size_t(i)] && !painted[std::size_t(i)])
            wanted.push_back(i);
    if (wanted.empty())
        return;
    std::vector<Picture> pictures(wanted.size());
    // Each worker writes only its own picture. The GL calls and the writes to painted, whose bits
    // share memory, follow on this thread.
    the<Workers>().parallel(wanted.size(),
                            [&](std::size_t i) { pictures[i] = paint(tableau.catalogue.patternAt(wanted[i]), size); });
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, wanted[i], size, size, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                        pictures[i].pixels.data());
        painted[std::size_t(wanted[i])] = true;
    }
    glGenerateMipmap(GL_TEXTURE_2D_ARRAY);
}

Picture paintSoftForms()
{
    constexpr int size = 128, forms = 5;
    // It falls when from is the larger: fade(1, 0.2f, 0.6f) has t = 0.5 and gives 0.5.
    const auto fade = [](float from, float to, float x) {
        const float t = clamp((x - from) / (to - from), 0.f, 1.f);
        return t * t * (3 - 2 * t);
    };
    const auto coverage = [&](SoftSprite::Form form, float u, float v) { // both from -1 to 1
        const float a = std::abs(u), b = std::abs(v), r = std::hypot(u, v);
        switch (form) {
        case SoftSprite::Form::Glow: {
            const float q = std::max(0.f, 1 - r);
            return q * q * 0.55f + 0.45f * q * q * q * q * q;
        }
        case SoftSprite::Form::Square:
            return fade(1, 0.2f, a) * fade(1, 0.2f, b);
        case SoftSprite::Form::Cone: {
            const float down = (1 - v) / 2, width = 0.16f + 0.80f * down;
            return fade(width, width * 0.25f, a) * std::pow(1 - down, 1.3f) * fade(0, 0.05f, down);
        }
        case SoftSprite::Form::Window: // four panes of moonlight on the floor
            return fade(0.95f, 0.84f, a) * fade(0.95f, 0.84f, b) * (1 - 0.8f * fade(0.09f, 0.03f, a)) *
                   (1 - 0.8f * fade(0.08f, 0.03f, std::abs(v - 0.1f)));
        case SoftSprite::Form::Disc:
            return fade(1, 0.88f, r);
        }
        return 0.f;
    };
    Picture picture(size * forms, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size * forms; ++x) {
            const float u = (float(x % size) + 0.5f) / size * 2 - 1, v = (float(y) + 0.5f) / size * 2 - 1;
            const float share = clamp(coverage(SoftSprite::Form(x / size), u, v), 0.f, 1.f);
            // Four equal channels make white already multiplied with its alpha; a share of 0.5
            // becomes 128.
            std::fill_n(&picture.pixels[std::size_t(y * size * forms + x) * 4], 4, std::uint8_t(share * 255 + 0.5f));
        }
    return picture;
}

} // namespace engine
