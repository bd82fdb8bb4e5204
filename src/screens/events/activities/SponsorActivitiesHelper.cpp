/*
 * Puts pictures and prefab objects beside a row's road and takes them away again, and sizes a star
 * emitter and fits materials to sprites. ShowDecors and HideDecors keep no state of their own: the
 * caller's two lists carry it from show to show. Pictures are switched off and used again, while
 * prefab objects are destroyed and made anew.
 */
#include "screens/events/activities/SponsorActivitiesHelper.h"

#include "engine/scene/World.h"
#include "ui/widgets/SpriteMaterial.h"

using namespace Engine;
using Client::FameDecorVisualData;

namespace UISystem {

namespace {

/// Gives a hidden picture from the last show, or makes one more.
Image& TakeImage(SponsorActivitiesHelper::Images& images, size_t index, Engine::Rectangle& holder)
{
    // The index grows by one from zero with each picture, so it is at most the size of the list,
    // and one new image is enough.
    if (index == images.size())
        images.emplace_back(World::Current().Create<Image>("Decor", holder.Owner()));
    return *images[index];
}

void Place(SceneObject& object, const Vector4& placement)
{
    // A reused picture was switched off by HideDecors. The third number of the placement is the
    // scale and the fourth the turn in the plane of the screen.
    object.SetActive(true);
    object.SetLocalScale({placement.z, placement.z, placement.z});
    object.SetLocalRotation(Quaternion::FromEuler({0.0f, 0.0f, placement.w}));
}

} // namespace

void SponsorActivitiesHelper::ShowDecors(const List<FameDecorVisualData>& decors, Objects& spawnedObjects,
                                         Images& spawnedImages, Engine::Rectangle& decorHolder)
{
    size_t nextImage = 0;
    for (const FameDecorVisualData& decor : decors)
        for (const Vector4& placement : decor.PositionOffset) {
            if (decor.Decor) {
                Image& image = TakeImage(spawnedImages, nextImage++, decorHolder);
                image.SetSprite(decor.Decor);
                image.SetTakesHits(false);
                image.Rectangle().SetSize(decor.Decor->Size());
                image.Rectangle().SetAnchoredPosition({placement.x, placement.y});
                Place(*image.Owner(), placement);
            } else if (decor.Prefab) {
                SceneObject& object = Instantiate(*decor.Prefab, decorHolder.Owner());
                // A local position counts from the holder's pivot, so this moves the origin to its
                // middle: with a pivot of 0 and a width of 200, x grows by 100.
                const Vector2 middle = Vector2{0.5f, 0.5f} - decorHolder.Pivot();
                object.SetLocalPosition({placement.x + decorHolder.Width() * middle.x,
                                         placement.y + decorHolder.Height() * middle.y, 0.0f});
                Place(object, placement);
                spawnedObjects.emplace_back(&object);
            }
        }
}

void SponsorActivitiesHelper::HideDecors(Objects& spawnedObjects, const Images& spawnedImages)
{
    // The list is emptied here, so the next show starts without references to destroyed objects.
    for (const auto& object : std::exchange(spawnedObjects, {}))
        if (object)
            object->DestroyNow();
    for (const auto& image : spawnedImages)
        if (image)
            image->Owner()->SetActive(false);
}

void SponsorActivitiesStarBack::OnEnabled()
{
    const Engine::Rectangle& area = Engine::Rectangle::Of(*Owner());
    _particles->Shape.Scale = {area.Width(), area.Height(), 0.0f};
}

void SponsorActivitiesMaterialSetup::SetupMaterial() const
{
    for (const MaterialData& data : _materials)
        if (data.Material && data.Sprite)
            ShowSprite(*data.Material, *data.Sprite);
}

} // namespace UISystem
