// Vectors of the plane, angles in radians: the steps of bullets and monsters, and the places of road points.
#pragma once

#include "runtime/base/number.h"
#include "runtime/display/geometry.h"

#include <algorithm>
#include <cmath>

namespace zenka::battle {

// What both kinds of vector have.
template <class V> class Vector {
public:
    double x = 0, y = 0;

    constexpr Vector(double x = 0, double y = 0) : x(x), y(y) {}

    double length() const { return std::sqrt(lengthSQ()); }
    double lengthSQ() const { return x * x + y * y; }
    void setLength(double length) { setPolar(length, direction()); }   // a zero vector goes right
    bool isZero() const { return x == 0 && y == 0; }
    bool isNormalized() const { return length() == 1; }

    V& zero() { return put(0, 0); }
    V& reverse() { return put(-x, -y); }
    V& truncate(double most) {
        setLength(std::min(most, length()));
        return self();
    }

    double dotProd(const V& other) const { return x * other.x + y * other.y; }
    V perp() const { return V(-y, x); }
    int sign(const V& other) const { return perp().dotProd(other) < 0 ? -1 : 1; }   // on which side the other one is
    double dist(const V& other) const { return std::sqrt(distSQ(other)); }
    double distSQ(const V& other) const { return other.subtract(self()).lengthSQ(); }
    V add(const V& other) const { return V(x + other.x, y + other.y); }
    V subtract(const V& other) const { return V(x - other.x, y - other.y); }
    V multiply(double factor) const { return V(x * factor, y * factor); }
    V divide(double divisor) const { return V(x / divisor, y / divisor); }
    bool equals(const V& other) const { return x == other.x && y == other.y; }
    Point toPoint() const { return {static_cast<float>(x), static_cast<float>(y)}; }

protected:
    double direction() const { return std::atan2(y, x); }
    void setPolar(double length, double angle) { put(std::cos(angle) * length, std::sin(angle) * length); }
    V& put(double newX, double newY) {
        x = newX, y = newY;
        return self();
    }
    static double between(V a, V b) {
        if (!a.isNormalized()) a.normalize();
        if (!b.isNormalized()) b.normalize();
        return std::acos(a.dotProd(b));
    }

private:
    V& self() { return static_cast<V&>(*this); }
    const V& self() const { return static_cast<const V&>(*this); }
};

class Vector2D : public Vector<Vector2D> {
public:
    using Vector::Vector;

    double angle() const { return direction(); }
    void setAngle(double angle) { setPolar(length(), angle); }
    static double angleBetween(const Vector2D& a, const Vector2D& b) { return between(a, b); }
    double crossProd(const Vector2D& other) const { return x * other.y - y * other.x; }
    std::string toString() const { return "[Vector2D (x:" + numberText(x) + ", y:" + numberText(y) + ")]"; }
    Vector2D& normalize() {
        const double length = this->length();
        return length == 0 ? put(1, 0) : put(x / length, y / length);
    }
};

class GU_Vector2D : public Vector<GU_Vector2D> {
public:
    using Vector::Vector;
    static GU_Vector2D creatByLenAndDegree(double length, double degrees) {
        constexpr double DEGREE = 3.14159265358979323846 / 180;
        return {length * std::cos(degrees * DEGREE), length * std::sin(degrees * DEGREE)};
    }

    double angel() const { return direction(); }
    void setAngel(double angle) { setPolar(length(), angle); }
    static double angelBetween(const GU_Vector2D& a, const GU_Vector2D& b) { return between(a, b); }
    std::string toString() const { return "[2D向量(x:" + numberText(x) + ",y:" + numberText(y) + ")]"; }
    GU_Vector2D& normalize() {   // one without a length stays as it is
        const double length = this->length();
        return length > 0 ? put(x / length, y / length) : *this;
    }
};

}   // namespace zenka::battle
