using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>Somebody who sees nothing of what comes: he only hears warnings, once they stand above a fight's music.</summary>
internal sealed class ClosedEyes() : Sight(new Care(Reaction))
{
    public const float Reaction = 0.3f;

    /// <summary>The loudest music of all fights, in LUFS (MusicTests).</summary>
    private const double Music = -18;

    private static readonly string[] Warnings =
        ["SpiderAttack", "SpiderRear", "SpiderSpit", "RatAim", "TentacleAim", "BombThrow", "ToothFall", "BossLoom"];

    private readonly List<AudioSource> heard = [];
    private readonly Dictionary<Transform, float> warnedAt = [];

    /// <summary>How long ago a foe's last warning began to be heard; with nobody named, anybody's.</summary>
    public float SinceWarning(Transform? foe = null)
    {
        Listen();
        var last = float.NegativeInfinity;
        foreach (var (whose, at) in warnedAt)
            if (foe is null || ReferenceEquals(whose, foe)) last = MathF.Max(last, at);
        return Time.Now - last;
    }

    /// <summary>Each shot is heard as it is fired.</summary>
    public override bool Notices(object what, float patience = 0f) => what switch
    {
        GenericProjectile => SinceWarning() < 2f && base.Notices(what, patience),
        Component foe => SinceWarning(foe.Transform) is >= Reaction and < 2f,
        _ => false,
    };

    private void Listen()
    {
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

    /// <summary>Of the last tenth of a second.</summary>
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
