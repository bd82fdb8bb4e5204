/*
 * Sweeps a light over an image by writing the progress into the x of a shader vector, on a
 * material that Setup prepares.
 */
#include "lane/unused/LightMoving.h"

#include "engine/base/Clock.h"

using namespace Engine;

namespace Gameplay {

void LightMoving::Setup()
{
    auto* image = Owner()->FindBehaviour<Image>();
    if (!image)
        return;
    _material = image->Material() ? image->Material()->Instance() : std::make_shared<Material>("Custom/UI/LightMoving");
    if (image->Sprite())
        _material->SetTexture("Texture", image->Sprite()->Texture);
    _material->SetColor("Tint", image->Color());
    image->SetMaterial(_material);
}

void LightMoving::OnUpdate()
{
    // With times of 1 and 5, x climbs towards 1, then rests until the time passes 6. A sweep time
    // of 0 skips the division.
    if (_time < _animationTime) {
        _lightDirection.x = lightProgress = _time / _animationTime;
        if (_material)
            _material->SetVector("_LightProgress", _lightDirection);
    } else if (_time > _animationTime + _animationPauseTime) {
        _time = 0.0f;
        return;
    }
    _time += Clock::DeltaTime();
}

} // namespace Gameplay
