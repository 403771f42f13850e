// The pools load, keep and free what resources hold: one pool a type. Files are read, unpacked and decoded beside the
// game's thread, and ahead of their turn; what has come is told between two steps, in the order of the queue.
#pragma once

#include "game/resources/loadevents.h"
#include "game/resources/proxydisplayobject.h"
#include "game/resources/resourcedata.h"
#include "game/resources/resourcepackagehelper.h"
#include "runtime/display/libraryclip.h"
#include "runtime/net/http.h"

#include <unordered_map>

namespace zenka {

// What another core makes of a file.
struct LoadedFile {
    ResourceData data = {};
    std::vector<ResourcePackageVO> entries = {};   // of a package
    std::string error = {};
};

// A resource that somebody has asked for, from then until it is unloaded.
class LoaderVO : public Object {
public:
    explicit LoaderVO(ResourceVO* record) : resourceVO(record) {}

    const Ref<ResourceVO> resourceVO;
    double startTime = 0;   // milliseconds of the steady clock
    bool loadComplete = false;
    unsigned retryTime = ResourceConfig::RETRY_TIME;

private:
    friend class BasePool;
    void onDispose() override {
        if (loader_) std::exchange(loader_, nullptr)->dispose();
    }

    Ref<Question> loader_;                // the file on its way
    std::optional<LoadedFile> arrived_;   // it may have come before its turn
    bool started_ = false;
    struct Failure {
        std::string tryFailed, noTry;
    };
    std::optional<Failure> failure_;
    ResourceData data_;
};

class BasePool : public Object {
public:
    // Calls back when all of them are there: at once if they are already, and never if one fails. Whoever asks for one that
    // has failed hears of it, too; once it is unloaded, it can be tried anew.
    void load(const ResourceVOList& records, const Callback<>& callback = {});
    void unload(const ResourceVOList& records);
    virtual ResourceData getData(const ResourceVO* record) const;                 // nothing as long as it is not loaded
    void setData(ResourceVO* record, std::shared_ptr<const std::string> bytes);   // it has come with a package

    unsigned getBytesLoaded(const ResourceVOList& records) const;
    unsigned getBytesTotal(const ResourceVOList& records) const;
    double getProgress(const ResourceVOList& records) const;

    LoaderVO* getLoaderVOByResourceVO(const ResourceVO* record) const;
    void doLoad(LoaderVO* vo);   // the queue has room for it

protected:
    using Reader = void (*)(LoadedFile&);
    struct Kind {
        Reader read = nullptr;   // on another core; raises an error for a broken file
        unsigned guess = 5000;   // bytes, while nobody knows
    };
    explicit BasePool(const Kind& kind) : kind_(kind) {}

    virtual Reader reader() const { return kind_.read; }
    virtual void accept(const LoadedFile&) {}           // raises an error for what the game cannot use
    virtual void completed(LoaderVO*, LoadedFile&) {}   // after everybody has been told
    // Unpacks what is loaded, in its place: once a load.
    std::shared_ptr<const std::string> getUncompressByteArray(const ResourceVO* record);

private:
    void onDispose() override {
        for (const auto& [record, vo] : loaders_) vo->dispose();
    }

    struct LoadFunVO {
        ResourceVOList loadList;
        Callback<> completeFun;
    };
    LoaderVO* createLoaderVO(ResourceVO* record);
    void read(LoaderVO* vo);
    void onReply(LoaderVO* vo, HttpReply& reply);
    void onProgress(std::int64_t loaded, std::int64_t total, const Event& event);
    void decode(LoaderVO* vo, std::shared_ptr<const std::string> bytes);
    void onRead(LoaderVO* vo, LoadedFile& file);
    void arrive(LoaderVO* vo);
    void complete(LoaderVO* vo, LoadedFile& file);
    void fail(LoaderVO* vo, const std::string& tryFailed, const std::string& noTry = "");
    void tellFailure(LoaderVO* vo);
    void checkWaiting();
    bool isComplete(const ResourceVO* record) const;

    const Kind kind_;
    std::unordered_map<const ResourceVO*, Ref<LoaderVO>> loaders_;
    std::vector<LoadFunVO> waiting_;
};

class TXTsPool : public BasePool {
public:
    TXTsPool() : BasePool({}) {}
    const std::string& getTxt(const ResourceVO* record) const;
};

class IMGsPool : public BasePool {
public:
    static constexpr std::string_view LOAD_METHOD_LOADER = "loader", LOAD_METHOD_BINARY = "binary";
    static inline std::string_view DEFAULT_LOAD_METHOD = LOAD_METHOD_LOADER;   // binary: the file, and no picture

    IMGsPool();
    Ref<Texture> getImg(const ResourceVO* record) const;

private:
    Reader reader() const override;
};

class BINsPool : public BasePool {
public:
    BINsPool();
    using BasePool::getUncompressByteArray;
};

class PAGsPool : public BasePool {
public:
    PAGsPool();

private:
    void completed(LoaderVO* vo, LoadedFile& file) override;
};

class ZIPsPool : public BasePool {
public:
    ZIPsPool() : BasePool({}) {}
    ResourceData getData(const ResourceVO* record) const override;
    using BasePool::getUncompressByteArray;
};

class CSVsPool : public BasePool {
public:
    CSVsPool() : BasePool({}) {}
    ResourceData getData(const ResourceVO* record) const override;
    using BasePool::getUncompressByteArray;
};

// A list of names: clips and pictures of the game's library that a feature needs. An unknown one fails the load.
class SWFsPool : public BasePool {
public:
    static inline std::string REPLAC_TEMPLATE = "_template";   // ends the names of clips that stand in for others

    SWFsPool();
    Ref<LibraryClip> getMC(const std::string& linkName) const;
    Ref<Texture> getBitmapData(const std::string& linkName) const;

    // Stands for a clip, and loads the list that names it in its groups if the clip is not there yet.
    Ref<ProxyDisplayObject> getProxy(const std::string& linkName, const Ref<Display>& replaceObj = nullptr,
                                     bool ifFinalReplace = true);

private:
    struct ProxyVO {
        Ref<ResourceVO> resourceVO;
        std::string linkName;
        Ref<ProxyDisplayObject> proxy;
        bool ifFinalReplace;
    };
    void accept(const LoadedFile& file) override;
    void completed(LoaderVO* vo, LoadedFile& file) override;

    std::vector<ProxyVO> proxies_;
};

}   // namespace zenka
