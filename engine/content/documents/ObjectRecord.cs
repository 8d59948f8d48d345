using System;

namespace Engine;

/// <summary>A scene object as it stands in a document, without its components.</summary>
[Serializable]
internal sealed class ObjectRecord
{
    /// <summary>By which fields of the same document refer to it.</summary>
    public int number;

    /// <summary>The parent's number, which stands before it; 0 for none.</summary>
    public int parent;

    public string name = "";
    public string tag = SceneObject.Untagged;
    public int layer;
    public bool active = true;
    public Vector3 position;
    public Quaternion rotation = Quaternion.Identity;
    public Vector3 scale = Vector3.One;
}
