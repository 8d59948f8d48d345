using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Films the hero's clips from drawn poses.</summary>
internal sealed class HeroStage(HeroRig rig)
{
    /// <summary>The camera looks so many seconds ahead.</summary>
    private const float Foresight = 0.19f;

    private readonly ClipMaker film = new(rig.Puppet, rig.Loose);

    /// <summary>Plays key poses once, or round and round when the last is like the first.</summary>
    public AnimationClip Play(string name, float length, Score<HeroPose> score, Score<Vector3>? travel = null, bool loops = false,
        Vector3 carried = default) =>
        film.Film(name, length, loops, travel is null ? null : travel.Read,
            time => rig.Show(score.Read(time), travel?.Read(time) ?? default), carried);

    /// <summary>Plays a pose that is worked out for every moment, round and round.</summary>
    public AnimationClip Loop(string name, float length, Func<float, HeroPose> pose, float speed = 0f, Vector3 carried = default) =>
        film.Film(name, length, true, speed == 0f ? null : time => new Vector3(0f, 0f, speed * time), time =>
        {
            rig.Show(pose(time), default);
            rig.Puppet.Shift(HeroRig.Ahead, new Vector3(0f, 0f, speed * Foresight));
        }, carried);
}
