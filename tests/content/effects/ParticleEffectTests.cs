using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves an image of all effects of the built game in "pictures", to be judged by eye.</summary>
public sealed class ParticleEffectTests
{
    [Fact]
    public void Particle_bursts_end_by_themselves()
    {
        var window = new ShutteredWindow(new SdlWindow("Effects", new Vector2Int(1280, 720)));
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        WholeGame.Open(game, "shared");
        var bundle = WholeGame.Open(game, "effects");

        string[] names = ["Effects/Strike", "Effects/Sparks", "Effects/Dust", "Effects/Scraps", "Effects/Drops", "Effects/Sparkle",
            "Orbs/Health", "Orbs/Experience", "Effects/Cracks"];
        var effects = game.Build(() =>
        {
            var stage = new Scenery(Palette.Meadow);
            stage.Floor("Stage", new Vector3(-9f, -1f, -5f), new Vector3(9f, 0f, 9f), stage.Palette.Ground);
            stage.Eye(new Vector3(0f, 0.5f, 0f), 2.6f);
            stage.Finish();
            return Array.ConvertAll(names, name =>
            {
                var effect = bundle.Get<SceneObject>(name)!.Copy();
                var index = Array.IndexOf(names, name);
                effect.Transform.Position = new Vector3((index % 5 - 2) * 1.7f,
                    name is "Effects/Cracks" or "Orbs/Health" or "Orbs/Experience" ? 0f : 0.4f, index < 5 ? 1.2f : -1.3f);
                return effect;
            });
        });

        game.StepFrames(8);
        Picture.OfScreen().Save("effects-kit");
        foreach (var effect in effects)
            if (effect.Get<ParticleSystem>() is { } burst) Assert.True(burst.ParticleCount > 0, $"{effect.Name} shows nothing.");
        window.IsShut = true;
        game.Step(2.0);
        foreach (var effect in effects)
            if (effect.Get<ParticleSystem>() is { } burst) Assert.False(burst.IsAlive(), $"{effect.Name} does not end.");
        Assert.Empty(game.Log);
    }
}
