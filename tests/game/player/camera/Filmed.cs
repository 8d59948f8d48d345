using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Tests.Player;

/// <summary>A hero on an empty floor and the camera that follows him.</summary>
internal sealed class Filmed
{
    public const float Run = 4.2f;
    private static readonly Vector3 Offset = Quaternion.Euler(36f, 0f, 0f) * Vector3.Back * 42f;

    public Filmed()
    {
        Hero = new SceneObject("Hero") { Tag = PlayerManager.PLAYER_TAG }.Add<Walker>();
        Eye = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        (Eye.Orthographic, Eye.OrthographicSize) = (true, 5f);
        Eye.Transform.SetPlacement(Offset, Quaternion.Euler(36f, 0f, 0f));
        new SceneObject("AudioListenerTarget").Transform.SetParent(Eye.Transform, keepWorldPlacement: false);
        Controller = Eye.Object.Add<CameraController>();
        var usual = Controller.defaultBehaviour;
        usual.target.targetOffset = Offset;
        (usual.moveSmoothTime, usual.moveSpeed, usual.zoomSmoothTime) = (0.3f, 10f, 0.45f);
    }

    public Walker Hero { get; }
    public Camera Eye { get; }
    public CameraController Controller { get; }

    /// <summary>The point on the floor in the centre of the camera's view.</summary>
    public Vector3 Middle => Eye.Transform.Position - Offset;

    /// <summary>Creates a camera target at a position, with the duration of the transition in seconds.</summary>
    public static CameraBehaviour View(Vector3 place, float seconds = 1f) => new()
    {
        target = new CameraTarget { targets = [new SceneObject("Place") { Transform = { Position = place } }.Transform] },
        moveDuration = seconds,
        zoomDuration = seconds,
    };

    /// <summary>Moves with a constant velocity.</summary>
    internal sealed class Walker : Component
    {
        public Vector3 velocity;

        protected override void OnFrame() => Transform.Position += velocity * Time.Delta;
    }

    /// <summary>Counts its pings.</summary>
    internal sealed class Listener : PingableStateBehaviour
    {
        public int Heard { get; private set; }

        public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => Heard++;
        public override void SetState(QuenbyCore.State.IReader reader) => throw new NotSupportedException();
        public override void GetState(QuenbyCore.State.IWriter writer) => throw new NotSupportedException();
    }
}
