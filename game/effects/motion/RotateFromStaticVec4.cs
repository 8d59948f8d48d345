using Engine;

/// <summary>Rotates an object in time with the music, between its initial rotation and that of another object.</summary>
public sealed class RotateFromStaticVec4 : Component
{
    public Transform? rotateTarget;
    public Vector4 vectorInfluence = new(1f, 0f, 0f, 0f);
    [ReadOnly] public float lerpParam;

    private Quaternion start;

    protected override void OnStart() => start = Transform.LocalRotation;

    protected override void OnFrame()
    {
        if (!rotateTarget.Exists()) return;
        lerpParam = Vector4.Dot(DialogueEventShaderCurve.InstanceVector, vectorInfluence);
        Transform.LocalRotation = Quaternion.SlerpUnclamped(start, rotateTarget.LocalRotation, lerpParam);
    }
}
