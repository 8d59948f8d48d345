using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Provides the paths that orbs follow. The paths are child objects, and are assigned to the orbs in the order of
/// <see cref="pathSequenceMode"/>.
/// </summary>
public sealed class OrbPaths : Component
{
    public SequenceMode pathSequenceMode;

    private readonly List<BezierLine> paths = [];
    private Sequence<BezierLine>? pathSequence;

    public BezierLine? GetPath() => pathSequence?.Get(pathSequenceMode);

    protected override void OnCreated()
    {
        GetAllInChildren(paths, includeInactive: true);
        pathSequence = new Sequence<BezierLine>(paths);
    }
}
