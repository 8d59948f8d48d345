using System;
using Engine;

/// <summary>The course of an interaction, from the button press to the end of the hand animation.</summary>
public sealed partial class PlayerInteract
{
    public ControlledAudioSource? errorSpeech;
    public ControlledAudioSource? errorScrapbookSpeech;
    public Vibration? interactVibration;
    public float interactVibrationDuration = 0.2f;

    /// <summary>Maximum time in seconds for which a button press is remembered during an attack or a dodge.</summary>
    private const float LongestWish = 0.7f;

    private InteractionType interactionType;

    /// <summary>
    /// The node at which the hero uses the object. Stored while he walks there, because another object may be nearer by now.
    /// </summary>
    private InteractNode? currentNode;

    private InventoryItemType currentItem;
    private int useReadInFrame = -1;

    /// <summary>Time at which the player pressed the use button during an attack or a dodge, or null if there was no such press.</summary>
    private float? wishedAt;

    private Action<Interactable>? onBroken;

    /// <summary>Uses an item on the nearest object.</summary>
    public void UseItem(InventoryItemType item)
    {
        if (NearestInteractable is not { } nearest || !nearest.CanReceiveThisItem(item)
            || (nearest.WalkBeforeUseItem && !PlayerManager.CanAutoWalk))
        {
            CurrentInteractable = null;
            Refuse(item == InventoryItemType.HEROSPICTURE ? ErrorSpeechType.Scrapbook : ErrorSpeechType.Default);
            return;
        }

        (interactionType, currentItem) = (InteractionType.UseItem, item);
        CurrentInteractable = nearest;
        if (nearest.WalkBeforeUseItem) WalkToObject();
        else if (!nearest.UseItem(item)) Refuse(ErrorSpeechType.Default);
    }

    /// <summary>Ends the interaction and its hand animation.</summary>
    public void StopInteract()
    {
        if (PlayerManager.Parameters?.GetBool(PlayerAnimatorParameter.Interact) != true) return;
        PlayerManager.Parameters.SetBool(PlayerAnimatorParameter.Interact, false);
        CurrentInteractable?.OnInteractEndAnimation();
    }

    public void BreakInteraction()
    {
        CurrentInteractable?.SetBeingUsed(false, null);
        StopInteract();
    }

    public void AutoMoveFinished(bool success) => InteractPositionReached(success);

    /// <summary>Called by the animation clips when the hero's hand reaches the object.</summary>
    public void InteractAnimationEventHandler()
    {
        if (interactionState != InteractionState.PreInteract) return;
        interactionState = InteractionState.PostUse;
        Use();
    }

    private void ReadUse()
    {
        if (useReadInFrame == Time.FrameCount) return;
        useReadInFrame = Time.FrameCount;
        // The use button is ignored during a scripted walk, which the player can't interrupt, and during a scene transition, because the
        // object would only react when the hero returns to the scene.
        if (TimeManager.IsPaused || SceneManager.IsUnderWay || !IsUseWished() || !PlayerManager.CanUseControls
            || PlayerManager.IsInventoryOpen || PlayerManager.Inventory?.WasClosedInThisFrame == true
            || IngameUIManager.Inventory is { IsAnimatingInventory: true, IsShowingNewItem: false }) return;
        if (NearestInteractable is { WalkBeforeUseItem: true } && !PlayerManager.CanAutoWalk) return;

        if (NearestInteractable is { CanUse: true } nearest)
        {
            interactionType = InteractionType.Use;
            CurrentInteractable = nearest;
            if (nearest.WalkBeforeUse && PlayerManager.CanAutoWalk)
            {
                WalkToObject();
                return;
            }

            if (SetInteracting())
            {
                StartInteract(nearest.UseType);
                return;
            }

            CurrentInteractable = null;
        }

        Refuse(ErrorSpeechType.Default);
    }

    /// <summary>
    /// Whether to use an object now. A press during an attack or a dodge takes effect afterwards, because a dodge can still bring the hero
    /// to the object. The press is remembered for a limited time, or as long as the button is held.
    /// </summary>
    private bool IsUseWished()
    {
        var use = InputManager.GameAction.Use;
        var isBusy = PlayerManager.State.IsAny(PlayerState.Attacking | PlayerState.Dodging);
        if (use.WasPressed) wishedAt = isBusy ? Time.Now : null;
        if (wishedAt is not { } since) return use.WasPressed;
        if (isBusy && (use.IsHeld || Time.Now < since + LongestWish)) return false;
        wishedAt = null;
        return !isBusy;
    }

    private void WalkToObject()
    {
        if (!nearestObjectInteractPosition.Exists()) return;
        interactionState = InteractionState.WalkingToObject;
        currentNode = nearestObjectInteractPosition;
        PlayerManager.AutoMove?.TravelToDestination(
            null, new PlayerAutoMove.PathNode(currentNode.MoveDestination, currentNode.Transform.Rotation), 1f, float.PositiveInfinity,
            float.PositiveInfinity, this);
    }

