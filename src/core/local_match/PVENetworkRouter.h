#pragma once

#include "core/local_match/LocalMatchRouter.h"
#include "model/fame/Towers.h"

namespace Network {

/// Plays a level of a sponsor's tower.
class PVENetworkRouter final : public LocalMatchRouter {
public:
    PVENetworkRouter(Client::IPlayerData& playerData, int32_t fameLevel, Text fameStep,
                     std::shared_ptr<Shared::Messages::Configs::PVELevel> pveLevel)
        : LocalMatchRouter(playerData)
        , _selectedFameLevel(fameLevel)
        , _selectedFameStep(std::move(fameStep))
        , _selectedPVELevel(std::move(pveLevel))
    {
    }

    int32_t SelectedFameLevel() const { return _selectedFameLevel; }
    const Text& SelectedFameStep() const { return _selectedFameStep; }
    const std::shared_ptr<Shared::Messages::Configs::PVELevel>& SelectedPVELevel() const { return _selectedPVELevel; }
    CustomNetworkMode CustomMode() const override { return CustomNetworkMode::PVE; }

private:
    int32_t Room() const override { return _selectedPVELevel->RoomId; }
    bool KeepsDrawnSequence() const override { return false; }

    const int32_t _selectedFameLevel;
    const Text _selectedFameStep;
    const std::shared_ptr<Shared::Messages::Configs::PVELevel> _selectedPVELevel;
};

} // namespace Network
