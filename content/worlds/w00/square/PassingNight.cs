using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>
/// One night passes over the town while the play is played. The moon is its clock: it hangs on a string, and with each act that is
/// over somebody behind the sky pulls it on.
/// </summary>
internal sealed class PassingNight
{
    /// <summary>Seconds in which an hour passes.</summary>
    private const float Passes = 5f;

    private static readonly Palette Night = Light(new(0.86f, 0.88f, 1.08f), new(0.54f, 0.54f, 0.84f), new(0.26f, 0.26f, 0.58f),
        new(0.26f, 0.40f, 0.92f));
    private static readonly Palette SmallHours = Light(new(0.82f, 0.92f, 0.98f), new(0.56f, 0.66f, 0.78f), new(0.32f, 0.38f, 0.56f),
        new(0.36f, 0.62f, 0.92f));
    private static readonly Palette Grey = Light(new(0.62f, 0.76f, 0.84f), new(0.44f, 0.54f, 0.66f), new(0.30f, 0.36f, 0.50f),
        new(0.72f, 1.3f, 1.3f));
    private static readonly Palette Morning = Light(new(1.24f, 1.14f, 0.98f), new(0.98f, 0.90f, 0.86f), new(0.64f, 0.58f, 0.70f),
        new(1.02f, 1.34f, 1.62f));

    private readonly Scenery town;
    private readonly Signal somebodyComes;
    private readonly CameraBehaviourPingable wholeStage;
    private readonly PingableRelay sunrise;

    /// <param name="town">The square.</param>
    /// <param name="moon">The moon of the first evening, low on the right.</param>
    /// <param name="river">The height of the water, on which it shines.</param>
    public PassingNight(Scenery town, SceneObject moon, float river)
    {
        this.town = town;
        // Not saved: so each load asks the story anew.
        var opens = Machine.Part<PingSelf>(null, "The square opens");
        (opens.enableType, opens.Identifier) = (PingSelf.EnableType.OnEveryLoad, (short)QuenbyCore.Identifiable.Identifier.Ignore);
        somebodyComes = new Signal(opens.pingThis);
        wholeStage = Machine.Part<CameraBehaviourPingable>(null, "Whole stage");
        (wholeStage.priority, wholeStage.cameraTarget) = (20f, Looks.At(wholeStage.Transform, new Vector3(0f, 0f, 5.2f), 7.25f, 1.4f));

        var shine = Moonshine(moon.Transform.Position.x, river);
        Hour("Night", Palette.Dusk, Night, Pull("middle", new Vector3(-8.2f, 0.7f, 0f)), Variable.SpiderQueenDefeated.IsNot(0),
            Variable.PlagueDefeated.Is(0));
        Hour("Small hours", Night, SmallHours, Pull("left", new Vector3(-10.2f, -1f, 0f)), Variable.PlagueDefeated.IsNot(0),
            Variable.PhoneDefeatState.Is(0));
        Hour("Grey hour", SmallHours, Grey, Pull("away", new Vector3(0f, 9f, 0f)), Variable.PhoneDefeatState.IsNot(0),
            Variable.PhoneDefeatState.IsNot(CurtainCall.Over));
        sunrise = Once("Sunrise", town.Hour("Sunrise", Grey, Morning, 0.1f));

        // Each pull carries the moon a part of its way, and its light on the river along.
        Moving[] Pull(string name, Vector3 way)
        {
            var over = new SceneObject($"Moon goes {name}") { Transform = { Position = moon.Transform.Position } };
            over.Transform.SetParent(moon.Transform.Parent);
            moon.Transform.SetParent(over.Transform);
            var below = new SceneObject($"Moonshine goes {name}") { Transform = { Position = shine.Transform.Position } };
            below.Transform.SetParent(shine.Transform.Parent);
            shine.Transform.SetParent(below.Transform);
            var gone = way.x == 0f ? Vector3.Down : new Vector3(way.x, 0f, 0f);
            return [new Moving(over, way, there: Passes), new Moving(below, gone, there: Passes)];
        }
    }

    /// <summary>Those who are in bed when the hour before sunrise comes, and what wakes them.</summary>
    public List<(Order Wake, Order Sleep)> Sleepers { get; } = [];

    /// <summary>The sun is up; for good.</summary>
    public Order Sunrise => Order.To(sunrise);

    /// <summary>Does something whenever the square opens and the story has come so far.</summary>
    public void Brings(string name, VariableCondition[] isSo, params Order[] orders) => somebodyComes.Then(town.If(name, isSo, orders));

    /// <summary>Somebody comes with an act that is over, to stay.</summary>
    public void Brings(string name, VariableCondition[] isSo, (Order Come, Order Leave) guest)
    {
        Brings(name, isSo, guest.Come);
        Sleepers.Add(guest);
    }

    /// <summary>The first time that somebody comes in after an act, he sees the whole town, and an hour pass over it.</summary>
    private void Hour(string name, Palette from, Palette to, Moving[] pulls, params VariableCondition[] isSo)
    {
        Order[] orders = [.. town.Hour(name, from, to, Passes), .. Array.ConvertAll(pulls, static pull => pull.Open),
            Order.Switch(wholeStage, true), Order.Switch(wholeStage, false).After(Passes + 0.4f)];
        somebodyComes.Then(town.If($"{name} falls", isSo, Order.To(Once(name, orders))).After(0.2f));
    }

    /// <summary>The town in another light: three washes from bright to dark, and that of the sky.</summary>
    private static Palette Light(Color light, Color middle, Color shade, Color sky) =>
        Palette.Dusk with { LightWash = light, MiddleWash = middle, ShadeWash = shade, SkyWash = sky };

    private static PingableRelay Once(string name, Order[] orders)
    {
        var once = Machine.Part<PingableRelay>(null, name);
        new Signal(once.targets).Then(orders).Then(Order.Switch(once, false).After(0.1f));
        return once;
    }

    /// <summary>Strips of light on the river, which lead to the moon wherever it is.</summary>
    private SceneObject Moonshine(float x, float river)
    {
        var holder = new SceneObject("Moonshine") { Transform = { Position = new Vector3(x, river + 0.06f, 0.2f) } };
        for (var i = 0; i < 7; i++)
        {
            var wide = 0.5f + 0.22f * (i % 3);
            var card = new Card { Fineness = 1f }.Shine(new Color(0.96f, 0.86f, 0.62f))
                .Side(new(-wide, 0f, -0.035f), new(-wide * 0.8f, 0f, 0.035f), new(wide * 0.8f, 0f, 0.035f), new(wide, 0f, -0.035f));
            var strip = town.Place($"Strip {i}", card, new Vector3(0.1f * MathF.Sin(i * 2.1f), 0f, (i - 3f) * 0.3f), 0f, holder.Transform);
            var sway = strip.Add<Swaying>();
            (sway.way, sway.seconds, sway.phase) = (new Vector3(0.16f, 0f, 0f), 3.1f, i * 0.23f);
        }

        return holder;
    }
}
