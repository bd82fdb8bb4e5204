#include "integrations/RegisterIntegrations.h"

#include "engine/scene/BehaviourRegistry.h"
#include "foundation/quality/QualityControl.h"
#include "foundation/quality/QualityManager.h"
#include "integrations/StoreObjectSwich.h"

namespace Client {

void RegisterIntegrations(Engine::BehaviourRegistry& classes)
{
    using namespace Quality;
    classes.Add<DebugQualitySelector, PerformanceEvaluator, QualityChangeNotifier, QualityControlGameObject,
                QualityControlMaterial, StoreObjectSwich>();
    classes.AddAssets<QualitySettings>();
}

} // namespace Client
