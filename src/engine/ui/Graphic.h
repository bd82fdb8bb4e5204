#pragma once

#include <memory>
#include <vector>

#include "engine/base/Color.h"
#include "engine/picture/Material.h"
#include "engine/scene/Fields.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Rectangle.h"

namespace Engine {

class Canvas;

/// The base of everything on a rectangle that is seen. The base itself draws nothing, and is only there to be hit. On
/// an object without a canvas above it a graphic stands in the world, where a unit is a metre.
class Graphic : public Behaviour {
public:
    Engine::Color Color() const { return _color; }
    void SetColor(Engine::Color color);
    float Alpha() const { return _color.a; }
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    /// Answers whether pointers hit the graphic. Others behind it then get none of them.
    bool TakesHits() const { return _takesHits; }
    void SetTakesHits(bool takesHits) { _takesHits = takesHits; }

    /// Gives the material, or null for the ordinary look. It is shared by all graphics that were given it.
    const std::shared_ptr<Engine::Material>& Material() const { return _material; }
    void SetMaterial(std::shared_ptr<Engine::Material> material) { _material = std::move(material); }

    Engine::Rectangle& Rectangle() const { return Rectangle::Of(*Owner()); }
    /// Gives the nearest canvas above, or null when there is none.
    Engine::Canvas* Canvas() const;

    /// Has the graphic's triangles made anew before the next picture.
    void MarkShape();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnAnimated() override;

    FIELDS(FIELD(_color), FIELD(_takesHits), OPTIONAL(_material))

protected:
    /// Makes the graphic's triangles, within its rectangle's area and white where they take its colour.
    virtual void FillMeshes(std::vector<DrawMesh>& /*meshes*/) { }
    virtual void OnColorChanged() { }
    virtual void OnMeshesMade() { }
    void UpdateMeshes();
    /// Says that the graphic fills its whole rectangle, and that only its texture and its colour may let things shine
    /// through. `FillMeshes` calls it.
    void SetOpaque(bool isOpaque) { _isOpaque = isOpaque; }
    /// Gives the colour that tints all the triangles.
    virtual Engine::Color Tint() const { return _color; }

private:
    friend class Control;
    friend class DrawOrder;
    friend class UserInterface;

    /// Joins or leaves the graphics without a canvas.
    void UpdateStanding();

    Engine::Color _color = Engine::Color::WHITE;
    bool _takesHits = true;
    std::shared_ptr<Engine::Material> _material;

    Engine::Color _controlTint = Engine::Color::WHITE; ///< The tint that the control gives its face.
    std::vector<DrawMesh> _meshes;
    std::unique_ptr<DrawLook> _look; ///< The look is null without effects.
    bool _hasOldMeshes = true;
    bool _isOpaque = false;
    bool _isLoose = false; ///< The graphic has no canvas.
};

} // namespace Engine
