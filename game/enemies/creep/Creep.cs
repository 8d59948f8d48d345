using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// The crushing toad. It hides above the stage, hovers over a position and drops onto it on a beat. On its feet it is invulnerable; on its
/// back, a single hit drives it away. The level decides what it does next, and counts the hits.
/// </summary>
public sealed partial class Creep : ErrorLessStateBehaviour, IHarmable, IActivationNode, IEnableable
{
    private const int PROJECTILE_COUNT = 4;

    public ControlledAnimator animator = null!;

    /// <summary>Position and rotation of the toad when it lands to talk or to sing.</summary>
    public Transform? landingTransform;

    public BitStringEnumMask invulnerableStrikeEffect2 = new(typeof(StrikeEffect2));
    public BitStringEnumMask vulnerableStrikeEffect2 = new(typeof(StrikeEffect2));

    /// <summary>The toad's shadow, which grows while the toad hovers.</summary>
    public TInterpolator? shadowInterpolator;

    /// <summary>The beat on which the toad lands; <see cref="loomDuration"/> is the minimum time that it hovers, in seconds.</summary>
    public DialogueEvent dialogueEvent = DialogueEvent.FearofLossStomp;
    public float loomDuration;

    public CreepProjectile? projectileTemplate;
    public Vector3 projectileSpawnOffset;

    /// <summary>Whether the toad's buttons fly off as projectiles when it lands on its feet.</summary>
    public bool firesProjectiles;

    /// <summary>The collider that the hero has to hit. Enabled from the landing until the toad hides.</summary>
    public Collider harmableCollider = null!;
    public float vulnerableDuration;

    public BehaviourTriggerCollection loomTargets = new("On Loom");
    public BehaviourTriggerCollection crushStartTargets = new("On Crush Start");
    public BehaviourTriggerCollection crushHitTargets = new("On Crush Hit");
    public BehaviourTriggerCollection struckInvulnerableTargets = new("On Struck Invulnerable");
    public BehaviourTriggerCollection hurtTargets = new("On Hurt");
    public BehaviourTriggerCollection descentTargets = new("On Start Descent");
    public BehaviourTriggerCollection landTargets = new("On Land");
    public BehaviourTriggerCollection hidingTargets = new("On Hiding");
    public BehaviourTriggerCollection shootTargets = new("On Shoot");
    public BehaviourTriggerCollection flipToBackTargets = new("On Flipped to back");
    public BehaviourTriggerCollection flipToFeetTargets = new("On Flipped to feet");
    public BehaviourTriggerCollection crushVulnerableStartTargets = new("On Crush Vulnerable Start");

    private readonly Queue<CreepAction> actionQueue = [];
    private readonly List<CreepProjectile> projectiles = [];
    private readonly List<Renderer> renderers = [];
    private AnimatorParameterWrapper<CreepAnimatorParameter> animatorParameters = null!;
    private BehaviourTriggerCollection[] outputs = [];
    private bool[] latches = [];
    private Vector3? crushPosition;
    private CreepState state;
    private bool renderersEnabled;

    /// <summary>The way in which the toad reaches the ground. Passed to the toad's animator.</summary>
    public enum GroundState
    {
        None = 0,
        DropToGround = 1,
        Crush = 2,
        CrushVulnerable = 3,
    }

    public enum LandedState
    {
        None = 0,
        Talk = 1,
        Sing = 2,
    }

    public CreepState State => state;
    public CreepAction? CurrentAction => actionQueue.TryPeek(out var next) ? next : null;

    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    public bool RenderersEnabled
    {
        get => renderersEnabled;
        set
        {
            renderersEnabled = value;
            foreach (var renderer in renderers) renderer.Enabled = value;
        }
    }

    public bool IsActive
    {
        get => RenderersEnabled;
        set => RenderersEnabled = value;
    }

    public bool IsHarmable => harmableCollider.Enabled;
    public BitStringEnumMask StrikeEffects => IsOnBack ? vulnerableStrikeEffect2 : invulnerableStrikeEffect2;
    public Bounds Bounds => harmableCollider.Bounds;

    public IEnumerable<IActivationNode> Receivers
    {
        get
        {
            foreach (var output in outputs)
                foreach (var receiver in output.Receivers) yield return receiver;
        }
    }

    private bool IsOnBack => state is CreepState.Vulnerable or CreepState.VulnerableEnd;

    public void EnqueueAction(CreepAction action) => actionQueue.Enqueue(action);
    public void ClearQueue() => actionQueue.Clear();

    /// <summary>Sets the position onto which the toad drops next. Later drops aim at the hero again.</summary>
    public void SetNextCrushPosition(Vector3 position) => crushPosition = position;

    public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        if (!IsHarmable) return false;
        if (IsOnBack)
        {
            animatorParameters.SetTrigger(CreepAnimatorParameter.Struck);
            Enter(CreepState.Hiding);
            Fire(hurtTargets);
        }
        else
        {
            Fire(struckInvulnerableTargets);
        }

        return true;
    }

    public void Propagate()
    {
        for (var i = 0; i < outputs.Length; i++) outputs[i].Propagate(this, latches[i], 0f);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        outputs =
        [
            loomTargets, crushStartTargets, crushHitTargets, struckInvulnerableTargets, hurtTargets, descentTargets, landTargets,
            hidingTargets, shootTargets, flipToBackTargets, flipToFeetTargets, crushVulnerableStartTargets,
        ];
        latches = new bool[outputs.Length];
        animatorParameters = new AnimatorParameterWrapper<CreepAnimatorParameter>(animator);
        Object.GetAllInChildren(renderers);
        RenderersEnabled = false;
        harmableCollider.Enabled = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ListenToAnimator();
        PoolManager.PreAllocate(projectileTemplate, PROJECTILE_COUNT);
        HarmableManager.Add(this, [harmableCollider]);
        ActivatableManager.RegisterSender(this);
    }

    private void Fire(BehaviourTriggerCollection output)
    {
        latches[Array.IndexOf(outputs, output)] = true;
        output.Invoke(this, true, 0f);
    }

    private void ShootProjectiles()
    {
        if (!projectileTemplate.Exists()) return;
        for (var i = 0; i < PROJECTILE_COUNT; i++)
        {
            var offset = Quaternion.AngleAxis(i * 360f / PROJECTILE_COUNT, Vector3.Up) * projectileSpawnOffset;
            if (TakeProjectile(Position + offset) is { } projectile) projectile.Fire(offset.x0z().Normalized);
        }

        Fire(shootTargets);
    }

    private CreepProjectile? TakeProjectile(Vector3 place)
    {
        if (!projectileTemplate.Exists() || PoolManager.Allocate(projectileTemplate, place) is not { } projectile) return null;
        projectile.OnFree += HandleProjectileFree;
        projectiles.Add(projectile);
        return projectile;
    }

    private void HandleProjectileFree(CreepProjectile projectile) => projectiles.Remove(projectile);
}
