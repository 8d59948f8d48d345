using System.Collections.Generic;
using Engine;

/// <summary>Where a spider's web can be taken hold of.</summary>
public sealed class SpiderWebHandle : Component
{
    public List<Transform> webBones = [];
}
