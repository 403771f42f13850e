// How the game writes numbers, times and texts: one table of cases for each form.
#include "game/resources/helper.h"
#include "game/resources/htmltext.h"
#include "game/resources/paster.h"
#include "game/resources/stringutil.h"
#include "game/resources/timeformat.h"
#include "tests/game/resources/shelf.h"

namespace zenka {
namespace {

TEST(Formats, SecondsAsAClock) {
    const std::pair<int, const char*> cases[] = {{0, "00:00:00"},     {59, "00:00:59"},    {60, "00:01:00"},
                                                 {3599, "00:59:59"},  {3600, "01:00:00"},  {86399, "23:59:59"},
                                                 {86400, "24:00:00"}, {90061, "25:01:01"}, {363600, "101:00:00"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(Paster::secondFormat(seconds), text);
    EXPECT_EQ(Paster::secondFormat(90061, "dd hh:mm:ss"), "1 01:01:01");
    EXPECT_EQ(Paster::secondFormat(3661, "hh:mm:ss", false), "1:1:1");
    EXPECT_EQ(Paster::secondFormat(3700, "mm:ss"), "01:40");
}

TEST(Formats, Countdowns) {
    const std::pair<double, const char*> cases[] = {
        {0, "00:00"},    {9, "00:09"},    {59, "00:59"},   {59.6, "01:00"},   {60, "01:00"},     {61, "01:01"},
        {3599, "59:59"}, {3600, "60:00"}, {3659, "60:59"}, {3660, "1:01:00"}, {7200, "2:00:00"}, {86400, "24:00:00"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(Paster::reventTime(seconds), text);
}

TEST(Formats, BigNumbers) {
    const std::pair<double, const char*> cases[] = {{0, "0"},
                                                    {9999, "9999"},
                                                    {10000, "1万"},
                                                    {10001, "1万"},
                                                    {12345, "1.2万"},
                                                    {15000, "1.5万"},
                                                    {99999, "10万"},
                                                    {123456, "12.3万"},
                                                    {9999999, "1000万"},
                                                    {10000000, "1千万"},
                                                    {19999999, "1千万"},
                                                    {123456789, "12千万"},
                                                    {-20000, "-20000"},
                                                    {1234.5, "1234.5"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(Paster::parseBigNumber(value), text);
}

TEST(Formats, MarkupInLines) {
    const std::string ten = "一二三四五六七八九十";
    EXPECT_EQ(Paster::font(ten), ten);
    EXPECT_EQ(Paster::font(ten + ten), ten + "\n" + ten);
    EXPECT_EQ(Paster::font(ten + ten + "一", "#ffff00", 14, true),
              "<b><font color='#ffff00' size='14' >" + ten + "\n" + ten + "\n一</font></b>");
    EXPECT_EQ(Paster::fontYD("一二ab三", "", 0, false, 4), "一二\nab三");
}

TEST(Formats, SizesAndDurationsAreReadBack) {
    const std::pair<const char*, int> sizes[] = {
        {"1.5MB", 1572864}, {"20kb", 20480}, {"300b", 300}, {"300", 300}, {"?", 0}};
    for (const auto& [text, bytes] : sizes) EXPECT_EQ(Paster::sizeFormat(text), bytes) << text;
    EXPECT_EQ(Paster::hmsFormat("01:02:03"), 3723000);
    EXPECT_EQ(Paster::hmsFormat("02:03", "mm:ss"), 123000);
}

TEST(Formats, Milliseconds) {
    const std::pair<int, const char*> cases[] = {
        {0, "00:00:00"}, {999, "00:00:00"}, {61000, "00:01:01"}, {86400000, "24:00:00"}, {363600000, "101:00:00"}};
    for (const auto& [ms, text] : cases) EXPECT_EQ(TimeConversion::msToNormativeString(ms), text);

    const std::pair<int, const char*> units[] = {{3725000, "1时2分5秒"}, {3600000, "1时0秒"}, {5000, "5秒"}};
    for (const auto& [ms, text] : units) EXPECT_EQ(TimeConversion::msToHourMinSecString(ms, "时", "分", "秒"), text);

    const std::pair<double, const char*> days[] = {
        {59999, "59秒"}, {60000, "1分"}, {3600000, "1时0分"}, {86400000, "1天"}, {90000000, "1天1时"}};
    for (const auto& [ms, text] : days) EXPECT_EQ(TimeConversion::msToDayHourMinString(ms, "天", "时", "分"), text);
    EXPECT_EQ(TimeConversion::msToMin(90000), 2);
}

TEST(Formats, DurationsByPattern) {
    EXPECT_EQ(TimeFormat::format(3725), "1:02:05");
    EXPECT_EQ(TimeFormat::format(3725, TimeFormat::DEFAULTFORMAT), "1时2分05秒");   // a run of two has two digits
    EXPECT_EQ(TimeFormat::format(90061), "25:01:01");
}

class Dates : public Shelf {};

TEST_F(Dates, AreThoseOfTheDevicesZone) {
    const double date = TimeConversion::stringToDate("2014-03-05 07:08:09");
    EXPECT_EQ(date, 1'393'974'489'000.0);   // 8 hours earlier in Greenwich
    EXPECT_EQ(TimeFormat::dateFormat(date), "2014-03-05 07:08:09");
    EXPECT_EQ(TimeFormat::dateFormat(date, TimeFormat::DEFAULT_DATE), "2014年03月05日 07:08:09");
    EXPECT_EQ(TimeFormat::dateFormat(date, "YY M D"), "14 3 5");
    EXPECT_EQ(TimeFormat::stringToDate("2014:3:5 7:8:9:0"), date);
    EXPECT_EQ(TimeFormat::stringToDate("05/03/2014 07-08", "d/m/y h-mi", "/ -"), date - 9000);
    EXPECT_THROW(TimeFormat::stringToDate("2014", "y", ":"), std::runtime_error);
    EXPECT_THROW(TimeConversion::stringToDate("2014-03-05"), DataError);
    EXPECT_EQ(Paster::stringToDateTime("2014-03-05 07:08"), date - 9000);
    EXPECT_EQ(Paster::stringToDateTime("2014-03-05"), 0);
    EXPECT_EQ(Paster::date2ms(date), 25689000);
    EXPECT_EQ(TimeFormat::datediff(date, date + 1001), 2);
    EXPECT_EQ(TimeFormat::datediff(date, date + 1001, "ms"), 1001);
}

TEST(Texts, AreTestedWithoutTheSpaceAroundThem) {
    struct {
        bool (*test)(std::string_view);
        const char *yes, *no;
    } const cases[] = {{StringUtil::checkNullStringData, "null", "Null"},
                       {StringUtil::checkNullStringData, "", " "},
                       {StringUtil::isEmail, "a@b.cd", "a@b.c"},
                       {StringUtil::isEmail, "to a-b.c@x.y-z.org now", "a@bcd"},
                       {StringUtil::isEmail, "a@b.c.de", "@b.cd"},
                       {StringUtil::isEnglish, " abZ ", "ab1"},
                       {StringUtil::isChinese, " 星垣 ", "星a"},
                       {StringUtil::isChinese, "龙", ""},
                       {StringUtil::isDoubleChar, "星", "é"},
                       {StringUtil::hasChineseChar, "a星", "aé"},
                       {StringUtil::isURL, "HTTP://a.b/?q=1", "https://a.b"},
                       {StringUtil::isURL, " http://a1.b ", "http://ab"},
                       {StringUtil::isURL, "http://a.b", "http://a.b/<b>"},
                       {StringUtil::isWhitespace, "\t", "  "}};
    for (const auto& [test, yes, no] : cases) {
        EXPECT_TRUE(test(yes)) << yes;
        EXPECT_FALSE(test(no)) << no;
    }
    EXPECT_TRUE(StringUtil::hasAccountChar("abcdefghijklmnop"));
    EXPECT_FALSE(StringUtil::hasAccountChar("abcdefghijklmnopq"));
    EXPECT_FALSE(StringUtil::hasAccountChar("_a"));
    EXPECT_TRUE(StringUtil::hasAccountChar("abcdefghijklmnop", 5));
}

TEST(Texts, AreChangedByCharacters) {
    EXPECT_EQ(StringUtil::replaceAt("abcdef", "X", 2, 4), "abXef");
    EXPECT_EQ(StringUtil::removeAt("星垣奇谭", 1, 3), "星谭");
    EXPECT_EQ(StringUtil::addAt("abc", "X", 10), "abcX");
    EXPECT_EQ(StringUtil::addAt("abc", "X", -1), "Xabc");
    EXPECT_EQ(StringUtil::autoZero("7", 2) + StringUtil::autoZero("123", 2) + StringUtil::autoZero("", 5), "07123");
    EXPECT_EQ(StringUtil::fixNewlines("a\r\nb\rc"), "a\nb\rc");
    EXPECT_EQ(StringUtil::replace("aXbX", "X", "XX"), "aXXbXX");
    EXPECT_EQ(StringUtil::trim(" \t星 "), "星");
    EXPECT_EQ(StringUtil::utf16to8("中é"), "\u00E4\u00B8\u00AD\u00C3\u00A9");
    EXPECT_EQ(StringUtil::utf8to16(StringUtil::utf16to8("中éa")), "中éa");
    EXPECT_EQ(StringUtil::encodeCharset("é", "ISO-8859-1"), "Ã©");
}

TEST(Texts, AreWrappedInMarkup) {
    EXPECT_EQ(HtmlText::yellow("abc"), R"(<font size="12" color="#ffff00">abc</font>)");
    EXPECT_EQ(HtmlText::format("abc", HtmlText::Green, 0), R"(<font color="#ff00">abc</font>)");
    EXPECT_EQ(
        HtmlText::format("a", HtmlText::Blue, 9, "f", true, false, true, "go", HtmlText::Align_Right),
        R"(<p align="right"><a href="go" target="_blank"><font face="f" size="9" color="#ff"><u><b>a</b></u></font></a></p>)");
    EXPECT_EQ(Helper::getText("%qid%-%qid%-%gid%", {{"qid", 7}}), "7-7-%gid%");
}

TEST(Texts, TheConsoleKeepsTheLastTwelveLines) {
    for (int i = 1; i <= 13; ++i) Helper::Trace("line", i, "x");
    ASSERT_EQ(Helper::lines().size(), 12);
    EXPECT_EQ(Helper::lines().front(), HtmlText::red("line**::**") + "2__x\n");
}

}   // namespace
}   // namespace zenka
