using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class SquareRehearsal
{
    [Fact]
    public void The_mill_opens_and_the_town_hall_waits_for_its_act()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && !PlayerManager.CanWalk, "he bows before the curtain");
        player.Until(static () => PlayerManager.CanWalk, "the curtain is open");

        Cross(player);
        player.Go(-0.14f, 3.6f);
        player.Use();
        player.Wait(4.0);
        Assert.False(SceneManager.IsUnderWay);
        player.Go(8.2f, 3.4f);
        player.Use();
        player.Until(static () => SceneManager.Scene == SceneIdentifier.W01_L01, "he is on his way into the meadow");
    }

    [Theory]
    [InlineData(Variable.SpiderQueenDefeated, -0.14f, 3.6f, SceneIdentifier.W02_L01)]
    [InlineData(Variable.PlagueDefeated, 0f, -4.3f, SceneIdentifier.W03_L01)]
    public void Each_act_opens_the_way_into_the_next(Variable over, float x, float z, SceneIdentifier next)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        VariableManager.Set(over, 1);
        if (z > 0f) Cross(player);
        player.Go(x, z);
        player.Use();
        player.Until(() => SceneManager.Scene == next, $"he is on his way to {next}");
    }

    [Fact]
    public void After_the_last_stage_the_lanterns_lead_to_the_last_picture_and_he_bows()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        VariableManager.Set(Variable.PlagueDefeated, 1);
        VariableManager.Set(Variable.PhoneDefeatState, 1);
        player.Enter(SceneEntryPoint.W00_L00_E04);
        Assert.False(PlayerManager.CanWalk);
        player.Until(static () => PlayerManager.CanWalk && Rehearsal.Hero.y > -0.1f, "the star has brought him up");
        Assert.False(Shines("Light 2"));
        player.Go(-2.6f, -2.4f);
        player.Go(-4.2f, -1.6f);
        player.Until(static () => Shines("Light 2"), "the next lantern goes on ahead of him");
        player.Go(-4.2f, 2.4f);
        player.Go(7f, 2.4f);
        player.Wait(2.5);
        player.Use();
        player.Until(static () => CollectibleManager.HasCollectible(CollectibleType.Babby), "he has the last picture");
        player.Go(3.6f, 2.4f);
        player.Go(3.6f, -1.6f);
        player.Go(0f, -4.9f);
        player.Wait(4.0);
        player.Use();
        player.Until(static () => VariableManager.Get(Variable.PhoneDefeatState) == 3, "the call is over");
        player.Wait(2.0);
        Assert.False(PlayerManager.CanWalk);
        player.Until(static () => PlayerManager.CanWalk, "it is morning", atMost: 60.0);
        Assert.True(Shines("Dragon on the quay"));
    }

    /// <summary>It is there, not only prepared.</summary>
    private static bool Shines(string name) => SceneObject.Find(name) is { ActiveInHierarchy: true };

    private static void Cross(Rehearsal player)
    {
        player.Go(3.6f, -1.6f);
        player.Go(3.6f, 2.4f);
    }
}
