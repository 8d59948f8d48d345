using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves images of every effect on its own stand in "pictures", to be judged by eye.</summary>
public sealed class GalleryTests
{
    [Fact]
    public void What_moves_by_itself() => Hall.Show("motion", Palette.Meadow, MotionHall.Furnish);

    [Fact]
    public void Trails_of_blades_and_feet() => Hall.Show("trails", Palette.Meadow, TrailHall.Furnish);

    [Fact]
    public void What_changes_its_colour_or_glow() => Hall.Show("light", Palette.Clockwork, LightHall.Furnish);

    [Fact]
    public void Paper_dust_and_gas_in_the_air() => Hall.Show("dust", Palette.Meadow, DustHall.Furnish);

    [Fact]
    public void Prototypes_of_early_levels() => Hall.Show("mockups", Palette.Meadow, MockupHall.Furnish);

    [Fact]
    public void What_moves_to_a_sound() => Hall.Show("faces", Palette.Meadow, FaceHall.Furnish);
}
