/*
 * Writes an entry's title and description and slides their holder to one of three heights.
 * StateChanged fills the texts when the download starts and applies the current highlight once the
 * entry is presented. Highlight changes end in SetHeight, which restarts the movement from the
 * present position; OnFrame then moves the holder towards a target that it recalculates.
 */
using System;
using System.Collections;
using Engine;

namespace Quenby.Launcher;

/// <summary>The title and description of a launcher entry, which slide up from its lower edge when it is highlighted.</summary>
public sealed class TextItem : Component
{
    [Serialized] internal TextElement? _title;
    [Serialized] internal TextElement? _body;

    [Serialized] internal RectTransform? _textHolder;

    [Serialized] internal TextHeight _highlightState;
    [Serialized] internal TextHeight _idleState;
    [Serialized] internal Interpolation _textInterpolation;

    /// <summary>The reciprocal of the movement's duration in seconds.</summary>
    [Serialized] internal float textMoveSpeed = 5f;

    private DownloadableItem? _downloadableItem;
    private Vector2 _moveTarget;
    private Vector2 _startPosition;
    private float _textT = 1f;
    /// <summary>
    /// Null until the first SetHeight. Start and target are both zero until then, so OnFrame keeps
    /// the holder at the origin.
    /// </summary>
    private TextHeight? wanted;

    /// <summary>Which of the texts are visible.</summary>
    public enum TextHeight
    {
        None = 0,
        Title = 1,
        Body = 2,
    }

    public void Initialize(DownloadableItem downloadableItem)
    {
        _downloadableItem = downloadableItem;
        downloadableItem.StateChanged += StateChanged;
    }

    public void Highlight(bool isHighlighted) => SetHeight(isHighlighted ? _highlightState : _idleState);

    /// <summary>
    /// Starting at the current position lets a movement be reversed halfway without a jump.
    /// </summary>
    public void SetHeight(TextHeight height)
    {
        if (!_textHolder.Exists()) return;
        (wanted, _textT, _startPosition) = (height, 0f, _textHolder.AnchoredPosition);
    }

    public void SetText(IDownloadable? downloadable)
    {
        if (_title.Exists()) _title.Text = downloadable?.Text.Header ?? "";
        if (_body.Exists()) _body.Text = downloadable?.Text.Body ?? "";
    }

    protected override void OnCreated() => Navigation.HighlightChanged += HighlightChanged;

    protected override void OnFrame()
    {
        if (!_textHolder.Exists()) return;
        // Calculated every frame, because the fonts of some languages are loaded later and change the text's height.
        if (wanted is { } height) _moveTarget = new Vector2(_startPosition.x, HeightOf(height) - _textHolder.Rect.height);
        // With a speed of 5 and frames of 0.02 seconds, progress grows by 0.1 per frame and is
        // complete after 0.2 seconds. It then stays at 1, so the holder follows later changes of
        // the target.
        _textT = MathF.Min(_textT + textMoveSpeed * Time.UnscaledDelta, 1f);
        // Cuts off curves that overshoot, so the holder doesn't move past its target.
        var eased = Math.Clamp(Interpolate.Get(_textInterpolation, _textT), 0f, 1f);
        _textHolder.AnchoredPosition = Vector2.Lerp(_startPosition, _moveTarget, eased);
    }

    /// <summary>
    /// Returns how much of the holder shows above the edge; OnFrame subtracts the full height. For
    /// a holder of 120, a title of 40 and a body of 60, y is -120 for None, -80 for Title and -20
    /// for Body.
    /// </summary>
    private float HeightOf(TextHeight height)
    {
        var title = (_title.OrNull()?.Transform.Parent as RectTransform)?.Rect.height ?? 0f;
        return height switch
        {
            TextHeight.None => 0f,
            TextHeight.Title => title,
            _ => title + (_body.OrNull()?.PreferredHeight ?? 0f),
        };
    }

    /// <summary>
    /// Without the null check, a missing highlight would equal the missing item before Initialize,
    /// and the entry would count as highlighted.
    /// </summary>
    private void HighlightChanged(SceneObject? highlighted) =>
        Highlight(highlighted is not null && ReferenceEquals(highlighted, _downloadableItem?.Object));

    private void StateChanged(DownloadableItem.State state, IDownloadable? downloadable)
    {
        // The entry is still inactive while downloading, so the old texts aren't seen changing.
        if (state == DownloadableItem.State.Downloading) SetText(downloadable);
        else if (state == DownloadableItem.State.Presenting) StartRoutine(DelayedHighlight());
    }

    /// <summary>Waits for the layout, which determines the height of the texts.</summary>
    private IEnumerator DelayedHighlight()
    {
        yield return Wait.FrameEnd;
        HighlightChanged(Navigation.Highlight);
    }
}
