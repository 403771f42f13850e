#include "runtime/module/module.h"

#include <algorithm>
#include <climits>
#include <stdexcept>

namespace zenka {

namespace {

Context* root = nullptr;

Context* homeOfWhatIsMade() {
    Object* const home = Making::home();
    return home ? static_cast<Context*>(home) : root;
}

// "... spell() [with T = zenka::ShopModel]" is what the compiler makes of a class key.
std::string nameOf(const detail::ClassKey& key) {
    const std::string spelled = key.spelled;
    const std::size_t begin = spelled.find("T = ") + 4;
    return spelled.substr(begin, spelled.find_first_of(";]", begin) - begin);
}

}   // namespace

detail::Need::Need(const ClassKey& wanted) : wanted_(wanted), context_(homeOfWhatIsMade()) {
    if (!context_) throw std::logic_error("nobody can give a " + nameOf(wanted) + ": there is no context");

    Making::afterwards(
        [](void* need) {
            const Need& self = *static_cast<Need*>(need);
            // In a circle, what is still being made is filled in when it is first used.
            if (!self.life_ && !self.context_->isMaking(self.wanted_)) self.find();
        },
        this);
}

void detail::Need::find() const {
    if (life_) throw std::logic_error(nameOf(wanted_) + " is gone with its module");

    const auto found = context_->find(wanted_);
    instance_ = found.instance;
    life_ = found.object->life();
}

Actor::Actor()
    : context(homeOfWhatIsMade()), here(context ? context->here : nullptr),
      everywhere(context ? context->everywhere : nullptr) {
    if (!context) throw std::logic_error("models, mediators and commands are made by a context");
}

Object* Actor::home() const { return context; }

AnyMediator::AnyMediator() : anyView(static_cast<Display*>(Making::about())), visit_(anyView ? anyView->visit() : 0) {
    if (!visit_) throw std::logic_error("mediators are made by a context, for a view on stage");
    listen(anyView, Display::REMOVED, &AnyMediator::viewLeft, {.priority = INT_MIN});
}

void AnyMediator::viewLeft() {
    std::erase_if(context->mediators_, [this](const auto& mediator) { return mediator.get() == this; });
    dispose();
}

Context::Context(Display* view, Context* parent, Ref<Object> sharedHere)
    : here(sharedHere ? sharedHere : make<Object>()), everywhere(parent ? parent->everywhere : make<Object>()),
      parent_(parent) {
    if (parent) listen(parent, ENDS, &Context::dispose);
    else root = this;
    serveAlso(view);
}

void Context::serveAlso(Display* otherRoot) {
    Stage* const stage = otherRoot->stage();
    if (!stage) throw std::logic_error("the view of a context has to be on stage");

    roots_.push_back(otherRoot);
    if (!parent_) listen(stage, Stage::MODULE_COMES, &Context::moduleComes);
    listen(stage, Stage::VIEW_COMES, &Context::viewComes);
}

void Context::leave() {
    raise(ENDS);
    // Only its own: another module may have a mediator for the same view.
    for (const auto& mediator : std::exchange(mediators_, {})) mediator->dispose();
    for (std::size_t i = made_.size(); i-- > 0;) made_[i]->dispose();
    if (root == this) root = nullptr;
}

void Context::mapAs(const detail::ClassKey& key, Mapping mapping) {
    Mapping& mapped = mappings_[&key];
    if (mapped.object || mapped.making) throw std::logic_error(nameOf(key) + " is in use and cannot be mapped again");
    mapped = std::move(mapping);
}

bool Context::knows(const detail::ClassKey& key) const {
    return mappings_.contains(&key) || (parent_ && parent_->knows(key));
}

bool Context::isMaking(const detail::ClassKey& key) const {
    const auto found = mappings_.find(&key);
    if (found == mappings_.end()) return parent_ && parent_->isMaking(key);
    return found->second.instead ? isMaking(*found->second.instead) : found->second.making && !found->second.object;
}

Context::Found Context::find(const detail::ClassKey& key) {
    const auto found = mappings_.find(&key);
    if (found == mappings_.end()) {
        if (parent_) return parent_->find(key);
        throw std::logic_error(nameOf(key) + " is not mapped");
    }

    Mapping& mapping = found->second;
    if (mapping.instead) {
        const Found other = find(*mapping.instead);
        return {other.object, mapping.convert(other.instance)};
    }
    if (!mapping.object) {
        if (mapping.making) throw std::logic_error(nameOf(key) + " is still being made; use it after the constructor");
        mapping.making = true;
        try {
            mapping.make(*this, mapping);
        } catch (...) {
            mapping.making = false;
            mapping.object = nullptr;
            throw;
        }
        mapping.making = false;
        made_.push_back(mapping.object);
    }
    return {mapping.object, mapping.instance};
}

bool Context::serves(const Display& view) const {
    return view.visit() &&
           std::ranges::any_of(roots_, [&](const Weak<Display>& top) { return top.get() && view.isWithin(top.get()); });
}

void Context::moduleComes(ModuleEntry& entry) {
    if (serves(entry)) entry.build(*this);
}

void Context::viewComes(Display& view) {
    const auto found = mediations_.find(&typeid(view));
    if (found == mediations_.end()) return;

    // A listener before this one may have taken the view off again, or off and on.
    const bool hasOne = std::ranges::any_of(mediators_, [&](const Ref<AnyMediator>& mediator) {
        return mediator->anyView.get() == &view && mediator->visit_ == view.visit();
    });
    if (hasOne || ending() || !serves(view)) return;

    const Ref<AnyMediator> mediator = found->second(*this, view);
    if (ending()) mediator->dispose();
    if (!mediator->disposed()) mediators_.push_back(mediator);
}

void Context::mediateNow(Display* view) { viewComes(*view); }

}   // namespace zenka
