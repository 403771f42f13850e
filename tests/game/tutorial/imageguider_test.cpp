// The picture guide: over everything, one picture a tap, and once only.
#include "game/common/timemanager.h"
#include "game/common/zenkaconfig.h"
#include "game/player/imageguidermodel.h"
#include "game/player/usermodel.h"
#include "game/tutorial/imageguiderview.h"
#include "game/ui/apps.h"
#include "runtime/render/picture_file.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/tables.h"

#include <filesystem>
#include <unistd.h>

namespace zenka {

namespace {

class Answerer : public Model, public IRemote {
public:
    std::vector<int> flags;
    void load(std::string_view, Value params, Callback<const Value&> callback, const CallOptions&) override {
        flags.push_back(params["flag"].asInt());
        callback(Value::Map());
    }
};

class ImageGuider : protected Tables, public UiScene {
protected:
    ImageGuider() {
        const std::string images = ZenkaConfig::getInstance()->resourcePath + "image/img/imageGuider/8/";
        std::filesystem::create_directories(images);
        for (const char* name : {"1.png", "3.png"})
            writePicture(images + name, {4, 4, std::vector<std::uint8_t>(64, 255)});
        store->imageGuiderInfo.put(8, {{"id", 8}, {"image", "1,2,3"}});
        store->imageGuiderInfo.put(9, {{"id", 9}, {"image", "1"}});

        context->mapValue<Apps>(root->addChild(make<Apps>()));
        context->map<TimeManager>();
        context->map<UserModel>();
        context->map<IRemote, Answerer>();
        context->map<ImageGuiderModel>();
        static constexpr EventName<> START{"start"};
        context->command<ImageGuiderInitCommand>(context->here, START);
        context->here->raise(START);
        model = context->get<ImageGuiderModel>();
    }
    void TearDown() override {
        context->dispose(), context = nullptr;
        std::filesystem::remove_all(folder);
        ZenkaConfig::getInstance()->resourcePath.clear();
        UiScene::TearDown();
    }
    bool shows() const { return dynamic_cast<ImageGuiderView*>(context->get<Apps>()->children().back().get()); }
    void read() {
        do answers->deliver(0.01), turn();
        while (answers->awaited());
    }

    const std::string folder = ZenkaConfig::getInstance()->resourcePath =
        testing::TempDir() + "guides" + std::to_string(getpid()) + "/";
    Ref<Context> context = make<Context>(game.get());
    ImageGuiderModel* model;
};

}   // namespace

TEST_F(ImageGuider, IsTappedThroughOnceAndSkipsWhatIsMissing) {
    model->updateFlag(6);
    model->startGuider(8);
    ASSERT_TRUE(shows());
    read();
    tap({400, 300});
    read();
    ASSERT_TRUE(shows());
    EXPECT_TRUE(context->get<Answerer>()->flags.empty());
    tap({400, 300});
    EXPECT_FALSE(shows());
    EXPECT_EQ(context->get<Answerer>()->flags, std::vector{6 + 256});
    EXPECT_EQ(trace.size(), 1u) << "of the missing second picture";
    trace.clear();

    for (const int id : {8, 1, -1, 61}) model->startGuider(id);
    EXPECT_FALSE(shows());
}

TEST_F(ImageGuider, WithoutAnyPictureItGoesAwayAndComesAgain) {
    model->startGuider(9);
    read();
    EXPECT_FALSE(shows());
    EXPECT_FALSE(model->checkOpen(9));
    EXPECT_EQ(trace.size(), 1u);
    trace.clear();
}

}   // namespace zenka
