#pragma once

#include <memory>

#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "engine/view/Renderer.h"
#include "foundation/quality/LevelOfQuality.h"

namespace Client::Quality {

/// Something in a scene that depends on how much the graphics may cost, now and after each change.
class QualityControl : public Engine::Behaviour {
public:
    void OnCreated() override;
    void OnDestroyed() override { _subscriptions.Clear(); }

protected:
    virtual void OnQualityChanged(LevelOfQuality level) = 0;

private:
    Engine::Subscriptions _subscriptions;
};

/// Switches objects on and off. What is listed under `Default` holds for levels that nothing is listed for.
class QualityControlGameObject final : public QualityControl {
public:
    struct GameObjectQualityPair {
        bool IsActive = false;
        Engine::Ref<Engine::SceneObject> Object;

        FIELDS(FIELD(IsActive), OPTIONAL(Object))
    };
    struct QualityControlGameObjectData {
        Quality::LevelOfQuality LevelOfQuality = Quality::LevelOfQuality::Default;
        Engine::List<GameObjectQualityPair> Objects;

        FIELDS(FIELD(LevelOfQuality), FIELD(Objects))
    };

    FIELDS(FIELD(_data))

protected:
    void OnQualityChanged(LevelOfQuality level) override;

private:
    Engine::List<QualityControlGameObjectData> _data;
};

/// Gives renderers simpler or richer materials.
class QualityControlMaterial final : public QualityControl {
public:
    struct QualityControlRenderersData {
        int32_t MaterialIndex = 0;
        Engine::Ref<Engine::Renderer> Renderer;

        FIELDS(FIELD(MaterialIndex), OPTIONAL(Renderer))
    };
    struct MaterialQualityPair {
        Quality::LevelOfQuality LevelOfQuality = Quality::LevelOfQuality::Default;
        std::shared_ptr<Engine::Material> Material;

        FIELDS(FIELD(LevelOfQuality), FIELD(Material))
    };
    struct QualityControlMaterialData {
        Engine::List<QualityControlRenderersData> Renderers;
        Engine::List<MaterialQualityPair> QualityMaterials;

        FIELDS(FIELD(Renderers), FIELD(QualityMaterials))
    };

    FIELDS(FIELD(_data))

protected:
    void OnQualityChanged(LevelOfQuality level) override;

private:
    Engine::List<QualityControlMaterialData> _data;
};

/// Three buttons for developers.
class DebugQualitySelector final : public Engine::Behaviour {
public:
    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

private:
    Engine::Subscriptions _subscriptions;
};

} // namespace Client::Quality
