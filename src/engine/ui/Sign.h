#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/Graphic.h"
#include "engine/ui/LetterLook.h"

namespace Engine {

struct Glyph;

/// A sign of one colour, by its name in `Font::Sign`, as large as fits its rectangle: `{"Sign": "home"}`. An emoji may
/// stand there too.
class Sign final : public Graphic {
public:
    /// The picture of a sign or an emoji, and its place when it stands in an area.
    struct Picture {
        const Engine::Glyph* Glyph;
        Rect Place;
        float Size; ///< The font size of the picture.
    };
    static std::optional<Picture> Find(std::string_view name, const Rect& area);

    void OnDefault() override { SetTakesHits(false); }

    FIELDS(FIELDS_OF(Graphic), FIELD(_name), FIELD(_outline), FIELD(_shadow))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;

    std::string _name;
    TextOutline _outline;
    TextShadow _shadow;
};

} // namespace Engine
