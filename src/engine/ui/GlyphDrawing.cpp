/*
 * Turns a letter of an opened font into a picture in the shared atlas, with lengths as shares of
 * the font size. Fonts with ready pictures in colour have their pixels copied; for others the
 * outline is cut into straight pieces and combined with the drawn bitmap into a distance field.
 * Both ways read the face's one glyph slot, so each load must be used up before the next. What
 * cannot be loaded or drawn becomes the box.
 */
#include "engine/ui/GlyphDrawing.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include FT_OUTLINE_H

#include "engine/ui/DistanceField.h"
#include "engine/ui/GlyphAtlas.h"

namespace Engine {

namespace {

constexpr int PICTURE_SIZE = GLYPH_PICTURE_SIZE;
constexpr float UNITS_A_PIXEL = 64.0f; ///< The font library counts lengths in 64ths of a pixel.

/// Reads a letter's outline as straight pieces.
struct OutlineReader {
    std::vector<OutlinePiece> Pieces;
    Vector2 Pen;

    static Vector2 Pixels(const FT_Vector* point)
    {
        return {static_cast<float>(point->x) / UNITS_A_PIXEL, static_cast<float>(point->y) / UNITS_A_PIXEL};
    }
    void LineTo(Vector2 to)
    {
        Pieces.push_back({Pen, to});
        Pen = to;
    }
    void CurveTo(Vector2 control, Vector2 control2, Vector2 to)
    {
        // Pieces of three pixels look as good as round ones.
        const float length = (control - Pen).Length() + (control2 - control).Length() + (to - control2).Length();
        // The length is that of the way over the controls: 30 pixels give 10 pieces. The limits
        // keep short curves bent, and long ones from growing costly.
        const int count = std::clamp(static_cast<int>(length / 3.0f), 2, 16);
        // `LineTo` moves the pen, so the curve's start must be kept.
        const Vector2 from = Pen;
        for (int i = 1; i <= count; ++i) {
            const float t = static_cast<float>(i) / static_cast<float>(count);
            const Vector2 middle = Lerp(control, control2, t);
            // Blending neighbouring points again and again until one is left gives the point of
            // the cubic curve at t. The last round has t = 1 and ends at the curve's end.
            LineTo(Lerp(Lerp(Lerp(from, control, t), middle, t), Lerp(middle, Lerp(control2, to, t), t), t));
        }
    }

    static std::vector<OutlinePiece> Read(FT_Outline& outline)
    {
        // The library hands the reader back as `self`, and goes on only while a step answers 0.
        // The two zeros at the end leave the coordinates unshifted, in 64ths of a pixel.
        static constexpr FT_Outline_Funcs STEPS{
            [](const FT_Vector* to, void* self) {
                // A new contour begins here, so the pen jumps without leaving a piece.
                static_cast<OutlineReader*>(self)->Pen = Pixels(to);
                return 0;
            },
            [](const FT_Vector* to, void* self) {
                static_cast<OutlineReader*>(self)->LineTo(Pixels(to));
                return 0;
            },
            [](const FT_Vector* control, const FT_Vector* to, void* self) {
                auto& reader = *static_cast<OutlineReader*>(self);
                // Two controls at this share of the way give the same curve as one.
                constexpr float SAME_CURVE = 2.0f / 3.0f;
                // Along one axis, a curve from 0 to 6 with its control at 3 gets the controls 2
                // and 4.
                reader.CurveTo(Lerp(reader.Pen, Pixels(control), SAME_CURVE),
                               Lerp(Pixels(to), Pixels(control), SAME_CURVE), Pixels(to));
                return 0;
            },
            [](const FT_Vector* control, const FT_Vector* control2, const FT_Vector* to, void* self) {
                static_cast<OutlineReader*>(self)->CurveTo(Pixels(control), Pixels(control2), Pixels(to));
                return 0;
            },
            0,
            0};
        OutlineReader reader;
        FT_Outline_Decompose(&outline, &STEPS, &reader);
        // A member of a local object is not moved by itself on return, so without this the pieces
        // would be copied.
        return std::move(reader.Pieces);
    }
};

/// Turns a colour to the silver that is as bright.
void MakeSilver(uint8_t* pixel)
{
    // The brightness is taken before the loop overwrites the colours it comes from. The opacity
    // stays as it is.
    const float light = 0.3f * pixel[0] + 0.59f * pixel[1] + 0.11f * pixel[2];
    constexpr float SILVER[] = {1.02f, 1.07f, 1.18f};
    for (int part = 0; part < 3; ++part)
        pixel[part] = static_cast<uint8_t>(std::min(light * SILVER[part], 255.0f));
}

/// Copies the picture of a letter that the font holds as pixels in colour.
Glyph CopyPicture(FT_Face face, FT_UInt index, bool isSilver)
{
    // The first of the font's fixed sizes is chosen before loading, as such pictures cannot be
    // drawn at any size wanted.
    if (FT_Select_Size(face, 0) || FT_Load_Glyph(face, index, FT_LOAD_COLOR)
        || face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
        return BoxGlyph();
    const FT_Bitmap& picture = face->glyph->bitmap;
    const int width = static_cast<int>(picture.width), height = static_cast<int>(picture.rows);
    std::vector<uint8_t> pixels(static_cast<size_t>(width) * height * 4);
    uint8_t* to = pixels.data();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, to += 4) {
            // Blue comes first, and colours hold their opacity.
            const uint8_t* from = picture.buffer + static_cast<ptrdiff_t>(y) * picture.pitch + x * 4;
            to[3] = from[3];
            // Dividing by the opacity undoes the multiplication: 64 at an opacity of 128 becomes
            // 127. Clear pixels are skipped, which avoids a division by zero and leaves them
            // black.
            for (int part = 0; part < 3 && from[3] > 0; ++part)
                to[part] = from[3] == 255 ? from[2 - part]
                                          : static_cast<uint8_t>(std::min(from[2 - part] * 255 / from[3], 255));
            if (isSilver)
                MakeSilver(to);
        }
    // The lengths are in pixels of the chosen size, not of `GLYPH_PICTURE_SIZE`, so they need a
    // scale of their own.
    const float scale = 1.0f / static_cast<float>(face->size->metrics.y_ppem);
    const GlyphAtlas::Picture drawn =
        GlyphAtlas::Shared(TextureFormat::Color).Add(pixels.data(), width, height, width * 4);
    Glyph glyph;
    glyph.Advance = static_cast<float>(face->glyph->advance.x) / UNITS_A_PIXEL * scale;
    // `bitmap_top` counts up from the line to the upper edge, while a place starts at the lower
    // one: a top of 40 and a height of 50 give -10.
    glyph.Place = {static_cast<float>(face->glyph->bitmap_left) * scale,
                   static_cast<float>(face->glyph->bitmap_top - height) * scale, static_cast<float>(width) * scale,
                   static_cast<float>(height) * scale};
    glyph.Part = drawn.Part;
    glyph.Texture = drawn.Texture;
    return glyph;
}

} // namespace

Glyph DrawGlyph(FT_Face face, FT_UInt index, float bolder, bool isSilver)
{
    // This way leaves `bolder` out. Colour fonts without fixed sizes go on to the outline below.
    if (FT_HAS_COLOR(face) && face->num_fixed_sizes > 0)
        return CopyPicture(face, index, isSilver);
    FT_Set_Pixel_Sizes(face, 0, PICTURE_SIZE);
    // Hinting would bend the shape to the pixels of this one size, though the picture is shown at
    // many. Embedded bitmaps are refused because the outline is needed.
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return BoxGlyph();
    const FT_GlyphSlot slot = face->glyph;
    constexpr float SCALE = 1.0f / PICTURE_SIZE;
    Glyph glyph;
    glyph.Advance = static_cast<float>(slot->advance.x) / UNITS_A_PIXEL * SCALE + bolder;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE)
        return BoxGlyph();
    const std::vector<OutlinePiece> outline = OutlineReader::Read(slot->outline);
    // A blank such as a space keeps its advance, but takes no room in the atlas.
    if (outline.empty())
        return glyph;

