using Engine;

namespace QuenbyCore.Utility;

/// <summary>A clip that calls a method by name when it starts.</summary>
public sealed class InvokeMethodClip : TimelineClip
{
    public InvokeMethodTarget TargetMethod = new();

    /// <summary>The component whose method the clip calls; set by the track.</summary>
    internal Component? TargetBehaviour { get; set; }

    protected override TimelineBehaviour CreatePlayable(TimelineGraph graph, SceneObject owner) =>
        new InvokeMethodBehaviour(new InvokeMethodTarget { invokable = TargetMethod.invokable, target = TargetBehaviour });
}
