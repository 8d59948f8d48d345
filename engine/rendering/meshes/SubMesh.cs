using System;

namespace Engine;

/// <summary>The part of a mesh's indices that is drawn with one material.</summary>
[Serializable]
public struct SubMesh(int start, int count)
{
    public int start = start;
    public int count = count;
}
