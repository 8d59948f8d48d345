namespace Engine;

/// <summary>A surface that stopped or deflected a character controller during a move.</summary>
/// <param name="Hit">The collider that was hit, with the point and the surface normal.</param>
/// <param name="Direction">The unit direction of the move.</param>
public readonly record struct ControllerHit(CharacterController Controller, RayHit Hit, Vector3 Direction);
