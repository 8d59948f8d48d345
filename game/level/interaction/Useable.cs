using System;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>What using a thing does. Handles and blocks are held until the hero lets go; everything else is used once each time.</summary>
public abstract class Useable : ErrorLessStateBehaviour, IEnableable
{
    public UseType useType;

    [Engine.Serialized] protected bool canBeUsed = true;

    private Action? breakCallback;

    public virtual bool IsActive
    {
        get => CanBeUsed;
        set
        {
            var wasBeingUsed = BeingUsed;
            CanBeUsed = value;
            if (!value && wasBeingUsed) BreakInteraction();
        }
    }

    /// <summary>Whether the hero may use it now.</summary>
    public virtual bool CanBeUsed
    {
        get => canBeUsed;
        set => canBeUsed = value;
    }

    /// <summary>True while it is held; a thing that is used at a stroke stays used.</summary>
    public bool BeingUsed { get; set; }

    private bool IsHeld => useType is UseType.TurnHandle or UseType.Push;

    /// <summary>A use begins or ends.</summary>
    /// <param name="breakCallback">Lets the thing end the use by itself.</param>
    public virtual void SetBeingUsed(bool beingUsed, Action? breakCallback)
    {
        this.breakCallback = beingUsed ? breakCallback : null;
        if (!UpdateBeingUsed(beingUsed)) return;
        PlayerManager.RemoveState(PlayerState.Attacking);
        HandleBeingUsedChanged();
    }

    public abstract void HandleBeingUsedChanged();

    /// <summary>Takes the new state in; true when it counts as a change.</summary>
    public virtual bool UpdateBeingUsed(bool beingUsed)
    {
        if (IsHeld ? beingUsed == BeingUsed : !beingUsed) return false;
        BeingUsed = beingUsed;
        return true;
    }

    public void SetUseType(UseType type)
    {
        BreakInteraction();
        useType = type;
    }

    /// <summary>Ends the hero's use, once.</summary>
    public void BreakInteraction()
    {
        var callback = breakCallback;
        breakCallback = null;
        callback?.Invoke();
    }

    public override void SetState(IReader reader)
    {
        CanBeUsed = reader.ReadBoolean();
        BeingUsed = false;
        if (IsHeld && reader.HasMore() && reader.ReadBoolean()) SaveManager.OnTold += LetGo;
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(CanBeUsed);
        // Whatever began when he took hold of it has still to end.
        if (IsHeld && BeingUsed) writer.Write(true);
    }

    /// <summary>Whoever held it when he saved has let go since.</summary>
    private void LetGo()
    {
        SaveManager.OnTold -= LetGo;
        HandleBeingUsedChanged();
    }
}
