/*
 * Fills the game list as the model reports games. Initialize prepares the entries and the info
 * box, then subscribes to OnGameFound; a game goes to the entry with its index, and the first
 * usable thumbnail determines the shape of the grid cells. A click writes the entry's game to the
 * view's ActiveGame.
 */
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>The list of the studio's games. A click shows a game's news.</summary>
public sealed class GameDistributor : DownloadableDistributor
{
    [Serialized] internal GridLayoutGroup? _gridLayoutGroup;
    [Serialized] internal InfoBox? _infoBox;

    /// <summary>Whether the aspect ratio of the grid cells has been taken from the first downloaded image.</summary>
    private bool _initialized;

    public override void Initialize(LauncherView view, LauncherModel model)
    {
        base.Initialize(view, model);
        if (_gridLayoutGroup is not null) _infoBox.OrNull()?.Initialize(view, _gridLayoutGroup, _children);
        model.OnGameFound += game => ModelOnOnGameFound(game).Forget();
        // The listener reads Downloadable at the time of the click, so it can be added before a
        // game has arrived.
        foreach (var child in _children)
            child.Get<ClickableItem>()?.OnClick.AddListener(() => view.ActiveGame = child.Downloadable as Game);
    }

    public async Task ModelOnOnGameFound(Game game)
    {
        if (EntryOf(game) is not { } entry) return;
        await entry.SetDownloadable(game);
        if (entry.IsDestroyed) return;
        entry.Object.Name = game.Name;
        if (_initialized || (await game.Thumbnail.Download())?.Texture is not { } texture) return;
        // Checked again, because another game may have set the cell size during the download.
        if (_initialized || !_gridLayoutGroup.Exists()) return;
        var height = _gridLayoutGroup.CellSize.y;
        // The height stays and the width follows: a ratio of 1.5 and a height of 200 give 300 by
        // 200.
        _gridLayoutGroup.CellSize = new Vector2(Utils.GetAspectRatio(texture) * height, height);
        _initialized = true;
    }

    protected override void OnReset() => _gridLayoutGroup = Get<GridLayoutGroup>();
}
