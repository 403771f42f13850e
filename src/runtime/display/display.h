// The display tree: every display object holds its children, in drawing order, the last on top.
// What reaches the stage is told so, and told again when it leaves; modules give it mediators in between.
// Setters only store and mark. The stage works out what has changed when it is drawn, and needs no GPU for that.
#pragma once

#include "runtime/base/object.h"
#include "runtime/display/geometry.h"

namespace zenka {

class Clock;
class Drawing;
class ModuleEntry;
class Pen;
class Stage;
class Texture;

using Colour = std::uint32_t;   // 0xrrggbb
constexpr Colour WHITE = 0xffffff;

// What an object hands down to its children.
struct Look {
    float alpha = 1;
    Colour tint = WHITE;
    bool grey = false;
    std::uint32_t colour = 0xffffffff;   // alpha and tint as the GPU takes them: see Drawing::Corner

    void add(float alpha, Colour tint, bool grey);
};

class Display : public Object {
public:
    static constexpr EventName<> ADDED{"addedToStage"};         // its mediators are there already
    static constexpr EventName<> REMOVED{"removedFromStage"};   // its mediators still hear it

    Display();

    // Its place in its parent. The pivot is the point of its own space that lies there and that it turns about.
    float x() const { return x_; }
    float y() const { return y_; }
    float scaleX() const { return scaleX_; }   // negative ones mirror
    float scaleY() const { return scaleY_; }
    float rotation() const { return rotation_; }   // in radians, clockwise
    float pivotX() const { return pivotX_; }
    float pivotY() const { return pivotY_; }
    void setX(float x) { set(x_, x); }
    void setY(float y) { set(y_, y); }
    void setScaleX(float scale) { set(scaleX_, scale); }
    void setScaleY(float scale) { set(scaleY_, scale); }
    void setRotation(float radians) { set(rotation_, radians); }
    void setPivotX(float x) { set(pivotX_, x); }
    void setPivotY(float y) { set(pivotY_, y); }
    void moveTo(float x, float y) { setX(x), setY(y); }
    void setScale(float scale) { setScaleX(scale), setScaleY(scale); }
    void setPivot(float x, float y) { setPivotX(x), setPivotY(y); }

    // The size of all that it holds, unseen things too, as its parent sees it. Setting it sets the scale.
    // These and visible() may be overridden; drawing and touches go by the object's own state.
    virtual float width() const { return bounds().width; }
    virtual float height() const { return bounds().height; }
    virtual void setWidth(float width);
    virtual void setHeight(float height);

    // These hold for all that is in it.
    virtual bool visible() const { return visible_; }
    bool touchable() const { return touchable_; }
    float alpha() const { return alpha_; }
    Colour tint() const { return tint_; }
    bool grey() const { return grey_; }
    void setVisible(bool visible);
    void setTouchable(bool touchable) { touchable_ = touchable; }
    void setAlpha(float alpha);                       // at 0 it still takes touches
    void setTint(Colour tint) { set(tint_, tint); }   // multiplies; with grey it colours fully
    void setGrey(bool grey);
    void setClip(const Rect& own);   // nothing outside is drawn or touched
    void clearClip();

    // What can be seen of all that lies below it, as long as it is fully there itself. What stands still is drawn once,
    // as one picture; what is hidden isn't drawn at all. All of it lives on, and is right when it is seen again.
    enum class Below : char { LIVES, STANDS_STILL, IS_HIDDEN };
    void setBelow(Below below);

    // Draws all that is in it as one picture, as it looks now, until it is flattened again or melted. On stage, the
    // picture is as sharp as the window.
    void flatten();
    void melt();
    Ref<Texture> picture();   // all that is in it, drawn into a texture of the size of its bounds

    Rect bounds() const;                       // in its parent's space
    Rect bounds(const Display* space) const;   // in any other object's; none: the stage's pixels
    Point pointIn(const Display* space, Point own) const;
    Point fromWindow(Point pixel) const;   // in its own space, however the window is scaled
    Point toWindow(Point own) const;
    Display* under(Point own);   // whom a touch there would meet

    // Adds a child on top and returns it. A child of another parent is taken off there first;
    // a child that is here already only changes its place.
    template <class T> T* addChild(const Ref<T>& child) { return addChildAt(child, children_.size()); }
    template <class T> T* addChild(T* child) { return addChildAt(Ref<T>(child), children_.size()); }
    template <class T> T* addChildAt(const Ref<T>& child, std::size_t index) {
        insert(child.get(), index);
        return child.get();
    }
    void removeChild(Display* child);
    void removeFromParent() {
        if (parent_) parent_->removeChild(this);
    }
    void removeChildren();

    const std::vector<Ref<Display>>& children() const { return children_; }
    Display* child(std::string_view name) const;
    std::size_t indexOf(const Display* child) const;
    Display* parent() const { return parent_; }
    Stage* stage() const { return stage_; }                                      // none while it is not on one
    unsigned visit() const { return place_ == Place::ON_STAGE ? visits_ : 0; }   // 0 while it is off stage
    bool isWithin(const Display* top) const;                                     // below it, or the same

