/*
 * Keeps the value and the maximum of a gauge, and the behaviour that the health and experience
 * gauges share. OnCreated prepares references and measurements; OnStart then subscribes to events
 * and runs HandlePostLoad, so a fresh scene takes the same path as a loaded save. New numbers
 * enter through HandleValueChange, which starts the movement of the liquid, and
 * HandleMaxValueChange, which invokes the triggers. The maximum has to arrive before the value,
 * because the value is clamped to it.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>A vertical glass gauge with liquid, with one section for each unit of its maximum.</summary>
public abstract partial class BarUI : PingableStateBehaviour
{
    /// <summary>Game seconds without sounds after loading a save.</summary>
    private const float QuietAfterLoad = 2f;

    public InspectorSetup setup = new();
    public BehaviourTriggerCollection onMaxValueIncreased = new("On Max Value Increased");
    public BehaviourTriggerCollection onShouldMoveBarUp = new("On Should Move Bar Up");

    protected RectTransform cachedRectTransform = null!;
    /// <summary>
    /// Set by the derived gauges at the end of HandlePostLoad, once the current numbers have been
    /// read.
    /// </summary>
    protected bool initialized;
    /// <summary>
    /// Starts as true, so that filling the gauge for the first time is as quiet as loading a save.
    /// Unmute clears it.
    /// </summary>
    protected bool muteAudioEffects = true;
    protected int internalMaxValue;
    private readonly SafeAction<float, float> onSectionsRebuilt = new();
    private float internalValue;
    /// <summary>
    /// This flag and the next one record that a trigger has been invoked. They are saved, and
    /// Propagate passes them on to the receivers.
    /// </summary>
    private bool wasBarShouldMoveUpInvoked;
    private bool wasMaxValueIncreased;

    /// <summary>Raised with the value and the maximum when the sections have been rebuilt.</summary>
    public event Action<float, float> OnSectionsRebuilt
    {
        add => onSectionsRebuilt.Subscribe(value);
        remove => onSectionsRebuilt.Unsubscribe(value);
    }

    public float InternalValue
    {
        get => internalValue;
        // The right side is evaluated first, so LastValue receives the old value: setting 5 after
        // 3 leaves 3 in LastValue. Setting 5 again makes both equal, which reads as no change.
        protected set => (LastValue, internalValue) = (internalValue, value);
    }

    public int MaxValue => internalMaxValue;
    public float LastValue { get; protected set; }
    /// <summary>
    /// The value is a float, so 2 of 5 gives 0.4. A maximum of 0 gives 0 instead of a division by
    /// zero.
    /// </summary>
    public float NormalizedValue => internalMaxValue > 0 ? internalValue / internalMaxValue : 0f;
    public override bool CanBeInvoked => true;
    public override IEnumerable<IActivationNode> Receivers => onMaxValueIncreased.Receivers.Concat(onShouldMoveBarUp.Receivers);

    public override IIdentifiableStateType StateBehaviourType =>
        onMaxValueIncreased.GetStateType(onShouldMoveBarUp.GetStateType(IIdentifiableStateType.NoSaveStateAndNoIdentifier));

    public virtual void HandleValueChange(int newValue) => HandleValueChangeInternal(newValue, silent: false);
    public virtual void HandleMaxValueChange(int newMaxValue) => HandleMaxValueChangeInternal(newMaxValue, silent: false);

    /// <summary>Rebuilds the gauge for its current maximum.</summary>
    public abstract void RefreshAppearance();

    public virtual void TryMoveBarUp()
    {
        wasBarShouldMoveUpInvoked = true;
        onShouldMoveBarUp.Invoke(this, true, 0f);
    }

    protected virtual void HandleValueChangeInternal(int newValue, bool silent)
    {
        // With a maximum of 3, a new value of 5 is stored as 3. The maximum must not be negative,
        // because Math.Clamp throws when its limits are reversed.
        InternalValue = Math.Clamp(newValue, 0, internalMaxValue);
        // An unchanged value counts as gaining.
        liquidDirection = internalValue < LastValue ? LiquidDirection.Losing : LiquidDirection.Gaining;
        PlayChange(newValue);
        StartGaugeAnimation();
    }

    protected virtual void HandleMaxValueChangeInternal(int newMaxValue, bool silent)
    {
        // An unchanged maximum ends here, so reading the same one again after a load doesn't
        // invoke the triggers.
        if (newMaxValue == internalMaxValue) return;
        internalMaxValue = newMaxValue;
        wasMaxValueIncreased = true;
        onMaxValueIncreased.Invoke(this, true, 0f);
        // Loading passes silent as true, so that a restored maximum doesn't start the growth of
        // the gauge.
        if (!silent) TryMoveBarUp();
    }

    /// <summary>Subscribes to the events that report new values.</summary>
    protected abstract void HookupEvents();

    protected abstract void InheritedCreationStep();
    protected virtual void HandlePreLoad() => muteAudioEffects = true;
    protected virtual void HandlePostLoad() => StartRoutine(Unmute());

    /// <summary>
    /// The accepted types are those that AppearPinged handles: a reset rebuilds the gauge, and a
    /// number sets the glow.
    /// </summary>
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Reset or PingParameterType.Float;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Reset) RefreshAppearance();
        else if (parameter.parameterType == PingParameterType.Float) SetFluidGlow(parameter.floatParameter);
    }

    public override void Propagate()
    {
        onMaxValueIncreased.Propagate(this, wasMaxValueIncreased, 0f);
        onShouldMoveBarUp.Propagate(this, wasBarShouldMoveUpInvoked, 0f);
    }

    /// <summary>
    /// Packs both flags into one byte. SetState must read them from the same positions, 0 and 1, or
    /// saved games would swap them.
    /// </summary>
    public override void GetState(IWriter writer) =>
        writer.WriteByte(BooleanPacker.Set(BooleanPacker.Set(0, 0, wasBarShouldMoveUpInvoked), 1, wasMaxValueIncreased));

    public override void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        (wasBarShouldMoveUpInvoked, wasMaxValueIncreased) = (BooleanPacker.Get(pack, 0), BooleanPacker.Get(pack, 1));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Needed before ResizeToSprite, which takes the width of the gauge from it.
        cachedRectTransform = (RectTransform)Transform;
        setup.fluidGlowInterpolator.SetTarget(0f);
        // Lets the gauge start with a valid maximum. If the first reported maximum is the same
        // number, it counts as unchanged.
        internalMaxValue = minimumPossibleSections;
        gaugeAnchorPosition = ((RectTransform)setup.gauge.Transform).AnchoredPosition;
        // The section image serves only as a template. SetupSections activates the copies.
        setup.barSection.Object.SetActive(false);
        InheritedCreationStep();
        sectionDimensions = ResizeToSprite(setup.barSection);
        setup.fluidGlowInterpolator.OnStateChanged += HandleGlowState;
    }

    protected override void OnStart()
    {
        base.OnStart();
        SaveManager.OnPostLoad += HandlePostLoad;
        SaveManager.OnPreLoad += HandlePreLoad;
        // Subscribes before the current numbers are read below, so that no change in between is
        // lost.
        HookupEvents();
        HandlePostLoad();
    }

    protected override void OnDestroyed()
    {
        // These events belong to SaveManager and not to the gauge, so a remaining subscription
        // would call a destroyed object.
        SaveManager.OnPostLoad -= HandlePostLoad;
        SaveManager.OnPreLoad -= HandlePreLoad;
    }

    private IEnumerator Unmute()
    {
        yield return Wait.Seconds(QuietAfterLoad);
        muteAudioEffects = false;
    }

    [Serializable]
    public sealed class InspectorSetup
    {
        /// <summary>The parent of the middle sections. Defaults to the gauge itself.</summary>
        public RectTransform? sectionParent;

        public Image barBottom = null!;
        public Image barSection = null!;
        public Image barTop = null!;

        /// <summary>Layout element whose height is that of the liquid.</summary>
        public LayoutElement gauge = null!;

        /// <summary>Makes the liquid glow when it moves to 1.</summary>
        public TInterpolator fluidGlowInterpolator = null!;
    }
}
