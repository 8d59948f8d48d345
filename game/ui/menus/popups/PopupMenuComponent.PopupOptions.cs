using System;

public sealed partial class PopupMenuComponent
{
    /// <summary>The texts of a question. An answer named "EMPTY" isn't offered.</summary>
    [Serializable]
    public struct PopupOptions
    {
        public Localization LOCALIZATION_text;
        public Localization LOCALIZATION_backText;
        public Localization LOCALIZATION_acceptText;

        /// <summary>The older form of the three.</summary>
        public LocalizationID text;

        public LocalizationID backText;
        public LocalizationID acceptText;
    }
}