    void dispose() final;   // with all its children

protected:
    ~Display() override;

    // What an object draws itself, below its children, in its own space. It must draw the same number of quads
    // from the same pages until it says that this has changed.
    virtual void paint(Pen&) const {}
    virtual Rect area() const { return {}; }
    virtual bool holds(Point own) const { return area().contains(own); }

    void changed() {
        if (!changed_ && stage_) listChanged();
    }                    // it looks different
    void rearranged();   // it draws other quads, or from other pages
    template <class T> void set(T& field, T value) {
        if (field == value) return;
        field = value;
        changed();
    }

private:
    friend class Drawing;
    friend class Stage;

    enum class Place : char { OFF_STAGE, ON_STAGE, LEAVING };   // leaving: it knows, its children may not yet

    void leave() final;
    Object* above() const final { return parent_; }
    virtual ModuleEntry* moduleEntry() { return nullptr; }
    virtual Stage* asStage() { return nullptr; }

    void insert(Display* child, std::size_t index);
    void reach(Stage& stage);
    void leaveStage();

    Matrix matrix() const {
        float sine = 0, cosine = 1;
        if (rotation_ != 0) sine = std::sin(rotation_), cosine = std::cos(rotation_);
        const float a = cosine * scaleX_, b = sine * scaleX_, c = -sine * scaleY_, d = cosine * scaleY_;
        return {a, b, c, d, x_ - a * pivotX_ - c * pivotY_, y_ - b * pivotX_ - d * pivotY_};
    }
    Matrix matrixTo(const Display* space) const;
    void addTo(Extent& extent, const Matrix& matrix) const;
    Rect boundsThrough(const Matrix& matrix) const;
    Ref<Texture> drawn();
    void draw(Pen& pen);
    void drawHere(Pen& pen);
    void drawCut(Pen& pen);
    void drawAll(Pen& pen);
    void listChanged();
    Display* cover();

    // Drawing reads these of every object that moves, so they lie together.
    Display* parent_ = nullptr;
    Stage* stage_ = nullptr;
    std::vector<Ref<Display>> children_;
    Place place_ = Place::OFF_STAGE;
    bool changed_ = false;   // in the stage's list already
    bool visible_ = true, touchable_ = true, grey_ = false;
    Below below_ = Below::LIVES;
    float x_ = 0, y_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0, pivotX_ = 0, pivotY_ = 0, alpha_ = 1;
    Colour tint_ = WHITE;
    unsigned drawing_ = 0, firstQuad_ = 0;   // where it was drawn, and in which arrangement
    std::unique_ptr<Rect> clip_;
    Ref<Texture> flat_;
    Matrix world_;   // the last two are kept for the children
    Look look_;

    unsigned visits_ = 0;   // how often it has reached a stage

public:
    std::string name;
};

// The top of a tree, and the only display object without a parent that is on stage. It has a time of its own.
class Stage : public Display {
public:
    // Raised on the stage, in this order, before the object itself hears ADDED.
    static constexpr EventName<ModuleEntry&> MODULE_COMES{"moduleComes"};
    static constexpr EventName<Display&> VIEW_COMES{"viewComes"};
    static constexpr EventName<> RESIZE{"resize"};   // the window has another size

    explicit Stage(int pixelWidth = 960, int pixelHeight = 640);

    const int pixelWidth, pixelHeight;
    const Ref<Clock> clock;

    // While somebody has stopped it, its clips, tweens, delayed calls, frame event and touches stand still together, and
    // its last picture stays. It goes on once all of them have let it, or have ended.
    void stop(Object* who) { goOn(who), stoppers_.add(who); }
    void goOn(Object* who) { stoppers_.remove(who); }
    bool running() const { return !stoppers_.any(); }

    // The window that the stage is shown in; at first it has the stage's own size. Texts and flattened pictures
    // are drawn for its pixels.
    void setWindow(int width, int height);

    // How it looks now. This costs as much as has changed since it was last asked.
    const Drawing& draw();
    const Drawing& drawing() const { return *drawing_; }   // how it looked then
    const Drawing& shown() { return running() ? draw() : drawing(); }

protected:
    ~Stage() override;

private:
    friend class Display;
    Stage* asStage() final { return this; }
    Ref<Texture> pictureBelow(const Display& cover, const Look& look);

    Holders stoppers_;
    const std::unique_ptr<Drawing> drawing_;
    Matrix window_;                       // from the stage into the window
    std::vector<Display*> changedOnes_;   // looked at only while nothing has been rearranged
    bool rearranged_ = true;
    unsigned letters_ = 0;   // which generation of their pages it was drawn from
    Ref<Texture> still_;     // what stands still, and below whom
    Weak<Display> stillBelow_;
};

}   // namespace zenka
