using System;

namespace Engine;

/// <summary>The stored properties of a scene object, except its components.</summary>
[Serializable]
internal sealed class ObjectRecord
{
    /// <summary>The number by which other fields in the document refer to this object.</summary>
    public int number;

    /// <summary>The number of the parent, which must come earlier in the document; 0 for none.</summary>
    public int parent;

    public string name = "";
    public string tag = SceneObject.Untagged;
    public int layer;
    public bool active = true;
    public Vector3 position;
    public Quaternion rotation = Quaternion.Identity;
    public Vector3 scale = Vector3.One;
}
