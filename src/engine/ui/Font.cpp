#include "engine/ui/Font.h"

#include <algorithm>
#include <array>
#include <unordered_map>
#include <vector>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/base/Log.h"
#include "engine/ui/DistanceField.h"
#include "engine/ui/GlyphAtlas.h"
#include "engine/ui/SystemFonts.h"

namespace Engine {

namespace {

constexpr int PICTURE_SIZE = 48;       ///< pixels of the font size in the pictures of letters
constexpr float BOLDER = 0.045f;       ///< shares of the font size that bold strokes gain
constexpr float UNITS_A_PIXEL = 64.0f; ///< of the library's lengths
constexpr std::string_view DEFAULT_FONTS[] = {"DejaVuSans", "NotoSans-Regular"};

FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        return FT_Init_FreeType(&made) ? nullptr : made;
    }();
    return library;
}

/// Those that help out with letters that a font lacks, opened when the first such letter comes.
const std::vector<FT_Face>& FallbackFaces()
{
    static const std::vector<FT_Face> faces = [] {
        std::vector<std::string> paths;
        for (const std::string_view name : DEFAULT_FONTS)
            paths.push_back(FindSystemFont(name));
        for (const std::string& path : SystemFonts())
            if (path.find("Sans") != std::string::npos && path.find("-Regular") != std::string::npos)
                paths.push_back(path);
        std::vector<FT_Face> opened;
        for (const std::string& path : paths)
            if (FT_Face face = nullptr; !path.empty() && !FT_New_Face(Library(), path.c_str(), 0, &face))
                opened.push_back(face);
        return opened;
    }();
    return faces;
}

/// A frame with a letter's height, for what no font can show.
const Glyph& Box()
{
    static const Glyph box = [] {
        constexpr int WIDTH = 32;
        constexpr int HEIGHT = 48;
        constexpr int EDGE = 6; ///< from the picture's border to the middle of the line
        std::array<uint8_t, WIDTH * HEIGHT> pixels{};
        for (int y = 0; y < HEIGHT; ++y)
            for (int x = 0; x < WIDTH; ++x) {
                const int inside = std::min({x, y, WIDTH - 1 - x, HEIGHT - 1 - y}) - EDGE;
                const float distance = 1.5f - static_cast<float>(std::abs(inside));
                pixels[y * WIDTH + x] = static_cast<uint8_t>(127.5f + 127.5f * std::max(distance / Font::SPREAD, -1.0f));
            }
        const GlyphAtlas::Picture picture = GlyphAtlas::Shared().Add(pixels.data(), WIDTH, HEIGHT, WIDTH);
        constexpr float SCALE = 1.0f / PICTURE_SIZE;
        return Glyph{WIDTH * SCALE, {0.0f, -EDGE * SCALE, WIDTH * SCALE, HEIGHT * SCALE}, picture.Part, picture.Texture};
    }();
    return box;
}

/// Takes down a letter's outline in straight pieces.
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
    template <class Curve>
    void CurveTo(const Curve& curve, float length)
    {
        // Pieces of three pixels are as good as round.
        const int count = std::clamp(static_cast<int>(length / 3.0f), 2, 16);
        for (int i = 1; i <= count; ++i)
            LineTo(curve(static_cast<float>(i) / static_cast<float>(count)));
    }

    static std::vector<OutlinePiece> Read(FT_Outline& outline)
    {
        static constexpr FT_Outline_Funcs STEPS{
            [](const FT_Vector* to, void* self) {
                static_cast<OutlineReader*>(self)->Pen = Pixels(to);
                return 0;
            },
            [](const FT_Vector* to, void* self) {
                static_cast<OutlineReader*>(self)->LineTo(Pixels(to));
                return 0;
            },
            [](const FT_Vector* control, const FT_Vector* to, void* self) {
                auto& reader = *static_cast<OutlineReader*>(self);
                const Vector2 a = reader.Pen, b = Pixels(control), c = Pixels(to);
                reader.CurveTo([&](float t) { return Lerp(Lerp(a, b, t), Lerp(b, c, t), t); },
                               (b - a).Length() + (c - b).Length());
                return 0;
            },
            [](const FT_Vector* control, const FT_Vector* control2, const FT_Vector* to, void* self) {
                auto& reader = *static_cast<OutlineReader*>(self);
                const Vector2 a = reader.Pen, b = Pixels(control), c = Pixels(control2), d = Pixels(to);
                reader.CurveTo([&](float t) {
                    const Vector2 middle = Lerp(b, c, t);
                    return Lerp(Lerp(Lerp(a, b, t), middle, t), Lerp(middle, Lerp(c, d, t), t), t);
                }, (b - a).Length() + (c - b).Length() + (d - c).Length());
                return 0;
            },
            0, 0};
        OutlineReader reader;
        FT_Outline_Decompose(&outline, &STEPS, &reader);
        return std::move(reader.Pieces);
    }
};