    // Rendering turns the slot into a bitmap, so the outline has to be read before it.
    FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL);
    const FT_Bitmap& drawn = slot->bitmap;
    const Coverage coverage{
        drawn.buffer,    static_cast<int>(drawn.width), static_cast<int>(drawn.rows), drawn.pitch, slot->bitmap_left,
        slot->bitmap_top};
    constexpr int MARGIN = static_cast<int>(Font::SPREAD);
    // Half of the added strength goes to each side of a stroke: 0.05 of the font size gives 1.2
    // pixels a side.
    const DistanceField field(coverage, outline, MARGIN, bolder * 0.5f * PICTURE_SIZE);
    const GlyphAtlas::Picture picture =
        GlyphAtlas::Shared().Add(field.Pixels.data(), field.Width, field.Height, field.Width);
    // The margin holds the fading edge outside the letter, so the place begins that much further
    // left and reaches that much higher than the bitmap.
    glyph.Place = {static_cast<float>(coverage.Left - MARGIN) * SCALE,
                   static_cast<float>(coverage.Top + MARGIN - field.Height) * SCALE,
                   static_cast<float>(field.Width) * SCALE, static_cast<float>(field.Height) * SCALE};
    glyph.Part = picture.Part;
    glyph.Texture = picture.Texture;
    return glyph;
}

const Glyph& BoxGlyph()
{
    // The box is drawn at the first call and kept, so all its users share one place in the atlas
    // and the reference stays valid.
    static const Glyph box = [] {
        constexpr int WIDTH = 32;
        constexpr int HEIGHT = 48;
        constexpr int EDGE = 6; ///< The distance from the picture's border to the middle of the line.
        std::array<uint8_t, WIDTH * HEIGHT> pixels{};
        for (int y = 0; y < HEIGHT; ++y)
            for (int x = 0; x < WIDTH; ++x) {
                // This is 0 on the middle of the line, negative outside the frame and positive
                // within.
                const int inside = std::min({x, y, WIDTH - 1 - x, HEIGHT - 1 - y}) - EDGE;
                // The line reaches 1.5 pixels to either side. Its middle is stored as 159, above
                // the edge's 127.5, and the value falls to 0 from 8 pixels away.
                const float distance = 1.5f - static_cast<float>(std::abs(inside));
                pixels[y * WIDTH + x] =
                    static_cast<uint8_t>(127.5f + 127.5f * std::max(distance / Font::SPREAD, -1.0f));
            }
        const GlyphAtlas::Picture picture = GlyphAtlas::Shared().Add(pixels.data(), WIDTH, HEIGHT, WIDTH);
        constexpr float SCALE = 1.0f / PICTURE_SIZE;
        // Lowering the picture by `EDGE` sets the middle of the bottom line on the text's line.
        return Glyph{
            WIDTH * SCALE, {0.0f, -EDGE * SCALE, WIDTH * SCALE, HEIGHT * SCALE}, picture.Part, picture.Texture};
    }();
    return box;
}

} // namespace Engine
