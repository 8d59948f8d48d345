using Engine;

public sealed class CameraController : Component;
