/*
 * Lets a particle flow carry items between two objects, in a window that hides itself afterwards.
 * Play turns both objects into world positions, and Fly sets the flow up for its type and starts
 * it. The flow's events come back through the subscriptions made in OnWindowDidShow. EndFlight
 * closes a flight both when the flow has ended and when the window is hidden early.
 */
#include "ui/widgets/ItemFlow.h"

#include "core/data/LocalConfigHolder.h"
#include "engine/ui/Rectangle.h"
#include "foundation/sound/SoundBehaviour.h"

using Engine::SceneObject;

namespace UISystem {

Engine::Vector3 PlaceInFlow(const SceneObject* object, const BaseView& view)
{
    if (!object)
        return view.Owner()->Position();
    const auto* rectangle = object->FindBehaviour<Engine::Rectangle>();
    return rectangle ? rectangle->WorldCenter() : object->Position();
}

void Fly(CoinFlow& flow, Client::VisualItemFlowConfig::FlowType type, Engine::Vector3 from, Engine::Vector3 to)
{
    const auto& visuals = *Client::LocalConfigHolder::Default().VisualItemFlowConfig;
    flow.Owner()->SetActive(true);
    flow.SetStartPosition(from);
    flow.SetEndPosition(to);
    flow.SetMaterial(visuals.GetMaterialForType(type));
    flow.SetTextureSheetSetup(visuals.UseTextureSheetForType(type), visuals.TextureSheetCyclesForType(type));
    flow.Play();
}

void ItemFlowController::OnWindowDidShow()
{
    _isFirstReached = false;
    CoinFlow& flow = LocalView()->ItemFlow();
    _subscriptions.Add(flow.OnFlowEnded, {*this, &ItemFlowController::EndFlight});
    _subscriptions.Add(flow.OnFlowReachThreshold, [this] { OnFlowReachThreshold.Raise(); });
    _subscriptions.Add(flow.OnFlowCompletionProgressUpdated, {*this, &ItemFlowController::OnProgress});
    LocalView()->UpdateFxPriority();
}

void ItemFlowController::Play(const SceneObject* start, const SceneObject* end, FlowType type, SoundTypes playSound)
{
    ItemFlowView* view = LocalView();
    if (!view || !IsActive())
        return;
    _isFlying = true;
    Fly(view->ItemFlow(), type, PlaceInFlow(start, *view), PlaceInFlow(end, *view));
    if (playSound != SoundTypes::None && view->Sound())
        view->Sound()->Play(playSound);
}

void ItemFlowController::EndFlight()
{
    // Hiding the window leads to OnWindowDidHide, which calls this function again. The flag is
    // cleared beforehand, so the second call returns here and OnFlowEnded is raised once.
    if (!std::exchange(_isFlying, false))
        return;
    const auto self = weak_from_this().lock(); // The pool may hold the last reference.
    HideWindow();
    OnFlowEnded.Raise();
}

void ItemFlowController::OnProgress(float progress)
{
    // The flow reports 0 until its whole swarm has been alive, so the first value above 0 stands
    // for the first arrival.
    if (progress > 0.0f && !std::exchange(_isFirstReached, true))
        OnFlowFirstReachEnd.Raise();
    OnFlowCompletionProgressUpdated.Raise(progress);
}

} // namespace UISystem
