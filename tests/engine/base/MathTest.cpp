#include <algorithm>
#include <array>
#include <gtest/gtest.h>

#include "engine/base/Curve.h"
#include "engine/base/Easing.h"
#include "engine/base/Geometry.h"
#include "engine/base/Gradient.h"
#include "engine/base/Matrix.h"
#include "engine/base/Random.h"
#include "engine/base/Slerp.h"
#include "engine/base/TypeName.h"

using namespace Engine;

namespace {

void ExpectNear(Vector3 a, Vector3 b, float tolerance = 1e-4f)
{
    EXPECT_LT((a - b).Length(), tolerance)
        << a.x << ' ' << a.y << ' ' << a.z << " and " << b.x << ' ' << b.y << ' ' << b.z;
}

Quaternion AnyRotation(Random& random)
{
    return Quaternion{random.Range(-1, 1), random.Range(-1, 1), random.Range(-1, 1), random.Range(-1, 1)}.Normalized();
}

} // namespace

TEST(Quaternion, TurnsAboutZThenXThenY)
{
    const Quaternion q = Quaternion::FromEuler({30.0f, 60.0f, 90.0f});
    EXPECT_NEAR(q.x, 0.5f, 1e-6f);
    EXPECT_NEAR(q.y, 0.183013f, 1e-6f);
    EXPECT_NEAR(q.z, 0.5f, 1e-6f);
    EXPECT_NEAR(q.w, 0.683013f, 1e-6f);
    ExpectNear(q.Euler(), {30.0f, 60.0f, 90.0f}, 1e-3f);

    ExpectNear(Quaternion::FromEuler({0.0f, 90.0f, 0.0f}) * Vector3::FORWARD, Vector3::RIGHT);
    ExpectNear(Quaternion::FromEuler({0.0f, 0.0f, 90.0f}) * Vector3::RIGHT, Vector3::UP);
}

TEST(Quaternion, ReadsEulerAnglesBackAsTheSameRotation)
{
    Random random(1);
    const std::array steepAngles{90.0f, 270.0f, 89.95f, 269.99f};
    for (int i = 0; i < 20'000; ++i) {
        // Every fourth rotation looks nearly straight up or down, where two of the angles are one.
        const Quaternion q = i % 4
            ? AnyRotation(random)
            : Quaternion::FromEuler({random.Pick(steepAngles), random.Range(0.0f, 360.0f), random.Range(0.0f, 360.0f)});
        const Vector3 angles = q.Euler();
        const Quaternion back = Quaternion::FromEuler(angles);
        for (const float angle : {angles.x, angles.y, angles.z}) {
            ASSERT_GE(angle, 0.0f);
            ASSERT_LT(angle, 360.0f);
        }
        ASSERT_LT((q * Vector3::FORWARD - back * Vector3::FORWARD).Length(), 3e-3f);
        ASSERT_LT((q * Vector3::UP - back * Vector3::UP).Length(), 3e-3f);
    }
}

TEST(Quaternion, LooksAndTurnsBetween)
{
    Random random(2);
    for (int i = 0; i < 1'000; ++i) {
        const Vector3 a = AnyRotation(random) * Vector3::FORWARD;
        const Vector3 b = i % 10 ? AnyRotation(random) * Vector3::FORWARD : -a;
        ExpectNear(Quaternion::Between(a, b) * a, b, 2e-3f);
        ExpectNear(Quaternion::Look(a) * Vector3::FORWARD, a, 1e-3f);
        const Quaternion p = AnyRotation(random), q = AnyRotation(random);
        EXPECT_NEAR(Angle(p, Slerp(p, q, 0.25f)), Angle(p, q) * 0.25f, 0.1f);
        // A quaternion and its negative are one rotation, so the way between is the same.
        EXPECT_NEAR(Angle(Lerp(p, q, 0.4f), Lerp(p, {-q.x, -q.y, -q.z, -q.w}, 0.4f)), 0.0f, 0.1f);
    }
}

