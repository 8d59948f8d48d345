using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>The list of news of the selected game. A click plays the item's video or opens its web page.</summary>
public sealed class NewsDistributor : DownloadableDistributor
{
    private VideoViewer? _videoViewer;

    public void Initialize(LauncherView view, LauncherModel model, VideoViewer videoViewer)
    {
        Initialize(view, model);
        model.OnNewsFound += news => ModelOnOnNewsFound(news).Forget();
        view.ActiveGameChanged += game => ActiveGameChanged(game).Forget();
        _videoViewer = videoViewer;
        foreach (var child in _children) child.Get<ClickableItem>()?.OnClick.AddListener(() => OnNewsClicked(child.Downloadable as News));
    }

    public Task ModelOnOnNewsFound(News news) =>
        ReferenceEquals(news.Parent, _view!.ActiveGame) ? Show(news) : Task.CompletedTask;

    /// <summary>Replaces all news cards by those of another game.</summary>
    public Task ActiveGameChanged(Game? game)
    {
        if (game is null) return Task.CompletedTask;
        if (_children.Count > 0) Navigation.TrySelect(_children[0].Object);
        foreach (var child in _children) child.SetDownloadable(null).Forget();
        foreach (var news in _model!.News.GetValueOrDefault(game) ?? []) Show(news).Forget();
        return Task.CompletedTask;
    }

    public void OnNewsClicked(News? news)
    {
        var (type, _, open) = _model!.WebHelper!.ParseLink(news?.Link);
        if (type == LinkType.EmbeddedVideo) _videoViewer!.PlayVideo(news!).Forget();
        else if (!string.IsNullOrEmpty(news?.Link)) open();
    }

    /// <summary>Names the object after the last part of the news item's name, to recognize it in the scene.</summary>
    public void SetName(int index, News news) => _children[index].Object.Name = news.Name[(news.Name.LastIndexOf('/') + 1)..];

    private async Task Show(News news)
    {
        if (EntryOf(news) is not { } entry) return;
        var showing = entry.SetDownloadable(news);
        SetName(news.Index, news);
        await showing;
    }
}
