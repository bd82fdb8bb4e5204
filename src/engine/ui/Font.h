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
    float Advance = 0.0f; ///< The way to the pen's next place.
    Rect Place; ///< The place of the picture.
    Rect Part; ///< The part of the texture, from 0 to 1 from its lower left corner.
    std::shared_ptr<Engine::Texture> Texture; ///< Blanks have no texture.
};

/// The shapes of letters. A file is a TrueType or OpenType font, or data that names one of the system's. Letters that
/// it lacks come from the system's other fonts, emojis in colour; those that no font has are boxes.
class Font final : public Asset {
public:
    /// The pixels of the texture over which a letter's edge fades, on either side.
    static constexpr float SPREAD = 6.0f;
    /// How many pixels of the texture a letter grows on each side when it is made bold.
    static constexpr float BOLD_REACH = 1.6f;
    static constexpr bool HAS_DEFAULT = false;

    Font();
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    /// Gives the font of labels that have none: the system's, unless another takes its place.
    static const std::shared_ptr<Font>& Default();
    /// Puts a font in the default one's place, and null gives the place back. A label shows it as soon as it is laid
    /// out anew.
    static void SetDefault(std::shared_ptr<Font> font);
    /// Gives an installed font by its file's name without extension, such as "NotoSans-Bold", or the default one when
    /// it is not installed.
    static std::shared_ptr<Font> OfSystem(std::string_view name);

    bool Read(std::string_view file) override;
    void OnLoaded() override;

    /// This character stands after a letter that is wanted as a picture in colour, such as a heart.
    static constexpr char32_t PICTURE_FOLLOWS = 0xFE0F;

    const Glyph& Find(char32_t letter, bool isBold = false, bool isPicture = false);
    /// Answers whether the font itself has the letter.
    bool Has(char32_t letter) const;

    // --- Measures, as shares of the font size
    float Ascent() const; ///< Gives the height from the line up.
    float Descent() const; ///< Gives the depth from the line down.
    float LineHeight() const;

    /// Gives the letter that shows a sign of the system's font of signs, by its name there: "home", "close",
    /// "arrow-left". It is 0 when there is none.
    static char32_t Sign(std::string_view name);

    /// Tells how many of these letters are one picture together, such as a face and the colour of its skin, and gives
    /// the letter that shows it. When they are not, it gives one and the first letter itself.
    static std::pair<size_t, char32_t> Join(std::u32string_view letters);

    FIELDS(FIELD(SystemFont), FIELD(BoldFont))

    std::string SystemFont; ///< The name of an installed font, as `OfSystem` takes it.
    /// The name of the font for bold letters. Without one they are the same letters with stronger strokes.
    std::string BoldFont;

private:
    struct Face;

    static std::shared_ptr<Font> OpenInstalled(std::string_view name, std::string_view bold = {});
    Glyph Draw(char32_t letter, bool isBold, bool isPicture) const;

    std::unique_ptr<Face> _face; ///< The face is null, or closed, when all letters come from other fonts.
};

} // namespace Engine
