#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Easing.h"
#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Rectangle;
}
namespace Shared::Messages {
struct LeagueChanges;
}

namespace UISystem {

class ILeaugePlayerCellProvider;
class LeaguePlayerCell;
class UIDynamicScrollView;

/// Moves the player's row after a match from the old place to the new one, while those that it passes slide down. It
/// moves the rows' contents, above the list, and puts them back at the end.
class LeaguePlayerCellMover final : public Engine::Object {
public:
    /// The data of one row while it moves.
    struct CellMoveData {
        /// The place where the row belongs. All "initial" values are those of this place.
        int32_t InitialLeaguePosition = 0;
        int32_t MovedLeaguePosition = 0; ///< The place where the row was before the match, and where it starts.
        std::string InitialLeagueChestIconPath;
        std::string MovedLeagueChestIconPath;
        int64_t InitialSoft = 0;
        int64_t UpdatedSoft = 0;
        Engine::Ref<LeaguePlayerCell> Cell;
        Engine::Ref<Engine::Rectangle> CellContent;
        Engine::Vector3 InitialPosition; ///< The position in the world.
        Engine::Vector3 MovedPosition;

        // These values tell how the content lies in its row.
        Engine::Vector2 AnchorMin;
        Engine::Vector2 AnchorMax;
        Engine::Vector2 SizeDelta;
        Engine::Vector2 AnchoredPosition;
    };
    using Rows = std::vector<CellMoveData>;

    /// An action that happens within a part of the animation.
    class BaseAnimationCommand {
    public:
        float Duration = 0.0f;
        float Offset = 0.0f; ///< The seconds from the start of the animation.
        Engine::Ease EaseType = Engine::Ease::Linear;

        BaseAnimationCommand(float offset, float duration)
            : Duration(duration)
            , Offset(offset)
        {
        }
        virtual ~BaseAnimationCommand() = default;

        bool IsEnded() const { return _isEnded; }
        void Update(float seconds);

    protected:
        /// Is called with the share of the command's time that has passed.
        virtual void InternalUpdate(float /*progress*/) { }

    private:
        float _time = 0.0f;
        bool _isEnded = false;
    };
    class ContentScaleAnimationCommand;
    template <auto POSITION, auto CHEST_ICON_PATH>
    class ToLeaguePositionCommand;
    using ToMovedLeaguePositionCommmand =
        ToLeaguePositionCommand<&CellMoveData::MovedLeaguePosition, &CellMoveData::MovedLeagueChestIconPath>;
    using ToInitialLeaguePositionCommand =
        ToLeaguePositionCommand<&CellMoveData::InitialLeaguePosition, &CellMoveData::InitialLeagueChestIconPath>;
    class ContentMoveAnimationCommand;

    Engine::Event<> OnAnimationEnded;

    /// Makes the mover. The holder of the moved contents lies above the list.
    LeaguePlayerCellMover(const ILeaugePlayerCellProvider& cellProvider, UIDynamicScrollView& scrollView,
                          Engine::SceneObject& movedContentHolder);
    ~LeaguePlayerCellMover();

    /// Starts the animation. The list has to show the table after the match. The blocker, if there is one, is switched
    /// on meanwhile.
    void RunPlayerMoveAnimation(const Shared::Messages::LeagueChanges& changes, Engine::SceneObject* blocker);
    /// Ends the animation at once.
    void Clear();

private:
    /// Collects the rows that move. The answer is false when the old place is too far away to be on the screen.
    bool CollectRows(const Shared::Messages::LeagueChanges& changes);
    void PutToOldPlaces(const Shared::Messages::LeagueChanges& changes, bool isCutShort);
    void Lift(CellMoveData& row);
    void PutBack(CellMoveData& row);
    void MakeCommands();
    void Update();
    /// Stops the movement. The answer is false when nothing was moving.
    bool Stop();

    const ILeaugePlayerCellProvider& _cellProvider;
    Engine::Ref<UIDynamicScrollView> _scrollView;
    Engine::Ref<Engine::SceneObject> _movedContentHolder;
    Engine::Ref<Engine::SceneObject> _blocker;
    Rows _cells; ///< The player's row is the first, and those that were passed follow.
    std::vector<std::unique_ptr<BaseAnimationCommand>> _commands;
    bool _isRunning = false;
};

} // namespace UISystem
