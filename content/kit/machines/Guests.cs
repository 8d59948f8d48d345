using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Those who have a place on the stage, and nothing to fight for.</summary>
public static class Guests
{
    /// <summary>Leaves some things of a room away until they are told to come.</summary>
    /// <returns>What brings them, and what sends them away again.</returns>
    public static (Order Come, Order Leave) Later(this Scenery scenery, string name, params ReadOnlySpan<SceneObject> things)
    {
        var guest = new SceneObject(name).Add<Guest>();
        guest.luggage = new SceneObject("Luggage");
        guest.luggage.Transform.SetParent(guest.Transform, keepWorldPlacement: false);
        foreach (var thing in things) thing.Transform.SetParent(guest.luggage.Transform);
        guest.luggage.SetActive(false);
        var arrival = guest.Object.Add<EnablePingable>();
        arrival.target = guest;
        return (Order.Switch(arrival, true), Order.Switch(arrival, false));
    }

    /// <summary>Takes a thing away for good.</summary>
    public static Order Away(this Scenery scenery, SceneObject thing) =>
        Order.Switch(Remember($"{thing.Name} goes", isOn: true, things: true, thing.Transform), false);

    /// <summary>A thing that hangs on another, and isn't there yet.</summary>
    /// <returns>Brings it.</returns>
    public static Order Comes(this Scenery scenery, SceneObject thing)
    {
        thing.SetActive(false);
        return Order.Switch(Remember($"{thing.Name} comes", isOn: false, things: true, thing.Transform), true);
    }

    /// <summary>Lets parts of a room end for good what they do.</summary>
    public static Order Still(this Scenery scenery, string name, params Component[] parts) =>
        Order.Switch(Remember(name, isOn: true, things: false, parts), false);

    private static Presence Remember(string name, bool isOn, bool things, params Component[] parts)
    {
        var presence = Machine.Part<Presence>(null, name);
        (presence.active, presence.switches) = (isOn, presence.Object.Add<DisableComponentPingable>());
        (presence.switches.components, presence.switches.alsoDisableSceneObject) = (parts, things);
        return presence;
    }

    /// <summary>A figure that only shows itself, in one pose or movement of its animator.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="name">Who it is.</param>
    /// <param name="figure">The figure.</param>
    /// <param name="at">Where it stands.</param>
    /// <param name="degrees">Which way it looks: 180 is towards the viewer.</param>
    /// <param name="state">What it does.</param>
    /// <param name="holds">A switch of the animator that keeps it at it.</param>
    /// <param name="size">How large it is.</param>
    public static SceneObject Extra(this Scenery scenery, string name, Figure figure, Vector3 at, float degrees, string state,
        string holds = "", float size = 1f)
    {
        var extra = figure.Object;
        extra.Name = name;
        extra.Transform.SetPlacement(at, Quaternion.Euler(0f, degrees, 0f));
        extra.Transform.LocalScale = Vector3.One * size;
        var posing = extra.Add<Posing>();
        (posing.animator, posing.state, posing.holds) = (figure.Animator, state, holds);
        return extra;
    }
}
