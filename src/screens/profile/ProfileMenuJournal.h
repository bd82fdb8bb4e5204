#pragma once

#include <memory>
#include <string>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/ui/Box.h"
#include "screens/profile/JournalModule.h"
#include "ui/scroll/ScrollViewData.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Image;
class Label;
class Rectangle;
class Sprite;
} // namespace Engine

namespace UISystem {

class UIButton;
class UIDynamicScrollView;

/// The cell of a piece of news in the journal.
class ProfileMenuJournalCellView final : public UIScrollViewCell {
public:
    struct GradientData {
        std::shared_ptr<Engine::BoxLook> Gradient;
        std::shared_ptr<Engine::Sprite> Pattern;

        FIELDS(FIELD(Gradient), OPTIONAL(Pattern))
    };

    Engine::Event<const Client::JournalNews&> OnProfileClicked;

    void Setup(const Client::JournalNews& news);
    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_objAvatarHolder), FIELD(_imgAvatar), FIELD(_objGradientHolder),
           FIELD(_gradient), FIELD(_imgPattern), FIELD(_lblTitle), FIELD(_btnProfile), FIELD(_gradientDataList, 3))

private:
    Engine::Ref<Engine::SceneObject> _objAvatarHolder; ///< The holder is only shown when the news is about somebody.
    Engine::Ref<Engine::Image> _imgAvatar;
    Engine::Ref<Engine::SceneObject> _objGradientHolder;
    Engine::Ref<Engine::Box> _gradient;
    Engine::Ref<Engine::Image> _imgPattern;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<UIButton> _btnProfile;
    /// There are gradients for each type of news but the first, which has none.
    Engine::List<GradientData> _gradientDataList;

    Client::JournalNews _news;
    Engine::Subscriptions _subscriptions;
};

/// The list with all news of the player's journal.
class ProfileMenuJournal final : public Engine::Behaviour, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    Engine::Event<const Shared::Messages::ShortPlayerData&> OnJournalProfileClicked;

    void Setup(Client::JournalModule& journal, Client::ClientAnalytic& clientAnalytic);
    void Clear();

    void OnEnabled() override;
    void OnDisabled() override;

    int GetCellsCount() override;
    std::string GetCellTypeKeyForIndex(int /*index*/) override { return "main"; }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;

    FIELDS(FIELD(_journalScroll))

private:
    void ResetScroll();
    void HandleProfileClicked(const Client::JournalNews& news);

    Engine::Ref<UIDynamicScrollView> _journalScroll;
    Engine::Ref<Client::JournalModule> _journal;
    Engine::Ref<Client::ClientAnalytic> _clientAnalytic;
    Engine::Subscriptions _subscriptions;
};

/// A phrase that the player might say, typed out once each time the profile is opened.
class ProfileMenuContentTopJournal final : public Engine::Behaviour {
public:
    static constexpr float SECONDS_PER_LETTER = 0.05f;

    void Setup();
    /// Has the phrase typed out anew, and another one chosen.
    void ResetPhare() { _isPhrasePlayed = false; }

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_lblPhrase))

private:
    Engine::Routine Type(int letters);

    Engine::Ref<Engine::Label> _lblPhrase;
    std::string _generatedMessage;
    bool _isPhrasePlayed = false;
};

} // namespace UISystem
