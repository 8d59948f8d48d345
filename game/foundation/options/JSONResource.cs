using System;
using Engine;

/// <summary>A record that is read from a JSON text among the resources.</summary>
[Serializable]
public abstract class JSONResource
{
    /// <summary>The text that it was read from.</summary>
    public TextAsset? AssetRef { get; set; }

    public virtual void OnLoad(string path)
    {
    }

    public virtual void OnSave(string path)
    {
    }

    /// <summary>Nothing when there is no such text.</summary>
    public static T? LoadAsResource<T>(string resourcePath) where T : JSONResource
    {
        if (Resources.Get<TextAsset>(resourcePath) is not { } text) return null;
        var record = FieldJson.Read<T>(text.Text);
        record.AssetRef = text;
        record.OnLoad(resourcePath);
        return record;
    }
}
