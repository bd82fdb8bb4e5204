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
    /// Takes the layout as it is now for the open head.
    void Prepare();
    /// Opens or closes the head at once, whichever is nearer.
    void UpdateHead();
    /// To where it belongs for the list's place, after the list was moved by code.
    void UpdateHeadAfterScroll();
    /// 0 open, 1 collapsed.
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

    Engine::Ref<Engine::Rectangle> _rt; ///< the head; none before it was prepared
    Engine::Ref<Engine::Rectangle> _scrollRootRT;
    float _moveProgress = 0.0f;
    float _targetMoveProgress = 0.0f;
    bool _isScrolled = false; ///< by the player
    bool _moveHead = false; ///< to its target

    // As it was prepared
    Engine::Vector2 _tabAnchoredPosition;
    Engine::Vector2 _backOffsetMax;
    Engine::Vector2 _scrollRootAnchoredPosition;
    Engine::Vector2 _equipRateInitialAnchoredPosition;
    Engine::Vector2 _equipRateInitialSize;
    // With the head collapsed
    Engine::Vector2 _equipRateExpanedAnchoredPosition;
    Engine::Vector2 _equipRateExpandedSize;

    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
