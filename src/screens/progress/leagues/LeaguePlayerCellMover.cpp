#include "screens/progress/leagues/LeaguePlayerCellMover.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/ui/Rectangle.h"
#include "foundation/Director.h"
#include "model/match/MatchMessages.h"
#include "screens/progress/leagues/LeaguePlayerDataProvider.h"
#include "ui/scroll/UIDynamicScrollView.h"

using Engine::Ease;
using Engine::SceneObject;
using Engine::Vector2;
using Engine::Vector3;
using Shared::Messages::LeagueChanges;

namespace UISystem {

// --- What happens in the animation

void LeaguePlayerCellMover::BaseAnimationCommand::Update(float seconds)
{
    if (_isEnded)
        return;
    _time += seconds;
    if (_time < Offset)
        return;
    const float progress = Duration > 0.0f ? std::clamp((_time - Offset) / Duration, 0.0f, 1.0f) : 1.0f;
    InternalUpdate(progress);
    _isEnded = progress >= 1.0f;
}

class LeaguePlayerCellMover::ContentScaleAnimationCommand final : public BaseAnimationCommand {
public:
    ContentScaleAnimationCommand(float offset, float duration, SceneObject& target, float start, float end)
        : BaseAnimationCommand(offset, duration)
        , _targetTransform(target)
        , _startLocalScale(start, start, start)
        , _targetLocalScale(end, end, end)
    {
        EaseType = Ease::InOutBack;
    }

private:
    void InternalUpdate(float progress) override
    {
        const float share = Engine::Evaluate(EaseType, progress);
        if (_targetTransform)
            _targetTransform->SetLocalScale(_startLocalScale * (1.0f - share) + _targetLocalScale * share);
    }

    Engine::Ref<SceneObject> _targetTransform;
    Vector3 _startLocalScale;
    Vector3 _targetLocalScale;
};

/// Shows all rows at one of their two places, with its chest.
template <auto POSITION, auto CHEST_ICON_PATH>
class LeaguePlayerCellMover::ToLeaguePositionCommand final : public BaseAnimationCommand {
public:
    ToLeaguePositionCommand(float offset, const Rows& rows)
        : BaseAnimationCommand(offset, 0.0f)
        , _rows(rows)
    {
    }

private:
    void InternalUpdate(float /*progress*/) override
    {
        for (const CellMoveData& row : _rows) {
            row.Cell->UpdateForPosition(row.*POSITION);
            row.Cell->UdpateChestIcon(row.*CHEST_ICON_PATH);
        }
    }

    const Rows& _rows;
};

class LeaguePlayerCellMover::ContentMoveAnimationCommand final : public BaseAnimationCommand {
public:
    ContentMoveAnimationCommand(float offset, float duration, const Rows& rows)
        : BaseAnimationCommand(offset, duration)
        , _rows(rows)
    {
    }

private:
    void InternalUpdate(float progress) override
    {
        for (const CellMoveData& row : _rows) {
            row.CellContent->Owner()->SetPosition(row.MovedPosition
                                                  + (row.InitialPosition - row.MovedPosition) * progress);
            row.Cell->UpdateEarnedSoft(progress >= 1.0f ? row.UpdatedSoft : row.InitialSoft);
        }
    }

