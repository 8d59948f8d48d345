using System;

namespace Engine;

/// <summary>A setting with a value of its own type.</summary>
[Serializable]
public sealed class PostParameter<T> : PostParameter
{
    public T value = default!;
    private PostParameter<T>? followed;

    public PostParameter()
    {
    }

    public PostParameter(T value) => this.value = value;

    /// <summary>Sets the value and decides it. In a renderer's settings this reaches the profile from which
    /// the value came, and stays there.</summary>
    public void Override(T newValue)
    {
        value = newValue;
        overridden = true;
        followed?.Override(newValue);
    }

    public static implicit operator T(PostParameter<T> parameter) => parameter.value;

    internal override void Follow(PostParameter decisive)
    {
        followed = (PostParameter<T>)decisive;
        value = followed.value;
        overridden = followed.overridden;
    }
}
