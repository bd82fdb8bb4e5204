#include "engine/ui/Font.h"

#include <algorithm>
#include <map>
#include <unordered_map>
#include <vector>

#include "engine/base/Log.h"
#include "engine/ui/EmojiSequences.h"
#include "engine/ui/GlyphDrawing.h"
#include "engine/ui/SystemFonts.h"
#include "engine/ui/WritingDirection.h"

namespace Engine {

namespace {

/// The game's own face comes first. Bold letters are a face of their own.
constexpr std::pair<std::string_view, std::string_view> DEFAULT_FONTS[] = {
    {"Lato-Bold", "Lato-Black"}, {"DejaVuSans", "DejaVuSans-Bold"}, {"NotoSans-Regular", "NotoSans-Bold"}};
constexpr std::string_view EMOJI_FONT = "NotoColorEmoji";
constexpr std::string_view SIGN_FONT = "materialdesignicons-webfont";
/// These fonts help out with letters that another one lacks. The first has the Chinese ones.
constexpr std::string_view OTHER_FONTS[] = {"DroidSansFallbackFull", "DejaVuSans", "NotoSans-Regular"};

constexpr float BOLDER = 0.045f; ///< Bold strokes gain this share of the font size.

FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        return FT_Init_FreeType(&made) ? nullptr : made;
    }();
    return library;
}

/// Opens a font's file. The answer is null when it is not installed.
FT_Face OpenFace(const std::string& path)
{
    FT_Face face = nullptr;
    return !path.empty() && !FT_New_Face(Library(), path.c_str(), 0, &face) ? face : nullptr;
}
FT_Face EmojiFace()
{
    static const FT_Face face = OpenFace(FindSystemFont(EMOJI_FONT));
    return face;
}
FT_Face SignFace()
{
    static const FT_Face face = OpenFace(FindSystemFont(SIGN_FONT));
    return face;
}

/// Gives the first of the system's other fonts that has the letter. Each is opened when those before it were of no
/// help.
FT_Face FindOtherFace(char32_t letter)
{
    static const std::vector<std::string> paths = [] {
        std::vector<std::string> found;
        for (const std::string_view name : OTHER_FONTS)
            found.push_back(FindSystemFont(name));
        for (const std::string& path : SystemFonts())
            if (path.find("Sans") != std::string::npos && path.find("-Regular") != std::string::npos)
                found.push_back(path);
        return found;
    }();
    static std::vector<FT_Face> opened;
    for (size_t i = 0; i < paths.size(); ++i) {
        if (i == opened.size())
            opened.push_back(OpenFace(paths[i]));
        if (opened[i] && FT_Get_Char_Index(opened[i], letter))
            return opened[i];
    }
    return nullptr;
}

/// Answers whether a letter is a picture in colour even when nobody says so.
bool IsEmoji(char32_t letter)
{
    constexpr std::u32string_view LOW =
        U"\u231A\u231B\u23E9\u23EA\u23F0\u23F3\u2614\u2615\u2693\u26A1\u26BD\u26BE\u26C4"
        U"\u26D4\u26F3\u26F5\u26FA\u2705\u270A\u270B\u2728\u274C\u2753\u2757\u2B50\u2B55";
    return letter >= 0x1F000 ? letter < 0x20000 : LOW.find(letter) != std::u32string_view::npos;
}

/// From this number on come the emoji font's pictures, by their own numbers.
constexpr char32_t JOINED_LETTERS = 0x110000;
constexpr char32_t SILVER_LETTERS = 0x120000; ///< From this number on come the same pictures, made of silver.
constexpr char32_t JOINER = 0x200D;
/// Makes a picture silver, as a black square joined to a cat makes it black.
constexpr std::u32string_view JOINED_WHITE = U"\u200D\u2B1C";

bool IsSign(char32_t letter) { return letter >= 0xF001 && letter <= 0xF8FF; }

