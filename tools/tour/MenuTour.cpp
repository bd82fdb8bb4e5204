#include <array>
#include <set>

#include "engine/base/TypeName.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Screen.h"
#include "screens/menu/NavigationMenuController.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "screens/system/ChinaAgreementWindowController.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using namespace UISystem;

namespace {

/// The buttons that lead out of a window, the gentlest way first.
constexpr std::array WAYS_ON{"BtnCloseCross", "BtnCloseCross1", "BtnClose",    "BtnCloseBack",
                             "CloseBtn",      "CloseButton",    "ButtonClose", "BtnPromotionClose",
                             "ButtonCancel",  "BtnCancel",      "ButtonBack",  "BtnBack",
                             "BtnSign",       "BtnOk",          "ButtonOk",    "YES, I'M SURE"};

std::string NameOf(const BaseController& window)
{
    std::string name(ShortName(TypeNameOf(window)));
    return name.substr(0, name.find("Controller"));
}

/// Finds the way out of a window, or gives null when it has none that can be pressed.
Control* FindWayOn(const BaseController& window)
{
    if (!window.View())
        return nullptr;
    const auto controls = window.View()->Owner()->AllOnDescendants<Control>();
    for (const std::string_view way : WAYS_ON)
        for (Control* control : controls) {
            const auto* label = control->Owner()->FindOnDescendants<Label>();
            if ((control->Owner()->Name == way || (label && label->Text() == way)) && Player::CanReach(*control))
                return control;
        }
    return nullptr;
}

/// Answers whether a finger at this place touches the window. A banner leaves the place to what lies under it.
bool Covers(const BaseController& window, Vector2 place)
{
    const auto hits = HitsAt(place);
    const SceneObject* touched = hits.empty() || !window.View() ? nullptr : hits.front().Object;
    while (touched && touched != window.View()->Owner())
        touched = touched->Parent();
    return touched != nullptr;
}

/// Closes the windows over the menu, one after the other, with a picture of each kind.
class Menu final {
public:
    explicit Menu(Player& player)
        : _player(player)
    {
    }

    void ComeToRest()
    {
        _player.Wait(1.0f);
        while (const auto window = TopWindow())
            _player.WaitFor("The way out of " + NameOf(*window), [&] {
                StepOn(_player);
                return TopWindow() != window;
            });
    }

    void OpenPages()
    {
        for (const NavigationMenuButton* tab : _player.World().AllBehaviours<NavigationMenuButton>()) {
            GoTo(*tab);
            _player.TakePicture(tab->Owner()->Name);
            _player.TellUnrest(tab->Owner()->Name);
            while (const Control* control = FindNew()) {
                _player.Tap(*control);
                ComeToRest();
                GoTo(*tab); // Some buttons lead to another page.
            }
        }
    }

private:
    /// Goes to a page. The tab of the page that is open cannot be pressed.
    void GoTo(const NavigationMenuButton& tab)
    {
        const Control& button = *tab.Button().Owner()->FindBehaviour<Control>();
        if (!Player::CanReach(button))
            return;
        _player.Tap(button);
        ComeToRest();
    }
    /// Finds a button that is in reach and was not pressed yet.
    Control* FindNew()
    {
        for (Control* control : _player.World().AllBehaviours<Control>()) {
            const SceneObject& object = *control->Owner();
            // One cell of a list is enough.
            const std::string name = (object.Parent() ? object.Parent()->Name : "") + "/" + object.Name;
            const bool leadsAway = object.Name == "BtnPlay" || object.FindOnAncestors<NavigationMenuButton>();
            if (!leadsAway && !_pressed.contains(name) && Player::CanReach(*control)) {
                _pressed.insert(name);
                return control;
            }
        }
        return nullptr;
    }

    Player& _player;
    std::set<std::string> _pressed; ///< The names of the buttons that were pressed.
};

} // namespace

void SignIn(Player& player)
{
    player.WaitFor("The first window", [] { return TopWindow() != nullptr; });
    if (!dynamic_cast<const ChinaAgreementWindowController*>(TopWindow().get()))
        return; // This phone has been asked before.
    for (const char* document : {"privacy", "user agreement"}) {
        player.WaitFor(document, [&] { return player.Find("BtnAgree") != nullptr; });
        player.TakePicture(document);
        player.Tap("BtnAgree");
    }
    player.Tap("ToggleAgree");
    player.TakePicture("agreement");
    player.Tap("BtnPlay");
}

std::shared_ptr<BaseController> TopWindow()
{
    std::shared_ptr<BaseController> top;
    for (const auto& window : WindowsPool::Instance().ActiveWindows())
        if (!dynamic_cast<const IMetaCoreController*>(window.get()) && (!top || window->Priority() > top->Priority()))
            top = window;
    return top;
}

bool StepOn(Player& player)
{
    const auto window = TopWindow();
    if (!window)
        return false;
    if (!player.HasSeen(NameOf(*window))) {
        player.See(NameOf(*window));
        player.TellUnrest(NameOf(*window));
    }
    const Vector2 anywhere{Screen::Size().x * 0.5f, Screen::Size().y * 0.15f};
    if (const Control* way = FindWayOn(*window))
        player.Tap(*way);
    else if (Covers(*window, anywhere)) // A box goes on wherever it is touched.
        player.Tap(anywhere);
    player.Wait(1.0f);
    return true;
}

void LookAround(Player& player, bool opensPages)
{
    player.WaitFor("The menu", [&] {
        if (WindowsPool::Instance().GetActiveController<LeagueInfoPopupController>())
            StepOn(player); // Whoever has won silver sees the league's table over the result.
        return player.World().FindBehaviour<NavigationMenuButton>() != nullptr;
    });
    Menu menu(player);
    menu.ComeToRest();
    player.TakePicture("menu");
    if (opensPages)
        menu.OpenPages();
}
