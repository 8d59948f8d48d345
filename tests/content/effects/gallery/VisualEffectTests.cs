/*
 * Renders six groups of effects, one per test. Each test passes `Hall.Show` a sheet name, a
 * palette and the method that furnishes the stands, so a new effect is added in a `Furnish` method
 * and not here. No test asserts anything about the images itself.
 */
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves images of every effect on its own stand in "pictures", to be judged by eye.</summary>
public sealed class VisualEffectTests
{
    [Fact]
    public void Objects_animated_by_movement_effects_are_visible() => Hall.Show("motion", Palette.Meadow, MotionHall.Furnish);

    [Fact]
    public void Sword_and_dodge_trails_are_visible() => Hall.Show("trails", Palette.Meadow, TrailHall.Furnish);

    [Fact]
    public void Colour_and_glow_effects_are_visible() => Hall.Show("light", Palette.Clockwork, LightHall.Furnish);

    [Fact]
    public void Dust_and_gas_are_visible() => Hall.Show("dust", Palette.Meadow, DustHall.Furnish);

    [Fact]
    public void Prototype_gates_and_lifts_are_visible() => Hall.Show("mockups", Palette.Meadow, MockupHall.Furnish);

    [Fact]
    public void Objects_that_react_to_sound_move_visibly() => Hall.Show("faces", Palette.Meadow, FaceHall.Furnish);
}
