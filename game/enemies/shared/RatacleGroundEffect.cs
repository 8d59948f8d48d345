using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>The ground breaks where something comes out of it, and closes again. Its owner takes it from the pool and hides it.</summary>
public sealed class RatacleGroundEffect : Component, IPoolable, IState
{
    public Transform[] cracks = [];

    /// <summary>How many of them show.</summary>
    public int bonusCracks = 2;

    /// <summary>1 for an open ground, 0 for a closed one.</summary>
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

    /// <summary>Closes the ground, once it has opened, and goes back to the pool when its dust has settled.</summary>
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
