/*
 * Writes a walking character into a bundle, loads it again and lets two copies walk beside one
 * built directly. All three take the same steps of game time, so the copy with the same pace must
 * match the original exactly.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class BundledCharacterTests
{
    [Fact]
    public void Character_loaded_from_a_bundle_walks_like_the_original()
    {
        using var game = new SteppedGame();
        var builder = new ContentBuilder();
        builder.Bundle("characters").AddTemplate("Characters/Walker", () => PaperWalker.Build().Object);
        builder.Write(game.Host.DataFolder);
        // Must follow Write, which puts the files into the folder that is opened here.
        PackagedData.Initialize(game.Host.DataFolder);
        var template = Open(game, "AssetBundles/characters").Get<SceneObject>("walker")!;

        // Copies share their clips, but each has its own position in them.
        PaperWalker[] walkers = [PaperWalker.Build(), template.Copy().Get<PaperWalker>()!, template.Copy().Get<PaperWalker>()!];
        for (var i = 0; i < walkers.Length; i++) walkers[i].Animator.SetFloat(PaperWalker.Pace, i == 2 ? 2f : 1f);
        game.Step(4);
        Assert.True(walkers[0].Transform.Position.z > 4f);
        // Equals allows no tolerance: equal input must give identical floats.
        Assert.True(walkers[0].Transform.Position.Equals(walkers[1].Transform.Position));
        Assert.True(walkers[2].Transform.Position.z > 10f);
        Assert.Equal(walkers[0].Steps, walkers[1].Steps);
        var leg = walkers[1].Transform.Find("Hips/LeftLeg")!;
        Assert.True(walkers[0].Transform.Find("Hips/LeftLeg")!.LocalRotation.Equals(leg.LocalRotation));
        // Rules out that the legs match merely because neither moved.
        Assert.NotEqual(Quaternion.Identity, leg.LocalRotation);
        Assert.Empty(game.Log);
    }

    private static Bundle Open(SteppedGame game, string path)
    {
        var opening = PackagedData.OpenBundle(path);
        // Opening completes while the game runs, so a frame must pass before the result is taken.
        game.StepFrames(1);
        return opening.GetAwaiter().GetResult()!;
    }
}
