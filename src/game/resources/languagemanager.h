// The texts of the game, by their ids: _lang("SYS_net_error"). What stands between percent signs is filled in:
// _lang("SYS_AVATAR_EXP", {{"lv", 5}}).
#pragma once

#include "runtime/base/value.h"

#include <map>
#include <string>
#include <unordered_map>

namespace zenka {

class LanguageManager {
public:
    static constexpr const char* ZH_CH = "zh_cn";
    static constexpr const char* EN_US = "en";

    static LanguageManager* getInstance();

    void loadData(std::string_view document);   // replaces what there was in its language
    void setLang(const std::string& code = ZH_CH) { language_ = code; }
    std::string getText(const std::string& id, const Value& params = {}) const;   // empty if there is none

private:
    std::map<std::string, std::unordered_map<std::string, std::string>> languages_;
    std::string language_ = ZH_CH;
};

inline std::string _lang(const std::string& id, const Value& params = {}) {
    return LanguageManager::getInstance()->getText(id, params);
}

}   // namespace zenka
