#pragma once

#include <string>
#include <string_view>

#include "engine/base/Action.h"
#include "engine/scene/Routine.h"

namespace UISystem {

/// Gives the body of a web page as a text for a label. Bold parts and line breaks stay, and all other tags are removed.
/// So are blanks, except between the words of languages that part them.
std::string ReadDocument(std::string_view html);

/// Gives the text of any page without its tags. Blanks stay, except for those that only part two tags.
std::string HtmlToPlainText(std::string_view html);

/// Loads a page and hands over its text, which is empty when the page does not arrive as a whole within 5 s.
Engine::Routine LoadPrivacyUpdated(std::string url, Engine::Action<const std::string&> callback);
/// Loads a page and hands over its text with all blanks.
Engine::Routine LoadPrivacy(std::string url, Engine::Action<const std::string&> callback);

} // namespace UISystem