TEST(Vector, TurnsEvenlyWhileItsLengthChanges)
{
    ExpectNear(Slerp(2.0f * Vector3::RIGHT, 4.0f * Vector3::UP, 0.5f), Vector3(1.0f, 1.0f).Normalized() * 3.0f);
    ExpectNear(Slerp(Vector3(-2.0f, 2.0f), Vector3(-1.0f, 1.0f), 0.5f), {-1.5f, 1.5f, 0.0f});
    ExpectNear(Slerp(Vector3::ZERO, 4.0f * Vector3::UP, 0.25f), Vector3::UP);
    const Vector3 halfway = Slerp(Vector3::RIGHT, -Vector3::RIGHT, 0.5f);
    EXPECT_NEAR(halfway.Length(), 1.0f, 1e-4f) << "round, not through the middle";
    EXPECT_NEAR(halfway.x, 0.0f, 1e-3f);
}

TEST(Matrix, PlacesPointsAndUndoesIt)
{
    Random random(3);
    for (int i = 0; i < 1'000; ++i) {
        const Vector3 position{random.Range(-9, 9), random.Range(-9, 9), random.Range(-9, 9)};
        const Vector3 scale{random.Range(0.5f, 2), random.Range(0.5f, 2), random.Range(-2, -0.5f)};
        const Vector3 point{random.Range(-9, 9), random.Range(-9, 9), random.Range(-9, 9)};
        const Quaternion rotation = AnyRotation(random);
        const Matrix placement = Matrix::Placement(position, rotation, scale);
        ExpectNear(placement.Point(point), position + rotation * Scale(point, scale), 1e-3f);
        ExpectNear(placement.Inverse().Point(placement.Point(point)), point, 1e-3f);
        ExpectNear((Matrix::Placement(position, {}) * placement).Point(point), placement.Point(point) + position,
                   1e-3f);
    }
    EXPECT_EQ(Matrix::Placement({}, {}, {1, 0, 1}).Inverse().Data()[15], 0.0f);
    const Matrix view = Matrix::Perspective(90.0f, 2.0f, 1.0f, 10.0f);
    ExpectNear(view.Project({2.0f, 1.0f, -1.0f}), {1.0f, 1.0f, -1.0f});
    ExpectNear(view.Project({0.0f, 0.0f, -10.0f}), {0.0f, 0.0f, 1.0f});
}

TEST(Geometry, RaysHitPlanesAndBoxesAhead)
{
    const Plane plane(Vector3::UP, {0.0f, 0.1f, 0.0f});
    EXPECT_FLOAT_EQ(plane.Hit({{0, 2.1f, 0}, -Vector3::UP}).value_or(-1), 2.0f);
    EXPECT_FALSE(plane.Hit({{0, 2.1f, 0}, Vector3::UP}));
    EXPECT_FALSE(plane.Hit({{0, 2.1f, 0}, Vector3::RIGHT}));

    Bounds box{{0, 0, 5}, {1, 1, 1}};
    EXPECT_FLOAT_EQ(box.Hit({{}, Vector3::FORWARD}).value_or(-1), 4.0f);
    EXPECT_EQ(box.Hit({{0, 0, 5}, Vector3::FORWARD}), 0.0f);
    EXPECT_FALSE(box.Hit({{0, 2, 0}, Vector3::FORWARD}));
    EXPECT_FALSE(box.Hit({{0, 0, 7}, Vector3::FORWARD}));
    box.Include({0, 3, 5});
    EXPECT_TRUE(box.Contains({0, 2.5f, 5}));
}

TEST(Curve, PassesItsKeysAndStaysAtItsEnds)
{
    const Curve flat{{0.0f, 0.0f}, {0.65f, 0.0f}, {1.0f, 1.0f}};
    EXPECT_EQ(flat.Evaluate(-1.0f), 0.0f);
    EXPECT_EQ(flat.Evaluate(0.5f), 0.0f);
    EXPECT_FLOAT_EQ(flat.Evaluate(0.825f), 0.5f);
    EXPECT_EQ(flat.Evaluate(2.0f), 1.0f);

    const Curve smooth = Curve::Smooth({{1.0f, 1.0f}, {0.0f, 0.0f}, {0.6f, 2.0f}});
    EXPECT_FLOAT_EQ(smooth.Evaluate(0.6f), 2.0f);
    EXPECT_NEAR(smooth.Evaluate(0.601f) - smooth.Evaluate(0.6f), smooth.Evaluate(0.6f) - smooth.Evaluate(0.599f),
                1e-4f);
    EXPECT_FLOAT_EQ(Curve::Linear(1.0f, 10.0f, 3.0f, 20.0f).Evaluate(1.5f), 12.5f);
    const Curve steps{{0.0f, 1.0f, 0.0f, INFINITY}, {1.0f, 2.0f}};
    EXPECT_EQ(steps.Evaluate(0.99f), 1.0f);
    EXPECT_EQ(Curve().Evaluate(1.0f), 0.0f);
}

