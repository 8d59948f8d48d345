/*
 * Turns hits on its colliders into signals, and can be switched on and off by Bool pings or
 * through IsActive. A hit arrives in ReceiveDamage, which checks the switch and the type of
 * damage, remembers the hit and invokes the targets. The switch and this memory are saved, and
 * Propagate reports the memory to the targets.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Sends a signal for each hit with a matching type of damage, while switched on.</summary>
public class HitableStateBehaviour : PingableStateBehaviour, IHarmable, IEnableable
{
    public BehaviourTriggerCollection targets = new("Targets");
    public bool isActive;
    public BitStringEnumMask strikeEffects2 = new(typeof(StrikeEffect2));

    public DamageType harmedBy;

    public Collider[] colliders = [];

    private bool hasActivatedTargets;
    private Bounds bounds;
    private Vector3 boundsCenterOffset;

    public virtual bool IsHarmable => isActive;
    public virtual BitStringEnumMask StrikeEffects => strikeEffects2;

    /// <summary>The colliders' bounds at the current position. Their size is measured only at the start.</summary>
    public virtual Bounds Bounds => new(Transform.Position + boundsCenterOffset, bounds.Size);

    public virtual bool IsActive
    {
        get => isActive;
        set => isActive = value;
    }

    public override IEnumerable<IActivationNode> Receivers => targets.Receivers;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (colliders.Length == 0) this.Warning("{0} has no colliders defined.", Name);
        bounds = colliders.GetBounds();
        // Lets Bounds follow the object without measuring again: with the centre at x = 5 and the
        // object at x = 4 the offset is 1, so after a move to x = 10 the centre is at x = 11.
        boundsCenterOffset = bounds.center - Transform.Position;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        HarmableManager.Add(this, colliders);
    }

    public virtual bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        // The types are compared as bit flags, and one shared bit is enough: with harmedBy 6,
        // damage 2 gives 2 and passes, but damage 1 gives 0 and is refused. A harmedBy of 0
        // refuses all damage.
        if (!isActive || (damageType & harmedBy) == 0) return false;
        hasActivatedTargets = true;
        targets.Invoke(this, true, 0f);
        return true;
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) isActive = parameter.boolParameter;
        else LogWrongTypeError(parameter);
    }

    public override void Propagate() => targets.Propagate(this, hasActivatedTargets, 0f);
    /// <summary>
    /// The flags must be read in the order in which GetState writes them.
    /// </summary>
    public override void SetState(IReader reader) => (isActive, hasActivatedTargets) = reader.ReadFlags();
    public override void GetState(IWriter writer) => writer.WriteFlags(isActive, hasActivatedTargets);
}
