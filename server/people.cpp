#include "server/people.h"

#include "server/fights.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int FIRST = 201;   // the first of them is -201

struct Person {
    const char* name;
    int above;   // levels, beside whoever asks
    const char *hello, *thanks;
    std::array<const char*, 3> answers;
};

constexpr Person PEOPLE[] = {
    {"算盘响",
     2,
     "加好友免费。这句话我先记在账上。",
     "收到热汤一碗。按规矩，还你一碗，账就平了。",
     {"这事我算过，划算。", "你等等，我记一笔。", "多少钱？哦，不要钱。那你说。"}},
    {"第八只鹅",
     -1,
     "鹅七家的七只你都认识了吧。我是第八只。",
     "嘎。（意思是谢谢，汤也回你一碗。）",
     {"嘎。", "嘎嘎？", "别告诉鹅七我会打字。"}},
    {"半桶",
     1,
     "我家水桶只装半桶，轻。朋友可以装满。",
     "汤喝了半碗，另一半给你留着，热的。",
     {"说一半就行，另一半我猜。", "好，我先去一半。", "你说得有一半道理。"}},
    {"还没睡",
     0,
     "这么晚还没睡？那你找对人了。",
     "正饿着呢！你也别饿着，回你一碗。",
     {"我也还没睡。", "天还没黑透呢，再聊会儿。", "等等，我去把灯拨亮点。"}},
    {"红绡",
     3,
     "灯会上见过你。你挡住我看灯了。",
     "汤不错，盐少了点。这碗是我煮的，你比比。",
     {"今晚灯会，你来不来？", "嗯，灯都亮着呢。", "你先说，我在扎灯笼。"}},
    {"鹅七的邻居",
     -2,
     "你要是见到鹅七，替我说一声：鹅又进我家了。",
     "谢谢！鹅喝了半碗，我喝了半碗。回你一整碗。",
     {"你等一下，鹅又进来了。", "小声点，它们听得懂。", "行，等我把鹅送回去。"}},
    {"老铁",
     1,
     "铁打的交情，从今天算起。",
     "热乎！来，趁热也给你一碗。",
     {"没问题，包在我身上。", "你那把刀该磨了，拿来。", "成。"}},
    {"数到三就跑",
     -1,
     "一，二……哎，你怎么没跑？那就是朋友了。",
     "喝完一，二，三！汤已经送到你家门口了。",
     {"一，二……你先说。", "跑之前听你说完。", "三！……开玩笑的，我还在。"}},
};

const Person& of(int userId) { return PEOPLE[static_cast<std::size_t>(-userId - FIRST)]; }

}   // namespace

std::vector<int> people() {
    std::vector<int> ids;
    for (int i = 0; i < static_cast<int>(std::size(PEOPLE)); ++i) ids.push_back(-(FIRST + i));
    return ids;
}

bool isOneOfThem(int userId) { return userId <= -FIRST && userId > -FIRST - static_cast<int>(std::size(PEOPLE)); }

Player person(int userId, int level) {
    const int highest = static_cast<int>(rows("s_level_relate").list().size());
    Player somebody = strangerOf(-userId, std::clamp(level + of(userId).above, 1, highest));
    somebody.info().set("userNickName", of(userId).name);
    return somebody;
}

std::string hello(int userId) { return of(userId).hello; }
std::string thanks(int userId) { return of(userId).thanks; }
const char* nameOf(int userId) { return of(userId).name; }

std::string answerOf(int userId, const std::string& line) {
    const auto& answers = of(userId).answers;
    return answers[std::hash<std::string>{}(line) % answers.size()];
}

}   // namespace zenka::server
