using Engine;

/// <summary>Replaces each colour of the image with one from a lookup table.</summary>
[PostEffect(typeof(VimbrelPostLUTRenderer), PostPlace.Lookup)]
public sealed class VimbrelPostLUT : PostEffect
{
    public PostParameter<Texture?> lookupTexture = new(null);

    protected override bool IsEnabled => base.IsEnabled && lookupTexture.value is not null;
}
