#include "integrations/NotificationIntegration.h"

#include "core/data/VocabularyKeys.h"
#include "foundation/PlayerStorage.h"

namespace Client {

void NotificationIntegration::RequestNotificationAccess(Engine::Action<> onComplete)
{
    PlayerStorage::SetBool(Vocabulary::LOCAL_NOTIFICATION_REQUESTED_VALUE, true);
    onComplete();
}

} // namespace Client
