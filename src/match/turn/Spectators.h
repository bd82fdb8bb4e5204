#pragma once

namespace Gameplay {

class ObjectHolder;

/// Lets the room's spectators tell what they think of one throw, whoever made it. A cleared deck is cheered as soon as
/// the last pin falls. What any other throw has left is met with a murmur, and with another one when the score takes
/// its time.
class Spectators final {
public:
    explicit Spectators(const ObjectHolder& scene)
        : _scene(scene)
    {
    }

    /// Looks at the lane, once a frame.
    void Update(float deltaTime);

private:
    void Murmur(int standing) const;

    const ObjectHolder& _scene;
    int _standing = 0; ///< The number of pins that stood in the last frame.
    float _ballZ = 0.0f; ///< The ball's place in the last frame.
    float _quietTime = 0.0f; ///< The seconds in which nothing has happened and nobody has murmured.
    bool _hasCheered = false;
};

} // namespace Gameplay
