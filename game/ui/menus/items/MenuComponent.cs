using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;
using Version = QuenbyCore.Versioning.Version;

/// <summary>A menu item, such as a button, a setting or an answer. Shows its label and reports selections and clicks.</summary>
public class MenuComponent : PingableStateBehaviour, ISelectListener, IDeselectListener, IMoveListener, IPointerEnterListener
{
    public Localization LOCALIZATION_text;
    public bool highlighted;
    public RuntimePlatformMask disableForPlatforms;
    public bool disableForDemo;
    public BehaviourTriggerCollection onButtonClickBehaviours = new("On Button Click");
    public BehaviourTriggerCollection onButtonHoverBehaviours = new("On Button Hover");
    public BehaviourTriggerCollection onButtonLeaveBehaviours = new("On Button Leave");
    public WiredCalls onButtonClickEvents = new();
    public ControlledAudioSourceClip? navigateUpAudio;
    public ControlledAudioSourceClip? navigateDownAudio;
    public ControlledAudioSourceClip? selectAudio;
    public bool isMuted;
    public Color HighlightedTextColor = Color.White;
    public Color DeselectedTextColor = new(0.8f, 0.8f, 0.8f, 0.85f);
    public Color DisabledColor = new(0.8f, 0.8f, 0.8f, 0.35f);

    private readonly SafeAction<bool> onRequestAllInteractable = new();
    private readonly SafeAction<MenuComponent, bool> onHighlightChanged = new();
    private readonly List<TextElement> allDefaultText = [];
    private protected Selectable? selectable;
    private protected bool? lastInteractableState = true;
    private bool isInteractable = true;
    private bool wasClicked;
    private bool isHovering;
    private bool highlightAudioReady;
    private MoveDirection lastMoveDirection = MoveDirection.None;

    public enum TextHighlight
    {
        Highlighted = 0,
        Deselected = 1,
        Disabled = 2,
    }

    /// <summary>Raised with false to disable all other items, and with true to enable them again.</summary>
    public event Action<bool> OnRequestAllInteractable
    {
        add => onRequestAllInteractable.Subscribe(value);
        remove => onRequestAllInteractable.Unsubscribe(value);
    }

    public event Action<MenuComponent, bool> OnHighlightChanged
    {
        add => onHighlightChanged.Subscribe(value);
        remove => onHighlightChanged.Unsubscribe(value);
    }

    public override bool CanBeInvoked => true;

    public override IEnumerable<IActivationNode> Receivers =>
        [.. onButtonClickBehaviours.Receivers, .. onButtonHoverBehaviours.Receivers, .. onButtonLeaveBehaviours.Receivers];

    public override IIdentifiableStateType StateBehaviourType => onButtonClickBehaviours.GetStateType(
        onButtonHoverBehaviours.GetStateType(onButtonLeaveBehaviours.GetStateType(IIdentifiableStateType.NoSaveStateAndNoIdentifier)));

    public virtual bool IsInteractable
    {
        get => isInteractable && (!selectable.Exists() || selectable.IsInteractable);
        set
        {
            if (IsDestroyed) return;
            lastInteractableState = isInteractable;
            isInteractable = value;
            CanvasGroup.Interactable = CanvasGroup.BlocksPointer = value;
        }
    }

    public virtual bool Highlighted
    {
        get => highlighted;
        set
        {
            if (highlighted != value)
            {
                highlighted = isHovering = value;
                onButtonHoverBehaviours.Invoke(this, value, 0f);
                onButtonLeaveBehaviours.Invoke(this, !value, 0f);
                onHighlightChanged.Invoke(this, value);
            }

            RefreshTextHighlight();
        }
    }

    public bool IsMuted
    {
        get => isMuted || !IsInteractable || ScreenFadeManager.IsFading;
        set => isMuted = value;
    }

    /// <summary>Controls the opacity of the item and its label, and whether they react to input.</summary>
    public CanvasGroup CanvasGroup => field.OrNull() ?? (field = Get<CanvasGroup>() ?? Object.Add<CanvasGroup>());

    public TextElement? ButtonText => field.OrNull() ?? (field = GetInChildren<TextElement>());

    /// <summary>Whether the item is hidden on this platform or on demonstration devices.</summary>
    private protected bool IsLeftOut => disableForPlatforms.IsMatch || (disableForDemo && Version.Metadata.ContainsKey("RetailDemo"));

    /// <summary>Disables the item, or restores its previous state.</summary>
    public virtual void SetInteractive(bool interactable)
    {
        if (!interactable)
        {
            IsInteractable = false;
        }
        else if (lastInteractableState is { } before)
        {
            IsInteractable = before;
            lastInteractableState = null;
        }
    }

    public void RequestAllInteractable(bool interactable) => onRequestAllInteractable.Invoke(interactable);

    public virtual void SetButtonText() => SetButtonText(LOCALIZATION_text);

