using System;
using Engine;

public partial class CameraController
{
    /// <summary>A camera view that a component has requested.</summary>
    public sealed class QueuedCameraTarget(Component? sender, CameraBehaviour cameraTarget, float priority)
        : IComparable<QueuedCameraTarget>
    {
        public Component? Sender { get; } = sender;
        public CameraBehaviour CameraTarget { get; } = cameraTarget;
        public Priority Priority { get; } = new(priority, 0f);

        public int CompareTo(QueuedCameraTarget? other)
        {
            if (ReferenceEquals(this, other)) return 0;
            return other is null ? -1 : Priority.CompareTo(other.Priority);
        }
    }
}
