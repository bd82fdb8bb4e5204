#include "devtools/ConsoleHelper.h"

#include "foundation/Director.h"
#include "foundation/ProjectConfiguration.h"

namespace Client {

void ConsoleHelper::SetupConsoleGlobalCommmand(CoreLoop::CoreServices& /*coreLoop*/)
{
    Director::Instance().SetupConsole(ProjectConfiguration::Instance().UserDebugUIEnable);
}

} // namespace Client
