#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/CollisionShapes/btCylinderShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleMesh.h>

#include "engine/base/Log.h"
#include "engine/physics/BodyState.h"

namespace Engine {

namespace {

/// The library rounds edges off by this skin around a form. A ball must not roll off a lane whose edge it only nears.
constexpr float SKIN = 0.0005f;

/// A mesh of triangles, together with the list that they are kept in.
struct MeshShape final {
    btTriangleMesh Triangles;
    std::unique_ptr<btBvhTriangleMeshShape> Shape;
};

} // namespace

Form Form::Box(Vector3 size)
{
    const auto box = std::make_shared<btBoxShape>(ToBullet(size * 0.5f));
    box->setMargin(SKIN);
    return Form(box);
}

Form Form::Sphere(float radius) { return Form(std::make_shared<btSphereShape>(radius)); }

Form Form::Capsule(float radius, float height)
{
    return Form(std::make_shared<btCapsuleShape>(radius, std::max(height - 2.0f * radius, 0.0f)));
}

Form Form::Cylinder(float radius, float height)
{
    const auto cylinder = std::make_shared<btCylinderShape>(btVector3(radius, height * 0.5f, radius));
    cylinder->setMargin(SKIN);
    return Form(cylinder);
}

Form Form::Hull(const std::vector<Vector3>& points)
{
    if (points.empty())
        return {};
    const auto hull = std::make_shared<btConvexHullShape>();
    for (const Vector3 point : points)
        hull->addPoint(ToBullet(point), /*recalculateLocalAabb=*/false);
    hull->setMargin(SKIN);
    hull->optimizeConvexHull();
    hull->recalcLocalAabb();
    return Form(hull);
}

Form Form::Mesh(const std::vector<Vector3>& points, const std::vector<int>& triangles)
{
    const auto mesh = std::make_shared<MeshShape>();
    const auto isPlace = [&](int place) { return place >= 0 && place < static_cast<int>(points.size()); };
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const int corners[] = {triangles[i], triangles[i + 1], triangles[i + 2]};
        if (!std::ranges::all_of(corners, isPlace)) {
            Log::Error("A collider's triangle has a corner beyond its {0} points", points.size());
            return {};
        }
        mesh->Triangles.addTriangle(ToBullet(points[static_cast<size_t>(corners[0])]),
                                    ToBullet(points[static_cast<size_t>(corners[1])]),
                                    ToBullet(points[static_cast<size_t>(corners[2])]));
    }
    if (mesh->Triangles.getNumTriangles() == 0)
        return {};
    mesh->Shape = std::make_unique<btBvhTriangleMeshShape>(&mesh->Triangles, /*useQuantizedAabbCompression=*/true);
    return Form(std::shared_ptr<btCollisionShape>(mesh, mesh->Shape.get()));
}

} // namespace Engine
