#pragma once

#include "engine/base/TypeName.h"
#include "foundation/Logger.h"

namespace Client {

/// Answers whether the server refused. The reason then stands in the log.
template <class Answer>
bool HasFailed(const Answer& answer)
{
    if (!answer.Error)
        return false;
    Logger::Global().LogError("{0}: Error: {1}:{2}", Engine::FullTypeName<Answer>(), answer.Error->Type(),
                              answer.Error->Message);
    return true;
}

} // namespace Client
