#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/List.h"
#include "engine/base/Matrix.h"
#include "engine/picture/Material.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Sorting.h"
#include "engine/view/Listed.h"

namespace Engine {

class Camera;
class Mesh;

/// Shows its object to cameras, made of materials. Switched off, it is not seen.
class Renderer : public Listed<Renderer> {
public:
    // --- Materials. Shared ones show every change to all who use them.

    std::shared_ptr<Material> SharedMaterial() const { return _materials.empty() ? nullptr : _materials[0]; }
    void SetSharedMaterial(std::shared_ptr<Material> material);
    /// A copy of the list, of the same materials.
    List<std::shared_ptr<Material>> SharedMaterials() const { return _materials; }
    void SetSharedMaterials(List<std::shared_ptr<Material>> materials);

    /// What a part of its mesh is made of, by number: the main material where the list ends before it.
    const Material& MaterialOf(size_t part) const;

    /// The main material as this renderer's own: the first call makes a copy of the shared one. Never null.
    const std::shared_ptr<Material>& OwnMaterial();

    // --- Place in the order of drawing, shared with canvases

    void SetSortingOrder(int order) { _sortingOrder = order; }
    /// By name: see engine/ui/Sorting.h.
    void SetSortingLayer(std::string_view name) { _sortingLayer = name; }
    Engine::Sorting Sorting() const { return {SortingLayer(_sortingLayer), _sortingOrder}; }

    bool CastsShadows = true;

    // --- For what draws

    /// What this camera sees of it; null for nothing. Good until the next call.
    virtual const Mesh* MeshFor(const Camera& camera) = 0;
    /// From the space of that mesh to the world's.
    virtual Matrix MeshToWorld() const { return {}; }
    /// A body, of which only the outside is seen and which stands in the way of light.
    virtual bool IsSolid() const { return false; }
    /// What it is made of where no material says otherwise.
    virtual const Material& PlainMaterial() const = 0;
    /// Takes the place of the material's main texture.
    virtual std::shared_ptr<Texture> OwnTexture() const { return nullptr; }

    void OnCopied(const Behaviour& original) override;

    FIELDS(FIELD(_materials), FIELD(_sortingOrder), FIELD(_sortingLayer), FIELD(CastsShadows))

private:
    List<std::shared_ptr<Material>> _materials;
    std::shared_ptr<Material> _own; ///< when the main material is this renderer's alone
    int _sortingOrder = 0;
    std::string _sortingLayer = "Default";
};

} // namespace Engine
