/*
 * Follows rays from the camera into the world and into boxes, meshes and drawn objects.
 * ThroughView turns a place in the view into a ray, and ToView leads back. HitBox, HitMesh and
 * HitDrawn take a ray with a transform and a greatest distance, and give an empty result on a
 * miss. Some cases lie around 41000, where neighbouring floats are 1/256 apart, so careless
 * arithmetic would show.
 */
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Camera, ViewAndWorldThereAndBackFarFromTheMiddle)
{
    for (const float orthographicHeight : {0.f, 300.f}) {
        SCOPED_TRACE(orthographicHeight);
        const Camera camera{.position = {41000, 12, 38000},
                            .rotation = Quaternion::FromDegrees({20, 130, 3}),
                            .fieldOfView = 40,
                            .orthographicHeight = orthographicHeight};
        for (const Vec2 place : {Vec2{0.5f, 0.5f}, Vec2{0, 1}, Vec2{0.9f, 0.2f}}) {
            const Ray ray = camera.ThroughView(place);
            // The 200 is just some depth: the place in the view has to come back wherever on the
            // ray the point lies.
            const Vec3 back = camera.ToView(ray.from + ray.along * 200);
            EXPECT_NEAR(back.x, place.x, 0.0001);
            EXPECT_NEAR(back.y, place.y, 0.0001);
            EXPECT_NEAR(Length(ray.along), 1, 0.0001);
        }
        // Behind the camera z is negative, which tells such a point from one in front.
        EXPECT_LT(camera.ToView(camera.position - camera.Forward() * 5).z, 0);
    }
}

TEST(Ray, MeetsBoxesOfTurnedMirroredAndStretchedThings)
{
    const Ray ray{{41000, 0, 0}, {0, 0, 1}};
    // Centre and half sizes, so it reaches from 1 to 3 in x. The transform has to bring the centre
    // to x = 41000 for the ray to meet it.
    const Box box{{2, 0, 0}, {1, 1, 1}};
    // The distance is that of the near face. Stretched: 40990 + 2 * 5 = 41000 puts it in the way,
    // at 10 - 1 * 2 = 8. Turned by 90 degrees, the offset of 2 points along z towards the ray: 10
    // - 2 - 1 = 7. A start inside the box gives 0.
    const struct {
        const char* what;
        Vec3 place;
        Quaternion turned;
        Vec3 scale;
        std::optional<float> distance;
    } cases[] = {
        {"beside it", {41000, 0, 10}, {}, {1, 1, 1}, {}},
        {"moved into the way", {40998, 0, 10}, {}, {1, 1, 1}, 9.f},
        {"mirrored into the way", {41002, 0, 10}, {}, {-1, 1, 1}, 9.f},
        {"stretched into the way", {40990, 0, 10}, {}, {5, 1, 2}, 8.f},
        {"turned into the way", {41000, 0, 10}, Quaternion::FromDegrees({0, 90, 0}), {1, 1, 1}, 7.f},
        {"round the start", {40998, 0, 0}, {}, {1, 1, 1}, 0.f},
        {"behind", {40998, 0, -10}, {}, {1, 1, 1}, {}},
        {"too far", {40998, 0, 60}, {}, {1, 1, 1}, {}},
        {"without size", {41000, 0, 10}, {}, {1, 0, 1}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto hit = HitBox(ray, Affine::Of(c.place, c.turned, c.scale), box, 50);
        ASSERT_EQ(hit.has_value(), c.distance.has_value());
        if (hit)
            EXPECT_NEAR(*hit, *c.distance, 0.001);
    }
}

TEST(Ray, MeetsTheNearestTriangleFromEitherSide)
{
    Mesh mesh;
    // The farther triangle comes first, so stopping at the first hit would give the wrong
    // distance.
    for (const float z : {5.f, 3.f}) {
        for (const Vec2 corner : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{0, 1}})
            mesh.vertices.push_back({.place = {corner.x, corner.y, z}, .uv0 = corner * z});
    }
    // The second triangle runs the other way round and has to be hit all the same.
    mesh.indices = {0, 1, 2, 3, 5, 4};
    mesh.MeasureBounds();
    const Affine doubled = Affine::Of({0, 0, 1}, {}, {2, 2, 2});
    const auto hit = HitMesh({{}, {0, 0, 1}}, doubled, mesh, 100);
    ASSERT_TRUE(hit);
    // The nearer triangle lies at 3 * 2 + 1 = 7, the farther at 5 * 2 + 1 = 11. The normal points
    // back towards the start of the ray.
    EXPECT_NEAR(hit->distance, 7, 0.001);
    EXPECT_NEAR(hit->normal.z, -1, 0.001);
    const auto aside = HitMesh({{0.6f, -1, 0}, {0, 0, 1}}, doubled, mesh, 100);
    ASSERT_TRUE(aside);
    // Undoing the scale of 2 gives 0.3 and -0.5 in the mesh, and uv0 is three times the corner
    // there: 0.9 and -1.5.
    EXPECT_NEAR(aside->uv.x, 0.9, 0.001);
    EXPECT_NEAR(aside->uv.y, -1.5, 0.001);
    EXPECT_FALSE(HitMesh({{0, 3, 0}, {0, 0, 1}}, doubled, mesh, 100));
    // The hit at 7 lies beyond the limit of 6.
    EXPECT_FALSE(HitMesh({{}, {0, 0, 1}}, doubled, mesh, 6));
}

TEST(Ray, SeesThroughHolesAndTheBacksOfWalls)
{
    Scene scene(FrameLoop::Current());
    auto& drawn = scene.Create("wall").Add<MeshRenderer>();
    const auto wall = std::make_shared<Mesh>();
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}})
        wall->vertices.push_back({.place = {corner.x, corner.y, 0}, .uv0 = corner});
    wall->indices = {0, 1, 2, 0, 2, 3};
    wall->parts = {{0, 6}};
    wall->MeasureBounds();
    drawn.mesh = wall;
    // Looks from the given z towards the wall at z = 0. As uv0 equals the corner, x is also the
    // place across the texture.
    const auto isSeen = [&](float x, float from) {
        const Ray ray{{x, 0.5f, from}, {0, 0, from < 0 ? 1.f : -1.f}};
        return HitDrawn(ray, Affine(), drawn, 10).has_value();
    };
    EXPECT_FALSE(isSeen(0.7f, -1)) << "it has no material";
    for (const auto& [shader, hasBack] :
         {std::pair("Quillmere/ClassicSprite", true), {"Quillmere/ClassicTexturedPolygon", false}}) {
        drawn.materials = {std::make_shared<Material>(FindShader(shader))};
        EXPECT_TRUE(isSeen(0.2f, -1)) << shader;
        // The left half is clear and the right half opaque, so 0.2 meets a hole and 0.7 does not.
        // Before this the material had no texture, and 0.2 was a hit.
        drawn.materials[0]->Set(Name("_MainTex"), std::make_shared<Texture>("half", Image{2, 1, {{}, {9, 9, 9, 255}}}));
        EXPECT_FALSE(isSeen(0.2f, -1)) << shader;
        EXPECT_TRUE(isSeen(0.7f, -1)) << shader;
        // From the other side the answer depends on whether the shader shows backs.
        EXPECT_EQ(isSeen(0.7f, 1), hasBack) << shader;
    }
}