    private void WatchWalk()
    {
        var isCalledOff = InputManager.GameAction.Cancel.WasPressed || InputManager.GameAction.Attack.WasPressed;
        if (!isCalledOff && CurrentInteractable?.CanInteract != false && PlayerManager.InState(PlayerState.AutoWalking)) return;
        PlayerManager.AutoMove?.EndOwnPath();
        interactionState = InteractionState.Idle;
        CurrentInteractable = null;
    }

    private void InteractPositionReached(bool targetReached)
    {
        if (targetReached && SetInteracting())
        {
            interactionState = InteractionState.RotatingToObject;
            return;
        }

        interactionState = InteractionState.Idle;
        CurrentInteractable = null;
    }

    private void TurnToObject()
    {
        // Ends the interaction if it was interrupted or the object was destroyed.
        if (CurrentInteractable is null || !currentNode.Exists() || !PlayerManager.InState(PlayerState.Interacting))
        {
            interactionState = InteractionState.Idle;
            PlayerManager.RemoveState(PlayerState.Interacting);
            return;
        }

        var goal = currentNode.Transform.Rotation;
        var speed = PlayerManager.Movement is { } movement
            ? MathF.Max(movement.stationaryTurnSpeed, movement.movingTurnSpeed) : float.PositiveInfinity;
        PlayerManager.Rotation = Quaternion.RotateTowards(PlayerManager.Rotation, goal, speed * Time.Delta);
        if (Vector3.Dot(PlayerManager.Forward, goal * Vector3.Forward) < 0.9999f) return;
        PlayerManager.Movement?.ForceSpeed(0f);
        PlayerManager.Rotation = goal;
        switch (interactionType)
        {
            case InteractionType.UseItem: StartInteract(UseType.Grab); break;
            case InteractionType.Use: StartInteract(CurrentInteractable.UseType); break;
            default: this.Error("Unexpected interact mode ({0}).", interactionType); break;
        }
    }

    private void StartInteract(UseType useType)
    {
        interactionState = InteractionState.PreInteract;
        PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.Interact, true);
        if (CurrentInteractable is { } current)
        {
            current.OnInteractStartAnimation();
            PlayerManager.Vibration?.Vibrate(interactVibration, interactVibrationDuration);
        }

        PlayAnimation(useType);
    }

    private void PlayAnimation(UseType useType)
    {
        if (useType is UseType.None or UseType.Place or UseType.Interact or UseType.TurnHandleSlow)
        {
            // These uses have no hand animation that would call the event handler, so they take effect immediately.
            InteractAnimationEventHandler();
            InteractionDone();
            return;
        }

        PlayerManager.Parameters?.SetInt(PlayerAnimatorParameter.InteractState, (int)useType);
        PlayerManager.Movement?.ForceSpeed(0f);
    }

    private void Use()
    {
        if (CurrentInteractable is not { } current) return;
        if (interactionType == InteractionType.UseItem) current.UseItem(currentItem);
        else if (interactionType == InteractionType.Use) current.SetBeingUsed(true, onBroken ??= OnBroken);
        if (!IsHeld(current)) StopInteract();
    }

    /// <summary>Called when the object itself ends the interaction.</summary>
    private void OnBroken(Interactable interactable)
    {
        if (CurrentInteractable is null || ReferenceEquals(CurrentInteractable, interactable)) BreakInteraction();
    }

    private void WatchUse()
    {
        var goesOn = CurrentInteractable is { } current && IsHeld(current) && PlayerManager.InState(PlayerState.Interacting)
            && InputManager.GameAction.Use.IsHeld && !InputManager.GameAction.Attack.WasPressed;
        if (!goesOn) StopInteract();
    }

    /// <summary>Whether the object is used while the button is held, like a crank or something to push.</summary>
    private bool IsHeld(Interactable interactable) =>
        interactionType == InteractionType.Use && interactable.UseType is UseType.TurnHandle or UseType.Push;

    /// <summary>Called when the hero's animator returns to standing and walking.</summary>
    private void OnStandsAgain()
    {
        // The animator also reports this state during the walk to the object and just before the hand animation. The interaction must not
        // end then.
        if (interactionState is InteractionState.PreInteract or InteractionState.PostUse
            && PlayerManager.Parameters?.GetBool(PlayerAnimatorParameter.Interact) == false)
            InteractionDone();
    }

    /// <summary>
    /// Ends an interaction whose hand animation was prevented by a hit. The animator then never reports a return to standing.
    /// </summary>
    private void WatchHands()
    {
        if (PlayerManager.Animator is { } animator && animator.GetCurrentState(0).Is("Locomotion") && !animator.IsInTransition(0))
            OnStandsAgain();
    }

    private void InteractionDone()
    {
        if (interactionType == InteractionType.Use) BreakInteraction();
        else StopInteract();
        interactionState = InteractionState.Idle;
        PlayerManager.RemoveState(PlayerState.Interacting);
    }

    private static bool SetInteracting()
    {
        if (!PlayerManager.CanInteract) return false;
        PlayerManager.AddState(PlayerState.Interacting);
        return true;
    }

    private void Refuse(ErrorSpeechType type)
    {
        var speech = type == ErrorSpeechType.Scrapbook ? errorScrapbookSpeech : errorSpeech;
        if (PlayerManager.CanUseControls && speech is { IsDestroyed: false, IsPlaying: false }) speech.Play();
    }
}
