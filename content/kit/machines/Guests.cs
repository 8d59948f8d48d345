using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds objects and characters that appear or disappear during a scene and don't take part in fights.</summary>
public static class Guests
{
    /// <summary>Hides objects of a room until an order makes them appear.</summary>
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

    /// <summary>Creates an order that hides an object permanently.</summary>
    public static Order Away(this Scenery scenery, SceneObject thing) =>
        Order.Switch(Remember($"{thing.Name} goes", isOn: true, things: true, thing.Transform), false);

    /// <summary>Hides an object that is part of another object, until an order shows it.</summary>
    public static Order Comes(this Scenery scenery, SceneObject thing)
    {
        thing.SetActive(false);
        return Order.Switch(Remember($"{thing.Name} comes", isOn: false, things: true, thing.Transform), true);
    }

    /// <summary>Creates an order that disables components permanently.</summary>
    public static Order Still(this Scenery scenery, string name, params Component[] parts) =>
        Order.Switch(Remember(name, isOn: true, things: false, parts), false);

    private static Presence Remember(string name, bool isOn, bool things, params Component[] parts)
    {
        var presence = Machine.Part<Presence>(null, name);
        (presence.active, presence.switches) = (isOn, presence.Object.Add<DisableComponentPingable>());
        (presence.switches.components, presence.switches.alsoDisableSceneObject) = (parts, things);
        return presence;
    }

    /// <summary>Adds a figure that only plays one state of its animator.</summary>
    /// <param name="degrees">Direction in degrees in which the figure looks; 180 is towards the camera.</param>
    /// <param name="state">Name of the animator state.</param>
    /// <param name="holds">Name of an animator parameter that must be true to stay in the state; empty if there is none.</param>
    /// <param name="size">Scale of the figure.</param>
    public static SceneObject Extra(this Scenery scenery, string name, Figure figure, Vector3 at, float degrees, string state,
        string holds = "", float size = 1f)
    {
        var extra = figure.Object;
        extra.Name = name;
        extra.Transform.SetPlacement(at, Quaternion.Euler(0f, degrees, 0f));
        extra.Transform.LocalScale = Vector3.One * size;
        var posing = extra.Add<Posing>();
        posing.animator = figure.Animator;
        posing.state = state;
        posing.holds = holds;
        return extra;
    }
}
