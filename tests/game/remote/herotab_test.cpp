#include "game/player/herotabbasemodel.h"
#include "tests/game/player/account.h"

namespace zenka {

TEST_F(Account, HeroesStandInPagesOfEight) {
    root->map<HeroTabBaseModel>();
    auto* const tabs = root->get<HeroTabBaseModel>();
    const auto grow = [&](std::size_t count) {
        while (heroes->starArr().size() < count)
            heroes->addNewStar(store->heroInfoDic.at("1101"), 100 + static_cast<int>(heroes->starArr().size()));
    };
    for (const auto& [count, pages] : {std::pair{8, 1}, {9, 2}, {16, 2}, {17, 3}}) {
        grow(count);
        EXPECT_EQ(tabs->getHeroTotalPageNum(), pages) << count;
    }
    for (const auto& [place, page] : {std::pair{7, 1}, {8, 2}, {16, 3}}) {
        tabs->setHero(heroes->starArr()[place]);
        EXPECT_EQ(tabs->currentPage(), page) << place;
    }
    const auto stranger = make<HeroVo>();
    tabs->setHero(stranger);
    tabs->setHero(nullptr);
    EXPECT_EQ(tabs->currentPage(), 3);

    EXPECT_FALSE(HeroTabBaseModel::judgeChangePage(-1, 1, 3));
    EXPECT_TRUE(HeroTabBaseModel::judgeChangePage(1, 2, 3));
    EXPECT_FALSE(HeroTabBaseModel::judgeChangePage(1, 3, 3));
}

}   // namespace zenka
