/*
 * Adds the three behaviours of the foundation's view to the registry that the caller passes in.
 */
#include "foundation/view/RegisterFoundationView.h"

#include "engine/scene/BehaviourRegistry.h"
#include "foundation/view/LogViewer.h"
#include "foundation/view/unused/Panner.h"

void RegisterFoundationView(Engine::BehaviourRegistry& classes)
{
    classes.Add<LogViewer, ReporterExtension, Toolbox::Rendering::Panner>();
}
