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

/// Shows its object to cameras, made of materials. A renderer that is switched off is not seen.
class Renderer : public Listed<Renderer> {
public:
    // --- Materials (a shared one shows every change to all who use it)

    std::shared_ptr<Material> SharedMaterial() const { return _materials.empty() ? nullptr : _materials[0]; }
    void SetSharedMaterial(std::shared_ptr<Material> material);
    /// Gives a copy of the list, with the same materials.
    List<std::shared_ptr<Material>> SharedMaterials() const { return _materials; }
    void SetSharedMaterials(List<std::shared_ptr<Material>> materials);

    /// Gives the material of a part of the mesh, by number. It is the main material where the list ends before it.
    const Material& MaterialOf(size_t part) const;

    /// Gives the main material as this renderer's own, which is never null. The first call makes a copy of the shared
    /// one.
    const std::shared_ptr<Material>& OwnMaterial();

    // --- Place in the order of drawing, shared with canvases

    void SetSortingOrder(int order) { _sortingOrder = order; }
    /// Sets the sorting layer by its name, as engine/ui/Sorting.h knows it.
    void SetSortingLayer(std::string_view name) { _sortingLayer = name; }
    Engine::Sorting Sorting() const { return {SortingLayer(_sortingLayer), _sortingOrder}; }

    bool CastsShadows = true;

    // --- For the library that draws

    /// Gives the mesh that this camera sees, or null for nothing. It is good until the next call.
    virtual const Mesh* MeshFor(const Camera& camera) = 0;
    /// Gives the way from the space of that mesh to the world's.
    virtual Matrix MeshToWorld() const { return {}; }
    /// Answers whether this is a body, of which only the outside is seen and which stands in the way of light.
    virtual bool IsSolid() const { return false; }
    /// Gives the material that is used where no other was set.
    virtual const Material& PlainMaterial() const = 0;
    /// Gives a texture that takes the place of the material's main texture, or null.
    virtual std::shared_ptr<Texture> OwnTexture() const { return nullptr; }

    void OnCopied(const Behaviour& original) override;

    FIELDS(FIELD(_materials), FIELD(_sortingOrder), FIELD(_sortingLayer), FIELD(CastsShadows))

private:
    List<std::shared_ptr<Material>> _materials;
    std::shared_ptr<Material> _own; ///< This is set when the main material is this renderer's alone.
    int _sortingOrder = 0;
    std::string _sortingLayer = "Default";
};

} // namespace Engine
