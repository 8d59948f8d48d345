using System;
using System.Collections;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// A question that appears over a menu, with two answers. The answer without consequences is selected first. Only the two answers can be
/// selected.
/// </summary>
public sealed partial class PopupMenuComponent : Component
{
    private static readonly Localization Nothing = LocalizationID.EMPTY;

    public WiredCalls onPopupEnter = new();
    public WiredCalls onPopupExit = new();
    public NavigationMenuComponent acceptNavigation = null!;
    public NavigationMenuComponent backNavigation = null!;
    public TextElement text = null!;

    /// <summary>Blurs the menu behind the question.</summary>
    public Graphic? blurGraphics;

    public CanvasGroup canvasGroup = null!;

    /// <summary>Tween that shows the question at 1 and hides it at 0.</summary>
    public TInterpolator activationInterpolator = null!;

    private readonly SafeAction<bool> onDecisionTaken = new();
    private Localization question;
    private bool active;
    private bool initialized;
    private SceneObject? lastValidSelection;

    /// <summary>Asks the player a question. Returns false if another question is still open.</summary>
    public bool DoPopup(PopupOptions options, Action<bool> callback)
    {
        if (active) return false;
        Initialize();
        canvasGroup.Interactable = false;
        activationInterpolator.SetT(0f);
        Object.SetActive(true);
        Offer(backNavigation, options.LOCALIZATION_backText);
        Offer(acceptNavigation, options.LOCALIZATION_acceptText);
        question = options.LOCALIZATION_text;
        ShowQuestion();
        onDecisionTaken.Subscribe(callback);
        activationInterpolator.SetTarget(1f);
        onPopupEnter.Invoke();
        active = true;
        lastValidSelection = backNavigation.Object;
        SetSelection(lastValidSelection);
        return true;
    }

    public void TakeDecision(bool accept)
    {
        activationInterpolator.SetTarget(0f);
        onDecisionTaken.Invoke(accept);
        onDecisionTaken.Clear();
        onPopupExit.Invoke();
        active = false;
        backNavigation.SetActive(false, instant: false);
        acceptNavigation.SetActive(false, instant: false);
    }

    public void SetSelection(SceneObject selected) => StartRoutine(Select(selected));

    protected override void OnStart()
    {
        Initialize();
        // The strength of the blur is stored in the material, so this component needs a copy of its own.
        if (blurGraphics?.Material is { } material) blurGraphics.Material = material.Copy();
    }

    protected override void OnFrame()
    {
        if (!active) return;
        if (Selection.Current is { } selected
            && (ReferenceEquals(selected, acceptNavigation.Object) || ReferenceEquals(selected, backNavigation.Object)))
            lastValidSelection = selected;
        else if (lastValidSelection is not null) SetSelection(lastValidSelection);
    }

    private void Initialize()
    {
        if (initialized) return;
        initialized = true;
        activationInterpolator.OnStateChanged += HandleFade;
        LocalizationManager.OnLanguageChanged += HandleLanguageChanged;
    }

    private void ShowQuestion() => text.Text = LocalizationManager.Get(question);

    private void HandleLanguageChanged()
    {
        if (active) ShowQuestion();
    }

    private void HandleFade(TInterpolator fade, TInterpolatorState state)
    {
        canvasGroup.Interactable = canvasGroup.BlocksPointer = state is TInterpolatorState.MovingForward
            or TInterpolatorState.ForwardReached;
        if (state == TInterpolatorState.BackwardsReached) Object.SetActive(false);
    }

    private static void Offer(NavigationMenuComponent answer, string label)
    {
        answer.SetActive(label != Nothing, instant: false);
        answer.SetButtonText(label);
    }

    private static IEnumerator Select(SceneObject selected)
    {
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        Selection.Clear();
        if (selected.Exists()) Selection.Select(selected);
    }
}
