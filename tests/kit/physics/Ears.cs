using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Records its object's trigger and collision callbacks, "Stay" callbacks only on request.</summary>
public sealed class Ears : Component
{
    private readonly List<string> heard = [];

    public bool HearsStays { get; set; }

    /// <summary>Called within each physics callback except the "Stay" ones. Receives the callback's name and the other collider.</summary>
    public Action<string, Collider>? Act { get; set; }

    public Vector3 Normal { get; private set; }

    /// <summary>Contact points of the last collision.</summary>
    public Vector3[] Points { get; set; } = [];

    /// <summary>Returns the callbacks recorded since the last call, as text.</summary>
    public string Take()
    {
        var all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    protected internal override void OnTriggerEnter(Collider other) => Hear("enter", other);
    protected internal override void OnTriggerExit(Collider other) => Hear("exit", other);
    protected internal override void OnTriggerStay(Collider other) => HearStay(other);
    protected internal override void OnCollisionExit(Collision collision) => Hear("apart", collision.Collider);
    protected internal override void OnCollisionStay(Collision collision) => HearStay(collision.Collider);

    protected internal override void OnCollisionEnter(Collision collision)
    {
        Normal = collision.Contacts[0].Normal;
        Points = [.. collision.Contacts.Select(static contact => contact.Point)];
        Hear("hit", collision.Collider);
    }

    private void Hear(string what, Collider other)
    {
        heard.Add($"{what} {other.Name}");
        Act?.Invoke(what, other);
    }

    private void HearStay(Collider other)
    {
        if (HearsStays) heard.Add($"stay {other.Name}");
    }
}
