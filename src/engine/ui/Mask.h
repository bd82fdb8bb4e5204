#pragma once

#include "engine/scene/Fields.h"

namespace Engine {

/// Lets everything below its object be seen and hit only inside its rectangle, while it runs.
class Mask final : public Behaviour {
public:
    /// Answers whether the shape of the graphic on the same object is used, such as a round image, instead of the whole
    /// rectangle.
    bool UsesShape() const { return _usesShape; }
    void SetUsesShape(bool usesShape) { _usesShape = usesShape; }
    /// Answers whether that graphic is itself seen.
    bool ShowsShape() const { return _showsShape; }
    void SetShowsShape(bool showsShape) { _showsShape = showsShape; }

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_usesShape), FIELD(_showsShape))

private:
    bool _usesShape = false;
    bool _showsShape = true;
};

} // namespace Engine
