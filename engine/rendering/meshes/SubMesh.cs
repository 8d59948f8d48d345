using System;

namespace Engine;

/// <summary>The part of a mesh's indices that one material draws.</summary>
[Serializable]
public struct SubMesh(int start, int count)
{
    public int start = start;
    public int count = count;
}
