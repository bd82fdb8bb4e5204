#include "integrations/QuickSDKIntegration.h"

namespace Client {

QuickSDKIntegration& QuickSDKIntegration::Instance()
{
    static QuickSDKIntegration instance;
    return instance;
}

void QuickSDKIntegration::Answer(const Engine::Action<bool>& callback)
{
    const bool isSuccess = FailuresToCome == 0;
    if (!isSuccess)
        --FailuresToCome;
    callback(isSuccess);
}

} // namespace Client
