using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>A card with a collectible picture, its title and description.</summary>
public sealed class CollectibleUI : ErrorLessStateBehaviour, IActivationNode
{
    public TInterpolator interpolator = null!;

    /// <summary>The parent of the icon for the closing button.</summary>
    public Transform? buttonHintHolder;

    public Image image = null!;
    public TextElement? description;
    public TextElement? title;
    public BehaviourTriggerCollection onActivation = new();
    public BehaviourTriggerCollection onDeactivation = new();

    /// <summary>Seconds after which the card closes by itself.</summary>
    public float ingameStayDuration = 10f;

    private readonly SafeAction<bool> onVisibilityStateChanged = new();
    private SceneObject? lastHint;
    private float hideTime;
    private bool isVisible;

    public event Action<bool> OnVisibilityStateChanged
    {
        add => onVisibilityStateChanged.Subscribe(value);
        remove => onVisibilityStateChanged.Unsubscribe(value);
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;
    public IEnumerable<IActivationNode> Receivers => onActivation.Receivers.Concat(onDeactivation.Receivers);
    public Vector3 Position => Transform.Position;

    public bool IsVisible
    {
        get => isVisible;
        private set
        {
            if (isVisible == value) return;
            isVisible = value;
            onActivation.Invoke(this, value, 0f);
            onDeactivation.Invoke(this, !value, 0f);
            if (interpolator.Exists()) interpolator.SetTarget(value ? 1f : 0f);
            if (value) ShowButtonHint();
            onVisibilityStateChanged.Invoke(value);
        }
    }

    public void SetVisible(bool visible, Collectible? collectible)
    {
        if (collectible is not null)
        {
            image.Sprite = collectible.sprite;
            if (description.Exists()) description.Text = LocalizationManager.Get(collectible.LOCALIZATION_description);
            if (title.Exists()) title.Text = LocalizationManager.Get(collectible.LOCALIZATION_title);
        }

        hideTime = visible ? Time.Now + ingameStayDuration : 0f;
        IsVisible = visible;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        InputManager.InputDeviceChanged += HandleDeviceChanged;
        InputManager.BindingSourceTypeChanged += HandleBindingSourceType;
    }

    protected override void OnDestroyed()
    {
        InputManager.InputDeviceChanged -= HandleDeviceChanged;
        InputManager.BindingSourceTypeChanged -= HandleBindingSourceType;
    }

    protected override void OnFrame()
    {
        if (isVisible && Time.Now >= hideTime) IsVisible = false;
    }

    private void HandleBindingSourceType(BindingSourceType type) => HandleDeviceChanged(null);

    private void HandleDeviceChanged(InputDevice? device)
    {
        if (isVisible) ShowButtonHint();
    }

    private void ShowButtonHint()
    {
        if (!buttonHintHolder.Exists() || IngameUIManager.CurrentUIType != IngameUIManager.UIType.Controller) return;
        if (lastHint.Exists()) PoolManager.Free(lastHint);
        lastHint = ButtonHintUtility.GetButtonHint(InputManager.MenuAction.Back);
        lastHint?.Transform.SetParent(buttonHintHolder, keepWorldPlacement: false);
        buttonHintHolder.Object.SetActive(lastHint is not null);
    }

    public void Propagate()
    {
        onActivation.Propagate(this, isVisible, 0f);
        onDeactivation.Propagate(this, !isVisible, 0f);
    }

    public override void SetState(IReader reader)
    {
        isVisible = reader.ReadBoolean();
        var timeLeft = reader.ReadSingle();
        hideTime = isVisible ? Time.Now + timeLeft : 0f;
        if (interpolator.Exists()) interpolator.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(isVisible);
        writer.Write(isVisible ? hideTime - Time.Now : 0f);
        if (interpolator.Exists()) interpolator.GetState(writer);
    }
}
