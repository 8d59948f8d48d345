using System;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The bones that move a vertex, up to four, and the influence of each.</summary>
[Serializable]
[StructLayout(LayoutKind.Sequential)]
public struct BoneWeight
{
    public byte bone0, bone1, bone2, bone3;
    public float weight0, weight1, weight2, weight3;
}