/// Answers whether a letter only says how others are to be drawn.
bool IsUnseen(char32_t letter)
{
    return (letter >= 0x200B && letter <= 0x200F) || (letter >= 0x202A && letter <= 0x202E)
        || (letter >= 0x2066 && letter <= 0x2069) || (letter >= 0xFE00 && letter <= Font::PICTURE_FOLLOWS)
        || letter == WritingDirection::TAKEN_IN;
}

} // namespace

struct Font::Face {
    std::string File; ///< The file is kept, as letters are read from it when they are needed.
    FT_Face Handle = nullptr;
    FT_Face Bold = nullptr;
    std::unordered_map<uint32_t, Glyph> Glyphs; ///< The key is a letter together with the form in which it is wanted.

    Face() = default;
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;
    ~Face()
    {
        for (const FT_Face face : {Handle, Bold})
            if (face)
                FT_Done_Face(face);
    }

    bool Open(std::string_view file)
    {
        File = file;
        return !FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(File.data()),
                                   static_cast<FT_Long>(File.size()), 0, &Handle);
    }
    bool OpenInstalled(std::string_view name, std::string_view bold)
    {
        Bold = bold.empty() ? nullptr : OpenFace(FindSystemFont(bold));
        Handle = OpenFace(FindSystemFont(name));
        return Handle != nullptr;
    }
    FT_UInt IndexOf(char32_t letter) const { return FT_Get_Char_Index(Handle, letter); }
    /// Turns a length in the font's own units into a share of the font size.
    float Share(FT_Short length) const { return static_cast<float>(length) / static_cast<float>(Handle->units_per_EM); }
};

Font::Font() = default;
Font::~Font() = default;

namespace {

std::shared_ptr<Font>& OtherDefault()
{
    static std::shared_ptr<Font> font;
    return font;
}

} // namespace

void Font::SetDefault(std::shared_ptr<Font> font) { OtherDefault() = std::move(font); }

