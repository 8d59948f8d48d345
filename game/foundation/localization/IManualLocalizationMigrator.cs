/// <summary>Object whose texts used to be identified by <see cref="LocalizationID"/> and that can convert them to text ids.</summary>
public interface IManualLocalizationMigrator
{
    void MigrateLocalization();
}
