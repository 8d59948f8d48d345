/*
 * Puts the mesh at the index selGridInt into a mesh filter, when SetMesh is called or the
 * component is edited.
 */
using Engine;

/// <summary>Shows one of several meshes.</summary>
public sealed class ChangeMeshFromArray : Component
{
    public MeshFilter? meshFilter;
    public Mesh?[] meshes = [];
    public int selGridInt;

    public void SetMesh()
    {
        if (!meshFilter.Exists()) this.Error("No MeshFilter assigned.");
        else if (!meshes[selGridInt].Exists()) this.Error("No mesh assigned at [{0}] in mesh array.", selGridInt);
        else meshFilter.SharedMesh = meshes[selGridInt];
    }

    protected override void OnEdited()
    {
        // An unassigned filter or empty array is skipped quietly here, without SetMesh's error or
        // an invalid index.
        if (meshFilter.Exists() && meshes.Length > 0) SetMesh();
    }
}
