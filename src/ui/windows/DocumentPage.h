#pragma once

#include <string>
#include <string_view>

#include "engine/base/Action.h"
#include "engine/scene/Routine.h"

namespace UISystem {

/// The body of a web page as a text for a label: bold parts and line breaks stay, all other tags go. So do blanks,
/// except between the words of languages that part them.
std::string ReadDocument(std::string_view html);

/// Any page without its tags. Blanks stay, but for those that only part two tags.
std::string HtmlToPlainText(std::string_view html);

/// Fetches a page and hands over its text; an empty one when the page does not arrive whole within 5 s.
Engine::Routine LoadPrivacyUpdated(std::string url, Engine::Action<const std::string&> callback);
/// The same with all blanks.
Engine::Routine LoadPrivacy(std::string url, Engine::Action<const std::string&> callback);

} // namespace UISystem
