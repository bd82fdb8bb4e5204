#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/Graphic.h"
#include "engine/ui/LetterLook.h"

namespace Engine {

struct Glyph;

/// A sign of one colour, by its name, as large as fits its rectangle: `{"Sign": "home"}`. See `Font::Sign`; an emoji
/// may stand there too.
class Sign final : public Graphic {
public:
    /// The picture of a sign or an emoji, and the place of that picture when it stands in an area. Nothing when there
    /// is none.
    struct Picture {
        const Engine::Glyph* Glyph;
        Rect Place;
        float Size; ///< of its font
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
