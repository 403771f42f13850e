#include "game/resources/pools.h"

#include "game/resources/loadqueue.h"
#include "game/resources/resourcefacade.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/files/table.h"
#include "runtime/files/workers.h"
#include "runtime/files/xml.h"
#include "runtime/files/zlib.h"

namespace zenka {

namespace {

// On another core.
LoadedFile readWith(void (*reader)(LoadedFile&), std::shared_ptr<const std::string> bytes) {
    LoadedFile file{.data = {.bytes = std::move(bytes), .texture = {}}};
    try {
        if (reader) reader(file);
    } catch (const std::exception& error) {
        file.error = error.what();
    }
    return file;
}

void readTexture(LoadedFile& file) { file.data.texture = std::make_shared<TextureFile>(file.data.bytes); }

void readIfTexture(LoadedFile& file) {
    if (TextureFile::isOne(*file.data.bytes)) readTexture(file);
}

void readPackage(LoadedFile& file) {
    std::string body = *file.data.bytes;
    file.entries = ResourcePackageHelper::readPackage(body);
    file.data.bytes = std::make_shared<const std::string>(std::move(body));
}

}   // namespace

// Asking for resources

void BasePool::load(const ResourceVOList& records, const Callback<>& callback) {
    if (records.empty()) return callback();

    for (ResourceVO* record : records) {
        LoaderVO* vo = getLoaderVOByResourceVO(record);
        if (vo && vo->failure_) program()->loop->answers->soon(bind(&BasePool::tellFailure, vo));
        if (vo && (vo->failure_ || vo->loadComplete || record->inPackage.empty())) continue;

        if (!vo) vo = createLoaderVO(record);
        if (!record->inPackage.empty()) {
            if (ResourceMap::getInstance()->getResourceVO(record->inPackage))
                ResourceLoadHelper::loadByName(record->inPackage);
            else fail(vo, "", "there is no package " + record->inPackage);
        } else if (ResourceConfig::USE_QUEUE) {
            if (!isWebAddress(record->src))
                read(vo);   // a disk is no connection: the file may be there before its turn
            LoadQueue::getInstance()->addOne(this, vo);
        } else {
            doLoad(vo);
        }
    }
    if (callback.over()) return;
    waiting_.push_back({records, callback});
    checkWaiting();
}

LoaderVO* BasePool::createLoaderVO(ResourceVO* record) { return loaders_[record] = make<LoaderVO>(record); }

void BasePool::doLoad(LoaderVO* vo) {
    vo->startTime = program()->loop->times->steady() * 1000;
    vo->started_ = true;
    if (vo->arrived_) program()->loop->answers->soon(bind(&BasePool::arrive, vo));
    else if (!vo->loader_) read(vo);
}

void BasePool::unload(const ResourceVOList& records) {
    for (const ResourceVO* record : records) {
        const Ref<LoaderVO> vo = getLoaderVOByResourceVO(record);
        if (!vo) continue;

        loaders_.erase(record);
        vo->dispose();
        if (ResourceConfig::USE_QUEUE) LoadQueue::getInstance()->removeOne(vo);
    }
}

// The way of a file

void BasePool::read(LoaderVO* vo) {
    const std::string& src = vo->resourceVO->src;
    if (isWebAddress(src)) {
        const Ref<Fetch> fetch = program()->http->send({.url = src}, bind(&BasePool::onReply, vo));
        listen(fetch, Fetch::PROGRESS, &BasePool::onProgress);
        vo->loader_ = fetch;
        return;
    }
    vo->loader_ = program()->workers->run(
        [path = localPath(src), reader = reader()] {
            auto bytes = readFile(path);
            if (!bytes) return LoadedFile{.error = "there is no such file"};
            return readWith(reader, std::make_shared<const std::string>(std::move(*bytes)));
        },
        bind(&BasePool::onRead, vo));
}

void BasePool::onProgress(std::int64_t loaded, std::int64_t total, const Event& event) {
    for (const auto& [record, vo] : loaders_)
        if (vo->loader_.get() == &event.source) {
            vo->resourceVO->bytesLoaded = static_cast<double>(loaded);
            vo->resourceVO->bytesTotal = static_cast<double>(total);
        }
}

void BasePool::onReply(LoaderVO* vo, HttpReply& reply) {
    if (vo->disposed()) return;
    if (reply.error.empty()) return decode(vo, std::make_shared<const std::string>(std::move(reply.body)));

    LoadedFile failed{.error = reply.error};
    onRead(vo, failed);
}

void BasePool::decode(LoaderVO* vo, std::shared_ptr<const std::string> bytes) {
    vo->loader_ = program()->workers->run([bytes, reader = reader()] { return readWith(reader, bytes); },
                                          bind(&BasePool::onRead, vo));
}

void BasePool::onRead(LoaderVO* vo, LoadedFile& file) {
    vo->loader_ = nullptr;
    vo->arrived_ = std::move(file);
    if (vo->started_) arrive(vo);
}

void BasePool::arrive(LoaderVO* vo) {
    if (vo->disposed() || !vo->arrived_) return;

    LoadedFile file = std::move(*vo->arrived_);
    vo->arrived_.reset();
    try {
        if (file.error.empty()) accept(file);
    } catch (const std::exception& error) {
        file.error = error.what();
    }
    if (file.error.empty()) return complete(vo, file);

    if (vo->retryTime == 0) return fail(vo, file.error);
    --vo->retryTime;
    read(vo);
}

void BasePool::complete(LoaderVO* vo, LoadedFile& file) {
    const Ref<ResourceVO> record = vo->resourceVO;
    record->bytesLoaded = record->bytesTotal = static_cast<double>(file.data.bytes->size());
    vo->data_ = std::move(file.data);
    vo->loadComplete = true;
    vo->failure_.reset();
    raise(ResourceLoadEvent::LOAD_COMPLETE, ResourceLoadEvent{record});
    checkWaiting();
    if (ResourceConfig::USE_QUEUE) LoadQueue::getInstance()->completeOne(vo);
    completed(vo, file);
}

void BasePool::fail(LoaderVO* vo, const std::string& tryFailed, const std::string& noTry) {
    vo->failure_ = {tryFailed, noTry};
    if (ResourceConfig::USE_QUEUE) LoadQueue::getInstance()->removeOne(vo);
    tellFailure(vo);
}

void BasePool::tellFailure(LoaderVO* vo) {
    if (vo->disposed() || !vo->failure_) return;
    const auto [tryFailed, noTry] = *vo->failure_;
    raise(ResourceErrorEvent::LOAD_ERROR, ResourceErrorEvent{vo->resourceVO, tryFailed, noTry});
}

void BasePool::setData(ResourceVO* record, std::shared_ptr<const std::string> bytes) {
    LoaderVO* vo = getLoaderVOByResourceVO(record);
    if (!vo) vo = createLoaderVO(record);
    vo->started_ = true;
    if (record->type == ResourceType::IMG || record->type == ResourceType::SWF) return decode(vo, std::move(bytes));

    vo->arrived_ = LoadedFile{.data = {.bytes = std::move(bytes), .texture = {}}};
    arrive(vo);
}

// Whoever is called back may load and unload.
void BasePool::checkWaiting() {
    std::erase_if(waiting_, [](const LoadFunVO& one) { return one.completeFun.over(); });
    for (std::size_t i = 0; i < waiting_.size();) {
        const auto complete = [this](const Ref<ResourceVO>& record) { return isComplete(record); };
        if (!std::ranges::all_of(waiting_[i].loadList, complete)) {
            ++i;
            continue;
        }
        const Callback<> call = waiting_[i].completeFun;
        waiting_.erase(waiting_.begin() + static_cast<std::ptrdiff_t>(i));
        call();
        i = 0;
    }
}

bool BasePool::isComplete(const ResourceVO* record) const {
    const LoaderVO* vo = getLoaderVOByResourceVO(record);
    return vo && vo->loadComplete;
}

// What is there

LoaderVO* BasePool::getLoaderVOByResourceVO(const ResourceVO* record) const {
    const auto found = loaders_.find(record);
    return found == loaders_.end() ? nullptr : found->second.get();
}

ResourceData BasePool::getData(const ResourceVO* record) const {
    const LoaderVO* vo = getLoaderVOByResourceVO(record);
    return vo && vo->loadComplete ? vo->data_ : ResourceData{};
}

unsigned BasePool::getBytesLoaded(const ResourceVOList& records) const {
    double sum = 0;
    for (const ResourceVO* record : records) {
        if (!loaders_.contains(record)) throw std::runtime_error(record->toString() + "还没有开始加载。");
        sum += record->bytesLoaded;
    }
    return toUnsigned(sum);
}

unsigned BasePool::getBytesTotal(const ResourceVOList& records) const {
    double sum = 0;
    for (const ResourceVO* record : records) {
        if (!loaders_.contains(record)) throw std::runtime_error(record->toString() + "还没有开始加载。");
        sum += record->bytesTotal > 0 ? record->bytesTotal : record->weight > 0 ? record->weight : kind_.guess;
    }
    return toUnsigned(sum);
}

double BasePool::getProgress(const ResourceVOList& records) const {
    const double total = getBytesTotal(records);
    return total > 0 ? getBytesLoaded(records) / total : 0;
}

std::shared_ptr<const std::string> BasePool::getUncompressByteArray(const ResourceVO* record) {
    LoaderVO* const vo = getLoaderVOByResourceVO(record);
    if (!vo || !vo->loadComplete) return nullptr;
    return vo->data_.bytes = std::make_shared<const std::string>(unpack(*vo->data_.bytes));
}

// The pools of each type

const std::string& TXTsPool::getTxt(const ResourceVO* record) const { return getData(record).text(); }

IMGsPool::IMGsPool() : BasePool({.read = readTexture, .guess = 600000}) {}

BasePool::Reader IMGsPool::reader() const {
    return DEFAULT_LOAD_METHOD == LOAD_METHOD_BINARY ? nullptr : BasePool::reader();
}

Ref<Texture> IMGsPool::getImg(const ResourceVO* record) const {
    const ResourceData data = getData(record);
    if (!data) return nullptr;
    if (!data.texture) throw std::runtime_error("以二进制方式加载的图片不能直接读取");
    return data.texture->picture();
}

BINsPool::BINsPool() : BasePool({.read = readIfTexture}) {}

PAGsPool::PAGsPool() : BasePool({.read = readPackage}) {}

void PAGsPool::completed(LoaderVO*, LoadedFile& file) {
    for (const ResourcePackageVO& entry : file.entries)
        if (ResourceVO* record = ResourceMap::getInstance()->getResourceVO(entry.name))
            ResourcePool::getInstance()->setData(record, entry.data);
}

ResourceData ZIPsPool::getData(const ResourceVO* record) const {
    ResourceData data = BasePool::getData(record);
    if (data) data.zip = std::make_shared<Zip>(*data.bytes);
    return data;
}

// Only whole rows count, and column names are in small letters.
ResourceData CSVsPool::getData(const ResourceVO* record) const {
    ResourceData data = BasePool::getData(record);
    if (!data) return data;

    std::string csv = data.text().substr(0, data.text().rfind('\r') + 1);
    std::transform(
        csv.begin(), csv.begin() + static_cast<std::ptrdiff_t>(std::min(csv.find('\r'), csv.size())), csv.begin(),
        [](char letter) { return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter; });
    const Table table(record->name, csv);
    Value::List rows;
    for (std::size_t i = 0; i < table.size(); ++i) {
        rows.push_back(table.raw(i));
        for (std::size_t column = table.row(i).size(); column < table.columns().size(); ++column)
            rows.back().set(table.columns()[column], "");
    }
    data.rows = std::move(rows);
    return data;
}

SWFsPool::SWFsPool() : BasePool({.guess = 600000}) {}

void SWFsPool::accept(const LoadedFile& file) {
    const pugi::xml_document list = readXml(file.data.text());
    for (const pugi::xml_node entry : list.document_element().children("class"))
        if (const std::string name = entry.attribute("name").value(); !Library::has(name))
            throw DataError("the game has no " + name);
}

Ref<LibraryClip> SWFsPool::getMC(const std::string& linkName) const { return Library::make<LibraryClip>(linkName); }

Ref<Texture> SWFsPool::getBitmapData(const std::string& linkName) const { return Library::make<Texture>(linkName); }

Ref<ProxyDisplayObject> SWFsPool::getProxy(const std::string& linkName, const Ref<Display>& replaceObj,
                                           bool ifFinalReplace) {
    if (const Ref<Display> clip = Library::make<Display>(linkName)) {
        const auto proxy = make<ProxyDisplayObject>(clip);
        if (ifFinalReplace) proxy->clearAndStopRecord();
        return proxy;
    }
    const auto records = ResourceMap::getInstance()->getResourceVOListByRelateObject(linkName, ResourceType::SWF);
    if (records.empty()) throw std::runtime_error("[SWFsPool]没有此关联名(relateList)：" + linkName);

    const auto proxy =
        make<ProxyDisplayObject>(replaceObj ? replaceObj : Library::make<Display>(linkName + REPLAC_TEMPLATE));
    for (const Ref<ResourceVO>& record : records) proxies_.push_back({record, linkName, proxy, ifFinalReplace});
    load(records);
    return proxy;
}

void SWFsPool::completed(LoaderVO* vo, LoadedFile&) {
    const auto isOthers = [vo](const ProxyVO& one) { return one.resourceVO != vo->resourceVO; };
    const auto mine = std::stable_partition(proxies_.begin(), proxies_.end(), isOthers);
    const std::vector<ProxyVO> waiting(mine, proxies_.end());
    proxies_.erase(mine, proxies_.end());
    for (const ProxyVO& one : waiting) {
        const Ref<Display> clip = Library::make<Display>(one.linkName);
        try {
            if (!clip) throw DataError("the game has no " + one.linkName);
            one.proxy->setDisplay(clip, one.ifFinalReplace);
        } catch (...) {
            reportError("SWFsPool", "???资源加载成功了，还是没找到要找的mc???");
        }
    }
}

}   // namespace zenka
