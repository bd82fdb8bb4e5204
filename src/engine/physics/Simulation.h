#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Vector.h"

namespace Engine {

class Body;
struct BodyState;
struct Part;
struct Solid;

/// A notice that two bodies began to touch.
struct Touch {
    struct Point {
        Solid* First;
        Solid* Second;
        Vector3 Place;
        Vector3 Normal; ///< The normal points from the second body toward the first.
    };

    Body* First;
    Body* Second;
    Vector3 RelativeVelocity; ///< The velocity of the first body as seen from the second, before they met.
    std::vector<Point> Points;
};

/// A notice that something entered a trigger, or left it. A body counts once for each trigger, whatever part of it is
/// inside.
struct Passage {
    Solid* Trigger;
    Solid* Other;
    bool Entered;
};

struct SolidHit {
    Solid* What;
    Body* Whole;
    Vector3 Point;
    Vector3 Normal; ///< The normal of the surface.
    float Distance; ///< The distance along the ray. For a sphere it is the way of its middle.
};

constexpr uint32_t ALL_LAYERS = ~0u;

/// Says which layers' solids meet each other. All do until told otherwise.
class MeetingLayers final {
public:
    MeetingLayers() { _rows.fill(ALL_LAYERS); }

    bool Meet(int a, int b) const { return (_rows[static_cast<size_t>(a)] >> b & 1u) != 0; }
    void Set(int a, int b, bool meet);

private:
    std::array<uint32_t, 32> _rows{};
};

/// Moves bodies, and tells who touched whom. The same inputs give the same motion to the last bit.
class Simulation final {
public:
    /// Simulations may share their table of layers.
    explicit Simulation(std::shared_ptr<const MeetingLayers> layers = std::make_shared<MeetingLayers>());
    Simulation(const Simulation&) = delete;
    Simulation& operator=(const Simulation&) = delete;
    ~Simulation();

    Vector3 Gravity{0.0f, -9.81f, 0.0f};

    void Add(Body& body);
    /// Removes a body at once. Those that it touched wake up.
    void Remove(Body& body);

    /// Gives all bodies but the ground.
    const std::vector<Body*>& Movers() const { return _movers; }

    /// Moves everything on. A step that is longer than the game's own is cut into equal parts no longer than that.
    void Step(float seconds);
    // --- Results of the latest step
    const std::vector<Body*>& Moved() const { return _moved; }
    const std::vector<Touch>& Touches() const { return _touches; }
    const std::vector<Passage>& Passages() const { return _passages; }

    /// Gives the nearest solid that the ray meets, triggers included.
    std::optional<SolidHit> Raycast(const Ray& ray, float distance, uint32_t layers = ALL_LAYERS);
    /// Gives the nearest solid in the way of a sphere that moves along the ray. Solids that it touches at the start do
    /// not count.
    std::optional<SolidHit> SphereCast(const Ray& ray, float radius, float distance, uint32_t layers = ALL_LAYERS);

private:
    friend class Body;
    struct Library;
    struct Meeting;
    struct Pair;

    void OnPartsChanged();
    void OnPartRemoved(const Part& part);
    void OnPlaced(const Body& body);

    void BeginStep(float seconds);
    void Advance(float seconds);
    void FindPairs(float seconds);
    void Collide();
    /// Gives how much of the time can be solved in one piece: the moment of an impact, or what is left until the next.
    float UntilChange(float seconds) const;
    bool IsImpact(const Pair& pair) const;
    static float UntilImpact(const Pair& pair, float seconds);
    void PrepareContacts(float seconds);
    void Solve(float seconds);
    void Move(float seconds);
    void FallAsleep(float seconds);
    void EndStep();

    void Notice(const Pair& pair, float seconds);
    void EndMeetings();
    void Spread(bool BodyState::* state);
    void Rank();
    static void UpdateBox(Body& body, float seconds);
    void End(Pair& pair);

    template <class Try>
    std::optional<SolidHit> Nearest(const Ray& ray, float radius, float distance, uint32_t layers, Try tryPart);

    const std::shared_ptr<const MeetingLayers> _layers;
    std::unique_ptr<Library> _library;
    std::vector<Body*> _movers; ///< The dynamic and kinematic bodies, sorted by their order.
    std::vector<Body*> _grounds; ///< The grounds, sorted by their order.
    std::vector<Pair> _pairs; ///< The pairs that are near each other, sorted by their ranks.
    std::vector<Pair> _nearPairs;
    std::vector<Meeting> _meetings;
    std::vector<Body*> _moved;
    std::vector<Touch> _touches;
    std::vector<Passage> _passages;
    bool _ranksAreStale = false;
    bool _isChanged = false; ///< Everything is to be looked at in the next step, even if all bodies sleep.
};

} // namespace Engine
