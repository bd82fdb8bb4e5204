#pragma once

#include <string>

#include "engine/ui/Graphic.h"
#include "engine/ui/LetterLook.h"

namespace Engine {

/// A sign of one colour, by its name, as large as fits its rectangle: `{"Sign": "home"}`. See `Font::Sign`; an emoji
/// may stand there too.
class Sign final : public Graphic {
public:
    const std::string& SignName() const { return _name; }
    void SetName(std::string_view name);

    FIELDS(FIELDS_OF(Graphic), FIELD(_name), FIELD(_outline), FIELD(_shadow))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;

    std::string _name;
    TextOutline _outline;
    TextShadow _shadow;
};

} // namespace Engine
