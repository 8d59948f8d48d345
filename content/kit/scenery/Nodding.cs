using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Lowers an object briefly at certain events of the music.</summary>
public sealed class Nodding : Component
{
    public DialogueEvent moment = DialogueEvent.Filament;
    public float depth = 0.14f;

    /// <summary>Seconds until the object is at rest again.</summary>
    public float seconds = 0.9f;

    private Vector3 place;
    private float since = float.PositiveInfinity;

    public void Nod() => since = 0f;

    protected override void OnCreated() => place = Transform.LocalPosition;
    protected override void OnStart() => DialogueManager.Instance.AddSubscriber(Nod, moment);
    protected override void OnDestroyed() => DialogueManager.RemoveSubscriber(Nod, moment);

    // Otherwise, an object that is disabled while it nods would stay lowered.
    protected override void OnDisabled() => Transform.LocalPosition = place;

    protected override void OnFrame()
    {
        if (since > seconds) return;
        since += Time.Delta;
        var way = Math.Min(since / seconds, 1f);
        Transform.LocalPosition = place + Vector3.Down * (depth * MathF.Sin(MathF.Sqrt(way) * MathF.PI) * (1f - way * 0.4f));
    }
}
