#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/scene/Asset.h"

namespace Engine {

enum class TextureFormat : uint8_t {
    Color, ///< There are four bytes a pixel: red, green, blue and opacity.
    Alpha, ///< There is one byte a pixel.
};

/// A picture: a file, whose pixels only engine/view decodes, or pixels that code made.
class Texture : public Asset {
public:
    Texture() = default;
    /// Makes a texture of one colour, until `SetPixels` is called.
    Texture(int width, int height, TextureFormat format = TextureFormat::Color);

    /// Takes in a PNG or a `PackedPicture`. A broken file keeps a size, so that the placeholder is seen.
    bool Read(std::string_view file) override;

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vector2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    TextureFormat Format() const { return _format; }

    /// Gives the file as it was read. It is empty for pixels made by code, and when the file was broken.
    const std::string& File() const { return _file; }
    /// Gives the pixels in rows from the bottom up. They are empty for a file.
    const std::vector<uint8_t>& Pixels() const { return _pixels; }
    void SetPixels(int width, int height, TextureFormat format, std::vector<uint8_t> pixels);
    /// Gives the pixels for changes in place. `Version` tells that there was one.
    std::vector<uint8_t>& ChangePixels();

    /// Gives a number that is another one whenever the texture shows something else.
    uint32_t Version() const { return _version; }

    bool Smooth = true; ///< The texture blends neighbouring pixels when it is drawn larger.
    bool Repeated = false; ///< The texture goes on beyond its edges, where otherwise its last pixels would.

    // This belongs to the library that draws.
    mutable std::shared_ptr<void> Uploaded;
    mutable bool IsOpaque = false; ///< Nothing shines through any pixel. It is known once the texture was drawn.

protected:
    /// Sets the size of a picture that is drawn, and so has no pixels of its own.
    void SetSize(int width, int height);

private:
    int _width = 0;
    int _height = 0;
    TextureFormat _format = TextureFormat::Color;
    std::string _file;
    std::vector<uint8_t> _pixels;
    uint32_t _version = 0;
};

} // namespace Engine
