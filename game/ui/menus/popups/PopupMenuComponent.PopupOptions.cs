using System;

public sealed partial class PopupMenuComponent
{
    /// <summary>The texts of a question and its answers. An answer with the text id "EMPTY" isn't shown.</summary>
    [Serializable]
    public struct PopupOptions
    {
        public Localization LOCALIZATION_text;
        public Localization LOCALIZATION_backText;
        public Localization LOCALIZATION_acceptText;

        /// <summary>
        /// ID of the question's text, in the format of old levels. <see cref="backText"/> and <see cref="acceptText"/> are the answers.
        /// </summary>
        public LocalizationID text;

        public LocalizationID backText;
        public LocalizationID acceptText;
    }
}
