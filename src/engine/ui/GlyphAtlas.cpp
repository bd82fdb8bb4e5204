/*
 * Packs pictures into shared pages, in rows from the lower left corner, and tells where each one
 * landed. `Add` moves to the right, starts a new row when the width runs out and a new page when
 * the height does. Its place carries over from call to call.
 */
#include "engine/ui/GlyphAtlas.h"

#include <algorithm>

namespace Engine {

GlyphAtlas& GlyphAtlas::Shared(TextureFormat format)
{
    static GlyphAtlas letters(TextureFormat::Alpha), pictures(TextureFormat::Color);
    return format == TextureFormat::Alpha ? letters : pictures;
}

GlyphAtlas::Picture GlyphAtlas::Add(const uint8_t* pixels, int width, int height, int stride)
{
    // This gap keeps neighbours apart when they are drawn smaller.
    const int gap = _format == TextureFormat::Alpha ? 1 : 8;
    const int bytes = _format == TextureFormat::Alpha ? 1 : 4;
    width = std::min(width, _size);
    height = std::min(height, _size);
    if (_x + width > _size) {
        _x = 0;
        _y += _rowHeight + gap;
        _rowHeight = 0;
    }
    // A full page is only let go here: it lives on through the shared pointers in the pictures
    // handed out.
    if (!_page || _y + height > _size) {
        _page = std::make_shared<Texture>();
        _page->SetPixels(_size, _size, _format, std::vector<uint8_t>(static_cast<size_t>(_size * _size * bytes)));
        _page->Name = "Letters";
        _x = _y = _rowHeight = 0;
    }
    std::vector<uint8_t>& page = _page->ChangePixels();
    // The first row goes to the highest texture line, since parts are counted from the lower left
    // corner.
    for (int row = 0; row < height; ++row)
        std::copy_n(pixels + static_cast<ptrdiff_t>(row) * stride, width * bytes,
                    page.begin() + (static_cast<ptrdiff_t>(_y + height - 1 - row) * _size + _x) * bytes);

    const float share = 1.0f / static_cast<float>(_size);
    const Rect part{static_cast<float>(_x) * share, static_cast<float>(_y) * share, static_cast<float>(width) * share,
                    static_cast<float>(height) * share};
    _x += width + gap;
    _rowHeight = std::max(_rowHeight, height);
    return {_page, part};
}

} // namespace Engine
