using Engine;

/// <summary>Moves a blend shape to the music. Its weight is a mixture of the four values that music and speech control.</summary>
public sealed class BlendShapeFromStaticVec4 : Component
{
    public float min;
    public float max = 100f;
    public int blendIndex;
    public Vector4 vectorInfluence = new(1f, 0f, 0f, 0f);
    [ReadOnly] public float lerpParam;

    private SkinnedRenderer? shown;

    protected override void OnStart() => shown = Get<SkinnedRenderer>();

    protected override void OnFrame()
    {
        if (!shown.Exists()) return;
        lerpParam = Vector4.Dot(DialogueEventShaderCurve.InstanceVector, vectorInfluence);
        shown.SetBlendShapeWeight(blendIndex, min + lerpParam * (max - min));
    }
}