    const Rows& _rows;
};

// --- The rows

LeaguePlayerCellMover::LeaguePlayerCellMover(const ILeaugePlayerCellProvider& cellProvider,
                                             UIDynamicScrollView& scrollView, SceneObject& movedContentHolder)
    : _cellProvider(cellProvider)
    , _scrollView(scrollView)
    , _movedContentHolder(movedContentHolder)
{
}

LeaguePlayerCellMover::~LeaguePlayerCellMover() = default;

bool LeaguePlayerCellMover::CollectRows(const LeagueChanges& changes)
{
    for (int place = std::max(changes.CurrentChartPosition - 1, 0); place < changes.LastChartPosition; ++place) {
        auto* cell =
            dynamic_cast<LeaguePlayerCell*>(_scrollView->GetCellForIndex(_cellProvider.GetActualCellIndex(place)));
        if (!cell)
            return false;
        CellMoveData row;
        row.InitialLeaguePosition = place + 1;
        row.InitialLeagueChestIconPath = cell->ChestIconPath();
        row.InitialSoft = row.UpdatedSoft = cell->EarnedSoft();
        row.Cell = cell;
        row.CellContent = cell->GetContent();
        row.InitialPosition = cell->GetContent().Owner()->Position();
        _cells.push_back(std::move(row));
    }
    return true;
}

void LeaguePlayerCellMover::PutToOldPlaces(const LeagueChanges& changes, bool isCutShort)
{
    // The players who were passed stood one place higher.
    for (size_t i = 1; i < _cells.size(); ++i) {
        _cells[i].MovedPosition = _cells[i - 1].InitialPosition;
        _cells[i].MovedLeaguePosition = _cells[i - 1].InitialLeaguePosition;
        _cells[i].MovedLeagueChestIconPath = _cells[i - 1].InitialLeagueChestIconPath;
    }
    CellMoveData& player = _cells.front();
    const CellMoveData& last = _cells.back();
    Vector3 way = last.InitialPosition - player.InitialPosition;
    if (isCutShort)
        way.y *= 2.0f; // The row comes from beyond the screen.
    player.MovedPosition = player.InitialPosition + way;
    player.MovedLeaguePosition = last.InitialLeaguePosition;
    player.MovedLeagueChestIconPath = last.InitialLeagueChestIconPath;
    player.UpdatedSoft = changes.TotalEarned;
}

void LeaguePlayerCellMover::Lift(CellMoveData& row)
{
    Engine::Rectangle& content = *row.CellContent;
    row.AnchorMin = content.AnchorMin();
    row.AnchorMax = content.AnchorMax();
    row.SizeDelta = content.SizeDelta();
    row.AnchoredPosition = content.AnchoredPosition();
    // The content keeps its size in another parent.
    const Vector2 size = content.Size();
    content.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    content.SetSize(size);
    content.Owner()->SetParent(_movedContentHolder.Get());
    content.Owner()->SetPosition(row.MovedPosition);
}

void LeaguePlayerCellMover::PutBack(CellMoveData& row)
{
    if (!row.Cell || !row.CellContent)
        return;
    Engine::Rectangle& content = *row.CellContent;
    content.Owner()->SetParent(row.Cell->Owner());
    content.Owner()->SetLocalScale(Vector3::ONE);
    content.SetAnchors(row.AnchorMin, row.AnchorMax);
    content.SetSizeDelta(row.SizeDelta);
    content.SetAnchoredPosition(row.AnchoredPosition);
}

// --- The animation

void LeaguePlayerCellMover::RunPlayerMoveAnimation(const LeagueChanges& changes, SceneObject* blocker)
{
    Stop();
    _blocker = blocker;
    if (blocker)
        blocker->SetActive(true);
    _isRunning = true;
    const bool isCutShort = !CollectRows(changes);
    if (!_cells.empty()) {
        PutToOldPlaces(changes, isCutShort);
        for (CellMoveData& row : _cells)
            Lift(row);
        _cells.front().CellContent->Owner()->MakeLastSibling();
        MakeCommands();
    }
    Director::Instance().StateScheduler().ScheduleUpdate({*this, &LeaguePlayerCellMover::Update}, 0.0f);
    if (!_isRunning) // One long frame was enough for the whole animation.
        Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

void LeaguePlayerCellMover::MakeCommands()
{
    SceneObject& player = *_cells.front().CellContent->Owner();
    _commands.push_back(std::make_unique<ToMovedLeaguePositionCommmand>(0.0f, _cells));
    _commands.push_back(std::make_unique<ContentScaleAnimationCommand>(0.0f, 0.2f, player, 1.0f, 1.2f));
    _commands.push_back(std::make_unique<ContentMoveAnimationCommand>(0.15f, 0.15f, _cells));
    _commands.push_back(std::make_unique<ContentScaleAnimationCommand>(0.25f, 0.2f, player, 1.2f, 1.0f));
    _commands.push_back(std::make_unique<ToInitialLeaguePositionCommand>(0.4f, _cells));
}

void LeaguePlayerCellMover::Update()
{
    // When rows are destroyed with their scene, the animation ends too.
    const bool isWhole = std::ranges::all_of(_cells, [](const auto& row) { return row.Cell && row.CellContent; });
    if (isWhole)
        for (const auto& command : _commands)
            command->Update(Engine::Clock::DeltaTime());
    if (!isWhole
        || std::ranges::all_of(_commands, &BaseAnimationCommand::IsEnded,
                               &std::unique_ptr<BaseAnimationCommand>::operator*))
        if (Stop())
            OnAnimationEnded.Raise();
}

bool LeaguePlayerCellMover::Stop()
{
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    if (!std::exchange(_isRunning, false))
        return false;
    for (CellMoveData& row : _cells)
        PutBack(row);
    _commands.clear();
    _cells.clear();
    if (_blocker)
        _blocker->SetActive(false);
    _blocker = nullptr;
    return true;
}

void LeaguePlayerCellMover::Clear() { Stop(); }

} // namespace UISystem
