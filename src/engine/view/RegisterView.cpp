/*
 * Adds the behaviour and asset classes of the view to the registry. Behaviours go through Add and
 * assets through AddAssets, so a new class belongs in the list of its kind to be found by data
 * files.
 */
#include "engine/view/RegisterView.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/view/Camera.h"
#include "engine/view/Light.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/Painting.h"
#include "engine/view/ParticleRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/VideoPlayer.h"
#include "engine/view/VirtualCamera.h"

namespace Engine {

void RegisterView(BehaviourRegistry& classes)
{
    classes.Add<Camera, Skybox, Light, MeshRenderer, LineRenderer, TrailRenderer, SpriteRenderer, ParticleRenderer>();
    classes.Add<VirtualCamera, StateDrivenCamera, CameraNoise, CameraBrain, VideoPlayer>();
    classes.AddAssets<Mesh, Painting, NoiseProfile, VideoClip>();
}

} // namespace Engine
