using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>
/// Controls the time of day in the square. One night passes during the whole game: after each act, the light changes and the moon moves on.
/// </summary>
internal sealed class PassingNight
{
    /// <summary>Seconds for the transition from one time of day to the next.</summary>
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

    /// <param name="moon">The moon in its first position, low on the right.</param>
    /// <param name="river">The height of the water that reflects the moon.</param>
    public PassingNight(Scenery town, SceneObject moon, float river)
    {
        this.town = town;
        // This component isn't saved, so that the story variables are checked again each time the square is loaded.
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

        // Creates movements that carry the moon along one part of its path, and its reflection on the river with it.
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

    /// <summary>Characters who are asleep in the last hour before sunrise, with the orders that wake them and send them to bed.</summary>
    public List<(Order Wake, Order Sleep)> Sleepers { get; } = [];

    /// <summary>The order that makes the sun rise.</summary>
    public Order Sunrise => Order.To(sunrise);

    /// <summary>Sends the orders each time the square is loaded and the story variables meet the conditions.</summary>
    public void Brings(string name, VariableCondition[] isSo, params Order[] orders) => somebodyComes.Then(town.If(name, isSo, orders));

    /// <summary>Adds a character who comes to the square after an act and stays.</summary>
    public void Brings(string name, VariableCondition[] isSo, (Order Come, Order Leave) guest)
    {
        Brings(name, isSo, guest.Come);
        Sleepers.Add(guest);
    }

    /// <summary>
    /// Adds a change of the time of day. It plays once, when the hero first enters the square after an act. Meanwhile, the camera shows the
    /// whole town.
    /// </summary>
    private void Hour(string name, Palette from, Palette to, Moving[] pulls, params VariableCondition[] isSo)
    {
        Order[] orders = [.. town.Hour(name, from, to, Passes), .. Array.ConvertAll(pulls, static pull => pull.Open),
            Order.Switch(wholeStage, true), Order.Switch(wholeStage, false).After(Passes + 0.4f)];
        somebodyComes.Then(town.If($"{name} falls", isSo, Order.To(Once(name, orders))).After(0.2f));
    }

    /// <summary>Returns a palette for another time of day: three tints from bright to dark, and the tint of the sky.</summary>
    private static Palette Light(Color light, Color middle, Color shade, Color sky) =>
        Palette.Dusk with { LightWash = light, MiddleWash = middle, ShadeWash = shade, SkyWash = sky };

    private static PingableRelay Once(string name, Order[] orders)
    {
        var once = Machine.Part<PingableRelay>(null, name);
        new Signal(once.targets).Then(orders).Then(Order.Switch(once, false).After(0.1f));
        return once;
    }

    /// <summary>Adds the moon's reflection on the river: strips of light that follow the moon's position.</summary>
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
            sway.way = new Vector3(0.16f, 0f, 0f);
            sway.seconds = 3.1f;
            sway.phase = i * 0.23f;
        }

        return holder;
    }
}
