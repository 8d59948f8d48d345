using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Content.W00;

/// <summary>A magic lantern that shows the next slide with each ping, and switches its light off after the last slide.</summary>
public sealed class MagicLantern : PingableStateBehaviour
{
    private static readonly ShaderProperty Slide = "_ShadowTex";

    public ControlledProjector light = null!;
    public IdentifiableTexture[] slides = [];

    private IdentifiableTexture? shown;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        var next = Array.IndexOf(slides, shown) + 1;
        Insert(next < slides.Length ? slides[next] : null);
        light.Enabled = shown is not null;
    }

    /// <summary>Restores only the slide, because the projector component saves whether the light is on.</summary>
    public override void SetState(IReader reader) => Insert(IdentifiableManager.Get<IdentifiableTexture>(reader.ReadInt16()));

    public override void GetState(IWriter writer) => writer.WriteInt16(shown?.Identifier ?? 0);

    private void Insert(IdentifiableTexture? slide)
    {
        shown = slide;
        if (slide is not null) light.projector!.Material!.SetTexture(Slide, slide.texture);
    }
}
