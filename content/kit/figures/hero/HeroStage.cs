using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Records the hero's animation clips from poses.</summary>
internal sealed class HeroStage(HeroRig rig)
{
    /// <summary>Seconds by which the camera's target is ahead of the moving hero.</summary>
    private const float Foresight = 0.19f;

    private readonly ClipMaker film = new(rig.Puppet, rig.Loose);

    /// <summary>Records a clip from key poses. It can loop if the last pose is the same as the first.</summary>
    public AnimationClip Play(string name, float length, Score<HeroPose> score, Score<Vector3>? travel = null, bool loops = false,
        Vector3 carried = default) =>
        film.Film(name, length, loops, travel is null ? null : travel.Read,
            time => rig.Show(score.Read(time), travel?.Read(time) ?? default), carried);

    /// <summary>Records a looped clip from a function that returns the pose for a time in seconds.</summary>
    public AnimationClip Loop(string name, float length, Func<float, HeroPose> pose, float speed = 0f, Vector3 carried = default) =>
        film.Film(name, length, true, speed == 0f ? null : time => new Vector3(0f, 0f, speed * time), time =>
        {
            rig.Show(pose(time), default);
            rig.Puppet.Shift(HeroRig.Ahead, new Vector3(0f, 0f, speed * Foresight));
        }, carried);
}
