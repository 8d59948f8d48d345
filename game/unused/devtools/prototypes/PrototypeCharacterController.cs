/*
 * Turns the stick input into a direction relative to the camera, then into the hero's own space,
 * where its angle drives the rotation and its forward part the animator's speed.
 */
using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// The first prototype of the hero. Rotates towards the player's input relative to the camera, and is moved only by its animator.
/// </summary>
public sealed class PrototypeCharacterController : Component
{
    private const float DampTime = 0.1f;

    public float stationaryTurnSpeed = 180f;
    public float movingTurnSpeed = 360f;

    private Transform? cam;
    private Animator? animator;

    protected override void OnStart()
    {
        cam = Camera.Main?.Transform;
        animator = Get<Animator>();
    }

    protected override void OnPhysicsStep()
    {
        if (!cam.Exists()) return;
        var stick = InputManager.PrimaryVelocity;
        // Normalizing after the height is dropped keeps forward input at full strength when the
        // camera looks down.
        var move = cam.Forward.x0z().Normalized * stick.z + cam.Right * stick.x;
        // Limits diagonals, such as 1.41 for (1, 1), but leaves a slight tilt of the stick slow.
        if (move.SqrLength > 1f) move = move.Normalized;
        var local = Quaternion.Inverse(Transform.Rotation) * move;
        // In radians: 0 is ahead, about 1.57 right. Without input it is 0, so the hero doesn't
        // turn.
        var turn = MathF.Atan2(local.x, local.z);
        // With the defaults, a local.z of 0.5 gives 270; input to the side or behind gives 180.
        var turnSpeed = stationaryTurnSpeed + (movingTurnSpeed - stationaryTurnSpeed) * Math.Clamp(local.z, 0f, 1f);
        Transform.Rotation *= Quaternion.AngleAxis(turn * turnSpeed * Time.Delta, Vector3.Up);
        if (!animator.Exists()) return;
        animator.SetFloat(NameHash.Of("Speed"), local.z, DampTime, Time.Delta);
        animator.SetFloat(NameHash.Of("Direction"), turn, DampTime, Time.Delta);
    }
}
