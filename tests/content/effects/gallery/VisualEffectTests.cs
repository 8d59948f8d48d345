using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves images of every effect on its own stand in "pictures", to be judged by eye.</summary>
public sealed class VisualEffectTests
{
    [Fact]
    public void Objects_that_move_by_themselves_are_visible() => Hall.Show("motion", Palette.Meadow, MotionHall.Furnish);

    [Fact]
    public void Trails_of_blades_and_feet_are_visible() => Hall.Show("trails", Palette.Meadow, TrailHall.Furnish);

    [Fact]
    public void Colour_and_glow_effects_are_visible() => Hall.Show("light", Palette.Clockwork, LightHall.Furnish);

    [Fact]
    public void Dust_and_gas_are_visible() => Hall.Show("dust", Palette.Meadow, DustHall.Furnish);

    [Fact]
    public void Prototypes_of_gates_and_lifts_are_visible() => Hall.Show("mockups", Palette.Meadow, MockupHall.Furnish);

    [Fact]
    public void Objects_that_react_to_a_sound_visibly_move() => Hall.Show("faces", Palette.Meadow, FaceHall.Furnish);
}
