using System;
using Engine;
using QuenbyCore.Identifiable;
using static Vimbrel.Content.MenuParts;

namespace Vimbrel.Content.Menu;

/// <summary>
/// Short animations behind the stage when the player continues, starts a new game or quits. They play while the screen fades out, so they
/// cause no delay.
/// </summary>
internal sealed class SmallScenes
{
    /// <summary>Seconds until the screen is black.</summary>
    public const float Seconds = 0.75f;

    private readonly WhoWaits waiting;
    private readonly SceneObject lid, cord;
    private readonly SceneObject[] curtain;
    private readonly float gap;

    /// <param name="waiting">The component that shows either the waiting knight or only his scarf.</param>
    /// <param name="lid">The lid of the shoe box.</param>
    /// <param name="half">Half the width of the curtain.</param>
    /// <param name="gap">Half the width of the gap between both halves of the curtain.</param>
    public SmallScenes(Scenery stage, WhoWaits waiting, SceneObject lid, float half, float gap)
    {
        this.waiting = waiting;
        this.lid = lid;
        this.gap = gap;
        curtain = [stage.ClosedCurtain(-1f, half, gap), stage.ClosedCurtain(1f, half, gap)];
        cord = stage.Cord(new Vector3(0.88f, 2.2f, 0.94f));
    }

    public void Answer(SaveLoaderMenuComponent continues, NewGameMenuComponent begins, MenuComponent exits)
    {
        var clearAtFirst = begins.sceneLoader.Object.FadesToBlack(Seconds);
        clearAtFirst.fadeOutInterpolation = QuenbyCore.Utility.Interpolation.QuarticEaseIn;
        continues.fadeSettings = begins.sceneLoader.fadeSettings = clearAtFirst;

        var goes = new Signal(continues.onButtonClickBehaviours);
        Play(goes, WaitingKnight.Goes);
        // Seen from this low angle, a figure that walks away hardly moves on the screen, so it is mainly scaled down.
        var away = Backstage.Pulled("Goes away", waiting.knight.Transform, new Vector3(0.5f, 0.75f, 0.3f));
        away.size = Vector3.One * 0.45f;
        Move(goes, away, 0.45f, 0.3f);
        foreach (var side in curtain)
        {
            var opens = Backstage.Pulled($"{side.Name} opens", side.Transform, default);
            opens.size = new Vector3(0.3f, 1f, 1f);
            Move(goes, opens, 0.5f, 0.24f);
        }

        var newGame = new Signal(begins.sceneLoader.onLoad);
        var slips = Backstage.Pulled("Slips in", waiting.scarf.Transform, new Vector3(-0.05f, 0.05f, 0f));
        slips.size = new Vector3(0.7f, 0.01f, 1f);
        Move(newGame, slips, 0.22f, 0.1f);
        var shuts = Backstage.Pulled("Lid shuts", lid.Transform, default);
        shuts.turn = new Vector3(0f, 0f, -BackstageThings.LidAjar);
        Move(newGame, shuts, 0.08f, 0.32f);
        PutOutLamps(newGame);

        var leaves = new Signal(exits.onButtonClickBehaviours);
        Play(leaves, WaitingKnight.Hangs);
        Move(leaves, Backstage.Pulled("Cord sinks", cord.Transform, Vector3.Down * 0.5f), 0.3f, 0.26f);
        foreach (var side in curtain)
        {
            var towards = MathF.Sign(-side.Transform.LocalPosition.x);
            Move(leaves, Backstage.Pulled($"{side.Name} closes", side.Transform, Vector3.Right * (towards * (gap + 0.05f))), 0.3f, 0.26f);
        }
    }

    private void Play(Signal when, string state)
    {
        var knight = waiting.knight.Get<ControlledAnimator>() ?? waiting.knight.Add<ControlledAnimator>();
        var plays = new SceneObject(state).Add<AnimatorStatePingable>();
        plays.controlledAnimator = knight;
        plays.state = state;
        plays.crossFadeDuration = 0.01f;
        when.Then(Order.To(plays));
    }

    /// <summary>Darkens the screen in three steps, until only the shoe box is lit.</summary>
    private void PutOutLamps(Signal when)
    {
        const int lamps = 3;
        var layer = (RectTransform)new SceneObject("Lamps go out", typeof(RectTransform)).Transform;
        layer.Object.Add<Canvas>().Order = CanvasOrder.Menu - 1;
        for (var i = 0; i < lamps; i++)
        {
            var dark = Area(layer, $"Dark {i + 1}").At(0.5f, 0.5f, 3600f, 3600f, new Vector2(-300f, -440f));
            dark.Picture("Menu/Spot").Color = Color.White.WithAlpha(0.62f);
            Move(when, dark.Fade(0.05f, 0.05f), 0.06f + i * 0.15f);
        }
    }

    private static void Move(Signal when, PulledAway thing, float seconds, float after) =>
        Move(when, thing.Tween(seconds, seconds, thing), after);

    private static void Move(Signal when, TInterpolator tween, float after)
    {
        var starts = tween.Object.Add<TInterpolatorPingable>();
        starts.interpolator = tween;
        when.Then(Order.Play(starts, PlayDirection.Forward).After(after));
    }
}
