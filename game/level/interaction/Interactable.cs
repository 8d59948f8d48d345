using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Lets the hero use an object or give it an item. Defines the positions for this and the prompt; the effects are up to the object's
/// <see cref="Useable"/> and <see cref="ItemReceiver"/>.
/// </summary>
public sealed class Interactable : ErrorLessStateBehaviour, IActivationNode
{
    /// <summary>Maximum distance in metres to one of the object's nodes for using the object.</summary>
    public float range = 1.8f;

    /// <summary>Parent of the positions from which the object can be used. Inactive children are ignored.</summary>
    public Transform? interactNodesParent;

    /// <summary>The types of interaction for which the hero first walks to one of the object's interaction nodes.</summary>
    public InteractType walkBeforeInteract = InteractType.Use | InteractType.UseItem;

    public InteractHintMode hintMode;
    public Localization LOCALIZATION_useTitle = LocalizationID.ACTION_USE;
    public LocalizationID useTitle = LocalizationID.ACTION_USE;
    public Localization LOCALIZATION_title = LocalizationID.EMPTY;
    public LocalizationID title = LocalizationID.EMPTY;
    public InteractButtonHintPingable? buttonHintSource;
    public bool hideItemUseHint;
    public bool hideUseHint;

    /// <summary>The component that reacts when the hero uses the object. Defaults to the one on the same object.</summary>
    public Useable? useable;
    public ItemReceiver? itemReceiver;

    public BehaviourTriggerCollection onInteractStartAnimation = new();
    public BehaviourTriggerCollection onInteractEndAnimation = new();

    private Action<Interactable>? breakCallback;
    private Action? breakInteraction;
    private bool wasAnimationStarted;
    private bool wasAnimationEnded;

    public enum InteractHintMode
    {
        Static = 0,
        FromScript = 1,
    }

    public bool CanUse => useable.Exists() && useable.CanBeUsed;
    public bool CanReceiveItem => itemReceiver.Exists() && itemReceiver.canReceiveItem;
    public bool CanInteract => CanUse || CanReceiveItem;
    public float SquareRange => range * range;
    public InteractNode[] InteractNodes { get; private set; } = [];
    public UseType UseType => useable.OrNull()?.useType ?? UseType.None;
    public bool WalkBeforeUse => (walkBeforeInteract & InteractType.Use) != 0;
    public bool WalkBeforeUseItem => (walkBeforeInteract & InteractType.UseItem) != 0;
    public Vector3 Position => Transform.Position;

    public Localization Title =>
        hintMode == InteractHintMode.Static ? LOCALIZATION_title : Hints?.LOCALIZATION_title ?? LocalizationID.EMPTY;
    public Localization UseTitle =>
        hintMode == InteractHintMode.Static ? LOCALIZATION_useTitle : Hints?.LOCALIZATION_useTitle ?? LocalizationID.EMPTY;
    public bool HideItemUseHint => hintMode == InteractHintMode.Static ? hideItemUseHint : Hints?.hideItemUseHint == true;
    public bool HideUseHint => hintMode == InteractHintMode.Static ? hideUseHint : Hints?.hideInteractUseHint == true;

    public Useable? Useable
    {
        get => useable.OrNull();
        set => useable = value;
    }

    public ItemReceiver? ItemReceiver
    {
        get => itemReceiver.OrNull();
        set => itemReceiver = value;
    }

    /// <summary>The socket on the same object, which stores a received item.</summary>
    public ItemSocket? ItemSocket { get; private set; }
    public ItemReceiverPingable? ItemReceiverPingable { get; private set; }

    public IEnumerable<IActivationNode> Receivers => onInteractStartAnimation.Receivers.Concat(onInteractEndAnimation.Receivers);

    private ButtonHintSet? Hints => buttonHintSource.OrNull()?.GetHints();

    protected override void OnReset() => FindParts();

    protected override void OnCreated()
    {
        base.OnCreated();
        FindParts();
        InteractNodes = FindNodes();
        if (InteractNodes.Length == 0) this.Error("No interact nodes found for {0}", Name);
    }

    protected override void OnStart()
    {
        base.OnStart();
        PlayerManager.RegisterInteractable(this);
        ActivatableManager.RegisterSender(this);
    }

    public bool CanReceiveThisItem(InventoryItemType item) => CanReceiveItem && itemReceiver!.CanUse(item);

    /// <summary>Gives the object an item. Returns whether it was accepted.</summary>
    public bool UseItem(InventoryItemType item) => itemReceiver.Exists() && itemReceiver.Use(item);

    /// <param name="breakCallback">Called when the object itself ends the use.</param>
    public void SetBeingUsed(bool beingUsed, Action<Interactable>? breakCallback)
    {
        this.breakCallback = breakCallback;
        Useable?.SetBeingUsed(beingUsed, breakCallback is null ? null : breakInteraction ??= BreakInteraction);
    }

    public void OnInteractStartAnimation()
    {
        onInteractStartAnimation.Invoke(this, true, 0f);
        wasAnimationStarted = true;
    }

    public void OnInteractEndAnimation()
    {
        onInteractEndAnimation.Invoke(this, true, 0f);
        wasAnimationEnded = true;
    }

    /// <summary>Sets the component that reacts to the use. Logs an error if there already is one.</summary>
    public void SetUseable(Useable? useable)
    {
        if (this.useable.Exists()) Refuse("useable", useable, this.useable);
        else this.useable = useable;
    }

    public void SetItemReceiver(ItemReceiver? itemReceiver)
    {
        if (this.itemReceiver.Exists()) Refuse("item receiver", itemReceiver, this.itemReceiver);
        else this.itemReceiver = itemReceiver;
    }

    private void Refuse(string kind, Component? refused, Component linked) => this.Error(
        "[Interactable] Attempting to assign {0} [{1}] but {0} has already been assigned to [{2}]", kind, refused.OrNull()?.Name
            ?? "Null", linked.Name);

    private void BreakInteraction() => breakCallback?.Invoke(this);

    private void FindParts()
    {
        if (!useable.Exists()) useable = Get<Useable>();
        if (!itemReceiver.Exists()) itemReceiver = Get<ItemReceiver>();
        ItemSocket = Get<ItemSocket>();
        ItemReceiverPingable = Get<ItemReceiverPingable>();
    }

    private InteractNode[] FindNodes() => interactNodesParent.Exists()
        ? [.. interactNodesParent.Children.Where(static place => place.Object.ActiveSelf)
            .Select(static place => place.Get<InteractNode>() ?? place.Object.Add<InteractNode>())]
        : [];

    public void Propagate()
    {
        onInteractStartAnimation.Propagate(this, wasAnimationStarted, 0f);
        onInteractEndAnimation.Propagate(this, wasAnimationEnded, 0f);
    }

    public override void SetState(IReader reader) => (wasAnimationStarted, wasAnimationEnded) = reader.ReadFlags();
    public override void GetState(IWriter writer) => writer.WriteFlags(wasAnimationStarted, wasAnimationEnded);
}
