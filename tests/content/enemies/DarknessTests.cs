using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class DarknessTests
{
    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 5)]
    public void It_takes_a_heart_from_whoever_stands_free(bool isSheltered, int hearts)
    {
        using var arena = new Arena();
        var place = PlayerManager.Position;
        var umbrella = new SceneObject("Umbrella") { Transform = { Position = place + new Vector3(isSheltered ? 0f : 3f, 0f, 1.2f) } };
        var spawner = Place(arena, umbrella.Transform);
        spawner.ActivateDarkness(true);
        arena.Game.Step(4.5);
        Assert.Equal(hearts, PlayerManager.Health!.Health);
        // One wave for each time that it is switched on; it's back in the pool.
        Assert.False(spawner.active);
        Assert.Empty(Arena.All<Darkness>());
    }

    [Fact]
    public void Several_waves_at_once_hurt_once()
    {
        using var arena = new Arena();
        for (short i = 7; i < 10; i++) Place(arena, null, i).ActivateDarkness(true);
        arena.Game.Step(2.0);
        Assert.Equal(3, Arena.All<Darkness>().Count);
        arena.Game.Step(3.0);
        Assert.Equal(4, PlayerManager.Health!.Health);
    }

    [Fact]
    public void Waves_under_way_fade_when_told_and_are_forgotten()
    {
        using var arena = new Arena();
        var spawner = Place(arena, null);
        (spawner.setup.amount, spawner.setup.deactivateAfterSpawns) = (4, -1);
        spawner.ActivateDarkness(true);
        var empty = SavedState.Of(spawner).Bytes.Length;
        arena.Game.Step(1.8);
        Assert.Equal(3, Arena.All<Darkness>().Count);
        spawner.AppearPinged(null, new PingParameter { parameterType = PingParameterType.Reset });
        spawner.active = false;
        arena.Game.Step(0.5);
        Assert.Empty(Arena.All<Darkness>());
        spawner.active = true;
        Assert.Equal(empty, SavedState.Of(spawner).Bytes.Length);
    }

    [Fact]
    public void A_wave_goes_on_where_it_was_saved()
    {
        using var arena = new Arena();
        var spawner = Place(arena, null);
        spawner.setup.deactivateAfterSpawns = -1;
        spawner.ActivateDarkness(true);
        arena.Game.Step(1.5);
        var saved = SavedState.Of(spawner);
        var at = Assert.Single(Arena.All<Darkness>()).Transform.Position.z;
        arena.Game.Step(0.5);
        saved.LoadInto(spawner);
        Assert.Equal(at, Assert.Single(Arena.All<Darkness>()).Transform.Position.z, 0.01f);
        arena.Game.Step(0.5);
        Assert.True(Arena.All<Darkness>()[0].Transform.Position.z < at - 1.5f);
    }

    /// <summary>Twelve metres of way in three seconds, the hero in the middle.</summary>
    private static DarknessSpawner Place(Arena arena, Transform? shelter, short number = 7)
    {
        var place = PlayerManager.Position with { y = 0.9f };
        var spawner = new Scenery(Palette.Hollow).DarkWave("Dark", place + Vector3.Forward * 6f, place + Vector3.Back * 6f, 12f,
            shelter is null ? [] : [shelter]);
        (spawner.Identifier, spawner.darknessTemplate) = (number, arena.Template<Darkness>("Darkness"));
        arena.Game.StepFrames(2);
        return spawner;
    }
}
