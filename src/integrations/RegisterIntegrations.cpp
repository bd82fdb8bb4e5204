/*
 * Hands the registry five quality classes and the store switch in one call, and the quality
 * settings in another, as an asset.
 */
#include "integrations/RegisterIntegrations.h"

#include "engine/scene/BehaviourRegistry.h"
#include "foundation/quality/QualityManager.h"
#include "foundation/quality/unused/QualityControl.h"
#include "integrations/unused/StoreObjectSwich.h"

namespace Client {

void RegisterIntegrations(Engine::BehaviourRegistry& classes)
{
    using namespace Quality;
    classes.Add<DebugQualitySelector, PerformanceEvaluator, QualityChangeNotifier, QualityControlGameObject,
                QualityControlMaterial, StoreObjectSwich>();
    classes.AddAssets<QualitySettings>();
}

} // namespace Client
