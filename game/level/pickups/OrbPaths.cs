using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Assigns the paths among its children in turn to the orbs that use them.</summary>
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
