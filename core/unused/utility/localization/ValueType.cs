/*
 * Lists the kinds that a value in the localization files can name.
 */
namespace QuenbyCore.Localization;

public enum ValueType
{
    Text = 0,
}
