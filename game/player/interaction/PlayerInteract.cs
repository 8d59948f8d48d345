using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// Finds objects that the hero can use, shows button hints for them, and lets him use them: he walks there, turns and moves his hands.
/// </summary>
public sealed partial class PlayerInteract : Component, PlayerAutoMove.IPlayerAutoMoveCallbackHandler
{
    /// <summary>Height in metres of the ray that looks for obstacles. Grass and kerbs are lower.</summary>
    private const float EyeHeight = 0.2f;

    /// <summary>
    /// Maximum height difference in metres to an object on the same floor. Slopes stay below this within an object's range.
    /// </summary>
    private const float SameFloor = 0.6f;

    [NotSerialized] public InteractionState interactionState;

    private readonly List<Interactable> interactableList = [];
    private readonly SafeAction<Interactable?> nearestObjectChanged = new();
    private readonly SafeAction<Interactable?> currentObjectChanged = new();
    private readonly SafeAction<Interactable?> nearestObjectStateChanged = new();
    private Interactable? nearestInteractable;
    private Interactable? currentInteractable;
    private InteractNode? nearestObjectInteractPosition;

    /// <summary>Raised when the nearest object that the hero can use changes; null if there is none in reach.</summary>
    public event Action<Interactable?> NearestObjectChanged
    {
        add => nearestObjectChanged.Subscribe(value);
        remove => nearestObjectChanged.Unsubscribe(value);
    }

    public event Action<Interactable?> CurrentObjectChanged
    {
        add => currentObjectChanged.Subscribe(value);
        remove => currentObjectChanged.Unsubscribe(value);
    }

    public event Action<Interactable?> NearestObjectStateChanged
    {
        add => nearestObjectStateChanged.Subscribe(value);
        remove => nearestObjectStateChanged.Unsubscribe(value);
    }

    /// <summary>
    /// Only exists because the callback interface of the hero's automatic walk requires an identifier. Always <c>Ignore</c>.
    /// </summary>
    public short Identifier
    {
        get => (short)QuenbyCore.Identifiable.Identifier.Ignore;
        set { }
    }

    public Interactable? NearestInteractable
    {
        get => nearestInteractable.OrNull();
        private set
        {
            if (ReferenceEquals(nearestInteractable, value)) return;
            nearestInteractable = value;
            nearestObjectChanged.Invoke(value);
        }
    }

    public Interactable? CurrentInteractable
    {
        get => currentInteractable.OrNull();
        private set
        {
            currentObjectChanged.Invoke(value);
            currentInteractable = value;
        }
    }

    public bool CanReceiveItem => NearestInteractable?.CanReceiveItem == true;

    public void RegisterInteractable(Interactable interactable) => interactableList.Add(interactable);

    protected override void OnStart()
    {
        PlayerManager.AddStateEnterListener("Locomotion", OnStandsAgain);
        if (PlayerManager.Health is { } health) health.WasHit += StopInteract;
        SaveManager.OnPreLoad += Forget;
    }

    protected override void OnDestroyed() => SaveManager.OnPreLoad -= Forget;

    protected override void OnPhysicsStep()
    {
        // The use button is also checked in the physics step, so that a press takes effect in the frame in which it is read.
        if (interactionState == InteractionState.Idle) ReadUse();
    }

    protected override void OnFrame()
    {
        FindNearest();
        ShowHint();
        switch (interactionState)
        {
            case InteractionState.Idle: ReadUse(); break;
            case InteractionState.WalkingToObject: WatchWalk(); break;
            case InteractionState.RotatingToObject: TurnToObject(); break;
            case InteractionState.PreInteract: WatchHands(); break;
            case InteractionState.PostUse:
                WatchUse();
                WatchHands();
                break;
        }
    }

    private void FindNearest()
    {
        var position = PlayerManager.Position;
        var best = float.PositiveInfinity;
        Interactable? nearest = null;
        foreach (var interactable in interactableList)
        {
            // A removed object must not leave a button hint behind.
            if (!interactable.Exists() || !interactable.Object.ActiveInHierarchy || !interactable.CanInteract) continue;
            var limit = MathF.Min(best, interactable.SquareRange);
            foreach (var node in interactable.InteractNodes)
            {
                if (!node.Exists() || !node.IsActive) continue;
                var sqrDistance = (node.Transform.Position - position).SqrLength;
                if (sqrDistance >= limit || !IsReachable(node.Transform.Position)) continue;
                (limit, best) = (sqrDistance, sqrDistance);
                (nearest, nearestObjectInteractPosition) = (interactable, node);
            }
        }

        NearestInteractable = nearest;
    }

    private static bool IsReachable(Vector3 node)
    {
        if (MathF.Abs(node.y - PlayerManager.Position.y) > SameFloor) return false;
        var from = PlayerManager.Position.AddY(EyeHeight);
        var way = node.AddY(EyeHeight) - from;
        return !Physics.RayCast(from, way, out _, way.Length, PlayerManager.PlayerMask);
    }

    private void ShowHint()
    {
        var nearest = NearestInteractable;
        if (PlayerManager.IsInventoryOpen)
        {
            if (nearest is not { CanReceiveItem: true })
                IngameUIManager.SetButtonHint(ButtonHintType.UseItem, "EMPTY", "ACTION_CLOSE_INVENTORY", "EMPTY");
            else
                IngameUIManager.SetButtonHint(
                    ButtonHintType.Use | ButtonHintType.UseItem | ButtonHintType.Title, nearest.Title, "ACTION_CLOSE_INVENTORY",
                    "ACTION_USE_ITEM");
        }
        else if (nearest is null || !PlayerManager.CanInteractWhenDone)
        {
            IngameUIManager.DisableButtonHint();
        }
        else
        {
            string title = nearest.Title;
            // Without items, the button for using one isn't shown.
            var takes = nearest.CanReceiveItem && PlayerManager.Inventory?.HasItems == true;
            var hint = (nearest.CanUse ? ButtonHintType.Use : 0) | (takes ? ButtonHintType.UseItem : 0) | (title != "EMPTY"
                ? ButtonHintType.Title : 0);
            IngameUIManager.SetButtonHint(hint, title, nearest.CanUse ? nearest.UseTitle : "ACTION_USE");
        }
    }

    private void Forget()
    {
        nearestObjectInteractPosition = null;
        wishedAt = null;
        interactionType = InteractionType.None;
        interactionState = InteractionState.Idle;
    }
}
