using Engine;

/// <summary>Looks every colour up in a table.</summary>
[PostEffect(typeof(VimbrelPostLUTRenderer), PostPlace.Lookup)]
public sealed class VimbrelPostLUT : PostEffect
{
    public PostParameter<Texture?> lookupTexture = new(null);

    protected override bool IsEnabled => base.IsEnabled && lookupTexture.value is not null;
}
