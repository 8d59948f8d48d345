using System;

namespace Engine;

/// <summary>A setting of an effect, with a value of type <typeparamref name="T"/>.</summary>
[Serializable]
public sealed class PostParameter<T> : PostParameter
{
    public T value = default!;
    private PostParameter<T>? followed;

    public PostParameter()
    {
    }

    public PostParameter(T value) => this.value = value;

    /// <summary>
    /// Sets the value and marks it as overridden. In the settings of a renderer, this also changes the parameter of the profile from which
    /// the value was taken, until the game quits.
    /// </summary>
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
