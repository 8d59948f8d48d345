using System;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Base class of components that react when the hero uses their object. Handles and blocks are held until he lets go; all other objects are
/// used once per interaction.
/// </summary>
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

    public virtual bool CanBeUsed
    {
        get => canBeUsed;
        set => canBeUsed = value;
    }

    /// <summary>Whether the hero is holding the object. For objects that can't be held, this stays true after the first use.</summary>
    public bool BeingUsed { get; set; }

    private bool IsHeld => useType is UseType.TurnHandle or UseType.Push;

    /// <param name="breakCallback">Called by the object to make the hero stop using it.</param>
    public virtual void SetBeingUsed(bool beingUsed, Action? breakCallback)
    {
        this.breakCallback = beingUsed ? breakCallback : null;
        if (!UpdateBeingUsed(beingUsed)) return;
        PlayerManager.RemoveState(PlayerState.Attacking);
        HandleBeingUsedChanged();
    }

    public abstract void HandleBeingUsedChanged();

    /// <summary>
    /// Stores whether the hero uses the object. Returns true if the use has just begun or, for objects that can be held, has just ended.
    /// </summary>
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

    /// <summary>Makes the hero stop using the object. Only the first call has an effect.</summary>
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
        // Saves that the hero is holding the object. After loading, he no longer holds it, so the effects that began when he took hold of
        // it must be ended.
        if (IsHeld && BeingUsed) writer.Write(true);
    }

    /// <summary>Called after loading a save in which the hero held the object. He no longer does, so the effects are ended.</summary>
    private void LetGo()
    {
        SaveManager.OnTold -= LetGo;
        HandleBeingUsedChanged();
    }
}
