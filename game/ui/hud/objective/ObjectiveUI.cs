using System;
using System.Collections;
using Engine;

/// <summary>Shows the current objective as a text with the icon of the required button.</summary>
public sealed class ObjectiveUI : Component
{
    /// <summary>Placeholder that reserves space for the button icon. No font contains this sprite.</summary>
    private const string PlaceOfSign = "<sprite=0>";

    public TextElement textBox = null!;

    /// <summary>Tween that shows the objective at 1 and hides it at 0.</summary>
    public TInterpolator interpolation = null!;

    /// <summary>Seconds for which a new objective is shown.</summary>
    public float ingameStayDuration = 15f;

    public ControlledAudioSourceClip? objectiveUpdatedSound;
    public float buttonHintSize = 64f;
    public RectTransform? iconTransform;

    private Vector2 iconSize;
    private Rect iconRect;
    private float t;
    private bool isWanted;
    private bool isCovered;

    /// <summary>Whether a new text is waiting until the previous objective has faded out.</summary>
    private bool isLate;

    private ObjectiveData objectiveData;
    private string currentLocalization = "";

    public float Alpha => interpolation.T;

    // The objective is hidden while the level's name is shown, because players can't read two texts at once, and on settings pages, which
    // need the whole width.
    private static bool IsInTheWay => IngameUIManager.LevelText is { textInterpolator.T: > 0f }
        || IngameUIManager.PauseMenu is { IsActive: true, IsOnFirstPage: false };

    public void HandleObjectiveChanged(string objective, bool notify, ObjectiveData data)
    {
        // No sound for a reminder, or for the second of two objectives that arrive together.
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

    /// <summary>Returns the icon of an action's button. For movement, it shows all directions: four keys or a stick.</summary>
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

    /// <summary>Places the button icon in the text. The positions of new characters are known only at the end of the frame.</summary>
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
            // If the name of a key makes its icon wider than usual, the icon is moved so that it extends away from the text.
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

    /// <summary>
    /// Shows the objective while the menu or the inventory is open. When it closes, the objective stays visible until its normal display
    /// time has passed.
    /// </summary>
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
