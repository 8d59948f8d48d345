using System;
using System.Collections.Generic;
using Engine;

/// <summary>Finds and compares tags by enumeration value instead of by name.</summary>
public static class TagUtility
{
    public static readonly string[] TAG_NAMES = Enum.GetNames<Tag>();

    public static bool TagEquals(string? text, Tag tag) => text == TAG_NAMES[(int)tag];
    public static SceneObject? FindWithTag(Tag tag) => SceneObject.FindWithTag(TAG_NAMES[(int)tag]);
    public static SceneObject? FindSceneObjectWithTag(Tag tag) => FindWithTag(tag);

    /// <summary>Returns all active objects with the tag.</summary>
    public static SceneObject[] FindSceneObjectsWithTag(Tag tag)
    {
        var transforms = new List<Transform>();
        SceneObject.FindAll(transforms);
        transforms.RemoveAll(transform => !TagEquals(transform.Object.Tag, tag));
        return [.. transforms.ConvertAll(static transform => transform.Object)];
    }
}
