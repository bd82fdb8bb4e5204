/*
 * Keeps a renderer's materials and tracks whether the main one is its own. Whenever `_own` is set,
 * it is the same material as the first in the list.
 */
#include "engine/view/Renderer.h"

#include "engine/view/MeshRenderer.h"

namespace Engine {

void Renderer::SetSharedMaterial(std::shared_ptr<Material> material)
{
    if (_materials.empty())
        _materials.resize(1);
    _materials[0] = std::move(material);
    // The new material counts as shared, so OwnMaterial must set `_own` after this call.
    _own = nullptr;
}

void Renderer::SetSharedMaterials(List<std::shared_ptr<Material>> materials)
{
    _materials = std::move(materials);
    if (SharedMaterial() != _own)
        _own = nullptr;
}

const Material& Renderer::MaterialOf(size_t part) const
{
    // A missing part falls back on the main material, but an empty place in the list goes straight
    // to the plain one.
    const size_t place = part < _materials.size() ? part : 0;
    return place < _materials.size() && _materials[place] ? *_materials[place] : PlainMaterial();
}

const std::shared_ptr<Material>& Renderer::OwnMaterial()
{
    if (!_own) {
        const std::shared_ptr<Material> own = (SharedMaterial() ? *SharedMaterial() : PlainMaterial()).Instance();
        SetSharedMaterial(own);
        _own = own;
    }
    return _own;
}

void Renderer::OnCopied(const Behaviour& original)
{
    // A material that belonged to the original alone does not belong to the copy.
    if (static_cast<const Renderer&>(original)._own)
        OwnMaterial();
}

const Material& MeshRenderer::PlainMaterial() const
{
    static const Material plain("Lit");
    return plain;
}

} // namespace Engine
