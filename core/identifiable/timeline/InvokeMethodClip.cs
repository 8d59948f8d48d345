using Engine;

namespace QuenbyCore.Utility;

/// <summary>Calls a method by its invokable name when it starts.</summary>
public sealed class InvokeMethodClip : TimelineClip
{
    public InvokeMethodTarget TargetMethod = new();

    /// <summary>What the track is bound to in the graph that is being built.</summary>
    internal Component? TargetBehaviour { get; set; }

    protected override TimelineBehaviour CreatePlayable(TimelineGraph graph, SceneObject owner) =>
        new InvokeMethodBehaviour(new InvokeMethodTarget { invokable = TargetMethod.invokable, target = TargetBehaviour });
}
