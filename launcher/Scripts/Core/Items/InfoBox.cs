/*
 * Fits a text box between the game grid and the logo, and chooses the game that it describes.
 * Initialize receives the grid and its entries and subscribes to two events: a change of the
 * active game is remembered and sets the text, while a highlight in the list shows that entry's
 * game. Highlighting a news entry returns to the active game. OnFrame updates the layout once
 * Initialize has run.
 */
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>Shows a description of the highlighted or selected game, between the list of games and the studio's logo.</summary>
public sealed class InfoBox : Component
{
    /// <summary>Minimum width for showing the text.</summary>
    private const float LeastWidth = 260f;

    [Serialized] internal RectTransform? _companyLogo;
    [Serialized] internal TextElement? _headerText;
    [Serialized] internal TextElement? _bodyText;
    [Serialized] internal float _leftOffset;
    [Serialized] internal float _rightOffset;
    private GridLayoutGroup? _gridLayoutGroup;
    private RectTransform _rectTransform = null!;
    private RectTransform _targetRectTransform = null!;
    private RectTransform _parent = null!;
    private List<DownloadableItem> _children = [];
    private Game? _activeGame;

    /// <summary>
    /// Whether the player hasn't selected a game yet. Until then, the launcher shows the running game without a description.
    /// </summary>
    private bool _firstRun;

    /// <summary>
    /// Keeps OnFrame from using the grid before Initialize has set it.
    /// </summary>
    private bool _initialized;

    public void Initialize(LauncherView view, GridLayoutGroup gridLayoutGroup, List<DownloadableItem> children)
    {
        (_children, _gridLayoutGroup, _targetRectTransform) = (children, gridLayoutGroup, (RectTransform)gridLayoutGroup.Transform);
        view.ActiveGameChanged += ActiveGameChanged;
        Navigation.HighlightChanged += NavigationOnHighlightChanged;
        _initialized = true;
    }

    /// <summary>
    /// Null clears both texts. The returned task is already complete.
    /// </summary>
    public Task SetText(Game? game)
    {
        if (_headerText.Exists()) _headerText.Text = game?.Text.Header ?? "";
        if (_bodyText.Exists()) _bodyText.Text = game?.Text.Body ?? "";
        return Task.CompletedTask;
    }

    protected override void OnCreated()
    {
        _rectTransform = (RectTransform)Transform;
        _parent = (RectTransform)Transform.Parent!;
    }

    protected override void OnFrame()
    {
        if (!_initialized || !_companyLogo.Exists()) return;
        // With a grid at x 40, a width of 500, a spacing of 20 and an offset of 10, the box starts
        // at 570.
        var left = _targetRectTransform.AnchoredPosition.x + _targetRectTransform.SizeDelta.x + _gridLayoutGroup!.Spacing.x + _leftOffset;
        // The logo's x is added, so a negative one shortens the box: a parent width of 1200, a
        // logo at -200, a right offset of 30 and a left of 570 give 400.
        var width = _parent.Rect.width + _companyLogo.AnchoredPosition.x - _rightOffset - left;
        _rectTransform.AnchoredPosition = new Vector2(left, _rectTransform.AnchoredPosition.y);
        _rectTransform.SetWidth(width);
        // Hidden if the box is too narrow to be readable.
        if (_headerText.Exists()) _headerText.Enabled = width >= LeastWidth;
        if (_bodyText.Exists()) _bodyText.Enabled = width >= LeastWidth;
    }

    private void ActiveGameChanged(Game? game)
    {
        // Has to be read before _activeGame is replaced. It is true for the first change and false
        // for the second, unless the first one set null.
        _firstRun = _activeGame is null;
        _activeGame = game;
        SetText(_firstRun ? null : game).Forget();
    }

    private void NavigationOnHighlightChanged(SceneObject? highlighted)
    {
        // An entry without a DownloadableItem, or no highlight at all, leaves the text unchanged.
        if (highlighted?.Get<DownloadableItem>() is not { } item) return;
        if (_children.Contains(item)) SetText(item.Downloadable as Game).Forget();
        else SetText(_firstRun ? null : _activeGame).Forget();
    }
}