TEST(Gradient, BlendsColorsAndOpacityApart)
{
    const Gradient gradient({{Color::RED, 0.0f}, {Color::BLUE, 1.0f}}, {{0.0f, 0.5f}, {1.0f, 1.0f}});
    EXPECT_EQ(gradient.Evaluate(0.5f), (Color{0.5f, 0.0f, 0.5f, 0.0f}));
    EXPECT_EQ(gradient.Evaluate(0.75f), (Color{0.25f, 0.0f, 0.75f, 0.5f}));
    EXPECT_EQ(Gradient().Evaluate(0.3f), Color::WHITE);
}

TEST(Easing, AllGoFromStartToEndWithoutAJump)
{
    for (int i = 0; i < static_cast<int>(Ease::Count); ++i) {
        const Ease ease = static_cast<Ease>(i);
        SCOPED_TRACE(EnumName(ease));
        const bool flash = ease >= Ease::Flash;
        EXPECT_NEAR(Evaluate(ease, 0.0f), 0.0f, 1e-3f);
        EXPECT_NEAR(Evaluate(ease, 1.0f), flash ? 0.0f : 1.0f, 1e-3f);
        for (float t = 0.0f; t < 1.0f; t += 0.001f)
            ASSERT_LT(std::abs(Evaluate(ease, t + 0.001f) - Evaluate(ease, t)), 0.05f) << t;
    }
    EXPECT_FLOAT_EQ(Evaluate(Ease::OutCubic, 0.5f), 0.875f);
    EXPECT_FLOAT_EQ(Evaluate(Ease::InOutQuad, 0.25f), 0.125f);
    EXPECT_GT(Evaluate(Ease::OutBack, 0.6f), 1.05f);
    EXPECT_FLOAT_EQ(Evaluate(Ease::Flash, 0.5f, 2.0f), 1.0f);
    EXPECT_FLOAT_EQ(Evaluate(Ease::Flash, 1.0f, 3.0f), 1.0f);
}

TEST(Color, ReadsHtmlAndTurnsIntoHsvAndBack)
{
    EXPECT_EQ(Color::Parse("#9c00ff"), Color::FromBytes(0x9C, 0, 0xFF));
    EXPECT_EQ(Color::Parse("#F008"), Color::FromBytes(255, 0, 0, 0x88));
    EXPECT_EQ(Color::Parse("Red"), Color::RED);
    for (const char* wrong : {"", "#", "#12345", "#GGGGGG", "9c00ff", "reddish"})
        EXPECT_FALSE(Color::Parse(wrong)) << wrong;
    EXPECT_EQ(Color::FromBytes(1, 2, 0xAB).ToHtml(), "0102AB");

    Random random(4);
    for (int i = 0; i < 1'000; ++i) {
        const Color color{random.Value(), random.Value(), random.Value()};
        const Color back = Color::FromHsv(color.Hsv());
        EXPECT_NEAR(back.r, color.r, 1e-5f);
        EXPECT_NEAR(back.g, color.g, 1e-5f);
        EXPECT_NEAR(back.b, color.b, 1e-5f);
    }
    ExpectNear(Color::GREEN.Hsv(), {1.0f / 3.0f, 1.0f, 1.0f});
}

TEST(Random, ReachesBothEndsEvenlyAndRepeats)
{
    Random random(5);
    std::array<int, 6> counts{};
    for (int i = 0; i < 60'000; ++i)
        ++counts.at(static_cast<size_t>(random.Between(0, 5)));
    for (const int count : counts)
        EXPECT_NEAR(count, 10'000, 500);
    EXPECT_EQ(random.Below(3, 3), 3);
    EXPECT_EQ(random.Below(3, 4), 3);
    for (int i = 0; i < 100; ++i) {
        const int any = random.Between(INT32_MIN, INT32_MAX);
        EXPECT_EQ(random.Between(any, any), any);
    }
    EXPECT_EQ(Random(9).Next(), Random(9).Next());
    EXPECT_NE(Random(0).Next(), Random(1).Next());
}
