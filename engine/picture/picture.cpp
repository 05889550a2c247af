/*
 * Turns PNG or JPEG files into Pictures and Pictures into PNG files, with stb compiled into this
 * unit. The static defines keep its functions private, so that another copy in the program doesn't
 * clash with them. Both directions work in memory, on four bytes a pixel.
 */
#include "engine/picture/picture.h"

#include <stdexcept>

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
// stb refuses a larger width or height while it reads the header, before it allocates the pixels.
// decodePicture() then throws.
#define STBI_MAX_DIMENSIONS 8192
#define STBI_NO_STDIO
#include <stb/stb_image.h>
#define STB_IMAGE_WRITE_STATIC
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STBI_WRITE_NO_STDIO
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace engine {

Color32 Picture::at(int x, int y) const
{
    if (x < 0 || y < 0 || x >= width || y >= height)
        return {0, 0, 0, 0};
    // Row, then column, times four bytes: in a picture 10 wide, (3, 2) starts at byte 92. The
    // casts keep the product from overflowing an int.
    const std::uint8_t* p = &pixels[(std::size_t(y) * std::size_t(width) + std::size_t(x)) * 4];
    return {p[0], p[1], p[2], p[3]};
}

Picture decodePicture(const std::vector<std::uint8_t>& file)
{
    int width = 0, height = 0, channels = 0;
    // stb takes the length as an int, so a larger one would be cut off by the cast.
    if (file.size() > INT32_MAX)
        throw std::runtime_error("the picture is too large");
    // The 4 makes stb fill up to four channels whatever the file has; `channels` tells the file's
    // own number and isn't needed. The copy below relies on that size.
    stbi_uc* const pixels = stbi_load_from_memory(file.data(), int(file.size()), &width, &height, &channels, 4);
    if (!pixels)
        throw std::runtime_error(std::string("no picture: ") + stbi_failure_reason());
    Picture picture(width, height);
    std::copy_n(pixels, picture.pixels.size(), picture.pixels.begin());
    stbi_image_free(pixels);
    return picture;
}

std::vector<std::uint8_t> encodePng(const Picture& picture)
{
    std::vector<std::uint8_t> file;
    // stb takes a plain function pointer, so the lambda can't capture `file` and gets it through
    // the context argument. Pieces are appended as they come.
    const auto write = [](void* to, void* data, int size) {
        auto& bytes = *static_cast<std::vector<std::uint8_t>*>(to);
        bytes.insert(bytes.end(), static_cast<std::uint8_t*>(data), static_cast<std::uint8_t*>(data) + size);
    };
    stbi_write_png_to_func(write, &file, picture.width, picture.height, 4, picture.pixels.data(), picture.width * 4);
    return file;
}

} // namespace engine
