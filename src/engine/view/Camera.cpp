/*
 * Turns places between the world, a camera's picture and the screen, and picks which cameras run.
 * PixelArea and Aspect follow the target or the screen, and Projection builds on them, so all
 * answers change with the size of the picture. WorldToScreenPoint and ScreenToWorldPoint undo each
 * other, with z as the depth in metres in both.
 */
#include "engine/view/Camera.h"

#include <algorithm>

#include "engine/ui/Screen.h"
#include "engine/view/Display.h"

namespace Engine {

namespace {

/// Turns the world's cameras, which look along their +z, to camera space, which looks down its own -z.
constexpr Matrix TURNED{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, -1, 0}, {0, 0, 0, 1}}};

} // namespace

Camera* Camera::Main()
{
    const auto& running = Running();
    const auto tagged = std::ranges::find_if(running, [](Camera* camera) { return camera->Owner()->Tag == MAIN_TAG; });
    return tagged != running.end() ? *tagged : running.empty() ? nullptr : running.front();
}

std::vector<Camera*> Camera::All()
{
    std::vector<Camera*> cameras = Running();
    // Cameras of equal Order keep the order in which they run, as the sort is stable.
    std::ranges::stable_sort(cameras, {}, &Camera::Order);
    return cameras;
}

Rect Camera::PixelArea() const
{
    const Vector2 size = Target ? Target->Size() : Screen::Size();
    // A Viewport of {0.5, 0, 0.5, 1} on 800 by 600 pixels gives {400, 0, 400, 600}.
    return {Viewport.x * size.x, Viewport.y * size.y, Viewport.width * size.x, Viewport.height * size.y};
}

float Camera::Aspect() const
{
    const Rect area = PixelArea();
    // An area without height counts as square, which avoids a division by 0.
    return _aspect ? *_aspect : area.height > 0.0f ? area.width / area.height : 1.0f;
}

Matrix Camera::Projection() const
{
    if (!IsOrthographic)
        return Matrix::Perspective(FieldOfView, Aspect(), NearPlane, FarPlane);
    // OrthographicSize is half the height: 5 with an aspect of 1.6 reaches from -8 to 8 sideways.
    const float width = OrthographicSize * Aspect();
    return Matrix::Orthographic(-width, width, -OrthographicSize, OrthographicSize, NearPlane, FarPlane);
}

Matrix Camera::WorldToCamera() const
{
    // The object's scale is left out, so it does not distort the view. A place 3 metres ahead gets
    // a z of -3.
    return TURNED * Matrix::Placement(Owner()->Position(), Owner()->Rotation()).Inverse();
}

Vector3 Camera::WorldToViewportPoint(Vector3 place) const
{
    // The projected z is not in metres, so the depth is measured along the camera's forward. It is
    // below 0 for places behind the camera, whose x and y mean nothing in a perspective view.
    const float depth = Dot(place - Owner()->Position(), Owner()->Forward());
    const Vector3 seen = ViewProjection().Project(place);
    return {seen.x * 0.5f + 0.5f, seen.y * 0.5f + 0.5f, depth};
}

Vector3 Camera::WorldToScreenPoint(Vector3 place) const
{
    const Rect area = PixelArea();
    const Vector3 point = WorldToViewportPoint(place);
    return {area.x + point.x * area.width, area.y + point.y * area.height, point.z};
}

Ray Camera::ScreenPointToRay(Vector2 point) const
{
    // Two points a metre apart in depth give the direction for both projections. The ray starts on
    // the near plane, not at the camera.
    const Vector3 from = ScreenToWorldPoint(Vector3(point, NearPlane));
    const Vector3 to = ScreenToWorldPoint(Vector3(point, NearPlane + 1.0f));
    return {from, (to - from).Normalized()};
}

Vector3 Camera::ScreenToWorldPoint(Vector3 point) const
{
    const Rect area = PixelArea();
    // The pixel area must not be empty, as its size divides here.
    const Vector2 seen{(point.x - area.x) / area.width * 2.0f - 1.0f, (point.y - area.y) / area.height * 2.0f - 1.0f};
    // The projection's first two columns hold the slopes: how far to the side a metre of depth reaches.
    const Matrix projection = Projection();
    const float reach = IsOrthographic ? 1.0f : point.z;
    // At 90 degrees and an aspect of 1 the slope entry is 1, so the right edge at a depth of 10
    // lies 10 metres to the side. The z stays positive because the object looks along its own +z.
    const Vector3 local{seen.x * reach / projection.Columns[0].x, seen.y * reach / projection.Columns[1].y, point.z};
    return Owner()->Position() + Owner()->Rotation() * local;
}

void Camera::Render()
{
    // Without a current display nothing is drawn.
    if (Display* display = Display::Current())
        display->DrawCamera(*this);
}

} // namespace Engine
