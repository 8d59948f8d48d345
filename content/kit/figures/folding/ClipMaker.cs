using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Records animation clips from a puppet: poses it frame by frame, simulates its loose parts, and removes unnecessary keys.
/// </summary>
internal sealed class ClipMaker(Puppet puppet, params LooseBones[] loose)
{
    /// <summary>
    /// Frames per second of the simulation, of looped clips, and of clips that play once. Clips that play once need more frames than loops,
    /// because a sword swings through half a circle in a fifteenth of a second.
    /// </summary>
    private const int SwingRate = 120, LoopRate = 30, OnceRate = 60;

    /// <param name="length">Length in seconds.</param>
    /// <param name="travel">Returns the position of the figure at a time in seconds; null if the figure stays in place.</param>
    /// <param name="pose">Function that poses the puppet for a time in seconds, relative to the moving figure. Before each call, the puppet
    /// returns to its rest pose.</param>
    /// <param name="carried">Additional velocity that only affects how the figure's loose parts swing.</param>
    public AnimationClip Film(string name, float length, bool loops, Func<float, Vector3>? travel, Action<float> pose,
        Vector3 carried = default)
    {
        var frames = Math.Max((int)MathF.Round(length * (loops ? LoopRate : OnceRate)), 1);
        var turns = new Quaternion[puppet.Count][];
        var offsets = new Vector3[puppet.Count][];
        for (var i = 0; i < puppet.Count; i++) (turns[i], offsets[i]) = (new Quaternion[frames + 1], new Vector3[frames + 1]);
        Run(length, loops, frames, Pose, time => (travel?.Invoke(time) ?? default) + carried * time, Shoot);

        var clip = new AnimationClip(name, length, loops);
        for (var i = 0; i < puppet.Count; i++)
        {
            if (loops) (turns[i][^1], offsets[i][^1]) = (turns[i][0], offsets[i][0]);
            var track = new TransformTrack
            {
                path = puppet.PathOf(i), blend = KeyBlend.Linear, rotations = Turns(turns[i], length),
                positions = Offsets(offsets[i], length, puppet.RestOffset(i))
            };
            if (track.rotations.Length + track.positions.Length > 0) clip.tracks.Add(track);
        }

        if (travel is not null)
        {
            var way = new VectorKey[frames + 1];
            for (var i = 0; i <= frames; i++) way[i] = new VectorKey(length * i / frames, travel(length * i / frames));
            clip.root.positions = way;
        }

        return clip;

        void Pose(float time)
        {
            puppet.Relax();
            pose(time);
        }

        void Shoot(int frame)
        {
            for (var i = 0; i < puppet.Count; i++) (offsets[i][frame], turns[i][frame]) = puppet.Local(i);
        }
    }

    /// <summary>Moves the puppet through the whole clip and simulates its loose parts.</summary>
    /// <param name="length">Length in seconds.</param>
    /// <param name="frames">Number of frames after the first one.</param>
    /// <param name="pose">Poses the puppet for a time in seconds.</param>
    /// <param name="travel">Returns the position of the figure at a time in seconds.</param>
    /// <param name="shoot">Records the current pose as the frame with the given number.</param>
    private void Run(float length, bool loops, int frames, Action<float> pose, Func<float, Vector3> travel, Action<int> shoot)
    {
        // A loop is simulated for a few rounds before it is recorded, until its loose parts end where they started.
        var rounds = loops && loose.Length > 0 ? (int)MathF.Ceiling(3f / length) + 1 : 0;
        var stepsPerFrame = SwingRate / (loops ? LoopRate : OnceRate);
        var steps = frames * stepsPerFrame;
        var seconds = length / steps;
        var away = default(Vector3);
        pose(0f);
        foreach (var bones in loose) bones.Begin(away);
        if (!loops)
            for (var i = 0; i < 120 && loose.Length > 0; i++)
                foreach (var bones in loose) bones.Step(away, 1f / 120f, 0f);

        for (var round = 0; round <= rounds; round++)
        {
            for (var step = 0; step <= steps; step++)
            {
                if (loose.Length == 0 && step % stepsPerFrame != 0) continue;
                var time = step * seconds;
                pose(time);
                var at = away + travel(time);
                if (step > 0)
                    foreach (var bones in loose) bones.Step(at, seconds, loops ? 2f * time / length : 2f * time);
                if (round < rounds || step % stepsPerFrame != 0) continue;
                foreach (var bones in loose) bones.Show();
                shoot(step / stepsPerFrame);
            }

            away += travel(length);
        }
    }

    private static RotationKey[] Turns(Quaternion[] values, float length)
    {
        var kept = Keep(values.Length, (from, to, at) =>
            Quaternion.Angle(Quaternion.Slerp(values[from], values[to], (float)(at - from) / (to - from)), values[at]) < 0.35f);
        if (kept.Count == 2 && Quaternion.Angle(values[0], values[^1]) < 0.05f)
        {
            if (Quaternion.Angle(values[0], Quaternion.Identity) < 0.05f) return [];
            kept.RemoveAt(1);
        }

        return [.. kept.ConvertAll(i => new RotationKey(length * i / (values.Length - 1), values[i]))];
    }

    private static VectorKey[] Offsets(Vector3[] values, float length, Vector3 rest)
    {
        var kept = Keep(values.Length, (from, to, at) =>
            (Vector3.Lerp(values[from], values[to], (float)(at - from) / (to - from)) - values[at]).Length < 0.0015f);
        if (kept.Count == 2 && (values[0] - values[^1]).Length < 0.0005f)
        {
            if ((values[0] - rest).Length < 0.0005f) return [];
            kept.RemoveAt(1);
        }

        return [.. kept.ConvertAll(i => new VectorKey(length * i / (values.Length - 1), values[i]))];
    }

    /// <summary>
    /// Returns the frames that must be saved as keys. All other frames can be calculated by linear interpolation between these keys.
    /// </summary>
    private static List<int> Keep(int count, Func<int, int, int, bool> liesBetween)
    {
        var kept = new List<int> { 0 };
        for (var end = 2; end < count; end++)
        {
            for (var at = kept[^1] + 1; at < end; at++)
            {
                if (liesBetween(kept[^1], end, at)) continue;
                kept.Add(end - 1);
                break;
            }
        }

        if (count > 1) kept.Add(count - 1);
        return kept;
    }
}
