#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/picture/Texture.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// The picture of one letter. Lengths are shares of the font size, from the pen's place on the line.
struct Glyph {
    float Advance = 0.0f; ///< to the pen's next place
    Rect Place; ///< of the picture
    Rect Part; ///< of the texture, 0 to 1 from its lower left corner
    std::shared_ptr<Engine::Texture> Texture; ///< none for blanks
};

/// The shapes of letters. A file is a TrueType or OpenType font, or data that names one of the system's. Letters that
/// it lacks come from the system's other fonts, emojis in colour; those that no font has are boxes.
class Font final : public Asset {
public:
    /// Pixels of the texture over which a letter's edge fades on either side: see `DrawMesh::IsText`.
    static constexpr float SPREAD = 6.0f;
    /// Pixels of the texture that letters made bold reach into the room around them.
    static constexpr float BOLD_REACH = 1.6f;
    static constexpr bool HAS_DEFAULT = false;

    Font();
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    /// What labels without a font use: the system's, unless another takes its place.
    static const std::shared_ptr<Font>& Default();
    /// Null gives the place back. A label shows it as soon as it is laid out anew.
    static void SetDefault(std::shared_ptr<Font> font);
    /// One that is installed, by its file's name without extension, such as "NotoSans-Bold"; the default one when it is
    /// not.
    static std::shared_ptr<Font> OfSystem(std::string_view name);

    bool Read(std::string_view file) override;
    void OnLoaded() override;

    /// Stands after a letter that is wanted as a picture in colour, such as a heart.
    static constexpr char32_t PICTURE_FOLLOWS = 0xFE0F;

    const Glyph& Find(char32_t letter, bool isBold = false, bool isPicture = false);
    /// Whether the font itself has the letter.
    bool Has(char32_t letter) const;

    // As shares of the font size.
    float Ascent() const; ///< from the line up
    float Descent() const; ///< from the line down
    float LineHeight() const;

    /// The letter that shows a sign of the system's font of signs, by its name there: "home", "close", "arrow-left". 0
    /// when there is none.
    static char32_t Sign(std::string_view name);

    /// How many of these letters are one picture together, such as a face and the colour of its skin, and the letter
    /// that shows it. One and itself when they are not.
    static std::pair<size_t, char32_t> Join(std::u32string_view letters);

    FIELDS(FIELD(SystemFont), FIELD(BoldFont))

    std::string SystemFont; ///< see `OfSystem`
    std::string BoldFont; ///< that of its bold letters; none: the same, with stronger strokes

private:
    struct Face;

    static std::shared_ptr<Font> OpenInstalled(std::string_view name, std::string_view bold = {});
    Glyph Draw(char32_t letter, bool isBold, bool isPicture) const;

    std::unique_ptr<Face> _face; ///< none, or closed, when all letters come from other fonts
};

} // namespace Engine
