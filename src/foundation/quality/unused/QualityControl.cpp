/*
 * Lets things in a scene follow the level of quality held by QualityManager. The base class
 * applies the present level when it is created and then listens for changes; its subclasses look
 * up their entry for a level, fall back to one listed under Default, and switch objects or
 * exchange materials. A separate selector draws buttons that set the level by hand, which comes
 * back to the controls through the same event.
 */
#include "foundation/quality/unused/QualityControl.h"

#include <algorithm>

#include "engine/base/TypeName.h"
#include "engine/ui/Overlay.h"
#include "foundation/Logger.h"
#include "foundation/quality/QualityManager.h"

namespace Client::Quality {

namespace {

/// Gives the last entry for this level, or null.
template <class Entry>
const Entry* FindLast(LevelOfQuality level, const Engine::List<Entry>& entries)
{
    // The loop does not stop at a match, so a later entry for the same level overrides an earlier
    // one.
    const Entry* found = nullptr;
    for (const Entry& entry : entries)
        if (entry.LevelOfQuality == level)
            found = &entry;
    return found;
}

void SetMaterial(Engine::Renderer& renderer, size_t index, const std::shared_ptr<Engine::Material>& material)
{
    // This is a local copy, so changing an element does nothing to the renderer until the whole
    // list is set again.
    auto materials = renderer.SharedMaterials();
    if (index < materials.size()) {
        materials[index] = material;
        renderer.SetSharedMaterials(materials);
        return;
    }
    // An index past the end is logged, and the material is still given to the renderer through its
    // single-material setter.
    Logger::Global().LogError("Material index greater {0} then length GO: {1} ", index, renderer.Owner()->Name);
    renderer.SetSharedMaterial(material);
}

} // namespace

void QualityControl::OnCreated()
{
    QualityManager& manager = QualityManagerSource::Instance();
    // The event tells only of later changes, so the present level has to be applied by hand. This
    // is done in OnCreated and not in a constructor, where the call could not reach the subclass.
    OnQualityChanged(manager.Quality());
    _subscriptions.Add(manager.OnShouldChangeQuality, {*this, &QualityControl::OnQualityChanged});
}

void QualityControlGameObject::OnQualityChanged(LevelOfQuality level)
{
    const auto* data = FindLast(level, _data);
    if (!data) {
        // Of several entries for all other levels the first holds, and for materials the last.
        const auto first =
            std::ranges::find(_data, LevelOfQuality::Default, &QualityControlGameObjectData::LevelOfQuality);
        data = first == _data.end() ? nullptr : &*first;
    }
    // With neither an entry for the level nor a default, the objects stay as they are.
    if (!data) {
        Logger::Global().LogError("Can't find objects for quality {0}", level);
        return;
    }
    for (const GameObjectQualityPair& pair : data->Objects)
        if (pair.Object)
            pair.Object->SetActive(pair.IsActive);
}

void QualityControlMaterial::OnQualityChanged(LevelOfQuality level)
{
    for (const QualityControlMaterialData& data : _data) {
        // The default is used only when the level has no entry at all. An entry without a material
        // counts as found: it leads to the warning below, and the renderer keeps what it has.
        const auto* pair = FindLast(level, data.QualityMaterials);
        if (!pair)
            pair = FindLast(LevelOfQuality::Default, data.QualityMaterials);
        for (const QualityControlRenderersData& entry : data.Renderers) {
            if (!entry.Renderer)
                continue;
            // A negative index becomes a huge number in this cast, so SetMaterial treats it as
            // past the end.
            if (pair && pair->Material)
                SetMaterial(*entry.Renderer, static_cast<size_t>(entry.MaterialIndex), pair->Material);
            else
                Logger::Global().LogWarning("Can't find material for quality {0} GO: {1}", level,
                                            entry.Renderer->Owner()->Name);
        }
    }
}

void DebugQualitySelector::OnEnabled()
{
    // OnDisabled clears this subscription, so each OnEnabled adds just one.
    _subscriptions.Add(Engine::Overlay::Current().Drawing, [](Engine::Overlay& overlay) {
        constexpr Engine::Vector2 SIZE{350.0f, 50.0f};
        QualityManager& manager = QualityManagerSource::Instance();
        overlay.BeginColumn({0.0f, 0.0f});
        overlay.Space(70.0f);
        overlay.Text(SIZE, Engine::EnumName(manager.Quality()));
        // A press on the level already stored changes nothing, since SetQuality returns early.
        for (const LevelOfQuality level : {LevelOfQuality::Low, LevelOfQuality::Medium, LevelOfQuality::High})
            if (overlay.Button(SIZE, Engine::EnumName(level)))
                manager.SetQuality(level);
    });
}

} // namespace Client::Quality
