/*
 * A car controller that holds a model and otherwise stays still: entering and leaving succeed at
 * once, and speed and lights remain at nothing.
 */
#pragma once

#include "Data/Player/Car.h"
#include "Game/Interfaces/World/ICarController.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// A car that only stands there.
struct TestCar final : engine::Component, ICarController
{
    // Null until Bind is called or a test sets it.
    ModelPtr<Car> model;
    Object& object() const override { return Component::object(); }
    ModelPtr<Car> Model() const override { return model; }
    void Bind(Car& car) override { model = &car; }
    bool Enter() override { return true; }
    bool Exit() override { return true; }
    float CurrentAcceleration() const override { return 0; }
    Vec3 CurrentVelocity() const override { return {}; }
    bool LightsState() const override { return false; }
    void SetLightsState(bool) override {}
    void describe(engine::Description& d) { Component::describe(d); }
};

} // namespace nightlatch