Glyph Draw(FT_Face face, FT_UInt index, bool isBold)
{
    FT_Set_Pixel_Sizes(face, 0, PICTURE_SIZE);
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return Box();
    const FT_GlyphSlot slot = face->glyph;
    constexpr float SCALE = 1.0f / PICTURE_SIZE;
    const float bolder = isBold ? BOLDER : 0.0f;
    Glyph glyph;
    glyph.Advance = static_cast<float>(slot->advance.x) / UNITS_A_PIXEL * SCALE + bolder;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE)
        return Box();
    const std::vector<OutlinePiece> outline = OutlineReader::Read(slot->outline);
    if (outline.empty())
        return glyph;

    FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL);
    const FT_Bitmap& drawn = slot->bitmap;
    const Coverage coverage{drawn.buffer, static_cast<int>(drawn.width), static_cast<int>(drawn.rows), drawn.pitch,
                            slot->bitmap_left, slot->bitmap_top};
    constexpr int MARGIN = static_cast<int>(Font::SPREAD);
    const DistanceField field(coverage, outline, MARGIN, bolder * 0.5f * PICTURE_SIZE);
    const GlyphAtlas::Picture picture =
        GlyphAtlas::Shared().Add(field.Pixels.data(), field.Width, field.Height, field.Width);
    glyph.Place = {static_cast<float>(coverage.Left - MARGIN) * SCALE,
                   static_cast<float>(coverage.Top + MARGIN - field.Height) * SCALE,
                   static_cast<float>(field.Width) * SCALE, static_cast<float>(field.Height) * SCALE};
    glyph.Part = picture.Part;
    glyph.Texture = picture.Texture;
    return glyph;
}

} // namespace

struct Font::Face {
    std::string File; ///< the letters are read from it as they are needed
    FT_Face Handle = nullptr;
    std::unordered_map<char32_t, Glyph> Glyphs;
    std::unordered_map<char32_t, Glyph> BoldGlyphs;

    Face() = default;
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;
    ~Face()
    {
        if (Handle)
            FT_Done_Face(Handle);
    }

    bool Open(std::string_view file)
    {
        File = file;
        return !FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(File.data()),
                                   static_cast<FT_Long>(File.size()), 0, &Handle);
    }
    bool OpenInstalled(std::string_view name)
    {
        const std::string path = FindSystemFont(name);
        return !path.empty() && !FT_New_Face(Library(), path.c_str(), 0, &Handle);
    }
    FT_UInt IndexOf(char32_t letter) const { return FT_Get_Char_Index(Handle, letter); }
    /// A length in the font's own units, as a share of the font size.
    float Share(FT_Short length) const { return static_cast<float>(length) / static_cast<float>(Handle->units_per_EM); }
};

Font::Font() = default;
Font::~Font() = default;

const std::shared_ptr<Font>& Font::Default()
{
    static const std::shared_ptr<Font> font = [] {
        for (const std::string_view name : DEFAULT_FONTS)
            if (auto installed = OpenInstalled(name))
                return installed;
        Log::Error("No font is installed: texts are boxes");
        return std::make_shared<Font>();
    }();
    return font;
}

std::shared_ptr<Font> Font::OfSystem(std::string_view name)
{
    static std::unordered_map<std::string, std::shared_ptr<Font>> opened;
    std::shared_ptr<Font>& font = opened[std::string(name)];
    if (!font)
        font = OpenInstalled(name);
    if (!font) {
        Log::Warning("The font {0} is not installed", name);
        font = Default();
    }
    return font;
}

/// Null when there is none.
std::shared_ptr<Font> Font::OpenInstalled(std::string_view name)
{
    auto font = std::make_shared<Font>();
    font->Name = font->SystemFont = name;
    font->_face = std::make_unique<Face>();
    return font->_face->OpenInstalled(name) ? font : nullptr;
}

bool Font::Read(std::string_view file)
{
    _face = std::make_unique<Face>();
    return _face->Open(file);
}

void Font::OnLoaded()
{
    if (SystemFont.empty())
        return;
    _face = std::make_unique<Face>();
    if (!_face->OpenInstalled(SystemFont))
        Log::Warning("The font {0} is not installed", SystemFont);
}

bool Font::Has(char32_t letter) const
{
    return _face && _face->Handle && _face->IndexOf(letter) != 0;
}

const Glyph& Font::Find(char32_t letter, bool isBold)
{
    if (!_face)
        _face = std::make_unique<Face>();
    auto& glyphs = isBold ? _face->BoldGlyphs : _face->Glyphs;
    const auto known = glyphs.find(letter);
    if (known != glyphs.end())
        return known->second;

    constexpr char32_t ZERO_WIDTH_SPACE = 0x200B;
    if (letter == ZERO_WIDTH_SPACE)
        return glyphs.emplace(letter, Glyph()).first->second;
    if (Has(letter))
        return glyphs.emplace(letter, Draw(_face->Handle, _face->IndexOf(letter), isBold)).first->second;
    for (const FT_Face face : FallbackFaces())
        if (const FT_UInt index = FT_Get_Char_Index(face, letter))
            return glyphs.emplace(letter, Draw(face, index, isBold)).first->second;
    return glyphs.emplace(letter, Box()).first->second;
}

// A font that could not be read has the measures of the one that stands in for it.

float Font::Ascent() const { return _face && _face->Handle ? _face->Share(_face->Handle->ascender) : 0.93f; }
float Font::Descent() const { return _face && _face->Handle ? -_face->Share(_face->Handle->descender) : 0.24f; }
float Font::LineHeight() const { return _face && _face->Handle ? _face->Share(_face->Handle->height) : 1.17f; }

} // namespace Engine
