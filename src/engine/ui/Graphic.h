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

/// Something on a rectangle that is seen, or is only there to be hit: the base itself draws nothing. On an object
/// without a canvas above it stands in the world, where a unit is a metre.
class Graphic : public Behaviour {
public:
    Engine::Color Color() const { return _color; }
    void SetColor(Engine::Color color);
    float Alpha() const { return _color.a; }
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    /// Whether pointers hit it; what lies behind it then gets none of them.
    bool TakesHits() const { return _takesHits; }
    void SetTakesHits(bool takesHits) { _takesHits = takesHits; }

    /// Null for the ordinary look. The same material as that of all others that were given it.
    const std::shared_ptr<Engine::Material>& Material() const { return _material; }
    void SetMaterial(std::shared_ptr<Engine::Material> material) { _material = std::move(material); }

    Engine::Rectangle& Rectangle() const { return Rectangle::Of(*Owner()); }
    /// The nearest one above. Null when there is none.
    Engine::Canvas* Canvas() const;

    /// Has its triangles made anew before the next picture.
    void MarkShape();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnAnimated() override;

    FIELDS(FIELD(_color), FIELD(_takesHits), OPTIONAL(_material))

protected:
    /// Its triangles, within its rectangle's area and white where they take its colour.
    virtual void FillMeshes(std::vector<DrawMesh>& /*meshes*/) { }
    virtual void OnColorChanged() { }
    virtual void OnMeshesMade() { }
    void UpdateMeshes();
    /// For `FillMeshes`: it fills its whole rectangle, and only its texture and its colour may let things shine
    /// through.
    void SetOpaque(bool isOpaque) { _isOpaque = isOpaque; }
    /// What all its triangles are tinted with.
    virtual Engine::Color Tint() const { return _color; }

private:
    friend class Control;
    friend class DrawOrder;
    friend class UserInterface;

    /// Joins or leaves those without a canvas.
    void UpdateStanding();

    Engine::Color _color = Engine::Color::WHITE;
    bool _takesHits = true;
    std::shared_ptr<Engine::Material> _material;

    Engine::Color _controlTint = Engine::Color::WHITE; ///< of the control that it is the face of
    std::vector<DrawMesh> _meshes;
    std::unique_ptr<DrawLook> _look; ///< none without effects
    bool _hasOldMeshes = true;
    bool _isOpaque = false;
    bool _isLoose = false; ///< without a canvas
};

} // namespace Engine
