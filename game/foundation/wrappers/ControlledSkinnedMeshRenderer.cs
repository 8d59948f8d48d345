/*
 * Caches the blend shape names of the object's skinned renderer and packs its weights into a
 * compact state. FindShapes runs on creation, and again when BlendNames meets a different
 * renderer; it also sizes the flag buffer that GetState fills and SetState reads into. Reading
 * therefore relies on the same number and order of shapes as writing.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sets and saves a mesh's blend shape weights.</summary>
public sealed class ControlledSkinnedMeshRenderer : ErrorLessStateBehaviour
{
    private SkinnedRenderer? skinnedMeshRenderer;
    private Mesh? sharedMesh;
    private string[]? blendNames;
    private bool[] weightCompressBuffer = [];

    /// <summary>Names of the blend shapes, in the order of their weights.</summary>
    public string[] BlendNames
    {
        get
        {
            if (blendNames is null || !ReferenceEquals(skinnedMeshRenderer, Get<SkinnedRenderer>())) FindShapes();
            return blendNames!;
        }
    }

    public float GetBlendShapeWeight(int index) => skinnedMeshRenderer.OrNull()?.GetBlendShapeWeight(index) ?? 0f;
    public void SetBlendShapeWeight(int index, float value) => skinnedMeshRenderer.OrNull()?.SetBlendShapeWeight(index, value);

    // Each weight is saved as two Booleans: whether it is exactly 0 or 1, and whether it differs from 0. Other weights follow as floats.
    public override void SetState(IReader reader)
    {
        if (!reader.Read(weightCompressBuffer)) return;
        // The float is read before the setter checks for a renderer, so the reader advances
        // correctly even if there is none.
        for (var i = 0; i < weightCompressBuffer.Length / 2; i++)
            SetBlendShapeWeight(i, !weightCompressBuffer[2 * i] ? reader.ReadSingle() : weightCompressBuffer[2 * i + 1] ? 1f : 0f);
    }

    public override void GetState(IWriter writer)
    {
        for (var i = 0; i < weightCompressBuffer.Length / 2; i++)
        {
            var weight = GetBlendShapeWeight(i);
            // Weights 0, 1 and 0.3 give the pairs true/false, true/true and false/true, followed
            // by the single float 0.3.
            weightCompressBuffer[2 * i] = weight is 0f or 1f;
            weightCompressBuffer[2 * i + 1] = weight != 0f;
        }

        writer.Write(weightCompressBuffer);
        for (var i = 0; i < weightCompressBuffer.Length / 2; i++)
            if (!weightCompressBuffer[2 * i]) writer.Write(GetBlendShapeWeight(i));
    }

    protected override void OnCreated() => FindShapes();

    private void FindShapes()
    {
        skinnedMeshRenderer = Get<SkinnedRenderer>();
        sharedMesh = skinnedMeshRenderer?.SharedMesh;
        // Without a renderer or mesh, the names and the buffer are empty, so no weights are saved.
        blendNames = new string[sharedMesh?.BlendShapeCount ?? 0];
        for (var i = 0; i < blendNames.Length; i++) blendNames[i] = sharedMesh!.GetBlendShape(i).Name;
        weightCompressBuffer = new bool[2 * blendNames.Length];
    }
}
