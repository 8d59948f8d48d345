using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// A page of a menu. It opens and closes as a whole, remembers the last selected item, and can stay open next to certain other pages.
/// </summary>
public sealed class MenuContainer : PingableStateBehaviour
{
    public List<MenuContainer> coexistableMenus = [];

    /// <summary>Whether this page stays open next to those in <see cref="coexistableMenus"/>.</summary>
    public bool coexisterParent;

    public BehaviourTriggerCollection onActivated = new("On Activated");
    public BehaviourTriggerCollection onDeactivated = new("On Deactivated");
    public BehaviourTriggerCollection onChildFocus = new("On Child Focus");
    public BehaviourTriggerCollection onChildUnfocus = new("On Child Unfocus");

    /// <summary>The last selected item, which is selected again when the page opens.</summary>
    public MenuComponent? deactivationSelected;

    /// <summary>Tween that shows the page at 1 and hides it at 0.</summary>
    public TInterpolator interpolator = null!;

    private readonly SafeAction<MenuContainer, ActivationDirection> requestActivation = new();
    private List<SceneObject> childMenuComponents = [];
    private int target;
    private bool state;
    private bool initialized;

    public enum ActivationDirection
    {
        None = 0,
        Forwards = 1,
        Backwards = 2,
    }

    /// <summary>
    /// Raised when the page is about to open, so that other pages can close. The arguments are this page and the direction of the
    /// navigation.
    /// </summary>
    public event Action<MenuContainer, ActivationDirection> OnRequestActivation
    {
        add => requestActivation.Subscribe(value);
        remove => requestActivation.Unsubscribe(value);
    }

    /// <summary>Whether the page is open. False as soon as it starts to close.</summary>
    public bool IsOpen => target == 1;

    public override bool CanBeInvoked => true;
    public override IEnumerable<IActivationNode> Receivers => [.. onActivated.Receivers, .. onDeactivated.Receivers];

    public override IIdentifiableStateType StateBehaviourType =>
        onActivated.GetStateType(onDeactivated.GetStateType(IIdentifiableStateType.NoSaveStateAndNoIdentifier));

    /// <summary>The objects of all items, including hidden ones.</summary>
    public List<SceneObject> ChildMenuComponents
    {
        get
        {
            Initialize();
            return childMenuComponents;
        }
        set => childMenuComponents = value;
    }

    public void Activate() => Activate(ActivationDirection.Forwards);

    public void Activate(ActivationDirection direction)
    {
        if (direction == ActivationDirection.Forwards && !IsActiveAndEnabled)
            AnalyticsManager.SendEvent(Analytic.MenuVisit, ("menu_name", Name));
        requestActivation.Invoke(this, direction);
        SetActivation(true, null);
    }

    public void Deactivate() => SetActivation(false, null);

    /// <param name="activatedMenu">The page that opens instead.</param>
    public void SetActivation(bool state, MenuContainer? activatedMenu)
    {
        Initialize();
        target = state || (coexisterParent && activatedMenu.Exists() && CanCoexistWith(activatedMenu)) ? 1 : 0;
        Object.SetActive(true);
        interpolator.SetTarget(target);
        // A closing page accepts no more input, because a player who presses a button during the animation already means the next page.
        if (Get<CanvasGroup>() is { } group) group.Interactable = group.BlocksPointer = IsOpen;
        if (state && FindFirstSelection() is { } first) SetSelection(first);
        this.state = state;
        onActivated.Invoke(this, state, 0f);
        onDeactivated.Invoke(this, !state, 0f);
    }

    /// <summary>Hides the page immediately, without signals.</summary>
    public void Hide()
    {
        target = 0;
        Object.SetActive(false);
    }

    public void HandleOtherMenuActivation(MenuContainer activatedMenu) => SetActivation(false, activatedMenu);
    public bool CanCoexistWith(MenuContainer? other) => other is not null && coexistableMenus.Contains(other);
    public void SetSelection(SceneObject selected) => StartRoutine(Select(selected));

    /// <summary>Called when an item of the menu is highlighted or is no longer highlighted.</summary>
    /// <param name="lastHighlight">The item that was selected before.</param>
    public void HandleSelectionChanged(MenuComponent item, SceneObject? lastHighlight)
    {
        if (!IsActiveAndEnabled) return;
        var contains = ChildMenuComponents.Contains(item.Object);
        if (contains) deactivationSelected = item;
        if (contains != (lastHighlight is not null && ChildMenuComponents.Contains(lastHighlight)))
            (contains ? onChildFocus : onChildUnfocus).Invoke(this, true, 0f);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool && !parameter.boolParameter) Deactivate();
        else Activate();
    }

    public override void Propagate()
    {
        onActivated.Propagate(this, state, 0f);
        onDeactivated.Propagate(this, !state, 0f);
    }

    public override void GetState(IWriter writer) => writer.Write(state);
    public override void SetState(IReader reader) => state = reader.ReadBoolean();

    protected override void OnReset()
    {
        interpolator = Get<TInterpolator>()!;
        if (Get<CanvasGroupInterpolatee>() is not { } fade || interpolator is null) return;
        interpolator.interpolateeBehaviours = [fade];
        interpolator.setTAtStart = false;
        (interpolator.durationIn, interpolator.durationOut) = (0.3f, 0.2f);
        fade.alphaControlsInteraction = true;
    }

    protected override void OnCreated() => Initialize();

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    private void Initialize()
    {
        if (initialized) return;
        initialized = true;
        var items = new List<MenuComponent>();
        GetAllInChildren(items, includeInactive: true);
        foreach (var item in items) childMenuComponents.Add(item.Object);
        interpolator.OnStateChanged += HandleFade;
    }

    private void HandleFade(TInterpolator fade, TInterpolatorState fadeState)
    {
        if (fadeState == TInterpolatorState.BackwardsReached && target == 0) Object.SetActive(false);
    }

    private SceneObject? FindFirstSelection()
    {
        if (deactivationSelected.Exists() && deactivationSelected.IsInteractable) return deactivationSelected.Object;
        foreach (var item in childMenuComponents)
            if (item.Exists() && item.ActiveInHierarchy) return item;
        return null;
    }

    /// <summary>Selects an item after two frames, because the items must first determine whether they can be used.</summary>
    private IEnumerator Select(SceneObject selected)
    {
        Selection.Clear();
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        if (selected.Exists() && IsOpen) Selection.Select(selected);
    }
}
