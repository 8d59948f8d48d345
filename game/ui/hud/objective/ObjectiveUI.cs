using System;
using System.Collections;
using Engine;

/// <summary>What there is to do now, in words, with the sign of the button for it among them.</summary>
public sealed class ObjectiveUI : Component
{
    /// <summary>A picture among the words that no font has: it keeps the place free.</summary>
    private const string PlaceOfSign = "<sprite=0>";

    public TextElement textBox = null!;

    /// <summary>1 shows the line.</summary>
    public TInterpolator interpolation = null!;

    /// <summary>Seconds for which a new objective stays.</summary>
    public float ingameStayDuration = 15f;

    public ControlledAudioSourceClip? objectiveUpdatedSound;
    public float buttonHintSize = 64f;
    public RectTransform? iconTransform;

    private Vector2 iconSize;
    private Rect iconRect;
    private float t;
    private bool isWanted;
    private bool isCovered;

    /// <summary>The words of the objective before are still going.</summary>
    private bool isLate;

    private ObjectiveData objectiveData;
    private string currentLocalization = "";

    public float Alpha => interpolation.T;

    // Nobody reads two things at once, and the settings need the whole width.
    private static bool IsInTheWay => IngameUIManager.LevelText is { textInterpolator.T: > 0f }
        || IngameUIManager.PauseMenu is { IsActive: true, IsOnFirstPage: false };

    public void HandleObjectiveChanged(string objective, bool notify, ObjectiveData data)
    {
        // A reminder is silent, and so is the second of two that come together.
        if (notify && objective != currentLocalization && !objectiveUpdatedSound.SafeIsPlaying()) objectiveUpdatedSound.SafePlay();
        (currentLocalization, objectiveData) = (objective, data);
        t = data.overrideDuration ? data.duration : ingameStayDuration;
        isLate = !notify && interpolation.T > 0f;
        if (!isLate) Refresh();
        ActivateObjectiveUI(notify);
    }

    public void ActivateObjectiveUI(bool state)
    {
        if (!state) t = 0f;
        isWanted = state;
        Show();
    }

    public void SetText(string objective, Engine.InputAction? action)
    {
        textBox.Text = objective is "" or ObjectiveManager.NoObjective
            ? "" : LocalizationManager.Get(objective).Replace("{}", PlaceOfSign, StringComparison.Ordinal);
        iconTransform.OrNull()?.Object.SetActive(false);
        if (action is not null && iconTransform.Exists() && IsActiveAndEnabled) StartRoutine(PlaceSign(action));
    }

    /// <summary>What leads him is shown with all its ways: four keys, or a stick.</summary>
    public static SceneObject? GetButtonHint(Engine.InputAction action) =>
        !ReferenceEquals(action, InputManager.GameAction.Up) ? ButtonHintUtility.GetButtonHint(action)
        : ButtonHintUtility.GetButtonHint(InputManager.LastBindingSourceType is BindingSourceType.Key or BindingSourceType.Mouse
            ? new DeviceControlMapping(DeviceFamily.Steam, DeviceControl.LeftStickUp)
            : new DeviceControlMapping(DeviceFamily.Unknown, DeviceControl.LeftStickUp));

    protected override void OnCreated()
    {
        if (iconTransform.Exists()) (iconSize, iconRect) = (iconTransform.SizeDelta, iconTransform.Rect);
    }

    protected override void OnStart()
    {
        HandleObjectiveChanged(ObjectiveManager.Objective, notify: false, ObjectiveManager.Instance.latestObjectiveData);
        ObjectiveManager.OnObjectiveChanged += HandleObjectiveChanged;
        SaveManager.OnPreLoad += Hide;
        if (PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.Inventory is { } inventory)
            inventory.InventoryChanged += HandleInventory;
        if (IngameUIManager.PhotoBooth is { } booth) booth.PhotoBoothActivated += HandlePhotoBooth;
        if (IngameUIManager.PauseMenu is { } menu) menu.OnActivation += ShowWhile;
        LocalizationManager.OnLanguageChanged += Refresh;
        SaveManager.Configuration.GameActionSet.OnValueSaved += HandleBindings;
        InputManager.BindingSourceTypeChanged += HandleBindingSourceType;
    }

    protected override void OnFrame()
    {
        if (isLate && (isWanted || interpolation.T <= 0f)) Refresh();
        if (!isWanted) return;
        if (IsInTheWay != isCovered) Show();
        if (t <= 0f || isCovered) return;
        t -= Time.Delta;
        if (t <= 0f) ActivateObjectiveUI(false);
    }

    private void Show()
    {
        isCovered = IsInTheWay;
        interpolation.SetTarget(isWanted && !isCovered && textBox.Text.Length > 0 ? 1f : 0f);
    }

    /// <summary>Text that is new has its places only at the frame's end.</summary>
    private IEnumerator PlaceSign(Engine.InputAction action)
    {
        yield return Wait.FrameEnd;
        for (var i = 0; i < textBox.CharacterCount; i++)
        {
            var character = textBox.GetCharacter(i);
            if (character.Kind != TextCharacterKind.Sprite) continue;
            var share = Math.Clamp((character.Scale + 1f) * 0.5f, 0f, 1f);
            var middle = (character.BottomLeft + character.TopRight) * 0.5f;
            iconTransform!.Object.SetActive(true);
            iconTransform.AnchoredPosition = new Vector2(middle.x - (share * buttonHintSize - iconRect.width),
                middle.y + share * iconRect.height / ((character.Line + 1) * 3));
            iconTransform.SizeDelta = iconSize * share;
            var sign = GetButtonHint(action);
            SetChild(sign, iconTransform);
            // The name of a key may be wide: it grows away from the words.
            if (sign?.Transform is RectTransform area && area.Rect.width > buttonHintSize)
            {
                var wider = area.Rect.width - buttonHintSize;
                area.AnchoredPosition += new Vector2(LocalizationManager.IsRightToLeftText ? wider * -0.5f : wider * 0.5f, 0f);
            }

            yield break;
        }
    }

    private static void SetChild(SceneObject? art, Transform holder)
    {
        for (var i = holder.ChildCount - 1; i >= 0; i--) PoolManager.Free(holder.GetChild(i).Object);
        art?.Transform.SetParent(holder, keepWorldPlacement: false);
    }

    /// <summary>There as long as menu or bag is open, and then for the rest of its own time.</summary>
    private void ShowWhile(bool isOpen)
    {
        if (!isOpen && t > 0f) return;
        isWanted = isOpen;
        Show();
    }

    private void HandleInventory(InventoryUpdateState state)
    {
        if (state != InventoryUpdateState.Updated) ShowWhile(state == InventoryUpdateState.Opened);
    }

    private void Hide() => ActivateObjectiveUI(false);
    private void HandlePhotoBooth(bool isOpen) => ActivateObjectiveUI(false);

    private void Refresh()
    {
        isLate = false;
        SetText(currentLocalization, objectiveData.PlayerAction);
    }

    private void HandleBindings(string bindings) => Refresh();
    private void HandleBindingSourceType(BindingSourceType type) => Refresh();
}
