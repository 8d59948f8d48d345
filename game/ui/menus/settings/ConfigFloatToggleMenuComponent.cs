using QuenbyCore.Persistence;
using QuenbyCore.Utility;

/// <summary>A switch for an option with a numeric value: sets the maximum or 0.</summary>
public sealed class ConfigFloatToggleMenuComponent : ConfigBoolMenuComponent
{
    private const float Nothing = 0.0001f;

    public float maxValue;

    private ValueStore<float>? configuration;

    public override bool configurationValue
    {
        get => configuration is not null && !MathUtility.Approximately(configuration.Value, 0f, Nothing);
        set
        {
            if (configuration is not null) configuration.Value = value ? maxValue : 0f;
        }
    }

    public override void OnActivate()
    {
        configuration = Config as ValueStore<float>;
        base.OnActivate();
    }
}
