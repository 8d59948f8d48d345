using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A menu item with a function for the whole menu, such as Back. It can react to its button while another item is selected, and shows that
/// button's icon. Visible only while it can be used.
/// </summary>
public partial class NavigationMenuComponent : MenuComponent
{
    public bool activeOnCreation;
    public bool onlyListenIfHighlighted = true;

    /// <summary>Whether the item stays enabled while the menu disables all others. Used for the answers to a question.</summary>
    public bool ignoreInteractableChange;

    /// <summary>Whether the item triggers a function of the menu, and is shown and hidden by the menu.</summary>
    public bool defaultNavigationBehaviour = true;

    public bool showButtonHints = true;
    public bool allowActivation = true;
    public Navigation navigationType = Navigation.Any;

    /// <summary>The object that is selected when this item disappears.</summary>
    public SceneObject? setSelection;

    public Transform? buttonHintParent;
    public TInterpolator? interpolator;

    /// <summary>
    /// Objects that contain menu pages. When the player presses up on this item, the last item of the most recently opened of these pages
    /// is selected.
    /// </summary>
    public SceneObject[] containerNavigationTargets = [];

    public Selectable? leftNavigation;
    public Selectable? rightNavigation;

    private readonly SafeAction<Navigation> requestNavigationAction = new();
    private Button? button;
    private bool waitFrame;
    private SceneObject? lastHint;
    private MenuContainer? currentContainer;

    public event Action<Navigation> OnRequestNavigationAction
    {
        add => requestNavigationAction.Subscribe(value);
        remove => requestNavigationAction.Unsubscribe(value);
    }

    public Engine.InputAction? Action => navigationType switch
    {
        Navigation.Back => ActionSet.Back,
        Navigation.Revert => ActionSet.Revert,
        Navigation.Apply => ActionSet.Apply,
        Navigation.Select => ActionSet.Select,
        Navigation.Close => ActionSet.Close,
        _ => null,
    };

    public static MenuAction ActionSet => InputManager.MenuAction;

    public override bool IsInteractable
    {
        get => base.IsInteractable;
        set
        {
            base.IsInteractable = value;
            if (button.Exists()) button.Interactable = value;
        }
    }

    public override bool Highlighted
    {
        get => base.Highlighted;
        set
        {
            base.Highlighted = value;
            UpdateNavigationTargets();
        }
    }

    public override void SetInteractive(bool interactable)
    {
        waitFrame = true;
        UpdateNavigationTargets();
        if (interactable || !ignoreInteractableChange) base.SetInteractive(interactable);
    }

    public void SetActive(bool active, bool instant)
    {
        UpdateNavigationTargets();
        if (active && !allowActivation) return;
        if (!active && IsInteractable && setSelection.Exists() && ReferenceEquals(Selection.Current, Object))
            Selection.Select(setSelection);
        IsInteractable = waitFrame = active;
        // Discards the stored state. Otherwise the menu would enable this hidden item when it restores the states of all items.
        lastInteractableState = null;
        if (!interpolator.Exists())
        {
            Object.SetActive(active);
        }
        else if (instant)
        {
            interpolator.SetT(active ? 1f : 0f);
            Object.SetActive(active);
        }
        else
        {
            if (active) Object.SetActive(true);
            interpolator.SetTarget(active ? 1f : 0f);
        }

        // The button icon is added last, because it can contain a text, and a new menu item uses the first text that it finds as its label.
        if (active) SetButtonHint();
    }

    public void SetActivationOverride(bool active)
    {
        allowActivation = active;
        SetActive(active, instant: false);
    }

    /// <summary>
    /// Called when the menu shows or hides all items with a certain function. By default, this item reacts if it has this function.
    /// </summary>
    public virtual void HandleNavigationEvent(Navigation type, bool active)
    {
        if (type == Navigation.Any || (defaultNavigationBehaviour && type == navigationType)) SetActive(active, instant: false);
    }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        if (defaultNavigationBehaviour) requestNavigationAction.Invoke(navigationType);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool or PingParameterType.BoolExtra1;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.BoolExtra1) SetActivationOverride(parameter.boolParameterExtra1);
        else base.AppearPinged(sender, parameter);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        button = Get<Button>();
        SetActive(activeOnCreation, instant: false);
    }

    protected override void OnStart()
    {
        base.OnStart();
        InputManager.BindingSourceTypeChanged += HandleBindingSourceType;
        var pages = new List<MenuContainer>();
        foreach (var target in containerNavigationTargets)
        {
            target.GetAllInChildren(pages, includeInactive: true);
            foreach (var page in pages) page.OnRequestActivation += HandlePageActivation;
            pages.Clear();
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (onlyListenIfHighlighted && !highlighted) return;
        if (waitFrame)
        {
            // Ignores input in the first frame. Otherwise the button press that has made the item visible would trigger it, too.
            waitFrame = false;
            return;
        }

        if (!IsInteractable) return;
        if (highlighted) UpdateNavigationTargets();
        if (navigationType == Navigation.Any ? InputManager.AnyInputButton : Action?.WasPressed == true) OnButtonClick();
    }

    private void HandlePageActivation(MenuContainer page, MenuContainer.ActivationDirection direction) => currentContainer = page;

    private void HandleBindingSourceType(BindingSourceType type) => SetButtonHint();

    private void UpdateNavigationTargets()
    {
        if (!button.Exists()) return;
        var neighbours = button.Neighbours;
        if (currentContainer.OrNull() is { } page)
            for (var i = page.ChildMenuComponents.Count - 1; i >= 0; i--)
                if (page.ChildMenuComponents[i] is { IsDestroyed: false, ActiveSelf: true } item
                    && item.Get<Selectable>() is { Interactable: true } above)
                {
                    neighbours.up = above;
                    break;
                }

        if (rightNavigation.Exists()) neighbours.right = rightNavigation.Interactable ? rightNavigation : null;
        if (leftNavigation.Exists()) neighbours.left = leftNavigation.Interactable ? leftNavigation : null;
        neighbours.isExplicit = true;
        button.Neighbours = neighbours;
    }

    private void SetButtonHint()
    {
        if (!showButtonHints || !buttonHintParent.Exists()) return;
        if (lastHint.Exists()) PoolManager.Free(lastHint);
        lastHint = Action is { } action
            ? ButtonHintUtility.GetButtonHint(action, InputManager.LastBindingSourceType, ButtonHintUtility.PlaceHolderStrategy.Null)
            : null;
        lastHint?.Transform.SetParent(buttonHintParent, keepWorldPlacement: false);
        buttonHintParent.Object.SetActive(lastHint is not null);
    }
}
