/*
 * Polls a story variable every frame and, when it changes, applies the matching entry of
 * rainStates to the splashes, the cloud rain and the raindrops. OnStart shuffles the drops, so
 * SetRainState can let the first part of the array fall and stop the rest, and the falling drops
 * are still spread randomly.
 */
using System;
using Engine;

/// <summary>Sets the strength of the rain according to the story.</summary>
public sealed class RainController : Component
{
    public ParticleSystem? splashSystem;
    public ParticleSystem[] cloudRain = [];
    public ParallaxRainDrop[] rainDrops = [];

    /// <summary>Indexed by a variable of the story. Greater values use the last entry.</summary>
    public RainState[] rainStates = [];

    /// <summary>
    /// Starts at -1, so that state 0 also counts as a change in the first frame.
    /// </summary>
    private int currentState = -1;

    public void SetRainState(RainState state)
    {
        if (splashSystem.Exists())
        {
            // A rate of 0 leaves the emission rate as it was and just turns off the sub-emitters.
            if (state.splashRate > 0f) splashSystem.EmissionRate = splashSystem.EmissionRate with { max = state.splashRate };
            SetSplashCollision(state.splashRate > 0f);
        }

        foreach (var system in cloudRain)
            if (system.Exists()) system.EmissionRate = system.EmissionRate with { max = state.cloudRainRate };
        // The cast rounds down: 0.5 of 15 drops makes 7 fall. A higher percentage keeps those 7
        // and adds the next ones.
        var falling = (int)(state.rainDropPercentage * rainDrops.Length);
        for (var i = 0; i < rainDrops.Length; i++) Let(rainDrops[i], i < falling);
    }

    public void SetSplashCollision(bool isOn) => splashSystem.OrNull()?.SubEmittersEnabled = isOn;

    protected override void OnStart()
    {
        for (var i = 0; i < rainDrops.Length; i++)
        {
            var other = SharedRandom.Range(i, rainDrops.Length);
            (rainDrops[i], rainDrops[other]) = (rainDrops[other], rainDrops[i]);
        }
    }

    protected override void OnFrame()
    {
        var state = (int)VariableManager.Get(Variable.W03_RainState);
        if (state == currentState || rainStates.Length == 0) return;
        currentState = state;
        SetRainState(rainStates[Math.Min(state, rainStates.Length - 1)]);
    }

    // When the rain stops, falling drops still complete their fall.
    private static void Let(ParallaxRainDrop drop, bool falls)
    {
        if (!drop.Exists()) return;
        drop.move = falls;
        // Clears the flag when the drop is to fall, but doesn't set it when the drop is stopped.
        drop.parked &= !falls;
        if (drop.controller is not { IsDestroyed: false } frame) return;
        drop.Transform.SetParent(falls ? frame.parallaxLayers[(int)drop.parallaxLayer] : frame.outOfRotationParkingLot);
    }
}
