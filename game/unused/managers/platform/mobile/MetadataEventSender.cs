using System;
using Engine;
using QuenbyCore.Persistence;
using Version = QuenbyCore.Versioning.Version;

/// <summary>Calls different receivers in a scene depending on the build's metadata.</summary>
public sealed class MetadataEventSender : Component
{
    /// <summary>The entries that the build's metadata must contain.</summary>
    public Metadata data = new();

    public EvaluationTime evaluationTime = EvaluationTime.OnStart;
    public WiredCalls onTrue = new();
    public WiredCalls onFalse = new();

    [Flags]
    public enum EvaluationTime
    {
        OnCreation = 1,
        OnStart = 2,
    }

    public void Evaluate() => (data.IsSubSetOf(Version.Metadata) ? onTrue : onFalse).Invoke();

    protected override void OnCreated()
    {
        if ((evaluationTime & EvaluationTime.OnCreation) != 0) Evaluate();
    }

    protected override void OnStart()
    {
        if ((evaluationTime & EvaluationTime.OnStart) != 0) Evaluate();
    }
}