    /// <summary>Shows the text with the given id as the item's label. The label is updated when the player changes the language.</summary>
    public virtual void SetButtonText(string termId)
    {
        if (LocalizationManager.Get(termId) is not { Length: > 0 } text) return;
        SetButtonTextInternal(text);
        LOCALIZATION_text = termId;
    }

    public virtual void SetButtonTextInternal(string text)
    {
        if (ButtonText is { } label) label.Text = text;
        RefreshTextHighlight();
    }

    public void SetTextHighlighted(TextHighlight highlight)
    {
        var color = highlight switch
        {
            TextHighlight.Highlighted => HighlightedTextColor,
            TextHighlight.Deselected => DeselectedTextColor,
            _ => DisabledColor,
        };
        foreach (var text in allDefaultText)
            if (text.Exists()) text.Color = color;
    }

    public void RefreshTextHighlight() => SetTextHighlighted(highlighted ? TextHighlight.Highlighted : TextHighlight.Deselected);

    /// <summary>Called when the player clicks or confirms the item.</summary>
    public virtual void OnButtonClick()
    {
        if (!IsInteractable) return;
        wasClicked = true;
        onButtonClickBehaviours.Invoke(this, true, 0f);
        onButtonClickEvents.Invoke();
        selectAudio.SafePlay();
    }

    /// <summary>Called at the end of the frame in which the item was activated.</summary>
    public virtual void OnActivate() => SetButtonText();

    public virtual void HandleLanguageChanged() => SetButtonText();

    public virtual void OnSelect(InterfaceEvent? data)
    {
        if (!IsInteractable)
        {
            Highlighted = false;
            return;
        }

        // The direction from which the player reached the item determines its sound.
        lastMoveDirection = data is MoveEvent move ? move.Direction : MoveDirection.None;
        if (data is not null && !highlighted) highlightAudioReady = true;
        Highlighted = true;
    }

    public virtual void OnDeselect(InterfaceEvent? data) => Highlighted = false;

    public virtual void OnMove(MoveEvent data)
    {
        lastMoveDirection = data.Direction;
        if (OnMove(data.Vector)) data.Used = true;
    }

    /// <summary>
    /// Called when the player presses a direction while the item is selected. Returns true if this changes the item's value instead of the
    /// selection.
    /// </summary>
    public virtual bool OnMove(Vector2 axis) => false;

    public virtual void OnPointerEnter(PointerEvent data)
    {
        if (selectable.Exists()) selectable.Select();
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.Bool or PingParameterType.BoolExtra1 or PingParameterType.BoolExtra2;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.Bool:
                isMuted = parameter.boolParameter;
                break;
            case PingParameterType.BoolExtra1:
                isMuted = parameter.boolParameterExtra1;
                break;
            case PingParameterType.BoolExtra2:
                IsInteractable = parameter.boolParameterExtra2;
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    public override void Propagate()
    {
        onButtonClickBehaviours.Propagate(this, wasClicked, 0f);
        onButtonHoverBehaviours.Propagate(this, isHovering, 0f);
        onButtonLeaveBehaviours.Propagate(this, !isHovering, 0f);
    }

    public override void GetState(IWriter writer)
    {
        var flags = new BooleanWriter(writer);
        flags.Write(wasClicked);
        flags.Write(isHovering);
        flags.Close();
    }

    public override void SetState(IReader reader)
    {
        var flags = new BooleanReader(reader);
        wasClicked = flags.Read();
        isHovering = flags.Read();
    }

    protected override void OnReset()
    {
        navigateUpAudio = FindSound("scrollup");
        navigateDownAudio = FindSound("scrolldown");
        selectAudio = FindSound("select");
    }

    protected override void OnCreated()
    {
        selectable = GetInChildren<Selectable>(includeInactive: true);
        GetAllInChildren(allDefaultText, includeInactive: true);
        SetButtonText();
        SetTextHighlighted(TextHighlight.Deselected);
        if (IsLeftOut) Object.SetActive(false);
    }

    protected override void OnStart()
    {
        if (IsLeftOut) return;
        base.OnStart();
        LocalizationManager.OnLanguageChanged += HandleLanguageChanged;
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnEnabled() => StartRoutine(Activate());
    protected override void OnDisabled() => Highlighted = false;

    protected override void OnFrame()
    {
        if (!highlightAudioReady || IngameUIManager.CurrentUIType != IngameUIManager.UIType.Controller) return;
        highlightAudioReady = false;
        if (!IsMuted) (lastMoveDirection is MoveDirection.Up or MoveDirection.Right ? navigateUpAudio : navigateDownAudio).SafePlay();
    }

    private IEnumerator Activate()
    {
        yield return Wait.FrameEnd;
        if (Object.ActiveInHierarchy) OnActivate();
    }

    private ControlledAudioSourceClip? FindSound(string name)
    {
        var sources = new List<ControlledAudioSource>();
        GetAllInChildren(sources, includeInactive: true);
        return sources.Find(source => source.Name.Contains(name, StringComparison.OrdinalIgnoreCase)) is { } found
            ? new ControlledAudioSourceClip { audioSource = found }
            : null;
    }
}
