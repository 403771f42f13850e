// What a finger does on the two boards of the heroes: the line-up, and the big skills.
#include "game/heroes/formationevents.h"
#include "game/heroes/leftherolist.h"
#include "game/heroes/skillview.h"
#include "tests/game/ui/windowscene.h"
#include "tests/support/written.h"

namespace zenka {
namespace {

constexpr Point OUTSIDE{700, 500};

class BoardTables : protected AccountTables {
protected:
    BoardTables() {
        store->s_embattle_fieldDic = rows<FormationConditionVO>("user_level\n1\n1\n1\n1\n1\n1\n9\n9\n");
        store->heroSkillSlotArr = rows<HeroSkillSlotInfo>("slot_id,user_level\n5,9\n6,9\n7,20\n8,30\n");
        for (const auto& [id, hero] : store->heroInfoDic) written(hero).icon_id = PICTURE;
    }
    static constexpr const char* PICTURE = "face.png";
};

class Boards : protected BoardTables, public WindowScene {
protected:
    Boards() {
        cache("icon_connection_1", {{PICTURE, 77, 77}});
        cacheDrawn({"new_battleformation_gpu", "ui_skill_gpu"}, SIZES);
        context->mediate<LeftHeroListMediator>();
        heroes = context->get<HeroModel>();
        written(context->get<UserModel>()->userVo()).userLv = 5;
        heroes->updateHeroData(readJson(R"([
            {"id": 11, "heroId": 1001, "level": 3, "fieldNum": 1}, {"id": 21, "heroId": 1101, "level": 2, "fieldNum": 3},
            {"id": 22, "heroId": 1102, "level": 4, "fieldNum": 6}])"));
    }
    static Point middleOf(const Display* thing) {
        const Rect at = thing->bounds(nullptr);
        return {at.x + at.width / 2, at.y + at.height / 2};
    }
    void move(const Display* from, Point to) {
        Player::drag(middleOf(from), to, 0.3);
        lift(to);
    }

    HeroModel* heroes;
};

class LineUp : public Boards {
protected:
    // Who stands where, as the player sees it: "11:1 21:3"
    std::string places() const {
        std::string all;
        for (std::size_t i = 0; i < LeftHeroList::PLACES; ++i)
            if (const HeroCopyVO* hero = list->getCellByIndex(i)->heroVO())
                all += std::to_string(hero->heroVO->userHeroId) + ":" + std::to_string(hero->fieldNum) + " ";
        return all;
    }
    LeftHeroItemCell* place(std::size_t number) const { return list->getCellByIndex(number - 1); }

