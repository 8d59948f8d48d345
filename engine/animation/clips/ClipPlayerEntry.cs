using System;

namespace Engine;

/// <summary>A clip of a <see cref="ClipPlayer"/> with its own speed and playback time.</summary>
[Serializable]
public sealed class ClipPlayerEntry
{
    public AnimationClip clip = null!;

    /// <summary>Speed factor; a negative value plays the clip backwards.</summary>
    public float speed = 1f;

    /// <summary>Playback time in seconds.</summary>
    public float time;

    private PoseRig? rig;
    private Pose? pose;
    private BoundClip? bound;

    public float Length => clip.Baked.Length;

    internal void Show(Transform root)
    {
        if (rig is null)
        {
            var plan = new PosePlan();
            bound = plan.Bind(clip);
            pose = new Pose(plan);
            rig = new PoseRig(plan, root);
        }

        pose!.Clear();
        pose.Add(bound!, time / Length, 1f);
        rig.Show([(pose, 1f)]);
    }
}
