#pragma once

#include <memory>
#include <string_view>

#include "core/services/Forward.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/VideoPlayer.h"
#include "model/entities/EntityType.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"

namespace Shared::Messages {
namespace Configs {
struct FameLevelConfig;
struct SponsorsConfig;
} // namespace Configs
namespace Sponsors {
struct SponsorTemplate;
}
} // namespace Shared::Messages

namespace UISystem {

/// The cell of a level of fame with its sponsor, which is a link of the chain that leads up to the player's own level,
/// and on.
class SponsorCell final : public UIScrollViewCell {
public:
    enum class SponsorState : int32_t { Default, SecretSponsor, NoSponsor };
    /// The data of a level.
    struct Contents {
        Shared::Messages::Entities::EntityRarity Rarity{};
        Engine::Text FameLevel = "";
        int64_t Followers = 0;
        std::shared_ptr<Engine::Sprite> Reward{};
        std::shared_ptr<Engine::Sprite> Logo{};
        Engine::Text Sponsor = "";
        SponsorState State{};
    };

    void SetupMain(const Contents& contents);
    void SetupState(bool isFirstLevel, bool isLastLevel, bool isOwnedLevel, bool isLastOwnedLevel);

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_hsvBack), FIELD(_shine), FIELD(_linePrevious), FIELD(_lineNext),
           FIELD(_linePreviousShine), FIELD(_lineNextShine), FIELD(_lblFameLevel), FIELD(_lblFollowers),
           FIELD(_imgFollowersShine), FIELD(_imgReward), FIELD(_imgSponsorLogo), FIELD(_lblSponsorName),
           FIELD(_imgSecretSponsor), FIELD(_objNoSponsor))

private:
    Engine::Ref<UIHsvModifierUpdated> _hsvBack;
    Engine::Ref<Engine::SceneObject> _shine;
    // Each line leads from the followers to the edge of the cell and over it.
    Engine::Ref<Engine::SceneObject> _linePrevious;
    Engine::Ref<Engine::SceneObject> _lineNext;
    Engine::Ref<Engine::SceneObject> _linePreviousShine;
    Engine::Ref<Engine::SceneObject> _lineNextShine;
    Engine::Ref<Engine::Label> _lblFameLevel;
    Engine::Ref<Engine::Label> _lblFollowers;
    Engine::Ref<Engine::SceneObject> _imgFollowersShine;
    Engine::Ref<Engine::Image> _imgReward;
    Engine::Ref<Engine::Image> _imgSponsorLogo;
    Engine::Ref<Engine::Label> _lblSponsorName;
    Engine::Ref<Engine::SceneObject> _imgSecretSponsor;
    Engine::Ref<Engine::SceneObject> _objNoSponsor; ///< What the first level tells in place of a sponsor.
};

class SponsorWindowView final : public BaseView {
public:
    Engine::Ref<UIDynamicScrollView> _scrollView;
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<UIButton> _btnInfo;
    Engine::Ref<Engine::VideoPlayer> _videoPlayer;
    Engine::Ref<Engine::RawImage> _imgVideo;
    Engine::Ref<Engine::SceneObject> _objVideoPanel;
    Engine::Ref<UIButton> _btnVideoBack;

    FIELDS(FIELDS_OF(BaseView), FIELD(_scrollView), FIELD(_btnClose), FIELD(_btnInfo), FIELD(_videoPlayer),
           FIELD(_imgVideo), FIELD(_objVideoPanel), FIELD(_btnVideoBack))
};

/// Shows all levels of fame with their sponsors and the boxes that these give each day, and a film about it.
class SponsorWindowController final : public WindowController<SponsorWindowView>,
                                      public IScrollViewDataSource,
                                      public IScrollViewDelegate {
public:
    explicit SponsorWindowController(Client::CoreLoop::CoreServices& services);

    int GetCellsCount() override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    std::shared_ptr<Shared::Messages::Sponsors::SponsorTemplate> GetSponsorForFameLevel(int32_t levelId) const;
    std::shared_ptr<Engine::Sprite> RewardOf(const Shared::Messages::Sponsors::SponsorTemplate* sponsor) const;

    void ShowVideo(UIButton&);
    void HideVideo(UIButton&);

    Client::CoreLoop::CoreServices& _services;
    // The config of the fame levels, which is null when there are none.
    const std::shared_ptr<Shared::Messages::Configs::FameLevelConfig> _fameLevelConfig;
    const std::shared_ptr<Shared::Messages::Configs::SponsorsConfig> _sponsorsConfig;
};

class NewSponsorContractWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnSign;
    Engine::Ref<Engine::Label> _lblSponsorName;
    Engine::Ref<Engine::Image> _imgSponsorIcon;
    Engine::Ref<Engine::Image> _imgRewardIcon;
    Engine::List<Engine::Ref<Engine::SceneObject>> _extraQuests;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnSign), FIELD(_lblSponsorName), FIELD(_imgSponsorIcon), FIELD(_imgRewardIcon),
           FIELD(_extraQuests, 2))
};

/// Shows the contract with a sponsor, which the player signs.
class NewSponsorContractWindowController final : public WindowController<NewSponsorContractWindowView> {
public:
    Engine::Event<> OnSignClicked;

    /// Sets the contract. It has to be called once the window is shown.
    void Setup(std::string_view sponsorName, std::shared_ptr<Engine::Sprite> sponsorIcon,
               std::shared_ptr<Engine::Sprite> rewardIcon);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override { SwitchExtraQuests(false); }

private:
    void SwitchExtraQuests(bool shown);
};

} // namespace UISystem
