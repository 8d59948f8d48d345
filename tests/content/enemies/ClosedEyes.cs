using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>Simulates a player who doesn't see attacks, but hears warning sounds louder than the music of a fight.</summary>
internal sealed class ClosedEyes() : Sight(new Care(Reaction))
{
    public const float Reaction = 0.3f;

    /// <summary>The loudness of the loudest fight music in LUFS, as in MusicTests.</summary>
    private const double Music = -18;

    /// <summary>Maximum seconds from the start of a warning sound to the first visible sign of its attack.</summary>
    private const float Before = 2f;

    private static readonly string[] Warnings =
    [
        "SpiderAttack", "SpiderRear", "SpiderSpit", "RatAim", "SlimeSpread", "TentacleAim", "BombThrow", "ToothFall", "BossLoom",
        "BossShot",
    ];

    private readonly List<AudioSource> heard = [];
    private readonly Dictionary<Transform, float> warnedAt = [];
    private readonly Dictionary<object, (int AskedIn, float Since, float? HeardAt)> signs = [];
    private int listenedIn;

    /// <summary>Returns the seconds since the start of the last warning by any enemy.</summary>
    public float SinceWarning() => Time.Now - LastWarning(null);

    public override bool Notices(object what, float patience = 0f)
    {
        var sign = signs.GetValueOrDefault(what);
        if (Time.FrameCount > sign.AskedIn + 1) sign = (0, Time.Now, null);
        if (sign.HeardAt is null && WhenHeard(what, sign.Since) is var at && at > float.NegativeInfinity) sign.HeardAt = at;
        signs[what] = sign with { AskedIn = Time.FrameCount };
        return Time.Now >= sign.HeardAt + Reaction;
    }

    /// <summary>Looks for new warning sounds. Must be called in each frame, so that their start isn't noticed too late.</summary>
    public void Listen()
    {
        listenedIn = Time.FrameCount;
        heard.Clear();
        Sound.FindHeard(heard);
        foreach (var source in heard)
        {
            if (source.Clip is not { } clip || !Warnings.Contains(clip.Name.TrimEnd('1', '2', '3', '4'))) continue;
            var foe = source.Transform.Parent ?? source.Transform;
            var isNew = !warnedAt.TryGetValue(foe, out var before) || Time.Now - before > source.PlaybackTime + 0.1f;
            if (isNew && Loudness(source, clip) > Music) warnedAt[foe] = Time.Now;
        }
    }

    private float WhenHeard(object what, float since)
    {
        var (at, before) = what switch
        {
            // Enemies groan while they can be hit, so this state is always noticed.
            ITuple sign when sign[1] is "open" => (since, 0f),
            ITuple sign => (LastWarning(((Component)sign[0]!).Transform), Before),
            // All shots are aimed at the hero, so a warning by any enemy counts, not only one by the shooter.
            GenericProjectile or CreepProjectile => (LastWarning(null), Before),
            Component foe => (LastWarning(foe.Transform), Before),
            _ => (LastWarning(null), 0.1f),
        };
        return at >= since - before ? at : float.NegativeInfinity;
    }

    /// <summary>Returns the time at which the last warning of an enemy started, or of any enemy for null.</summary>
    private float LastWarning(Transform? foe)
    {
        if (listenedIn != Time.FrameCount) Listen();
        var last = float.NegativeInfinity;
        foreach (var (whose, at) in warnedAt)
            if (foe is null || ReferenceEquals(whose, foe)) last = MathF.Max(last, at);
        return last;
    }

    /// <summary>Returns the loudness of the last tenth of a second.</summary>
    private static double Loudness(AudioSource source, AudioClip clip)
    {
        var tenth = new float[clip.SampleRate / 10 * clip.Channels];
        var from = Math.Max(source.SamplePosition - clip.SampleRate / 10, 0);
        clip.Read(tenth.AsSpan(0, Math.Min(source.SamplePosition - from, clip.FrameCount - from) * clip.Channels), from);
        var far = Vector3.Distance(source.Transform.Position, AudioListenerManager.Position);
        var volume = source.Volume * MathF.Min(1f, source.MinDistance / far);
        float[] left = [.. tenth.Where((_, at) => at % clip.Channels == 0).Select(sample => sample * volume)],
            right = [.. tenth.Where((_, at) => at % clip.Channels == clip.Channels - 1).Select(sample => sample * volume)];
        return Hearing.Loudest(left, right, clip.SampleRate);
    }
}
