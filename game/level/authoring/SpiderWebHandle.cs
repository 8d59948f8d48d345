using System.Collections.Generic;
using Engine;

/// <summary>Marks the bones at which a spider's web can be grabbed.</summary>
public sealed class SpiderWebHandle : Component
{
    public List<Transform> webBones = [];
}
