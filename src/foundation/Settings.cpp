/*
 * Each setting is made at the first call of its function, from the stored value or a default, and
 * the same object is returned from then on. Callers change that object, and the function bound to
 * it writes the new value to PlayerStorage. A default that changes after the first call therefore
 * has no effect in this run.
 */
#include "foundation/Settings.h"

#include "engine/base/TypeName.h"
#include "engine/device/Device.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"

using Shared::Messages::ControlType;

namespace {

// Players' phones hold the settings under these keys.
constexpr const char* VIBRATION_KEY = "VibrationValue";
constexpr const char* CONTROL_KEY = "ControlValue";
constexpr const char* CHAT_KEY = "ChatValue";

/// Gives the value under the key. The setting is kept there from here on.
template <class T>
BindType<T>* MakeSetting(T value, void (*save)(const T&))
{
    auto* setting = new BindType<T>; // The setting lives as long as the process.
    // The value is set before the saving function is bound, so loading a setting doesn't go
    // through that function.
    setting->Set(value);
    setting->Bind(save);
    return setting;
}

ControlType StoredControlType()
{
    const ControlType byDefault = ProjectConfiguration::Instance().StaticData().ControlType;
    const auto stored = static_cast<ControlType>(PlayerStorage::GetInt(CONTROL_KEY, static_cast<int>(byDefault)));
    // A stored number without a name in the enum gives way to the configured default, so callers
    // don't receive an unknown control type.
    return Engine::EnumName(stored).empty() ? byDefault : stored;
}

} // namespace

BindType<bool>& Settings::Vibration()
{
    // With nothing stored, vibration starts off on Android and on elsewhere.
    static auto* setting = MakeSetting<bool>(
        PlayerStorage::GetBool(VIBRATION_KEY, Engine::Device().Platform != Engine::Platform::Android),
        [](const bool& value) { PlayerStorage::SetBool(VIBRATION_KEY, value, /*saveImmediately=*/true); });
    return *setting;
}

BindType<ControlType>& Settings::ControlType()
{
    // The leading colons are needed because the plain name means this method inside the class.
    static auto* setting = MakeSetting<::ControlType>(StoredControlType(), [](const ::ControlType& value) {
        // The number is what is stored, so renumbering the enum would change the meaning of
        // choices already saved.
        PlayerStorage::SetInt(CONTROL_KEY, static_cast<int>(value), /*saveImmediately=*/true);
    });
    return *setting;
}

BindType<bool>& Settings::IsChatEnabled()
{
    static auto* setting = MakeSetting<bool>(PlayerStorage::GetBool(CHAT_KEY, true), [](const bool& value) {
        PlayerStorage::SetBool(CHAT_KEY, value, /*saveImmediately=*/true);
    });
    return *setting;
}
