using System;
using Engine;

/// <summary>Tells a belt how far its wheel has turned, whole turns included.</summary>
public sealed class RotationsToShader : Component
{
    /// <summary>Degrees since the start.</summary>
    public float currentRotation;

    public Material? mat;
    public Transform? objectWithMat;

    /// <summary>Degrees for which the shader's value grows by 1.</summary>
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