const std::shared_ptr<Font>& Font::Default()
{
    if (OtherDefault())
        return OtherDefault();
    static const std::shared_ptr<Font> font = [] {
        for (const auto& [name, bold] : DEFAULT_FONTS)
            if (auto installed = OpenInstalled(name, bold))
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

/// Opens an installed font. The answer is null when there is none of this name.
std::shared_ptr<Font> Font::OpenInstalled(std::string_view name, std::string_view bold)
{
    auto font = std::make_shared<Font>();
    font->Name = font->SystemFont = name;
    font->BoldFont = bold;
    font->_face = std::make_unique<Face>();
    return font->_face->OpenInstalled(name, bold) ? font : nullptr;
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
    if (!_face->OpenInstalled(SystemFont, BoldFont))
        Log::Warning("The font {0} is not installed", SystemFont);
}

bool Font::Has(char32_t letter) const { return _face && _face->Handle && _face->IndexOf(letter) != 0; }

const Glyph& Font::Find(char32_t letter, bool isBold, bool isPicture)
{
    if (!_face)
        _face = std::make_unique<Face>();
    // These bits mark a letter as bold or as a picture. No letter's own number is high enough to have them.
    constexpr uint32_t BOLD = 1u << 30, PICTURE = 1u << 31;
    const uint32_t key = letter | (isBold ? BOLD : 0u) | (isPicture ? PICTURE : 0u);
    const auto known = _face->Glyphs.find(key);
    return known != _face->Glyphs.end() ? known->second
                                        : _face->Glyphs.emplace(key, Draw(letter, isBold, isPicture)).first->second;
}

Glyph Font::Draw(char32_t letter, bool isBold, bool isPicture) const
{
    if (IsUnseen(letter))
        return {};
    if (letter >= SILVER_LETTERS)
        return EmojiFace() ? DrawGlyph(EmojiFace(), letter - SILVER_LETTERS, 0.0f, /*isSilver=*/true) : BoxGlyph();
    if (letter >= JOINED_LETTERS)
        return EmojiFace() ? DrawGlyph(EmojiFace(), letter - JOINED_LETTERS, 0.0f) : BoxGlyph();
    const FT_Face special = isPicture || IsEmoji(letter) ? EmojiFace() : IsSign(letter) ? SignFace() : nullptr;
    if (const FT_UInt index = special ? FT_Get_Char_Index(special, letter) : 0)
        return DrawGlyph(special, index, 0.0f);
    if (const FT_UInt index = isBold && _face->Bold ? FT_Get_Char_Index(_face->Bold, letter) : 0)
        return DrawGlyph(_face->Bold, index, 0.0f);
    if (Has(letter))
        return DrawGlyph(_face->Handle, _face->IndexOf(letter), isBold ? BOLDER : 0.0f);
    // Letters of another font are as strong as those around them.
    const bool isStrong = _face->Handle && (_face->Handle->style_flags & FT_STYLE_FLAG_BOLD) != 0;
    if (const FT_Face other = FindOtherFace(letter))
        return DrawGlyph(other, FT_Get_Char_Index(other, letter), (isBold ? BOLDER : 0.0f) + (isStrong ? 0.02f : 0.0f));
    return BoxGlyph();
}

std::pair<size_t, char32_t> Font::Join(std::u32string_view letters)
{
    const auto follows = [](char32_t letter) {
        return letter == JOINER || letter == PICTURE_FOLLOWS || IsEmoji(letter)
            || (letter >= 0x2600 && letter < 0x27C0);
    };
    if (letters.size() < 2 || !follows(letters[0]) || !follows(letters[1]) || !EmojiFace())
        return {1, letters[0]};
    static const std::map<std::u16string, FT_UInt> sequences = ReadSequences(EmojiFace());
    std::u16string pictures;
    std::pair<size_t, char32_t> longest{1, letters[0]};
    constexpr size_t MAX_LENGTH = 10;
    for (size_t i = 0; i < std::min(letters.size(), MAX_LENGTH) && follows(letters[i]); ++i) {
        if (letters[i] != PICTURE_FOLLOWS)
            pictures += static_cast<char16_t>(FT_Get_Char_Index(EmojiFace(), letters[i]));
        if (const auto joined = sequences.find(pictures); joined != sequences.end())
            longest = {i + 1, JOINED_LETTERS + joined->second};
    }
    const auto [length, letter] = longest;
    if (letters.substr(length, 2) == JOINED_WHITE) {
        const FT_UInt picture =
            letter < JOINED_LETTERS ? FT_Get_Char_Index(EmojiFace(), letter) : letter - JOINED_LETTERS;
        return {length + 2, SILVER_LETTERS + picture};
    }
    return longest;
}

char32_t Font::Sign(std::string_view name)
{
    static const std::unordered_map<std::string, char32_t> signs = [] {
        std::unordered_map<std::string, char32_t> found;
        FT_UInt index = 0;
        for (FT_ULong letter = SignFace() ? FT_Get_First_Char(SignFace(), &index) : 0; index;
             letter = FT_Get_Next_Char(SignFace(), letter, &index)) {
            char sign[64] = "";
            if (!FT_Get_Glyph_Name(SignFace(), index, sign, sizeof sign))
                found.emplace(sign, static_cast<char32_t>(letter));
        }
        return found;
    }();
    const auto known = signs.find(std::string(name));
    return known == signs.end() ? 0 : known->second;
}

// A font that could not be read has the measures of the one that stands in for it.

float Font::Ascent() const { return _face && _face->Handle ? _face->Share(_face->Handle->ascender) : 0.93f; }
float Font::Descent() const { return _face && _face->Handle ? -_face->Share(_face->Handle->descender) : 0.24f; }
float Font::LineHeight() const { return _face && _face->Handle ? _face->Share(_face->Handle->height) : 1.17f; }

} // namespace Engine
