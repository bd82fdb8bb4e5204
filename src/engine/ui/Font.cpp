#include "engine/ui/Font.h"

#include <unordered_map>
#include <vector>

#include "engine/base/Log.h"
#include "engine/ui/GlyphDrawing.h"
#include "engine/ui/SystemFonts.h"

namespace Engine {

namespace {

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
        return glyphs.emplace(letter, DrawGlyph(_face->Handle, _face->IndexOf(letter), isBold)).first->second;
    for (const FT_Face face : FallbackFaces())
        if (const FT_UInt index = FT_Get_Char_Index(face, letter))
            return glyphs.emplace(letter, DrawGlyph(face, index, isBold)).first->second;
    return glyphs.emplace(letter, BoxGlyph()).first->second;
}

// A font that could not be read has the measures of the one that stands in for it.

float Font::Ascent() const { return _face && _face->Handle ? _face->Share(_face->Handle->ascender) : 0.93f; }
float Font::Descent() const { return _face && _face->Handle ? -_face->Share(_face->Handle->descender) : 0.24f; }
float Font::LineHeight() const { return _face && _face->Handle ? _face->Share(_face->Handle->height) : 1.17f; }

} // namespace Engine
