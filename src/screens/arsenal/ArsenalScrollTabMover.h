#pragma once

#include "engine/base/Subscriptions.h"
#include "engine/base/Vector.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Rectangle;
}

namespace UISystem {

class UIDragAreaView;
class UIScrollView;

/// The head of the arsenal's page, which gives way while the list is scrolled up: list and tabs slide over it by its
/// height, and the equip rate moves into what is left. It never rests half-way.
class ArsenalScrollTabMover final : public Engine::Behaviour {
public:
    /// Records the present layout as that of the open head.
    void Prepare();
    /// Opens or closes the head at once, whichever is nearer.
    void UpdateHead();
    /// Moves the head to where it belongs for the list's place, after code has moved the list.
    void UpdateHeadAfterScroll();
    /// Gives the head's state, from 0 for open to 1 for collapsed.
    float MoveProgress() const { return _moveProgress; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;

    FIELDS(FIELD(_scrollContent), FIELD(_scrollBack), FIELD(_tabs), FIELD(_scroll), FIELD(_dragArea),
           FIELD(_equipRateHolder))

private:
    void OnScrollStop();
    void OnBeginDrag();
    void UpdateEquipRateTarget();
    float ProgressOfScroll() const;
    void Apply(float progress);
    void SnapStep();

    Engine::Ref<Engine::Rectangle> _scrollContent;
    Engine::Ref<Engine::Rectangle> _scrollBack;
    Engine::Ref<Engine::Rectangle> _tabs;
    Engine::Ref<UIScrollView> _scroll;
    Engine::Ref<UIDragAreaView> _dragArea;
    Engine::Ref<Engine::Rectangle> _equipRateHolder;

    Engine::Ref<Engine::Rectangle> _rt; ///< The head. It is null before it was prepared.
    Engine::Ref<Engine::Rectangle> _scrollRootRT;
    float _moveProgress = 0.0f;
    float _targetMoveProgress = 0.0f;
    bool _isScrolled = false; ///< The player is scrolling the list.
    bool _moveHead = false; ///< The head is moving to its target.

    // These are the places and sizes with an open head.
    Engine::Vector2 _tabAnchoredPosition;
    Engine::Vector2 _backOffsetMax;
    Engine::Vector2 _scrollRootAnchoredPosition;
    Engine::Vector2 _equipRateInitialAnchoredPosition;
    Engine::Vector2 _equipRateInitialSize;
    // These are the places and sizes with the head collapsed.
    Engine::Vector2 _equipRateExpanedAnchoredPosition;
    Engine::Vector2 _equipRateExpandedSize;

    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
