#include "game/resources/languagemanager.h"

#include <gtest/gtest.h>

namespace zenka {

TEST(Language, TextsAreFilledWithWhatTheCallerKnows) {
    LanguageManager texts;
    texts.loadData("<language id='zh_cn'><text id='gone'>old</text></language>");
    texts.loadData(R"(<language id="zh_cn"><!-- town --><other id="gone"/>
        <text id="exp"><![CDATA[等级：%lv%<br/>经验：%exp%，%exp%]]></text></language>)");
    EXPECT_EQ(texts.getText("exp"), "等级：%lv%<br/>经验：%exp%，%exp%");
    EXPECT_EQ(texts.getText("exp", {{"exp", 20}, {"x", 1}}), "等级：%lv%<br/>经验：20，20");
    EXPECT_EQ(texts.getText("exp", {{"exp", "%exp%"}}), "等级：%lv%<br/>经验：%exp%，%exp%");
    EXPECT_EQ(texts.getText("gone", {{"x", 1}}), "");
    texts.setLang("en");
    EXPECT_EQ(texts.getText("exp"), "");
}

}   // namespace zenka
