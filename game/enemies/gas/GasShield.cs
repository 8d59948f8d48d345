using Engine;
using QuenbyCore.Utility;

/// <summary>A swirling effect around a character who is protected from gas.</summary>
public sealed class GasShield : Component, IPoolable
{
    public Transform? target;
    public Animator animator = null!;
    public ParticleSystemWind[] particleSystems = [];
    public string activeAnimatorParameter = "Active";

    private int animatorDefaultState;
    private int activeValue;
    private Vector3 lastForward;

    public void Activate() => animator.Play(animatorDefaultState);

    public void SetPlaying(Vector3 forward, bool playing)
    {
        lastForward = forward;
        animator.SetBool(activeValue, playing);
    }

    public void Allocate() => SetParticlesActive(false);
    public void Free() => SetParticlesActive(false);

    protected override void OnCreated()
    {
        activeValue = NameHash.Of(activeAnimatorParameter);
        animatorDefaultState = animator.GetCurrentState(0).NameHash;
        animator.AddStateEnterListener("FadedIn", () => SetParticlesActive(true));
        animator.AddStateEnterListener("FadedOut", () => SetParticlesActive(false));
        Activate();
    }

    protected override void OnFrame()
    {
        if (target.Exists()) Transform.Position = target.Position;
    }

    private void SetParticlesActive(bool active)
    {
        foreach (var wind in particleSystems) wind.SetParticlesActive(active, Transform.Position - lastForward, force: false);
    }
}
