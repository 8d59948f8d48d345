/// <summary>Something whose text ids were once members of <see cref="LocalizationID"/>, and that can take them over.</summary>
public interface IManualLocalizationMigrator
{
    void MigrateLocalization();
}
