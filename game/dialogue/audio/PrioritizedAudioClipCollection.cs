using System;
using System.Collections;
using System.Collections.Generic;

/// <summary>The sounds of a source as a level names them. Going through them passes over missing ones.</summary>
[Serializable]
public sealed class PrioritizedAudioClipCollection : IEnumerable<PrioritizedAudioClip>
{
    public PrioritizedAudioClip?[] collection = [];

    public PrioritizedAudioClipCollection()
    {
    }

    public PrioritizedAudioClipCollection(params PrioritizedAudioClip?[] collection) => this.collection = collection;

    public int Length => collection.Length;
    public PrioritizedAudioClip? this[int index] => collection[index];

    public IEnumerator<PrioritizedAudioClip> GetEnumerator()
    {
        foreach (var clip in collection)
            if (clip is not null) yield return clip;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
