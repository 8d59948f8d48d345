using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Shows how the ground breaks open where an enemy comes out, and closes again. The enemy takes the effect from the pool and ends it.
/// </summary>
public sealed class RatacleGroundEffect : Component, IPoolable, IState
{
    public Transform[] cracks = [];

    /// <summary>Number of cracks that are visible.</summary>
    public int bonusCracks = 2;

    /// <summary>Opens and closes the ground: 1 for open, 0 for closed.</summary>
    public TInterpolator interpolator = null!;

    public ParticleSystem? particles;

    private Sequence<Transform> crackSequence = null!;
    private float freeWait;
    private bool freeMe;
    private bool waitForHiding;
    private bool forwardReached;

    public void Allocate()
    {
        waitForHiding = forwardReached = freeMe = false;
        TurnOnCracks();
        interpolator.SetT(0f);
        interpolator.OnStateChanged += HandleInterpolatorStateChanged;
        interpolator.SetTarget(1f);
        if (!particles.Exists()) return;
        particles.ClearNonAlloc(withChildren: true);
        particles.PlayNonAlloc(withChildren: true);
    }

    public void Free() => interpolator.OnStateChanged -= HandleInterpolatorStateChanged;

    /// <summary>
    /// Closes the hole in the ground, but not before it has opened completely. The effect returns to the pool when its dust has settled.
    /// </summary>
    public void Hide(float timer = 0f)
    {
        if (!forwardReached)
        {
            waitForHiding = true;
            return;
        }

        freeWait = timer;
        interpolator.SetTarget(0f);
        if (!particles.Exists()) return;
        particles.StopNonAlloc(withChildren: true, ParticleStop.StopEmitting);
        freeWait += particles.Duration;
    }

    protected override void OnCreated() => crackSequence = new Sequence<Transform>(cracks);

    protected override void OnFrame()
    {
        if (!freeMe) return;
        freeWait -= Time.Delta;
        if (freeWait >= 0f) return;
        freeMe = false;
        PoolManager.Free(this);
    }

    private void TurnOnCracks()
    {
        foreach (var crack in cracks) crack.Object.SetActive(false);
        for (var i = 0; i < bonusCracks; i++)
        {
            if (crackSequence.Get(SequenceMode.UniqueRandom) is not { } crack) return;
            crack.Rotation = Quaternion.AngleAxis(SharedRandom.Range(-360, 360), Vector3.Up) * crack.Rotation;
            crack.Object.SetActive(true);
        }
    }

    private void HandleInterpolatorStateChanged(TInterpolator sender, TInterpolatorState state)
    {
        if (state == TInterpolatorState.ForwardReached)
        {
            forwardReached = true;
            if (waitForHiding) Hide();
        }
        else if (state == TInterpolatorState.BackwardsReached)
        {
            freeMe = true;
        }
    }

    public void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        freeMe = BooleanPacker.Get(pack, 0);
        waitForHiding = BooleanPacker.Get(pack, 1);
        forwardReached = BooleanPacker.Get(pack, 2);
        freeWait = reader.ReadSingle();
        interpolator.SetState(reader);
    }

    public void GetState(IWriter writer)
    {
        var pack = BooleanPacker.Set(0, 0, freeMe);
        pack = BooleanPacker.Set(pack, 1, waitForHiding);
        pack = BooleanPacker.Set(pack, 2, forwardReached);
        writer.Write(pack);
        writer.Write(freeWait);
        interpolator.GetState(writer);
    }
}
