using System.Collections;
using System.Collections.Generic;

public partial class CameraController
{
    /// <summary>
    /// All camera targets by priority: the queued ones, the weighted ones combined into a single target, and the default target.
    /// </summary>
    public sealed class PrioritizedTargetsList(CameraBehaviour defaultBehaviour) : IReadOnlyList<ICameraTarget>
    {
        public OrderedList<QueuedCameraTarget> Queue { get; } = [];
        public CombinedCameraTarget CombinedTarget { get; } = new();
        public CameraBehaviour DefaultBehaviour { get; } = defaultBehaviour;
        public int Count => Queue.Count + 2;

        public ICameraTarget this[int index] =>
            index < Queue.Count ? Queue[index].CameraTarget.CameraTarget : index == Queue.Count
                ? CombinedTarget : DefaultBehaviour.CameraTarget;

        public IEnumerator<ICameraTarget> GetEnumerator()
        {
            for (var i = 0; i < Count; i++) yield return this[i];
        }

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }
}
