#include "integrations/FBIntegration.h"

#include "core/data/VocabularyKeys.h"
#include "foundation/PlayerStorage.h"

namespace Client {

std::string FBIntegration::FBToken() const { return PlayerStorage::GetString(Vocabulary::FB_TOKEN); }

void FBIntegration::SetFBToken(std::string_view token)
{
    if (token != FBToken())
        PlayerStorage::SetString(Vocabulary::FB_TOKEN, token);
}

} // namespace Client
