using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Quenby.Launcher;

/// <summary>A list of entries on the launcher's screen. Each entry of the layout shows the downloaded item with the same index.</summary>
public class DownloadableDistributor : Component
{
    private protected List<DownloadableItem> _children = [];
    private protected LauncherView? _view;
    private protected LauncherModel? _model;

    public virtual void Initialize(LauncherView view, LauncherModel model)
    {
        (_view, _model) = (view, model);
        foreach (var child in _children) child.Initialize(view);
    }

    protected override void OnCreated()
    {
        var found = new List<DownloadableItem>();
        GetAllInChildren(found);
        _children = [.. found.OrderBy(static child => child.Transform.SiblingIndex)];
    }

    /// <summary>Returns null if the layout doesn't have enough entries.</summary>
    private protected DownloadableItem? EntryOf(IDownloadable record) => record.Index < _children.Count ? _children[record.Index] : null;
}
