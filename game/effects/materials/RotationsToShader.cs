using System;
using Engine;

/// <summary>Tells the shader of a belt how far its wheel has rotated in total, including full rotations.</summary>
public sealed class RotationsToShader : Component
{
    /// <summary>Total rotation since the start in degrees.</summary>
    public float currentRotation;

    public Material? mat;
    public Transform? objectWithMat;

    /// <summary>Rotation in degrees that increases the shader value by 1.</summary>
    public float shaderSpeed = 720f;

    private float lastYaw;

    protected override void OnStart()
    {
        lastYaw = Transform.EulerAngles.y;
        if (objectWithMat.Exists()) mat = objectWithMat.Get<Renderer>()?.Material ?? mat;
    }

    protected override void OnFrame()
    {
        var yaw = Transform.EulerAngles.y;
        currentRotation += MathF.IEEERemainder(yaw - lastYaw, 360f);
        lastYaw = yaw;
        mat?.SetFloat("_Rotations", currentRotation / shaderSpeed);
    }
}