    LeftHeroList* list = root->addChild(make<LeftHeroList>());
};

TEST_F(LineUp, WhereAHeroIsLetGoDecidesWhatBecomesOfHim) {
    const struct {
        std::size_t hero;
        Point to;
        const char* places;
        std::size_t selected;
        bool saved;
    } cases[] = {{3, middleOf(place(6)), "11:1 22:3 21:6 ", 6, true},   // they change
                 {3, middleOf(place(4)), "11:1 21:4 22:6 ", 4, true},   // an empty place
                 {3, middleOf(place(7)), "11:1 22:6 ", 1, true},   // a closed one: he leaves, as anywhere else far away
                 {3, middleOf(place(1)), "11:1 22:6 ", 1, true},   // the lead keeps his
                 {3, OUTSIDE, "11:1 22:6 ", 1, true},
                 {3, {middleOf(place(3)).x + 60, middleOf(place(3)).y}, "11:1 21:3 22:6 ", 3, false},
                 {1, OUTSIDE, "11:1 21:3 22:6 ", 3, false}};   // the one before stays selected
    for (const auto& [hero, to, expected, selected, saved] : cases) {
        server->sent = {};
        move(place(hero), to);
        EXPECT_EQ(places(), expected);
        EXPECT_EQ(list->selectedCell(), place(selected));
        EXPECT_EQ(server->sent.has(), saved);
        if (saved) server->reply(RemoteList::SAVE_FORMATION, R"({"f": 1002})");
        EXPECT_EQ(places(), "11:1 21:3 22:6 ") << "what the server refuses is undone";
    }
}

TEST_F(LineUp, TheServerGetsTheWholeLineUpAndTheHeroesTheirPlaces) {
    move(place(3), middleOf(place(6)));
    const Value sent = server->sent["embattle"];
    ASSERT_EQ(sent.list().size(), 3u);
    EXPECT_EQ(sent.list()[0]["userHeroId"], 22) << "the most experienced first";
    EXPECT_EQ(heroes->getHeroByUserHeroId(21)->fieldNum, 3) << "not before the server has agreed";
    server->reply(RemoteList::SAVE_FORMATION, R"({"s": 0})");
    EXPECT_EQ(heroes->getHeroByUserHeroId(21)->fieldNum, 6);
    EXPECT_EQ(heroes->getHeroByUserHeroId(22)->fieldNum, 3);
}

TEST_F(LineUp, ATouchThatIsLostMovesNobody) {
    press(middleOf(place(3)));
    input().move(OUTSIDE, 1), turn();
    input().loseTouch(), turn();
    EXPECT_EQ(places(), "11:1 21:3 22:6 ");
    EXPECT_FALSE(server->sent.has());
}

// ---- big skills

class Skills : public Boards {
protected:
    static SkillBigSprite::Skills skills(std::initializer_list<std::pair<int, int>> idsAndPlaces, bool isOpen = true) {
        SkillBigSprite::Skills all;
        for (const auto& [id, place] : idsAndPlaces) {
            const auto skill = make<UserSkillVO>();
            skill->skill_id = id, skill->skill_fieldNum = place, skill->isOpen = isOpen;
            const auto row = make<HeroSkillInfo>();
            row->skill_icon = PICTURE;
            skill->heroSkillInfo = row;
            all.push_back(skill);
        }
        return all;
    }
    std::string row() const {
        std::string all;
        const Value places = board->getCurrentHeroList();
        for (const Value& each : places.list()) all += each["skillId"].asText() + ":" + each["fieldNum"].asText() + " ";
        return all;
    }
    template <class Test> static SkillItem* find(const Display* in, Test test) {
        for (const auto& child : in->children()) {
            if (auto* const cell = dynamic_cast<SkillItem*>(child.get()); cell && test(*cell)) return cell;
            if (SkillItem* const below = find(child, test)) return below;
        }
        return nullptr;
    }
    SkillItem* place(int number) const {
        return find(board, [=](const SkillItem& cell) { return cell.index == number; });
    }
    SkillItem* inList(int id) const {
        return find(board, [=](const SkillItem& cell) {
            return cell.index == SkillItem::DEPOT && cell.vo() && cell.vo()->skill_id == id;
        });
    }
    void fill() {
        board->showSlotCell(skills({{1, 1}, {2, 3}}));
        auto depot = skills({{5, 0}});
        depot.push_back(skills({{6, 0}}, false)[0]);
        board->showDepotCell(depot);
        turn();
    }

    void TearDown() override {
        ear = nullptr;
        Boards::TearDown();
    }
    SkillBigSprite* board = root->addChild(make<SkillBigSprite>(4));
    Ref<Ear> ear = make<Ear>();
};

TEST_F(Skills, WhereASkillIsLetGoDecidesItsPlace) {
    ear->hear(board, SkillBigSprite::DELETE_ITEM, "save");
    const struct {
        int from;
        int to;
        const char *row, *heard;
    } cases[] = {// below 0: in the list; 0: elsewhere
                 {-5, 2, "1:1 5:2 2:3 ", "save"}, {-5, 1, "5:1 2:3 ", "save"}, {-5, 0, "1:1 2:3 ", ""},
                 {-6, 2, "1:1 2:3 ", ""},         {-5, 5, "1:1 2:3 ", ""},   // not his; a closed place
                 {1, 1, "1:1 2:3 ", ""},          {1, 3, "2:1 1:3 ", "save"},  {1, 4, "2:3 1:4 ", "save"},
                 {1, 0, "2:3 ", "save"}};
    for (const auto& [from, to, expected, heard] : cases) {
        fill();
        ear->heard.clear();
        move(from < 0 ? inList(-from) : place(from), to ? middleOf(place(to)) : Point{OUTSIDE.x, 100});
        EXPECT_EQ(row(), expected) << from << " to " << to;
        EXPECT_EQ(ear->heard, heard) << from << " to " << to;
    }
}

}   // namespace
}   // namespace zenka
