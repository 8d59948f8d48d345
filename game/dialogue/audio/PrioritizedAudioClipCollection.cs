/*
 * Wraps an array of clips whose gaps stay visible to Length and the indexer, but not to iteration.
 */
using System;
using System.Collections;
using System.Collections.Generic;

/// <summary>The audio clips of a source. Null entries are skipped when iterating.</summary>
[Serializable]
public sealed class PrioritizedAudioClipCollection : IEnumerable<PrioritizedAudioClip>
{
    public PrioritizedAudioClip?[] collection = [];

    public PrioritizedAudioClipCollection()
    {
    }

    /// <summary>
    /// Keeps a passed array without copying it, so later changes to that array show here.
    /// </summary>
    public PrioritizedAudioClipCollection(params PrioritizedAudioClip?[] collection) => this.collection = collection;

    /// <summary>
    /// Counts null entries too: with one gap among three entries, this is 3, but iteration yields
    /// 2.
    /// </summary>
    public int Length => collection.Length;
    public PrioritizedAudioClip? this[int index] => collection[index];

    public IEnumerator<PrioritizedAudioClip> GetEnumerator()
    {
        foreach (var clip in collection)
            if (clip is not null) yield return clip;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
