using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>The chimney as somebody plays it who knows the way.</summary>
public sealed class ChimneyRehearsal
{
    [Fact]
    public void What_comes_over_flies_back_until_it_strikes_six()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L06");
        var play = new Rehearsal(game);
        play.Until(static () => PlayerManager.HasInstance && PlayerManager.PlayerExists && PlayerManager.IsIdle, "the hero at the entrance");
        play.Wait(1.0);
        // Whoever plays here has a heart that never breaks.
        play.AfterFrame = static () => PlayerManager.Health!.Health = 5;

        var stoker = SceneObject.Find("Stoker")!.Transform;
        var bombs = new List<GenericBombProjectile>();
        var frame = 0;
        play.Until(() =>
        {
            if (VariableManager.Get(Variable.PlagueDefeated) == 1) return true;
            frame++;
            bombs.Clear();
            SceneObject.FindAll(bombs);
            var coal = bombs.Find(static bomb => bomb.Object.ActiveInHierarchy && bomb.Transform.Position.y < 0.2f);
            Vector3? target = stoker.Position.y < 0.2f ? stoker.Position : coal is null ? null : coal.Transform.Position;
            if (target is not { } goal)
            {
                // What is on its way comes down where he stood.
                Walk(play, new Vector3(9.5f, 0f, bombs.Exists(static bomb => bomb.Object.ActiveInHierarchy) ? 3.4f : 5.5f));
                play.Button(DeviceControl.Action3, false);
                return false;
            }

            // He strikes from where it flies to the one who threw it.
            var way = ((stoker.Position.y < 0.2f ? goal - Rehearsal.Hero : stoker.Position - goal) with { y = 0f }).Normalized;
            var stand = goal - way * 1f;
            var isThere = (stand - Rehearsal.Hero with { y = 0f }).Length < 0.35f;
            if (isThere) play.Steer(way * 0.3f);
            else Walk(play, stand);
            play.Button(DeviceControl.Action3, isThere && frame % 30 is > 8 and < 13);
            return false;
        }, "six o'clock", 400.0);

        play.Button(DeviceControl.Action3, false);
        play.Steer(default);
        play.Wait(13.0);
        play.Go(16f, 3f);
        play.Go(18.3f, 3f);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    private static void Walk(Rehearsal play, Vector3 goal)
    {
        var way = (goal - Rehearsal.Hero) with { y = 0f };
        play.Steer(way.Length < 0.2f ? default : way.Normalized * System.Math.Clamp(way.Length, 0.4f, 1f));
    }
}
