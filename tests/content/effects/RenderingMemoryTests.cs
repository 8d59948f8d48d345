using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Drawing a scene with all weather and light effects must not allocate memory.</summary>
public sealed class RenderingMemoryTests
{
    [Fact]
    public void Rendering_a_rainy_night_scene_allocates_no_memory()
    {
        var window = new ShutteredWindow(new SdlWindow("Steady", new Vector2Int(160, 90))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () =>
        {
            var room = new Scenery(Palette.Hollow);
            room.Floor("Ground", new Vector3(-12f, -1f, -6f), new Vector3(12f, 0f, 7f), room.Palette.Ground);
            room.Grass(new Vector3(-10f, 0f, -4f), new Vector3(10f, 0f, 5f), 200);
            for (var x = -10f; x <= 10f; x += 2f) room.Fir(new Vector3(x, 0f, 4f), 1.2f);
            var hero = Cast.Hero();
            room.Eye(hero, 5f, default);
            room.Night(hero);
            room.Downpour(new Vector3(-12f, 0f, -6f), new Vector3(12f, 0f, 7f));
            for (var x = -9f; x <= 9f; x += 3f) room.NightLantern($"Lantern {x}", new Vector3(x, 0f, 2f));
            room.Wind("Wind", new Vector3(4f, 0f, 0f), new Vector3(3f, 2f, 5f));
            room.Finish();
            Numbering.Number();
            VariableManager.Set(Variable.W03_RainState, 2);
            return room;
        });
        game.Step(3.0);
        window.IsShut = false;
        game.StepFrames(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.StepFrames(5);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Empty(game.Log);
    }
}
