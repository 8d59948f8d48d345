using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The end of a long fight that was won: on the next first beat the band stops for a short flourish, and with its last bar the walk
/// begins anew. After a short fight the music just calms down.
/// </summary>
public sealed class Cadence : Component
{
    /// <summary>Seconds of a fight that deserves it.</summary>
    public float leastFight = 20f;

    public Band band = null!;
    public AudioSource flourish = null!;

    /// <summary>Seconds of a bar of the flourish and of the fight.</summary>
    public double bar;

    /// <summary>Seconds in which one falls silent for the other.</summary>
    private const double Hush = 0.1;

    /// <summary>Bars of the flourish before the walk comes in.</summary>
    private const int Alone = 3;

    private double fightBegan;

    /// <summary>When the flourish is heard and when the walk comes in, on the sound clock.</summary>
    private (double Begins, double Ends)? turn;

    private bool isTurned;

    internal void Prepare(Band plays, Music won, double secondsOfBar)
    {
        (band, bar) = (plays, secondsOfBar);
        flourish = Machine.Part<AudioSource>(plays.Transform, "Flourish");
        (flourish.Clip, flourish.Group) = (won.Stems[0], Mixing.Music);
        // Is heard at once; the drums are there before it ends.
        plays.Object.Add<AudioCombat>().audioSource = plays.Object.Speaker("A fight begins", Sounds.Of("FightOn"), Mixing.Music);
    }

    protected override void OnStart()
    {
        CombatManager.CombatChanged += OnCombatChanged;
        SaveManager.OnPreLoad += BreakOff;
    }

    protected override void OnDestroyed()
    {
        CombatManager.CombatChanged -= OnCombatChanged;
        SaveManager.OnPreLoad -= BreakOff;
    }

    protected override void OnFrame()
    {
        if (turn is not var (begins, ends)) return;
        var now = Sound.Clock;
        band.Hushed = now >= begins && now < ends - Hush;
        if (!isTurned && now >= begins + Hush)
        {
            // Nobody hears the band now: so it can go to where its round ends together with the flourish.
            isTurned = true;
            band.leader.SampleTime = Math.Max(0, band.leader.ClipLength - (ends - now));
        }

        if (now >= ends) turn = null;
    }

    private void OnCombatChanged(CombatChangedEventArgs change)
    {
        if (change.InCombat)
        {
            fightBegan = Sound.Clock;
            BreakOff();
        }
        else if (change.CombatExitType == CombatExitType.Victory && Sound.Clock - fightBegan >= leastFight && band.leader.IsPlaying)
        {
            var next = Math.Ceiling((band.leader.SampleTime + Hush) / bar) * bar;
            var begins = band.leader.CachedAudioSource.TimeOf(next);
            (turn, isTurned) = ((begins, begins + Alone * bar), false);
            flourish.PlayAt(begins);
        }
    }

    /// <summary>The next fight begins, or another moment is loaded.</summary>
    private void BreakOff()
    {
        turn = null;
        band.Hushed = false;
        flourish.Stop();
    }
}
