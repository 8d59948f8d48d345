using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Ends the fight music after a long fight that was won: on the next bar the band pauses for a short flourish, then the normal music starts
/// from the beginning. After a short fight, the music just fades back.
/// </summary>
public sealed class Cadence : Component
{
    /// <summary>Number of seconds that a fight must last at least, so that its music ends with the flourish.</summary>
    public float leastFight = 20f;

    public Band band = null!;
    public AudioSource flourish = null!;

    /// <summary>Duration in seconds of one bar of the music, which is the same in the flourish and in the fight music.</summary>
    public double bar;

    /// <summary>Duration in seconds of the fade between the band and the flourish.</summary>
    private const double Hush = 0.1;

    /// <summary>Number of bars that the flourish plays before the band continues.</summary>
    private const int Alone = 3;

    private double fightBegan;

    /// <summary>
    /// Start time of the flourish, and the time at which the band plays again, both on <see cref="Sound.Clock"/>. Null if there is no
    /// flourish.
    /// </summary>
    private (double Begins, double Ends)? turn;

    private bool isTurned;

    internal void Prepare(Band plays, Music won, double secondsOfBar)
    {
        (band, bar) = (plays, secondsOfBar);
        flourish = Machine.Part<AudioSource>(plays.Transform, "Flourish");
        (flourish.Clip, flourish.Group) = (won.Stems[0], Mixing.Music);
        // Plays a short drum sound immediately when a fight starts, until the drums of the fight music set in.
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
            // The band is silent now, so a jump in its playback position can't be heard. After the jump, the current repetition of the
            // piece ends together with the flourish.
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

    /// <summary>Cancels the flourish when a new fight starts or a save is loaded.</summary>
    private void BreakOff()
    {
        turn = null;
        band.Hushed = false;
        flourish.Stop();
    }
}
