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
    Color, ///< four bytes a pixel: red, green, blue, opacity
    Alpha, ///< one byte a pixel
};

/// A picture: a file, whose pixels only engine/view decodes, or pixels that code made.
class Texture : public Asset {
public:
    Texture() = default;
    /// One colour until `SetPixels`.
    Texture(int width, int height, TextureFormat format = TextureFormat::Color);

    /// PNG, or a `PackedPicture`. A broken file keeps a size, so that the placeholder is seen.
    bool Read(std::string_view file) override;

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vector2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    TextureFormat Format() const { return _format; }

    /// The file as it was read; empty for pixels made by code, and when the file was broken.
    const std::string& File() const { return _file; }
    /// Rows from the bottom up; empty for a file.
    const std::vector<uint8_t>& Pixels() const { return _pixels; }
    void SetPixels(int width, int height, TextureFormat format, std::vector<uint8_t> pixels);
    /// For changes in place: `Version` tells that there was one.
    std::vector<uint8_t>& ChangePixels();

    /// Another whenever it shows something else.
    uint32_t Version() const { return _version; }

    bool Smooth = true; ///< blends neighbouring pixels when drawn larger
    bool Repeated = false; ///< goes on beyond its edges, where its last pixels would

    // Of the library that draws.
    mutable std::shared_ptr<void> Uploaded;
    mutable bool IsOpaque = false; ///< nothing shines through any pixel: known once it was drawn

protected:
    /// For a picture that is drawn: it has a size and no pixels.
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
