#include "game/resources/helper.h"

#include "game/resources/htmltext.h"
#include "game/resources/stringutil.h"

namespace zenka {

std::string Helper::getText(const std::string& pattern, const Value& params) {
    std::string text = pattern;
    for (const auto& [name, value] : params.map()) text = StringUtil::replace(text, "%" + name + "%", value.asText());
    return text;
}

void Helper::addLine(const std::string& message, const std::string& arguments) {
    if (lines_.size() == LINES) lines_.pop_front();
    lines_.push_back(HtmlText::red(message + "**::**") + arguments + "\n");
}

std::string Helper::console() {
    std::string text;
    for (const std::string& line : lines_) text += line + HtmlText::green(std::string(55, '-')) + "\n";
    return text;
}

}   // namespace zenka
