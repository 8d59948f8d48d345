using System;
using System.Globalization;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A date and time that is serialized as text, exact to the second.</summary>
[Serializable]
public struct EngineDateTime(DateTime date)
{
    public const string TIME_FORMAT = "s";

    [Serialized] private string? value = date.ToString(TIME_FORMAT, CultureInfo.InvariantCulture);

    /// <summary>The date, or the default value if the text is invalid.</summary>
    public DateTime Date
    {
        readonly get => DateTime.TryParse(value, CultureInfo.InvariantCulture, out var date) ? date : default;
        set => this.value = value.ToString(TIME_FORMAT, CultureInfo.InvariantCulture);
    }

    public static implicit operator DateTime(EngineDateTime time) => time.Date;
    public static implicit operator EngineDateTime(DateTime date) => new(date);

    public override readonly string ToString() => Date.ToString(CultureInfo.InvariantCulture);
    public readonly string ToString(string format) => Date.ToString(format, CultureInfo.InvariantCulture);
}
