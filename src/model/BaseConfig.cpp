/*
 * Describes a config as its full type name in brackets, without any field values.
 */
#include "model/BaseConfig.h"

#include "engine/base/Format.h"
#include "engine/base/TypeName.h"

namespace Shared::Messages::Configs {

std::string BaseConfig::ToString() const { return Engine::Format("[Type: {0}]", Engine::FullTypeNameOf(*this)); }

} // namespace Shared::Messages::Configs
